/*
 * Draws two bottom sheets, one that shows a hint and one that asks whether to end a practice.
 * Neither keeps state: a parent opens a sheet by rendering it, as showBottomSheet is set on both,
 * and has to stop rendering it when a callback such as onClose asks for that. The finish sheet has
 * two forms, chosen by whether onLeave is given: a confirmation, or a failure message with a way
 * out.
 */
import { PRACTICE_COLOR } from '@kovani/app/models/practice/level';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  type EventRedirection,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { FailureLine } from '@kovani/app/ui-components/status/FailureLine';

export const BUTTON_ROW = { margin: T.SPACING_SMALL };

/** A button in the practice colour, which is too light for white text. */
export const PRACTICE_BUTTON = {
  size: 'fullWidth',
  themeColor: PRACTICE_COLOR,
  textStyle: { color: T.COLOR_BLACK },
  loaderColor: T.COLOR_BLACK,
} as const;

const TEXT = { marginHorizontal: T.SPACING_SMALL };

/**
 * The hint is HTML, so its images need a limit: the screen width less the margin that TEXT puts on
 * either side. With a width of 360 and a margin of 16, an image gets at most 328.
 */
export function HintSheet({ hint, onClose }: { readonly hint: string; readonly onClose: () => void }) {
  const { colors } = useKvTheme();
  const footer = (
    <ButtonRow style={BUTTON_ROW}>
      <Button {...PRACTICE_BUTTON} label="Got it" onPress={onClose} />
    </ButtonRow>
  );
  return (
    <CustomBottomSheet showBottomSheet title="Hint" handleBSClose={onClose} footer={footer}>
      <HtmlContent
        html={hint}
        customFontColor={colors.heading}
        imagesMaxWidth={T.SCREEN_WIDTH - 2 * T.SPACING_SMALL}
        style={TEXT}
      />
    </CustomBottomSheet>
  );
}

interface FinishProps {
  /**
   * Used with count in the confirmation text; once onLeave is set, the failure text takes its
   * place and neither number is shown.
   */
  readonly answered: number;
  readonly count: number;
  /**
   * Puts the loader on Finish and changes nothing else in the sheet.
   */
  readonly isFinishing: boolean;
  readonly onFinish: () => void;
  /** Set once finishing has failed, so that the learner can still leave. */
  readonly onLeave?: () => void;
  /** Why it failed. */
  readonly failure?: string;
  /**
   * Closing the sheet itself calls this even after a failure. The left button calls it just while
   * onLeave is absent, and onLeave afterwards.
   */
  readonly onClose: () => void;
  readonly eventRedirection: EventRedirection;
}

export const FinishSheet = ({
  answered,
  count,
  isFinishing,
  onFinish,
  onLeave,
  failure,
  onClose,
  eventRedirection,
}: FinishProps) => (
  <CustomBottomSheet showBottomSheet title="Finish practice?" handleBSClose={onClose}>
    {onLeave && <FailureLine reason={failure} style={TEXT} />}
    <P
      text={
        onLeave
          ? 'We could not finish this session. Try again, or leave now and resume it later.'
          : `You have completed ${answered} out of ${count} questions. Are you sure you want to leave this session?`
      }
      style={TEXT}
    />
    <ButtonRow style={BUTTON_ROW}>
      <Button
        type="hollow"
        size="fullWidth"
        label={onLeave ? 'Leave' : 'Cancel'}
        onPress={onLeave ?? onClose}
        testId="practice_finish_bs_cancel_button"
      />
      <Button
        {...PRACTICE_BUTTON}
        label="Finish"
        showLoader={isFinishing}
        onPress={onFinish}
        uiKey="finish_button"
        eventData="-"
        eventRedirection={eventRedirection}
        testId="practice_finish_bs_finish_button"
      />
    </ButtonRow>
  </CustomBottomSheet>
);
