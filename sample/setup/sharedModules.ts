// Test files in one worker share their modules. State that a module keeps outside the store is reset here.
import { readFileSync } from 'node:fs';
import { updateSchema } from '@kovani/app/analytics/eventSchema';
import { eventBus } from '@kovani/app/services/eventBus';
import { setStorageLearner } from '@kovani/app/services/storage';
import { clearLearnerState } from '@kovani/app/store/middleware/learnerChange';
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import { takeEarlyToken } from '@kovani/class-player/requests/requestToken';
import { resetForNewClass, resetState } from '@kovani/class-player/storage/persistentState';
import { setRootHandler } from '@kovani/platform/device/backHandlers';
import { forgetScreenUsers } from '@kovani/platform/device/keepScreenOn';
import { forgetServerTime } from '@kovani/platform/network/serverTime';
import { clearCache } from '@kovani/platform/storage/expiringStorage';
import { cleanup } from '@testing-library/react';
import { beforeEach, expect, vi } from 'vitest';
import { resetSampleHost } from '../host';

const { testPath } = expect.getState();
if (testPath && /\bvi\.(mock|doMock|hoisted|resetModules)\(/.test(readFileSync(testPath, 'utf8'))) {
  throw new Error('A test file that mocks or reloads modules must be named *.isolated.test.ts(x)');
}

beforeEach(() => {
  const subscriptions = vi.spyOn(eventBus, 'subscribe').mock.results;
  return () => {
    // Unmount first: components still call the host and write to storage on their way out.
    cleanup();
    for (const result of subscriptions) if (result.type === 'return') result.value.remove();
    resetSampleHost();
    clearLearnerState();
    forgetServerTime();
    setStorageLearner(() => '');
    setRootHandler(undefined);
    forgetScreenUsers();
    clearCache();
    updateSchema({});
    EventSender.dispose();
    resetForNewClass();
    RemoteConstants.reset();
    takeEarlyToken({}, '');
    resetState('REPLAY_PLAYBACK_SPEED');
    // Toasts and dialogs are attached outside React's root.
    document.body.replaceChildren();
  };
});
