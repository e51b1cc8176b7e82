import type { Moment } from './clock';
import { type Goal, goals } from './goals';
import type { Learner } from './learners';

/** A rated live quiz in rounds, which many learners of a goal take at the same time. */
export interface Contest {
  readonly uid: string;
  readonly quiz_uid: string;
  readonly code: string;
  readonly name: string;
  readonly goal: Goal;
  /** Without it, the contest begins a minute after somebody first asks for it. */
  readonly begins?: Moment;
  readonly isPast: boolean;
  /** Seconds before the start from which it can be joined. */
  readonly joinWindow: number;
  readonly credits: number;
  /** Each round's subject and number of questions. */
  readonly rounds: readonly (readonly [subject: 'Physics' | 'Chemistry', questions: number])[];
  /** How many other learners take part. */
  readonly crowd: number;
}

const PAST_NAMES = [
  'Thermodynamics Throwdown',
  'All India Mega Vantor: Full Syllabus Revision for the Last 100 Days',
  'रविवार महामुकाबला: भौतिकी और रसायन',
  'Mole Concept Marathon',
  'Optics Open',
  'Periodic Table Playoffs',
  'Kinematics Cup',
  'Electrostatics Sprint',
  'Chemical Bonding Blitz',
  'Laws of Motion League',
  'Organic Basics Bout',
  'Season Opener',
];

function contestsIn(goal: Goal, place: number): Contest[] {
  const named = (number: number, name: string) => ({
    uid: `CON${goal.uid}${number}`,
    quiz_uid: `LQZ${goal.uid}${number}`,
    code: `VAN${place + 1}${22 + number}`,
    name,
    goal,
    isPast: false,
    joinWindow: 300,
    credits: 50,
    rounds: [
      ['Physics', 4],
      ['Chemistry', 3],
    ] as const,
    crowd: 40 + (number % 8),
  });
  return [
    {
      ...named(1, 'Rapid Fire Showdown'),
      joinWindow: 30,
      rounds: [
        ['Physics', 1],
        ['Chemistry', 1],
      ],
    },
    { ...named(2, 'Weekend Warriors: Mechanics and Bonding'), begins: { day: 2, hour: 19 }, credits: 0 },
    ...PAST_NAMES.map((name, index) => ({
      ...named(index + 3, name),
      begins: { day: -1 - 3 * index - Math.floor(index ** 2 / 2), hour: 19.5 },
      isPast: true,
    })),
  ];
}

/** For each goal: the next two contests, then the past ones, latest first. */
export const contests: readonly Contest[] = goals
  .filter((goal) => goal.offer.is_contest_feature_enabled)
  .flatMap(contestsIn);

export const contestsOf = (goal: Goal) => contests.filter((contest) => contest.goal === goal);

/** The latest past contest is still being marked. */
export const isBeingMarked = (contest: Contest) => contest.name === PAST_NAMES[0];

/** Learners who have ever had a plan took most of their goals' past contests. */
export const tookPart = (learner: Learner, contest: Contest) =>
  contest.isPast &&
  learner.subscriptions.length > 0 &&
  'day' in learner.joined &&
  learner.goal_uids.includes(contest.goal.uid) &&
  PAST_NAMES.indexOf(contest.name) % 4 !== 3;

export const RATING_LEVELS = [
  { label: 'Rookie', from: 0, color: '#6F8496' },
  { label: 'Challenger', from: 1000, color: '#1E9E74' },
  { label: 'Expert', from: 2000, color: '#2F7FE0' },
  { label: 'Master', from: 3000, color: '#8457D6' },
  { label: 'Legend', from: 4000, color: '#D9790F' },
] as const;

export const BADGES = [
  { name: 'Finisher', description: 'You stayed until the last question' },
  { name: 'Sharpshooter', description: 'Every answer of a round was right' },
  { name: 'Quick Draw', description: 'You were among the first ten to answer' },
  { name: 'Comeback of the Week', description: 'You climbed twenty places in one round' },
  { name: 'Hat-trick', description: 'Three contests in a row' },
] as const;

/** What a rank does to a learner's rating: the better part of the field gains, the rest loses. */
export const ratingChange = (rank: number, learners: number) => Math.round(400 * (0.65 - rank / learners));
