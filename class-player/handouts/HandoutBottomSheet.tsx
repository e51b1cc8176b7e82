/*
 * Presents the store's active handout in a bottom sheet, with its card, its buttons and a line on
 * how many learners engaged. While the sheet is open in a live class it polls for fresh counts,
 * which come back through the store. The sheet's animation callbacks send the viewed and dismissed
 * events, and a ref shared between them and the primary button tells whether the learner acted
 * before the sheet closed.
 */
import {
  handoutEvents as EVENTS,
  handoutProperties as KEYS,
} from '@kovani/class-player/analytics/names/handoutNames';
import { BottomSheetContainer } from '@kovani/class-player/kit/BottomSheetContainer';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { sendLessonEvent } from '@kovani/class-player/session/sendLessonEvent';
import { closeSheet, isSheetOpen } from '@kovani/class-player/session/sheets';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import {
  type HandoutRecord,
  hasHandoutExpired,
  isClosableHandout,
} from '@kovani/class-player/store/models/handout';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Motion, type Movement } from '@kovani/platform/ui/Motion';
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { HandoutCtaButton } from './HandoutCtaButton';
import { HandoutsCard } from './HandoutsCard';
import { fetchHandoutStats } from './handoutActions';
import { getBannerProperties, getCommonEventProperties, getShownProperties } from './handoutAnalytics';
import { getHandoutButtons, HandoutVariant } from './handoutButtons';
import { getEngagementTexts } from './handoutTexts';

const isHandoutsBSOpen = (state: ClassState) => isSheetOpen(state, 'HANDOUT');

const variant = HandoutVariant.BOTTOMSHEET;
const PULSE: Movement = { milliseconds: 1200, opacity: [1, 0.2], scale: [0.7, 1.2], repeats: true };

/** Shows the handout that the educator is presenting. */
export function HandoutBottomSheet() {
  // The store keeps just the active handout's uid, so the record is looked up in the list on each
  // change and carries the latest counts and loading flag. If no record has that uid, nothing is
  // rendered.
  const handout = useClassSelector(({ handouts }) =>
    handouts.handoutsList.find(({ uid }) => uid === handouts.activeBSHandoutId),
  );
  return handout ? <Sheet handout={handout} /> : null;
}

function Sheet({ handout }: { readonly handout: HandoutRecord }) {
  const session = useClass();
  const { dispatch } = session.store;
  const isOpen = useClassSelector(isHandoutsBSOpen);
  const isLive = useClassSelector(({ classData }) => classData.isLive);
  const interval = useClassSelector(({ handouts }) => handouts.statsPollInterval);
  const hasActed = useRef(false);
  const { uid } = handout;
  const { primary, secondary } = getHandoutButtons(handout, variant);
  // An interval of zero or less turns polling off. Expiry is evaluated during render, so it takes
  // effect at the next render after the handout has expired.
  const isPolling = isOpen && isLive && interval > 0 && !hasHandoutExpired(handout);

  // The first refresh runs at once, so the counts needn't wait a whole interval; an interval of 15
  // then repeats it every 15000 ms. What the scope's every returns becomes the effect's cleanup,
  // so it has to be the function that stops the repetition. Closing the sheet, a new uid or a new
  // interval ends the old polling.
  useEffect(() => {
    if (!isPolling) return undefined;
    const refresh = () => dispatch(fetchHandoutStats([uid]));
    refresh();
    return session.scope.every(interval * 1000, refresh);
  }, [isPolling, uid, interval, dispatch, session]);

  // The sheet component stays mounted between openings, so the ref must be reset here, or an
  // action from an earlier opening would still count. The state is read when the animation
  // completes, not when the callback was rendered.
  const onOpened = () => {
    hasActed.current = false;
    const { state } = session;
    sendLessonEvent(
      state,
      EVENTS.BOTTOMSHEET_VIEWED,
      getShownProperties(handout, variant, state.handouts.isAutomated),
    );
  };
  // A dismissal counts as automatic only if the container reports it so and the primary button
  // wasn't pressed since the sheet opened. After such a press, a sheet that closes by itself is
  // reported as false.
  const onClosed = (isAutoDismissed: boolean) =>
    sendLessonEvent(session.state, EVENTS.BOTTOMSHEET_DISMISSED, {
      ...getBannerProperties(handout),
      [KEYS.IS_AUTO_DISMISSED]: isAutoDismissed && !hasActed.current,
      ...getCommonEventProperties(handout),
    });
  // This is a ref and not state because nothing on screen depends on it, so setting it causes no
  // render.
  const noteAction = () => {
    hasActed.current = true;
  };

  return (
    <BottomSheetContainer
      isOpen={isOpen}
      isClosable={isClosableHandout(handout)}
      onOpenAnimationComplete={onOpened}
      onCloseAnimationComplete={onClosed}
      onClosePress={() => dispatch(closeSheet('HANDOUT', 'CLOSE'))}
      renderContent={() => <HandoutsCard handout={handout} variant={variant} />}
      renderFooter={() =>
        (primary || secondary) && (
          <View style={STYLES.footer}>
            {primary && (
              <HandoutCtaButton handout={handout} button={primary} variant={variant} onPress={noteAction} />
            )}
            {secondary && <HandoutCtaButton handout={handout} button={secondary} variant={variant} />}
            {interval > 0 && <EngagementLine handout={handout} />}
          </View>
        )
      }
    />
  );
}

/**
 * The texts are the parts before and after the count, which keeps the number in its own bold
 * element. The line sits inside the footer, so it needs at least one button and a positive polling
 * interval to appear.
 */
function EngagementLine({ handout }: { readonly handout: HandoutRecord }) {
  const { GREEN } = usePlayerTheme();
  const texts = getEngagementTexts(handout);
  if (!texts) return null;
  return (
    <View style={STYLES.engagement}>
      <Motion movement={PULSE} style={[STYLES.dot, { backgroundColor: GREEN }]} />
      <ThemedText color="TEXT_SECONDARY" style={STYLES.text}>
        {texts[0]}
        <ThemedText weight="semibold">{handout.engagementCount}</ThemedText>
        {texts[1]}
      </ThemedText>
    </View>
  );
}

const STYLES = StyleSheet.create({
  footer: { gap: 8, paddingHorizontal: 12, paddingTop: 8, paddingBottom: 12 },
  engagement: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  text: { flexShrink: 1 },
});
