import * as learnerGoals from '@kovani/app/models/learnerGoals';
import * as subscriptionTexts from '@kovani/app/models/subscriptionTexts';
import { path } from '@kovani/app/services/endpoints/address';
import * as checkoutPages from '@kovani/app/services/endpoints/checkout';
import * as storedState from '@kovani/app/services/storedState';
import { CODES, FONTS, STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import * as dateTexts from '@kovani/app/utils/dateTexts';
import * as durations from '@kovani/app/utils/durations';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import * as generalUtils from '@kovani/app/utils/generalUtils';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';
import { ordinalSuffixOf } from '@kovani/app/utils/ordinalSuffixOf';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { activity, hostConstants } from '@kovani/platform/host';
import {
  parseJson,
  readFlag,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import * as downloadedItems from './downloadedItems';
import { selectAccessControl, selectSpecialClassLimit, selectUser, shareAccessControl } from './slices/user';
import { selectPartPaymentStatus } from './slices/zelra';
import { store } from './store';

const learner = () => selectUser(store.getState());

const isReleaseBuild = () => hostConstants().buildType === 'release';

/** "renew?referral_code=…" means the renewal of the goal that the learner bought last. */
const urlTransformationHelper = (address: string) =>
  address.startsWith('renew?referral_code=')
    ? `referral/goal/true/${address}${path`&uid=${learnerGoals.genericRenewalGoal(learner())}`}&isGenericReferral=true`
    : address;

/** Learners who joined after this time take part in the experiment. */
function getDateJoinedForExpData(thresholds: unknown, experimentKey: string): number | undefined {
  const threshold = readRecord(readRecord(thresholds)[experimentKey]);
  return readOptionalNumber(isReleaseBuild() ? threshold.date_joined : threshold.date_joined_dev);
}

const getDateJoinedForExp = (experimentKey: string) =>
  getDateJoinedForExpData(store.getState().user.isExpCMSTime, experimentKey);

/** Experiments are for new learners who don't hold the goal yet. */
function shouldInitExperiment(experimentKey: string, goalUid?: string, isGoalRequired = true): boolean {
  const user = learner();
  if (isGoalRequired && (!goalUid || user?.zelraSubscriptionUids.includes(goalUid))) return false;
  const threshold = getDateJoinedForExp(experimentKey);
  return DateTimeUtils.getMillisFromIso(user?.dateJoined) > DateTimeUtils.getMillisFromIso(threshold);
}

/** Loads what the learner may do in the goal, also for the host app; answers whether a cash payment is open. */
async function fetchAccessControlData(goalUid: string): Promise<boolean> {
  const accessControl = await store.dispatch(shareAccessControl(goalUid));
  return readFlag(readRecord(accessControl).check_cash_payment_status);
}

/** The goals on which learners may ask doubts. */
const getAskADoubtABEnabledGoalUids = (): readonly string[] =>
  [parseJson(hostConstants().doubtABEnabledGoalUids)]
    .flat()
    .flatMap((uids) => readText(uids).split(','))
    .filter(Boolean);

const OBJECT_NAMES: Readonly<Record<number, string>> = {
  [STORY_TYPES.STORY_TYPE_LESSON]: 'Lesson',
  [STORY_TYPES.STORY_TYPE_LIST]: 'List',
  [STORY_TYPES.STORY_TYPE_POLL]: 'Poll',
  [STORY_TYPES.STORY_TYPE_COURSE]: 'Course',
  [STORY_TYPES.STORY_TYPE_LIVE]: 'Live',
  [STORY_TYPES.STORY_TYPE_QUIZ]: 'Quiz',
};

/** A server record without the label that the analytics find it by. */
function filterDataKey(record: UnknownRecord): UnknownRecord {
  const { [CODES.DEFAULT_DATA_KEY]: _label, ...rest } = record;
  return rest;
}

/** A failure on learners' phones goes to the handler; whoever builds the app sees it at once. */
function run(action: () => void, onFailure?: (error: unknown) => void): void {
  try {
    action();
  } catch (error) {
    if (!isReleaseBuild()) throw error;
    onFailure?.(error);
  }
}

/**
 * The app's general helpers in one place: what they need of the learner and the goals they read from the
 * store when they are called. The helpers that need no store can be imported from their own modules too.
 */
export const Utils = {
  ...generalUtils,
  ...dateTexts,
  ...subscriptionTexts,
  ...checkoutPages,
  ...storedState,
  ...downloadedItems,

  userSubscriptionState: (goalUid: string) => learnerGoals.purchaseState(learner(), goalUid),
  isUpgrade: (goalUid: string, planType = 0) => learnerGoals.isUpgradeFor(learner(), goalUid, planType),
  getGoalDateJoined: (goalUid: string) => learnerGoals.subscriptionStart(learner(), goalUid),
  filterGoalsForGenericRenewal: () => learnerGoals.genericRenewalGoal(learner()),
  isGoalValidForGenericRenewal: learnerGoals.isGoalValidForGenericRenewal,
  isGTPGoal: learnerGoals.isGTPGoal,
  isRedirectionRequiredForGTPGoal: learnerGoals.isRedirectionRequiredForGTPGoal,
  isOfflineCourseAndCentreLearner: learnerGoals.isOfflineCourseAndCentreLearner,
  isOfflineCentreLearnerAndPrimaryCourse: learnerGoals.isOfflineCentreLearnerAndPrimaryCourse,
  urlTransformationHelper,
  getUrlParams,

  getDateJoinedForExp,
  getDateJoinedForExpData,
  shouldInitExperiment,

  getAccessControlData: (goalUid: string) => selectAccessControl(store.getState(), goalUid),
  getLiveClassLimitingData: (goalUid: string) => selectSpecialClassLimit(store.getState(), goalUid),
  getPartPaymentData: (goalUid: string) => selectPartPaymentStatus(store.getState(), goalUid),
  getNavDataFromStore: () => store.getState().nav,
  fetchAccessControlData,
  getAskADoubtABEnabledGoalUids,

  getHour: durations.getHour,
  getTimeFormat: durations.getTimeFormat,
  getTimeFormatInShortForm: durations.getTimeFormatInShortForm,
  convertSecondsToMinutes: (seconds: number) => Math.floor(seconds / 60),
  ordinalSuffixOf,
  getQuestionIdWithSuffix: ordinalSuffixOf,
  nFormatter: formatUtils.nFormatter,
  round: formatUtils.round,

  filterDataKey,
  kvMap: <Result>(record: UnknownRecord, change: (key: string) => Result) =>
    Object.keys(filterDataKey(record)).map(change),
  getObjectName: (storyType: number) => OBJECT_NAMES[storyType] ?? 'Text',
  getSupportedCarouselBannerTypes: (): readonly number[] => [
    CODES.CAROUSEL_BANNER_TYPE_GENERIC,
    CODES.CAROUSEL_BANNER_TYPE_STERLAS,
    CODES.CAROUSEL_BANNER_TYPE_LESSON,
    CODES.CAROUSEL_BANNER_TYPE_TEST_SERIES,
    CODES.CAROUSEL_BANNER_TYPE_VANTOR,
  ],
  getBoldFont: () => FONTS.AVERTA_FONT_SEMI_BOLD,
  isAndroid: deviceUtils.isAndroid,
  sendToAnalytics: (event: unknown) => activity.sendToAnalytics?.(event),
  run,
} as const;
