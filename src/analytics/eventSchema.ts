import { getPracticeEventGenericData } from '@kovani/app/models/practice/practiceEventData';
import {
  getAppContextDataForKey,
  getCompleteAppData,
  getEventReponseForDataKey,
  getScreenReponseForScreenKey,
} from '@kovani/app/services/appContext';
import { debugHelper } from '@kovani/app/services/debugHelper';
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
import { readCentralState } from './schemaNames';
import { type AnalyticsEvent, sendKv } from './transports';

/**
 * The host app's event schema: lists of events keyed by screen, UI key and action type. Each event has a
 * `name`, the `sdk` that sends it, and `data`, which gives the `context`, `path` and `default` of each
 * property.
 */
export type EventSchemaTable = UnknownRecord;

/** An interaction with an element on a screen. */
export interface EventReport {
  readonly UIKey: string;
  /** The key of the server object that the element shows. */
  readonly dataKey: string;
  readonly actionType: string;
  readonly screenName: string;
  /** The key of this screen's API responses. */
  readonly screenKey?: string;
  readonly screenState: unknown;
  readonly centralState: unknown;
  /** Overrides the schema's properties. */
  readonly eventExtraData: unknown;
}

const HOST_TIME_LIMIT = 10_000;

let schema: EventSchemaTable = {};

export function updateSchema(table: EventSchemaTable): void {
  schema = table;
}

/** Applies the host's cached schema and then the fresh one, however late either arrives. */
export async function loadEventSchema(): Promise<void> {
  let hasFresh = false;
  const cached = readSchema(host.loadEventSchema?.()).then((table) => {
    if (table && !hasFresh) updateSchema(table);
  });
  // A cache read that hangs must not hold up the fresh schema.
  await withTimeLimit(cached, HOST_TIME_LIMIT);
  const fresh = await readSchema(host.fetchNewEventSchema?.());
  if (!fresh) return;
  hasFresh = true;
  updateSchema(fresh);
}

async function readSchema(response: Promise<unknown> | undefined): Promise<EventSchemaTable | undefined> {
  const chunks = await Promise.resolve(response).catch(() => undefined);
  const table = parseJson(readTexts(chunks).join(''));
  return isRecord(table) ? table : undefined;
}

/** Sends the events that the schema lists for an interaction. */
export function eventSchemaDispatcher(report: EventReport, store: unknown = {}): void {
  const { screenName, UIKey, actionType, dataKey, screenKey = '' } = report;
  const events = readRecords(readRecord(readRecord(schema[screenName])[UIKey])[actionType]);
  if (events.length === 0) return;
  const screen = getScreenReponseForScreenKey(screenKey);
  const contexts = new Map<unknown, unknown>([
    ['list_item', getEventReponseForDataKey(dataKey)],
    ['app', getCompleteAppData()],
    ['screen_state', report.screenState],
  ]);
  const readProperty = (property: unknown) => {
    const { context, path: given, default: none } = readRecord(property);
    const path = readText(given);
    const value =
      context === 'central_state'
        ? readCentralState(path, report.centralState, store)
        : readPath(contexts.has(context) ? contexts.get(context) : screen, path);
    return value === undefined ? none : value;
  };

  for (const { name, sdk, data } of events) {
    if (!isRecord(data)) continue;
    const properties = Object.entries(data).map(([key, property]) => [key, readProperty(property)]);
    const event = resolveEventName({
      name,
      ...Object.fromEntries(properties),
      ...readRecord(report.eventExtraData),
    });
    if (!event) continue;
    sendKv(event, sdk === 'segment');
    if (!debugHelper.isVisible()) continue;
    showToast(`"${event.name}" \n added to events queue`, { duration: 'long', gravity: 'bottom' });
  }
}

/** Fills the placeholders in the event's name. Returns undefined if a value is missing. */
function resolveEventName(event: UnknownRecord): AnalyticsEvent | undefined {
  const name = Object.entries(event).reduce(
    (text, [key, value]) => (value ? text.replace(`\${${key}}`, () => String(value)) : text),
    readText(event.name),
  );
  if (name === '' || name.includes('${')) return undefined;
  if (!name.startsWith('Practice')) return { ...event, name };
  const [me, goal] = [getAppContextDataForKey('me'), getAppContextDataForKey('currentGoal')];
  return { ...event, name, ...getPracticeEventGenericData(me, goal) };
}
