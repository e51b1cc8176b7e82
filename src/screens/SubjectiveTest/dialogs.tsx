import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { Picture, type PictureName } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvModal,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, P } from '@kovani/app/ui-components/primitives/texts';
import { AnimatedProgressBar } from '@kovani/app/ui-components/status/AnimatedProgressBar';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface SheetProps {
  readonly header: string;
  readonly subheader?: string;
  readonly onPositivePress: () => void;
  readonly onClose: () => void;
}

/** Asks before something that can't be undone. */
export function TwoActionBottomSheet({ header, subheader, onPositivePress, onClose }: SheetProps) {
  const { colors } = useKvTheme();
  const confirm = () => {
    onClose();
    onPositivePress();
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
            label="No"
            testId="two_action_bs_no_button"
            onPress={onClose}
          />
          <Button
            size="fullWidth"
            label="Yes"
            themeColor={colors.error}
            testId="two_action_bs_yes_button"
            onPress={confirm}
          />
        </ButtonRow>
      </KvView>
    </CustomBottomSheet>
  );
}

interface NoticeProps {
  readonly picture: PictureName;
  readonly title: string;
  readonly subTitle?: string;
}

/** A picture and a few words in the middle of the free space. */
export const Notice = ({ picture, title, subTitle }: NoticeProps) => (
  <KvView style={styles.notice}>
    <Picture name={picture} size={scaledSize(154)} />
    <H1 text={title} style={[styles.centred, styles.title]} />
    {subTitle ? <P text={subTitle} style={styles.centred} /> : null}
  </KvView>
);

/** Covers the screen until its owner removes it. With `animationTime`, a bar fills along the top. */
export function FinishAlertModal({
  animationTime,
  ...notice
}: NoticeProps & { readonly animationTime?: number }) {
  const { colors } = useKvTheme();
  return (
    <KvModal visible animationType="fade" onRequestClose={() => {}}>
      <KvView style={{ flex: 1, backgroundColor: colors.bg }}>
        {animationTime !== undefined && (
          <AnimatedProgressBar
            fillPercentage={100}
            width={T.SCREEN_WIDTH}
            animationDuration={animationTime}
            fillColor={colors.orange}
            backgroundColor={colors.bg}
          />
        )}
        <Notice {...notice} />
      </KvView>
    </KvModal>
  );
}

const styles = {
  sheet: { gap: T.SPACING_TINY, padding: T.SPACING_SMALL, paddingTop: T.SPACING_MEDIUM },
  buttons: { marginTop: T.SPACING_SMALL },
  notice: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_LARGE,
  },
  centred: { textAlign: 'center' },
  title: { fontSize: T.fontSize20 },
} as const;
