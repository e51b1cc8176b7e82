/*
 * Draws a pressable card saying that the test isn't in the learner's plan, and leaves the way to
 * the upgrade to the caller's press handler.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';

/** Stands in for the start button when the light edition doesn't include the test. */
export function UpgradeCard(props: EventProps & { readonly onPress: () => void }) {
  // The event fields travel with the props onto the touchable, so the card needs no reporting code
  // of its own. `style` follows the spread there and so wins over a style among the props.
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable {...props} style={styles.card}>
      <Icon kvIcon name="lock" color="heading" />
      <KvView style={styles.texts}>
        <H3 text="This test isn't part of your plan" />
        <Span text="Upgrade your subscription to take it" />
      </KvView>
      <Icon kvIcon name="chevron-right" color="heading" />
    </KvTouchable>
  );
}

const sheets = themedSheets((colors) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    margin: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBgV5,
  },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
}));
