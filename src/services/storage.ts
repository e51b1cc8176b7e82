import { getItem, removeItem, setItem } from '@kovani/platform/storage/deviceStorage';

/** What this layer keeps on the phone, as text under named keys. */

type Value = string | number | boolean;

let getLearnerUid = () => '';

/** Where the storage learns who is signed in; the empty text while that is unknown. */
export function setStorageLearner(getUid: () => string): void {
  getLearnerUid = getUid;
}

const learnerKeys = new Set<string>();

/** Names a value that each learner who uses this phone has of their own. */
export function learnerKey(key: string): string {
  learnerKeys.add(key);
  return key;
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
/** JSON: what the learner chose last on the way to a purchase. */
export const USER_PLAN_SELECTION_DATA = learnerKey('USER_PLAN_SELECTION_DATA');
export const USER_PAYMENT_SELECTION_DATA = learnerKey('USER_PAYMENT_SELECTION_DATA');
export const LAST_PART_PAYMENT_DATA = learnerKey('last_part_payment_data');
/** JSON: the server's answer as `data`, and its `expiryTime`. */
export const STORED_PRICE_HIKE_DATA = learnerKey('STORED_PRICE_HIKE_DATA');

/** Written by other parts of the app; nothing else may use these names. */
export const HAS_REDIRECTED_TO_PLAYSTORE = 'has_redirected_to_playstore';
export const IS_FEATURE_BATCH_CARAOUSEL_ANIM_SHOWN = 'is_featured_batch_caraousel_anim_shown';
export const IS_SIGNUP_WALL_AT_APP_START = 'is_signup_wall_at_app_start';
export const CONTEST_INTRO_MODAL_SHOWN = 'contest_intro_modal_shown';
export const PRACTICE_ONBOARDING_MODAL_SHOWN = 'practiceOnboardingModalShown';
export const IS_RATING_BANNER_ACTION_PRESSED = 'IS_RATING_BANNER_ACTION_PRESSED';

const turns = new Map<string, Promise<unknown>>();

/** Works on a key one after the other, so that its value doesn't change between reading and writing. */
function inTurn<Result>(
  key: string,
  work: (name: string) => Promise<Result>,
  onFailure: Result,
): Promise<Result> {
  const uid = learnerKeys.has(key) ? getLearnerUid() : '';
  const name = uid ? `${key}/${uid}` : key;
  const turn = Promise.resolve(turns.get(key))
    .then(() => claim(key, name))
    .then(() => work(name))
    .catch(() => onFailure);
  turns.set(key, turn);
  return turn;
}

/** What was kept before the learner was known, or by a version that had one value for everybody. */
async function claim(key: string, name: string): Promise<void> {
  const unclaimed = name === key ? null : await getItem(key);
  if (unclaimed === null) return;
  if ((await getItem(name)) === null) await setItem(name, unclaimed);
  await removeItem(key);
}

async function write(name: string, value: Value): Promise<boolean> {
  await setItem(name, String(value));
  return true;
}

/** Nothing here rejects: what changes a value gives false when the phone refuses. */
export const storage = {
  /** The stored text; null for a key that was never written or can't be read. */
  get: (key: string) => inTurn(key, getItem, null),

  set: (key: string, value: Value) => inTurn(key, (name) => write(name, value), false),

  /** Stores what the function makes of the stored text. No other change of the key comes between. */
  change: (key: string, change: (stored: string | null) => Value) =>
    inTurn(key, async (name) => write(name, change(await getItem(name))), false),

  remove: (key: string) => inTurn(key, (name) => removeItem(name).then(() => true), false),
} as const;
