import { debugHelper } from '@kovani/app/services/debugHelper';

interface TestIdProperties {
  readonly accessible?: true;
  readonly accessibilityLabel?: string;
}

const NONE: TestIdProperties = {};

/** Test id props; empty unless test ids are enabled. */
export function getTestIdProperties(testId: string | undefined): TestIdProperties {
  if (!debugHelper.allowInstrumentationTestIds()) return NONE;
  return { accessible: true, accessibilityLabel: testId ?? '' };
}
