/*
 * Holds the state of a player that goes through a list of doubt solutions: which clip plays, what
 * feedback it got and which sheets are open. `setDoubtSolutions` supplies the list, and
 * `changeDoubtPlayerSolution` copies one entry's details into `lessonId` and `lessonData`.
 * Feedback is written to the entry and, if that clip is playing, to the playing copy, so it is
 * still there when the learner returns to the clip. Switching doesn't clear what belongs to the
 * former clip; `RESET_STORE_FOR_DOUBTS` does that as a separate step.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { sessionMetrics } from '@kovani/class-player/analytics/names/sessionNames';
import { FeedbackTypes } from '@kovani/class-player/constants/codes';
import { byName } from '@kovani/class-player/utils/byName';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';

export const DoubtType = {
  CURATED_DOUBT: 'Curated Doubt',
  LIVE_CLASS_DOUBTS: 'Live Class Doubts',
  AAD: 'AAD',
  DOUBT_BROWSE: 'Doubt Browse',
} as const;

export const DoubtsPlayerActionTypes = byName(
  'SET_IS_DOMAIN_CONFIG_FETCHED',
  'CHANGE_DOUBT_SOLUTION_INDEX',
  'SET_DOUBT_SOLUTIONS',
  'CHANGE_DOUBT_PLAYER_SOLUTION',
  'CLOSE_SPLASH_SCREEN',
  'SET_SOLUTION_FEEDBACK',
  'SET_FEEDBACK_INFO',
  'SET_IS_RATING',
  'SET_IS_RETRY_VISIBLE',
  'SET_DOUBT_BROWSE_FEEDBACK_DATA',
  'SET_AAD_FEEDBACK_DATA',
  'SET_IS_NEGATIVE_FEEDBACK_BS_VISIBLE',
  'SET_IS_QUESTIONS_LIST_BS_VISIBLE',
  'SET_IS_RETRY_BS_VISIBLE',
  'SET_SOLUTION_WATCHED',
);

const Types = DoubtsPlayerActionTypes;

export interface DoubtSolutionEntry {
  /** The lesson whose files hold the clip. */
  readonly lessonUid: string;
  /**
   * The clip's own fields. The reducer also adds the learner's feedback and the watched mark here.
   */
  readonly lessonData: UnknownRecord;
  /** Only solutions of an asked doubt have these. */
  readonly replay?: boolean;
  /** The learner who asked. */
  readonly userId?: string;
}

export interface DoubtBrowseFeedbackData {
  readonly uid: string;
  readonly positiveChoiceId: number | undefined;
  readonly negativeChoiceId: number;
  /** The reasons for a negative answer, as the server sent them: the host's sheet reads them. */
  readonly options: readonly UnknownRecord[];
}

/** Whether the retry dialog shows is in `screen.showRetry`, as in every class. */
export interface DoubtsPlayerState {
  /**
   * Starts as the id given to `getDoubtsPlayerInitialState` and becomes the entry's `lessonUid`
   * with each switch.
   */
  readonly lessonId: string;
  readonly lessonData: UnknownRecord;
  /**
   * Null means that no list has been set, which differs from an empty list.
   */
  readonly doubtSolutions: readonly DoubtSolutionEntry[] | null;
  /** -1 while unknown. */
  readonly currentSolutionIndex: number;
  /** Only the session's first clip has a splash. */
  readonly isSplashScreenActive: boolean;
  /** Changes with every clip and retry, which each get a new player. */
  readonly doubtsComponentKey: number;
  readonly isDomainConfigFetched: boolean;
  readonly isNegativeFeedbackBSVisible: boolean;
  readonly isQuestionsListBSVisible: boolean;
  readonly isRetryBSVisible: boolean;
  readonly exerciseTitle: string;
  readonly doubtBrowseFeedbackData: DoubtBrowseFeedbackData | null;
  readonly aadFeedbackData: readonly UnknownRecord[] | null;
  /** The comment of a feedback that failed to send, kept for the retry. */
  readonly feedbackExtraText: string;
  /** A like of the playing clip is on its way to the server. */
  readonly isRating: boolean;
}

