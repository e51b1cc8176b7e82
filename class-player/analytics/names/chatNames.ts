import { byName, inLowerCase } from '@kovani/class-player/utils/byName';

/** Product analytics of the chat, the sidebar's sheets and the polls. */
export const chatEvents = byName(
  'CHAT_MESSAGES_LIMIT_EXCEEDED',
  'CHAT_PINNED_MESSAGE_CLICKED',
  'CHAT_LEARNER_REPORTED',
  'BOTTOMSHEET_VIEWED',
  'BOTTOMSHEET_CLICKED',
  'BOTTOMSHEET_DISMISSED',
  'POLL_VIEWED',
  'POLL_ANSWERED',
);

export const chatProperties = inLowerCase(
  'REPORTED_LEARNER_UID',
  'REPORT_REASON',
  'REPORT_COMMENT',
  'BANNER_TYPE',
  'BANNER_TITLE',
  'IS_AUTO_DISMISSED',
  'IS_ANSWER_CORRECT',
);
