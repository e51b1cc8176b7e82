/*
 * Builds the feedback forms the app shows and stores what the learner fills in. A form is
 * assembled on each read from its FORMS entry and the learner's stored answer, so a form submitted
 * earlier can come back filled in. Answers live in state.answers, which the feed's polls and the
 * talk questions also write to, so reading and storing must build their keys in the same way.
 */
import {
  feedbackAnswerPath,
  testFeedbackPath,
  testQuestionFeedbackPath,
  testSolutionFeedbackPath,
} from '@kovani/app/services/endpoints/zelra';
import { readRecord, readRecords, readText } from '@kovani/platform/read';
import { iso } from '../world/clock';
import { type ApiRequest, type Endpoint, found, get, post } from './endpoint';

/** The forms of the server: stars with reasons, or reasons alone. */
const FORMS: Readonly<Record<string, { readonly isRated: boolean; readonly options: string }>> = {
  FBCOURSE: { isRated: true, options: 'The educator, The pace, Notes and slides, Practice questions' },
  FBSERIES: { isRated: true, options: 'The level, The solutions, The number of tests' },
  FBTEST: { isRated: true, options: 'The questions, The time, The instructions' },
  FBCONTEST: { isRated: true, options: 'The questions, The time per question, The connection' },
  // The first choice means helpful, the second not.
  FBVIDEO: { isRated: true, options: 'Too fast, Steps are skipped, The sound is unclear' },
  FBSOLUTION: {
    isRated: false,
    options: 'The answer is wrong, The explanation is unclear, A picture is missing',
  },
  FBPRACTICE: { isRated: true, options: 'Level of the questions, Solutions, Choice of topics, Translation' },
  FBQUESTION: { isRated: false, options: 'The question is wrong, No right option, Bad translation' },
  CU5W4GSM: { isRated: false, options: 'The question is wrong, It is cut off, Bad translation' },
};

/**
 * The space keeps these keys apart from talk question uids such as TLK1 in the same map: test T1
 * has the key "FBTEST T1".
 */
const answerKey = (form: string, object: string) => `${form} ${object}`;

/**
 * A rated form has five choices with ids 1 to 5, any other only "Report" with id 1. A stored
 * choice_id of 4 selects the fourth, and only that one gets the ticked reasons and the review
 * text.
 */
export function feedbackForm({ state }: ApiRequest, uid: string, objectUid = '') {
  const form = found(FORMS[uid], uid);
  const given = readRecord(state.answers.get(answerKey(uid, objectUid)));
  // Reasons are matched by id, which is their place in the form's text counted from 1, so
  // reordering that text changes what stored answers mean.
  const values = new Map(readRecords(given.options).map(({ id, value }) => [id, value]));
  const choices = form.isRated ? ['1', '2', '3', '4', '5'] : ['Report'];
  return {
    uid,
    last_submitted_at: given.submitted_at ?? null,
    choices: choices.map((description, index) => ({
      id: index + 1,
      description,
      options: form.options.split(', ').map((name, option) => ({
        id: option + 1,
        name,
        value: (given.choice_id === index + 1 && values.get(option + 1)) || null,
      })),
      latest_feedback: {
        is_selected: given.choice_id === index + 1,
        review_text: given.choice_id === index + 1 ? readText(given.others) : '',
      },
    })),
  };
}

export const feedbackEndpoints: readonly Endpoint[] = [
  get(testFeedbackPath(':test'), (request) => feedbackForm(request, 'FBTEST', request.value('test'))),
  get(testSolutionFeedbackPath(), (request) => feedbackForm(request, 'FBSOLUTION')),
  get(testQuestionFeedbackPath(), (request) => feedbackForm(request, 'FBQUESTION')),
  post(
    feedbackAnswerPath(':form'),
    { choice_id: 'text or number', object_id: 'text', options: 'list?', others: 'text?' },
    ({ value, body, state, world }) => {
      found(FORMS[value('form')], value('form'));
      // A second answer for the same form and object replaces the first.
      state.answers.set(answerKey(value('form'), body.object_id), {
        ...body,
        submitted_at: iso(world.clock.now()),
      });
      return { success: true };
    },
  ),
];
