import { getItem, removeItem, setItem } from '@kovani/platform/storage/deviceStorage';

/** The app's persistent key-value storage. Values are stored as strings. */

type Value = string | number | boolean;

let getLearnerUid = () => '';

/** Sets the getter for the signed-in learner's uid, which returns an empty string while unknown. */
export function setStorageLearner(getUid: () => string): void {
  getLearnerUid = getUid;
}

const learnerKeys = new Set<string>();

/** Declares a key that is stored separately for each learner. */
export function learnerKey(key: string): string {
  learnerKeys.add(key);
  return key;
}

/** Returns a function that checks whether the same learner is still signed in. */
export function rememberLearner(): () => boolean {
  const uid = getLearnerUid();
  return () => uid === '' || uid === getLearnerUid();
}

/** Times are in milliseconds. */
export const LAST_TALK_BS_SHOWN_TIME = 'LAST_TALK_BS_SHOWN_TIME';
export const QMV_BS_SHOWN_TIME = 'QMV_BS_SHOWN_TIME';
export const LAST_SHOWN_PAYMENT_PAGE_TIMESTAMP = 'last_shown_payment_page_ts';
export const EDUCATOR_FOLLOW_TOOLTIP_SHOWN_TS = 'educator_follow_tooltip_shown_ts';

export const EDUCATOR_SYLLABUS_TOOLTIP_COUNT = 'EDUCATOR_SYLLABUS_TOOLTIP_COUNT';
export const CREDIT_SHOWN_TIME = 'credit_shown_time';
export const IS_DARK_MODE_OPTION_VISIBLE = 'IS_DARK_MODE_OPTION_VISIBLE';
export const IS_DARK_MODE_CARD_HIDDEN = 'IS_DARK_MODE_CARD_HIDDEN';
export const IS_INAPP_REVIEW_REQUESTED = 'IS_INAPP_REVIEW_REQUESTED';
/** JSON: feature name to true. */
export const FEATURE_STATE = 'FEATURE_STATE';
/** JSON: experiment key to its thresholds. */
export const EXP_CMS_TIMESTAMP = 'EXP_CMS_TIMESTAMP';
/** JSON: learner's uid to the questions answered in each goal. */
export const USER_GOAL_WISE_QUIZ_COUNT = 'user_goal_wise_quiz_count';

/** JSON: the ids of the live quizzes that the learner began while they were live. */
export const LIVE_QUIZ_ATTEMPTED_IDS = learnerKey('live_quiz_attempted_ids');
export const USER_REFERRAL_COUNT = learnerKey('USER_REFERRAL_COUNT');
/** JSON: goal uid to the code of the language that the learner chose for its courses. */
export const GOAL_LANGUAGES = learnerKey('goal_languages');
/** JSON: the learner's latest checkout selections. */
export const USER_PLAN_SELECTION_DATA = learnerKey('USER_PLAN_SELECTION_DATA');
export const USER_PAYMENT_SELECTION_DATA = learnerKey('USER_PAYMENT_SELECTION_DATA');
export const LAST_PART_PAYMENT_DATA = learnerKey('last_part_payment_data');
/** JSON: the response as `data`, and its `expiryTime`. */
export const STORED_PRICE_HIKE_DATA = learnerKey('STORED_PRICE_HIKE_DATA');

/** Set once the tests tab has shown the hint about practice. */
export const PRACTICE_ONBOARDING_MODAL_SHOWN = learnerKey('practiceOnboardingModalShown');

/** Reserved keys, written by other parts of the app. */
export const HAS_REDIRECTED_TO_PLAYSTORE = 'has_redirected_to_playstore';
export const IS_FEATURE_BATCH_CARAOUSEL_ANIM_SHOWN = 'is_featured_batch_caraousel_anim_shown';
export const IS_SIGNUP_WALL_AT_APP_START = 'is_signup_wall_at_app_start';
export const CONTEST_INTRO_MODAL_SHOWN = 'contest_intro_modal_shown';
export const IS_RATING_BANNER_ACTION_PRESSED = 'IS_RATING_BANNER_ACTION_PRESSED';

const queues = new Map<string, Promise<unknown>>();

/** Serialises operations on a key, so that read-modify-write is atomic. */
function enqueue<Result>(
  key: string,
  work: (name: string) => Promise<Result>,
  onFailure: Result,
): Promise<Result> {
  const uid = learnerKeys.has(key) ? getLearnerUid() : '';
  const name = uid ? `${key}/${uid}` : key;
  const task = Promise.resolve(queues.get(key))
    .then(() => migrateSharedValue(key, name))
    .then(() => work(name))
    .catch(() => onFailure);
  queues.set(key, task);
  return task;
}

/** Migrates a value stored before the learner was known. */
async function migrateSharedValue(key: string, name: string): Promise<void> {
  const unclaimed = name === key ? null : await getItem(key);
  if (unclaimed === null) return;
  if ((await getItem(name)) === null) await setItem(name, unclaimed);
  await removeItem(key);
}

async function write(name: string, value: Value): Promise<boolean> {
  await setItem(name, String(value));
  return true;
}

/** Never rejects: writes resolve with false on failure. */
export const storage = {
  /** Resolves with null if the key is missing or can't be read. */
  get: (key: string) => enqueue(key, getItem, null),

  set: (key: string, value: Value) => enqueue(key, (name) => write(name, value), false),

  /** Atomically replaces the stored value with the callback's result. */
  change: (key: string, change: (stored: string | null) => Value) =>
    enqueue(key, async (name) => write(name, change(await getItem(name))), false),

  remove: (key: string) => enqueue(key, (name) => removeItem(name).then(() => true), false),
} as const;
