import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';

/** `missed` is a correct option that the learner didn't choose. */
export type OptionState = 'right' | 'wrong' | 'missed' | 'plain';

export function optionState(isCorrect: boolean, isChosen: boolean): OptionState {
  if (isChosen) return isCorrect ? 'right' : 'wrong';
  return isCorrect ? 'missed' : 'plain';
}

export const stateOfOption = ({ correctAnswersList, userAttemptList }: QuizQuestion, uid: string) =>
  optionState(correctAnswersList.includes(uid), userAttemptList.includes(uid));

export const OPTION_LABELS = {
  right: 'Your answer',
  wrong: 'Your answer',
  missed: 'Correct answer',
  plain: '',
} as const;

/** Names of the theme colours of an option's text and background. */
export const OPTION_COLORS = {
  right: { text: 'success', background: 'lightGreen' },
  wrong: { text: 'error', background: 'lightFailed' },
  missed: { text: 'success', background: 'lightGreen' },
  plain: { text: 'textSecondary', background: 'bg' },
} as const;
