import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';

/** `missed` is a correct option that the learner didn't choose, `chosen` one that nobody has judged. */
export type OptionState = 'right' | 'wrong' | 'chosen' | 'missed' | 'plain';

export function optionState(isCorrect: boolean | undefined, isChosen: boolean): OptionState {
  if (isChosen) return isCorrect === undefined ? 'chosen' : isCorrect ? 'right' : 'wrong';
  return isCorrect ? 'missed' : 'plain';
}

export const stateOfOption = (question: QuizQuestion, uid: string) =>
  optionState(question.isCorrectOption(uid), question.userAttemptList.includes(uid));

export const OPTION_LABELS = {
  right: 'Your answer',
  wrong: 'Your answer',
  chosen: 'Your answer',
  missed: 'Correct answer',
  plain: '',
} as const;

/** Names of the theme colours of an option's text and background. */
export const OPTION_COLORS = {
  right: { text: 'success', background: 'lightGreen' },
  wrong: { text: 'error', background: 'lightFailed' },
  missed: { text: 'success', background: 'lightGreen' },
  chosen: { text: 'textSecondary', background: 'bg' },
  plain: { text: 'textSecondary', background: 'bg' },
} as const;
