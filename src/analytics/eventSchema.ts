import User from '@kovani/app/models/User';
import {
  getAppContextDataForKey,
  getCompleteAppData,
  getEventReponseForDataKey,
  getScreenReponseForScreenKey,
} from '@kovani/app/services/appContext';
import { debugTools } from '@kovani/app/services/debugTools';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { eventSchema as host, withTimeLimit } from '@kovani/platform/host';
import {
  isRecord,
  parseJson,
  readPath,
  readRecord,
  readRecords,
  readText,
  readTexts,
  type UnknownRecord,
} from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { type AnalyticsEvent, sendKv } from './transports';

/**
 * The events that the host app wants: by screen, UI key and kind of use a list of them, each with its `name`,
 * the `sdk` that sends it and `data`, which says for each property key in which `context` and at which `path`
 * the value lies, and the `default` for none.
 */
export type EventSchemaTable = UnknownRecord;

/** The use of an element on a screen. */
export interface EventReport {
  readonly UIKey: string;
  /** Leads to the server's object behind the element. */
  readonly dataKey: string;
  readonly actionType: string;
  readonly screenName: string;
  /** Leads to the servers' answers to this screen. */
  readonly screenKey?: string;
  readonly screenState: unknown;
  readonly centralState: unknown;
  /** Properties that win over the schema's. */
  readonly eventExtraData: unknown;
}

const HOST_TIME_LIMIT = 10_000;
const DAY_MS = 86_400_000;

let schema: EventSchemaTable = {};

export function updateSchema(table: EventSchemaTable): void {
  schema = table;
}

/** Takes the host's stored schema and then, whatever became of it, the fresh one. */
export async function loadEventSchema(): Promise<void> {
  takeSchema(await withTimeLimit(host.loadEventSchema?.(), HOST_TIME_LIMIT));
  takeSchema(await withTimeLimit(host.fetchNewEventSchema?.(), HOST_TIME_LIMIT));
}

function takeSchema(chunks: unknown): void {
  const table = parseJson(readTexts(chunks).join(''));
  if (isRecord(table)) updateSchema(table);
}

/** Sends the events that the schema lists for what the learner did. */
export function eventSchemaDispatcher(report: EventReport): void {
  const { screenName, UIKey, actionType, dataKey, screenKey = '' } = report;
  const events = readRecords(readRecord(readRecord(schema[screenName])[UIKey])[actionType]);
  if (events.length === 0) return;
  const screen = getScreenReponseForScreenKey(screenKey);
  const contexts = new Map<unknown, unknown>([
    ['list_item', getEventReponseForDataKey(dataKey)],
    ['app', getCompleteAppData()],
    ['screen_state', report.screenState],
    ['central_state', report.centralState],
  ]);
  const readProperty = (property: unknown) => {
    const { context, path, default: none } = readRecord(property);
    const value = readPath(contexts.has(context) ? contexts.get(context) : screen, readText(path));
    return value === undefined ? none : value;
  };

  for (const { name, sdk, data } of events) {
    if (!isRecord(data)) continue;
    const properties = Object.entries(data).map(([key, property]) => [key, readProperty(property)]);
    const event = named({ name, ...Object.fromEntries(properties), ...readRecord(report.eventExtraData) });
    if (!event) continue;
    sendKv(event, sdk === 'segment');
    if (!debugTools.isVisible()) continue;
    showToast(`"${event.name}" \n added to events queue`, { duration: 'long', gravity: 'bottom' });
  }
}

/** The event with the values in its name filled in. Without one of them it is not worth sending. */
function named(event: UnknownRecord): AnalyticsEvent | undefined {
  const name = Object.entries(event).reduce(
    (text, [key, value]) => (value ? text.replace(`\${${key}}`, () => String(value)) : text),
    readText(event.name),
  );
  if (name === '' || name.includes('${')) return undefined;
  return { ...event, name, ...(name.startsWith('Practice') && getPracticeEventGenericData()) };
}

/** What events of practice tell of the learner's subscription to the current goal. */
function getPracticeEventGenericData(): UnknownRecord {
  const goalUid = readText(getAppContextDataForKey('currentGoal.uid'));
  const held = new User(readRecord(getAppContextDataForKey('me'))).getSubscriptionDetailsForGoal(goalUid);
  if (!held) return {};
  const timeLeft = DateTimeUtils.getMillisFromIso(held.expired_at) - Date.now();
  return {
    'No of days remaining in the Subscription': Math.round(timeLeft / DAY_MS),
    'Is User Subscribed': 'Y',
    'Subscription Duration': held.subscription.duration,
  };
}
