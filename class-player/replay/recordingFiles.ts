import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { PlayerEventTracker } from '@kovani/class-player/analytics/PlayerEventTracker';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import { ResponseError } from '@kovani/class-player/session/classToken';
import { readEventFile } from '@kovani/class-player/timeline/events';
import { byName } from '@kovani/class-player/utils/byName';
import type { UnknownRecord } from '@kovani/platform/read';

export const getDataUrl = (lessonId: string, path: string) =>
  `${getUrl('EVENT_FILES_URL', lessonId)}/${path}`;

/** Where a response came from, as its headers say. */
export interface FileOrigin {
  readonly returnedFromCache: boolean;
  readonly dataSource: string;
}

/** Rejects on an error status and on a body that isn't JSON. */
export async function fetchJsonFile(url: string): Promise<FileOrigin & { readonly body: unknown }> {
  const response = await PlayerFetchClient.fetch(url);
  if (!response.ok) throw new ResponseError('Response not OK ', response.status);
  const body: unknown = await response.json();
  return {
    body,
    returnedFromCache: response.headers.get('Cached-Response') === 'true',
    dataSource: response.headers.get('Data-Source') ?? 'unknown',
  };
}

/** Rejects like `fetchJsonFile`, and on a body that is no event file. */
export async function fetchEventFile(url: string) {
  const { body, ...origin } = await fetchJsonFile(url);
  return { events: eventsOf(body), origin };
}

export function eventsOf(body: unknown): readonly unknown[] {
  const events = readEventFile(body);
  if (!events) throw new Error('The event file is not a list of lists');
  return events;
}

/** The milestones between opening a recording and knowing its events. */
export const THENABLES_CONST = byName(
  'THENABLES_KEY_REPLAY_TOKEN',
  'THENABLES_KEY_AFTER_META',
  'THENABLES_KEY_AFTER_DATA',
);

type Milestone = keyof typeof THENABLES_CONST;

/** The profile ends with the last milestone, in whatever order they come. */
export function passMilestone(milestone: Milestone): void {
  const profile = EventSender.getOrCreateProfile('EVENT_TIMELINE_PROFILE');
  profile.setDataInContext(milestone, true);
  const passed = profile.getRawDataFromContext();
  if (Object.values(THENABLES_CONST).every((name) => passed[name])) profile.end();
}

/** Times one step of a recording's start and reports how it went. */
export class LoadStep {
  readonly #startedAt = Date.now();

  constructor(
    private readonly tracker: PlayerEventTracker,
    private readonly details: UnknownRecord,
    private readonly milestone?: Milestone,
  ) {}

  get elapsed(): number {
    return Date.now() - this.#startedAt;
  }

  report(metric: string, data: UnknownRecord = {}, measures: UnknownRecord = {}): void {
    if (this.milestone) passMilestone(this.milestone);
    EventSender.sendData(
      metric,
      { ...this.details, ...data },
      { [MeasureFields.Measure1]: this.elapsed, ...measures },
    );
  }

  reportFailure(metric: string, text: string, error: unknown, measures?: UnknownRecord): void {
    const data = {
      status: error instanceof ResponseError ? error.status : undefined,
      errorMessage: error instanceof Error ? error.message : '',
      errorDataFromEndpoint: '',
    };
    this.report(metric, data, measures);
    this.tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: `${text}${error}` });
  }
}
