import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';
import { type EventProperties, sendKv } from './transports';

interface OpenScreen {
  readonly state: { readonly routeName: string };
}

/** The list, goal, topic or search that the learner opened last: what follows came from there. */
let lastSource = '';

/** Screens opened and left. */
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

  /** Where there is no screen at hand, its route's name will do. */
  sendScreenClose: (
    screen: OpenScreen | null,
    routeName = screen?.state.routeName,
    source = lastSource,
  ): void => sendKv({ name: 'Screen Close', [KEYS.SCREEN_NAME]: routeName, [KEYS.SOURCE]: source }),
} as const;
