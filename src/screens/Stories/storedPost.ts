/*
 * Keeps the contents of a post editor as JSON in the draft store. Saving, loading and forgetting
 * derive the same draft id from the story's uid, so each edited story has its own entry and new
 * posts share one.
 */
import { loadDraft, saveDraft } from '@kovani/app/services/drafts';
import type { ComposedQuestion } from '@kovani/app/store/slices/educatorFeed';
import {
  parseJson,
  readList,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';

/** What an editor holds, kept on the device in case the app is killed. */
interface StoredPost {
  readonly post: string;
  readonly questions: readonly ComposedQuestion[];
  /**
   * `JSON.stringify` drops the key when it is undefined, hence the optional read in `loadPost`.
   */
  readonly scheduleTime?: number;
}

/** The editor of a new post has no `storyUid`. */
const draftId = (storyUid?: string) => (storyUid ? `edit of ${storyUid}` : 'new post');

export const savePost = (storyUid: string | undefined, post: StoredPost) =>
  saveDraft(draftId(storyUid), JSON.stringify(post));

export const forgetPost = (storyUid: string | undefined) => saveDraft(draftId(storyUid), '');

/**
 * The stored text carries no types, so each field is read separately into its expected shape
 * instead of being cast as a whole.
 */
export async function loadPost(storyUid: string | undefined): Promise<StoredPost | undefined> {
  const stored = await loadDraft(draftId(storyUid));
  if (!stored) return undefined;
  const { post, questions, scheduleTime } = readRecord(parseJson(stored));
  return {
    post: readText(post),
    questions: readRecords(questions).map(({ question, answers }) => ({
      question: readText(question),
      answers: readList(answers).map((answer) => readText(answer)),
    })),
    scheduleTime: readOptionalNumber(scheduleTime),
  };
}
