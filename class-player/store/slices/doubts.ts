/*
 * Keeps a class's list of doubts, the learner's own doubts that the room hasn't confirmed, and the
 * draft being written. Simple actions carry a ready `changes` object, which the reducer's default
 * branch merges; actions that must look at a list carry their data and have a case of their own.
 * The list grows from pages at its end and from announced doubts at its front. To replace it,
 * `setIsFetchingDoubts` has to mark the first page before `addQuestions` delivers it.
 */
import { byName } from '@kovani/class-player/utils/byName';
import { readList } from '@kovani/platform/read';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';
import { type DoubtModel, type DoubtSource, QUESTION_MODAL, readDoubt } from '../models/doubt';

export const DoubtsActionTypes = byName(
  'SET_DOUBTS_ENABLED',
  'SET_IS_DOUBT_FEATURE_FLAG_ENABLED',
  'ADD_QUESTIONS',
  'ADD_NEW_QUESTION',
  'UPVOTE_QUESTION',
  'DOWNVOTE_QUESTION',
  'SET_FUlLSCREEN_IMAGE',
  'SKIP_QUESTION',
  'DOUBTS_SENDER_BLOCKED',
  'IS_FETCHING_DOUBTS',
  'IS_UPLOADING_IMAGE',
  'IS_IMAGE_UPLOAD_DIALOG_OPEN',
  'SET_DRAFT_TEXT',
  'SET_IMAGE_URL',
  'SET_LOCAL_IMAGE_URL',
  'DOUBTS_AUTO_SCROLL_TO_ID',
  'DOUBTS_UNSEEN_NEW_DOUBT_RESET',
  'MARK_DOUBT_AS_SOLVED',
  'SET_DOUBT_SOURCE',
  'SET_CAPTURE_DOUBT_NOTE_UID',
  'SET_IS_DOUBTS_WALKTHROUGH_DONE',
  'SET_IS_DOUBTS_GUIDELINES_SHOWN',
  'SET_CONTEXT_ID_IN_DOUBT',
  'REMOVE_CONTEXT_ID_FROM_ALL_DOUBTS',
  'IS_SENDING_DOUBT',
  'SET_HAS_ASKED_DOUBT',
  'SET_DOUBT_DELIVERY',
);

/** The learner's own doubt, which the room hasn't announced yet. */
export interface UnsentDoubt {
  /**
   * Identifies the doubt in both `unsentDoubts` and `lostDoubts`.
   */
  readonly id: number;
  readonly text: string;
  readonly imageLink?: string;
  readonly token?: string;
}

export interface DoubtsState {
  /** Index 0 is next to the composer; later pages go to the other end. */
  readonly questions: readonly DoubtModel[];
  /**
   * A doubt sits in this list or in `lostDoubts`, not in both, because each change of delivery
   * first takes it out of the two.
   */
  readonly unsentDoubts: readonly UnsentDoubt[];
  /** Doubts that the room never confirmed. They wait for the learner to retry or discard them. */
  readonly lostDoubts: readonly UnsentDoubt[];
  readonly hasAskedDoubt: boolean;
  /** The educator takes new doubts. */
  readonly isDoubtsEnabled: boolean;
  /** The class has a doubts tab. */
  readonly isDoubtsFeatureFlagEnabled: boolean;
  readonly isFetching: boolean;
  /** The pending page starts from the top, so it replaces the list. */
  readonly isFetchingFirstPage: boolean;
  /**
   * While this is false, a new doubt that ranks below the loaded ones is left out of the list.
   */
  readonly hasAllQuestions: boolean;
  /**
   * The `id` of a doubt, which may not be in `questions` yet.
   */
  readonly autoScrollToDoubt: string | null;
  /**
   * The `id` of the latest announced doubt that wasn't recognised as the learner's own.
   */
  readonly unSeenNewDoubt: string | null;
  readonly fullScreenImage: string;

  // The doubt being written
  readonly draftText: string;
  readonly imageUrl: string | null;
  readonly localImageUrl: string | null;
  readonly isUploadingImage: boolean;
  readonly isSendingDoubt: boolean;
  readonly isImageUploadDialogOpen: boolean;
  readonly doubtSource: keyof typeof DoubtSource;
  /** The note whose screenshot is attached. */
  readonly captureDoubtNoteUid: string;

  /** The learner has accepted the guidelines. */
  readonly isDoubtsGuidelinesShown: boolean;
  readonly isDoubtsWalkThroughDone: boolean;
}

