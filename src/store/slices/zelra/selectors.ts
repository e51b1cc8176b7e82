import { entryOf } from '../../sliceTools';
import type { ZelraRootState } from './state';

export const selectCourse = ({ zelra }: ZelraRootState, courseUid: string) => entryOf(zelra.data, courseUid);
export const selectLessons = ({ zelra }: ZelraRootState, courseUid: string) =>
  entryOf(zelra.lessons, courseUid);
/** The stars that the learner gave the course or test series; 0 without any. */
export function selectOwnRating({ zelra }: ZelraRootState, courseUid: string): number {
  const form =
    entryOf(zelra.zelraCourseFeedbackData, courseUid) ??
    entryOf(zelra.zelraTestSeriesFeedbackData, courseUid);
  const chosen = form?.choices.find(({ latest_feedback }) => latest_feedback.is_selected);
  return Number(chosen?.description) || 0;
}
export const selectTestSeriesSummary = ({ zelra }: ZelraRootState, courseUid: string) =>
  entryOf(zelra.testSeriesSummary, courseUid);
export const selectGoalInfo = ({ zelra }: ZelraRootState, goalUid: string) =>
  entryOf(zelra.goalInfo, goalUid);
export const selectPracticeSuggestions = ({ zelra }: ZelraRootState, goalUid: string) =>
  entryOf(zelra.practiceSugesstions, goalUid);
export const selectGoalPricing = ({ zelra }: ZelraRootState, goalUid: string) =>
  entryOf(zelra.zelraGoalPricingData, goalUid);
export const selectPendingPayment = ({ zelra }: ZelraRootState, goalUid: string) =>
  entryOf(zelra.pendingPaymentStatus, goalUid);

// A plan that stands in the way of the goal's purchase is the one that the learner has to hear about.

export const selectCashReceipt = ({ zelra }: ZelraRootState, goalUid: string) =>
  entryOf(zelra.cashReceiptData, entryOf(zelra.clashDataPayAsCash, goalUid) ?? goalUid);
export const selectPartPaymentStatus = ({ zelra }: ZelraRootState, goalUid: string) =>
  entryOf(zelra.partPaymentStatus, entryOf(zelra.clashDataPayInParts, goalUid) ?? goalUid);
