/*
 * Pieces shared by the pages and the completion views: messages, images, the card, its button, the
 * dots behind it and the credits bar. They hold no state and draw from their props, the theme and
 * the size of the screen. Styles that need theme colours come from one themed sheet at the end,
 * which each component reads through the current theme.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ShadowImageView } from '@kovani/app/ui-components/images/ShadowImageView';
import {
  KvImage,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { AnimatedProgressBar } from '@kovani/app/ui-components/status/AnimatedProgressBar';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { showToast } from '@kovani/platform/ui/toast';
import type { ComponentProps, ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';

/**
 * One place for the toast's duration and position, so messages from actions and from views look
 * alike.
 */
export const showMessage = (text: string) => showToast(text, { duration: 'long', gravity: 'bottom' });

/** `width` and `ratio` size the image: a share of the screen's width, and its height to its width. */
export function TalkImage({
  name,
  width,
  ratio,
}: {
  readonly name: 'cup' | 'phone';
  readonly width: number;
  readonly ratio: number;
}) {
  // The cup has a separate picture for the dark theme, while the phone uses one picture for both.
  const cup = useKvTheme().dark ? 'ttk-cup-coins-v2-dark.png' : 'ttk/ttk-cup-coins-v2.png';
  const uri = formatUtils.getImageUrl(name === 'cup' ? cup : 'ttk/phone-repeat-user.png');
  // With a width of 0.43 and a ratio of 0.64, a screen 400 wide gives an image 172 wide and about
  // 110 high.
  const size = { width: width * T.SCREEN_WIDTH, height: ratio * width * T.SCREEN_WIDTH };
  return <KvImage source={{ uri }} resizeMode="contain" style={size} />;
}

interface CardProps {
  readonly imageUrl?: string;
  readonly hideBgImage?: boolean;
  /**
   * Lets the content decide the height. Otherwise the card asks for 60% of the window's height.
   */
  readonly autoHeight?: boolean;
  readonly isBgImageDimmed?: boolean;
  readonly children: ReactNode;
}

export function TalkToKovaniCard({
  imageUrl = 'ttk/sheets.png',
  hideBgImage,
  autoHeight,
  isBgImageDimmed,
  children,
}: CardProps) {
  const styles = sheets(useKvTheme());
  // A hook rather than a constant, so the card follows when the window is resized.
  const { height } = useWindowDimensions();
  // On a window 800 high the card asks for 480, and may shrink when the keyboard takes space. Taps
  // persist in the scroll view, so a button in the card reacts at the first tap while the keyboard
  // is open.
  return (
    <ShadowImageView style={[styles.shadow, !autoHeight && { height: 0.6 * height }]}>
      <KvView style={styles.card}>
        {!hideBgImage && (
          <KvImage
            source={{ uri: formatUtils.getImageUrl(imageUrl) }}
            style={[styles.image, isBgImageDimmed && styles.dimmed]}
          />
        )}
        <KvScrollView
          showsVerticalScrollIndicator={false}
          overScrollMode="never"
          keyboardShouldPersistTaps="always"
          contentContainerStyle={styles.content}
        >
          {children}
        </KvScrollView>
      </KvView>
    </ShadowImageView>
  );
}

/** A form's button, which is grey while it can't be pressed. */
export const FormButton = ({ disabled, ...button }: ComponentProps<typeof Button>) => (
  <Button size="fullWidth" type={disabled ? 'disabledVariant' : 'fill'} disabled={disabled} {...button} />
);

/**
 * The dot's size enters both its style and the width of the grid, so it is defined once for the
 * two.
 */
const DOT = scaledSize(6);

export function DotsGrid({
  rowsCount,
  columnsCount,
}: {
  readonly rowsCount: number;
  readonly columnsCount: number;
}) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Just wide enough for one row: each dot takes its own size plus its right margin, and the next
  // one wraps. If that margin changes, this sum must change too, or the rows get a different
  // length.
  const width = columnsCount * (DOT + T.SPACING_MID);
  // Decoration only, so it is hidden from screen readers. It is fainter in the dark theme.
  return (
    <KvView aria-hidden style={[styles.dots, { width, opacity: theme.dark ? 0.05 : 0.2 }]}>
      {[...Array(rowsCount * columnsCount).keys()].map((dot) => (
        <KvView key={dot} style={styles.dot} />
      ))}
    </KvView>
  );
}

/**
 * `total` must be above 0, as it divides. The bar is filled to at least 2%, so a sliver shows
 * before anything is earned: 0 of 30 gives 2, and 20 of 30 about 67.
 */
export function CreditsBar({ earned, total }: { readonly earned: number; readonly total: number }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.credits}>
      <KvView style={styles.count}>
        <KvImage source={{ uri: formatUtils.getImageUrl('ttk/credits-v2.png') }} style={styles.coin} />
        <H1 text={earned} />
        <P text={` / ${total}`} />
      </KvView>
      <Span text="Credits earned" />
      <AnimatedProgressBar fillPercentage={Math.max(2, (100 * earned) / total)} animationDuration={1000} />
    </KvView>
  );
}

/**
 * Built from the theme's colours, so a change of theme gives new styles. `image` is positioned
 * absolutely in the card's corner, where it takes no room from the content, and `card` clips it at
 * the rounded edge.
 */
const sheets = themedSheets((colors) => ({
  // It shrinks above the keyboard, and its content then scrolls.
  shadow: { flexShrink: 1, marginHorizontal: T.SPACING_SMALL, marginBottom: T.SPACING_SMALL },
  card: {
    flexGrow: 1,
    flexShrink: 1,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
    overflow: 'hidden',
  },
  image: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 0.42 * T.SCREEN_WIDTH,
    height: 0.95 * 0.42 * T.SCREEN_WIDTH,
  },
  dimmed: { opacity: 0.25 },
  content: { flexGrow: 1, gap: T.SPACING_SMALL, padding: T.SPACING_MEDIUM },
  dots: { position: 'absolute', left: 0, bottom: 0, flexDirection: 'row', flexWrap: 'wrap' },
  dot: {
    width: DOT,
    height: DOT,
    marginRight: T.SPACING_MID,
    marginBottom: T.SPACING_MID,
    borderRadius: DOT,
    backgroundColor: '#93B112',
  },
  credits: { alignItems: 'center', gap: T.SPACING_MINIMUM, paddingBottom: T.SPACING_MEDIUM },
  count: { flexDirection: 'row', alignItems: 'center' },
  coin: { width: T.ICON_SIZE_SMALL, height: T.ICON_SIZE_SMALL, marginRight: T.SPACING_TINY },
}));