export const doubtsInitialState: DoubtsState = {
  questions: [],
  unsentDoubts: [],
  lostDoubts: [],
  hasAskedDoubt: false,
  isDoubtsEnabled: false,
  isDoubtsFeatureFlagEnabled: false,
  isFetching: false,
  isFetchingFirstPage: false,
  hasAllQuestions: false,
  autoScrollToDoubt: null,
  unSeenNewDoubt: null,
  fullScreenImage: '',
  draftText: '',
  imageUrl: null,
  localImageUrl: null,
  isUploadingImage: false,
  isSendingDoubt: false,
  isImageUploadDialogOpen: false,
  doubtSource: 'TEXT',
  captureDoubtNoteUid: '',
  isDoubtsGuidelinesShown: false,
  isDoubtsWalkThroughDone: false,
};

const TYPES = DoubtsActionTypes;

/** Makes the creator of an action that sets one field. */
const setter =
  <Type extends keyof typeof TYPES, Field extends keyof DoubtsState>(type: Type, field: Field) =>
  (value: DoubtsState[Field]) => {
    // A computed key loses its exact name in the type, so the annotation restores what the reducer
    // can expect.
    const changes: Partial<DoubtsState> = { [field]: value };
    return { type, changes };
  };

export const setIsDoubtsEnabled = setter(TYPES.SET_DOUBTS_ENABLED, 'isDoubtsEnabled');
export const setIsDoubtsFeatureFlagEnabled = setter(
  TYPES.SET_IS_DOUBT_FEATURE_FLAG_ENABLED,
  'isDoubtsFeatureFlagEnabled',
);
export const setFullScreenImage = setter(TYPES.SET_FUlLSCREEN_IMAGE, 'fullScreenImage');
export const setIsUploadingImage = setter(TYPES.IS_UPLOADING_IMAGE, 'isUploadingImage');
export const setIsImageUploadDialogOpen = setter(
  TYPES.IS_IMAGE_UPLOAD_DIALOG_OPEN,
  'isImageUploadDialogOpen',
);
export const setDraftText = setter(TYPES.SET_DRAFT_TEXT, 'draftText');
export const setImageUrl = setter(TYPES.SET_IMAGE_URL, 'imageUrl');
export const setLocalImageUrl = setter(TYPES.SET_LOCAL_IMAGE_URL, 'localImageUrl');
export const doubtsAutoScrollToId = setter(TYPES.DOUBTS_AUTO_SCROLL_TO_ID, 'autoScrollToDoubt');
export const setDoubtSource = setter(TYPES.SET_DOUBT_SOURCE, 'doubtSource');
export const setCaptureDoubtNoteUid = setter(TYPES.SET_CAPTURE_DOUBT_NOTE_UID, 'captureDoubtNoteUid');
export const setDoubtsWalkthroughDone = setter(
  TYPES.SET_IS_DOUBTS_WALKTHROUGH_DONE,
  'isDoubtsWalkThroughDone',
);
export const setIsDoubtsGuidelinesShown = setter(
  TYPES.SET_IS_DOUBTS_GUIDELINES_SHOWN,
  'isDoubtsGuidelinesShown',
);
export const setIsSendingDoubt = setter(TYPES.IS_SENDING_DOUBT, 'isSendingDoubt');
export const setHasAskedDoubt = setter(TYPES.SET_HAS_ASKED_DOUBT, 'hasAskedDoubt');

/**
 * Writes both flags on each call, so asking for a later page, or ending a fetch, also clears an
 * earlier first-page mark.
 */
export const setIsFetchingDoubts = (enable: boolean, isFirstPage = false) => ({
  type: TYPES.IS_FETCHING_DOUBTS,
  changes: { isFetching: enable, isFetchingFirstPage: isFirstPage },
});
export const doubtsUnseenNewDoubtReset = () => ({
  type: TYPES.DOUBTS_UNSEEN_NEW_DOUBT_RESET,
  changes: { unSeenNewDoubt: null },
});

/** Takes a page as the server sends it; null is an empty page. */
export function addQuestions(page: unknown, isWholeList = false) {
  // The length is taken before unreadable entries are dropped. A full page with one broken entry
  // yields one doubt fewer but still doesn't count as the last page. `isWholeList` ends the paging
  // whatever the length.
  const entries = readList(page);
  return {
    type: TYPES.ADD_QUESTIONS,
    questions: entries.flatMap((entry) => readDoubt(entry) ?? []),
    isLastPage: isWholeList || entries.length < QUESTION_MODAL.DOUBTS_LIST_LIMIT,
  };
}
/**
 * Without `currentUserId` the doubt is treated as somebody else's.
 */
