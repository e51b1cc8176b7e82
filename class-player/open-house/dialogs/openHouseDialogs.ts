/*
 * Opens the room's dialogs by turning texts and handlers into the params of the ActionDialog
 * route. Small helpers each return a fragment of those params, and an entry spreads the fragments
 * into one object whose type selects the body to draw. Dialogs either open over the current screen
 * or replace all screens, and the caller hears of the outcome through button handlers, onDismiss
 * or postExit. Where fragments overlap, the later one wins, so the order of the spreads matters.
 */
import { inserted } from '@kovani/platform/text/direction';
import type { OpenHouseNavigation as Navigation } from '../navigation';
import { OPEN_HOUSE as TEXTS } from '../texts';
import { TEST_AUTOMATION_IDS as IDS } from './automationIds';
import { DRAWINGS } from './dialogIllustrations';
import type { DialogContent, DialogParams, PostExit } from './dialogTypes';

type Handler = () => void;

const open = (navigation: Navigation, dialog: DialogParams) => navigation.navigate('ActionDialog', dialog);

/** For dialogs after which there is no room to return to. */
const replace = (navigation: Navigation, dialog: DialogParams) =>
  navigation.replaceAll('ActionDialog', dialog);

/**
 * Copies just the two texts, so a larger group such as TEXTS.FEEDBACK_DIALOG can be passed whole
 * without its button labels leaking into the params.
 */
const dialogContent = (
  texts: { readonly TITLE: string; readonly DESCRIPTION: string },
  drawing: keyof typeof DRAWINGS,
) => ({
  title: texts.TITLE,
  description: texts.DESCRIPTION,
  IllustrationComponent: DRAWINGS[drawing],
});

/**
 * The result holds all three keys even if the handler or id is undefined, so spreading it after
 * another object overwrites that object's primary fields completely.
 */
const primary = (primaryAction: string, onPrimary?: Handler, primaryAutomationId?: string) => ({
  primaryAction,
  onPrimary,
  primaryAutomationId,
});

/**
 * An entry that leaves this fragment out has no secondaryAction, and ActionDialogBody then draws a
 * single button.
 */
const secondary = (secondaryAction: string, onSecondary?: Handler, secondaryAutomationId?: string) => ({
  secondaryAction,
  onSecondary,
  secondaryAutomationId,
});

/**
 * Without `as const` the type would widen to string, which DialogParams doesn't accept.
 */
const INVITATION = {
  type: 'GENERIC',
  ...dialogContent({ TITLE: TEXTS.INVITED_TITLE, DESCRIPTION: TEXTS.INVITED_DESCRIPTION }, 'invitation'),
} as const;

/**
 * Binds the texts and the id first and returns a function shaped like the other entries. The same
 * onClose serves the button and the dismissal, so the caller is told either way that the user is
 * done.
 */
const refusal =
  (texts: typeof TEXTS.SESSION_FULL_DIALOG | typeof TEXTS.SESSION_NOT_ACCESSIBLE, automationId: string) =>
  (navigation: Navigation, onClose: Handler) =>
    replace(navigation, {
      type: 'SINGLE_ACTION',
      ...dialogContent(texts, 'room'),
      ...primary(texts.PRIMARY_BUTTON_TITLE, onClose, automationId),
      onDismiss: onClose,
    });

