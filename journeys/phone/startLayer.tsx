import { jest } from '@jest/globals';
import type { UnknownRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { act, render, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { AppRegistry, NativeModules } from 'react-native';
import { launchProperties, learnerOf } from '../../sample/host/launchProperties';
import { createModules } from '../../sample/host/modules';
import { openHouseProperties } from '../../sample/host/openHouse';
import { sampleWebSocket } from '../../sample/sampleWebSocket';
import { createService } from '../../sample/service';
import { replaceMediaEngine } from '../../sample/service/classroom/gateway/loadMediaEngine';
import { accessToken } from '../../sample/service/world/learners';
import { mediaEngine } from './libraries';

// Jest can't parse this file's `import.meta`, and no video is decoded here.
jest.mock('../../sample/service/classroom/media/mediaFiles', () => ({}));

let Root: ComponentType<UnknownRecord> | undefined;

/** Finds the root component as the host app does: by its registered name. */
function loadRoot() {
  const register = jest.spyOn(AppRegistry, 'registerComponent');
  require('../../index');
  const [name, getRoot] = register.mock.lastCall ?? [];
  if (name !== 'KovaniNativeAndroid' || !getRoot) throw new Error(`Registered was ${name}`);
  return getRoot();
}

type Drawn = ReturnType<typeof screen.toJSON> | string;

/** A browser shows text that lies outside a text view; a phone doesn't. */
function refuseBareText(drawn: Drawn | readonly Drawn[]): void {
  if (typeof drawn === 'string') throw new Error(`"${drawn}" is not inside a text view`);
  if (!drawn) return;
  if (!('type' in drawn)) drawn.forEach(refuseBareText);
  else if (!/^(Text|RNSVGT)/.test(drawn.type)) drawn.children?.forEach(refuseBareText);
}

/** Lets time pass in steps, so that requests and renders happen in between. */
export async function advanceTime(milliseconds: number): Promise<void> {
  for (let left = milliseconds; left > 0; left -= 250) await act(() => jest.advanceTimersByTimeAsync(250));
  refuseBareText(screen.toJSON());
}

/** Starts the layer with these launch properties, on fake timers and against a fresh sample service. */
export async function startLayer(given: UnknownRecord = {}) {
  jest.useFakeTimers({ now: new Date(2026, 2, 11, 11), doNotFake: ['nextTick', 'queueMicrotask'] });
  const service = createService();
  Object.assign(globalThis, { WebSocket: sampleWebSocket(service) });
  replaceMediaEngine(mediaEngine);

  const viewer = {
    world: service.world,
    state: service.world.stateOf(learnerOf(given)),
    urls: settings,
  };
  globalThis.fetch = (url, options) => {
    const request = new Request(url, options);
    // The host's network layer signs the player's requests.
    if (request.headers.has('X-ALPHA-ID')) {
      request.headers.set('X-PLATFORM', '5');
      if (!request.headers.has('Authorization')) {
        request.headers.set('Authorization', `Bearer ${accessToken(viewer.state.learner.uid)}`);
      }
    }
    return service.handle(request);
  };
  for (const [name, methods] of Object.entries(createModules(viewer))) {
    Object.assign(NativeModules[name], methods);
  }

  Root ??= loadRoot();
  const room = given.flowtype === 'openhouse' && openHouseProperties(viewer, given);
  render(<Root {...launchProperties(viewer, { ...room, ...given })} />);
  await advanceTime(1000);
  return service;
}