export const addNewQuestion = (question: DoubtModel, currentUserId?: string) => ({
  type: TYPES.ADD_NEW_QUESTION,
  question,
  currentUserId,
});
/**
 * `question` already carries the new vote count, as the reducer does no counting. `isSelf` tells
 * whether the learner cast this vote.
 */
export const upVoteQuestion = (question: DoubtModel, isSelf: boolean) => ({
  type: TYPES.UPVOTE_QUESTION,
  question,
  isSelf,
});
export const downVoteQuestion = (question: DoubtModel, isSelf: boolean) => ({
  type: TYPES.DOWNVOTE_QUESTION,
  question,
  isSelf,
});
/**
 * Doubts are addressed by three different identifiers: this one matches `questionId`,
 * `markDoubtAsSolved` matches `id`, and `setContextIdInDoubt` matches `intId`. They aren't
 * interchangeable.
 */
export const skipQuestion = (questionId: string) => ({ type: TYPES.SKIP_QUESTION, questionId });
export const blockDoubtsSender = (senderId: string) => ({ type: TYPES.DOUBTS_SENDER_BLOCKED, senderId });
export const markDoubtAsSolved = (doubtId: string) => ({ type: TYPES.MARK_DOUBT_AS_SOLVED, doubtId });
/** `doubtId` is the doubt's `intId`. */
export const setContextIdInDoubt = (doubtId: number, contextId: DoubtModel['contextId']) => ({
  type: TYPES.SET_CONTEXT_ID_IN_DOUBT,
  doubtId,
  contextId,
});
/** `done` covers both a confirmed and a discarded doubt. */
export const setDoubtDelivery = (doubt: UnsentDoubt, delivery: 'unsent' | 'lost' | 'done') => ({
  type: TYPES.SET_DOUBT_DELIVERY,
  doubt,
  delivery,
});
export const removeContextIdFromAllDoubts = () => ({ type: TYPES.REMOVE_CONTEXT_ID_FROM_ALL_DOUBTS });

type ListAction = ReturnType<
  | typeof addQuestions
  | typeof addNewQuestion
  | typeof upVoteQuestion
  | typeof downVoteQuestion
  | typeof skipQuestion
  | typeof blockDoubtsSender
  | typeof markDoubtAsSolved
  | typeof setContextIdInDoubt
  | typeof removeContextIdFromAllDoubts
  | typeof setDoubtDelivery
>;

/**
 * Excludes the list actions' types, so the two sides of the union don't overlap and a `case` on a
 * list type narrows the action to its own fields.
 */
interface SetterAction {
  readonly type: Exclude<keyof typeof TYPES, ListAction['type']>;
  readonly changes: Partial<DoubtsState>;
}

type Test = (doubt: DoubtModel) => boolean;

/**
 * Returns the same state object when nothing matches, so a comparison by reference sees no change.
 * Otherwise only the matching doubts are copied. `change` receives the old doubt, which lets the
 * vote case hold on to some of its fields.
 */
function updateDoubts(state: DoubtsState, matches: Test, change: (doubt: DoubtModel) => Partial<DoubtModel>) {
  if (!state.questions.some(matches)) return state;
  const questions = state.questions.map((doubt) => (matches(doubt) ? { ...doubt, ...change(doubt) } : doubt));
  return { ...state, questions };
}

/**
 * `filter` makes a new array even when it removes nothing, hence the check before it.
 */
function without(state: DoubtsState, matches: Test): DoubtsState {
  if (!state.questions.some(matches)) return state;
  return { ...state, questions: state.questions.filter((doubt) => !matches(doubt)) };
}

/**
 * Joins a page to the list. Loaded doubts that a later page repeats lose their old place, and the
 * page's fresher position and copy are used: [9, 8] followed by [9, 7] gives [8, 9, 7]. A first
 * page drops all that was loaded: [9, 8] followed by [10] gives [10].
 */
function withPage(state: DoubtsState, { questions, isLastPage }: ReturnType<typeof addQuestions>) {
  const ids = new Set(questions.map(({ id }) => id));
  const kept = state.isFetchingFirstPage ? [] : state.questions.filter(({ id }) => !ids.has(id));
  // The arrival ends the fetch and clears the first-page mark, so the next page is appended unless
  // it is requested as a first one. A page without readable doubts also gives up the scroll
  // target.
  return {
    ...state,
    questions: [...kept, ...questions],
    isFetching: false,
    isFetchingFirstPage: false,
    hasAllQuestions: isLastPage,
    autoScrollToDoubt: questions.length > 0 ? state.autoScrollToDoubt : null,
  };
}

