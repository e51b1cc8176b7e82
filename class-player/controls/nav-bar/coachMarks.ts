import { ASYNC_STORAGE_KEYS, getItem, setItem } from '@kovani/class-player/storage/playerStorage';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { byName } from '@kovani/class-player/utils/byName';
import { parseJson, readRecord } from '@kovani/platform/read';
import { useState } from 'react';

export const CoachMarkStates = byName('HIDE', 'SHOW', 'SEEN');

export const COACH_MARK_TEXTS = {
  RAISE_HAND: 'Raise your hand to talk to your educator',
  LEARNER_NOTES: 'Take notes as you learn, and revise them later',
  VIDEO_CONTROLS_SETTINGS: 'Change the video quality and more',
  DOUBTS: 'Stuck on something? Ask your doubt here',
} as const;

type CoachMark = keyof typeof COACH_MARK_TEXTS;

export type CoachMarkStatus = Readonly<Record<CoachMark, keyof typeof CoachMarkStates>>;

export const isCoachMark = (key: string): key is CoachMark => Object.hasOwn(COACH_MARK_TEXTS, key);

/** Every coach mark that the learner hasn't seen is to be shown. */
function loadCoachMarks(): CoachMarkStatus {
  const stored = readRecord(parseJson(getItem(ASYNC_STORAGE_KEYS.COACH_MARK_STATUS)));
  const stateOf = (key: CoachMark) => (stored[key] === 'SEEN' ? CoachMarkStates.SEEN : CoachMarkStates.SHOW);
  return {
    RAISE_HAND: stateOf('RAISE_HAND'),
    LEARNER_NOTES: stateOf('LEARNER_NOTES'),
    VIDEO_CONTROLS_SETTINGS: stateOf('VIDEO_CONTROLS_SETTINGS'),
    DOUBTS: stateOf('DOUBTS'),
  };
}

/** The status is undefined until the stored values have loaded. */
export function useCoachMarks() {
  const isLoaded = useClassSelector(({ classData }) => classData.isAsyncStorageDataFetched === true);
  const [status, setStatus] = useState<CoachMarkStatus>();
  if (isLoaded && !status) setStatus(loadCoachMarks());

  function updateCoachMark(key: string) {
    if (!status || !isCoachMark(key) || status[key] === CoachMarkStates.SEEN) return;
    const next = { ...status, [key]: CoachMarkStates.SEEN };
    setStatus(next);
    // If the write fails, the coach mark merely shows again in the next class.
    setItem(ASYNC_STORAGE_KEYS.COACH_MARK_STATUS, JSON.stringify(next)).catch(() => {});
  }
  return { coachMarkStatus: status, updateCoachMark };
}
