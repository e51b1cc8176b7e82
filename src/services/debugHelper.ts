import { settings } from '@kovani/platform/settings';

/** The tools of testers, which a build's settings turn on. */
export const debugHelper = {
  isVisible: () => settings.debugTools,
  allowInstrumentationTestIds: () => settings.testIds,
} as const;
