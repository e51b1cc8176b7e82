import { expectRequiredFields } from './expectRequiredFields';
import { createSampleStore, type Preset } from './sampleStore';

/** A sample store for a test, which fails if a response lacks a field that the app requires. */
export function createTestStore(preset?: Preset) {
  const app = createSampleStore(preset);
  expectRequiredFields(app.service);
  return app;
}
