import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { PlayerEventTracker } from '@kovani/class-player/analytics/PlayerEventTracker';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import { ResponseError } from '@kovani/class-player/session/classToken';
import { readEventFile } from '@kovani/class-player/timeline/readEventFile';
import { byName } from '@kovani/class-player/utils/byName';
import type { Scope } from '@kovani/class-player/utils/Scope';
import type { UnknownRecord } from '@kovani/platform/read';

export const getDataUrl = (lessonId: string, path: string) =>
  `${getUrl('EVENT_FILES_URL', lessonId)}/${path}`;

/** Where a response came from, as its headers say. */
export interface FileOrigin {
  readonly returnedFromCache: boolean;
  readonly dataSource: string;
}

async function fetchFile(url: string): Promise<Response> {
  const response = await PlayerFetchClient.fetch(url);
  if (!response.ok) throw new ResponseError('Response not OK ', response.status);
  return response;
}

/** Rejects on an error status and on a body that isn't JSON. */
export const fetchJsonFile = async (url: string): Promise<unknown> => (await fetchFile(url)).json();

/** Rejects on an error status and on a body that is no event file. */
export async function fetchEventFile(url: string, scope?: Scope) {
  const response = await fetchFile(url);
  const origin: FileOrigin = {
    returnedFromCache: response.headers.get('Cached-Response') === 'true',
    dataSource: response.headers.get('Data-Source') ?? 'unknown',
  };
  return { events: await readEventFile(await response.text(), scope), origin };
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
