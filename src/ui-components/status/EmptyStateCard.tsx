import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ImageStyle, StyleProp } from 'react-native';
import { Button } from '../controls/Button';
import { Icon } from '../icons/Icon';
import {
  AnalyticsComponent,
  KvImage,
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { H2 } from '../primitives/texts';

interface Props extends ThemedProps {
  readonly title: string;
  /** May contain the `ICON_BOUNDARY` marker, which is replaced by the icon. */
  readonly subTitle: string;
  /** Glyph name in the app's icon font. */
  readonly iconName?: KvGlyph;
  readonly imageUrl?: string;
  readonly imageStyle?: StyleProp<ImageStyle>;
  readonly action?: { readonly label: string; readonly onPress?: () => void };
}

class EmptyStateCardView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'empty_state_card', 'Component Name': 'Empty State Card' };
  }

  override render() {
    const { theme, title, subTitle, iconName, imageUrl, imageStyle, action } = this.props;
    const styles = sheets(theme);
    const [before, after] = subTitle.split(T.ICON_BOUNDARY);
    return (
      <KvView style={styles.card}>
        {iconName && (
          <KvView style={styles.badge}>
            <Icon kvIcon name={iconName} color="inactive" size="large" />
          </KvView>
        )}
        <KvImage source={{ uri: imageUrl }} style={[styles.picture, imageStyle]} />
        <H2 text={title} style={styles.title} />
        <KvText style={styles.text}>
          {before}
          {after !== undefined && <Icon kvIcon name={iconName} color="secondary" size="mid" />}
          {after}
        </KvText>
        {action && (
          <KvView style={styles.action}>
            <Button type="hollow" size="fullWidth" label={action.label} onPress={action.onPress} />
          </KvView>
        )}
      </KvView>
    );
  }
}

const sheets = themedSheets((colors) => ({
  card: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: T.SPACING_MEDIUM },
  badge: {
    width: T.THUMBNAIL_WIDTH,
    height: T.THUMBNAIL_WIDTH,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.SPACING_SMALL,
    backgroundColor: colors.cardBgV1,
  },
  picture: { width: scaledSize(136), height: scaledSize(123) },
  title: { marginTop: T.SPACING_MEDIUM, textAlign: 'center' },
  text: {
    marginTop: T.SPACING_TINY,
    textAlign: 'center',
    color: colors.textSecondary,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.P_SIZE,
    lineHeight: T.P_LINE_HEIGHT,
  },
  action: {
    flexDirection: 'row',
    alignSelf: 'stretch',
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    marginTop: T.SPACING_MEDIUM,
  },
}));

/** A list's empty state, with a hint on how to fill it. */
export const EmptyStateCard = withKvTheme(EmptyStateCardView);
