import { SquareImage } from '@kovani/app/components/contest/contestParts';
import type { ContestBadge } from '@kovani/app/models/contest/contest';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props {
  readonly badgeData: ContestBadge;
  /** "light" is for cards; by default the texts are white, for a purple page. */
  readonly colorTheme?: 'light';
  readonly hideDescription?: boolean;
  readonly titleFontSize?: number;
  readonly style?: StyleProp<ViewStyle>;
}

export function ContestBadgeView({ badgeData, colorTheme, hideDescription, titleFontSize, style }: Props) {
  const { icon, count, name, description } = badgeData;
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { heading, textSecondaryV8, whitePure } = theme.colors;
  const [nameColor, descriptionColor] =
    colorTheme === 'light' ? [heading, textSecondaryV8] : [whitePure, whitePure];
  const nameSize = titleFontSize !== undefined && {
    fontSize: titleFontSize,
    lineHeight: 1.5 * titleFontSize,
  };
  return (
    <KvView style={[styles.badge, style]}>
      <KvView style={styles.box}>
        <SquareImage uri={icon} size={scaledSize(120)} />
        {count > 1 && (
          <KvView style={styles.count}>
            <Span bold color="white" text={count} />
          </KvView>
        )}
      </KvView>
      <H3 text={name} numberOfLines={2} style={[styles.text, { color: nameColor }, nameSize]} />
      {!hideDescription && (
        <P text={description} numberOfLines={2} style={[styles.text, { color: descriptionColor }]} />
      )}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  badge: { alignItems: 'center', gap: T.SPACING_MINIMUM },
  box: { height: scaledSize(140), alignItems: 'center' },
  count: {
    ...circle(T.SPACING_MEDIUM),
    position: 'absolute',
    bottom: 5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.heading,
  },
  text: { maxWidth: scaledSize(280), textAlign: 'center' },
}));
