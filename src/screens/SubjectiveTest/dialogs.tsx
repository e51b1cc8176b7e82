import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  KvModal,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { AnimatedProgressBar } from '@kovani/app/ui-components/status/AnimatedProgressBar';
import { Notice, type NoticeProps } from '@kovani/app/ui-components/status/Notice';
import { ClearOfBars } from '@kovani/platform/ui/SafeArea';

interface SheetProps {
  readonly header: string;
  readonly subheader?: string;
  readonly positiveText?: string;
  readonly negativeText?: string;
  /** Puts the positive button in the error colour. */
  readonly isDestructive?: boolean;
  readonly onPositivePress?: () => void;
  readonly onNegativePress?: () => void;
  /** Also called before either button's callback. */
  readonly onClose: () => void;
}

/** Asks a yes-or-no question. */
export function TwoActionBottomSheet(props: SheetProps) {
  const { header, subheader, positiveText = 'Yes', negativeText = 'No', onClose } = props;
  const { colors } = useKvTheme();
  const closeThen = (action?: () => void) => () => {
    onClose();
    action?.();
  };
  return (
    <CustomBottomSheet showBottomSheet hideBSHeader handleBSClose={onClose}>
      <KvView style={styles.sheet}>
        <H2 text={header} />
        {subheader ? <P text={subheader} /> : null}
        <ButtonRow style={styles.buttons}>
          <Button
            size="fullWidth"
            type="hollow"
            label={negativeText}
            testId="two_action_bs_no_button"
            onPress={closeThen(props.onNegativePress)}
          />
          <Button
            size="fullWidth"
            label={positiveText}
            themeColor={props.isDestructive ? colors.error : colors.success}
            testId="two_action_bs_yes_button"
            onPress={closeThen(props.onPositivePress)}
          />
        </ButtonRow>
      </KvView>
    </CustomBottomSheet>
  );
}

export const EvaluationNotice = () => (
  <Notice
    picture="notes"
    title="Evaluation in progress"
    subTitle="Stay relaxed! We’ll notify you when result is available"
  />
);

/** Covers the screen until its owner removes it. With `animationTime`, a bar fills along the top. */
export function FinishAlertModal({
  animationTime,
  barColor,
  ...notice
}: NoticeProps & { readonly animationTime?: number; readonly barColor?: string }) {
  const { colors } = useKvTheme();
  return (
    <KvModal visible animationType="fade" onRequestClose={() => {}}>
      <ClearOfBars style={{ backgroundColor: colors.bg }}>
        {animationTime !== undefined && (
          <AnimatedProgressBar
            fillPercentage={100}
            width={T.SCREEN_WIDTH}
            animationDuration={animationTime}
            fillColor={barColor}
            backgroundColor={colors.bg}
          />
        )}
        <Notice {...notice} />
      </ClearOfBars>
    </KvModal>
  );
}

const styles = {
  sheet: { gap: T.SPACING_TINY, padding: T.SPACING_SMALL, paddingTop: T.SPACING_MEDIUM },
  buttons: { marginTop: T.SPACING_SMALL },
} as const;
