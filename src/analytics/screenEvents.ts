import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';
import { type EventProperties, sendKv } from './transports';

interface OpenScreen {
  readonly state: { readonly routeName: string };
}

/** The last list, goal, topic or search opened; the source of later events. */
let lastSource = '';

export const screenEvents = {
  updateSourceMeta(source: string): void {
    lastSource = source;
  },

  sendScreenOpen: (screen: OpenScreen, properties: EventProperties = {}): void =>
    sendKv({
      name: 'Screen Open',
      [KEYS.SCREEN_NAME]: screen.state.routeName,
      [KEYS.SOURCE]: lastSource,
      ...properties,
    }),

  /** Takes a route name if there is no screen instance. */
  sendScreenClose: (screen: OpenScreen | string, source = lastSource): void =>
    sendKv({
      name: 'Screen Close',
      [KEYS.SCREEN_NAME]: typeof screen === 'string' ? screen : screen.state.routeName,
      [KEYS.SOURCE]: source,
    }),
} as const;
