/*
 * Samples WebRTC statistics on one timer and sends a summary as an analytics event on another.
 * Each sample replaces the known route and feeds its inbound audio and video reports to one
 * accumulator per kind. The accumulators hold the samples of the current window, and a flush turns
 * them into gains, means and rates and starts a new window. Modern and legacy report formats are
 * both accepted, after their values are flattened into one record.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { Scope } from '@kovani/class-player/utils/Scope';
import { isRecord, readNumber, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { MediaEvents } from './mediaEvents';

/** Older WebRTC stacks list a report's values as single-entry records. */
const getValuesInObject = (report: UnknownRecord): UnknownRecord =>
  Object.assign({}, report, ...readRecords(report.values));

/**
 * The port is the remote end's; the local one is dropped.
 */
interface Route {
  readonly localIp: string;
  readonly remoteIp: string;
  readonly port: string;
}

/** The addresses of the candidate pair that carries the media. */
export function findActiveRoute(stats: readonly unknown[]): Route | undefined {
  const reports = stats.filter(isRecord).map(getValuesInObject);
  // The last match wins. Modern reports need a pair both nominated and succeeded; legacy ones mark
  // the active pair with the text "true", not a boolean.
  const pair = reports.findLast(({ type, nominated, state, googActiveConnection }) =>
    type === 'candidate-pair' ? nominated === true && state === 'succeeded' : googActiveConnection === 'true',
  );
  if (!pair) return undefined;
  const end = (candidateId: unknown, legacy: unknown) => {
    // Legacy pairs may lack the id. Without this check, `undefined` would match the first report
    // that has no `id` either.
    const candidate = candidateId === undefined ? undefined : reports.find(({ id }) => id === candidateId);
    return candidate
      ? [readText(candidate.address ?? candidate.ip), readText(candidate.port)]
      : readText(legacy).split(':');
  };
  const [localIp = ''] = end(pair.localCandidateId, pair.googLocalAddress);
  const [remoteIp = '', port = ''] = end(pair.remoteCandidateId, pair.googRemoteAddress);
  return { localIp, remoteIp, port };
}

/**
 * Zero instead of NaN or Infinity when nothing was counted.
 */
const ratio = (part: number, whole: number) => (whole > 0 ? part / whole : 0);

/** Folds the reports of one received stream into the figures of a time window. */
class Accumulator {
  /**
   * Outlives a flush, so the first gain of a new window continues from the last report of the old
   * one.
   */
  #previous: UnknownRecord = {};
  #window: { readonly report: UnknownRecord; readonly before: UnknownRecord }[] = [];

  consumeReport(report: UnknownRecord): void {
    // The counters start again with each peer connection.
    const isSameStream = readNumber(report.packetsReceived) >= readNumber(this.#previous.packetsReceived);
    // Each report is stored with its own baseline. If `packetsReceived` goes 900, 1000, 40, the
    // last step restarts from an empty baseline and adds 40, not minus 960.
    this.#window.push({ report, before: isSameStream ? this.#previous : {} });
    this.#previous = report;
  }

  /**
   * Empties the window but keeps the previous report. An empty window yields zeros throughout. The
   * frame rate divides by the period passed in, not by measured time: 300 frames over 10 seconds
   * give 30.
   */
  flush(seconds: number) {
    const window = this.#window;
    this.#window = [];
    // Sums the steps between reports: with 100 before the window, then 130 and 150, the gain is 30
    // + 20 = 50.
    const gain = (name: string) =>
      window.reduce(
        (sum, { report, before }) => sum + readNumber(report[name]) - readNumber(before[name]),
        0,
      );
    const mean = (name: string) =>
      ratio(
        window.reduce((sum, { report }) => sum + readNumber(report[name]), 0),
        window.length,
      );
    // The cumulative loss counter can fall when duplicates arrive, hence the floor at zero. With 5
    // lost and 95 received, the share is 100 * 5 / 100 = 5 percent.
    const lost = Math.max(0, gain('packetsLost'));
    return {
      jitter: mean('jitter'),
      percentPacketsLost: 100 * ratio(lost, lost + gain('packetsReceived')),
      nackCount: gain('nackCount'),
      pliCount: gain('pliCount'),
      firCount: gain('firCount'),
      framerateMean: mean('framesPerSecond'),
      decodeTimePerFrame: ratio(gain('totalDecodeTime'), gain('framesDecoded')),
      framesReceivedPerSecond: ratio(gain('framesReceived'), seconds),
    };
  }
}

/** Reads a connection's statistics often and reports them seldom. Periods are in seconds. */
export class WebRtcStatsCollector {
  readonly #audio = new Accumulator();
  readonly #video = new Accumulator();
  #route: Route | undefined;
  #scope: Scope | undefined;

  constructor(
    private readonly accFrequency: number,
    private readonly flushFrequency: number,
    private readonly getClassStartTime: () => number | null,
    private readonly getStats: () => Promise<readonly unknown[]> | undefined,
  ) {}

  begin(): void {
    // A second call while running would otherwise start a second pair of timers.
    if (this.#scope) return;
    this.#scope = new Scope();
    this.#scope.every(this.accFrequency * 1000, () => this.#collectStats());
    this.#scope.every(this.flushFrequency * 1000, () => this.#sendStats());
  }

  end(): void {
    this.#scope?.dispose();
    this.#scope = undefined;
  }

  async #collectStats(): Promise<void> {
    // No connection and a failed read both skip this sample. The next one then covers the gap,
    // since gains are taken from the last report consumed.
    const stats = await this.getStats()?.catch(() => undefined);
    if (!stats) return;
    this.#route = findActiveRoute(stats);
    this.#computeStatsForStreams(stats);
  }

  #computeStatsForStreams(stats: readonly unknown[]): void {
    for (const report of stats.filter(isRecord).map(getValuesInObject)) {
      if (report.type !== 'inbound-rtp' && report.type !== 'ssrc') continue;
      // Older reports name the kind `mediaType`.
      const kind = report.kind ?? report.mediaType;
      if (kind === 'audio') this.#audio.consumeReport(report);
      if (kind === 'video') this.#video.consumeReport(report);
    }
  }

  #sendStats(): void {
    const { jitter, percentPacketsLost } = this.#audio.flush(this.flushFrequency);
    const { jitter: _, ...video } = this.#video.flush(this.flushFrequency);
    const { localIp, remoteIp } = this.#route ?? {};
    // Without a start time the event carries 0, and a start still in the future is also clamped to
    // 0.
    const start = this.getClassStartTime();
    EventSender.sendData(
      MediaEvents.WEBRTC_STATS,
      { localIp, remoteIp, audioStreamStats: { jitter, percentPacketsLost }, videoStreamStats: video },
      {
        remote_ip: remoteIp,
        audio_jitter: jitter,
        audio_percent_packets_lost: percentPacketsLost,
        video_nack_count: video.nackCount,
        video_pli_count: video.pliCount,
        video_fir_count: video.firCount,
        video_framerate_mean: video.framerateMean,
        video_decode_time_per_frame: video.decodeTimePerFrame,
        video_percent_packets_lost: video.percentPacketsLost,
        video_frames_received_per_second: video.framesReceivedPerSecond,
        time_since_start: start ? Math.max(0, Date.now() - start) / 1000 : 0,
      },
    );
  }
}
