import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  readonly symbol: string;
  readonly text: string;
  readonly color: string;
  readonly ground: string;
}

/** A tinted strip with a currency badge. */
export function AmountBanner({ symbol, text, color, ground }: Props) {
  const { colors } = useKvTheme();
  return (
    <KvView style={[styles.strip, { backgroundColor: ground }]}>
      <KvView style={[styles.badge, { backgroundColor: color }]}>
        <Span bold text={symbol} style={{ color: colors.onAccent }} />
      </KvView>
      <Span text={text} style={{ color }} />
    </KvView>
  );
}

const centred = { alignItems: 'center', justifyContent: 'center' } as const;
const styles = {
  strip: {
    ...centred,
    flexDirection: 'row',
    gap: T.SPACING_TINY,
    minHeight: scaledSize(26),
    borderRadius: T.BORDER_RADIUS,
  },
  badge: { ...centred, width: scaledSize(18), height: scaledSize(18), borderRadius: scaledSize(9) },
} as const;
