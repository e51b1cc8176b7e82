/*
 * Loads what the contest screens show and keeps it in one slice. Results that belong to a goal,
 * contest or quiz are filed under a key taken from the request's parameters, and the selectors
 * look them up with the same key. Enrolling takes two paths: enrollContest records only its error,
 * while updateLocalUpcomingContestEnrollState sets the flags on the held contest. A later refresh
 * depends on is_enrolling to decide whether the held contest stays.
 */
import {
  type BadgesAndRating,
  type ContestDetailBlock,
  type ContestRating,
  type ContestTexts,
  readBadgesAndRating,
  readContestDetails,
  readContestRating,
  readContestTexts,
  readUpcomingContest,
  type UpcomingContest,
} from '@kovani/app/models/contest/contest';
import { type RatingLevels, readRatingLevels } from '@kovani/app/models/contest/contestLevels';
import * as at from '@kovani/app/services/endpoints/contests';
import { courseEnrolmentPath } from '@kovani/app/services/endpoints/zelra';
import { API_CMS_SERVER, API_NODE_SERVER } from '@kovani/app/services/servers';
import type { TestLanguage } from '@kovani/app/utils/pickLanguage';
import { readRecord, readText } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../defineRequest';
import { type ByKey, entryOf, reducerOf, rowsOf, withEntry } from '../sliceTools';
import { type FeedbackForm, readFeedbackForm } from './zelra/feedback';

/** In days. */
export const DEFAULT_TIME_PERIOD_RATING = 30;

interface ForGoal {
  readonly goalUid: string;
}

const loadUpcoming = defineRequest('contest/FETCH_UPCOMING_CONTEST', {
  // Without classUid the goal's own next contest is requested, with one the card for that class.
  // Both give the same kind of result, so one reader and one handler serve them.
  url: ({ goalUid, classUid }: ForGoal & { readonly classUid?: string }) =>
    classUid === undefined ? at.upcomingContestPath(goalUid) : at.upcomingContestCardPath(goalUid, classUid),
  read: (response, { goalUid }) => readUpcomingContest(response, goalUid),
  // Keyed by the goal alone: a class's card and a plain refresh of the same goal compete for one
  // place, as they do in the upcoming map, while other goals load independently.
  latest: ({ goalUid }) => goalUid,
});

export const fetchUpcomingContest = (goalUid: string) => loadUpcoming({ goalUid });

/** The contest after the one just played; it takes the place of the goal's upcoming contest. */
export const fetchUpcomingContestSummary = (goalUid: string, classUid: string) =>
  loadUpcoming({ goalUid, classUid });

/**
 * The reducer below keeps none of this, so a caller has to use the result of the request itself.
 */
export const fetchContestInfo = defineRequest('contest/FETCH_CONTESR_INFO', {
  url: ({ goalUid, contestUid }: ForGoal & { readonly contestUid: string }) =>
    at.contestInfoPath(goalUid, contestUid),
  read(response) {
    // The name stands in the response itself, the other fields in the nested contest_details. The
    // start time and duration pass through unchecked, so their users must validate them.
    const { name, contest_details } = readRecord(response);
    const { uid, code, start_time, duration } = readRecord(contest_details);
    return {
      uid: readText(uid),
      name: readText(name),
      code: readText(code),
      startTime: start_time,
      duration,
    };
  },
});

export const fetchContestDetails = defineRequest('contest/FETCH_CONTEST_DETAILS', {
  url: at.contestDetailsPath,
  read: readContestDetails,
});

export const enrollContest = defineRequest('contest/ENROLL_CONTEST', {
  url: ({ contestId }: ForGoal & { readonly contestId: string; readonly inviteCode?: string }) =>
    courseEnrolmentPath(contestId),
  // An absent or empty invite code adds no field: the body is then { enroll: true }, and with
  // 'AB12' it is { enroll: true, invite_code: 'AB12' }.
  body: ({ inviteCode }) => ({ enroll: true, ...(inviteCode && { invite_code: inviteCode }) }),
});

/** Takes the uid of the contest's live quiz. */
export const fetchBadgesAndRating = defineRequest('contest/FETCH_BADGE_RATING', {
  url: at.badgesAndRatingPath,
  server: API_NODE_SERVER,
  read: readBadgesAndRating,
  quiet: true,
});

export const fetchMyContestRating = defineRequest('contest/FETCH_MY_CONTEST_RATING', {
  url: ({ goalUid, timePeriod }: ForGoal & { readonly timePeriod: number }) =>
    at.contestRatingPath(goalUid, timePeriod),
  read: readContestRating,
  quiet: true,
});

