/*
 * Serves the learner's own account: profile, login by phone, credits, watch history, access to the
 * platform, onboarding preferences, talk questions and languages. Handlers read and change
 * request.state, and a changed profile is a new object put in state.learner. Preferences are kept
 * as bare option uids, from which the helpers work out which question has an answer. Login takes
 * two calls in order, since the verification compares with the phone stored by the code request.
 */
import { allLanguagesPath, languagePreferencePath } from '@kovani/app/services/endpoints/constants';
import * as onboarding from '@kovani/app/services/endpoints/onboarding';
import * as api from '@kovani/app/services/endpoints/user';
import { readTexts } from '@kovani/platform/read';
import { contestFlags } from '../records/contests';
import { freeCourseRecord, freeLessonRecord } from '../records/freeContent';
import { isUnlocked, profileRecord } from '../records/people';
import { iso } from '../world/clock';
import { languages } from '../world/languages';
import { changeCredits, type LearnerState } from '../world/learnerState';
import { discountCodes } from '../world/plans';
import { choices } from '../world/random';
import { STATES } from '../world/states';
import { secondsWatchedNow, watchedFreeCourses, watchedFreeLessons } from '../world/watching';
import { type ApiRequest, type Endpoint, found, get, page, patch, post, Refusal } from './endpoint';
import { goalIn } from './goals';

const PROFILE_FIELDS = { first_name: 'text?', last_name: 'text?', state_code: 'text?' } as const;

/** The code that every phone receives. */
const ONE_TIME_CODE = '123456';

const FREE_MINUTES_A_DAY = 120;

/**
 * The learner's free_minutes are those left before the current watching is added. With 90 left and
 * 150 seconds watched, today's time is 120 - 90 + 2 = 32 minutes; part minutes are dropped.
 */
const freeMinutes = ({ state }: ApiRequest) => ({
  daily_watch_limit: FREE_MINUTES_A_DAY,
  today_watch_time:
    FREE_MINUTES_A_DAY - state.learner.free_minutes + Math.floor(secondsWatchedNow(state) / 60),
});

/**
 * An option's uid is the question's uid and the position from 1, such as PRFCLASS2 for "Class 12".
 * Chosen uids are stored, so new options belong at the end, and the text of an option can't
 * contain a comma followed by a space.
 */
const PREFERENCES = [
  {
    uid: 'PRFCLASS',
    pref_type: 1,
    description: 'Which class are you in?',
    options: 'Class 11, Class 12, Repeater',
  },
  {
    uid: 'PRFHOURS',
    pref_type: 2,
    description: 'How much time do you have a day?',
    options: '1 hour, 3 hours, 6 hours',
  },
].map((question) => ({
  ...question,
  options: question.options
    .split(', ')
    .map((description, index) => ({ uid: `${question.uid}${index + 1}`, description })),
}));

/** Each question has one answer. */
function choosePreferences({ state }: ApiRequest, options: unknown) {
  // Flattening lets a caller send one uid or a list.
  for (const uid of readTexts([options].flat())) {
    const question = PREFERENCES.find(({ options }) => options.some((option) => option.uid === uid));
    if (!question) throw new Refusal(400, `There is no option "${uid}"`);
    // Clearing all options of the question first keeps it to one answer; of two options for the
    // same question in one request, the last stays.
    for (const option of question.options) state.preferences.delete(option.uid);
    state.preferences.add(uid);
  }
}

/**
 * Gives the next question of the onboarding, in the order of the list, and undefined when all have
 * an answer.
 */
const firstUnanswered = ({ state }: ApiRequest) =>
  PREFERENCES.find(({ options }) => !options.some(({ uid }) => state.preferences.has(uid)));

const chosenPreferences = ({ state }: ApiRequest) =>
  PREFERENCES.flatMap(({ pref_type, options }) =>
    options.filter(({ uid }) => state.preferences.has(uid)).map((option) => ({ pref_type, ...option })),
  );

/**
 * The uids come from the position: the third question is TLK3 and its first option TLK3O1. Answers
 * are stored by these uids, so a question put in between would take over the answers of the next.
 */
const TALK_QUESTIONS = [
  { content: 'Confirm your details to get a call', category: 1, type: 1, credit: 20, options: 'Confirmed' },
  // The app has no page for free text.
  { content: 'Anything else we should know?', category: 3, type: 1, credit: 0, options: '' },
  {
    content: 'When do you want to take the exam?',
    category: 4,
    type: 3,
    credit: 10,
    options: 'This year, Next year, I haven’t decided yet',
  },
  {
    content: 'Is there another number on which we can reach you?',
    category: 2,
    type: 2,
    credit: 15,
    options: '',
  },
  {
    content: 'Where do you need help?',
    category: 4,
    type: 3,
    credit: 5,
    options: 'Choosing a plan, Planning my studies beside school or a job, Payment',
  },
].map(({ content, category, type, credit, options }, index) => ({
  uid: `TLK${index + 1}`,
  content,
  question_category: category,
  question_type: type,
  credit,
  options: options
    ? options.split(', ').map((text, option) => ({ uid: `TLK${index + 1}O${option + 1}`, content: text }))
    : [],
}));

