/*
 * Serves the feedback forms of classes, calls and exercises, and takes in the answers and problem
 * reports. An accepted answer is stored in the learner's state under its form and object. When the
 * form is next requested for that object, `formRecord` finds the answer there and gives a
 * submission date instead of null.
 */
import { FEEDBACK_TYPES } from '@kovani/class-player/constants/wire';
import { ENDPOINTS } from '@kovani/class-player/requests/endpoints';
import { readRecords } from '@kovani/platform/read';
import { type ApiRequest, type Endpoint, found, get, post, Refusal } from '../endpoints/endpoint';

/** Ids differ between forms and sides, so that an answer with another form's ids is refused. */
const choicesOf = (first: number, ...sides: readonly (readonly string[])[]) =>
  sides.map((names, side) => {
    // With `first` 100 the sides get the ids 100 and 110, and their options count from 1000 and
    // from 1100.
    const id = first + side * 10;
    return { id, options: names.map((name, index) => ({ id: id * 10 + index, name })) };
  });

const CLASS_FAULTS = [
  'Audio or video problems',
  'The pace was too fast',
  'My doubts weren’t answered',
  'The topic wasn’t explained well',
];
const CALL_FAULTS = [
  'I couldn’t hear clearly',
  'The session started late',
  'My questions weren’t answered',
  'It felt rushed',
];

/**
 * An empty first list still takes up a side, so the faults of `MENTORING` have the choice id 310,
 * not 300. Keep the starting numbers at least 100 apart, or a form with many sides could run into
 * the next one's ids.
 */
const FORMS: Readonly<Record<string, ReturnType<typeof choicesOf>>> = {
  CLASSLONG: choicesOf(
    100,
    ['Clear explanations', 'Good examples', 'Doubts were solved', 'Useful polls'],
    CLASS_FAULTS,
  ),
  CLASSSHORT: choicesOf(
    200,
    ['I’ll watch it later', 'I know this topic', 'Weak network', 'Another class began'],
    CLASS_FAULTS,
  ),
  MENTORING: choicesOf(300, [], CALL_FAULTS),
  COUNSELLING: choicesOf(400, [], [...CALL_FAULTS, 'The plans weren’t explained']),
  OPENHOUSE: choicesOf(
    600,
    ['Useful advice', 'My question was answered', 'Good questions from others'],
    ['I couldn’t hear clearly', 'I didn’t get a turn', 'It strayed from the topic'],
  ),
  OPENHOUSEHOST: choicesOf(700, [], ['Audio problems', 'Too few questions']),
  EXERCISE: choicesOf(
    500,
    [],
    ['The answer is wrong', 'Steps were skipped', 'It was hard to hear', 'It is another question'],
  ),
};

/**
 * Both the lookup and the submission build their key here. Since the form is part of it, answers
 * to two forms about the same object stay apart.
 */
const answerKey = (form: string, object: string) => `class feedback ${form} ${object}`;

/**
 * Only the presence of a stored answer decides between a date and null; the date itself is the
 * world clock's current time. The request must carry an `object` value.
 */
const formRecord = (uid: string, { state, value, world }: ApiRequest) => ({
  uid,
  choices: FORMS[uid],
  last_submitted_at: state.answers.has(answerKey(uid, value('object')))
    ? new Date(world.clock.now()).toISOString()
    : null,
});

/**
 * Any type that isn't listed here gets the short form.
 */
const LONG: readonly string[] = [
  FEEDBACK_TYPES.LIVE.AFTER_TEN_MINUTES,
  FEEDBACK_TYPES.REPLAY.AFTER_TEN_MINUTES,
];

const form = (path: string, uid: string) =>
  get(`${path}?object_uid=:object`, (request) => formRecord(uid, request));

/**
 * The class request may name several types separated by commas, and the reply has one form under
 * each of them. The other forms are returned directly.
 */
export const classFeedbackEndpoints: readonly Endpoint[] = [
  get(`${ENDPOINTS.CLASS_FEEDBACK_OPTIONS_URL}?object_uid=:object&type=:types`, (request) =>
    Object.fromEntries(
      request
        .value('types')
        .split(',')
        .map((type) => [type, formRecord(LONG.includes(type) ? 'CLASSLONG' : 'CLASSSHORT', request)]),
    ),
  ),
  form(ENDPOINTS.LIVE_MENTORING_FEEDBACK_OPTIONS_URL, 'MENTORING'),
  form(ENDPOINTS.OPENHOUSE_FEEDBACK_OPTIONS_URL, 'OPENHOUSE'),
  form(ENDPOINTS.OPENHOUSE_FEEDBACK_EDUCATOR_OPTIONS_URL, 'OPENHOUSEHOST'),
  form(ENDPOINTS.QMV_FOR_SALES, 'COUNSELLING'),
  form(ENDPOINTS.DOUBT_BROWSE_FEEDBACK_OPTIONS_URL, 'EXERCISE'),
  post(
    ENDPOINTS.FEEDBACK_RESPONSE_URL,
    { choice_id: 'number', object_id: 'text', others: 'text', options: 'list' },
    ({ body, state, value }) => {
      const uid = value('form');
      // An unknown form and an unknown choice both arrive at `found` as undefined.
      const choice = found(
        FORMS[uid]?.find(({ id }) => id === body.choice_id),
        `${uid}/${body.choice_id}`,
      );
      // Choice 110 takes the reasons 1100 to 1103, so 1000 is refused with it. An empty list
      // passes, as reasons are optional.
      if (!readRecords(body.options).every(({ id }) => choice.options.some((option) => option.id === id))) {
        throw new Refusal(400, 'A reason belongs to another choice');
      }
      // Stored only after both checks, so a refused answer doesn't mark the form as submitted.
      state.answers.set(answerKey(uid, body.object_id), body);
      return { success: true };
    },
  ),

  post(ENDPOINTS.REPORT_SUBMIT_URL, { text: 'text', image_url: 'text', issue_type: 'text' }, () => ({
    success: true,
  })),
  post(
    ENDPOINTS.REPORT_SUBMIT_FRESHDESK_URL,
    {
      description: 'text',
      subject: 'text',
      status: 'number',
      priority: 'number',
      image_url: 'text?',
      'custom_fields[cf_disposition]': 'text',
    },
    () => ({ id: 4711 }),
  ),
];
