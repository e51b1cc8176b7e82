import { pollPath, storiesPath, storyLikePath, storyPath } from '@kovani/app/services/endpoints/feeds';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import {
  readList,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import type { RequestAction, Thunk } from '../requestAction';
import {
  type ByKey,
  entryOf,
  failureOf,
  failureText,
  type Handler,
  postRequest,
  reducerOf,
  requestFamilies,
  requestOf,
  successOf,
  withEntry,
} from '../sliceTools';
import { withOptimisticUpdate } from '../undo';
import { raiseError, raiseSuccess } from './error';

const { TOGGLE_THUMB_UP_STORY, DELETE_STORY, ...requests } = requestFamilies('educatorFeed', [
  'ADD_STORY',
  'UPDATE_STORY',
  'SAVE_POLL_QUESTION',
  'TOGGLE_THUMB_UP_STORY',
  'DELETE_STORY',
]);

export { DELETE_STORY, TOGGLE_THUMB_UP_STORY };
export const [, ADD_STORY_SUCCESS] = requests.ADD_STORY;
export const [, UPDATE_STORY_SUCCESS] = requests.UPDATE_STORY;
const SET_CHANNEL_DETAILS = 'educatorFeed/SET_CHANNEL_DETAILS';
const EDIT_POST = 'educatorFeed/EDIT_POST';
const RESET_POLL_DATA = 'educatorFeed/RESET_POLL_DATA';

/** An educator's unpublished draft. */
interface ComposedPost {
  readonly post: string;
  /** Publish time in milliseconds; omit to publish immediately. */
  readonly scheduleTime?: number;
  /** The attachment's type and data. */
  readonly addPostType: number;
  readonly addPostMeta?: string;
  /** The questions of a poll. */
  readonly questions: readonly unknown[];
}

const readComposedPost = (composed: UnknownRecord): ComposedPost => ({
  post: readText(composed.post),
  scheduleTime: readOptionalNumber(composed.scheduleTime),
  addPostType: readNumber(composed.addPostType, STORY_TYPES.STORY_TYPE_TEXT_ONLY),
  addPostMeta: readOptionalText(composed.addPostMeta),
  questions: readList(composed.questions),
});

export const setChannelDetails = (channelId: string, channel: unknown) => ({
  type: SET_CHANNEL_DETAILS,
  channelId,
  channel,
});
export const editPost = (changes: Partial<ComposedPost>) => ({ type: EDIT_POST, changes });
export const resetPollData = () => ({ type: RESET_POLL_DATA });

// The caller shows the error.
const noErrorToast = { hideGloabalErrorToast: true };

export const addStory = (
  channelUid: string,
  message: string,
  storyType: number,
  meta?: string,
  scheduleTime?: number,
) =>
  postRequest(
    requests.ADD_STORY,
    storiesPath(channelUid),
    { message, object_type: storyType, object_meta: meta, scheduled_at: scheduleTime },
    noErrorToast,
  );

export const updateStory = (storyUid: string, message: string): RequestAction => ({
  ...noErrorToast,
  types: requests.UPDATE_STORY,
  promise: (client) => client.patch(storyPath(storyUid), { data: { message } }),
});

export const savePollQuestion = (questions: readonly unknown[]) =>
  postRequest(requests.SAVE_POLL_QUESTION, pollPath(), { questions }, { ...noErrorToast, questions });

/** Toggles a like; `reactionsCount` is the resulting number of likes. */
export function toggleThumbUpStory(storyId: string, wasLiked: boolean, reactionsCount: number) {
  const is_liked = !wasLiked;
  const reaction = { is_liked, reactions_count: reactionsCount };
  const before = { is_liked: wasLiked, reactions_count: Math.max(0, reactionsCount + (wasLiked ? 1 : -1)) };
  return withOptimisticUpdate(
    postRequest(TOGGLE_THUMB_UP_STORY, storyLikePath(storyId), { is_liked }, { storyId, reaction }),
    { subject: storyId, field: 'reaction', before },
  );
}

export const deleteStory = (storyId: string): RequestAction => ({
  storyId,
  types: DELETE_STORY,
  promise: (client) => client.del(storyPath(storyId)),
});

interface EducatorFeedState extends ComposedPost {
  readonly channels: ByKey<UnknownRecord>;
  readonly posting: boolean;
  readonly error: string;
  /** A poll that was saved but isn't attached to a story yet. */
  readonly savedPoll?: { readonly uid: string; readonly questions: unknown };
}

interface FeedRootState {
  readonly educatorFeed: EducatorFeedState;
}

/** Publishes the draft or a story edit; resolves with whether it succeeded. */
export const publishPost =
  (channelId: string, editedStoryUid?: string): Thunk<Promise<boolean>, FeedRootState> =>
  async (dispatch, getState) => {
    const { post, posting, addPostType, addPostMeta, scheduleTime } = getState().educatorFeed;
    if (posting || post.trim() === '') return false;
    const response = await dispatch(
      editedStoryUid === undefined
        ? addStory(channelUidOf(getState(), channelId), post, addPostType, addPostMeta, scheduleTime)
        : updateStory(editedStoryUid, post),
    );
    if (!response) return dispatch(showFailure());
    const isNew = editedStoryUid === undefined;
    dispatch(raiseSuccess(isNew ? 'Story created successfully' : 'Story updated successfully'));
    return true;
  };

/** Publishes the draft poll. Reuses the saved poll if an earlier attempt failed to create the story. */
export const publishPoll =
  (channelId: string): Thunk<Promise<boolean>, FeedRootState> =>
  async (dispatch, getState) => {
    const { posting, questions, savedPoll, scheduleTime } = getState().educatorFeed;
    if (posting) return false;
    if (savedPoll?.questions !== questions && !(await dispatch(savePollQuestion(questions)))) {
      return dispatch(showFailure());
    }
    const { savedPoll: poll } = getState().educatorFeed;
    const channelUid = channelUidOf(getState(), channelId);
    const story = addStory(channelUid, '', STORY_TYPES.STORY_TYPE_POLL, poll?.uid, scheduleTime);
    if (!(await dispatch(story))) return dispatch(showFailure());
    dispatch(raiseSuccess('MCQ created successfully'));
    dispatch(resetPollData());
    return true;
  };

const channelUidOf = ({ educatorFeed }: FeedRootState, channelId: string) =>
  readText(entryOf(educatorFeed.channels, channelId)?.uid, channelId);

const showFailure = (): Thunk<false, FeedRootState> => (dispatch, getState) => {
  dispatch(raiseError(getState().educatorFeed.error));
  return false;
};

const begin: Handler<EducatorFeedState> = (state) => ({ ...state, posting: true, error: '' });
const fail: Handler<EducatorFeedState> = (state, action) => ({
  ...state,
  posting: false,
  error: failureText(action),
});
/** The questions stay until the poll editor is cleared. */
const published: Handler<EducatorFeedState> = ({ questions, ...state }) => ({
  ...state,
  ...readComposedPost({ questions }),
  posting: false,
});

export const educatorFeedReducer = reducerOf<EducatorFeedState>(
  { ...readComposedPost({}), channels: {}, posting: false, error: '' },
  {
    ...Object.fromEntries(
      Object.values(requests).flatMap((types) => [
        [requestOf(types), begin],
        [failureOf(types), fail],
      ]),
    ),
    [successOf(requests.ADD_STORY)]: published,
    [successOf(requests.UPDATE_STORY)]: published,
    [successOf(requests.SAVE_POLL_QUESTION)]: (state, { questions, result }) => ({
      ...state,
      posting: false,
      savedPoll: { uid: readText(readRecord(result).uid), questions },
    }),
    [SET_CHANNEL_DETAILS]: (state, { channelId, channel }) => ({
      ...state,
      channels: withEntry(state.channels, channelId, readRecord(channel)),
    }),
    [EDIT_POST]: (state, { changes }) => ({
      ...state,
      ...readComposedPost({ ...state, ...readRecord(changes) }),
    }),
    [RESET_POLL_DATA]: (state) => ({ ...state, questions: [], savedPoll: undefined }),
  },
);
