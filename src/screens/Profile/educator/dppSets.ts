/*
 * Chooses the label and style of a practice set's button; for a free user the set's progress
 * doesn't matter.
 */
import { isSetCompleted, type SetProgress } from '@kovani/app/components/practice/practiceTexts';

export function dppButton(set: SetProgress, isFreeUser: boolean) {
  if (isFreeUser) return { label: 'View plans', type: 'fill' } as const;
  if (!set.hasSession) return { label: 'Start', type: 'fill' } as const;
  return { label: isSetCompleted(set) ? 'View' : 'Resume', type: 'hollow' } as const;
}
