/*
 * Loads what the profile shows about learning: any learner's achievements, milestones and courses,
 * and the signed-in learner's own milestones, activity, progress and leaderboard rank. Requests
 * read their responses into fixed shapes, and `learnerFields` stores many of them, by username,
 * section or goal where a request takes one. The course lists and the minutes leaderboard are
 * paged lists outside these fields. Writing a dedication can also record a refusal, which the next
 * attempt for the same milestone clears.
 */
import Course from '@kovani/app/models/course/Course';
import Programme from '@kovani/app/models/course/Programme';
import { WatchTimeLeaderboardUser } from '@kovani/app/models/leaderboardUsers';
import Milestone from '@kovani/app/models/rewards/Milestone';
import * as api from '@kovani/app/services/endpoints/profiles';
import { minutesDone } from '@kovani/app/utils/durations';
import {
  isRecord,
  readFlag,
  readList,
  readNumber,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import type { StateFromReducersMapObject } from 'redux';
import type { ReadForCheck } from '../../confirmedWrite';
import { defineAction, defineRequest } from '../../defineRequest';
import { pagedList } from '../../lists/pagedList';
import { responseOf, responsesOf } from '../../responsesOf';
import { type ByKey, entryOf, reducerOf, rowsOf, withEntry } from '../../sliceTools';

// Any learner, by username

const readMilestones = (entries: unknown) => readRecords(entries).map((entry) => new Milestone(entry));

const readContestAchievement = (record: UnknownRecord) => ({
  name: readText(record.name),
  icon: readText(record.icon),
  description: readText(record.description),
  count: readNumber(record.count, 1),
  unlockDate: readText(record.unlock_date),
});

export type ContestAchievement = ReturnType<typeof readContestAchievement>;

export const fetchLearnerAchievements = defineRequest('profile/LOAD_ACHIEVEMENTS', {
  url: (username: string) => api.learnerAchievementsPath(username),
  read(response) {
    // The hats come from `knowledge_hats`, while the `milestones` list of this response becomes
    // `badges`.
    const { knowledge_hats, milestones, streaks } = readRecord(response);
    const { achieved, next } = readRecord(knowledge_hats);
    return {
      hats: readMilestones(achieved),
      nextHat: readRecord(next).next_milestone ? new Milestone(next) : undefined,
      badges: readRecords(milestones).map(readContestAchievement),
      streaks: readRecords(streaks).map(readContestAchievement),
    };
  },
});

/** The milestones that a learner has reached. */
export const getLearnerMilestoneStatistics = defineRequest('profile/LOAD_MILESTONE_STATISTICS', {
  url: (username: string) => api.learnerMilestonesPath(username),
  read: (response) => readMilestones(readRecord(response).achieved),
});

export const learnerCourses = pagedList({
  name: 'learnerCourses',
  request: 'profile/LOAD_LEARNER_COURSES',
  url: api.learnerCoursesPath,
  readRow: (row) => new Course(row),
});
export const getLearnerCourses = learnerCourses.refresh;

export const learnerZelraCourses = pagedList({
  name: 'learnerZelraCourses',
  request: 'profile/LOAD_LEARNER_ZELRA_COURSES',
  url: api.learnerSubscriptionCoursesPath,
  readRow: (row) => new Programme(row),
});
export const getLearnerZelraCourses = learnerZelraCourses.refresh;

// Milestones of the signed-in learner

function readNextMilestone(value: unknown) {
  const next = readRecord(value);
  // A response can carry a `next` without a milestone in it. That counts as no next milestone, and
  // null matches the initial state of `nextMilestone`.
  if (!next.next_milestone) return null;
  return {
    milestone: new Milestone(next),
    /** From 0 to 1. */
    progress: readNumber(next.progress),
    /** In minutes. */
    remainingTime: readOptionalNumber(next.remaining_time),
  };
}

/**
 * One response fills two fields: `milestones` takes `achieved` and `nextMilestone` takes `next`.
 * `milestones` is null until then, so an empty list means that nothing has been reached.
 */
export const getMilestonesUnlocked = defineRequest('profile/LOAD_MILESTONES', {
  url: () => api.ownMilestonesPath(),
  read(response) {
    const { achieved, next } = readRecord(response);
    return { achieved: readMilestones(achieved), next: readNextMilestone(next) };
  },
});

export const milestoneRead = defineRequest('profile/READ_MILESTONE', {
  method: 'post',
  url: (milestoneId: string | number) => api.milestoneReadPath(milestoneId),
  confirm: 'unnecessary',
  quiet: true,
});

interface Dedication {
  readonly text: string;
  readonly educator: string;
  readonly milestoneId: string | number;
}

const dedicate = defineRequest('profile/WRITE_DEDICATION', {
  url: ({ milestoneId }: Dedication) => api.milestoneDedicationPath(milestoneId),
  body: ({ text, educator }) => ({ text, educator }),
  // A hat can be dedicated only once.
  async confirm(get: ReadForCheck, { text, milestoneId }) {
    // Reads the learner's milestones again to see whether the dedication is stored, since sending
    // it a second time would be refused.
    const { achieved } = readRecord(await get(api.ownMilestonesPath()));
    // The id may be a string or a number, so both sides are compared as text: 7 matches '7'.
    const milestone = readMilestones(achieved).find(({ id }) => String(id) === String(milestoneId));
    // An empty object reports that this text is stored, undefined that it isn't. Surrounding
    // spaces are ignored, so ' Thanks ' matches 'Thanks'. A missing milestone or dedication yields
    // undefined on the left, which equals no text.
    return milestone?.dedication?.text.trim() === text.trim() ? {} : undefined;
  },
});
export const writeDedication = (text: string, educatorUsername: string, milestoneId: string | number) =>
  dedicate({ text, educator: educatorUsername, milestoneId });

/** "open" while the milestone that was just reached is shown. */
export const setMileStoneModalOpen = defineAction<string>('profile/SET_MILESTONE_MODAL');

/** The server then stops asking for a rating in the feed. */
export const markAppRatingShown = defineRequest('profile/MARK_APP_RATING', {
  method: 'post',
  url: () => api.appRatingPath(),
  confirm: 'unnecessary',
  quiet: true,
});

// The signed-in learner's activity

export const fetchDailyTaskHistory = defineRequest('profile/LOAD_DAILY_TASK_HISTORY', {
  url: () => api.dailyTaskHistoryPath(),
  // Streak lengths stay undefined when the server sends none, whereas a task's percentage is
  // always a number.
  read: (response) => ({
    currentDays: readOptionalNumber(readPath(response, 'current_streak.days')),
    longestDays: readOptionalNumber(readPath(response, 'longest_streak.days')),
    tasks: readRecords(readRecord(response).daily_tasks).map((task) => ({
      date: readText(task.date),
      isCompleted: readFlag(task.is_completed),
      percentage: readNumber(task.percentage_completed),
    })),
  }),
});

export const fetchGamificationUserStats = defineRequest('profile/LOAD_GAMIFICATION_STATS', {
  url: () => api.activityStatsPath(),
  read(response) {
    // Follows a dotted path such as 'credits.total'. A figure that didn't come is undefined rather
    // than 0, so it can be told from a real zero.
    const count = (path: string) => readOptionalNumber(readPath(response, path));
    return {
      minutes: minutesDone(count('watch_minutes.total_watch_seconds')),
      credits: count('credits.total'),
      lessons: count('lessons_completed.total'),
      lessonsToday: count('lessons_completed_today.total'),
      tests: count('tests_completed.total'),
      polls: count('polls_answered.total_polls_answered'),
      pollsToday: count('polls_answered.today_polls_answered'),
      questions: count('questions_practiced.total_questions_attempted'),
    };
  },
});

/** What the server counts in each section of the progress; watch time becomes minutes. */
const COUNTERS = {
  watchtime: { name: 'watch_seconds', convert: minutesDone },
  polls: { name: 'polls_answered', convert: Math.floor },
  questions: { name: 'questions_attempted', convert: Math.floor },
} as const;

/**
 * Serves all three sections: the section picks the path and the counter's name, and its reply is
 * kept under it in `progress`.
 */
const loadProgress = defineRequest('profile/LOAD_PROGRESS', {
  url: (section: keyof typeof COUNTERS) => api.progressPath(section),
  read(response, section) {
    const { name, convert } = COUNTERS[section];
    const record = readRecord(response);
    // Builds the field name from period and section: 'last_week' with polls gives
    // `last_week_polls_answered`, 'today' with watch time gives `today_watch_seconds`.
    function count(period: string) {
      const value = readOptionalNumber(record[`${period}_${name}`]);
      // Without this check, `Math.floor(undefined)` would give NaN for a missing figure.
      return value === undefined ? undefined : convert(value);
    }
    // `weekData` holds the numbers as sent, without `convert`. The arrow around `readNumber`
    // matters: passed directly, it would get the array index as its second argument.
    return {
      total: count('total'),
      today: count('today'),
      lastWeek: count('last_week'),
      lastMonth: count('last_month'),
      weekData: readList(record.week_data).map((value) => readNumber(value)),
    };
  },
});
export const fetchWatchTimeProgress = () => loadProgress('watchtime');
export const fetchPollsProgress = () => loadProgress('polls');
export const fetchQuestionsProgress = () => loadProgress('questions');

export const fetchDlpLessons = defineRequest('profile/LOAD_DLP_LESSONS', {
  url: () => api.dlpLessonsPath(),
  read: rowsOf,
});

// Leaderboards of learning minutes

/** A goal's learners by their learning minutes of today (0 days), or of the last 7 or 30 days. */
export const minutesLeaderboard = pagedList({
  name: 'minutesLeaderboard',
  request: 'profile/LOAD_LEADERBOARD_DATA',
  url: api.leaderboardPath,
  readRow: (row) => new WatchTimeLeaderboardUser(row),
});

/** The signed-in learner as a row of the goal's leaderboards. */
export const getMyRank = defineRequest('profile/LOAD_MY_RANK', {
  url: (goalUid: string) => api.ownRankPath(goalUid),
  read(response) {
    const { leaderboard, streak, user } = readRecord(response);
    // `streak` and `user` come once for all periods and are added to each standing; spread after
    // it, they win over fields of the same name.
    const row = (period: string) => {
      const standing = readRecord(leaderboard)[period];
      // A period without a record gives undefined instead of an empty row.
      return isRecord(standing) ? new WatchTimeLeaderboardUser({ ...standing, streak, user }) : undefined;
    };
    return { TODAY: row('TODAY'), '7DAY': row('7DAY'), '30DAYS': row('30DAYS') };
  },
  quiet: true,
});

export const fetchLeaderboardGoals = defineRequest('profile/LOAD_LEADERBOARD_GOALS', {
  url: () => api.leaderboardGoalsPath(),
  read: rowsOf,
});
/**
 * Carries the goal's whole record, which `selectedLeaderboardGoal` stores as it is.
 */
export const selectLeaderboardGoal = defineAction<UnknownRecord>('profile/SELECT_LEADERBOARD_GOAL');

// State

const DEDICATED_TWICE = 'E4004';

/**
 * `responsesOf` keeps a reply per parameter, `responseOf` a single one for requests without
 * parameters. The `reducerOf` fields follow their own actions: `milestones` and `nextMilestone`
 * change only on success, so a failed reload leaves the last ones in place.
 */
export const learnerFields = {
  learnerAchievements: responsesOf(fetchLearnerAchievements),
  learnerMilestoneStatistics: responsesOf(getLearnerMilestoneStatistics),
  milestones: reducerOf<readonly Milestone[] | null>(
    null,
    getMilestonesUnlocked.on({ success: (_state, _params, { achieved }) => achieved }),
  ),
  nextMilestone: reducerOf<ReturnType<typeof readNextMilestone>>(
    null,
    getMilestonesUnlocked.on({ success: (_state, _params, { next }) => next }),
  ),
  milestoneModalState: reducerOf<string>(
    '',
    setMileStoneModalOpen.on((_, state) => state),
  ),
  /** Why a dedication was refused, by milestone. */
  multipleDedicateErrorState: reducerOf<ByKey<string>>(
    {},
    dedicate.on({
      // A new attempt clears the milestone's old message, so it can't outlive a later success.
      request: (errors, { milestoneId }) => withEntry(errors, milestoneId, undefined),
      // Only the refusal of a second dedication is kept here; other failures leave the errors as
      // they were.
      failure: (errors, { milestoneId }, { body, message }) =>
        body.error_code === DEDICATED_TWICE ? withEntry(errors, milestoneId, message) : errors,
    }),
  ),
  progress: responsesOf(loadProgress),
  dailyTaskHistory: responseOf(fetchDailyTaskHistory),
  gamificationUserStats: responseOf(fetchGamificationUserStats),
  dlpLessons: responseOf(fetchDlpLessons),
  /** By goal. */
  myRank: responsesOf(getMyRank),
  leaderboardGoals: responseOf(fetchLeaderboardGoals),
  selectedLeaderboardGoal: reducerOf<UnknownRecord | null>(
    null,
    selectLeaderboardGoal.on((_, goal) => goal),
  ),
};

type State = StateFromReducersMapObject<typeof learnerFields>;

export type TaskHistory = NonNullable<State['dailyTaskHistory']>;
export type ProgressData = NonNullable<State['progress'][string]>;

/**
 * One shared list, so the selector returns the same reference while a learner has nothing stored.
 */
const NO_MILESTONES: readonly Milestone[] = [];

interface Root {
  readonly profile: State;
}

/**
 * Undefined until loaded, unlike `selectLearnerMilestones`, whose empty list doesn't tell "not
 * loaded" from "none reached".
 */
export const selectAchievements = ({ profile }: Root, username: string) =>
  entryOf(profile.learnerAchievements, username);
export const selectLearnerMilestones = ({ profile }: Root, username: string) =>
  entryOf(profile.learnerMilestoneStatistics, username) ?? NO_MILESTONES;
/**
 * Undefined while the goal's rank isn't loaded, and also when the learner has no row for that
 * period.
 */
export const selectOwnLeaderRow = ({ profile }: Root, goalUid: string, period: 'TODAY' | '7DAY' | '30DAYS') =>
  entryOf(profile.myRank, goalUid)?.[period];
