import { onMissingField } from '@kovani/platform/requiredField';
import { expect, onTestFinished } from 'vitest';
import type { SampleService } from './service';

/** Fails the test if a response lacks a field that the app requires, unless a fault has removed fields. */
export function expectRequiredFields({ faults }: SampleService): void {
  const reports: string[] = [];
  onMissingField((message) => reports.push(message));
  onTestFinished(() => {
    onMissingField();
    if (!faults.haveRemovedFields()) expect(reports).toEqual([]);
  });
}
