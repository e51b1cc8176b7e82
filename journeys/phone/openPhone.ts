import type { RouteParams } from '@kovani/app/router/types';
import { onHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { onTestFinished, vi } from 'vitest';
import { type LaunchProperties, launchProperties, learnerOf } from '../../sample/host/launchProperties';
import { createModules } from '../../sample/host/modules';
import { openHouseProperties } from '../../sample/host/openHouse';
import { phone as hostApp, openLayer, resetPhone } from '../../sample/host/phoneState';
import { createService, type SampleService } from '../../sample/service';
import { replaceMediaEngine } from '../../sample/service/classroom/gateway/loadMediaEngine';
import { accessToken } from '../../sample/service/world/learners';
import type { Phone } from './native/Phone';
import { SWITCH_ON_TIME, simulatePhone } from './simulator/simulatePhone';

/** What the sample's host sends. */
const HOST_EVENTS = [
  'onUrlChange',
  'onLoginOrSignUp',
  'onPrivateUserUpdated',
  'onFollowedGoalsFetch',
  'onLessonDownloadStateChange',
  'refresh_practice_screen',
  'refresh_practice_screen_reminder',
  'Maximize',
] as const;

/**
 * Starts the app with these launch properties on a simulated phone, with the sample's host and service. With `earlier`,
 * it is the same phone, which has ended the app meanwhile.
 */
export function openPhone(
  given: LaunchProperties = {},
  earlier?: { readonly service: SampleService; readonly phone: Phone },
) {
  // Or what a class has got to would depend on when the tests run.
  if (!earlier) vi.setSystemTime(SWITCH_ON_TIME);
  const service = earlier?.service ?? createService();
  const viewer = { world: service.world, state: service.world.stateOf(learnerOf(given)), urls: settings };

  /** The host's network layer signs the player's requests. */
  function sign({ headers }: Request) {
    if (!headers.has('X-ALPHA-ID')) return;
    headers.set('X-PLATFORM', '5');
    if (!headers.has('Authorization')) {
      headers.set('Authorization', `Bearer ${accessToken(viewer.state.learner.uid)}`);
    }
  }
  const hostModules = createModules(viewer);
  const simulated = simulatePhone({
    hostModules: {
      ...hostModules,
      Activity: {
        ...hostModules.Activity,
        activateKeepScreenOn: () => simulated.phone.keepScreenOn(true),
        deactivateKeepScreenOn: () => simulated.phone.keepScreenOn(false),
      },
      OrientationLocker: {
        lockToPortrait: () => simulated.screen.turn(false),
        lockToLandscape: () => simulated.screen.turn(true),
      },
    },
    service: {
      openSocket: service.openSocket,
      handle(request) {
        sign(request);
        return service.handle(request);
      },
    },
  });
  const { phone, load, mediaEngine } = simulated;
  if (earlier) phone.restore(earlier.phone);
  replaceMediaEngine(mediaEngine);
  // The host loads the home ahead.
  vi.stubGlobal('fetch', (url: string, options: RequestInit) => phone.fetch(new Request(url, options)));
  const subscriptions = HOST_EVENTS.map((name) => onHostEvent(name, (payload) => phone.emit(name, payload)));
  onTestFinished(() => {
    for (const subscription of subscriptions) subscription.remove();
    replaceMediaEngine(undefined);
    resetPhone();
  });

  const room = given.flowtype === 'openhouse' && openHouseProperties(viewer, given);
  openLayer(given);
  simulated.run('KovaniNativeAndroid', launchProperties(viewer, { ...room, ...given }));
  return {
    ...simulated,
    service,
    hostModules,
    /** The host's page over the app. */
    hostPage: () => hostApp.current().page,
    /** Opens a link in the running app, as the host does. */
    openLink: (path: string) => phone.emit('onUrlChange', { url: settings.webSite + path }),
    /** Opens a screen that has no link. */
    openRoute(routeName: string, params: RouteParams = {}) {
      const { store } = load<typeof import('@kovani/app/app/appStore')>('src/app/appStore.ts');
      const { navigate } = load<typeof import('@kovani/app/router/actions')>('src/router/actions.ts');
      store.dispatch(navigate({ routeName, params }));
    },
  };
}
