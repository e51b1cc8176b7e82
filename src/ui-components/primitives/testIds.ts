import { debugTools } from '@kovani/app/services/debugTools';

interface TestIdProperties {
  readonly accessible?: true;
  readonly accessibilityLabel?: string;
}

const NONE: TestIdProperties = {};

/** What an element carries for automated tests; nothing unless they are allowed. */
export function getTestIdProperties(testId: string | undefined): TestIdProperties {
  if (!debugTools.allowInstrumentationTestIds()) return NONE;
  return { accessible: true, accessibilityLabel: testId ?? '' };
}
