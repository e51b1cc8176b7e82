import { ExitIcon } from '@kovani/class-player/controls/controlIcons';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isLiveClass } from '@kovani/class-player/session/classKind';
import { useClass } from '@kovani/class-player/session/useClass';
import { ViewerCountChip } from '@kovani/class-player/status/ViewerCountChip';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { longScale, moderateScale, shortScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTween } from '@kovani/platform/ui/useTween';
import { Animated, StyleSheet, View } from 'react-native';

const IDLE_FADE_MS = 600;

export function ShowChatButton() {
  const { setIsChatVisible } = useClass();
  const { WHITE } = usePlayerTheme();
  const opacity = useTween(useClassSelector(({ screen }) => screen.isUserIdle) ? 0.4 : 1, IDLE_FADE_MS);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="Show chat"
      style={[STYLES.button, { borderColor: WHITE }]}
      onPress={() => setIsChatVisible(true)}
    >
      <Animated.View style={[StyleSheet.absoluteFill, STYLES.backdrop, { opacity }]} />
      <View>
        <ExitIcon color={WHITE} />
      </View>
    </Pressable>
  );
}

/** Marks screen recordings. It makes way for the controls' title bar and for status messages. */
export function Logo() {
  const isCovered = useClassSelector(
    ({ screen }) => screen.showVideoControls || screen.showRetry || screen.errorStatus !== null,
  );
  return isCovered ? null : (
    <ThemedText aria-hidden weight="bold" size={12} color="GREEN" style={STYLES.logo}>
      kovani
    </ThemedText>
  );
}

export function LiveTagAndPoorConnection() {
  const { RED } = usePlayerTheme();
  const isPoorConnection = useClassSelector(
    ({ screen }) => screen.isPoorConnection && screen.errorStatus === null,
  );
  // The controls have their own live sign.
  const isLive = useClassSelector(
    ({ screen }) => screen.showLiveTag && !screen.showVideoControls && screen.errorStatus === null,
  );
  const viewers = useClassSelector((state) =>
    isLiveClass(state) && !state.screen.showVideoControls && state.screen.errorStatus === null
      ? state.screen.learnersCount
      : 0,
  );
  return (
    <View style={STYLES.tags}>
      {isPoorConnection && (
        <LiveRegion>
          <ThemedText weight="semibold" size={10} color="WHITE" style={[STYLES.tag, STYLES.dark]}>
            Poor connection
          </ThemedText>
        </LiveRegion>
      )}
      {isLive && (
        <ThemedText weight="bold" size={10} color="WHITE" style={[STYLES.tag, { backgroundColor: RED }]}>
          LIVE
        </ThemedText>
      )}
      {viewers > 0 && <ViewerCountChip count={viewers} />}
    </View>
  );
}

const DARK = '#000000b3';

const STYLES = StyleSheet.create({
  button: {
    position: 'absolute',
    right: longScale(10),
    bottom: shortScale(10),
    width: moderateScale(40),
    height: moderateScale(40),
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: moderateScale(20),
    transform: [{ scaleX: -1 }],
  },
  backdrop: { borderRadius: moderateScale(20), backgroundColor: DARK },
  logo: { position: 'absolute', top: 6, left: 12, opacity: 0.6, pointerEvents: 'none' },
  tags: { position: 'absolute', top: 8, right: 8, flexDirection: 'row', gap: 8, pointerEvents: 'none' },
  tag: { paddingHorizontal: 8, paddingVertical: 3, borderRadius: 4, overflow: 'hidden' },
  dark: { backgroundColor: DARK },
});
