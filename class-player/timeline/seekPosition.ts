import {
  type BoxAlignment,
  CHROMA_VIDEO_ALIGNMENT_PRESET,
} from '@kovani/class-player/constants/videoPresets';
import { CONFIG_CONSTANTS, EVENTS } from '@kovani/class-player/constants/wire';
import { readNumber, readOptionalNumber, readRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import type { EventLists, SyncPoint } from './EventLists';
import { type ClassEvent, countUntil, eventName, lastAtOrBefore } from './events';
import { getSlideChangeIndex } from './slides';

interface ControlData {
  readonly educatorCamOff: boolean;
  readonly isCanvasModeDisabled: boolean;
  readonly greenScreenCamRatio: number;
  readonly useGreenScreen: boolean;
  readonly useRoundVideo: boolean;
  readonly educatorBoxAlign: BoxAlignment;
  readonly isScreenShared: boolean;
}

export interface HandoutBanner {
  /** 0 for no banner. */
  readonly bannerState: number;
  /** In seconds. */
  readonly duration: number;
  /** In timeline milliseconds. */
  readonly startTime: number;
}

/** The state of the class at one time. */
export interface SeekPosition extends ControlData {
  readonly time: number;
  /** How many events lie at or before the time, and so the index of the next one to apply. */
  readonly playIndex: number;
  /** An index in the present slide list. */
  readonly activeSlide: number;
  readonly classStartTime: number | null;
  readonly chatOffsetTime: number;
  readonly pinnedMsgEvent: ClassEvent | null;
  readonly learnerNotesSyncEvent: SyncPoint | null;
  readonly hdAnnouncementBanner: HandoutBanner;
}

const DEFAULT_CONTROLS: ControlData = {
  educatorCamOff: false,
  isCanvasModeDisabled: false,
  greenScreenCamRatio: 0.3,
  useGreenScreen: false,
  useRoundVideo: false,
  educatorBoxAlign: CHROMA_VIDEO_ALIGNMENT_PRESET.BOTTOM_LEFT,
  isScreenShared: false,
};

const NO_BANNER: HandoutBanner = { bannerState: 0, duration: 0, startTime: 0 };

function readRatio(value: unknown): Partial<ControlData> {
  const greenScreenCamRatio = readOptionalNumber(value);
  return greenScreenCamRatio ? { greenScreenCamRatio } : {};
}

/** What one control event changes. */
export function readControlChange(event: ClassEvent): Partial<ControlData> {
  const { v, data } = optional(event.data);
  switch (eventName(event)) {
    case EVENTS.CAMERA_SWITCH:
      return { educatorCamOff: !v };
    case EVENTS.CAMERA_ONLY_CLASS:
      return { isCanvasModeDisabled: Boolean(readRecord(data).b) };
    case EVENTS.GREEN_CAM_RATIO:
      return readRatio(v);
    case EVENTS.GREEN_SCREEN:
      return { useGreenScreen: Boolean(v) };
    case EVENTS.CLASS_CONFIG: {
      const { CONFIG_KEY, GREEN_SCREEN, ROUND_VIDEO } = CONFIG_CONSTANTS.VIDEO_MODES;
      const config = readRecord(v);
      return {
        ...(config[CONFIG_KEY] === GREEN_SCREEN && { useGreenScreen: true }),
        ...(config[CONFIG_KEY] === ROUND_VIDEO && { useRoundVideo: true }),
        ...readRatio(config[CONFIG_CONSTANTS.GREEN_CAM_RATIO]),
      };
    }
    case EVENTS.EDUCATOR_ALIGN:
      return { educatorBoxAlign: { l: readNumber(readRecord(v).l), t: readNumber(readRecord(v).t) } };
    case EVENTS.SHARE_SCREEN:
      return { isScreenShared: Boolean(v) };
    default:
      return {};
  }
}

export const readHandoutBanner = ({ data, time }: ClassEvent): HandoutBanner => ({
  bannerState: readNumber(data.bs),
  duration: readNumber(data.du),
  startTime: time,
});

export function activeSlideAt({ slideChangeEvents, addSlideEvents }: EventLists, time: number): number {
  return getSlideChangeIndex(lastAtOrBefore(slideChangeEvents, time)?.slide ?? 0, time, addSlideEvents);
}

/** Before the first sync point, notes belong to that one. */
export const syncPointAt = ({ syncEvents }: EventLists, time: number): SyncPoint | null =>
  lastAtOrBefore(syncEvents, time) ?? syncEvents[0] ?? null;

export function handoutBannerAt({ handoutAnnouncementEvents }: EventLists, time: number): HandoutBanner {
  // The educator can end an announcement early, with another one.
  const latest = lastAtOrBefore(handoutAnnouncementEvents, time);
  const banner = latest ? readHandoutBanner(latest) : NO_BANNER;
  return time < banner.startTime + banner.duration * 1000 ? banner : NO_BANNER;
}

/** The class-clock time of the recording's start, according to this ping; 0 if it doesn't know its own time. */
export const startOfRecording = ({ ct, recordingTime }: ClassEvent): number =>
  Math.max(0, ct - recordingTime);

export function seekPositionAt(lists: EventLists, time: number): SeekPosition {
  const { controlWrapperEvents, classPingEvents } = lists;
  const changes = controlWrapperEvents
    .slice(0, countUntil(controlWrapperEvents, time))
    .map(readControlChange);
  const [firstPing] = classPingEvents;
  const lastPing = lastAtOrBefore(classPingEvents, time);
  return {
    ...changes.reduce<ControlData>((controls, change) => Object.assign(controls, change), {
      ...DEFAULT_CONTROLS,
    }),
    time,
    playIndex: countUntil(lists.events, time),
    activeSlide: activeSlideAt(lists, time),
    classStartTime: firstPing ? startOfRecording(firstPing) : null,
    chatOffsetTime: firstPing && lastPing ? startOfRecording(lastPing) - startOfRecording(firstPing) : 0,
    pinnedMsgEvent: lastAtOrBefore(lists.chatEvents, time) ?? null,
    learnerNotesSyncEvent: syncPointAt(lists, time),
    hdAnnouncementBanner: handoutBannerAt(lists, time),
  };
}
