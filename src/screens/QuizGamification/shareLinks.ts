/*
 * Builds absolute links into the web site, to one quiz or to the practice tab of a goal.
 */
import type { QuizGoal } from '@kovani/app/analytics/liveQuizEvents';
import { path } from '@kovani/app/services/endpoints/path';
import { settings } from '@kovani/platform/settings';

/**
 * "Bank Exams" becomes "bank-exams". A goal without a name gives an empty slug.
 */
const slugOf = (goal: QuizGoal) => (goal?.name ?? '').toLowerCase().replaceAll(' ', '-');

export const inviteLink = (goal: QuizGoal, quizId: string) =>
  settings.webSite + path`/live-quiz/${slugOf(goal)}/${goal?.uid}/${quizId}`;

export const practiceLink = (goal: QuizGoal) =>
  settings.webSite + path`/goal/${slugOf(goal)}/${goal?.uid}?change_tab=practice`;