export const fetchCmsContestDetails = defineRequest('contest/FETCH_CMS_CONTEST_DETAILS', {
  // The path is joined to its server here, whereas fetchBadgesAndRating names its server as an
  // option.
  url: ({ goalUid }: ForGoal) => API_CMS_SERVER + at.contestTextsPath(goalUid),
  read: readContestTexts,
  quiet: true,
});

export const fetchCmsContestRatings = defineRequest('contest/FETCH_CMS_CONTEST_RATINGS', {
  url: ({ goalUid }: ForGoal) => API_CMS_SERVER + at.ratingLevelsPath(goalUid),
  read: readRatingLevels,
  quiet: true,
});

/** The goals in which the learner has a rating. */
export const fetchContestAttemptedGoals = defineRequest('contest/FETCH_CONTEST_ATTEMPTED_GOALS', {
  url: () => at.contestGoalsPath(),
  read: (response) => rowsOf(response).map(({ uid, name }) => ({ uid: readText(uid), name: readText(name) })),
  quiet: true,
});

/** The form about a whole contest. */
export const fetchContestFeedback = defineRequest('contest/FETCH_CONTEST_FEEDBACK', {
  failureType: 'contest/FETCH_CONTEST_FEEDBACK_FAILURE',
  url: () => at.contestFeedbackPath(),
  read: readFeedbackForm,
});

interface LanguageData {
  readonly availableLanguages: readonly TestLanguage[];
  readonly selectedLanguage?: number;
}

/**
 * Both flags are required, so whoever reports the start or end of an enrolment states the whole
 * situation, for instance isEnrolled false with isEnrolling true while the request is on its way.
 */
interface EnrollState extends ForGoal {
  readonly contestUid: string;
  readonly isEnrolled: boolean;
  readonly isEnrolling: boolean;
}

export const updateLocalUpcomingContestEnrollState = defineAction<EnrollState>(
  'contest/UPDATE_LOCAL_UPCOMING_CONTEST_ENROLL_STATE',
);
/**
 * Replaces the held value whole, so a selectedLanguage that is left out is gone afterwards.
 */
export const setLanguageData = defineAction<LanguageData>('contest/SET_LANGUAGE_DATA');
export const setContestGoalUid = defineAction<string>('contest/SET_CONTEST_GOAL_UID');
export const resetUpcomingContest = defineAction<string>('contest/RESET_UPCOMING_CONTEST');

interface ContestState {
  /** By goal; null if it has no next contest. */
  readonly upcoming: ByKey<UpcomingContest | null>;
  /** By contest. */
  readonly details: ByKey<readonly ContestDetailBlock[]>;
  /** By live quiz. */
  readonly badgesAndRating: ByKey<BadgesAndRating>;
  /** By goal and period. */
  readonly myRating: ByKey<ContestRating>;
  /**
   * This map and the next are by goal.
   */
  readonly cmsContestDetails: ByKey<ContestTexts>;
  readonly cmsContestRatings: ByKey<RatingLevels>;
  readonly contestAttemptedGoals: readonly { readonly uid: string; readonly name: string }[];
  readonly contestFeedback?: FeedbackForm;
  /** Why the latest enrolment failed. */
  readonly contestEnrollError?: string;
  /** The goal whose contests the learner is looking at or playing. */
  readonly currentGoalUid?: string;
  /** Of the contest being played. */
  readonly quizLanguageData?: LanguageData;
}

/**
 * Joins both parts, so the ratings of goal g1 over 30 and 90 days are held side by side as g1_30
 * and g1_90. The reducer and selectMyRating must both build their key here, or a loaded rating
 * wouldn't be found.
 */
const ratingKey = (goalUid: string, timePeriod: number) => `${goalUid}_${timePeriod}`;

/**
 * Each call of on returns handlers that are spread into one table. Their order doesn't matter as
 * long as no two of them handle the same action type, where the later one would win.
 */
