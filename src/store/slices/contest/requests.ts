/*
 * Defines the requests of the contest screens: each names its address and how its response is read
 * and, where needed, a body or a server. The loads only fetch and read; storing is left to the
 * reducer that handles their actions. Enrolling has more rules, as it can cost credits: before
 * sending, it checks whether the learner is already enrolled, with the same addresses and reader
 * that loadUpcoming uses.
 */
import {
  readBadgesAndRating,
  readContestDetails,
  readContestRating,
  readContestTexts,
  readUpcomingContest,
} from '@kovani/app/models/contest/contest';
import { readRatingLevels } from '@kovani/app/models/contest/contestLevels';
import { readPastResults } from '@kovani/app/models/contest/results';
import { readEndedSolutions } from '@kovani/app/models/contest/solutions';
import * as api from '@kovani/app/services/endpoints/contests';
import { endedQuizPath } from '@kovani/app/services/endpoints/quizHosting';
import { freshProfilePath } from '@kovani/app/services/endpoints/user';
import { courseEnrolmentPath } from '@kovani/app/services/endpoints/zelra';
import { API_CMS_SERVER, API_NODE_SERVER } from '@kovani/app/services/servers';
import { readOptionalNumber, readRecord, readText } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineRequest } from '../../defineRequest';
import { requireRows } from '../../sliceTools';
import { readFeedbackForm } from '../zelra/feedback';

/** In days. */
export const DEFAULT_TIME_PERIOD_RATING = 30;

export interface ForGoal {
  readonly goalUid: string;
}

export const loadUpcoming = defineRequest('contest/FETCH_UPCOMING_CONTEST', {
  // The presence of classUid picks the address: { goalUid: 'g1' } requests the goal's next
  // contest, and adding classUid 'k1' requests the card for that class.
  url: ({ goalUid, classUid }: ForGoal & { readonly classUid?: string }) =>
    classUid === undefined
      ? api.upcomingContestPath(goalUid)
      : api.upcomingContestCardPath(goalUid, classUid),
  read: (response, { goalUid }) => readUpcomingContest(response, goalUid),
  // Leaves classUid out, because both kinds of request fill the same entry of the goal; two keys
  // would let an older response of one kind replace a newer one of the other.
  latest: ({ goalUid }) => goalUid,
});

export const fetchUpcomingContest = (goalUid: string) => loadUpcoming({ goalUid });

/** The contest after the one just played; it takes the place of the goal's upcoming contest. */
export const fetchUpcomingContestSummary = (goalUid: string, classUid: string) =>
  loadUpcoming({ goalUid, classUid });

