/*
 * Lays a scrollable card over its parent, with the illustration on a coloured stage above the
 * title, the description and one button. While the card is mounted, `useIntroduction` keeps
 * `isIntroductionOpen` set in the store, and unmounting clears it. The card has no state for being
 * open or closed, so whoever renders it decides how long it stays.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useIntroduction } from './hooks/useIntroduction';
import { KvText } from './KvText';

interface Props {
  /** Drawn in a square in the middle of the upper area. */
  readonly illustration: ReactNode;
  readonly title: string;
  readonly description: string;
  readonly buttonText: string;
  /**
   * A press does nothing beyond this call. The owner has to stop rendering the card, or the
   * introduction stays open in the store.
   */
  readonly onAction: () => void;
  /** The upper area's background. */
  readonly color: string;
  readonly automationIds?: Readonly<Partial<Record<'lottie' | 'title' | 'description' | 'button', string>>>;
}

/** Covers a sidebar panel to introduce it. */
export function WalkthroughCard({
  illustration,
  title,
  description,
  buttonText,
  onAction,
  color,
  automationIds: ids,
}: Props) {
  // The button swaps the card's colours, TEXT_PRIMARY behind a BG_MAIN label, so it stands out in
  // whichever theme is active.
  const { BG_MAIN, TEXT_PRIMARY, TEXT_SECONDARY } = usePlayerTheme();
  // The store holds a plain boolean, not a count. With two introductions mounted at once, the
  // first to unmount would clear it for both.
  useIntroduction();
  return (
    <ScrollView
      contentContainerStyle={STYLES.content}
      style={[StyleSheet.absoluteFill, STYLES.card, { backgroundColor: BG_MAIN }]}
    >
      <View testID={ids?.lottie} style={[STYLES.stage, { backgroundColor: color }]}>
        <View style={STYLES.square}>{illustration}</View>
      </View>
      <View style={STYLES.texts}>
        <Beginning label={title} of="introduction">
          <KvText testID={ids?.title} weight="bold" style={[STYLES.title, { color: TEXT_PRIMARY }]}>
            {title}
          </KvText>
        </Beginning>
        <KvText testID={ids?.description} style={[STYLES.description, { color: TEXT_SECONDARY }]}>
          {description}
        </KvText>
        <Pressable
          role="button"
          testID={ids?.button}
          onPress={onAction}
          style={({ pressed }) => [
            STYLES.button,
            { backgroundColor: TEXT_PRIMARY, opacity: pressed ? 0.8 : 1 },
          ]}
        >
          <KvText weight="bold" style={[STYLES.label, { color: BG_MAIN }]}>
            {buttonText}
          </KvText>
        </Pressable>
      </View>
    </ScrollView>
  );
}

/**
 * The square takes its size from the stage's height, so a stage 200 high gives 200 × 200.
 * `maxWidth` keeps it from growing wider than a narrow stage.
 */
const STYLES = StyleSheet.create({
  card: { zIndex: 1 },
  // With a large font the texts need more than the panel, and then the picture makes room.
  content: { flexGrow: 1 },
  stage: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  square: {
    height: '100%',
    maxWidth: '100%',
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  texts: { padding: moderateScale(12), gap: moderateScale(4) },
  title: { fontSize: moderateScale(14), lineHeight: moderateScale(20) },
  description: { fontSize: moderateScale(10), lineHeight: moderateScale(14) },
  button: {
    minHeight: moderateScale(40),
    marginTop: moderateScale(8),
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { fontSize: moderateScale(12) },
});
