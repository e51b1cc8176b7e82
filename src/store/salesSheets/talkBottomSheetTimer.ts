import {
  EVENT_BUS_QMV_BS_TIMEOUT,
  EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT,
  eventBus,
} from '@kovani/app/services/eventBus';
import { currentAppState } from '@kovani/platform/device/appState';
import { TALK_TO_KOVANI_CONSTANTS } from './talkConstants';

/** "TTK" is the talk-to-us sheet, "SALES_QMV" the counselling sheet. */
type SalesSheetType = 'TTK' | 'SALES_QMV';

interface CounsellingParameters {
  readonly goalUid?: string;
  readonly goalName?: string;
  readonly timeout?: number;
}

/** Receives the goal that the timer was started for; undefined means that this second doesn't count. */
type RouteGetter = (goalUid?: string) => string | undefined;

/** Counts how long the learner stays on each route and publishes an event when the scheduled sheet is due. */
class TalkBottomSheetTimer {
  #getCurrentRoute: RouteGetter = () => undefined;
  #interval: ReturnType<typeof setInterval> | undefined;
  #screenTimes = new Map<string, number>();
  #duration = -1;
  #type: SalesSheetType | '' = '';
  #parameters: CounsellingParameters = {};
  #stops = 0;

  /** Injects the getter for the current route. */
  watch(getCurrentRoute: RouteGetter) {
    this.#getCurrentRoute = getCurrentRoute;
  }

  start(goalUid?: string) {
    clearInterval(this.#interval);
    this.#interval = setInterval(() => this.#tick(goalUid), 1000);
  }

  stop() {
    this.#stops += 1;
    this.#type = '';
    clearInterval(this.#interval);
    this.#interval = undefined;
  }

  /** Stops the timer before a restart. The returned function is true until the timer is stopped again. */
  beginRestart(): () => boolean {
    this.stop();
    const stops = this.#stops;
    return () => stops === this.#stops;
  }

  resetScreenTimes() {
    this.#screenTimes.clear();
  }

  setTalkBsTimeoutDuration(seconds: number) {
    this.#duration = seconds;
  }

  setBsTypeAndParams(type: SalesSheetType, parameters: CounsellingParameters = {}) {
    this.#type = type;
    this.#parameters = parameters;
  }

  #tick(goalUid?: string) {
    const route = this.#getCurrentRoute(goalUid);
    // The route stays current while a class or a test of the host app covers it.
    if (!route || currentAppState() !== 'active') return;
    const seconds = (this.#screenTimes.get(route) ?? 0) + 1;
    this.#screenTimes.set(route, seconds);
    if (seconds !== this.#duration || !TALK_TO_KOVANI_CONSTANTS.RoutesWithTalkToKovaniBS.has(route)) return;
    if (this.#type === 'TTK') eventBus.publish(EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT, { route });
    if (this.#type === 'SALES_QMV')
      eventBus.publish(EVENT_BUS_QMV_BS_TIMEOUT, { route, ...this.#parameters });
    this.stop();
  }
}

export const talkBottomSheetTimer = new TalkBottomSheetTimer();
