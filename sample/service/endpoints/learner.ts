import { allLanguagesPath, languagePreferencePath } from '@kovani/app/services/endpoints/constants';
import * as onboarding from '@kovani/app/services/endpoints/onboarding';
import * as at from '@kovani/app/services/endpoints/user';
import { readTexts } from '@kovani/platform/read';
import { contestFlags } from '../records/contests';
import { freeCourseRecord, freeLessonRecord } from '../records/freeContent';
import { isUnlocked, profileRecord } from '../records/people';
import { DAY, iso } from '../world/clock';
import { languages } from '../world/languages';
import { completedCourses, watchedLessons } from '../world/learnerState';
import { discountCodes } from '../world/plans';
import { choices } from '../world/random';
import { STATES } from '../world/states';
import { type Ask, type Endpoint, found, get, page, patch, post, Refusal } from './endpoint';
import { goalIn } from './goals';

const PROFILE_FIELDS = { first_name: 'text?', last_name: 'text?', state_code: 'text?' } as const;

/** The code that every phone receives. */
const ONE_TIME_CODE = '123456';

const FREE_MINUTES_A_DAY = 120;

const freeMinutes = ({ state }: Ask) => ({
  daily_watch_limit: FREE_MINUTES_A_DAY,
  today_watch_time: FREE_MINUTES_A_DAY - state.learner.free_minutes + Math.floor(state.secondsToday / 60),
});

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
function choosePreferences({ state }: Ask, options: unknown) {
  for (const uid of readTexts([options].flat())) {
    const question = PREFERENCES.find(({ options }) => options.some((option) => option.uid === uid));
    if (!question) throw new Refusal(400, `There is no option "${uid}"`);
    for (const option of question.options) state.preferences.delete(option.uid);
    state.preferences.add(uid);
  }
}

const firstUnanswered = ({ state }: Ask) =>
  PREFERENCES.find(({ options }) => !options.some(({ uid }) => state.preferences.has(uid)));

const chosenPreferences = ({ state }: Ask) =>
  PREFERENCES.flatMap(({ pref_type, options }) =>
    options.filter(({ uid }) => state.preferences.has(uid)).map((option) => ({ pref_type, ...option })),
  );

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

function ownList(ask: Ask) {
  if (ask.value('username') !== ask.state.learner.username)
    throw new Refusal(403, 'This list is somebody else’s');
}

function creditLog({ state, world }: Ask) {
  const count = state.hasHistory ? 37 : 0;
  let balance = state.learner.credits;
  return Array.from({ length: count }, (_, index) => {
    const chosen = choices(`credits ${state.learner.uid} ${index}`);
    const amount = chosen.whole(1, 12) * 5;
    // Going back in time, what was earned wasn't there before.
    const isEarned = chosen.likely(0.7) && amount <= balance;
    balance += isEarned ? -amount : amount;
    return {
      transaction_uid: `TRN${String(index + 1).padStart(7, '0')}`,
      type: isEarned ? 1 : 2,
      amount,
      title: isEarned ? chosen.one(['Daily streak', 'Quiz winner', 'Practice goal']) : 'Used for a contest',
      modified_at: iso(world.clock.now() - index * 3 * DAY),
    };
  });
}