/**
 * Shared by the initial state and the reset between clips. A new field that mustn't carry over to
 * the next clip belongs here.
 */
const PER_CLIP = {
  isNegativeFeedbackBSVisible: false,
  isQuestionsListBSVisible: false,
  isRetryBSVisible: false,
  doubtBrowseFeedbackData: null,
  aadFeedbackData: null,
  feedbackExtraText: '',
  isRating: false,
} as const;

/**
 * `RESET_STORE` calls this without arguments and so ends up with no lesson and no solutions.
 */
export const getDoubtsPlayerInitialState = (
  lessonId = '',
  lessonData: UnknownRecord = {},
): DoubtsPlayerState => ({
  lessonId,
  lessonData,
  doubtSolutions: null,
  currentSolutionIndex: -1,
  isSplashScreenActive: true,
  doubtsComponentKey: 0,
  isDomainConfigFetched: false,
  exerciseTitle: '',
  ...PER_CLIP,
});

export const setIsDomainConigFetched = () => ({ type: Types.SET_IS_DOMAIN_CONFIG_FETCHED });
/**
 * Takes a step relative to the current index, while `changeDoubtPlayerSolution` takes a position
 * in the list.
 */
export const changeDoubtPlayerSolutionIndex = (deltaIndex: number) => ({
  type: Types.CHANGE_DOUBT_SOLUTION_INDEX,
  deltaIndex,
});
/**
 * The title is stored together with the list, so leaving it out clears an earlier one.
 */
export const setDoubtSolutions = (doubtSolutions: readonly DoubtSolutionEntry[], exerciseTitle = '') => ({
  type: Types.SET_DOUBT_SOLUTIONS,
  doubtSolutions,
  exerciseTitle,
});
export const changeDoubtPlayerSolution = (solutionIndex: number) => ({
  type: Types.CHANGE_DOUBT_PLAYER_SOLUTION,
  solutionIndex,
});
export const closeSplashScreen = () => ({ type: Types.CLOSE_SPLASH_SCREEN });
/** The answer may come after a switch, so it can name its clip; by default it is about the playing one. */
export const setSolutionFeedback = (isPositive: boolean, lessonUid?: string) => ({
  type: Types.SET_SOLUTION_FEEDBACK,
  isPositive,
  lessonUid,
});
/** `indices` are the chosen reasons' ids, separated by commas. */
export const setFeedbackInfo = (extraText = '', indices = '') => ({
  type: Types.SET_FEEDBACK_INFO,
  extraText,
  indices,
});
/** Shows or hides the retry dialog of any class; `reason` is one of `RETRY_MODAL_REASONS`. */
export function setIsRetryVisible(isRetryVisible: boolean, reason = '') {
  // Sent while the action is being created, so each call that shows the dialog counts, whether or
  // not its action is dispatched. Hiding sends nothing.
  if (isRetryVisible) EventSender.sendData(sessionMetrics.RETRY_MODAL, { reason });
  return { type: Types.SET_IS_RETRY_VISIBLE, isRetryVisible };
}
export const setDoubtBrowseFeedbackData = (doubtBrowseFeedbackData: DoubtBrowseFeedbackData) => ({
  type: Types.SET_DOUBT_BROWSE_FEEDBACK_DATA,
  doubtBrowseFeedbackData,
});
export const setAadFeedbackData = (aadFeedbackData: readonly UnknownRecord[]) => ({
  type: Types.SET_AAD_FEEDBACK_DATA,
  aadFeedbackData,
});
export const setIsNegativeFeedbackBSVisible = (isNegativeFeedbackBSVisible: boolean) => ({
  type: Types.SET_IS_NEGATIVE_FEEDBACK_BS_VISIBLE,
  isNegativeFeedbackBSVisible,
});
export const setIsQuestionsListBSVisible = (isQuestionsListBSVisible: boolean) => ({
  type: Types.SET_IS_QUESTIONS_LIST_BS_VISIBLE,
  isQuestionsListBSVisible,
});
export const setIsRetryBsVisible = (isRetryBSVisible: boolean) => ({
  type: Types.SET_IS_RETRY_BS_VISIBLE,
  isRetryBSVisible,
});
export const setIsRating = (isRating: boolean) => ({ type: Types.SET_IS_RATING, isRating });
/**
 * `index` is a position in `doubtSolutions`, not the id of a clip.
 */
