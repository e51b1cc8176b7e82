/*
 * Reads the zelra state for screens, mainly by looking up one entry by course, test or goal. The
 * payment selectors at the end take two steps: they look for a clashing plan first, then use its
 * uid, or else the goal's, as the key.
 */
import { entryOf } from '../../sliceTools';
import type { ZelraRootState } from './state';

export const selectCourse = ({ zelra }: ZelraRootState, courseUid: string) => entryOf(zelra.data, courseUid);
export const selectLessons = ({ zelra }: ZelraRootState, courseUid: string) =>
  entryOf(zelra.lessons, courseUid);
/**
 * Concerns this course alone, unlike the slice-wide `loadingLessons` flag.
 */
export const selectLessonsStatus = ({ zelra }: ZelraRootState, courseUid: string) =>
  entryOf(zelra.lessonsStatus, courseUid);
/** The rating form of a course or test series, with the learner's earlier feedback. */
export const selectCourseFeedback = ({ zelra }: ZelraRootState, courseUid: string) =>
  entryOf(zelra.zelraCourseFeedbackData, courseUid) ?? entryOf(zelra.zelraTestSeriesFeedbackData, courseUid);
export const selectTestFeedback = ({ zelra }: ZelraRootState, testUid: string) =>
  entryOf(zelra.zelraTestFeedbackData, testUid);
/**
 * The state holds one solution form rather than a map, so there is no uid to pass.
 */
export const selectSolutionFeedback = ({ zelra }: ZelraRootState) => zelra.zelraTestSolutionFeedbackData;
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

// The receipt of a plan that blocks the goal's purchase takes priority.

export const selectCashReceipt = ({ zelra }: ZelraRootState, goalUid: string) =>
  entryOf(zelra.cashReceiptData, entryOf(zelra.clashDataPayAsCash, goalUid) ?? goalUid);
/**
 * If `clashDataPayInParts` maps `g1` to `p9`, asking for `g1` returns the status stored under
 * `p9`. Without a clash it returns the one under `g1`.
 */
export const selectPartPaymentStatus = ({ zelra }: ZelraRootState, goalUid: string) =>
  entryOf(zelra.partPaymentStatus, entryOf(zelra.clashDataPayInParts, goalUid) ?? goalUid);
