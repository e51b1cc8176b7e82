import { type GlyphNames, Icon, type IconProps, isGlyph } from '@kovani/app/ui-components/icons/Icon';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  AnalyticsComponent,
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import type { StyleProp, ViewStyle } from 'react-native';

export const accountItemTypes = {
  MESSAGE: 'MESSAGE',
  CREDITS: 'CREDITS',
  REFER: 'REFER',
  BECOME_EDUCATOR: 'BECOME_EDUCATOR',
  DOWNLOADS: 'DOWNLOADS',
  LISTS: 'LISTS',
  SETTINGS: 'SETTINGS',
  REPORT: 'REPORT',
  GOALS: 'GOALS',
  LANGUAGE: 'LANGUAGE',
  WATCH_HISTORY: 'WATCH_HISTORY',
} as const;

export type AccountItemType = Exclude<keyof typeof accountItemTypes, 'LANGUAGE' | 'WATCH_HISTORY'>;

interface ItemProps extends ThemedProps {
  readonly title?: string;
  readonly type?: AccountItemType;
  readonly onPress?: (type: AccountItemType) => void;
  /** If false, the image at `iconUrl` is shown instead of an icon. */
  readonly isMaterialIconUsed?: boolean;
  readonly iconColor?: IconProps['color'];
  readonly iconUrl?: string;
  readonly hasUnreadMessages?: boolean;
  readonly textColor?: string;
  readonly removeTextTopPadding?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

type Props = ItemProps & GlyphNames<'iconName'>;

class AccountGridItemView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    const { title = '' } = this.props;
    this.analyticsData = { key: 'account_list', 'Component Name': 'AccountGridItem', 'Action Name': title };
  }

  private readonly press = () => {
    const { type = accountItemTypes.MESSAGE, onPress } = this.props;
    onPress?.(type);
  };

  override render() {
    const { theme, title = '', hasUnreadMessages, textColor, removeTextTopPadding, style } = this.props;
    const styles = sheets(theme);
    return (
      <KvTouchable
        aria-label={hasUnreadMessages ? `${title}, new` : undefined}
        onPress={this.press}
        style={[styles.cell, style]}
      >
        <KvView>
          {this.renderIcon()}
          {hasUnreadMessages && <KvView style={styles.dot} />}
        </KvView>
        <Span
          text={title}
          style={[
            styles.title,
            !removeTextTopPadding && styles.apart,
            textColor ? { color: textColor } : undefined,
          ]}
        />
      </KvTouchable>
    );
  }

  private renderIcon() {
    const { iconName, isMaterialIconUsed = true, kvIcon, iconColor = 'heading', iconUrl } = this.props;
    if (!isMaterialIconUsed) {
      return (
        <KvImage source={{ uri: iconUrl }} resizeMode="cover" style={sheets(this.props.theme).picture} />
      );
    }
    const icon = { kvIcon, name: iconName };
    return isGlyph(icon) ? <Icon {...icon} size="small" color={iconColor} /> : null;
  }
}

const sheets = themedSheets((colors) => ({
  cell: {
    width: '25%',
    alignItems: 'center',
    paddingVertical: T.SPACING_SMALL,
    backgroundColor: colors.white,
  },
  picture: { width: T.SPACING_MEDIUM, height: T.SPACING_MEDIUM },
  dot: {
    ...circle(T.SPACING_TINY),
    position: 'absolute',
    right: T.SPACING_DWARF,
    bottom: T.SPACING_DWARF,
    backgroundColor: T.COLOR_HIGHLIGHT,
  },
  title: { textAlign: 'center' },
  apart: { marginTop: T.SPACING_TINY },
}));

/** A tile in the account screen's four-column grid. */
export const AccountGridItem = withKvTheme(AccountGridItemView);