function withNewDoubt(state: DoubtsState, { question, currentUserId }: ReturnType<typeof addNewQuestion>) {
  const { questions, hasAllQuestions } = state;
  // A repeated announcement changes nothing, not even the scroll target or the unseen mark.
  if (questions.some(({ id }) => id === question.id)) return state;
  // The `Boolean` check keeps a missing user id from matching a sender whose uid is missing as
  // well.
  const isOwn = Boolean(currentUserId) && question.sender.uid === currentUserId;
  const last = questions.at(-1);
  // Holds back a doubt that belongs further down than the loaded pages reach. If the last loaded
  // score is 81 and more pages may follow, a doubt with score 5 waits for its page, while one with
  // 81 or more goes in now. An empty or complete list takes any score.
  const isOnLaterPage = last !== undefined && !hasAllQuestions && last.score > question.score;
  // The id is recorded even if the doubt was held back, so `autoScrollToDoubt` can name a doubt
  // that a later page has yet to bring. An own doubt is shown as voted for by its author, but only
  // when it is inserted.
  return {
    ...state,
    questions: isOnLaterPage
      ? questions
      : [isOwn ? { ...question, isUpVoted: true } : question, ...questions],
    ...(isOwn ? { autoScrollToDoubt: question.id } : { unSeenNewDoubt: question.id }),
  };
}

export function doubtsReducer(
  state: DoubtsState = doubtsInitialState,
  action: CommonAction | ListAction | SetterAction,
): DoubtsState {
  switch (action.type) {
    case TYPES.ADD_QUESTIONS:
      return withPage(state, action);
    case TYPES.ADD_NEW_QUESTION:
      return withNewDoubt(state, action);
    // The action's copy supplies the vote count and the other fields; the list keeps its score
    // and, when somebody else voted, the learner's own flag. A doubt with score 9 that gets a vote
    // carrying score 50 and 4 votes ends with score 9 and 4 votes.
    case TYPES.UPVOTE_QUESTION:
    case TYPES.DOWNVOTE_QUESTION:
      // The score stays, so that a vote never moves a page's border.
      return updateDoubts(
        state,
        ({ id }) => id === action.question.id,
        ({ score, isUpVoted }) => ({
          ...action.question,
          score,
          isUpVoted: action.isSelf ? action.type === TYPES.UPVOTE_QUESTION : isUpVoted,
        }),
      );
    case TYPES.MARK_DOUBT_AS_SOLVED:
      return updateDoubts(
        state,
        ({ id }) => id === action.doubtId,
        () => ({ isAnswered: true }),
      );
    case TYPES.SET_CONTEXT_ID_IN_DOUBT:
      return updateDoubts(
        state,
        ({ intId }) => intId === action.doubtId,
        () => ({ contextId: action.contextId }),
      );
    // Skips doubts whose `contextId` is already null, so the state stays the same object if none
    // has one.
    case TYPES.REMOVE_CONTEXT_ID_FROM_ALL_DOUBTS:
      return updateDoubts(
        state,
        ({ contextId }) => contextId !== null,
        () => ({ contextId: null }),
      );
    case TYPES.SET_DOUBT_DELIVERY: {
      const { doubt, delivery } = action;
      // Takes the doubt out of a list and puts it back at the end if it belongs there. Run over
      // both lists, this moves it: 'lost' shifts it from `unsentDoubts` to `lostDoubts`, 'unsent'
      // shifts it back for a retry, and 'done' leaves it in neither.
      const placed = (list: readonly UnsentDoubt[], belongs: boolean) => [
        ...list.filter(({ id }) => id !== doubt.id),
        ...(belongs ? [doubt] : []),
      ];
      return {
        ...state,
        unsentDoubts: placed(state.unsentDoubts, delivery === 'unsent'),
        lostDoubts: placed(state.lostDoubts, delivery === 'lost'),
      };
    }
    case TYPES.SKIP_QUESTION:
      // A solved doubt stays, so the order counts: `MARK_DOUBT_AS_SOLVED` protects a doubt only
      // from skips that are reduced after it.
      return without(state, (doubt) => !doubt.isAnswered && doubt.questionId === action.questionId);
    case TYPES.DOUBTS_SENDER_BLOCKED:
      return without(state, ({ sender }) => sender.uid === action.senderId);
    // This also clears the draft, the unconfirmed doubts, the feature flags and the accepted
    // guidelines, which have to be set again if they are still wanted.
    case CommonActionTypes.RESET_STORE:
      return doubtsInitialState;
    default:
      // Setter actions end up here. A `changes` field alone doesn't prove that the action belongs
      // to this slice, so its type must be a key of `TYPES` too. This relies on each type's value
      // being equal to its key.
      return 'changes' in action && Object.hasOwn(TYPES, action.type)
        ? withFields(state, action.changes)
        : state;
  }
}
