/*
 * Holds the texts that the learner reads around a raised hand, from the button and the call
 * controls to the sheets, the toasts and the warning on leaving the class. Most are used as they
 * stand. The invitation is put together from the educator's name and a fixed ending, so that
 * ending has to read on from a name. The test ids are derived from a list of names.
 */
import { inLowerCase } from '@kovani/class-player/utils/byName';
import { getPublisherName } from '@kovani/class-player/utils/people';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';

/**
 * Single texts sit at the top level, and the texts of one sheet or dialog are grouped under a key
 * of their own. With `as const` they are read-only to the type checker and a mistyped key is a
 * type error. ENABLED_TOAST, EDUCATOR_ENDED_REQUEST and HAND_TAKEN_DOWN are the ones that the
 * socket handler shows as toasts.
 */
export const RAISE_HAND_STRINGS = {
  RAISE_HAND_BUTTON_TEXT: 'Raise hand',
  LOWER_HAND_BUTTON_TEXT: 'Lower hand',
  RAISE_HAND_WITH_DOUBT_TEXT: 'You raised your hand for a doubt',
  CALL_CONTROLS_CONNECTING: 'Connecting…',
  CALL_CONTROLS_SPEAKING: 'You are speaking',
  CALL_CONTROLS_MUTED: 'You are on mute',
  CALL_CONTROLS_UNHEARD: 'Connection lost, nobody hears you',
  CALL_CONTROLS_LEARNER_ENDED: 'You ended the call',
  CALL_CONTROLS_EDUCATOR_ENDED: 'The educator ended the call',
  EDUCATOR_ENDED_REQUEST: 'The educator ended your request',
  /** By the educator, or by the learner on another phone. */
  HAND_TAKEN_DOWN: 'Your hand was taken down',
  EDUCATOR_INVITE_TEXT: 'invites you to speak',
  EDUCATOR_INVITE_ACCEPT: 'Accept',
  EDUCATOR_INVITE_REJECT: 'Decline',
  EMPTY_STATE_TITLE: 'Talk to your educator',
  EMPTY_STATE_BODY: 'Raise your hand, and the educator may invite you to speak in class.',
  DISABLED_STATE_TITLE: 'Raise hand is off',
  DISABLED_STATE_BODY: 'The educator isn’t taking calls right now.',
  ENDED_STATE_BODY: 'This class has ended.',
  REWOUND_STATE_BODY: 'Go back to the live class to raise your hand.',
  BANNED_TITLE: 'You can’t take part',
  ENABLED_TOAST: 'You can now raise your hand',
  RAISE_FAILED: 'Couldn’t raise your hand. Please try again.',
  CALL_UNAVAILABLE: 'The call can’t be started right now.',
  CALL_FAILED: 'Couldn’t connect the call. Please raise your hand again.',
  CALL_ENDED: 'Your call has ended',
  HAND_LOWERED: 'The connection was lost. Please raise your hand again.',
  RAH_CONFIRM_BS: { PRIMARY_BTN_TEXT: 'Raise again', SECONDARY_BTN_TEXT: 'Keep my place' },
  REASON_BS: { LABEL: 'RAISE HAND', TITLE: 'What would you like to talk about?' },
  RAH_AWARENESS_BS: {
    TITLE: 'Stuck on something?',
    DESCRIPTION: 'Raise your hand and ask your educator directly, live in class.',
    BUTTON_TEXT: 'Raise hand',
  },
  RAH_EXCUSIVE_BS: {
    TITLE: 'You get to speak first',
    DESCRIPTION: 'In this class the educator sees your raised hand before the others.',
    BUTTON_TEXT: 'Got it',
  },
  MICROPHONE_ACCESS: {
    TITLE: 'Allow the microphone',
    DESCRIPTION: 'Nobody can hear you until you allow microphone access in your phone’s settings.',
    BUTTON_TEXT: 'Open settings',
  },
  CLASS_EXIT_DURING_CALL: {
    TITLE: 'Leave the class?',
    CALL_ACTIVE_DESCRIPTION: 'You are on a call with the educator. Leaving ends it.',
    INVITE_ACTIVE_DESCRIPTION: 'The educator has invited you to speak. Leaving declines the invitation.',
    HAND_RAISED_DESCRIPTION: 'Your hand is raised. Leaving takes it down, and you lose your place.',
    BUTTON_TEXT: 'Leave class',
  },
} as const;

/**
 * The `||` makes an empty name fall back too, which `??` would not. Without a name the text reads
 * "Your educator invites you to speak".
 */
export const invitationText = ({ author }: UnknownRecord): string =>
  `${inserted(getPublisherName(readRecord(author))) || 'Your educator'} ${RAISE_HAND_STRINGS.EDUCATOR_INVITE_TEXT}`;

/**
 * Each name is written once and its id follows from it, so renaming one also changes what a test
 * has to look for.
 */
export const TEST_IDS = inLowerCase('RAH_COOLDOWN_BTN', 'RAH_ENABLED_TITLE', 'RAH_ENABLED_BODY');
