export const LearnerProfileTabs = { STATS: 0, ACHIEVEMENTS: 1, COURSES: 2 } as const;
export const OtherLearnerProfileTabs = { ACHIEVEMENTS: 0, COURSES: 1 } as const;

/** The types in the server's tab order. `_TOPICS` is the tab's name in analytics. */
export const EducatorProfileTabs = {
  ZELRA: 'batches_and_courses',
  FREE_COURSES: 'free_classes',
  ABOUT: 'about',
  TOPICS: 'topics',
  PRACTICE: 'practice',
  _TOPICS: 'Topics',
} as const;

/** Positions, and with an underscore the names in analytics. */
export const PlatformEducatorProfileTabs = {
  BATCH: 0,
  TRIAL_CLASSES: 1,
  ABOUT: 2,
  _BATCHES: 'Batches',
  _TRIAL_CLASS: 'Trial Class',
  _ABOUT: 'About',
} as const;

export const LearnerStreakBlockType = {
  LEARNING_STREAK: 'Learning Streak',
  CURRENT_STREAK: 'Current Streak',
  LONGEST_STREAK: 'Longest Streak',
  WEEKLY_STREAK: 'Weekly Streak',
} as const;

/** What a learner wins in contests: badges and streaks. */
export const AchievementKind = { MILESTONE: 'MILESTONE', STREAK: 'STREAK' } as const;

export const STATS_TAB = 'Stats';
export const ACHIEVEMENTS_TAB = 'Achievements';
export const COURSES_TAB = 'Courses';

/** The learners whom the profile shows from the top of the 30-day leaderboard. */
export const LEADERBOARD_EXCERPT = [30, 3] as const;
