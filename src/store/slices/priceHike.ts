/*
 * Loads announced price rises, centre plan details and the courses offered after a special class,
 * and keeps them in one reducer along with flags for credits and back presses. Price rises have a
 * storage cache in front of the request: a fresh entry is dispatched straight into state, and
 * otherwise the request runs and its result is stored with an expiry time. The other two loads go
 * directly from request to state. Expired price rises may remain in state, because expiry dates
 * are checked only when a rise is selected for a goal.
 */
import BatchModel from '@kovani/app/models/course/BatchModel';
import Programme from '@kovani/app/models/course/Programme';
import { centrePolicyUrl, priceHikesUrl } from '@kovani/app/services/endpoints/editions';
import { postSpecialClassPath } from '@kovani/app/services/endpoints/payments';
import { STORED_PRICE_HIKE_DATA, storage } from '@kovani/app/services/storage';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import {
  parseJson,
  readFlag,
  readNumber,
  readRecord,
  readRecords,
  readText,
  readTexts,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineAction, defineRequest } from '../defineRequest';
import type { Thunk } from '../requestAction';
import { type ByKey, reducerOf } from '../sliceTools';

/**
 * `expiry_date` stays as text and is judged only on selection, where a hike with an empty date is
 * passed over.
 */
interface PriceHike {
  readonly goalUids: readonly string[];
  readonly expiry_date: string;
  readonly icon: string;
  readonly text: string;
}

/**
 * The goals arrive as one comma-separated string. For example, 'a, b' splits into 'a' and ' b',
 * and trimming gives 'a' and 'b'; without the trim, the exact match in `getPriceHikeDataToShow`
 * would miss the second goal.
 */
const readPriceHikes = (list: unknown): readonly PriceHike[] =>
  readRecords(list).map((hike) => ({
    goalUids: readText(hike.active_goals)
      .split(',')
      .map((uid) => uid.trim()),
    expiry_date: readText(hike.expiry_date),
    icon: readText(hike.icon),
    text: readText(hike.text),
  }));

export interface Centre {
  readonly name: string;
  readonly is_enabled: boolean;
  readonly deep_link: string;
}

interface CentrePlanData {
  readonly centre_tab_pre_select_goal_uids: readonly string[];
  readonly checklist_items: readonly string[];
  readonly banner_image: string;
  readonly centres_list: readonly Centre[];
  /** The names of each goal's centres. */
  readonly goal_centres_mapping: ByKey<readonly string[]>;
  readonly more_deeplink: string;
}

function readCentrePlanData(response: unknown): CentrePlanData {
  // The page content is JSON held as text in the response's `description`, so it has to be parsed
  // before its fields can be read.
  const page = readRecord(parseJson(readRecord(response).description));
  return {
    centre_tab_pre_select_goal_uids: readTexts(page.centre_tab_pre_select_goal_uids),
    checklist_items: readTexts(page.checklist_items),
    banner_image: readText(page.banner_image),
    centres_list: readRecords(page.centres_list).map(({ name, is_enabled, deep_link }) => ({
      name: readText(name),
      is_enabled: readFlag(is_enabled),
      deep_link: readText(deep_link),
    })),
    goal_centres_mapping: Object.fromEntries(
      Object.entries(readRecord(page.goal_centres_mapping)).map(([uid, names]) => [uid, readTexts(names)]),
    ),
    more_deeplink: readText(optional(page).more_deeplink),
  };
}

export const getPriceHike = defineRequest('user/LOAD_PRICE_HIKE', {
  requestType: 'user/LOAD_PRICE_HILE_PREFERENCE',
  url: () => priceHikesUrl(),
  read: readPriceHikes,
  quiet: true,
});
/**
 * Puts hikes into state without a request, which is how cached ones get there. Passing null
 * empties the list.
 */
export const setPriceHikeData = defineAction<readonly PriceHike[] | null>('user/SET_PRICE_HIKE_DATA');

/**
 * In milliseconds: 60 minutes × 60 seconds × 1,000.
 */
const CACHE_TIME = 3_600_000;

/** Loads the price hikes, from storage if they are less than an hour old. */
export const checkAndFetchPriceHikeData = (): Thunk<Promise<void>> => async (dispatch) => {
  // The stored value is JSON text with the hikes and the time they stop being usable, so both are
  // read from a single parsed record.
  const { data, expiryTime } = readRecord(parseJson(await storage.get(STORED_PRICE_HIKE_DATA)));
  // An entry still counts in the very millisecond it expires. Stored at time T, it serves until T
  // + 3,600,000 inclusive, and the first call after that goes to the server.
  if (data && readNumber(expiryTime) >= Date.now()) {
    dispatch(setPriceHikeData(readPriceHikes(data)));
    return;
  }
  const response = await dispatch(getPriceHike());
  // Without a result nothing is written, so the next call finds no fresh entry and tries the
  // request again.
  if (!response?.result) return;
  // The hour runs from when the response arrived, not from when the request was sent.
  const cached = { data: response.result, expiryTime: Date.now() + CACHE_TIME };
  await storage.set(STORED_PRICE_HIKE_DATA, JSON.stringify(cached));
};

export const getCentrePlanSubscriptionData = defineRequest('user/FETCH_CENTRES_DETAIL_PAGE_DATA', {
  failureType: 'user/FETCH_CENTRES_DETAIL_PAGE_DATA_FAILURE',
  url: () => centrePolicyUrl(),
  read: readCentrePlanData,
  quiet: true,
});

