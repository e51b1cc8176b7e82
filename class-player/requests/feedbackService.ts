/*
 * Fetches feedback forms, reads them into a typed shape and posts the learner's answers. Reading a
 * form keeps the ids untouched, because an answer sends them back to the server. Loading is tried
 * several times, while posting is tried once and ends in true or false, so callers of either need
 * not catch network errors.
 */
import { parseJson, readRecord, readRecords, readText } from '@kovani/platform/read';
import { checkFields } from '@kovani/platform/requiredFields';
import { type Headers, PlayerFetchClient } from './PlayerFetchClient';
import { getUrl } from './serverUrls';

const TRIES = 3;
const JSON_HEADERS = { 'Content-Type': 'application/json' };

export interface FeedbackReason {
  /** Goes back to the server as it came. */
  readonly id: unknown;
  readonly name: string;
}

export interface FeedbackForm {
  readonly uid: string;
  readonly isAnswered: boolean;
  /** The like choice, then the dislike choice. */
  readonly choices: readonly { readonly id: unknown; readonly options: readonly FeedbackReason[] }[];
}

/**
 * Gives undefined for a value without a uid or without an array of choices. A form counts as
 * answered as soon as its last_submitted_at is truthy.
 */
export function readFeedbackForm(value: unknown): FeedbackForm | undefined {
  checkFields('feedback form', value, readFeedbackForm);
  const form = readRecord(value);
  const uid = readText(form.uid);
  if (!uid || !Array.isArray(form.choices)) return undefined;
  const choices = readRecords(form.choices).map(({ id, options }) => ({
    id,
    options: readRecords(options).map((option) => ({ id: option.id, name: readText(option.name) })),
  }));
  return { uid, isAnswered: Boolean(form.last_submitted_at), choices };
}

/**
 * Picks by position, so the order of the choices must stay as the server sent it. The result is
 * undefined if the form or that choice is missing.
 */
export const choiceOf = (form: FeedbackForm | undefined, isLiked: boolean) => form?.choices[isLiked ? 0 : 1];

/** Resolves with the response's JSON, or with undefined after three failed tries. */
export async function fetchFeedbackOptions(url: string): Promise<unknown> {
  for (let tries = 0; tries < TRIES; tries++) {
    try {
      const response = await PlayerFetchClient.fetch(url, { method: 'GET', headers: JSON_HEADERS });
      // The await matters: without it, a body that is not JSON would reject outside this try and
      // skip the remaining tries. An error status falls through to the next try, which starts
      // without a pause.
      if (response.ok) return await response.json();
    } catch {
      // Counts as a failed try.
    }
  }
  return undefined;
}

export const fetchFeedbackForm = async (url: string) => readFeedbackForm(await fetchFeedbackOptions(url));

/** Resolves with whether the server accepted the body. A page in place of JSON comes from a proxy or a portal. */
export const postAndConfirm = (url: string, body: object, headers?: Headers): Promise<boolean> =>
  PlayerFetchClient.fetch(url, {
    method: 'POST',
    headers: { ...JSON_HEADERS, ...headers },
    body: JSON.stringify(body),
  })
    .then(async (response) => {
      // Read as text because an empty body counts as accepted, whereas response.json() would
      // reject on it.
      const text = await response.text();
      return response.ok && (text === '' || parseJson(text) !== undefined);
    })
    .catch(() => false);

export interface FeedbackAnswer {
  readonly objectId: string;
  readonly isLiked: boolean;
  readonly reasons: readonly FeedbackReason[];
  readonly comment: string;
}

/**
 * If the form lacks the chosen side, choice_id is undefined and JSON.stringify leaves it out of
 * the body.
 */
export const postFeedback = (
  form: FeedbackForm,
  { objectId, isLiked, reasons, comment }: FeedbackAnswer,
  headers?: Headers,
) =>
  postAndConfirm(
    getUrl('FEEDBACK_RESPONSE_URL', form.uid),
    {
      choice_id: choiceOf(form, isLiked)?.id,
      object_id: objectId,
      others: comment.trim(),
      options: reasons.map(({ id }) => ({ id, value: 0 })),
    },
    headers,
  );
