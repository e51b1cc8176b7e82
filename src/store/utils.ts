import { goalAccess } from '@kovani/app/models/goalAccess';
import * as learnerGoals from '@kovani/app/models/learnerGoals';
import * as subscriptionTexts from '@kovani/app/models/subscription/subscriptionTexts';
import { REPLACE_CURRENT_SCREEN } from '@kovani/app/router/actions';
import * as checkoutPages from '@kovani/app/services/endpoints/checkout';
import { path } from '@kovani/app/services/endpoints/path';
import * as storedState from '@kovani/app/services/storedState';
import { CODES, FONTS, STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import * as dateTexts from '@kovani/app/utils/dateTexts';
import * as durations from '@kovani/app/utils/durations';
import { minutesDone } from '@kovani/app/utils/durations';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import * as generalUtils from '@kovani/app/utils/generalUtils';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';
import { ordinalSuffixOf } from '@kovani/app/utils/ordinalSuffixOf';
import { leaveApp } from '@kovani/platform/device/backKey';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { activity, hostConstants } from '@kovani/platform/host';
import {
  parseJson,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import type { ToastOptions } from '@kovani/platform/types';
import { showToast } from '@kovani/platform/ui/toast';
import * as downloadedItems from './downloadedItems';
import { selectAccessControl, selectSpecialClassLimit, selectUser, shareAccessControl } from './slices/user';
import { selectPartPaymentStatus } from './slices/zelra';
import type { AppStore } from './store';

let injectedStore: AppStore | undefined;

/** Sets the store that `Utils` reads: the app's at start-up, a test's own in tests. */
export function setUtilsStore(store: AppStore): void {
  injectedStore = store;
}

function getStore(): AppStore {
  if (!injectedStore) throw new Error('Utils has no store: call setUtilsStore first');
  return injectedStore;
}

const learner = () => selectUser(getStore().getState());

const isReleaseBuild = () => hostConstants().buildType === 'release';

/** "renew?referral_code=…" means the renewal of the goal that the learner bought last. */
const urlTransformationHelper = (url: string) =>
  url.startsWith('renew?referral_code=')
    ? `referral/goal/true/${url}${path`&uid=${learnerGoals.genericRenewalGoal(learner())}`}&isGenericReferral=true`
    : url;

/** Learners who joined after this time take part in the experiment. */
function getDateJoinedForExpData(thresholds: unknown, experimentKey: string): number | undefined {
  const threshold = readRecord(readRecord(thresholds)[experimentKey]);
  return readOptionalNumber(isReleaseBuild() ? threshold.date_joined : threshold.date_joined_dev);
}

const getDateJoinedForExp = (experimentKey: string) =>
  getDateJoinedForExpData(getStore().getState().user.isExpCMSTime, experimentKey);

/** Experiments are for new learners who aren't subscribed to the goal. */
function shouldInitExperiment(experimentKey: string, goalUid?: string, isGoalRequired = true): boolean {
  const user = learner();
  if (isGoalRequired && (!goalUid || goalAccess(user, goalUid).hasPlan)) return false;
  const threshold = getDateJoinedForExp(experimentKey);
  return DateTimeUtils.getMillisFromIso(user?.dateJoined) > DateTimeUtils.getMillisFromIso(threshold);
}

/** Loads the goal's access control and shares it with the host. Resolves to whether a cash payment is pending. */
async function fetchAccessControlData(goalUid: string): Promise<boolean> {
  const accessControl = await getStore().dispatch(shareAccessControl(goalUid));
  return accessControl?.check_cash_payment_status ?? false;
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

/** A server record without its analytics data key. */
function filterDataKey(record: UnknownRecord): UnknownRecord {
  const { [CODES.DEFAULT_DATA_KEY]: _label, ...rest } = record;
  return rest;
}

/** Errors go to `onFailure` in release builds and are rethrown in others. */
function run(action: () => void, onFailure?: (error: unknown) => void): void {
  try {
    action();
  } catch (error) {
    if (!isReleaseBuild()) throw error;
    onFailure?.(error);
  }
}

interface BackProps {
  readonly navigation: { readonly state: { readonly type?: string }; goBack(): boolean };
}

/** A screen that replaced another was opened by the host, which is where "back" leads. */
function handleBackListeners({ navigation }: BackProps): void {
  if (navigation.state.type === REPLACE_CURRENT_SCREEN) leaveApp();
  else navigation.goBack();
}

/**
 * General helpers. Those that need the learner or a goal read the store at call time; the rest can also be
 * imported from their own modules.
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

  getAccessControlData: (goalUid: string) => selectAccessControl(getStore().getState(), goalUid),
  getLiveClassLimitingData: (goalUid: string) => selectSpecialClassLimit(getStore().getState(), goalUid),
  getPartPaymentData: (goalUid: string) => selectPartPaymentStatus(getStore().getState(), goalUid),
  getNavDataFromStore: () => getStore().getState().nav,
  fetchAccessControlData,
  getAskADoubtABEnabledGoalUids,

  getHour: durations.getHour,
  getTimeFormat: durations.getTimeFormat,
  getTimeFormatInShortForm: durations.getTimeFormatInShortForm,
  convertSecondsToMinutes: minutesDone,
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
  goBack: leaveApp,
  handleBackListeners,
  showToast: (text: string, duration: ToastOptions['duration'], gravity: ToastOptions['gravity']) =>
    showToast(text, { duration, gravity }),
  showToastWithoutGravity: (text: string, duration: ToastOptions['duration']) =>
    showToast(text, { duration }),
  sendToAnalytics: (event: unknown) => activity.sendToAnalytics?.(event),
  run,
} as const;
