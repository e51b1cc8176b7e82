import type { EditionFeature } from '@kovani/app/store/slices/sorvex';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventRedirection,
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

export type Edition = 'TESK' | 'ZELRA' | 'SORVEX';

/** Each edition includes everything that the ones below it do. */
const includes = (edition: Edition, { isTesk, isZelra, isSorvex }: EditionFeature) =>
  isTesk || (isZelra && edition !== 'TESK') || (isSorvex && edition === 'SORVEX');

interface Props {
  readonly features: readonly EditionFeature[];
  readonly editions: readonly Edition[];
  readonly chosen: Edition;
  readonly onChoose: (edition: Edition) => void;
  readonly eventRedirection: EventRedirection;
}

const TITLE_HEIGHT = 38;
const GAP = 6;

/** The marks sit in the rows, so they stay level with names of any length; the columns lie over them. */
export function ComparisonTable({ features, editions, chosen, onChoose, eventRedirection }: Props) {
  const theme = useKvTheme();
  const { colors, dark } = theme;
  const styles = sheets(theme);
  const cell = { width: scaledSize(editions.length > 2 ? 62 : 80) };
  const colorOf = (edition: Edition) => (edition === chosen ? colors.success : colors.iconInactive);
  return (
    <KvView style={styles.table}>
      {features.map((feature, index) => (
        <KvView
          key={feature.name}
          // The server's row colours are meant for the light theme.
          style={[
            styles.row,
            index > 0 && styles.divided,
            feature.bgColor !== '' && { backgroundColor: dark ? colors.cardBg : feature.bgColor },
          ]}
        >
          {feature.isHeader && (
            <KvImage source={{ uri: feature.image }} resizeMode="contain" style={styles.image} />
          )}
          <Span color="primary" bold={feature.isHeader} text={feature.name} style={styles.name} />
          {editions.map((edition) => {
            const isIncluded = includes(edition, feature);
            return (
              <KvView
                key={edition}
                accessible
                role="img"
                aria-label={`${isIncluded ? 'In' : 'Not in'} ${edition}`}
                style={[styles.mark, cell]}
              >
                <Icon
                  kvIcon
                  size="mid_save"
                  name={isIncluded ? 'check' : 'close'}
                  color={isIncluded ? colorOf(edition) : colors.halfGrey}
                />
              </KvView>
            );
          })}
        </KvView>
      ))}
      <KvView role="radiogroup" style={styles.columns}>
        {editions.map((edition) => (
          <KvTouchable
            key={edition}
            accessibilityRole="radio"
            aria-checked={edition === chosen}
            onPress={() => onChoose(edition)}
            uiKey={`${edition.toLowerCase()}_block`}
            eventRedirection={eventRedirection}
            style={[styles.column, cell, edition === chosen && { borderColor: colors.success }]}
          >
            <Span bold text={edition} style={{ color: colorOf(edition) }} />
          </KvTouchable>
        ))}
      </KvView>
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  table: { paddingTop: TITLE_HEIGHT, paddingBottom: 14, marginBottom: T.SPACING_SMALL },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: GAP,
    minHeight: 48,
    paddingVertical: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
  },
  divided: { borderTopWidth: T.BORDER_WIDTH, borderTopColor: colors.dividerLight },
  image: { width: 32, height: 32 },
  name: { flex: 1, lineHeight: 1.5 * T.SPAN_SIZE },
  mark: { alignItems: 'center' },
  columns: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: T.SPACING_SMALL,
    flexDirection: 'row',
    gap: GAP,
  },
  column: {
    alignItems: 'center',
    paddingTop: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH_MID,
    borderColor: colors.halfGrey,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
}));