/** Every dialog of the room. Those that open over it return a function that closes them. */
export const openHouseDialogs = {
  // Dismissing counts as declining here: onDecline is passed for both.
  openRaiseHandInvitationDiaglog: (navigation: Navigation, onAccept: Handler, onDecline: Handler) =>
    open(navigation, {
      ...INVITATION,
      ...primary(TEXTS.ACCEPT_AND_SPEAK, onAccept),
      ...secondary(TEXTS.NOT_NOW, onDecline),
      onDismiss: onDecline,
    }),

  // No onDismiss is passed, so onDecline runs for the secondary button but not for a backdrop tap
  // or back press.
  showEducatorInviteToSpeakDialog: (navigation: Navigation, onAccept: Handler, onDecline: Handler) =>
    open(navigation, {
      ...INVITATION,
      ...primary(TEXTS.ACCEPT_AND_SPEAK, onAccept, IDS.OPEN_HOUSE_ACCEPT_AND_SPEAK),
      ...secondary(TEXTS.NOT_NOW, onDecline, IDS.OPEN_HOUSE_DECLINE_INVITE),
    }),

  // The button has no handler of its own. The caller continues in postExit, which runs after the
  // dialog has closed and is told how that happened.
  showOpenhouseGuidelines: (navigation: Navigation, postExit: PostExit, isEducator = false) =>
    open(navigation, {
      type: 'OPENHOUSE_GUIDELINES',
      ...dialogContent(TEXTS.GUIDELINES, 'guidelines'),
      ...primary(TEXTS.GUIDELINES.CTA, undefined, IDS.OPEN_HOUSE_GUIDELINES_ACCEPT_BTN),
      postExit,
      isEducator,
    }),

  // The openSettings flag changes only the label and automation id of the primary button. Asking
  // for access or opening the settings is up to postExit, which can tell the buttons apart by its
  // source; withPrimaryExit covers the case where only the primary one matters.
  showAudioAccessDialog: (navigation: Navigation, postExit: PostExit, openSettings = false) =>
    open(navigation, {
      type: 'GENERIC',
      ...dialogContent(
        { TITLE: TEXTS.ALLOW_AUDIO_ACCESS, DESCRIPTION: TEXTS.ALLOW_AUDIO_ACCESS_DESCRIPTION },
        'microphone',
      ),
      ...(openSettings
        ? primary(TEXTS.OPEN_SETTINGS, undefined, IDS.OPEN_HOUSE_OPEN_SETTINGS)
        : primary(TEXTS.ALLOW_CTA, undefined, IDS.OPEN_HOUSE_ALLOW_AUDIO_ACCESS)),
      ...secondary(TEXTS.CANCEL_CTA, undefined, IDS.OPEN_HOUSE_DECLINE_AUDIO_ACCESS),
      postExit,
    }),

  // Cancelling has no handler, so the caller hears only of a confirmed leave.
  showLeaveStageDialog: (navigation: Navigation, onLeave: Handler) =>
    open(navigation, {
      type: 'WARNING',
      ...dialogContent(
        { TITLE: TEXTS.LEAVE_STAGE, DESCRIPTION: TEXTS.LEAVE_STAGE_DESCRIPTION },
        'leaveStage',
      ),
      ...primary(TEXTS.LEAVE_CTA, onLeave, IDS.OPEN_HOUSE_LEAVE_STAGE),
      ...secondary(TEXTS.CANCEL_CTA, undefined, IDS.OPEN_HOUSE_LEAVE_STAGE_CANCEL),
    }),

  showLearnerLeaveRoomDialog: (navigation: Navigation, onLeave: Handler) =>
    open(navigation, {
      type: 'DANGER',
      ...dialogContent(
        { TITLE: TEXTS.LEAVE_ROOM_TITLE, DESCRIPTION: TEXTS.LEAVE_ROOM_DESCRIPTION },
        'leaveRoom',
      ),
      ...primary(TEXTS.LEAVE_CTA, onLeave, IDS.OPEN_HOUSE_LEAVE_ROOM_DIALOG_BTN),
      ...secondary(TEXTS.CANCEL_CTA, undefined, IDS.OPEN_HOUSE_STAY_IN_ROOM),
    }),

  // Passes no title or labels, because the body chooses them from the room's current state. For
  // the same reason onLeaveRoom is separate from onSecondary: the secondary button may mean leave
  // or cancel, and only the body knows which.
  showEducatorLeaveOrEndRoomDialog: (navigation: Navigation, onEndRoom: Handler, onLeaveRoom: Handler) =>
    open(navigation, {
      type: 'EDUCATOR_LEAVE_OR_END_ROOM',
      IllustrationComponent: DRAWINGS.leaveRoom,
      onPrimary: onEndRoom,
      onLeaveRoom,
    }),

  // Here the primary button gives up and the secondary one retries, the reverse of the API and
  // network dialogs below. Keep this in mind when passing the two handlers.
  showRecordingFailedDialog: (navigation: Navigation, onEndAnyway: Handler, onTryAgain: Handler) =>
    open(navigation, {
      type: 'WARNING',
      ...dialogContent(TEXTS.RECORDING_FAILED, 'error'),
      ...primary(TEXTS.RECORDING_FAILED.END_ANYWAY, onEndAnyway),
      ...secondary(TEXTS.ERROR.RETRY_CTA, onTryAgain),
    }),

  showEducatorActionsOnLearnerDialog(
    navigation: Navigation,
    { name, ...learner }: { readonly name: string; readonly avatar: string; readonly feed: number },
    onRemove: Handler,
    onMute: Handler,
  ) {
    // The name was split off from learner, so the spread below adds just avatar and feed. The body
    // follows the learner's stage and mute state by that feed, so it must belong to the person
    // named in the title.
    const { DESCRIPTION, REMOVE_FROM_STAGE, MUTE } = TEXTS.EDUCATOR_ACTION_ON_LEARNER;
    return open(navigation, {
      type: 'EDUCATOR_ACTIONS_ON_LEARNER',
      title: name,
      description: DESCRIPTION,
      ...learner,
      ...primary(REMOVE_FROM_STAGE, onRemove, IDS.OPEN_HOUSE_REMOVE_FROM_STAGE),
      ...secondary(`${MUTE} ${inserted(name)}`, onMute, IDS.OPEN_HOUSE_MUTE_LEARNER),
    });
  },

  showApiFailedDialog: (navigation: Navigation, onRetry: Handler) =>
    open(navigation, {
      type: 'SINGLE_ACTION',
      ...dialogContent(
        { TITLE: TEXTS.ERROR.GENERIC_ERROR, DESCRIPTION: TEXTS.ERROR.GENERIC_ERROR_DESCRIPTION },
        'error',
      ),
      ...primary(TEXTS.ERROR.RETRY_CTA, onRetry, IDS.OPEN_HOUSE_SOMETHING_WENT_WRONG_TRY_AGAIN),
    }),

  // With dismissable off, the retry button is the user's only way to close the dialog. It closes
  // after onRetry has run, since dismissOnAction keeps its default.
  showNoInternetDialog: (navigation: Navigation, onRetry: Handler) =>
    open(navigation, {
      type: 'SINGLE_ACTION',
      ...dialogContent(
        { TITLE: TEXTS.ERROR.NETWORK_ERROR, DESCRIPTION: TEXTS.ERROR.NETWORK_ERROR_DESCRIPTION },
        'noInternet',
      ),
      ...primary(TEXTS.ERROR.RETRY_CTA, onRetry, IDS.OPEN_HOUSE_NO_INTERNET_TRY_AGAIN),
      dismissable: false,
    }),

  // The dialog stays open after either thumb because dismissOnAction is off, so onNotGood and
  // onLovedIt have to move on to another screen themselves. Closing without a rating goes to
  // onDismiss instead.
  showFeedbackDialog: (navigation: Navigation, onNotGood: Handler, onLovedIt: Handler, onDismiss: Handler) =>
    replace(navigation, {
      type: 'FEEDBACK',
      ...dialogContent(TEXTS.FEEDBACK_DIALOG, 'feedback'),
      ...primary(TEXTS.FEEDBACK_DIALOG.NOT_GOOD, onNotGood, IDS.OPEN_HOUSE_NEGATIVE_FEEDBACK),
      ...secondary(TEXTS.FEEDBACK_DIALOG.LOVED_IT, onLovedIt, IDS.OPEN_HOUSE_POSITIVE_FEEDBACK),
      dismissOnAction: false,
      onDismiss,
    }),

  showSessionFullDialog: refusal(TEXTS.SESSION_FULL_DIALOG, IDS.OPEN_HOUSE_SESSION_FULL_GOT_IT),

  showSessionNotAccessibleDialog: refusal(
    TEXTS.SESSION_NOT_ACCESSIBLE,
    IDS.OPEN_HOUSE_SESSION_NOT_ACCESSIBLE,
  ),

  // The problem is a key of TEXTS.LAUNCH_PROBLEMS, so the type checker rejects a kind that has no
  // texts.
  showLaunchProblemDialog: (
    navigation: Navigation,
    problem: keyof typeof TEXTS.LAUNCH_PROBLEMS,
    onClose: Handler,
  ) =>
    replace(navigation, {
      type: 'SINGLE_ACTION',
      ...dialogContent(TEXTS.LAUNCH_PROBLEMS[problem], 'error'),
      ...primary(TEXTS.GOT_IT, onClose),
      onDismiss: onClose,
    }),

  // The drawing and the button come after the caller's texts and replace any that those contain. A
  // secondary label in them has no effect, as the SINGLE_ACTION body removes it.
  showOnlyForSorvexDialogForZelraLearners: (navigation: Navigation, texts: DialogContent) =>
    open(navigation, {
      type: 'SINGLE_ACTION',
      ...texts,
      IllustrationComponent: DRAWINGS.premium,
      ...primary(TEXTS.GOT_IT, undefined, IDS.OPEN_HOUSE_SORVEX_GOT_IT),
    }),

  showOnlyForSorvexDialogForFreeLearners(
    navigation: Navigation,
    onKnowMore: Handler,
    onGotIt: Handler,
    texts: DialogContent,
  ) {
    // These labels take precedence over any in the caller's texts. The heading and list of
    // benefits arrive through the extraInfo field of those texts.
    const { PRIMARY_BUTTON_TITLE, SECONDARY_BUTTON_TITLE } = TEXTS.ONLY_FOR_SORVEX_FOR_FREE_LEARNER;
    return open(navigation, {
      type: 'ONLY_FOR_SORVEX_FOR_FREE_LEARNER',
      ...texts,
      IllustrationComponent: DRAWINGS.premium,
      ...primary(PRIMARY_BUTTON_TITLE, onKnowMore, IDS.OPEN_HOUSE_FREE_LEARNER_ONLY_FOR_SORVEX_KNOW_MORE),
      ...secondary(SECONDARY_BUTTON_TITLE, onGotIt, IDS.OPEN_HOUSE_FREE_LEARNER_ONLY_FOR_SORVEX_GOT_IT),
    });
  },

  showShareSessionLinkDialog: (navigation: Navigation, onShare: Handler, onCancel: Handler) =>
    open(navigation, {
      type: 'GENERIC',
      ...dialogContent(TEXTS.SHARE_SESSION_LINK, 'room'),
      ...primary(TEXTS.SHARE_SESSION_LINK.PRIMARY_BUTTON_TITLE, onShare),
      ...secondary(TEXTS.SHARE_SESSION_LINK.SECONDARY_BUTTON_TITLE, onCancel),
    }),

  // Since onGotIt is tied to the button alone, a dismissal doesn't call it.
  showDontRecordRoomDialog: (navigation: Navigation, onGotIt: Handler) =>
    open(navigation, {
      type: 'SINGLE_ACTION',
      ...dialogContent(
        { TITLE: TEXTS.DONT_RECORD_ROOM, DESCRIPTION: TEXTS.DONT_RECORD_ROOM_DESCRIPTION },
        'error',
      ),
      ...primary(TEXTS.GOT_IT, onGotIt),
    }),
};
