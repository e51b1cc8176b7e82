/*
 * Holds the contest state and the rules by which requests and local actions change it. Results are
 * filed through put in maps by goal, contest or quiz, and the selectors read them back with the
 * same keys. Where a load has a flag of its own, the flag goes up on request and comes down on
 * both success and failure. In an enrolment, a local action sets the flags of the held contest,
 * the handler of loadUpcoming merges them into later responses, and a failed attempt that may have
 * succeeded after all is remembered by contest.
 */
import type {
  BadgesAndRating,
  ContestDetailBlock,
  ContestRating,
  ContestTexts,
  UpcomingContest,
} from '@kovani/app/models/contest/contest';
import type { RatingLevels } from '@kovani/app/models/contest/contestLevels';
import type { ContestResults } from '@kovani/app/models/contest/results';
import type { ContestSolutions } from '@kovani/app/models/contest/solutions';
import type { TestLanguage } from '@kovani/app/utils/pickLanguage';
import { mayHaveHappened } from '../../confirmedWrite';
import { defineAction } from '../../defineRequest';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';
import type { FeedbackForm } from '../zelra/feedback';
import * as requests from './requests';

interface LanguageData {
  readonly availableLanguages: readonly TestLanguage[];
  readonly selectedLanguage?: number;
}

interface EnrollState extends requests.ForGoal {
  readonly contestUid: string;
  readonly isEnrolled: boolean;
  readonly isEnrolling: boolean;
}

/** A period of the rating history, in days. */
export interface RatingPeriod {
  readonly label: string;
  readonly value: number;
}

/**
 * Both flags are replaced at once, so whoever reports the end of an enrolment must state
 * isEnrolled again as well.
 */
export const updateLocalUpcomingContestEnrollState = defineAction<EnrollState>(
  'contest/UPDATE_LOCAL_UPCOMING_CONTEST_ENROLL_STATE',
);
export const setSelectedRatingGraphDateRangeOption = defineAction<
  requests.ForGoal & { readonly option: RatingPeriod }
>('contest/SET_SELECTED_RATING_GRAPH_DATE_RANGE');
/**
 * No request handler in the reducer touches this flag, so the code that sets it to true must also
 * set it to false, even when its load fails.
 */
export const setLoading = defineAction<boolean>('contest/SET_LOADING');
/**
 * The quizUid becomes the key and isn't stored with the languages. A later dispatch for the same
 * quiz replaces its entry whole, so a selectedLanguage that is left out is gone.
 */
export const setLanguageData = defineAction<LanguageData & { readonly quizUid: string }>(
  'contest/SET_LANGUAGE_DATA',
);
export const setContestGoalUid = defineAction<string>('contest/SET_CONTEST_GOAL_UID');
/**
 * The handler passes undefined to put and not null, since null would claim that the goal has no
 * next contest.
 */
export const resetUpcomingContest = defineAction<string>('contest/RESET_UPCOMING_CONTEST');

/**
 * The fields that put may write. Each must be a map by string, so a single flag such as loading
 * belongs in ContestState instead.
 */
interface ContestMaps {
  /** By goal; null if it has no next contest. */
  readonly upcoming: ByKey<UpcomingContest | null>;
  /**
   * By goal like upcoming, so the load of one goal doesn't show as that of another.
   */
  readonly upcomingLoading: ByKey<boolean>;
  /** By contest. */
  readonly details: ByKey<readonly ContestDetailBlock[]>;
  readonly detailsLoading: ByKey<boolean>;
  /** By live quiz. */
  readonly badgesAndRating: ByKey<BadgesAndRating>;
  /** By goal and period. */
  readonly myRating: ByKey<ContestRating>;
  /** By the goal for which the rating page was opened. */
  readonly selectedRatingGraphDateRangeOption: ByKey<RatingPeriod>;
  /**
   * This map and the next are by goal.
   */
  readonly cmsContestDetails: ByKey<ContestTexts>;
  readonly cmsContestRatings: ByKey<RatingLevels>;
  /** By contest. */
  readonly contestEndedSolution: ByKey<ContestSolutions>;
  /** Both by live quiz. */
  readonly pastContestSummary: ByKey<ContestResults>;
  readonly quizLanguageData: ByKey<LanguageData>;
}

interface ContestState extends ContestMaps {
  /** The page of results or solutions in front is loading. */
  readonly loading: boolean;
  readonly contestAttemptedGoals: readonly { readonly uid: string; readonly name: string }[];
  readonly contestFeedback?: FeedbackForm;
  readonly contestFeedBackLoading: boolean;
  readonly contestSolutionFeedBack?: FeedbackForm;
  readonly contestSolutionFeedBackLoading: boolean;
  /** Why the latest enrolment failed. */
  readonly contestEnrollError?: string;
  /** The contest whose enrolment may have succeeded and cost credits, though no response arrived. */
  readonly uncertainEnrolment?: string;
  /** The goal whose contests the learner is looking at or playing. */
  readonly currentGoalUid?: string;
}

type State = ContestState;

/**
 * Goal g1 over 30 days is held as g1_30, so its periods don't overwrite each other. The success
 * handler and selectMyRating share this function and must go on doing so.
 */
