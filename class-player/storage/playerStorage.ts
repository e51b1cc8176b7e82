/*
 * Names the player's stored flags in two groups and loads one group at a time into the storage
 * module, whose read and write functions are passed on from here. Reading doesn't wait for
 * storage, so the group that holds a key has to be loaded first.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { EventsName } from '@kovani/class-player/analytics/names/eventNames';
import { byName } from '@kovani/class-player/utils/byName';
import { load } from '@kovani/platform/storage/expiringStorage';

/** The player's persisted flags and choices. Read them only after `fetch…` has resolved. */

export { getItem, hasItem, setItem } from '@kovani/platform/storage/expiringStorage';

export const OPENHOUSE_ASYNC_STORAGE_KEYS = byName(
  'OPEN_HOUSE_RAH_COACHMARK',
  'OPEN_HOUSE_UNMUTE_COACHMARK',
  'OPEN_HOUSE_LEAVE_STAGE_COACHMARK',
  'OPEN_HOUSE_REACTIONS_COACHMARK',
  'OPEN_HOUSE_GUIDELINES_ACCEPTED',
);

/**
 * The learner-note entry is written out because its stored name differs from its property name;
 * renaming the stored text would lose the flags already saved.
 */
const CLASSROOM_KEYS = {
  ...byName(
    'CHAT_GUIDELINES',
    'CHAT_GUIDELINES_SPECIAL_CLASS',
    'DOUBTS_GUIDELINES_DONE',
    'DOUBTS_WALK_THROUGH_DONE',
    'RAH_DOUBT_TOOLTIP_SHOWN',
    'RH_GUIDELINES',
    'COACH_MARK_STATUS',
    'FORCE_UPDATE_SCREEN_FOR_CANVAS_VERSION',
    'ZRN_EDUCATOR_VIDEO_DISABLED_DESCRIPTION_SHOWN',
    'SCREENSHOT_TOOLTIP_STATUS',
    'DEVICE_PLAYBACK_RESTRICTED',
  ),
  LEARNER_NOTE_WALK_THROUGH_DONE: 'LEARNER_NOTE_2_WALK_THROUGH_DONE',
} as const;

export const ASYNC_STORAGE_KEYS = { ...CLASSROOM_KEYS, ...OPENHOUSE_ASYNC_STORAGE_KEYS } as const;

/**
 * A load covers one group only, so a classroom load doesn't bring in the open-house flags.
 */
const KEYS_OF_ENTRY_POINT = { CLASSROOM: CLASSROOM_KEYS, OPEN_HOUSE: OPENHOUSE_ASYNC_STORAGE_KEYS } as const;

type EntryPoint = keyof typeof KEYS_OF_ENTRY_POINT;

/** Never rejects: unreadable values count as missing. */
export async function fetchDataFromAsyncStorage(entryPoint: EntryPoint = 'CLASSROOM'): Promise<void> {
  const unread = await load(Object.values(KEYS_OF_ENTRY_POINT[entryPoint]));
  // One event lists all the unread keys of a call.
  if (unread.length > 0) EventSender.sendData(EventsName.ASYNC_STORAGE_FETCH_FAILED, { keys: unread });
}
