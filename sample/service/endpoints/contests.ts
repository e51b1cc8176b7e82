import * as api from '@kovani/app/services/endpoints/contests';
import { courseEnrolmentPath } from '@kovani/app/services/endpoints/zelra';
import * as records from '../records/contests';
import { liveQuizLanguages, userAnswerRecords } from '../records/liveQuizzes';
import { personRecord } from '../records/people';
import { type Contest, contests } from '../world/contests';
import { goals } from '../world/goals';
import { changeCredits } from '../world/learnerState';
import { discountCodes } from '../world/plans';
import { type ApiRequest, type Endpoint, found, get, page, post, Refusal } from './endpoint';
import { feedbackForm } from './feedbackForms';
import { goalIn } from './goals';

function contestIn(request: ApiRequest): Contest {
  const wanted = request.value('contest');
  return found(
    contests.find(({ uid, quiz_uid }) => wanted === uid || wanted === quiz_uid),
    wanted,
  );
}

function upcoming(request: ApiRequest) {
  const contest = records.nextContest(request, goalIn(request));
  return contest ? records.contestRecord(request, contest) : { message: 'No contest is planned' };
}

/** Charges every request, as a careless server would, so that a double enrolment shows in the balance. */
function enrol({ state, world }: ApiRequest<unknown>, contest: Contest, inviteCode?: string | null) {
  const hasPlan = state.learner.subscriptions.some(
    ({ goal_uid, expires }) => goal_uid === contest.goal.uid && world.clock.at(expires) > world.clock.now(),
  );
  if (inviteCode) {
    if (!Object.hasOwn(discountCodes, inviteCode)) throw new Refusal(400, 'This invite code is not valid');
    state.unlockedWith ??= inviteCode;
  } else if (!hasPlan) {
    if (state.credits < contest.credits) throw new Refusal(400, 'You do not have enough credits');
    changeCredits(state, { amount: -contest.credits, title: 'Used for a contest', time: world.clock.now() });
  }
  state.enrolled.add(contest.uid);
  return { success: true };
}

function details(request: ApiRequest) {
  const contest = contestIn(request);
  const items = (...pairs: readonly (readonly [string, string])[]) =>
    pairs.map(([header, content]) => ({ header, content }));
  return [
    {
      type: 'rewards',
      main_header: 'Rewards',
      values: items(
        ['Ranks 1 to 3', 'A full scholarship on a one-year subscription'],
        ['Ranks 4 to 10', '500 credits'],
      ),
    },
    { type: 'sponsors', main_header: 'Sponsors' },
    {
      type: 'format',
      main_header: 'Format',
      values: items([
        'Scoring',
        'A right answer earns 60 to 120 points, the faster the more. A wrong one costs 24.',
      ]),
    },
    {
      type: 'syllabus',
      main_header: 'Syllabus',
      values: contest.rounds.map(([subject], index) => ({
        header: `Round ${index + 1}: ${subject}`,
        content: 'All chapters of classes 11 and 12',
      })),
    },
    { type: 'educators', main_header: 'Educators', values: records.authorsOf(request, contest) },
  ];
}

export const contestEndpoints: readonly Endpoint[] = [
  get(api.upcomingContestPath(':goal'), upcoming),
  get(api.upcomingContestCardPath(':goal', ':class?'), upcoming),
  get(api.contestInfoPath(':goal', ':contest'), (request) => {
    const contest = contestIn(request);
    found(contest.goal === goalIn(request) || undefined, contest.uid);
    const { uid, code, name, starts_at, quiz_details } = records.contestRecord(request, contest);
    return {
      uid,
      name,
      contest_details: { uid, code, start_time: Date.parse(starts_at), duration: quiz_details.duration },
    };
  }),
  get(api.contestDetailsPath(':contest'), details),
  // Contests share this path with courses.
  ...contests
    .filter(({ isPast }) => !isPast)
    .map((contest) =>
      post(courseEnrolmentPath(contest.uid), { enroll: 'flag', invite_code: 'text?' }, (request) =>
        enrol(request, contest, request.body.invite_code),
      ),
    ),
  get(api.pastContestsPath(':goal'), (request) =>
    page(request, records.endedContests(request, goalIn(request)), (contest) =>
      records.pastContestRecord(request, contest),
    ),
  ),
  get(api.contestRatingPath(':goal'), (request) =>
    records.ratingRecord(request, goalIn(request), Number(request.query('time_period'))),
  ),
  get(api.contestLeaderboardPath(':goal'), (request) =>
    page(request, records.ratingStandings(request, goalIn(request)), ({ person, rating, rank }) => ({
      rating,
      rank,
      user: personRecord(request, person),
    })),
  ),
  get(api.contestGoalsPath(), (request) =>
    goals
      .filter((goal) => records.ratingHistory(request, goal).length > 0)
      .map(({ uid, name }) => ({ uid, name })),
  ),
  get(api.contestSolutionsPath(':contest'), (request) => {
    const room = records.roomOf(request, contestIn(request));
    const player = room.players.get(request.state.learner.uid);
    return {
      questions_data: records.contestSolutionRecords(request, room),
      user_attempted_solutions_data: userAnswerRecords(room, player),
      user_language: player?.language ?? null,
      available_languages: liveQuizLanguages(request),
    };
  }),
  get(api.contestFeedbackPath(), (request) => feedbackForm(request, 'FBCONTEST')),
  get(api.contestSolutionFeedbackPath(), (request) => feedbackForm(request, 'FBVIDEO')),
];

/** On the live-quiz server. The rating is the one that holds once the contest has ended. */
export const badgesAndRating = get(api.badgesAndRatingPath(':contest'), (request) => {
  const contest = contestIn(request);
  const change = records.changeOf(request, contest);
  // Whoever has answered nothing gets nothing.
  if (change === undefined) return {};
  const history = records.ratingHistory(request, contest.goal);
  const rating =
    history.find((entry) => entry.contest === contest)?.rating ??
    (history.at(-1)?.rating ?? records.FIRST_RATING) + change;
  return { rating: { rating, change }, badges: records.badgesOf(request, contest) };
});

export const contestContentEndpoints: readonly Endpoint[] = [
  get(api.contestTextsPath(':goal'), (request) => records.contestTextsRecord(request, goalIn(request))),
  get(api.ratingLevelsPath(':goal'), records.ratingLevelsRecord),
];