const ratingKey = (goalUid: string, timePeriod: number) => `${goalUid}_${timePeriod}`;

/** Sets one entry of one of the maps. */
function put<Field extends keyof ContestMaps>(
  state: State,
  field: Field,
  key: string,
  value: ContestMaps[Field][string],
): State {
  // Read as a map of unknown because the compiler can't follow which map a generic Field picks.
  // The signature has already tied value to field: for 'upcomingLoading' it accepts a boolean but
  // not a contest.
  const map: ByKey<unknown> = state[field];
  return { ...state, [field]: withEntry(map, key, value) };
}

/**
 * The maps start empty and the flags false. The optional fields are left out, so a form or an
 * error is undefined until one arrives.
 */
export const contestReducer = reducerOf<State>(
  {
    upcoming: {},
    upcomingLoading: {},
    details: {},
    detailsLoading: {},
    badgesAndRating: {},
    myRating: {},
    selectedRatingGraphDateRangeOption: {},
    cmsContestDetails: {},
    cmsContestRatings: {},
    contestEndedSolution: {},
    pastContestSummary: {},
    quizLanguageData: {},
    loading: false,
    contestAttemptedGoals: [],
    contestFeedBackLoading: false,
    contestSolutionFeedBackLoading: false,
  },
  {
    ...requests.loadUpcoming.on({
      // Only the flag changes, so the contest already held can still be shown during the load.
      request: (state, { goalUid }) => put(state, 'upcomingLoading', goalUid, true),
      success(state, { goalUid }, contest) {
        const held = entryOf(state.upcoming, goalUid);
        // The server may have responded before an enrolment that has been sent or accepted since.
        const isSame = contest && held?.uid === contest.uid;
        // For the same contest the response wins except in two fields. An enrolment known to
        // either side counts: held true and received false gives true. Whether a request is on its
        // way is known only to the phone, so is_enrolling keeps its held value; taking it from the
        // response could offer a second enrolment. Another contest, or null, is stored as it came.
        const current = isSame
          ? {
              ...contest,
              is_enrolled: contest.is_enrolled || held.is_enrolled,
              is_enrolling: held.is_enrolling,
            }
          : contest;
        // The inner put lowers the flag and the outer one stores the contest in that result. They
        // must be chained, since put returns a copy and leaves state as it was.
        return put(put(state, 'upcomingLoading', goalUid, false), 'upcoming', goalUid, current);
      },
      // The old contest stays. Without this handler the goal would count as loading until another
      // load succeeded.
      failure: (state, { goalUid }) => put(state, 'upcomingLoading', goalUid, false),
    }),
    ...resetUpcomingContest.on((state, goalUid) => put(state, 'upcoming', goalUid, undefined)),
    ...updateLocalUpcomingContestEnrollState.on((state, { goalUid, contestUid, isEnrolled, isEnrolling }) => {
      const held = entryOf(state.upcoming, goalUid);
      // The report can come after the goal has moved on: with c2 held, flags for c1 change
      // nothing. A null or missing entry is left alone too, instead of becoming an object with
      // nothing but flags.
      if (held?.uid !== contestUid) return state;
      return put(state, 'upcoming', goalUid, { ...held, is_enrolled: isEnrolled, is_enrolling: isEnrolling });
    }),
    ...requests.enrollContest.on({
      // Clears both traces of the last attempt, whichever contest it was for. Success therefore
      // needs no handler to remove them; the enrolled flag itself comes from the local action or a
      // later load.
      request: (state) => ({ ...state, contestEnrollError: undefined, uncertainEnrolment: undefined }),
      // The message is kept for every failure, but the contest's uid only if mayHaveHappened says
      // that the enrolment could have gone through; otherwise the field is undefined.
      failure: (state, { contestId }, failure) => ({
        ...state,
        contestEnrollError: failure.message,
        uncertainEnrolment: mayHaveHappened(failure) ? contestId : undefined,
      }),
    }),
    ...requests.fetchContestDetails.on({
      // From here on the uid has an entry, first true and then false, which lets
      // selectAreDetailsLoading tell a finished load from one that was never requested.
      request: (state, uid) => put(state, 'detailsLoading', uid, true),
      success: (state, uid, blocks) => put(put(state, 'detailsLoading', uid, false), 'details', uid, blocks),
      // No details are stored, so a flag of false without details means that the load failed.
      failure: (state, uid) => put(state, 'detailsLoading', uid, false),
    }),
    ...requests.fetchBadgesAndRating.on({
      success: (state, uid, earned) => put(state, 'badgesAndRating', uid, earned),
    }),
    ...requests.fetchMyContestRating.on({
      success: (state, { goalUid, timePeriod }, rating) =>
        put(state, 'myRating', ratingKey(goalUid, timePeriod), rating),
    }),
    ...setSelectedRatingGraphDateRangeOption.on((state, { goalUid, option }) =>
      put(state, 'selectedRatingGraphDateRangeOption', goalUid, option),
    ),
    ...requests.fetchCmsContestDetails.on({
      success: (state, { goalUid }, texts) => put(state, 'cmsContestDetails', goalUid, texts),
    }),
    ...requests.fetchCmsContestRatings.on({
      success: (state, { goalUid }, levels) => put(state, 'cmsContestRatings', goalUid, levels),
    }),
    ...requests.fetchContestAttemptedGoals.on({
      success: (state, _params, contestAttemptedGoals) => ({ ...state, contestAttemptedGoals }),
    }),
    ...requests.fetchPastContestSummary.on({
      success: (state, quizUid, results) => put(state, 'pastContestSummary', quizUid, results),
    }),
    ...requests.fetchContestEndedSolution.on({
      success: (state, uid, solutions) => put(state, 'contestEndedSolution', uid, solutions),
    }),
    ...requests.fetchContestFeedback.on({
      request: (state) => ({ ...state, contestFeedBackLoading: true }),
      success: (state, _params, contestFeedback) => ({
        ...state,
        contestFeedback,
        contestFeedBackLoading: false,
      }),
      // Only the flag comes down; a form from an earlier load stays usable.
      failure: (state) => ({ ...state, contestFeedBackLoading: false }),
    }),
    ...requests.fetchContestSolutionFeedback.on({
      // This form has its own flag and field, so loading it doesn't disturb the form about the
      // whole contest.
      request: (state) => ({ ...state, contestSolutionFeedBackLoading: true }),
      success: (state, _params, contestSolutionFeedBack) => ({
        ...state,
        contestSolutionFeedBack,
        contestSolutionFeedBackLoading: false,
      }),
      failure: (state) => ({ ...state, contestSolutionFeedBackLoading: false }),
    }),
    ...setLoading.on((state, loading) => ({ ...state, loading })),
    ...setLanguageData.on((state, { quizUid, ...languages }) =>
      put(state, 'quizLanguageData', quizUid, languages),
    ),
    ...setContestGoalUid.on((state, currentGoalUid) => ({ ...state, currentGoalUid })),
  },
);