export const fetchContestInfo = defineRequest('contest/FETCH_CONTESR_INFO', {
  url: ({ goalUid, contestUid }: ForGoal & { readonly contestUid: string }) =>
    api.contestInfoPath(goalUid, contestUid),
  read(response) {
    // The name comes from the outer record, the rest from contest_details. Only the three text
    // fields go through a reader; the start time and duration are handed on as received.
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
  url: api.contestDetailsPath,
  read: readContestDetails,
});

interface ContestEnrolment extends ForGoal {
  readonly contestId: string;
  readonly inviteCode?: string;
  /** The class whose contests the learner has chosen to see. */
  readonly classUid?: string;
}

export const enrollContest = defineRequest('contest/ENROLL_CONTEST', {
  url: ({ contestId }: ContestEnrolment) => courseEnrolmentPath(contestId),
  // Spreading an absent or empty code adds nothing, so invite_code is sent only when there is one.
  body: ({ inviteCode }) => ({ enroll: true, ...(inviteCode && { invite_code: inviteCode }) }),
  isOneTime: true,
  // The learner may have enrolled on another phone, and must not pay twice.
  confirmsFirst: true,
  // Tells three cases apart: an object if the contest is found and the learner is enrolled,
  // undefined if it is found without an enrolment, and an error if neither address offers it.
  async confirm(get, { goalUid, contestId, classUid = '' }) {
    // The second address is asked only if this one gives another contest or none. If c2 is being
    // enrolled in and the goal's next contest is c1, the class's card is fetched, and the check
    // goes on with c2 if the card shows it.
    let contest = readUpcomingContest(await get(api.upcomingContestPath(goalUid)));
    // The results of a contest offer the next one of the learner's class.
    if (contest?.uid !== contestId)
      contest = readUpcomingContest(await get(api.upcomingContestCardPath(goalUid, classUid)));
    // Returning undefined here would look the same as a clear no, although nothing is known about
    // the enrolment, and the learner might pay again.
    if (contest?.uid !== contestId) throw new Error('Another contest is next');
    // The profile on the phone can be from before or after the payment.
    return contest.is_enrolled
      ? { creditsLeft: readRecord(await get(freshProfilePath())).credits }
      : undefined;
  },
  // Gives the result the same field as confirm does, so creditsLeft has one name whether the
  // enrolment was just made or found. The response may leave the number out.
  read: (response) => ({ creditsLeft: readOptionalNumber(optional(readRecord(response)).creditsLeft) }),
});

/** Takes the uid of the contest's live quiz. */
export const fetchBadgesAndRating = defineRequest('contest/FETCH_BADGE_RATING', {
  url: api.badgesAndRatingPath,
  server: API_NODE_SERVER,
  read: readBadgesAndRating,
  quiet: true,
});

export const fetchMyContestRating = defineRequest('contest/FETCH_MY_CONTEST_RATING', {
  // The reducer files the rating by these two values together, so another period is another entry
  // and not an update.
  url: ({ goalUid, timePeriod }: ForGoal & { readonly timePeriod: number }) =>
    api.contestRatingPath(goalUid, timePeriod),
  read: readContestRating,
  quiet: true,
});

export const fetchCmsContestDetails = defineRequest('contest/FETCH_CMS_CONTEST_DETAILS', {
  url: ({ goalUid }: ForGoal) => API_CMS_SERVER + api.contestTextsPath(goalUid),
  read: readContestTexts,
  quiet: true,
});

export const fetchCmsContestRatings = defineRequest('contest/FETCH_CMS_CONTEST_RATINGS', {
  url: ({ goalUid }: ForGoal) => API_CMS_SERVER + api.ratingLevelsPath(goalUid),
  read: readRatingLevels,
  quiet: true,
});

/** The goals in which the learner has a rating. */
export const fetchContestAttemptedGoals = defineRequest('contest/FETCH_CONTEST_ATTEMPTED_GOALS', {
  url: () => api.contestGoalsPath(),
  // Reduces the rows to uid and name, both read as text, so nothing else from the response reaches
  // the state.
  read: (response) =>
    requireRows(response).map(({ uid, name }) => ({ uid: readText(uid), name: readText(name) })),
  quiet: true,
});

/** Takes the uid of the contest's live quiz. */
export const fetchPastContestSummary = defineRequest('contest/FETCH_PAST_CONTEST_SUMMARY_DATA', {
  url: endedQuizPath,
  read: readPastResults,
});

export const fetchContestEndedSolution = defineRequest('contest/FETCH_ENDED_QUESTION_SOLUTION', {
  url: api.contestSolutionsPath,
  read: readEndedSolutions,
});

/** The form about a whole contest. */
export const fetchContestFeedback = defineRequest('contest/FETCH_CONTEST_FEEDBACK', {
  failureType: 'contest/FETCH_CONTEST_FEEDBACK_FAILURE',
  url: () => api.contestFeedbackPath(),
  read: readFeedbackForm,
});

/** The form about a video solution. */
export const fetchContestSolutionFeedback = defineRequest('contest/FETCH_CONTEST_SOLUTION_FEEDBACK', {
  // The address differs from that of the form about the whole contest, but the reader is the same,
  // so both forms have one shape.
  url: () => api.contestSolutionFeedbackPath(),
  read: readFeedbackForm,
});