export const learnerEndpoints: readonly Endpoint[] = [
  get(at.profilePath(), profileRecord),
  patch(at.profilePath(), PROFILE_FIELDS, (ask) => {
    const { first_name, last_name, state_code } = ask.body;
    const { learner } = ask.state;
    const state = state_code ? STATES[state_code] : learner.state;
    if (state === undefined) throw new Refusal(400, `There is no state with the code ${state_code}`);
    ask.state.learner = {
      ...learner,
      first_name: first_name ?? learner.first_name,
      last_name: last_name ?? learner.last_name,
      state,
    };
    return profileRecord(ask);
  }),
  post(
    at.phoneCodePath(),
    { phone: 'text', country_code: 'text', otp_type: 'number', app_hash: 'text?' },
    ({ body }) => {
      if (!/^\d{10}$/.test(body.phone)) throw new Refusal(400, 'Enter a valid phone number');
      return { success: true };
    },
  ),
  post(at.phoneVerificationPath(), { otp: 'text', phone: 'text' }, ({ body, state }) => {
    if (body.otp !== ONE_TIME_CODE) throw new Refusal(400, 'This code is wrong. Please try again.');
    state.learner = { ...state.learner, phone: body.phone, is_anonymous: false };
    return { success: true };
  }),
  get(at.creditLogsPath(':username'), (ask) => {
    ownList(ask);
    return page(ask, creditLog(ask), (entry) => entry);
  }),
  get(at.watchHistoryPath(':username'), (ask) => {
    ownList(ask);
    // Three a day, the latest first.
    const watchedAt = (index: number) => Math.floor((ask.world.clock.now() - (index / 3) * DAY) / 1000);
    return page(ask, [...watchedLessons(ask.state).entries()], ([index, lesson]) => ({
      ...freeLessonRecord(ask, lesson),
      watch_info: { updated_at: watchedAt(index) },
    }));
  }),
  get(at.completedCoursesPath(':username'), (ask) => {
    ownList(ask);
    return page(ask, completedCourses(ask.state), (course) => {
      const record = freeCourseRecord(ask, course, true);
      return { ...record, progress: { ...record.progress, percentage: 100 } };
    });
  }),

  post(
    at.platformUnlockPath(),
    {
      referral_code: 'text',
      object_type: 'number',
      object_uid: 'text',
      is_dummy_uid: 'flag',
      unlock_book_item: 'flag?',
    },
    ({ body, state }) => {
      const code = body.referral_code.toUpperCase();
      if (!(code in discountCodes)) throw new Refusal(400, 'This invite code is not valid');
      state.unlockedWith = code;
      return { success: true, referral_code: code };
    },
  ),
  get(at.accessControlPath(':goal'), (ask) => {
    const goal = goalIn(ask);
    return {
      goal_uid: goal.uid,
      check_cash_payment_status: false,
      tesk_sub_exists: goal.offer.tesk_sub_exists,
      ...contestFlags(ask, goal),
      is_platform_unlocked: isUnlocked(ask),
      onboarding_pref_list: chosenPreferences(ask),
    };
  }),
  get(at.specialClassWatchTimePath(':user'), (ask) => ({ data: freeMinutes(ask) })),
  get(at.specialClassLimitPath(':goal'), (ask) => ({ goal_uid: goalIn(ask).uid, ...freeMinutes(ask) })),
  get(at.experimentTimeStampsPath(), ({ world }) =>
    Object.fromEntries(
      [...world.experiments.keys()].map((key) => [key, { date_joined: 1, date_joined_dev: 1 }]),
    ),
  ),

  get(at.talkStatusPath(':goal'), (ask) => {
    goalIn(ask);
    const hasAnswered = TALK_QUESTIONS.some(({ uid }) => ask.state.answers.has(uid));
    return {
      state: hasAnswered ? 2 : 0,
      time_to_show: 60,
      is_repeat_user: hasAnswered,
      alternate_phone_text: 'Parent’s mobile number',
    };
  }),
  get(at.talkQuestionsPath(':goal'), (ask) => {
    goalIn(ask);
    return TALK_QUESTIONS;
  }),
  post(
    at.talkAnswerPath(),
    {
      question_uid: 'text',
      answer: 'text',
      goal_uid: 'text',
      entity_title: 'text?',
      entity_content_type: 'text or number?',
    },
    ({ body, state }) => {
      const uid = body.question_uid;
      const question = found(
        TALK_QUESTIONS.find((entry) => entry.uid === uid),
        uid,
      );
      if (!state.answers.has(uid)) state.credits += question.credit;
      state.answers.set(uid, body.answer);
      return { success: true, credits: question.credit };
    },
  ),
  post(at.talkRequestPath(), null, () => ({ success: true })),
  get(at.generalPreferencesPath(':goal'), (ask) => {
    goalIn(ask);
    return PREFERENCES;
  }),
  post(at.saveGeneralPreferencesPath(), { goal_uid: 'text', options_uid: 'list' }, (ask) => {
    choosePreferences(ask, ask.body.options_uid);
    return { success: true, onboarding_pref_list: chosenPreferences(ask) };
  }),

  post(onboarding.onboardingStartPath(), { goal_uid: 'text' }, firstUnanswered),
  post(onboarding.onboardingAnswerPath(), null, (ask) => {
    if (!PREFERENCES.some(({ uid }) => uid === ask.body.preference_uid))
      throw new Refusal(400, 'There is no such question');
    choosePreferences(ask, ask.body.options_uid);
    return firstUnanswered(ask);
  }),
  get(onboarding.onboardingQuestionsPath(':goal'), (ask) => {
    goalIn(ask);
    return PREFERENCES.map((question) => ({
      ...question,
      options: question.options.map((option) => ({
        ...option,
        is_selected: ask.state.preferences.has(option.uid),
      })),
    }));
  }),

  post(at.bugReportPath(), null, () => ({ success: true })),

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