export const setSolutionWatched = (index: number) => ({ type: Types.SET_SOLUTION_WATCHED, index });

export type DoubtsPlayerAction =
  | CommonAction
  | ReturnType<
      | typeof setIsDomainConigFetched
      | typeof changeDoubtPlayerSolutionIndex
      | typeof setDoubtSolutions
      | typeof changeDoubtPlayerSolution
      | typeof closeSplashScreen
      | typeof setSolutionFeedback
      | typeof setFeedbackInfo
      | typeof setIsRetryVisible
      | typeof setDoubtBrowseFeedbackData
      | typeof setAadFeedbackData
      | typeof setIsNegativeFeedbackBSVisible
      | typeof setIsQuestionsListBSVisible
      | typeof setIsRetryBsVisible
      | typeof setIsRating
      | typeof setSolutionWatched
    >;

/**
 * The parts of `lessonData` that belong to a single clip. A switch leaves all other fields as they
 * are, so a field that varies by clip must be listed here, or the former clip's value stays.
 */
const CLIP_FIELDS = ['uid', 'title', 'feedback', 'doubtImage', 'solutionId', 'doubtId'];

/**
 * Makes the entry at `index` the playing one. Without a list, or with an index that has no entry,
 * such as -1, the state comes back unchanged.
 */
function switchClip(state: DoubtsPlayerState, index: number): DoubtsPlayerState {
  const entry = state.doubtSolutions?.[index];
  if (!entry) return state;
  // Goes by the listed names and not by the entry's own keys, so a field that the entry lacks
  // still overwrites the former clip's value.
  const own = Object.fromEntries(CLIP_FIELDS.map((name) => [name, readText(entry.lessonData[name])]));
  return {
    ...state,
    currentSolutionIndex: index,
    lessonId: entry.lessonUid,
    lessonData: { ...state.lessonData, ...own },
  };
}

/**
 * Merges fields into one entry's `lessonData` and copies only that entry and the array. The
 * playing clip's `lessonData` isn't touched. An index without an entry returns the same state,
 * which `recordFeedback` relies on.
 */
function markEntry(state: DoubtsPlayerState, index: number, fields: UnknownRecord): DoubtsPlayerState {
  const entry = state.doubtSolutions?.[index];
  if (!entry) return state;
  const marked = { ...entry, lessonData: { ...entry.lessonData, ...fields } };
  return {
    ...state,
    doubtSolutions: state.doubtSolutions.map((other) => (other === entry ? marked : other)),
  };
}

/**
 * Writes the answer to the clip's entry and, if that clip is playing, to the state's `lessonData`.
 * With 'B' playing, a late answer about 'A' marks only the entry of 'A'; an answer about 'B' is
 * written to both.
 */
function recordFeedback(state: DoubtsPlayerState, isPositive: boolean, lessonUid: string): DoubtsPlayerState {
  const feedback = isPositive ? FeedbackTypes.POSITIVE : FeedbackTypes.NEGATIVE;
  // -1 covers both a missing list and a clip that isn't in it, and `markEntry` then changes
  // nothing.
  const index = state.doubtSolutions?.findIndex((entry) => entry.lessonUid === lessonUid) ?? -1;
  const marked = markEntry(state, index, { feedback });
  // A playing clip that isn't in the list still gets its feedback here.
  return lessonUid === state.lessonId ? { ...marked, lessonData: { ...state.lessonData, feedback } } : marked;
}

