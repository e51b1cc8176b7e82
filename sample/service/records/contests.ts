/*
 * Derives what a viewer sees of contests: records, ratings, badges and texts. A contest is tied to
 * a live room through its quiz_uid, and the room's players and standings give the learner's
 * result. Ratings are not stored: ratingHistory replays the finished contests from FIRST_RATING,
 * and the flags, standings and rating record are all computed from that replay. Much of this
 * relies on contests being listed latest first.
 */
import { CLIPS } from '../classroom/lesson/clips';
import { DAY, iso } from '../world/clock';
import {
  BADGES,
  type Contest,
  contests,
  contestsOf,
  isBeingMarked,
  RATING_LEVELS,
  ratingChange,
  tookPart,
} from '../world/contests';
import type { Goal } from '../world/goals';
import { learners } from '../world/learners';
import type { LiveRoom } from '../world/live/LiveRoom';
import { liveServerOf } from '../world/live/rooms';
import { classmates, educatorsOf, type Person } from '../world/people';
import { choices } from '../world/random';
import { solutionRecords, standingOf } from './liveQuizzes';
import { personRecord } from './people';
import { solvedQuestionRecord } from './questions';
import { picture, type Viewer } from './viewer';

/**
 * The rating before the first counted contest; ratingHistory adds each change to it.
 */
export const FIRST_RATING = 800;

const image = ({ urls }: Viewer, name: string) => `${urls.imageServer}/contest/${name}.png`;

/** A contest's live quiz. */
export function roomOf({ world }: Viewer, contest: Contest) {
  // A contest without a room is treated as an error in the data, so callers can use the result
  // without checking it.
  const room = liveServerOf(world).find(contest.quiz_uid);
  if (!room) throw new Error(`The contest ${contest.uid} has no room`);
  return room;
}

const standingIn = (viewer: Viewer, contest: Contest) => standingOf(viewer, roomOf(viewer, contest));

/** Whoever joined without answering a question has not played. */
const hasPlayed = (viewer: Viewer, contest: Contest) =>
  Boolean(roomOf(viewer, contest).players.get(viewer.state.learner.uid)?.marks.size);

/** What a contest did to the learner's rating. */
export function changeOf(viewer: Viewer, contest: Contest): number | undefined {
  // Without a standing the result is undefined, which ratingHistory counts as no change.
  const standing = standingIn(viewer, contest);
  return standing && ratingChange(standing.rank, roomOf(viewer, contest).standings.length);
}

/** Latest first. */
export const endedContests = (viewer: Viewer, goal: Goal) =>
  contestsOf(goal).filter((contest) => contest.isPast || roomOf(viewer, contest).hasEnded);

/**
 * Takes the first match in the order of contestsOf, and gives undefined once every contest of the
 * goal is over.
 */
export const nextContest = (viewer: Viewer, goal: Goal) =>
  contestsOf(goal).find((contest) => !contest.isPast && !roomOf(viewer, contest).hasEnded);

/** The learner's rating after each contest, oldest first. */
export function ratingHistory(viewer: Viewer, goal: Goal) {
  let rating = FIRST_RATING;
  // The running total needs the oldest contest first, hence the reversal. filter has already made
  // a new array, so reverse doesn't disturb the shared list. Contests still being marked are left
  // out until their result counts. With changes of +40 and -15 the ratings are 840 and 825.
  return endedContests(viewer, goal)
    .filter((contest) => hasPlayed(viewer, contest) && !isBeingMarked(contest))
    .reverse()
    .map((contest) => {
      rating += changeOf(viewer, contest) ?? 0;
      return {
        contest,
        rating,
        time: contest.begins ? viewer.world.clock.at(contest.begins) : roomOf(viewer, contest).startsAt,
      };
    });
}

export function contestFlags(viewer: Viewer, goal: Goal) {
  // Based on the rating history, so a contest that is still being marked doesn't count as
  // attempted yet.
  const hasAttempted = ratingHistory(viewer, goal).length > 0;
  const hasEnrolled = contestsOf(goal).some(({ uid }) => viewer.state.enrolled.has(uid));
  return { is_first_contest: !hasAttempted && !hasEnrolled, has_attempted_contest: hasAttempted };
}

/**
 * One teacher may cover the subjects of several rounds; the Set lists such a person once.
 */
export const authorsOf = (viewer: Viewer, { rounds }: Contest) =>
  [...new Set(rounds.flatMap(([subject]) => educatorsOf(subject)))].map((person) =>
    personRecord(viewer, person),
  );

