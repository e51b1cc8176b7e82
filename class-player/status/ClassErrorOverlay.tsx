/*
 * Dims the class after a failure and offers two ways on: a retry through the onRetry prop, or
 * leaving through the session's close. The store's screen and class state pick one set of texts,
 * while the button does the same in each case. TapGuard is rendered last, above the card and the
 * close button.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { StyleSheet, View } from 'react-native';

const CONNECTION = 'Problem connecting';
/**
 * Each entry is title, message and button label, in that order. As const keeps them as fixed
 * tuples, so taking them apart gives three strings and not possibly undefined values.
 */
const TEXTS = {
  otherDevice: [CONNECTION, 'Multiple devices are streaming the same class.', 'Log out other devices'],
  solution: [CONNECTION, 'There was a problem playing the solution. Please try again.', 'Try again'],
  class: [CONNECTION, 'There was a problem connecting to class. Please try again.', 'Try again'],
  download: [
    'Problem with the download',
    'The downloaded class can’t be played. Go online to watch it, or download it again.',
    'Try again',
  ],
} as const;

/** Offers to start the class again after it failed. */
export function ClassErrorOverlay() {
  const { props, close } = useClass();
  // BLACK has to be a six-digit hex colour, because 80 is appended to it as the alpha part: 128 of
  // 255, or about half opaque.
  const { BLACK, WHITE, BG_MAIN } = usePlayerTheme();
  // The first match wins, so a class open elsewhere is reported even if it is also downloaded and
  // offline. The selector returns one of the constant tuples, not a new array, so its result stays
  // identical while the case stays the same.
  const [title, message, button] = useClassSelector(({ screen, classData }) => {
    if (screen.connectedInDifferentTab) return TEXTS.otherDevice;
    if (classData.isDownloaded && !screen.hasInternet) return TEXTS.download;
    return classData.isDoubtMode ? TEXTS.solution : TEXTS.class;
  });
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.layer, { backgroundColor: `${BLACK}80` }]}>
      <View style={[STYLES.card, { backgroundColor: BG_MAIN }]}>
        <Beginning label={`${title}. ${message}`} of={title}>
          <ThemedText size={16} weight="semibold">
            {title}
          </ThemedText>
          <ThemedText size={13} color="TEXT_SECONDARY" style={STYLES.message}>
            {message}
          </ThemedText>
        </Beginning>
        <PlayerButton type="PRE_SUB" text={button} onPress={props.onRetry} />
      </View>
      <Pressable
        role="button"
        aria-label="Leave class"
        hitSlop={8}
        onPress={() => close()}
        style={STYLES.close}
      >
        <KvIcon name="close" size={24} color={WHITE} />
      </Pressable>
      <TapGuard />
    </View>
  );
}

/**
 * The minimum takes over below a width of 700: on 360, 40% would be 144, so the card stays at 280,
 * while on 800 it is 320 wide.
 */
const STYLES = StyleSheet.create({
  layer: { alignItems: 'center', justifyContent: 'center' },
  // Solutions play upright, where 40% would be too narrow to read.
  card: { width: '40%', minWidth: 280, padding: 20, borderRadius: 8 },
  message: { marginTop: 6, marginBottom: 20 },
  close: {
    position: 'absolute',
    top: 16,
    left: 12,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
