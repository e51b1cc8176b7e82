/*
 * Shows a bar with the avatar, name and call state of a learner whose raised hand was approved. A
 * selector picks one such hand from the store, and the bar turns its state into words and an icon.
 * It stays hidden for the learner's own hand, after the class is over, and in states that have no
 * words here.
 */
import { AvatarWithBorder } from '@kovani/class-player/kit/PlayerAvatar';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isClassOver } from '@kovani/class-player/session/classKind';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import type { RaiseHandState } from '@kovani/class-player/store/models/raiseHand';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { capitalize } from '@kovani/class-player/utils/texts';
import { inserted } from '@kovani/platform/text/direction';
import { StyleSheet, View } from 'react-native';
import { CallStateIcon } from './RaiseHandTabView';

const WORDS: Partial<Record<RaiseHandState, string>> = {
  APPROVED: 'is connecting',
  MUTED: 'is on mute',
  IN_CALL: 'is on call',
};

/**
 * Goes through the approved uids in order and takes the first that still has a raised hand, since
 * the two collections can differ. With approved uids a and b and a hand for b only, the result is
 * b's hand.
 */
function selectSpeaker(state: ClassState) {
  const { approvedRaiseHandUids, raisedHands } = state.raiseHand;
  if (isClassOver(state)) return undefined;
  return raisedHands.get(approvedRaiseHandUids.find((uid) => raisedHands.has(uid)) ?? '');
}

/** Tells the class about another learner's call. */
export function RaiseHandCallStatusBar() {
  const { BLUE, BORDER, BG_MAIN } = usePlayerTheme();
  const hand = useClassSelector(selectSpeaker);
  // A state without an entry, such as PENDING, gives undefined and so no bar. Adding words for a
  // state is enough to make the bar appear in it.
  const words = hand && WORDS[hand.state];
  if (!words || hand.isSelf) return null;
  return (
    <View style={[STYLES.bar, { backgroundColor: BG_MAIN, borderColor: BORDER }]}>
      <AvatarWithBorder
        size={24}
        name={hand.name}
        avatar={hand.image}
        borderConfig={{ thickness: 1, radius: 12, gap: 2, color: BLUE }}
      />
      <ThemedText
        numberOfLines={2}
        style={STYLES.text}
      >{`${inserted(capitalize(hand.firstName))} ${words}`}</ThemedText>
      <CallStateIcon callState={hand.state} />
    </View>
  );
}

const STYLES = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 38,
    paddingHorizontal: 12,
    borderBottomWidth: 1,
  },
  text: { flex: 1 },
});
