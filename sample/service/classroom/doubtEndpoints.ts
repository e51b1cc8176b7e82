/*
 * Checks a text for refused words, answering with a token made from the uid and the text, and
 * serves the recorded questions under two service paths.
 */
import { get, post, Refusal } from '../endpoints/endpoint';
import { moderationToken, recordedQuestions } from './room/doubts';

/**
 * Matches whole words in either case: `Stupid` is refused, `stupidity` passes.
 */
const REFUSED_WORDS = /\b(idiot|stupid)\b/i;

const TEXT_ONLY = 15;
const TEXT_AND_IMAGE = 20;

export const doubtEndpoints = [
  post(
    'moderation/profanity/text-image',
    { text: 'text', type: 'number', image_url: 'text?', uid: 'text' },
    ({ body: { text, type, image_url, uid } }) => {
      if (type !== (image_url ? TEXT_AND_IMAGE : TEXT_ONLY))
        throw new Refusal(400, 'The type does not fit the content');
      // Refused words give a normal reply without a token, not an error.
      return REFUSED_WORDS.test(text) ? {} : { token: moderationToken(uid, text) };
    },
  ),
  ...['chat', 'paged-chat'].map((service) =>
    get(`${service}/replay/qna?user=:user&room_uid=:room`, () => ({
      text: JSON.stringify({ action: 'GET_QUESTIONS', text: JSON.stringify(recordedQuestions()) }),
    })),
  ),
];
