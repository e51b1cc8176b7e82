import type { OpenHouseNavigation as Navigation } from '../navigation';
import { OPEN_HOUSE as TEXTS } from '../texts';
import type { DialogContent, DialogParams, PostExit } from './dialogTypes';
import { DRAWINGS } from './drawings';

type Handler = () => void;

const open = (navigation: Navigation, dialog: DialogParams) => navigation.navigate('ActionDialog', dialog);

/** For dialogs after which there is no room to return to. */
const replace = (navigation: Navigation, dialog: DialogParams) =>
  navigation.replaceAll('ActionDialog', dialog);

const headed = (
  texts: { readonly TITLE: string; readonly DESCRIPTION: string },
  drawing: keyof typeof DRAWINGS,
) => ({
  title: texts.TITLE,
  description: texts.DESCRIPTION,
  IllustrationComponent: DRAWINGS[drawing],
});

const primary = (primaryAction: string, onPrimary?: Handler, primaryAutomationId?: string) => ({
  primaryAction,
  onPrimary,
  primaryAutomationId,
});

const secondary = (secondaryAction: string, onSecondary?: Handler, secondaryAutomationId?: string) => ({
  secondaryAction,
  onSecondary,
  secondaryAutomationId,
});

const INVITATION = {
  type: 'GENERIC',
  ...headed({ TITLE: TEXTS.INVITED_TITLE, DESCRIPTION: TEXTS.INVITED_DESCRIPTION }, 'invitation'),
} as const;

const refusal =
  (texts: typeof TEXTS.SESSION_FULL_DIALOG | typeof TEXTS.SESSION_NOT_ACCESSIBLE, automationId: string) =>
  (navigation: Navigation, onClose: Handler) =>
    replace(navigation, {
      type: 'SINGLE_ACTION',
      ...headed(texts, 'room'),
      ...primary(texts.PRIMARY_BUTTON_TITLE, onClose, automationId),
      onDismiss: onClose,
    });

