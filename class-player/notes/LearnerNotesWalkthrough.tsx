import { Illustration } from '@kovani/class-player/kit/Illustration';
import { WalkthroughCard } from '@kovani/class-player/kit/WalkthroughCard';
import { ASYNC_STORAGE_KEYS, getItem, setItem } from '@kovani/class-player/storage/playerStorage';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useState } from 'react';
import { NOTEBOOK } from './notesPictures';
import { LEARNER_NOTES, TEST_IDS } from './notesTexts';

const KEY = ASYNC_STORAGE_KEYS.LEARNER_NOTE_WALK_THROUGH_DONE;

/** Introduces the notes, once per device. */
export function LearnerNotesWalkthrough() {
  const { BLUE } = usePlayerTheme();
  const isStorageRead = useClassSelector(({ classData }) => classData.isAsyncStorageDataFetched);
  const [isDismissed, setDismissed] = useState(false);
  if (!isStorageRead || isDismissed || getItem(KEY) === true) return null;

  const dismiss = () => {
    setDismissed(true);
    // If the write fails, the learner merely sees the card again.
    setItem(KEY, true).catch(() => {});
  };
  return (
    <WalkthroughCard
      illustration={<Illustration drawing={NOTEBOOK} height={72} />}
      title={LEARNER_NOTES.WALK_THROUGH_TITLE}
      description={LEARNER_NOTES.WALK_THROUGH_DESC}
      buttonText={LEARNER_NOTES.WALK_THROUGH_CTA}
      onAction={dismiss}
      color={BLUE}
      automationIds={TEST_IDS.WALKTHROUGH}
    />
  );
}
