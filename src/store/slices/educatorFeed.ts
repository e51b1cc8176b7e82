import type FeedStory from '@kovani/app/models/feed/FeedStory';
import type { ComposedQuestion, DraftContent } from '@kovani/app/services/drafts';
import { pollPath, storiesPath, storyLikePath, storyPath } from '@kovani/app/services/endpoints/feeds';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { serverNow } from '@kovani/app/utils/serverTime';
import { readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { isNewSince, type ReadForCheck } from '../confirmedWrite';
import { defineAction, defineRequest } from '../defineRequest';
import type { Thunk } from '../requestAction';
import { type ByKey, entryOf, reducerOf, rowsOf, withEntry } from '../sliceTools';
import { type DraftsRootState, selectDraft, sendDraft, whileSending, writeDraft } from './drafts';
import { raiseSuccess } from './error';

interface Channel {
  readonly channelId: string;
  readonly channel: unknown;
}

const storeChannel = defineAction<Channel>('educatorFeed/SET_CHANNEL_DETAILS');
export const setChannelDetails = (channelId: string, channel: unknown) =>
  storeChannel({ channelId, channel });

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
  confirm: 'unnecessary',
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
  // Nobody sees a poll without a post.
  confirm: 'unnecessary',
  read(response) {
    const { uid } = readRecord(response);
    if (!uid) throw new Error('The saved poll has no uid');
    return readText(uid);
  },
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
  confirm: 'unnecessary',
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
  confirm: 'unnecessary',
});

interface EducatorFeedState {
  readonly channels: ByKey<UnknownRecord>;
}

interface FeedRootState extends DraftsRootState {
  readonly educatorFeed: EducatorFeedState;
}

const channelUidOf = ({ educatorFeed }: FeedRootState, channelId: string) =>
  readText(entryOf(educatorFeed.channels, channelId)?.uid, channelId);

/** The draft of an edited post, or of the learner's next one. */
export const postDraftId = (channelId: string, editedStoryUid?: string) =>
  editedStoryUid ? `edit of ${editedStoryUid}` : `new post in ${channelId}`;

/** What the educator has written besides what was published. */
export const getUnpublished =
  (draftId: string): Thunk<'post' | 'poll' | undefined, FeedRootState> =>
  (_dispatch, getState) => {
    const { text, questions } = selectDraft(getState(), draftId);
    if (text.trim() !== '') return 'post';
    return hasPollText(questions) ? 'poll' : undefined;
  };

/** The editor then asks for another one. */
export const isPublishTimeOver = ({ scheduleTime }: Pick<DraftContent, 'scheduleTime'>) =>
  scheduleTime !== undefined && scheduleTime <= serverNow();

const announceStory = (text: string, scheduleTime?: number) =>
  raiseSuccess(scheduleTime ? `Goes out on ${DateTimeUtils.formatDateTimeString(scheduleTime)}` : text);

/** Publishes a new post or a story edit; resolves with whether it succeeded. */
export const publishPost =
  (channelId: string, editedStoryUid?: string): Thunk<Promise<boolean>, FeedRootState> =>
  async (dispatch, getState) => {
    const draftId = postDraftId(channelId, editedStoryUid);
    const { text, addPostType, addPostMeta, scheduleTime } = selectDraft(getState(), draftId);
    if (text.trim() === '' || isPublishTimeOver({ scheduleTime })) return false;
    const isNew = editedStoryUid === undefined;
    const story = isNew
      ? addStory(channelUidOf(getState(), channelId), text, addPostType, addPostMeta, scheduleTime)
      : updateStory(editedStoryUid, text);
    if (!(await dispatch(sendDraft(draftId, story)))) return false;
    dispatch(
      isNew
        ? announceStory('Story created successfully', scheduleTime)
        : raiseSuccess('Story updated successfully'),
    );
    dispatch(writeDraft(draftId, { addPostType: STORY_TYPES.STORY_TYPE_TEXT_ONLY, addPostMeta: undefined }));
    return true;
  };

export const resetPollData = (channelId: string) =>
  writeDraft(postDraftId(channelId), { questions: [], pollUid: undefined });

/** Publishes the draft poll. The saved poll stays with it, as an earlier attempt may have arrived. */
export const publishPoll =
  (channelId: string): Thunk<Promise<boolean>, FeedRootState> =>
  async (dispatch, getState) => {
    const draftId = postDraftId(channelId);
    const { questions, scheduleTime, ...draft } = selectDraft(getState(), draftId);
    if (isPublishTimeOver({ scheduleTime })) return false;
    const publish = async () => {
      const pollUid = draft.pollUid ?? (await dispatch(savePollQuestion(questions)))?.data;
      if (pollUid === undefined) return undefined;
      const isUnchanged = selectDraft(getState(), draftId).questions === questions;
      if (isUnchanged) dispatch(writeDraft(draftId, { pollUid }));
      const channelUid = channelUidOf(getState(), channelId);
      return dispatch(addStory(channelUid, '', STORY_TYPES.STORY_TYPE_POLL, pollUid, scheduleTime));
    };
    if (!(await dispatch(whileSending(draftId, publish)))) return false;
    dispatch(announceStory('MCQ created successfully', scheduleTime));
    dispatch(resetPollData(channelId));
    return true;
  };

export const educatorFeedReducer = reducerOf<EducatorFeedState>(
  { channels: {} },
  {
    ...storeChannel.on((state, { channelId, channel }) => ({
      ...state,
      channels: withEntry(state.channels, channelId, readRecord(channel)),
    })),
  },
);