function keepChoices(
  state: DoubtsPlayerState,
  feedbackExtraText: string,
  indices: string,
): DoubtsPlayerState {
  // '3,7' becomes ['3', '7']. Splitting an empty text yields one empty piece, which the filter
  // drops, so no choice means no ids.
  const ids = indices.split(',').filter(Boolean);
  // Sets the flag both ways, so a reason that was chosen before and is missing now gets
  // deselected.
  const select = (options: readonly UnknownRecord[], key: string) =>
    options.map((option) => ({ ...option, isSelected: ids.includes(readText(option[key])) }));
  const { doubtBrowseFeedbackData: form, aadFeedbackData: choices } = state;
  // The browse form takes precedence: if both forms are present, the other one stays as it was.
  // Its options are matched by `id`, those of the other form by `uid`.
  if (form) {
    return {
      ...state,
      feedbackExtraText,
      doubtBrowseFeedbackData: { ...form, options: select(form.options, 'id') },
    };
  }
  // With neither form present, the comment isn't stored either.
  return choices ? { ...state, feedbackExtraText, aadFeedbackData: select(choices, 'uid') } : state;
}

export function doubtsPlayerReducer(state: DoubtsPlayerState, action: DoubtsPlayerAction): DoubtsPlayerState {
  switch (action.type) {
    case Types.SET_DOUBT_SOLUTIONS:
    case Types.SET_DOUBT_BROWSE_FEEDBACK_DATA:
    case Types.SET_AAD_FEEDBACK_DATA:
    case Types.SET_IS_NEGATIVE_FEEDBACK_BS_VISIBLE:
    case Types.SET_IS_QUESTIONS_LIST_BS_VISIBLE:
    case Types.SET_IS_RATING:
    case Types.SET_IS_RETRY_BS_VISIBLE: {
      // These actions name their fields like the state does, so the rest of the action can be
      // merged as it is.
      const { type: _, ...fields } = action;
      return withFields(state, fields);
    }
    case Types.SET_IS_DOMAIN_CONFIG_FETCHED:
      return withFields(state, { isDomainConfigFetched: true });
    case Types.CLOSE_SPLASH_SCREEN:
    // The dialog's own flag isn't kept in this slice, so this action only ends the splash here,
    // whether it shows or hides the dialog.
    case Types.SET_IS_RETRY_VISIBLE:
      return withFields(state, { isSplashScreenActive: false });
    case Types.CHANGE_DOUBT_SOLUTION_INDEX:
      // Moves only the number: `lessonId` and `lessonData` still describe the former clip until
      // `CHANGE_DOUBT_PLAYER_SOLUTION` is reduced. From the initial -1, a step of 1 gives 0.
      return withFields(state, { currentSolutionIndex: state.currentSolutionIndex + action.deltaIndex });
    case Types.CHANGE_DOUBT_PLAYER_SOLUTION:
      return switchClip(state, action.solutionIndex);
    case Types.SET_SOLUTION_FEEDBACK:
      // The fallback is read when the action is reduced, so it means the clip that is playing at
      // that moment.
      return recordFeedback(state, action.isPositive, action.lessonUid ?? state.lessonId);
    case Types.SET_FEEDBACK_INFO:
      return keepChoices(state, action.extraText, action.indices);
    case Types.SET_SOLUTION_WATCHED:
      return markEntry(state, action.index, { isWatched: true });
    case CommonActionTypes.RESET_STORE_FOR_DOUBTS:
      // The list, the current index and the lesson survive, and a splash that has closed stays
      // closed.
      return { ...state, ...PER_CLIP, doubtsComponentKey: state.doubtsComponentKey + 1 };
    case CommonActionTypes.RESET_STORE:
      // The key counts on instead of returning to 0: a key of 4 becomes 5. It therefore differs
      // from the one in use, and the player is replaced here too.
      return { ...getDoubtsPlayerInitialState(), doubtsComponentKey: state.doubtsComponentKey + 1 };
    default:
      return state;
  }
}
