import { supportTicketPath } from '@kovani/app/services/endpoints/support';
import type { UnknownRecord } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../defineRequest';
import { reducerOf } from '../sliceTools';

export const createLearnerSupportTicket = defineRequest('feedback/CREATE_LEARNER_SUPPORT_TICKET', {
  url: (_ticket: UnknownRecord) => supportTicketPath(),
  body: (ticket) => ticket,
  // Opens a second ticket. The list of tickets lacks their texts.
  confirm: 'impossible',
});

export const saveFeedbackInLocal = defineAction<unknown>('feedback/SAVE_FEEDBACK_IN_LOCAL');

export const feedbackReducer = reducerOf<{ readonly lastFeedback: unknown }>(
  { lastFeedback: null },
  { ...saveFeedbackInLocal.on((_state, lastFeedback) => ({ lastFeedback })) },
);
