// Imports nothing of the app: `vi.mock` can't replace a module that a setup file has already loaded.
import { cleanup, configure } from '@testing-library/react';
import { afterEach, beforeEach, vi } from 'vitest';
import { beginTest, endLateTest } from '../passTime';
import { explainFailure } from '../service/refusals';

// A screen may need more than the default second on a busy machine.
configure({ asyncUtilTimeout: 4000 });

// Keeps late analytics batches and forgotten stubs off the network.
globalThis.fetch = () => Promise.reject(new TypeError('Tests have no network: stub fetch or use the sample'));

beforeEach(({ signal }) => beginTest(signal));

afterEach(async ({ task }) => {
  await endLateTest();
  explainFailure(task.result?.errors);
  cleanup();
  vi.useRealTimers();
  // A stubbed time zone would otherwise last while the next file builds its tables of cases.
  vi.unstubAllEnvs();
  localStorage.clear();
}, 60_000);