type CoursesAndBatches = readonly (Programme | BatchModel)[];

interface PostSpecialClassData {
  readonly topicName: string;
  readonly topicCourses: CoursesAndBatches;
  readonly educatorCourses: CoursesAndBatches;
  /** The class's educator has no courses, so `educatorCourses` are those of others. */
  readonly areByTopEducators: boolean;
}

/**
 * Regular courses come before batches, each in the order received. The two classes share one list,
 * so code that needs to know which it has must tell them apart itself.
 */
const readCoursesAndBatches = (group: UnknownRecord): CoursesAndBatches => [
  ...readRecords(group.regular_courses).map((course) => new Programme(course)),
  ...readRecords(group.batch_courses).map((batch) => new BatchModel(batch)),
];

function readPostSpecialClassData(response: unknown): PostSpecialClassData {
  const json = readRecord(response);
  // This one record supplies both the educator's courses and the flag saying whose they are, so
  // the two must be read together.
  const ofEducator = readRecord(json.educator_zelra_courses);
  return {
    topicName: readText(readRecord(json.topic_group).title),
    topicCourses: readCoursesAndBatches(readRecord(json.topic_group_zelra_courses)),
    educatorCourses: readCoursesAndBatches(ofEducator),
    areByTopEducators: readFlag(ofEducator.top_educator_courses_flag),
  };
}

/** The subscription courses to offer after a free special class. */
export const getPostSpecialClassData = defineRequest('user/FETCH_POST_SPECIAL_CLASS_DATA', {
  url: ({ goalUid, postUid }: { readonly goalUid: string; readonly postUid: string }) =>
    postSpecialClassPath(goalUid, postUid),
  read: readPostSpecialClassData,
  latest: true,
});
/**
 * Sets the offer back to null, so that the courses for one class don't linger when another class
 * is opened.
 */
export const resetPostSpecialClassData = defineAction('user/FETCH_POST_SPECIAL_CLASS_DATA_RESET');

/**
 * Carries the number of credits. The reducer turns `isCreditsApplied` on whatever the number, so
 * even 0 marks them as applied, and no action here turns it off.
 */
export const setCreditsApplied = defineAction<number>('SET_CREDITS_APPLIED_TRUE');
export const setLcBackPressTrue = defineAction('SET_LC_BACKPRESS_TRUE');
export const setLcBackPressFalse = defineAction('SET_LC_BACKPRESS_FALSE');

/**
 * `data` and `postSpecialClassData` are null until something is loaded, whereas `centrePlanData`
 * is simply absent.
 */
interface PriceHikeState {
  readonly data: readonly PriceHike[] | null;
  readonly isLoading: boolean;
  readonly failMessage: string;
  readonly isLcExpBackPress: boolean;
  readonly isCreditsApplied: boolean;
  readonly totalCreditsRecieved: number;
  readonly postSpecialClassData: PostSpecialClassData | null;
  readonly centrePlanData?: CentrePlanData;
}

export const priceHikeReducer = reducerOf<PriceHikeState>(
  {
    data: null,
    isLoading: false,
    failMessage: '',
    isLcExpBackPress: false,
    isCreditsApplied: false,
    totalCreditsRecieved: 0,
    postSpecialClassData: null,
  },
  {
    ...getPriceHike.on({
      success: (state, _params, data) => ({ ...state, data }),
      // Only the message changes here, so hikes loaded earlier stay in `data` and can still be
      // shown.
      failure: (state) => ({ ...state, failMessage: 'failed' }),
    }),
    ...setPriceHikeData.on((state, data) => ({ ...state, data })),
    'user/LOAD_PRICE_HIKE_STATUS_LOADING': (state) => ({ ...state, isLoading: true }),
    'user/LOAD_PRICE_HIKE_STATUS_LOADED': (state) => ({ ...state, isLoading: false }),
    ...getCentrePlanSubscriptionData.on({
      success: (state, _params, centrePlanData) => ({ ...state, centrePlanData }),
    }),
    ...getPostSpecialClassData.on({
      success: (state, _params, postSpecialClassData) => ({ ...state, postSpecialClassData }),
    }),
    ...resetPostSpecialClassData.on((state) => ({ ...state, postSpecialClassData: null })),
    ...setCreditsApplied.on((state, credits) => ({
      ...state,
      isCreditsApplied: true,
      totalCreditsRecieved: credits,
    })),
    ...setLcBackPressTrue.on((state) => ({ ...state, isLcExpBackPress: true })),
    ...setLcBackPressFalse.on((state) => ({ ...state, isLcExpBackPress: false })),
  },
);

interface Root {
  readonly priceHike: PriceHikeState;
}

/** The first announced price rise of the goal that hasn't expired. */
export const getPriceHikeDataToShow = ({ priceHike }: Root, goalUid: string) =>
  priceHike.data?.find(
    ({ goalUids, expiry_date }) =>
      goalUids.includes(goalUid) && expiry_date !== '' && !DateTimeUtils.checkPastTime(expiry_date),
  );
/**
 * Null both before the first successful load and after a reset, so a caller can't tell the two
 * apart from this value.
 */
export const selectPostSpecialClassData = ({ priceHike }: Root) => priceHike.postSpecialClassData;
/**
 * Undefined until the centre page has loaded once. Later loads replace the whole object, and no
 * action here clears it.
 */
export const selectCentrePlanData = ({ priceHike }: Root) => priceHike.centrePlanData;
