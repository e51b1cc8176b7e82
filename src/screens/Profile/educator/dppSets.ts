import type { DppSet } from '@kovani/app/store/slices/profile';

type Progress = Pick<DppSet, 'hasSession' | 'status' | 'questions' | 'solved'>;

export function dppProgressText({ hasSession, status, questions, solved }: Progress): string {
  if (solved === questions) return `${questions} questions completed`;
  return hasSession && status === 0 && solved > 0
    ? `${solved} of ${questions} questions attempted`
    : `${questions} questions`;
}

export function dppButton({ hasSession, questions, solved }: Progress, isFreeUser: boolean) {
  if (isFreeUser) return { label: 'View plans', type: 'fill' } as const;
  if (!hasSession) return { label: 'Start', type: 'fill' } as const;
  return { label: solved === questions ? 'View' : 'Resume', type: 'hollow' } as const;
}
