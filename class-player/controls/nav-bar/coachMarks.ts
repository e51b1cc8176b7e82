import { ASYNC_STORAGE_KEYS, getItem, setItem } from '@kovani/class-player/storage/playerStorage';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { byName } from '@kovani/class-player/utils/byName';
import { parseJson, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { useState } from 'react';

export const CoachMarkStates = byName('HIDE', 'SHOW', 'SEEN');

export const COACH_MARK_TEXTS = {
  RAISE_HAND: 'Raise your hand to talk to your educator',
  LEARNER_NOTES: 'Take notes as you learn, and revise them later',
  VIDEO_CONTROLS_SETTINGS: 'Change the video quality and more',
  DOUBTS: 'Stuck? Doubts get solved here',
} as const;

/** Shown after the first capture: beside the notes button or, with the notes open, on the capture button. */
export const SCREENSHOT_SAVED = 'Saved in your notes';

type CoachMark = keyof typeof COACH_MARK_TEXTS;

/** The state of each coach mark, by the key of its button. */
export type CoachMarkStatus = Readonly<Record<CoachMark, keyof typeof CoachMarkStates>>;

export const isCoachMark = (key: string): key is CoachMark => Object.hasOwn(COACH_MARK_TEXTS, key);

const readState = (value: unknown) =>
  value === CoachMarkStates.SHOW || value === CoachMarkStates.SEEN ? value : CoachMarkStates.HIDE;

export const CoachMarkStatus = (values: UnknownRecord = {}): CoachMarkStatus => ({
  RAISE_HAND: readState(values.RAISE_HAND),
  LEARNER_NOTES: readState(values.LEARNER_NOTES),
  VIDEO_CONTROLS_SETTINGS: readState(values.VIDEO_CONTROLS_SETTINGS),
  DOUBTS: readState(values.DOUBTS),
});

export const updateCoachMarkStatus = (
  status: CoachMarkStatus,
  changes: Partial<CoachMarkStatus>,
): CoachMarkStatus => ({ ...status, ...changes });

/** Every coach mark that the learner hasn't seen is to be shown. */
function loadCoachMarks(): CoachMarkStatus {
  const { SHOW } = CoachMarkStates;
  const unseen = { RAISE_HAND: SHOW, LEARNER_NOTES: SHOW, VIDEO_CONTROLS_SETTINGS: SHOW, DOUBTS: SHOW };
  const stored = readRecord(parseJson(getItem(ASYNC_STORAGE_KEYS.COACH_MARK_STATUS)));
  return CoachMarkStatus({ ...unseen, ...stored });
}

/** The status is undefined until the stored values have loaded. */
export function useCoachMarks() {
  const isLoaded = useClassSelector(({ classData }) => classData.isAsyncStorageDataFetched === true);
  const [status, setStatus] = useState<CoachMarkStatus>();
  if (isLoaded && !status) setStatus(loadCoachMarks());

  function updateCoachMark(key: string) {
    if (!status || !isCoachMark(key) || status[key] === CoachMarkStates.SEEN) return;
    const next = updateCoachMarkStatus(status, { [key]: CoachMarkStates.SEEN });
    setStatus(next);
    // If the write fails, the coach mark merely shows again in the next class.
    setItem(ASYNC_STORAGE_KEYS.COACH_MARK_STATUS, JSON.stringify(next)).catch(() => {});
  }
  return { coachMarkStatus: status, updateCoachMark };
}
