/*
 * Draws the mentor's avatar, title and subtitle in the middle of a full-size card, with a
 * connecting text near the bottom. The `look` chooses the background, the text colours and whether
 * the avatar is inactive, and `calling` adds a bar that swings under the connecting text. The card
 * keeps no state of its own; only the bar does, for its animation.
 */
import { EducatorAvatarView } from '@kovani/class-player/kit/EducatorAvatarView';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { getPublisherName } from '@kovani/class-player/utils/people';
import type { UnknownRecord } from '@kovani/platform/read';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

const CONNECTED_GREEN = '#32A071';

interface Props {
  readonly publisher: UnknownRecord;
  /** Defaults to the mentor's name. */
  readonly titleText?: string;
  readonly subText?: string;
  readonly connectingText?: string;
  /** `calling` and `connected` are the two cards of a counselling call. */
  readonly look?: 'plain' | 'inactive' | 'calling' | 'connected';
}

/** The mentor's card, which fills its parent. */
export function LiveMentoringConnectionView(props: Props) {
  // The name is used only when `titleText` is undefined. An empty string is kept and hides the
  // title, as an empty name does.
  const {
    publisher,
    titleText = getPublisherName(publisher),
    subText,
    connectingText,
    look = 'plain',
  } = props;
  const { BODY_BG } = usePlayerTheme();
  const isConnected = look === 'connected';
  const isCalling = look === 'calling';
  // The connected card has a fixed green behind it in every theme, so its title and connecting
  // text take another colour than on the themed background.
  const color = isConnected ? 'BG_MAIN' : 'TEXT_PRIMARY';
  return (
    <View
      style={[
        StyleSheet.absoluteFill,
        STYLES.card,
        { backgroundColor: isConnected ? CONNECTED_GREEN : BODY_BG },
      ]}
    >
      <EducatorAvatarView
        author={publisher}
        avatarSize={120}
        showConnectingText={false}
        darkBg={isConnected}
        isInactive={look === 'inactive'}
      />
      {titleText !== '' && (
        <ThemedText size={20} weight="semibold" color={color} centered>
          {titleText}
        </ThemedText>
      )}
      {subText !== undefined && (
        <ThemedText
          size={14}
          weight={isCalling ? 'semibold' : 'normal'}
          color={isCalling ? 'GREEN' : 'TEXT_SECONDARY'}
          centered
        >
          {subText}
        </ThemedText>
      )}
      <View style={STYLES.foot}>
        <ThemedText size={14} weight="semibold" color={color}>
          {connectingText}
        </ThemedText>
        {isCalling && <SwingingBar />}
      </View>
    </View>
  );
}

function SwingingBar() {
  const { TEXT_PRIMARY } = usePlayerTheme();
  // The initialiser function makes one value for the life of the component; a new one on a later
  // render would cut the bar off from its running animation.
  const [translateX] = useState(() => new Animated.Value(-50));
  useEffect(() => {
    // One swing takes 1250 ms, so a full round takes 2.5 seconds. The loop never ends, and counted
    // as an interaction it would hold back work that waits for interactions to finish.
    const swingTo = (toValue: number) =>
      Animated.timing(translateX, {
        toValue,
        duration: 1250,
        isInteraction: false,
        useNativeDriver: hasNativeDriver,
      });
    // The round ends at -50, where the value began, so it repeats without a jump.
    const swinging = Animated.loop(Animated.sequence([swingTo(50), swingTo(-50)]));
    swinging.start();
    return () => swinging.stop();
  }, [translateX]);
  return (
    <Animated.View style={[STYLES.bar, { backgroundColor: TEXT_PRIMARY, transform: [{ translateX }] }]} />
  );
}

const STYLES = StyleSheet.create({
  card: { alignItems: 'center', justifyContent: 'center', gap: 4, paddingHorizontal: 24, paddingBottom: 48 },
  foot: { position: 'absolute', bottom: 104, alignItems: 'center', gap: 12 },
  bar: { width: 46, height: 4, borderRadius: 2 },
});
