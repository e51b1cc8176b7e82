import { onMissingField } from '@kovani/platform/requiredFields';
import { onTestFinished, vi } from 'vitest';
import type { SampleService } from './service';

/** Fails the test if a response lacks a field that the app requires, unless the test itself has removed fields. */
export function expectRequiredFields(service: SampleService): void {
  const reports: string[] = [];
  onMissingField((message) => reports.push(message));
  onTestFinished(() => {
    onMissingField();
    const isChanged = service.faults.haveRemovedFields() || vi.isMockFunction(service.handle);
    if (isChanged || reports.length === 0) return;
    throw new Error(
      `${reports.join('\n')}\nRead what servers may leave out from optional(record). The sample must send everything else.`,
    );
  });
}
