/*
 * Holds the chat's wording: labels, the report form, the empty states and the footers for a chat
 * that is closed to the learner. Entries are plain texts except where a number or a name has to be
 * filled in. The test ids at the end are built from their names.
 */
import { inLowerCase } from '@kovani/class-player/utils/byName';
import { inserted } from '@kovani/platform/text/direction';

export const CHAT_STRINGS = {
  CHAT: 'Chat',
  TYPE_MESSAGE: 'Type a message',
  EDUCATOR_DISABLED_CHAT: 'Chat is turned off',
  MAX_MESSAGE_COUNT_REACHED_MESSAGE: 'You are sending messages too fast.',
  SEND_MESSAGE: 'You can send again in ',
  // Gives "5s" for 5, which can follow SEND_MESSAGE directly, as that text ends in a space.
  SECONDS_LEFT: (seconds: number) => `${seconds}s`,
  PINNED: 'Pinned',
  UNSENT: 'Sending…',
  SENT: 'Sent',
  NOT_DELIVERED: 'Your message wasn’t delivered.',
  // A name may be written from right to left, so it passes through the text direction helper
  // before it joins the English words.
  REPORT_LEARNER: (name: string) => `Report ${inserted(name)}`,
  REPORT_ACTIVITIES: 'What did they do?',
  REPORT_ACTIVITIES_LIST: [
    'Abusive language',
    'Spam or advertising',
    'Harassment',
    'Sharing personal details',
  ],
  REASON: 'Tell us more (optional)',
  SELECT_A_REASON: 'Please select a reason',
  REPORT: 'Report',
} as const;

export const CHAT_EMPTY_STATES = {
  NO_MESSAGES: { TITLE: 'No messages yet', DESCRIPTION: 'What the class says shows up here.' },
  CHAT_DISABLED: {
    TITLE: 'Chat is off',
    DESCRIPTION: 'The educator has turned the chat off for now.',
    DESCRIPTION_LIVE_CLASS: 'Chat is available in the live class only.',
  },
} as const;

export const CHAT_DISABLED_FOOTER = {
  REPLAY: 'Chat is closed in recordings',
  KICKED: 'You joined this class on another device',
  BANNED: 'You can’t take part in this chat',
  DOUBTS_LOCKED: 'You can’t ask doubts yet',
} as const;

export const CHAT_TEST_IDS = inLowerCase('CHAT_SEND_BTN', 'SEND_EMOJI_BTN', 'CHAT_DISABLED_TEXT');