/**
 * Called for its refusal, before a list is built.
 */
function ownList(request: ApiRequest) {
  if (request.value('username') !== request.state.learner.username)
    throw new Refusal(403, 'This list is somebody else’s');
}

/**
 * Lists the recorded changes, then a generated history that runs backwards from the learner's
 * present credits. A learner without history gets the recorded changes alone.
 */
function creditLog({ state, world }: ApiRequest) {
  const count = state.hasHistory ? 37 : 0;
  let balance = state.learner.credits;
  const earlier = Array.from({ length: count }, (_, index) => {
    const chosen = choices(`credits ${state.learner.uid} ${index}`);
    const amount = chosen.integer(1, 12) * 5;
    // Going back in time, what was earned wasn't there before.
    const isEarned = chosen.likely(0.7) && amount <= balance;
    // This is the balance before the entry: from 100, an earned 30 leads back to 70 and a spent 30
    // to 130. Earning more than the balance is ruled out above, so going back doesn't take it
    // below zero.
    balance += isEarned ? -amount : amount;
    return {
      amount: isEarned ? amount : -amount,
      title: isEarned ? chosen.one(['Daily streak', 'Quiz winner', 'Practice goal']) : 'Used for a contest',
      time: world.clock.at({ day: -3 * index - 1, hour: 19 }),
    };
  });
  // Numbers count down to 1 for the oldest entry, so they don't shift when a change is added in
  // front. Amounts are sent without a sign, and the type tells gain (1) from use (2).
  return [...state.creditChanges, ...earlier].map(({ amount, title, time }, index, all) => ({
    transaction_uid: `TRN${String(all.length - index).padStart(7, '0')}`,
    type: amount > 0 ? 1 : 2,
    amount: Math.abs(amount),
    title,
    modified_at: iso(time),
  }));
}

/**
 * Keyed by the state object, which stays the same while its learner is replaced, so a change
 * doesn't drop the stored record. The weak key lets a record go with its state.
 */
const profiles = new WeakMap<LearnerState, ReturnType<typeof profileRecord>>();

/** The service rebuilds a profile only when it is asked to. */
function profile(request: ApiRequest) {
  const built = request.query('refresh') !== 'true' && profiles.get(request.state);
  const record = built || profileRecord(request);
  profiles.set(request.state, record);
  return record;
}