export interface ContestRootState {
  readonly contest: State;
}

type Root = ContestRootState;

/**
 * Null means that the goal has no next contest, undefined that none is held, for example after a
 * reset.
 */
export const selectUpcomingContest = ({ contest }: Root, goalUid: string) =>
  entryOf(contest.upcoming, goalUid);
/**
 * The comparison turns the missing entry of a goal that was never requested into false, so callers
 * can't tell that case from a finished load.
 */
export const selectIsUpcomingContestLoading = ({ contest }: Root, goalUid: string) =>
  entryOf(contest.upcomingLoading, goalUid) === true;
export const selectContestDetails = ({ contest }: Root, uid: string) => entryOf(contest.details, uid);
/** Undefined until they have been requested. */
export const selectAreDetailsLoading = ({ contest }: Root, uid: string) =>
  entryOf(contest.detailsLoading, uid);
export const selectBadgesAndRating = ({ contest }: Root, quizUid: string) =>
  entryOf(contest.badgesAndRating, quizUid);
/**
 * Looks up the default period unless told otherwise: a rating fetched for 90 days needs 90 here as
 * well.
 */
export const selectMyRating = (
  { contest }: Root,
  goalUid: string,
  timePeriod = requests.DEFAULT_TIME_PERIOD_RATING,
) => entryOf(contest.myRating, ratingKey(goalUid, timePeriod));
export const selectRatingPeriod = ({ contest }: Root, goalUid: string) =>
  entryOf(contest.selectedRatingGraphDateRangeOption, goalUid);
export const selectContestTexts = ({ contest }: Root, goalUid: string) =>
  entryOf(contest.cmsContestDetails, goalUid);
export const selectRatingLevels = ({ contest }: Root, goalUid: string) =>
  entryOf(contest.cmsContestRatings, goalUid);
export const selectPastContestSummary = ({ contest }: Root, quizUid: string) =>
  entryOf(contest.pastContestSummary, quizUid);
export const selectContestEndedSolution = ({ contest }: Root, uid: string) =>
  entryOf(contest.contestEndedSolution, uid);
/**
 * True for one contest at most: after a doubtful attempt at c1 it is true for c1 and false for c2,
 * until the next attempt at any contest begins.
 */
export const selectIsEnrolmentUncertain = ({ contest }: Root, contestUid: string) =>
  contest.uncertainEnrolment === contestUid;
export const selectIsContestPageLoading = ({ contest }: Root) => contest.loading;
export const selectAttemptedGoals = ({ contest }: Root) => contest.contestAttemptedGoals;
/**
 * An empty string means that no goal has been set yet.
 */
export const selectContestGoalUid = ({ contest }: Root) => contest.currentGoalUid ?? '';
export const selectContestLanguageData = ({ contest }: Root, quizUid: string) =>
  entryOf(contest.quizLanguageData, quizUid);
export const selectContestFeedback = ({ contest }: Root) => contest.contestFeedback;
export const selectSolutionFeedback = ({ contest }: Root) => contest.contestSolutionFeedBack;
export const selectIsSolutionFeedbackLoading = ({ contest }: Root) => contest.contestSolutionFeedBackLoading;
