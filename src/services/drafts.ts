import {
  parseJson,
  readList,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';
import { learnerKey, storage } from './storage';

/** A multiple-choice question of a poll, as typed. */
export interface ComposedQuestion {
  readonly question: string;
  readonly answers: readonly string[];
}

/** What the learner has written but not sent yet. Only posts hold more than a text. */
export interface DraftContent {
  readonly text: string;
  /** The questions of a poll. */
  readonly questions: readonly ComposedQuestion[];
  /** These questions, once the server has saved them. They may then be published already. */
  readonly pollUid?: string;
  /** Publish time in milliseconds; omit to publish immediately. */
  readonly scheduleTime?: number;
  /** The attachment's type and data. */
  readonly addPostType: number;
  readonly addPostMeta?: string;
}

/** JSON: the drafts by their id, the latest last. */
const DRAFTS = learnerKey('drafts');
const MAX_DRAFTS = 20;

function readDraft(stored: unknown): DraftContent {
  const draft = readRecord(stored);
  return {
    text: readText(draft.text),
    questions: readRecords(draft.questions).map(({ question, answers }) => ({
      question: readText(question),
      answers: readList(answers).map((answer) => readText(answer)),
    })),
    pollUid: readOptionalText(draft.pollUid),
    scheduleTime: readOptionalNumber(draft.scheduleTime),
    addPostType: readNumber(draft.addPostType),
    addPostMeta: readOptionalText(draft.addPostMeta),
  };
}

/** Resolves to undefined if there is none. */
export async function loadDraft(id: string): Promise<DraftContent | undefined> {
  const { [id]: stored } = readRecord(parseJson(await storage.get(DRAFTS)));
  return stored === undefined ? undefined : readDraft(stored);
}

/** Keeps a draft on the device; undefined removes it. */
export function saveDraft(id: string, draft: DraftContent | undefined): void {
  storage.change(DRAFTS, (stored) => {
    const { [id]: _old, ...others } = readRecord(parseJson(stored));
    const drafts = Object.entries(draft ? { ...others, [id]: draft } : others);
    return JSON.stringify(Object.fromEntries(drafts.slice(-MAX_DRAFTS)));
  });
}
