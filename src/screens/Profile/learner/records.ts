import { cachedByRecord } from '@kovani/app/models/modelOf';
import Milestone from '@kovani/app/models/rewards/Milestone';
import { selectAttemptedGoals } from '@kovani/app/store/slices/contest';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import {
  readFlag,
  readList,
  readNumber,
  readPath,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

export const milestoneOf = cachedByRecord((entry) => new Milestone(entry));

const readContestAchievement = (record: UnknownRecord) => ({
  name: readText(record.name),
  icon: readText(record.icon),
  description: readText(record.description),
  count: readNumber(record.count, 1),
  unlockDate: readText(record.unlock_date),
});

export type ContestAchievement = ReturnType<typeof readContestAchievement>;

const achievementsOf = cachedByRecord((record) => ({
  hats: readRecords(readPath(record, 'knowledge_hats.achieved')).map((entry) => new Milestone(entry)),
  nextHat: readPath(record, 'knowledge_hats.next.next_milestone')
    ? new Milestone(readPath(record, 'knowledge_hats.next'))
    : undefined,
  badges: readRecords(record.milestones).map(readContestAchievement),
  streaks: readRecords(record.streaks).map(readContestAchievement),
}));

export function selectAchievements({ profile }: RootState, username: string) {
  const record = entryOf(profile.learnerAchievements, username);
  return record && achievementsOf(record);
}

const taskHistoryOf = cachedByRecord((record) => ({
  currentDays: readNumber(readPath(record, 'current_streak.days')),
  longestDays: readNumber(readPath(record, 'longest_streak.days')),
  tasks: readRecords(record.daily_tasks).map((task) => ({
    date: readText(task.date),
    isCompleted: readFlag(task.is_completed),
    percentage: readNumber(task.percentage_completed),
  })),
}));

export type TaskHistory = ReturnType<typeof taskHistoryOf>;

export const selectTaskHistory = ({ profile }: RootState) =>
  profile.dailyTaskHistory && taskHistoryOf(profile.dailyTaskHistory);

const activityOf = cachedByRecord((record) => {
  const at = (path: string) => readNumber(readPath(record, path));
  return {
    minutes: Math.round(at('watch_minutes.total_watch_seconds') / 60),
    credits: at('credits.total'),
    lessons: at('lessons_completed.total'),
    lessonsToday: at('lessons_completed_today.total'),
    tests: at('tests_completed.total'),
    polls: at('polls_answered.total_polls_answered'),
    pollsToday: at('polls_answered.today_polls_answered'),
    questions: at('questions_practiced.total_questions_attempted'),
  };
});

export const selectActivity = ({ profile }: RootState) =>
  profile.gamificationUserStats && activityOf(profile.gamificationUserStats);

function progressReader(title: string, counter: string, unit = 1) {
  return cachedByRecord((record) => {
    const at = (period: string) => Math.floor(readNumber(record[`${period}_${counter}`]) / unit);
    const weekData = readList(record.week_data).map((value) => readNumber(value));
    return {
      title,
      total: at('total'),
      today: at('today'),
      lastWeek: at('last_week'),
      lastMonth: at('last_month'),
      weekData,
    };
  });
}

export const PROGRESS_READERS = {
  watchtime: progressReader('Total watch minutes', 'watch_seconds', 60),
  polls: progressReader('Polls answered', 'polls_answered'),
  questions: progressReader('Questions attempted', 'questions_attempted'),
};

export type ProgressData = ReturnType<typeof PROGRESS_READERS.polls>;

/** The goal whose contest rating the profile shows: the current one if the learner has competed in it. */
export function selectVantorGoal(state: RootState) {
  const goals = selectAttemptedGoals(state) ?? [];
  return goals.find(({ uid }) => uid === state.user.currentGoal?.uid) ?? goals[0];
}