export function contestRecord(viewer: Viewer, contest: Contest) {
  const { startsAt, timing, questions } = roomOf(viewer, contest);
  // Sums the phases in milliseconds: three for each question and two for each round. The record
  // rounds up to whole minutes, so 1,230,000 ms, or 20.5 minutes, becomes 21.
  const length =
    questions.length * (timing.QUESTION + timing.ANSWER + timing.LEADERBOARD) +
    contest.rounds.length * (timing.INIT_TICKER + timing.ROUND_SUMMARY);
  // is_enrolled is true or undefined, never false, and JSON.stringify leaves out an undefined key.
  return {
    uid: contest.uid,
    name: contest.name,
    code: contest.code,
    starts_at: iso(startsAt),
    goal: { uid: contest.goal.uid, name: contest.goal.name },
    duration_for_join_cta: contest.joinWindow,
    enroll_credits: contest.credits,
    is_enrolled: viewer.state.enrolled.has(contest.uid) || undefined,
    quiz_details: {
      uid: contest.quiz_uid,
      duration: Math.ceil(length / 60_000),
      section: contest.rounds.length,
      questions: questions.length,
    },
    authors: authorsOf(viewer, contest),
  };
}

/** The easier badges are won first. */
const badgeCount = ({ uid }: Person, contest: Contest) =>
  contest.isPast ? choices(`badges ${uid} ${contest.uid}`).integer(0, BADGES.length) : 1;

export function badgesOf(viewer: Viewer, contest: Contest) {
  if (!hasPlayed(viewer, contest)) return [];
  // Badges are won from the front of BADGES, so a count of 2 means the entries 0 and 1. The index
  // also names the icon, which ties the order of BADGES to the image files.
  return BADGES.slice(0, badgeCount(viewer.state.learner, contest)).map((badge, index) => ({
    ...badge,
    icon: image(viewer, `badge-${index}`),
    count: index === 0 && viewer.state.hasHistory ? 3 : undefined,
  }));
}

/** Each badge that somebody has won, with how often and since when. */
export function badgesWon(viewer: Viewer, person: Person) {
  const learner = learners.find(({ uid }) => uid === person.uid);
  const [goalUid] = viewer.state.learner.goal_uids;
  // For a known learner the contests are those they took part in. For anybody else, past contests
  // of the viewer's first goal stand in.
  const taken = contests.filter((contest) =>
    learner ? tookPart(learner, contest) : contest.isPast && contest.goal.uid === goalUid,
  );
  return BADGES.flatMap((badge, index) => {
    const won = taken.filter((contest) => !isBeingMarked(contest) && badgeCount(person, contest) > index);
    // Reads the last match as the earliest win, which holds as long as contests run latest first.
    // A badge without a win, or whose earliest contest has no begin, drops out through the empty
    // array.
    const first = won.at(-1)?.begins;
    if (!first) return [];
    const unlock_date = iso(viewer.world.clock.at(first));
    return { ...badge, icon: image(viewer, `badge-${index}`), count: won.length, unlock_date };
  });
}

/**
 * The rating is looked up by object identity, so contest must be the very instance that contestsOf
 * returns. It is null for a contest not played or still being marked, while the rank depends only
 * on the standing.
 */
export function pastContestRecord(viewer: Viewer, contest: Contest) {
  return {
    ...contestRecord(viewer, contest),
    is_result_available: !isBeingMarked(contest),
    has_attempted: hasPlayed(viewer, contest),
    rating: ratingHistory(viewer, contest.goal).find((entry) => entry.contest === contest)?.rating ?? null,
    rank: standingIn(viewer, contest)?.rank ?? null,
    badges: badgesOf(viewer, contest),
  };
}

const contestIn = ({ plan }: LiveRoom) => contests.find(({ quiz_uid }) => quiz_uid === plan.uid);

/** Undefined for a room that isn't a contest's. */
export function badgesIn(viewer: Viewer, room: LiveRoom) {
  const contest = contestIn(room);
  return contest && badgesOf(viewer, contest);
}

/** A contest's questions can be saved, and every other one has a video solution. */
export const contestSolutionRecords = (viewer: Viewer, room: LiveRoom) =>
  solutionRecords(room).map((question, index) => ({
    ...question,
    is_saved: viewer.state.saved.has(question.uid),
    solution_with_language: undefined,
    solution:
      index % 2 === 1
        ? {
            videoLink: `https://player.kovani.example/solution?uid=${CLIPS[0]?.uid}`,
            videoThumbnailLink: picture(viewer, 'covers', room.plan.goal.uid),
          }
        : null,
  }));