/** Every dialog of the room. Those that open over it return a function that closes them. */
export const openHouseDialogs = {
  openRaiseHandInvitationDiaglog: (navigation: Navigation, onAccept: Handler, onDecline: Handler) =>
    open(navigation, {
      ...INVITATION,
      ...primary(TEXTS.ACCEPT_AND_SPEAK, onAccept),
      ...secondary(TEXTS.NOT_NOW, onDecline),
      onDismiss: onDecline,
    }),

  showEducatorInviteToSpeakDialog: (navigation: Navigation, onAccept: Handler, onDecline: Handler) =>
    open(navigation, {
      ...INVITATION,
      ...primary(TEXTS.ACCEPT_AND_SPEAK, onAccept, 'open_house_accept_and_speak'),
      ...secondary(TEXTS.NOT_NOW, onDecline, 'open_house_decline_invite'),
    }),

  showOpenhouseGuidelines: (navigation: Navigation, postExit: PostExit, isEducator = false) =>
    open(navigation, {
      type: 'OPENHOUSE_GUIDELINES',
      ...headed(TEXTS.GUIDELINES, 'guidelines'),
      ...primary(TEXTS.GUIDELINES.CTA, undefined, 'open_house_guidelines_accept_btn'),
      postExit,
      isEducator,
    }),

  showAudioAccessDialog: (navigation: Navigation, postExit: PostExit, openSettings = false) =>
    open(navigation, {
      type: 'GENERIC',
      ...headed(
        { TITLE: TEXTS.ALLOW_AUDIO_ACCESS, DESCRIPTION: TEXTS.ALLOW_AUDIO_ACCESS_DESCRIPTION },
        'microphone',
      ),
      ...(openSettings
        ? primary(TEXTS.OPEN_SETTINGS, undefined, 'open_house_open_settings')
        : primary(TEXTS.ALLOW_CTA, undefined, 'open_house_allow_audio_access')),
      ...secondary(TEXTS.CANCEL_CTA, undefined, 'open_house_decline_audio_access'),
      postExit,
    }),

  showLeaveStageDialog: (navigation: Navigation, onLeave: Handler) =>
    open(navigation, {
      type: 'WARNING',
      ...headed({ TITLE: TEXTS.LEAVE_STAGE, DESCRIPTION: TEXTS.LEAVE_STAGE_DESCRIPTION }, 'leaveStage'),
      ...primary(TEXTS.LEAVE_CTA, onLeave, 'open_house_leave_stage'),
      ...secondary(TEXTS.CANCEL_CTA, undefined, 'open_house_leave_stage_cancel'),
    }),

  showLearnerLeaveRoomDialog: (navigation: Navigation, onLeave: Handler) =>
    open(navigation, {
      type: 'DANGER',
      ...headed({ TITLE: TEXTS.LEAVE_ROOM_TITLE, DESCRIPTION: TEXTS.LEAVE_ROOM_DESCRIPTION }, 'leaveRoom'),
      ...primary(TEXTS.LEAVE_CTA, onLeave, 'open_house_leave_room_dialog_btn'),
      ...secondary(TEXTS.CANCEL_CTA, undefined, 'open_house_stay_in_room'),
    }),

  showEducatorLeaveOrEndRoomDialog: (navigation: Navigation, onEndRoom: Handler, onLeaveRoom: Handler) =>
    open(navigation, {
      type: 'EDUCATOR_LEAVE_OR_END_ROOM',
      IllustrationComponent: DRAWINGS.leaveRoom,
      onPrimary: onEndRoom,
      onLeaveRoom,
    }),

  showRecordingFailedDialog: (navigation: Navigation, onEndAnyway: Handler, onTryAgain: Handler) =>
    open(navigation, {
      type: 'WARNING',
      ...headed(TEXTS.RECORDING_FAILED, 'error'),
      ...primary(TEXTS.RECORDING_FAILED.END_ANYWAY, onEndAnyway),
      ...secondary(TEXTS.ERROR.RETRY_CTA, onTryAgain),
    }),

  showEducatorActionsOnLearnerDialog(
    navigation: Navigation,
    { name, ...learner }: { readonly name: string; readonly avatar: string; readonly feed: number },
    onRemove: Handler,
    onMute: Handler,
  ) {
    const { DESCRIPTION, REMOVE_FROM_STAGE, MUTE } = TEXTS.EDUCATOR_ACTION_ON_LEARNER;
    return open(navigation, {
      type: 'EDUCATOR_ACTIONS_ON_LEARNER',
      title: name,
      description: DESCRIPTION,
      ...learner,
      ...primary(REMOVE_FROM_STAGE, onRemove, 'open_house_remove_from_stage'),
      ...secondary(`${MUTE} ${name}`, onMute, 'open_house_mute_learner'),
    });
  },

  showApiFailedDialog: (navigation: Navigation, onRetry: Handler) =>
    open(navigation, {
      type: 'SINGLE_ACTION',
      ...headed(
        { TITLE: TEXTS.ERROR.GENERIC_ERROR, DESCRIPTION: TEXTS.ERROR.GENERIC_ERROR_DESCRIPTION },
        'error',
      ),
      ...primary(TEXTS.ERROR.RETRY_CTA, onRetry, 'open_house_something_went_wrong_try_again'),
    }),

  showNoInternetDialog: (navigation: Navigation, onRetry: Handler) =>
    open(navigation, {
      type: 'SINGLE_ACTION',
      ...headed(
        { TITLE: TEXTS.ERROR.NETWORK_ERROR, DESCRIPTION: TEXTS.ERROR.NETWORK_ERROR_DESCRIPTION },
        'noInternet',
      ),
      ...primary(TEXTS.ERROR.RETRY_CTA, onRetry, 'open_house_no_internet_try_again'),
      dismissable: false,
    }),

  showFeedbackDialog: (navigation: Navigation, onNotGood: Handler, onLovedIt: Handler, onDismiss: Handler) =>
    replace(navigation, {
      type: 'FEEDBACK',
      ...headed(TEXTS.FEEDBACK_DIALOG, 'feedback'),
      ...primary(TEXTS.FEEDBACK_DIALOG.NOT_GOOD, onNotGood, 'open_house_negative_feedback'),
      ...secondary(TEXTS.FEEDBACK_DIALOG.LOVED_IT, onLovedIt, 'open_house_positive_feedback'),
      dismissOnAction: false,
      onDismiss,
    }),

  showSessionFullDialog: refusal(TEXTS.SESSION_FULL_DIALOG, 'open_house_session_full_got_it'),

  showSessionNotAccessibleDialog: refusal(TEXTS.SESSION_NOT_ACCESSIBLE, 'open_house_session_not_accessible'),

  showOnlyForSorvexDialogForZelraLearners: (navigation: Navigation, texts: DialogContent) =>
    open(navigation, {
      type: 'SINGLE_ACTION',
      ...texts,
      IllustrationComponent: DRAWINGS.premium,
      ...primary(TEXTS.GOT_IT, undefined, 'open_house_sorvex_got_it'),
    }),

  showOnlyForSorvexDialogForFreeLearners(
    navigation: Navigation,
    onKnowMore: Handler,
    onGotIt: Handler,
    texts: DialogContent,
  ) {
    const { PRIMARY_BUTTON_TITLE, SECONDARY_BUTTON_TITLE } = TEXTS.ONLY_FOR_SORVEX_FOR_FREE_LEARNER;
    return open(navigation, {
      type: 'ONLY_FOR_SORVEX_FOR_FREE_LEARNER',
      ...texts,
      IllustrationComponent: DRAWINGS.premium,
      ...primary(PRIMARY_BUTTON_TITLE, onKnowMore, 'open_house_free_learner_only_for_sorvex_know_more'),
      ...secondary(SECONDARY_BUTTON_TITLE, onGotIt, 'open_house_free_learner_only_for_sorvex_got_it'),
    });
  },

  showShareSessionLinkDialog: (navigation: Navigation, onShare: Handler, onCancel: Handler) =>
    open(navigation, {
      type: 'GENERIC',
      ...headed(TEXTS.SHARE_SESSION_LINK, 'room'),
      ...primary(TEXTS.SHARE_SESSION_LINK.PRIMARY_BUTTON_TITLE, onShare),
      ...secondary(TEXTS.SHARE_SESSION_LINK.SECONDARY_BUTTON_TITLE, onCancel),
    }),

  showDontRecordRoomDialog: (navigation: Navigation, onGotIt: Handler) =>
    open(navigation, {
      type: 'SINGLE_ACTION',
      ...headed({ TITLE: TEXTS.DONT_RECORD_ROOM, DESCRIPTION: TEXTS.DONT_RECORD_ROOM_DESCRIPTION }, 'error'),
      ...primary(TEXTS.GOT_IT, onGotIt),
    }),
};
