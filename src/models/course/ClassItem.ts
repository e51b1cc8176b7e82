/*
 * Turns an entry of a schedule into a readonly object and tells whether the class in it is
 * upcoming, live or never took place. The constructor keeps a few fields on the object itself and
 * hands the record to `readProperties`, which lays out the details flat. The checks take the time,
 * state and video from `properties` and pass them to the shared class rules. They answer false for
 * an entry that isn't a class.
 */
import { readDate } from '@kovani/app/utils/calendar';
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readText,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { isClassLive, LIVE_FROM_SECONDS, secondsBefore, wasNeverStarted } from './classStates';
import { isLowLatency } from './isLowLatency';

/** A class as the schedule and the player use it, with the server's field names. */
type ClassProperties = ReturnType<typeof readProperties>;

export default class ClassItem {
  /** "post" is a class. */
  readonly type: string;
  readonly rank: number | undefined;
  /**
   * The same number as `rank`; `properties` also carries it under both names.
   */
  readonly content_type_item_rank: number | undefined;
  readonly week: number | undefined;
  readonly created_at: Date | undefined;
  readonly download_state: number | undefined;
  /** Held at a centre; `is_live_streaming_enabled` says whether it is also streamed. */
  readonly is_offline: boolean;
  readonly is_live_streaming_enabled: boolean;
  readonly properties: ClassProperties;

  constructor(value: unknown) {
    const json = readRecord(value);
    // An entry without a type counts as a class, so that the checks below apply to it.
    this.type = readText(json.type) || 'post';
    this.rank = readOptionalNumber(json.rank);
    this.content_type_item_rank = this.rank;
    this.week = readOptionalNumber(json.week);
    this.created_at = readDate(json.created_at);
    this.download_state = readOptionalNumber(optional(json).download_state);
    this.is_offline = readFlag(json.is_offline);
    this.is_live_streaming_enabled = readFlag(json.is_live_streaming_enabled);
    this.properties = readProperties(json);
  }

  checkIsLive(): boolean {
    const { live_at, seconds_before_live, state, video_url } = this.properties;
    const moment = { state, startsAt: live_at, secondsBeforeLive: seconds_before_live, videoUrl: video_url };
    return this.type === 'post' && isClassLive(moment);
  }

  isUpcoming(): boolean {
    const { live_at, seconds_before_live } = this.properties;
    // An unknown time counts as 0 seconds ahead, so the class isn't upcoming. The comparison is
    // strict: a class exactly `LIVE_FROM_SECONDS` away is no longer upcoming.
    return this.type === 'post' && (secondsBefore(live_at, seconds_before_live) ?? 0) > LIVE_FROM_SECONDS;
  }

  isLiveAtCentre(): boolean {
    // False for a class that is also streamed, even while it is live.
    return this.is_offline && !this.is_live_streaming_enabled && this.checkIsLive();
  }

  /** True if the class is long overdue and was never started. */
  checkIfClassDidNotHappen(threshold?: number): boolean {
    const { live_at, state } = this.properties;
    return this.type === 'post' && wasNeverStarted(state, live_at, { threshold });
  }
}

/**
 * Two sources meet here: the class's own record and the `programme` inside it. The programme's
 * author wins over the class's, but the class's own `live_at` wins over that of the programme's
 * next class. Where `||` picks a number, 0 counts as missing: a `video_duration` of 0 gives way to
 * `duration`, and a `watch_time` of 0 to `watch_mins`.
 */
function readProperties(json: Readonly<Record<string, unknown>>) {
  const programme = readRecord(json.programme);
  // A missing programme or goal reads as an empty record, so its uid and name end as undefined and
  // not as empty texts.
  const goal = readRecord(programme.goal);
  const rank = readOptionalNumber(json.rank);
  return {
    uid: readText(json.uid),
    name: readText(json.name),
    slug: readText(json.slug),
    description: readText(json.description),
    permalink: readText(json.permalink),
    relative_link: readText(json.relative_link),
    rank,
    content_type_item_rank: rank,
    author: [programme.author, json.author].find(isRecord),
    programme_uid: readText(programme.uid) || undefined,
    programme_type: readOptionalNumber(programme.programme_type),
    is_special: readFlag(programme.is_special),
    goal_uid: readText(goal.uid) || undefined,
    goal_name: readText(goal.name) || undefined,

    class_type: readOptionalNumber(json.class_type),
    state: readOptionalNumber(json.state),
    live_at: readText(json.live_at) || readText(readRecord(programme.next_class).live_at) || undefined,
    seconds_before_live: readOptionalNumber(json.seconds_before_live),
    created_at: readDate(json.created_at),
    started_at: readText(json.started_at) || undefined,
    finished_at: readDate(json.finished_at),
    live_class_url: readText(json.live_class_url),
    video_url: readText(json.video_url),
    video_duration: readNumber(json.video_duration) || readNumber(json.duration),
    slides_pdf: json.slides_pdf,
    isLlHLSEnabled: isLowLatency(json),

    has_watched: readNumber(json.watch_mins) > 0,
    watch_time: readNumber(json.watch_time) || readNumber(json.watch_mins),
    is_reviewed: readFlag(json.is_reviewed),
  };
}