/** A contest's question as the saved list holds it. */
export function savedContestQuestion({ world }: Viewer, uid: string) {
  // The first search finds the room and the second the question in it; an unknown uid gives
  // undefined.
  const room = liveServerOf(world).rooms.find(({ questions }) => questions.some((each) => each.uid === uid));
  const question = room?.questions.find((each) => each.uid === uid);
  return room && question && { entity_type: 3, goal: room.plan.goal, value: solvedQuestionRecord(question) };
}

/** Everybody with a rating in the goal, best first. */
export function ratingStandings(viewer: Viewer, goal: Goal) {
  const own = ratingHistory(viewer, goal).at(-1);
  // The learner joins the list only with a rated contest behind them. The sort is stable, so on
  // equal ratings classmates stay ahead of the learner, and tied people still get different ranks.
  return [
    ...classmates.map((person) => ({ person, rating: choices(goal.uid + person.uid).integer(600, 4600) })),
    ...(own ? [{ person: viewer.state.learner, rating: own.rating }] : []),
  ]
    .sort((one, other) => other.rating - one.rating)
    .map((standing, index) => ({ ...standing, rank: index + 1 }));
}

/** Without a period, the whole history. */
export function ratingRecord(viewer: Viewer, goal: Goal, days: number) {
  const history = ratingHistory(viewer, goal);
  const current = history.at(-1)?.rating ?? 0;
  // A period of 0 gives time 0, so no entry is older and the graph keeps the whole history.
  const since = (period: number) => (period > 0 ? viewer.world.clock.now() - period * DAY : 0);
  // Compares with the newest rating from before the period. With 840 from 40 days ago and 825 from
  // 10 days ago, the change over 30 days is -15. If nothing is older, the base is 0 and the change
  // equals the current rating.
  const change = (period: number) =>
    current - (history.findLast(({ time }) => time < since(period))?.rating ?? 0);
  // Without any history the current rating is 0, not FIRST_RATING. The 0 given to Math.max keeps
  // the highest from being -Infinity for an empty list.
  return {
    current_rating: current,
    highest_rating: Math.max(0, ...history.map(({ rating }) => rating)),
    last_30_days_change: change(30),
    rating_change: change(days),
    days,
    rank:
      ratingStandings(viewer, goal).find(({ person }) => person.uid === viewer.state.learner.uid)?.rank ??
      null,
    graph: history
      .filter(({ time }) => time >= since(days))
      .map(({ time, rating }) => ({ epoch: String(Math.floor(time / 1000)), rating })),
  };
}

/**
 * Images are numbered by position, so reordering RATING_LEVELS also changes which badge a level
 * shows. Locked levels share one image.
 */
export const ratingLevelsRecord = (viewer: Viewer) => ({
  levels: RATING_LEVELS.map(({ label, from, color }, index) => ({
    threshold_value: String(from),
    label,
    color,
    text_color: '#FFFFFF',
    badge_image: image(viewer, `level-${index}`),
    locked_badge_image: image(viewer, 'level-locked'),
  })),
  demo_block: {
    title: 'How ratings work',
    subtitle: 'Every contest moves you up or down',
    description:
      'Your rating rises when you finish ahead of learners rated like you, and falls when you finish behind them. Each 1000 points take you to a new level.',
  },
});

/**
 * Fixed texts apart from the goal's name in the banner; the viewer only supplies the image server.
 */
export function contestTextsRecord(viewer: Viewer, goal: Goal) {
  const highlight = (name: string, title: string, subtitle: string) => ({
    appImage: image(viewer, name),
    app_data: { title, subtitle },
  });
  const cup = image(viewer, 'cup_results');
  return {
    appHeader: {
      image: cup,
      title: 'Vantor',
      actionText: 'Learn more',
      info: [
        { icon: image(viewer, 'contest-det-format'), text: 'Live, in timed rounds' },
        { icon: image(viewer, 'stat-graph'), text: 'A rating that grows with you' },
        { icon: image(viewer, 'gift-new'), text: 'Scholarships for the top ten' },
      ],
    },
    appBanner: {
      title: 'Kovani Vantor',
      description: `Compete live with ${goal.name} learners across India`,
      actionText: 'Explore',
      image: cup,
      badgeImage: image(viewer, 'badge-0'),
    },
    landingBadge: highlight('cup_results', 'Kovani Vantor', 'Find out where you stand, every week'),
    highlights: [
      highlight(
        'highlight-live',
        'Compete live',
        'Everybody gets the same question in the same second. Faster right answers score more.',
      ),
      highlight(
        'highlight-rating',
        'Build your rating',
        'Climb from Rookie to Legend, and follow your progress contest by contest.',
      ),
    ],
    remainingHighlights: highlight(
      'highlight-rewards',
      'Win rewards',
      'Earn badges, and scholarships on your next subscription.',
    ),
  };
}