export const contestReducer = reducerOf<ContestState>(
  {
    upcoming: {},
    details: {},
    badgesAndRating: {},
    myRating: {},
    cmsContestDetails: {},
    cmsContestRatings: {},
    contestAttemptedGoals: [],
  },
  {
    ...loadUpcoming.on({
      success(state, { goalUid }, contest) {
        // The held entry stays only if it is being enrolled in and the response names the same
        // contest. While c1 is enrolling, a response with c1 changes nothing, but c2 or null
        // replaces it; with no enrolment under way the response is stored in any case.
        const held = entryOf(state.upcoming, goalUid);
        // A refresh must not offer a second enrolment while the first is on its way.
        if (held?.is_enrolling && held.uid === contest?.uid) return state;
        return { ...state, upcoming: withEntry(state.upcoming, goalUid, contest) };
      },
    }),
    ...resetUpcomingContest.on((state, goalUid) => ({
      ...state,
      upcoming: withEntry(state.upcoming, goalUid, undefined),
    })),
    ...updateLocalUpcomingContestEnrollState.on((state, { goalUid, contestUid, isEnrolled, isEnrolling }) => {
      const held = entryOf(state.upcoming, goalUid);
      // The goal may have moved on to another contest since the enrolment began; the flags then
      // belong to a contest that is no longer held and are dropped. A null or absent entry stops
      // here too, so the spread below has a contest to copy.
      if (held?.uid !== contestUid) return state;
      const contest = { ...held, is_enrolled: isEnrolled, is_enrolling: isEnrolling };
      return { ...state, upcoming: withEntry(state.upcoming, goalUid, contest) };
    }),
    ...enrollContest.on({
      // A new attempt clears the last error, so a message in the state belongs to the latest
      // attempt.
      request: (state) => ({ ...state, contestEnrollError: undefined }),
      failure: (state, _params, { message }) => ({ ...state, contestEnrollError: message }),
    }),
    ...fetchContestDetails.on({
      // The request takes the uid itself and not an object, so its parameter can serve as the key.
      success: (state, uid, blocks) => ({ ...state, details: withEntry(state.details, uid, blocks) }),
    }),
    ...fetchBadgesAndRating.on({
      success: (state, uid, earned) => ({
        ...state,
        badgesAndRating: withEntry(state.badgesAndRating, uid, earned),
      }),
    }),
    ...fetchMyContestRating.on({
      success: (state, { goalUid, timePeriod }, rating) => ({
        ...state,
        myRating: withEntry(state.myRating, ratingKey(goalUid, timePeriod), rating),
      }),
    }),
    ...fetchCmsContestDetails.on({
      success: (state, { goalUid }, texts) => ({
        ...state,
        cmsContestDetails: withEntry(state.cmsContestDetails, goalUid, texts),
      }),
    }),
    ...fetchCmsContestRatings.on({
      success: (state, { goalUid }, levels) => ({
        ...state,
        cmsContestRatings: withEntry(state.cmsContestRatings, goalUid, levels),
      }),
    }),
    ...fetchContestAttemptedGoals.on({
      success: (state, _params, contestAttemptedGoals) => ({ ...state, contestAttemptedGoals }),
    }),
    ...fetchContestFeedback.on({
      success: (state, _params, contestFeedback) => ({ ...state, contestFeedback }),
    }),
    ...setLanguageData.on((state, quizLanguageData) => ({ ...state, quizLanguageData })),
    ...setContestGoalUid.on((state, currentGoalUid) => ({ ...state, currentGoalUid })),
  },
);

export interface ContestRootState {
  readonly contest: ContestState;
}

/**
 * Null says that the goal was loaded and has no next contest, undefined that nothing is held for
 * it. A caller that treats both alike can't tell an empty result from a missing one.
 */
export const selectUpcomingContest = ({ contest }: ContestRootState, goalUid: string) =>
  entryOf(contest.upcoming, goalUid);
export const selectContestDetails = ({ contest }: ContestRootState, uid: string) =>
  entryOf(contest.details, uid);
export const selectBadgesAndRating = ({ contest }: ContestRootState, quizUid: string) =>
  entryOf(contest.badgesAndRating, quizUid);
/**
 * Without a third argument the key ends in _30, so a rating loaded for 90 days is found only by
 * passing 90 again.
 */
export const selectMyRating = (
  { contest }: ContestRootState,
  goalUid: string,
  timePeriod = DEFAULT_TIME_PERIOD_RATING,
) => entryOf(contest.myRating, ratingKey(goalUid, timePeriod));
export const selectContestTexts = ({ contest }: ContestRootState, goalUid: string) =>
  entryOf(contest.cmsContestDetails, goalUid);
export const selectRatingLevels = ({ contest }: ContestRootState, goalUid: string) =>
  entryOf(contest.cmsContestRatings, goalUid);
export const selectAttemptedGoals = ({ contest }: ContestRootState) => contest.contestAttemptedGoals;
/**
 * Gives an empty string until setContestGoalUid has run, so callers can rely on a string but must
 * not take it for a goal.
 */
export const selectContestGoalUid = ({ contest }: ContestRootState) => contest.currentGoalUid ?? '';
export const selectContestLanguageData = ({ contest }: ContestRootState) => contest.quizLanguageData;
export const selectContestFeedback = ({ contest }: ContestRootState) => contest.contestFeedback;
