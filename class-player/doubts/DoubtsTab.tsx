/*
 * Lays out the doubts tab of the class player: the list and the composer, with an introduction, an
 * image source dialog and a text for screen readers beside them. State in the store decides what
 * shows, and the list and composer are covered as long as the introduction or the dialog is open.
 * Finishing the introduction sets one flag twice, in storage for later visits and in the store to
 * uncover the tab at once.
 */
import { WalkthroughCard } from '@kovani/class-player/kit/WalkthroughCard';
import { useClass } from '@kovani/class-player/session/useClass';
import { ASYNC_STORAGE_KEYS, setItem } from '@kovani/class-player/storage/playerStorage';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { setDoubtsWalkthroughDone } from '@kovani/class-player/store/slices/doubts';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Covered } from '@kovani/platform/ui/Covered';
import { Motion, type Movement } from '@kovani/platform/ui/Motion';
import { Spoken } from '@kovani/platform/ui/Spoken';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DoubtComposer } from './DoubtComposer';
import { DoubtImageSourceDialog } from './DoubtImageSourceDialog';
import { DoubtsList } from './DoubtsList';
import { DoubtIcon } from './icons';
import { DOUBTS, TEST_IDS } from './strings';

/**
 * Until the stored data has been fetched, a flag that is still false proves nothing, so the
 * introduction waits for it.
 */
const isIntroductionDue = ({ classData, doubts }: ClassState) =>
  classData.isAsyncStorageDataFetched && !doubts.isDoubtsWalkThroughDone;

export function DoubtsTab() {
  const { BG_MAIN } = usePlayerTheme();
  // The introduction and the dialog stand outside `Covered`, so they stay usable while this is
  // true.
  const isCovered = useClassSelector(
    (state) => isIntroductionDue(state) || state.doubts.isImageUploadDialogOpen,
  );
  return (
    <View style={[STYLES.tab, { backgroundColor: BG_MAIN }]}>
      <Covered isCovered={isCovered} style={STYLES.tab}>
        <DoubtsList />
        <DoubtComposer />
      </Covered>
      <DoubtsWalkthrough />
      <DoubtImageSourceDialog />
      <DoubtNews />
    </View>
  );
}

/** Says what the eye sees in the composer and the list. */
function DoubtNews() {
  const session = useClass();
  const [news, setNews] = useState('');
  useEffect(() => {
    const subscriptions = [
      session.watch(
        ({ doubts }) => doubts.imageUrl !== null,
        (hasImage) => setNews(hasImage ? DOUBTS.IMAGE_ADDED : ''),
      ),
      session.watch(
        ({ doubts }) => doubts.unsentDoubts,
        (unsent, before) => {
          // The watcher passes only the unsent doubts, so the lost ones are read from the current
          // state.
          const { lostDoubts } = session.state.doubts;
          // From [a, b] to [b], a has arrived, unless it is now among the lost doubts. Doubts are
          // compared by identity.
          const hasArrived = before.some((doubt) => !unsent.includes(doubt) && !lostDoubts.includes(doubt));
          // A newly queued doubt empties the text. Its arrival is then a change again, even if the
          // last news was the same.
          setNews(hasArrived ? DOUBTS.SENT : '');
        },
      ),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [session]);
  return <Spoken text={news} />;
}

/**
 * Scales the circle of 160 from 96 to 208 while it fades out.
 */
const RIPPLE: Movement = { milliseconds: 1800, opacity: [0.35, 0], scale: [0.6, 1.3], repeats: true };

const AUTOMATION_IDS = {
  lottie: TEST_IDS.DOUBTS_WALKTHROUGH_LOTTIE,
  title: TEST_IDS.DOUBTS_WALKTHROUGH_TITLE,
  description: TEST_IDS.DOUBTS_WALKTHROUGH_DESCRIPTION,
  button: TEST_IDS.DOUBTS_WALKTHROUGH_BUTTON,
};

function DoubtsWalkthrough() {
  const { GREEN, WHITE } = usePlayerTheme();
  const dispatch = useClassDispatch();
  if (!useClassSelector(isIntroductionDue)) return null;
  function finish() {
    // A failed write is ignored: the card still closes, but the introduction may be due again on a
    // later visit.
    setItem(ASYNC_STORAGE_KEYS.DOUBTS_WALK_THROUGH_DONE, true).catch(() => {});
    dispatch(setDoubtsWalkthroughDone(true));
  }
  return (
    <WalkthroughCard
      illustration={
        <>
          <Motion movement={RIPPLE} style={[STYLES.ripple, { backgroundColor: WHITE }]} />
          <DoubtIcon size={88} color={WHITE} />
        </>
      }
      title={DOUBTS.WALK_THROUGH_TITLE}
      description={DOUBTS.WALK_THROUGH_DESC}
      buttonText={DOUBTS.WALK_THROUGH_CTA}
      color={GREEN}
      automationIds={AUTOMATION_IDS}
      onAction={finish}
    />
  );
}

const STYLES = StyleSheet.create({
  tab: { flex: 1 },
  ripple: { position: 'absolute', width: 160, height: 160, borderRadius: 80 },
});
