/*
 * Works out how much of a quiz's waiting time and live window is left now, and hands both to a
 * render function while a countdown drives the redraws.
 */
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { useSecondsUntil } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import type { ReactNode } from 'react';
import type { Times } from './startStatus';

export function timesOf({ servedAt, timeRemaining, quizOverIn }: Quiz): Times {
  // Whole seconds since the quiz was served: with 90 s left at serving, a read 30.5 s later
  // subtracts 30 and gives 60.
  const passed = Math.floor((steadyNow() - servedAt) / 1000);
  return { remainingTime: Math.max(0, timeRemaining - passed), quizOverIn: Math.max(0, quizOverIn - passed) };
}

interface Props {
  readonly quiz: Quiz;
  /** False while another screen covers this one. */
  readonly isTicking: boolean;
  readonly children: (times: Times) => ReactNode;
}

/** Re-renders only its children each second, until the live window closes. */
export function LiveTimes({ quiz, isTicking, children }: Props) {
  useSecondsUntil(isTicking ? quiz.servedAt + 1000 * Math.max(quiz.timeRemaining, quiz.quizOverIn) : 0);
  return children(timesOf(quiz));
}
