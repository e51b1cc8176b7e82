import * as at from '@kovani/app/services/endpoints/contests';
import { courseEnrolmentPath } from '@kovani/app/services/endpoints/zelra';
import * as records from '../records/contests';
import { liveQuizLanguages, userAnswerRecords } from '../records/liveQuizzes';
import { personRecord } from '../records/people';
import { type Contest, contests } from '../world/contests';
import { goals } from '../world/goals';
import { discountCodes } from '../world/plans';
import { type Ask, type Endpoint, found, get, page, post, Refusal } from './endpoint';
import { feedbackForm } from './feedbackForms';
import { goalIn } from './goals';

function contestIn(ask: Ask): Contest {
  const wanted = ask.value('contest');
  return found(
    contests.find(({ uid, quiz_uid }) => wanted === uid || wanted === quiz_uid),
    wanted,
  );
}

function upcoming(ask: Ask) {
  const contest = records.nextContest(ask, goalIn(ask));
  return contest ? records.contestRecord(ask, contest) : { message: 'No contest is planned' };
}

/** Charges every request, as a careless server would, so that a double enrolment shows in the balance. */
function enrol({ state, world }: Ask<unknown>, contest: Contest, inviteCode?: string | null) {
  const hasPlan = state.learner.subscriptions.some(
    ({ goal_uid, expires }) => goal_uid === contest.goal.uid && world.clock.at(expires) > world.clock.now(),
  );
  if (inviteCode) {
    if (!Object.hasOwn(discountCodes, inviteCode)) throw new Refusal(400, 'This invite code is not valid');
    state.unlockedWith ??= inviteCode;
  } else if (!hasPlan) {
    if (state.credits < contest.credits) throw new Refusal(400, 'You do not have enough credits');
    state.credits -= contest.credits;
  }
  state.enrolled.add(contest.uid);
  return { success: true };
}

function details(ask: Ask) {
  const contest = contestIn(ask);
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
    { type: 'educators', main_header: 'Educators', values: records.authorsOf(ask, contest) },
  ];
}

export const contestEndpoints: readonly Endpoint[] = [
  get(at.upcomingContestPath(':goal'), upcoming),
  get(at.upcomingContestCardPath(':goal', ':class?'), upcoming),
  get(at.contestInfoPath(':goal', ':contest'), (ask) => {
    const contest = contestIn(ask);
    found(contest.goal === goalIn(ask) || undefined, contest.uid);
    const { uid, code, name, starts_at, quiz_details } = records.contestRecord(ask, contest);
    return {
      uid,
      name,
      contest_details: { uid, code, start_time: Date.parse(starts_at), duration: quiz_details.duration },
    };
  }),
  get(at.contestDetailsPath(':contest'), details),
  // Contests share this path with courses.
  ...contests
    .filter(({ isPast }) => !isPast)
    .map((contest) =>
      post(courseEnrolmentPath(contest.uid), { enroll: 'flag', invite_code: 'text?' }, (ask) =>
        enrol(ask, contest, ask.body.invite_code),
      ),
    ),
  get(at.pastContestsPath(':goal'), (ask) =>
    page(ask, records.endedContests(ask, goalIn(ask)), (contest) => records.pastContestRecord(ask, contest)),
  ),
  get(at.contestRatingPath(':goal'), (ask) =>
    records.ratingRecord(ask, goalIn(ask), Number(ask.query('time_period'))),
  ),
  get(at.contestLeaderboardPath(':goal'), (ask) =>
    page(ask, records.ratingStandings(ask, goalIn(ask)), ({ person, rating, rank }) => ({
      rating,
      rank,
      user: personRecord(ask, person),
    })),
  ),
  get(at.contestGoalsPath(), (ask) =>
    goals
      .filter((goal) => records.ratingHistory(ask, goal).length > 0)
      .map(({ uid, name }) => ({ uid, name })),
  ),
  get(at.contestSolutionsPath(':contest'), (ask) => {
    const room = records.roomOf(ask, contestIn(ask));
    const player = room.players.get(ask.state.learner.uid);
    return {
      questions_data: records.contestSolutionRecords(ask, room),
      user_attempted_solutions_data: userAnswerRecords(room, player),
      user_language: player?.language ?? null,
      available_languages: liveQuizLanguages(ask),
    };
  }),
  get(at.contestFeedbackPath(), (ask) => feedbackForm(ask, 'FBCONTEST')),
  get(at.contestSolutionFeedbackPath(), (ask) => feedbackForm(ask, 'FBVIDEO')),
];

/** On the live-quiz server. The rating is the one that holds once the contest has ended. */
export const badgesAndRating = get(at.badgesAndRatingPath(':contest'), (ask) => {
  const contest = contestIn(ask);
  const change = records.changeOf(ask, contest);
  // Whoever has answered nothing gets nothing.
  if (change === undefined) return {};
  const history = records.ratingHistory(ask, contest.goal);
  const rating =
    history.find((entry) => entry.contest === contest)?.rating ??
    (history.at(-1)?.rating ?? records.FIRST_RATING) + change;
  return { rating: { rating, change }, badges: records.badgesOf(ask, contest) };
});

export const contestContentEndpoints: readonly Endpoint[] = [
  get(at.contestTextsPath(':goal'), (ask) => records.contestTextsRecord(ask, goalIn(ask))),
  get(at.ratingLevelsPath(':goal'), records.ratingLevelsRecord),
];