export const learnerEndpoints: readonly Endpoint[] = [
  get(api.profilePath(), profile),
  patch(api.profilePath(), PROFILE_FIELDS, (request) => {
    const { first_name, last_name, state_code } = request.body;
    const { learner } = request.state;
    // Not request.state, but the learner's region: without a code the present one stays.
    const state = state_code ? STATES[state_code] : learner.state;
    if (state === undefined) throw new Refusal(400, `There is no state with the code ${state_code}`);
    request.state.learner = {
      ...learner,
      first_name: first_name ?? learner.first_name,
      last_name: last_name ?? learner.last_name,
      state,
    };
    // Built afresh but not put in profiles, so a later read without refresh=true can still give
    // the earlier record.
    return profileRecord(request);
  }),
  post(
    api.phoneCodePath(),
    { phone: 'text', country_code: 'text', otp_type: 'number', app_hash: 'text?' },
    ({ body, state }) => {
      if (!/^\d{10}$/.test(body.phone)) throw new Refusal(400, 'Enter a valid phone number');
      // Only the phone of the latest request can be verified.
      state.phoneToVerify = body.phone;
      return { success: true };
    },
  ),
  post(api.phoneVerificationPath(), { otp: 'text', phone: 'text' }, ({ body, state }) => {
    if (body.otp !== ONE_TIME_CODE || body.phone !== state.phoneToVerify)
      throw new Refusal(400, 'This code is wrong. Please try again.');
    // The request is used up, so verifying again takes a new one.
    state.phoneToVerify = undefined;
    // Clearing is_anonymous is what lets the learner comment in the feeds.
    state.learner = { ...state.learner, phone: body.phone, is_anonymous: false };
    return { success: true };
  }),
  get(api.creditLogsPath(':username'), (request) => {
    ownList(request);
    return page(request, creditLog(request), (entry) => entry);
  }),
  get(api.watchHistoryPath(':username'), (request) => {
    ownList(request);
    return page(request, watchedFreeLessons(request.state), ({ lesson }) =>
      freeLessonRecord(request, lesson),
    );
  }),
  get(api.completedCoursesPath(':username'), (request) => {
    ownList(request);
    return page(request, watchedFreeCourses(request.state, true), (course) =>
      freeCourseRecord(request, course),
    );
  }),

  post(
    api.platformUnlockPath(),
    {
      referral_code: 'text',
      object_type: 'number',
      object_uid: 'text',
      is_dummy_uid: 'flag',
      unlock_book_item: 'flag?',
    },
    (request) => {
      // Codes are matched in capitals, so "abc" works for a code "ABC".
      const code = request.body.referral_code.toUpperCase();
      if (!(code in discountCodes) || isUnlocked(request))
        throw new Refusal(400, 'This invite code is not valid');
      request.state.unlockedWith = code;
      return { success: true, referral_code: code };
    },
  ),
  get(api.accessControlPath(':goal'), (request) => {
    const goal = goalIn(request);
    return {
      goal_uid: goal.uid,
      check_cash_payment_status: false,
      tesk_sub_exists: goal.offer.tesk_sub_exists,
      ...contestFlags(request, goal),
      is_platform_unlocked: isUnlocked(request),
      onboarding_pref_list: chosenPreferences(request),
    };
  }),
  get(api.specialClassWatchTimePath(':user'), (request) => ({ data: freeMinutes(request) })),
  get(api.specialClassLimitPath(':goal'), (request) => ({
    goal_uid: goalIn(request).uid,
    ...freeMinutes(request),
  })),
  get(api.experimentTimeStampsPath(), ({ world }) =>
    Object.fromEntries(
      [...world.experiments.keys()].map((key) => [key, { date_joined: 1, date_joined_dev: 1 }]),
    ),
  ),

  get(api.talkStatusPath(':goal'), (request) => {
    // The result isn't needed: the call refuses an unknown goal.
    goalIn(request);
    const hasAnswered = TALK_QUESTIONS.some(({ uid }) => request.state.answers.has(uid));
    return {
      state: hasAnswered ? 2 : 0,
      time_to_show: 60,
      is_repeat_user: hasAnswered,
      alternate_phone_text: 'Parent’s mobile number',
    };
  }),
  get(api.talkQuestionsPath(':goal'), (request) => {
    goalIn(request);
    return TALK_QUESTIONS;
  }),
  post(
    api.talkAnswerPath(),
    {
      question_uid: 'text',
      answer: 'text',
      goal_uid: 'text',
      entity_title: 'text?',
      entity_content_type: 'text or number?',
    },
    ({ body, state, world }) => {
      const uid = body.question_uid;
      const question = found(
        TALK_QUESTIONS.find((entry) => entry.uid === uid),
        uid,
      );
      // Credits are given for the first answer only. This check has to come before the answer is
      // stored, or it would find the new one.
      if (!state.answers.has(uid))
        changeCredits(state, { amount: question.credit, title: 'Talk to us', time: world.clock.now() });
      state.answers.set(uid, body.answer);
      return { success: true, credits: question.credit };
    },
  ),
  post(api.talkRequestPath(), null, () => ({ success: true })),
  get(api.generalPreferencesPath(':goal'), (request) => {
    goalIn(request);
    return PREFERENCES;
  }),
  post(api.saveGeneralPreferencesPath(), { goal_uid: 'text', options_uid: 'list' }, (request) => {
    choosePreferences(request, request.body.options_uid);
    return { success: true, onboarding_pref_list: chosenPreferences(request) };
  }),

  post(onboarding.onboardingStartPath(), { goal_uid: 'text' }, firstUnanswered),
  post(onboarding.onboardingAnswerPath(), null, (request) => {
    // The body has no list of fields here, so the question is checked by hand. The option alone
    // tells choosePreferences which question it answers.
    if (!PREFERENCES.some(({ uid }) => uid === request.body.preference_uid))
      throw new Refusal(400, 'There is no such question');
    choosePreferences(request, request.body.options_uid);
    return firstUnanswered(request);
  }),
  get(onboarding.onboardingQuestionsPath(':goal'), (request) => {
    goalIn(request);
    // Every goal gets the same questions, with the chosen options marked.
    return PREFERENCES.map((question) => ({
      ...question,
      options: question.options.map((option) => ({
        ...option,
        is_selected: request.state.preferences.has(option.uid),
      })),
    }));
  }),

  post(api.bugReportPath(), null, () => ({ success: true })),

  get(languagePreferencePath(), ({ state }) =>
    languages.slice(0, 3).map((language) => ({
      code: language.code,
      name: language.name,
      display_name: language.own_name,
      is_selected: [...state.languages.values()].includes(language.code),
    })),
  ),
  get(allLanguagesPath(), () =>
    languages.map(({ code, name, own_name }) => ({ code, name, display_name: own_name })),
  ),
];
