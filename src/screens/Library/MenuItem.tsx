import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  AnalyticsComponent,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { StyleProp, TextStyle } from 'react-native';

interface Props extends ThemedProps {
  readonly title: string;
  /** Shown before the arrow. */
  readonly detail?: string;
  /** A name from the app's icon font. */
  readonly iconName: KvGlyph;
  /** Hides the icon's round background. */
  readonly noBackground?: boolean;
  readonly showDivider?: boolean;
  readonly textStyle?: StyleProp<TextStyle>;
  readonly onPress?: () => void;
}

class MenuItemView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'menu_item', 'Component Name': 'Menu Item' };
  }

  override render() {
    const { theme, title, detail, iconName, noBackground, showDivider, textStyle, onPress } = this.props;
    return (
      <>
        <KvTouchable onPress={onPress} style={STYLES.row}>
          {noBackground ? (
            <Icon kvIcon name={iconName} size="small" color="heading" />
          ) : (
            <KvView style={[STYLES.badge, { backgroundColor: theme.colors.halfGreyVariant }]}>
              <Icon kvIcon name={iconName} size="small" color={theme.colors.menuIcon} />
            </KvView>
          )}
          <P color="primary" text={title} style={[STYLES.title, textStyle]} />
          {detail !== undefined && <P text={detail} />}
          <Icon kvIcon name="chevron-right" />
        </KvTouchable>
        {showDivider && <Divider />}
      </>
    );
  }
}

const STYLES = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    minHeight: T.SPACING_XXLARGE,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_TINY,
  },
  badge: { ...circle(T.PROFILE_PHOTO_SIZE_MEDIUM), alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1 },
} as const;

/** A navigation row: icon, title and arrow. */
export const MenuItem = withKvTheme(MenuItemView);
