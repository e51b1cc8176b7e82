import { readableColor } from '@kovani/app/theme/readableColor';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  AnalyticsComponent,
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';

interface MenuItem {
  /** The label under the icon. */
  readonly name: string;
  /** A name from the app's icon font. */
  readonly icon: KvGlyph;
  readonly onPress: () => void;
}

interface MarkedItem extends MenuItem {
  readonly showRedDot?: boolean;
}

interface Props<Item> extends EventProps {
  readonly item: Item;
}

/** A button in the bar under a course's header, such as "Share". */
export class GridMenuItem extends AnalyticsComponent<Props<MarkedItem>> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'grid_menu_item', 'Component Name': 'GridMenuItem' };
  }

  override render() {
    const { icon, showRedDot } = this.props.item;
    return (
      <GridButton {...this.props}>
        <Icon kvIcon name={icon} size="small" color="inactive_v1" />
        {showRedDot && <RedDot />}
      </GridButton>
    );
  }
}

/** A variant with a short text beside a small icon, such as the learner's rating. */
export class GridMenuItemWithText extends AnalyticsComponent<
  Props<MenuItem & { readonly text: string | number }>
> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'grid_menu_item_with_text', 'Component Name': 'GridMenuItemWithText' };
  }

  override render() {
    const { icon, text } = this.props.item;
    return (
      <GridButton {...this.props}>
        <P bold color="primary" text={text} />
        <Icon kvIcon name={icon} size="tiny" color="inactive_v1" />
      </GridButton>
    );
  }
}

function GridButton({ item, children, ...events }: Props<MarkedItem> & { readonly children: ReactNode }) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  return (
    <KvTouchable
      {...events}
      aria-label={item.showRedDot ? `${item.name}, new` : undefined}
      onPress={item.onPress}
      testId={`grid_item_press_${item.name}`}
      style={styles.button}
    >
      <KvView style={styles.disc}>{children}</KvView>
      <Span
        text={item.name}
        numberOfLines={2}
        style={[styles.name, { color: readableColor(theme.colors.iconInactiveV1, theme) }]}
      />
    </KvTouchable>
  );
}

const RedDot = () => <KvView style={sheets(useKvTheme()).dot} />;

const sheets = themedSheets((colors) => ({
  button: { flex: 1, alignItems: 'center', gap: T.SPACING_TINY },
  disc: {
    ...circle(T.BUTTON_HEIGHT_DEFAULT),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_DWARF,
    backgroundColor: colors.cardBgV1,
  },
  name: { textAlign: 'center' },
  dot: {
    ...circle(scaledSize(8)),
    position: 'absolute',
    top: scaledSize(4),
    right: scaledSize(4),
    backgroundColor: colors.error,
  },
}));
