import type FeedStory from '@kovani/app/models/feed/FeedStory';
import { pollPath, storiesPath, storyLikePath, storyPath } from '@kovani/app/services/endpoints/feeds';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { serverNow } from '@kovani/app/utils/serverTime';
import { readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { isNewSince, type ReadForCheck } from '../confirmedWrite';
import { defineAction, defineRequest, type RequestFailure } from '../defineRequest';
import type { Thunk } from '../requestAction';
import { type ByKey, entryOf, reducerOf, rowsOf, withEntry } from '../sliceTools';
import { raiseSuccess } from './error';

/** A multiple-choice question of a poll, as typed. */
export interface ComposedQuestion {
  readonly question: string;
  readonly answers: readonly string[];
}

/** An educator's unpublished draft. */
interface ComposedPost {
  readonly post: string;
  /** Publish time in milliseconds; omit to publish immediately. */
  readonly scheduleTime?: number;
  /** The attachment's type and data. */
  readonly addPostType: number;
  readonly addPostMeta?: string;
  /** The questions of a poll. */
  readonly questions: readonly ComposedQuestion[];
}

const EMPTY_POST: ComposedPost = {
  post: '',
  scheduleTime: undefined,
  addPostType: STORY_TYPES.STORY_TYPE_TEXT_ONLY,
  addPostMeta: undefined,
  questions: [],
};

interface Channel {
  readonly channelId: string;
  readonly channel: unknown;
}

const storeChannel = defineAction<Channel>('educatorFeed/SET_CHANNEL_DETAILS');
export const setChannelDetails = (channelId: string, channel: unknown) =>
  storeChannel({ channelId, channel });
/** Starts a draft with this text. `closeEditor` restores the draft of the editor below. */
export const openEditor = defineAction<string>('educatorFeed/OPEN_EDITOR');
export const closeEditor = defineAction('educatorFeed/CLOSE_EDITOR');
export const editPost = defineAction<Partial<ComposedPost>>('educatorFeed/EDIT_POST');
export const resetPollData = defineAction('educatorFeed/RESET_POLL_DATA');

interface NewStory {
  readonly channelUid: string;
  readonly message: string;
  readonly object_type: number;
  readonly object_meta?: string;
  readonly scheduled_at?: number;
}

export const createStory = defineRequest('educatorFeed/ADD_STORY', {
  url: ({ channelUid }: NewStory) => storiesPath(channelUid),
  body: ({ channelUid: _channelUid, ...story }) => story,
  async confirm(get: ReadForCheck, { channelUid, message, object_type, scheduled_at }, since) {
    const filter = scheduled_at === undefined ? [] : ['state', 'scheduled'];
    return rowsOf(await get(storiesPath(channelUid, ...filter))).find(
      (row) =>
        readText(row.message).trim() === message.trim() &&
        readNumber(row.object_type) === object_type &&
        isNewSince(row, since),
    );
  },
});
export const addStory = (
  channelUid: string,
  message: string,
  object_type: number,
  object_meta?: string,
  scheduled_at?: number,
) => createStory({ channelUid, message, object_type, object_meta, scheduled_at });

export const changeStory = defineRequest('educatorFeed/UPDATE_STORY', {
  url: ({ storyUid }: { readonly storyUid: string; readonly message: string }) => storyPath(storyUid),
  method: 'patch',
  body: ({ message }) => ({ message }),
});
export const updateStory = (storyUid: string, message: string) => changeStory({ storyUid, message });

const writtenAnswers = ({ answers }: ComposedQuestion) => [
  ...new Set(answers.map((answer) => answer.trim()).filter(Boolean)),
];

/** Every question has a text and at least two different answers. */
export const isPollComplete = (questions: readonly ComposedQuestion[]) =>
  questions.length > 0 &&
  questions.every((question) => question.question.trim() !== '' && writtenAnswers(question).length > 1);

export const hasPollText = (questions: readonly ComposedQuestion[]) =>
  questions.some(({ question, answers }) => [question, ...answers].some((text) => text.trim() !== ''));

/** Resolves with the poll's uid. */
export const savePollQuestion = defineRequest('educatorFeed/SAVE_POLL_QUESTION', {
  url: () => pollPath(),
  body: (questions: readonly ComposedQuestion[]) => ({
    questions: questions.map((question) => ({
      question: question.question.trim(),
      answers: writtenAnswers(question).map((answer, index) => ({ rank: index + 1, answer })),
    })),
  }),
  read: (response) => readText(readRecord(response).uid),
});

type Reaction = Pick<FeedStory, 'isLiked' | 'reactionsCount'>;

interface Like {
  readonly storyId: string;
  readonly reaction: Reaction;
  readonly previous: Reaction;
}

export const changeLike = defineRequest('educatorFeed/TOGGLE_THUMB_UP_STORY', {
  url: ({ storyId }: Like) => storyLikePath(storyId),
  body: ({ reaction }) => ({ is_liked: reaction.isLiked }),
  optimistic: ({ storyId, reaction, previous }) => ({ subject: storyId, value: reaction, previous }),
});
/** Toggles a like; `reactionsCount` is the resulting number of likes. */
export const toggleThumbUpStory = (storyId: string, wasLiked: boolean, reactionsCount: number) =>
  changeLike({
    storyId,
    reaction: { isLiked: !wasLiked, reactionsCount },
    previous: { isLiked: wasLiked, reactionsCount: Math.max(0, reactionsCount + (wasLiked ? 1 : -1)) },
  });

export const deleteStory = defineRequest('educatorFeed/DELETE_STORY', {
  url: (storyId: string) => storyPath(storyId),
  method: 'del',
});

interface EducatorFeedState extends ComposedPost {
  /** The drafts of the editors below the current one, the topmost last. */
  readonly coveredDrafts: readonly ComposedPost[];
  readonly channels: ByKey<UnknownRecord>;
  readonly posting: boolean;
  readonly error: string;
  /** A poll that was saved but isn't attached to a story yet. */
  readonly savedPoll?: { readonly uid: string; readonly questions: unknown };
}

interface FeedRootState {
  readonly educatorFeed: EducatorFeedState;
}

const channelUidOf = ({ educatorFeed }: FeedRootState, channelId: string) =>
  readText(entryOf(educatorFeed.channels, channelId)?.uid, channelId);

/** What the educator has written besides what was published. */
export const getUnpublished =
  (): Thunk<'post' | 'poll' | undefined, FeedRootState> => (_dispatch, getState) => {
    const { post, questions } = getState().educatorFeed;
    if (post.trim() !== '') return 'post';
    return hasPollText(questions) ? 'poll' : undefined;
  };

/** The editor then asks for another one. */
export const isPublishTimeOver = ({ scheduleTime }: Pick<ComposedPost, 'scheduleTime'>) =>
  scheduleTime !== undefined && scheduleTime <= serverNow();

/** Publishes the draft or a story edit; resolves with whether it succeeded. */
export const publishPost =
  (channelId: string, editedStoryUid?: string): Thunk<Promise<boolean>, FeedRootState> =>
  async (dispatch, getState) => {
    const { post, posting, addPostType, addPostMeta, scheduleTime } = getState().educatorFeed;
    if (posting || post.trim() === '' || isPublishTimeOver({ scheduleTime })) return false;
    const isNew = editedStoryUid === undefined;
    const response = await dispatch(
      isNew
        ? addStory(channelUidOf(getState(), channelId), post, addPostType, addPostMeta, scheduleTime)
        : updateStory(editedStoryUid, post),
    );
    if (!response) return false;
    dispatch(raiseSuccess(isNew ? 'Story created successfully' : 'Story updated successfully'));
    return true;
  };

/** Publishes the draft poll. Reuses the saved poll if an earlier attempt failed to create the story. */
export const publishPoll =
  (channelId: string): Thunk<Promise<boolean>, FeedRootState> =>
  async (dispatch, getState) => {
    const { posting, questions, savedPoll, scheduleTime } = getState().educatorFeed;
    if (posting || isPublishTimeOver({ scheduleTime })) return false;
    const pollUid =
      savedPoll?.questions === questions
        ? savedPoll.uid
        : (await dispatch(savePollQuestion(questions)))?.data;
    if (pollUid === undefined) return false;
    const channelUid = channelUidOf(getState(), channelId);
    const story = addStory(channelUid, '', STORY_TYPES.STORY_TYPE_POLL, pollUid, scheduleTime);
    if (!(await dispatch(story))) return false;
    dispatch(raiseSuccess('MCQ created successfully'));
    dispatch(resetPollData());
    return true;
  };

const draftOf = (state: ComposedPost): ComposedPost => ({
  post: state.post,
  scheduleTime: state.scheduleTime,
  addPostType: state.addPostType,
  addPostMeta: state.addPostMeta,
  questions: state.questions,
});

const posting = {
  request: (state: EducatorFeedState) => ({ ...state, posting: true, error: '' }),
  failure: (state: EducatorFeedState, _params: unknown, { message }: RequestFailure) => ({
    ...state,
    posting: false,
    error: message,
  }),
};

const withoutPost = (state: EducatorFeedState): EducatorFeedState => ({
  ...state,
  post: '',
  addPostType: EMPTY_POST.addPostType,
  addPostMeta: undefined,
  posting: false,
});

export const educatorFeedReducer = reducerOf<EducatorFeedState>(
  { ...EMPTY_POST, coveredDrafts: [], channels: {}, posting: false, error: '' },
  {
    ...createStory.on({
      ...posting,
      // `resetPollData` clears a poll.
      success: (state, { object_type }) =>
        object_type === STORY_TYPES.STORY_TYPE_POLL ? { ...state, posting: false } : withoutPost(state),
    }),
    ...changeStory.on({ ...posting, success: withoutPost }),
    ...savePollQuestion.on({
      ...posting,
      success: (state, questions, uid) => ({ ...state, posting: false, savedPoll: { uid, questions } }),
    }),
    ...storeChannel.on((state, { channelId, channel }) => ({
      ...state,
      channels: withEntry(state.channels, channelId, readRecord(channel)),
    })),
    ...openEditor.on((state, post) => ({
      ...state,
      ...EMPTY_POST,
      post,
      coveredDrafts: [...state.coveredDrafts, draftOf(state)],
    })),
    ...closeEditor.on((state) => ({
      ...state,
      ...EMPTY_POST,
      ...state.coveredDrafts.at(-1),
      coveredDrafts: state.coveredDrafts.slice(0, -1),
    })),
    ...editPost.on((state, changes) => ({ ...state, ...changes })),
    ...resetPollData.on((state) => ({ ...state, questions: [], savedPoll: undefined })),
  },
);
