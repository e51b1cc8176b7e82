/*
 * Draws the top of the contest home, both as the real header and as the placeholder that stands in
 * while the page loads. Neither keeps state of its own: what they show and what a press does come
 * in through props. Both put their text or bars in the same narrow column under the same back
 * arrow, which keeps the layout alike when the content replaces the placeholder.
 */
import { bar, ROW, SquareImage } from '@kovani/app/components/contest/contestParts';
import { UpcomingContestSkeleton } from '@kovani/app/components/contest/UpcomingContestCard';
import type { ContestTexts } from '@kovani/app/models/contest/contest';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

/**
 * On a screen 400 wide this gives 172. The header also uses it as its minimum height, because the
 * picture is positioned absolutely and adds no height itself.
 */
export const PICTURE_SIZE = 0.43 * T.SCREEN_WIDTH;

/**
 * Exported because the contest screen's failure view is drawn without the header and needs its own
 * way back.
 */
export const BackArrow = ({ onPress }: { readonly onPress: () => void }) => (
  <HeaderIcon iconName="arrow-back" style={styles.back} onPress={onPress} />
);

/**
 * The callbacks for the back arrow and the button stay together in `props` in the component, while
 * the title's callback is taken out because its presence also decides how the title looks.
 */
interface Props {
  /** Missing if the content server failed; the back arrow and the class remain. */
  readonly texts: ContestTexts['appHeader'];
  /**
   * Shown as the title whether or not the texts have arrived.
   */
  readonly selectedFilterText: string;
  /** Adds the selling points and the button. */
  readonly isFull: boolean;
  /** Given only if there is another class to choose. */
  readonly onHeaderTitlePress?: () => void;
  readonly onBackIconPress: () => void;
  /**
   * Can be called only when the header is full and its texts are present, since the button is not
   * drawn otherwise.
   */
  readonly onActionButtonPress: () => void;
}

/**
 * Each part depends on its own input. Without texts the picture, the points and the button are
 * left out; without a title callback the touchable is disabled and loses its down arrow.
 */
export function ContestPageHeader({
  texts,
  selectedFilterText,
  isFull,
  onHeaderTitlePress,
  ...props
}: Props) {
  const { colors } = useKvTheme();
  return (
    <LinearGradientView colors={[colors.bg, colors.bg, colors.bg, colors.cardBgV1]} style={styles.header}>
      <KvView style={styles.picture}>{texts && <SquareImage uri={texts.image} size={PICTURE_SIZE} />}</KvView>
      <BackArrow onPress={props.onBackIconPress} />
      <KvView style={styles.column}>
        <P bold text={texts?.title} />
        <KvTouchable disabled={!onHeaderTitlePress} style={styles.title} onPress={onHeaderTitlePress}>
          <H1 text={selectedFilterText} style={styles.className} />
          {onHeaderTitlePress && <Icon kvIcon name="keyboard-arrow-down" color="heading" />}
        </KvTouchable>
        {isFull && texts && (
          <>
            {texts.info.map(({ icon, text }, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: texts can repeat, and the lines hold no state.
              <KvView key={index} style={ROW}>
                <SquareImage uri={icon} size={scaledSize(18)} />
                <Span text={text} style={styles.point} />
              </KvView>
            ))}
            <Button
              size="wrapText"
              type="hollow"
              label={texts.actionText}
              themeColor={colors.textSecondary}
              style={styles.button}
              onPress={props.onActionButtonPress}
            />
          </>
        )}
      </KvView>
    </LinearGradientView>
  );
}

/**
 * The placeholder uses each shape's width as its React key, so a new bar needs a width that no
 * other bar has. The last one spreads its shape to add a margin.
 */
const BARS = [
  bar(75, 17),
  bar(101, 34),
  bar(223, 18),
  bar(203, 18),
  bar(183, 18),
  bar(97, 32),
  { ...bar(150, 22), marginVertical: T.SPACING_TINY },
];

export function ContestHomePlaceholder({ onBack }: { readonly onBack: () => void }) {
  // One position is shared by all the bars here, so they shimmer in step.
  const position = useShimmerPosition();
  return (
    <KvView>
      <BackArrow onPress={onBack} />
      <KvView role="progressbar" aria-label="Loading" style={styles.column}>
        {BARS.map((shape) => (
          <Shimmer key={shape.width} shimmerPosition={position} style={shape} />
        ))}
      </KvView>
      <UpcomingContestSkeleton />
    </KvView>
  );
}

/**
 * The column takes 62% and the picture 43% of the screen's width, so on a screen 400 wide they
 * overlap by 20. The picture comes first in the header, which keeps the text above it. A long
 * class name shrinks to leave room for the down arrow.
 */
const styles = {
  header: { minHeight: PICTURE_SIZE },
  back: { alignSelf: 'flex-start' },
  picture: { position: 'absolute', top: 0, right: 0 },
  column: { width: '62%', gap: T.SPACING_TINY, paddingLeft: T.SPACING_SMALL, paddingBottom: T.SPACING_SMALL },
  title: { flexDirection: 'row', alignItems: 'center' },
  className: { flexShrink: 1, fontSize: T.fontSize28, fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  point: { flex: 1 },
  button: { alignSelf: 'flex-start', marginTop: T.SPACING_TINY },
} as const;
