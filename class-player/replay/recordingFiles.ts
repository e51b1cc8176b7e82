import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { PlayerEventTracker } from '@kovani/class-player/analytics/PlayerEventTracker';
import { getUrl } from '@kovani/class-player/requests/addresses';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { ResponseError } from '@kovani/class-player/session/classToken';
import { readEventFile } from '@kovani/class-player/timeline/events';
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

/** Times one step of a recording's start and reports how it went. */
export class LoadStep {
  readonly #startedAt = Date.now();

  constructor(
    private readonly tracker: PlayerEventTracker,
    private readonly details: UnknownRecord,
  ) {}

  get elapsed(): number {
    return Date.now() - this.#startedAt;
  }

  report(metric: string, data: UnknownRecord = {}, measures: UnknownRecord = {}): void {
    EventSender.sendData(
      metric,
      { ...this.details, ...data },
      { [MeasureFields.Measure1]: this.elapsed, ...measures },
    );
  }

  reportFailure(metric: string, text: string, error: unknown): void {
    this.report(metric, {
      status: error instanceof ResponseError ? error.status : undefined,
      errorMessage: error instanceof Error ? error.message : '',
      errorDataFromEndpoint: '',
    });
    this.tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: `${text}${error}` });
  }
}
