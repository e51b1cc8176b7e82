/*
 * Builds the doubt player's analytics events from a snapshot of the class state and sends them
 * through `SegmentEventManager`. Shared helpers supply the properties that describe the solution
 * and its question, and each sender adds its own. Nothing here changes the store, so an event
 * describes whichever clip is current in the state passed in; a caller that switches clips has to
 * send first.
 */
import { segmentEventDefaults, sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { FeedbackTypes } from '@kovani/class-player/constants/codes';
import type { ClassState } from '@kovani/class-player/store/classState';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { isDoubtBrowse } from './doubtPlayerActions';
import { isCuratedDoubtFlow } from './solutions';
import { DOUBT_PLAYER_STRINGS } from './texts';

const { NA } = segmentEventDefaults;
const DOUBT_SOURCES = [sourceTypes.DOUBT, sourceTypes.DOUBT_BROWSE];

/** The playing clip's own entry goes first: the lesson keeps these fields from the clip that was opened. */
function getCuratedDoubtEventProperties({ doubtsPlayer }: ClassState): UnknownRecord {
  // With no entry at the index, such as -1, the spread adds nothing and the lesson's own fields
  // remain. An entry's key that is present but undefined still overrides the lesson's value, and
  // is then reported as `NA`.
  const { lessonData, doubtSolutions, currentSolutionIndex } = doubtsPlayer;
  const lesson = { ...lessonData, ...doubtSolutions?.[currentSolutionIndex]?.lessonData };
  return {
    educator_name: lesson.educatorName ?? NA,
    question_no: lesson.questionNo ?? NA,
    topic: lesson.topic ?? NA,
    difficulty: lesson.difficulty ?? NA,
  };
}

/**
 * While browsing, the rank is the zero-based place in the list, so the first clip reports 0. `??`
 * keeps such a 0, and a false `isFastDoubt`, from becoming `NA`.
 */
function solutionProperties(state: ClassState): UnknownRecord {
  const { lessonData, currentSolutionIndex } = state.doubtsPlayer;
  return {
    solution_id: lessonData.uid ?? NA,
    is_fast_doubt: lessonData.isFastDoubt ?? NA,
    solution_types: lessonData.solutionTypes ?? NA,
    solution_rank: isDoubtBrowse(state) ? currentSolutionIndex : (lessonData.solutionRank ?? NA),
    ...getCuratedDoubtEventProperties(state),
  };
}

export function sendSolutionViewed(state: ClassState, seconds: number): void {
  // This default replaces undefined only, unlike the `??` used for the other properties, which
  // replaces null too.
  const { solutionViewType = NA } = state.doubtsPlayer.lessonData;
  const properties = {
    ...solutionProperties(state),
    solution_view_type: isDoubtBrowse(state) ? DOUBT_PLAYER_STRINGS.SOLUTIONS_SCREEN : solutionViewType,
    watch_duration: seconds,
  };
  SegmentEventManager.sendEvent('AAD_SOLUTION_VIEWED', properties, DOUBT_SOURCES);
}

export function sendMoreSolutionsAvailable(state: ClassState): void {
  // Other doubt types send nothing, so callers needn't check the type first.
  if (!isCuratedDoubtFlow(state.doubtsPlayer.lessonData.doubtType)) return;
  const properties = getCuratedDoubtEventProperties(state);
  SegmentEventManager.sendEvent('AAD_MORE_SOLUTIONS_AVAILABLE', properties, [sourceTypes.DOUBT_BROWSE]);
}

/**
 * Choices and comment default to empty text, so a caller without them can leave out the last
 * argument.
 */
export function sendFeedbackEvent(
  state: ClassState,
  isPositive: boolean,
  flowType: string,
  { choices = '', comment = '' } = {},
): void {
  const properties = {
    ...solutionProperties(state),
    doubt_feedback_choices: choices,
    feedback_type: isPositive ? FeedbackTypes.POSITIVE : FeedbackTypes.NEGATIVE,
    feedback_comment: comment,
    solution_feedback_flow_type: flowType,
  };
  SegmentEventManager.sendEvent('DOUBT_FEEDBACK_SUBMITTED', properties, DOUBT_SOURCES);
}

/** `entry` is the host's analytics data about where the doubt was opened. */
export function sendQuestionViewed(state: ClassState, entry: unknown): void {
  // The lesson's own doubt type wins, and the host's entry data is read only when the lesson has
  // none.
  const properties = {
    ...getCuratedDoubtEventProperties(state),
    doubt_type: state.doubtsPlayer.lessonData.doubtType ?? readRecord(entry).lpss ?? NA,
  };
  SegmentEventManager.sendEvent('DOUBT_QUESTION_VIEWED', properties, DOUBT_SOURCES);
}
