import type { VideoMode } from '@kovani/class-player/constants/videoModes';
import { byName } from '@kovani/class-player/utils/byName';

/**
 * What the parts of a running class remember for one another. Nobody is told of a change: what views must
 * follow belongs in the store.
 */

interface ClassMemory {
  /** The play position in seconds; it changes with every progress report of the video. */
  VIDEO_PROGRESS: number;
  /** The mode that the class itself demands. */
  OFFICIAL_VIDEO_MODE: VideoMode;
  USER_ID: string;
  CLASS_ID: string;
  SESSION_ID: string;
  REPLAY_PLAYBACK_SPEED: { readonly speed: number };
  /** The class area in layout units; absent until it has been measured. */
  CLASS_CONTENT_WIDTH: number;
  CLASS_CONTENT_HEIGHT: number;
  /** An issue report that the learner hasn't sent yet. */
  REPORT_MODAL_OPEN: Readonly<Record<string, unknown>>;
  RAH_REASON: { readonly type: string; readonly description: string };
  /** The doubt for which the hand goes up. */
  RAH_CONTEXT_ID: string | number | null;
  RAH_RERAISE: boolean;
  IS_RAH_AWARENESS_FLOW: boolean;
}

type Name = keyof ClassMemory;

export const PersistentStateNames = byName(
  'VIDEO_PROGRESS',
  'OFFICIAL_VIDEO_MODE',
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

/** Changes the given fields of a remembered record, and replaces any other value. */
export function modifyState<Own extends Name>(name: Own, value: Partial<ClassMemory[Own]>): void {
  const remembered = memory[name];
  const isRecord = typeof remembered === 'object' && typeof value === 'object';
  Object.assign(memory, { [name]: isRecord ? { ...remembered, ...value } : value });
}

export function resetState(name: Name): void {
  delete memory[name];
}

/** A new class remembers nothing of the last one but the playback speed. */
export function resetForNewClass(): void {
  const { REPLAY_PLAYBACK_SPEED } = memory;
  memory = REPLAY_PLAYBACK_SPEED ? { REPLAY_PLAYBACK_SPEED } : {};
}
