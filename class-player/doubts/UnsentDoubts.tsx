/*
 * Shows a card for each doubt that is on its way or was not delivered, and lets the learner retry
 * or discard the latter. Cards never remove themselves: they change the delivery in the store, and
 * the two lists read from there decide what is drawn next.
 */
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { setDoubtDelivery, type UnsentDoubt } from '@kovani/class-player/store/slices/doubts';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useRowStop } from '@kovani/platform/ui/ListStop';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { resendDoubt } from './draft';
import { DOUBTS } from './strings';

/** The learner's doubts that the room doesn't list yet, between the list and the composer. */
export function UnsentDoubts() {
  const unsent = useClassSelector(({ doubts }) => doubts.unsentDoubts);
  const lost = useClassSelector(({ doubts }) => doubts.lostDoubts);
  if (unsent.length + lost.length === 0) return null;
  // Lost doubts come first: with lost [a] and unsent [b, c] the cards are a, b, c. A resent doubt
  // keeps its id, and so its card and the state in it.
  return (
    <ScrollView style={STYLES.list} keyboardShouldPersistTaps="handled">
      {[...lost, ...unsent].map((doubt) => (
        <UnsentDoubtCard key={doubt.id} doubt={doubt} isLost={lost.includes(doubt)} />
      ))}
    </ScrollView>
  );
}

function UnsentDoubtCard({ doubt, isLost }: { readonly doubt: UnsentDoubt; readonly isLost: boolean }) {
  const { BG_MAIN } = usePlayerTheme();
  const dispatch = useClassDispatch();
  // The doubt stays among the lost ones while it is checked again. This flag hides the buttons
  // meanwhile, which prevents a second retry.
  const [isResending, setResending] = useState(false);
  // Without a subscribed socket a queued doubt can't leave yet, so the text says that it waits.
  const progress = useClassSelector(({ sidebar }) =>
    sidebar.isSocketSubscribed ? DOUBTS.SENDING : DOUBTS.UNSENT,
  );
  const isStuck = isLost && !isResending;

  // After a failed check the doubt is still lost, and resetting the flag brings the buttons back.
  // `resendDoubt` shows the error itself.
  async function resend() {
    setResending(true);
    await dispatch(resendDoubt(doubt));
    setResending(false);
  }

  const button = (text: string, color: 'BLUE' | 'TEXT_SECONDARY', onPress: () => void) => (
    <Pressable role="button" hitSlop={8} onPress={onPress}>
      <ThemedText weight="semibold" color={color}>
        {text}
      </ThemedText>
    </Pressable>
  );
  // The text gets one line instead of two when the buttons need the space.
  return (
    <View accessible {...useRowStop(false)} style={[STYLES.card, { backgroundColor: BG_MAIN }]}>
      <ThemedText size={10} color={isStuck ? 'RED_TEXT' : 'TEXT_TERTIARY'}>
        {`You · ${isStuck ? DOUBTS.LOST : progress}`}
      </ThemedText>
      <ThemedText color="TEXT_SECONDARY" numberOfLines={isStuck ? 1 : 2}>
        {doubt.text}
      </ThemedText>
      {isStuck && (
        <View style={STYLES.buttons}>
          {button(DOUBTS.RETRY, 'BLUE', resend)}
          {button(DOUBTS.DISCARD, 'TEXT_SECONDARY', () => dispatch(setDoubtDelivery(doubt, 'done')))}
        </View>
      )}
    </View>
  );
}

const STYLES = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 0, maxHeight: '70%' },
  card: { marginTop: 2, paddingHorizontal: 12, paddingVertical: 8 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 20, marginTop: 4 },
});
