import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H4 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  readonly comprehension: string;
  readonly noRadius?: boolean;
  readonly persistentScrollbar?: boolean;
  readonly goToImage?: (url: string) => void;
}

export function ComprehensionPassageCard({ comprehension, noRadius, persistentScrollbar, goToImage }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  return (
    <KvView style={[styles.card, noRadius && styles.square]}>
      <KvView style={styles.band}>
        <Icon kvIcon name="file-text" size="mid" color="verified" />
        <H4 text="Comprehension passage" style={styles.label} />
      </KvView>
      <KvScrollView nestedScrollEnabled persistentScrollbar={persistentScrollbar} style={styles.scroller}>
        <HtmlContent
          html={comprehension}
          customFontColor={theme.colors.heading}
          parentBgMode="cardBg"
          onImageClicked={goToImage}
          style={styles.text}
        />
      </KvScrollView>
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  card: {
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
    overflow: 'hidden',
  },
  square: { borderRadius: 0 },
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_XSMALL,
    backgroundColor: colors.lightBlue,
  },
  label: { color: colors.blue },
  scroller: { maxHeight: scaledSize(200) },
  text: { padding: T.SPACING_XSMALL },
}));
