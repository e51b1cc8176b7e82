/*
 * Draws a pressable card with a title, a subtitle and an optional icon, either as a column or as a
 * row. `isNewListCard` chooses the layout, and with it the icon size and the text alignment; the
 * heading also depends on `bigHeading`. Presses arrive through `CardLink` at one handler, which
 * decides whether the callback gets arguments.
 */
import { CardLink } from '@kovani/app/ui-components/composite/cardParts/CardLink';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import {
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3Bold, H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewProps, ViewStyle } from 'react-native';

interface Props extends ThemedProps {
  readonly id?: string;
  readonly title?: string;
  readonly subTitle?: string;
  /** An image URL. */
  readonly icon?: string;
  readonly bigHeading?: boolean;
  /** Puts the icon beside the text instead of above it. */
  readonly isNewListCard?: boolean;
  readonly relativeLink?: string;
  /** Called without arguments for a card without an id. */
  readonly onPress?: (id?: string, relativeLink?: string) => void;
  /**
   * Measures the inner view with the padding and background, not the surrounding link.
   */
  readonly onLayout?: ViewProps['onLayout'];
  readonly style?: StyleProp<ViewStyle>;
}

class ListCardView extends ContentCard<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'listCard', 'Component Name': 'ListCard' };
  }

  /**
   * An empty id counts as no id, and then the link is not passed on either.
   */
  private readonly press = () => {
    const { id, relativeLink, onPress } = this.props;
    if (id) onPress?.(id, relativeLink);
    else onPress?.();
  };

  override render() {
    // The title and subtitle elements are rendered even without their props; only the icon is left
    // out. The caller's `style` is applied last, so it can override the size set by either layout.
    const { theme, title = '', subTitle = '', icon, bigHeading, isNewListCard, onLayout, style } = this.props;
    const styles = sheets(theme);
    // With `bigHeading` a row gets `H3Bold` and a column gets `H2`. Without it both get `H4`.
    const Heading = bigHeading ? (isNewListCard ? H3Bold : H2) : H4;
    // Only the column centres its text.
    const text = isNewListCard ? undefined : CENTRED;
    return (
      <CardLink onPress={this.press}>
        <KvView onLayout={onLayout} style={[styles.card, isNewListCard ? styles.row : styles.column, style]}>
          {icon ? (
            <KvImage
              source={{ uri: icon }}
              resizeMode="contain"
              style={isNewListCard ? styles.smallIcon : styles.icon}
            />
          ) : null}
          <KvView style={styles.texts}>
            <Heading
              text={title}
              numberOfLines={2}
              style={[text, bigHeading && isNewListCard && styles.bigTitle]}
            />
            <Span text={subTitle} numberOfLines={2} ellipsizeMode="tail" style={text} />
          </KvView>
        </KvView>
      </CardLink>
    );
  }
}

const CENTRED = { textAlign: 'center' } as const;

/**
 * The column has a fixed width and can grow taller than its minimum, while the row has a fixed
 * height and no width of its own. `bigTitle` applies only to a row with `bigHeading`; it limits
 * the title's width, so that a long title wraps to its second line and is then cut.
 */
const sheets = themedSheets((colors) => ({
  card: {
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.cardBg,
  },
  column: {
    width: 129,
    minHeight: 78,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.12)',
  },
  row: {
    height: scaledSize(78),
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  icon: { width: scaledSize(60), height: scaledSize(60) },
  smallIcon: { width: scaledSize(42), height: scaledSize(42) },
  texts: { flexShrink: 1, gap: T.SPACING_DWARF },
  bigTitle: { maxWidth: scaledSize(120), fontSize: T.H4_SIZE },
}));

/** A small card with an icon and a label, such as a topic. */
export const ListCard = withKvTheme(ListCardView);
