import type { VideoMode } from '@kovani/class-player/constants/videoModes';
import { byName } from '@kovani/class-player/utils/byName';

/**
 * Mutable state shared within a running class. It is not observable: anything that views must react to
 * belongs in the store.
 */

interface ClassMemory {
  /** The play position in seconds; it changes with every progress report of the video. */
  VIDEO_PROGRESS: number;
  /** The video mode set by the class itself. */
  OFFICIAL_VIDEO_MODE: VideoMode;
  /** The recording's adaptive stream broke off. */
  HAS_HLS_FAILED: boolean;
  /** The downloaded class lacks its video or its events. */
  HAS_DOWNLOAD_FAILED: boolean;
  USER_ID: string;
  CLASS_ID: string;
  SESSION_ID: string;
  REPLAY_PLAYBACK_SPEED: { readonly speed: number };
  /** The class area in layout units; absent until it has been measured. */
  CLASS_CONTENT_WIDTH: number;
  CLASS_CONTENT_HEIGHT: number;
  /** An issue report that the learner hasn't sent yet. */
  REPORT_MODAL_OPEN: Readonly<Record<string, unknown>>;
  RAH_REASON: { readonly type: string | number; readonly description: string };
  /** The doubt that the learner is raising a hand for. */
  RAH_CONTEXT_ID: number | null;
  RAH_RERAISE: boolean;
  IS_RAH_AWARENESS_FLOW: boolean;
}

type Name = keyof ClassMemory;

export const PersistentStateNames = byName(
  'VIDEO_PROGRESS',
  'OFFICIAL_VIDEO_MODE',
  'HAS_HLS_FAILED',
  'HAS_DOWNLOAD_FAILED',
  'USER_ID',
  'CLASS_ID',
  'SESSION_ID',
  'REPLAY_PLAYBACK_SPEED',
  'CLASS_CONTENT_WIDTH',
  'CLASS_CONTENT_HEIGHT',
  'REPORT_MODAL_OPEN',
  'RAH_REASON',
  'RAH_CONTEXT_ID',
  'RAH_RERAISE',
  'IS_RAH_AWARENESS_FLOW',
) satisfies Readonly<Record<Name, Name>>;

let memory: Partial<ClassMemory> = {};

export function getState<Own extends Name>(name: Own): ClassMemory[Own] | undefined {
  return memory[name];
}

export function saveState<Own extends Name>(name: Own, value: ClassMemory[Own]): void {
  memory[name] = value;
}

/** Merges into an object value; replaces any other value. */
export function modifyState<Own extends Name>(name: Own, value: Partial<ClassMemory[Own]>): void {
  const remembered = memory[name];
  const isRecord = typeof remembered === 'object' && typeof value === 'object';
  Object.assign(memory, { [name]: isRecord ? { ...remembered, ...value } : value });
}

export function resetState(name: Name): void {
  delete memory[name];
}

/** Clears everything except the playback speed. */
export function resetForNewClass(): void {
  const { REPLAY_PLAYBACK_SPEED } = memory;
  memory = REPLAY_PLAYBACK_SPEED ? { REPLAY_PLAYBACK_SPEED } : {};
}
