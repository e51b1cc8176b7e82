/*
 * Dims a part of a locked result and lays an upgrade prompt over it that seems to stand still
 * while the learner scrolls past. Layout callbacks put the block's position and the prompt's
 * height into state, and promptScrollRange turns those into a mapping from scroll offset to a
 * shift of the prompt. The parent owns the scroll value and must feed it, or the prompt stays
 * where it is.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  type EventProps,
  type KvAnimated,
  KvAnimatedView,
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { type ReactNode, useMemo, useState } from 'react';
import { Dimensions } from 'react-native';

const MARGIN = T.SPACING_MEDIUM;

interface UpgradePrompt extends EventProps {
  readonly testTitle: string;
  readonly label: string;
  readonly onPress: () => void;
}

interface Props {
  readonly scrollY: KvAnimated.Value;
  readonly prompt: UpgradePrompt;
  readonly children: ReactNode;
}

/** The scroll offsets between which the prompt stays in the middle of the screen, and how far that moves it. */
function promptScrollRange(
  block: { readonly y: number; readonly height: number },
  promptHeight: number,
  viewHeight: number,
) {
  // The prompt rests at block.y + MARGIN on the page, so this is the offset at which it sits
  // centred. With y 1000, margin 20, a view of 700 and a prompt of 300, start is 1020 - 200 = 820.
  // A block 900 high leaves 900 - 300 - 40 = 560 to travel, so offsets 820 to 1380 map to shifts 0
  // to 560.
  const start = block.y + MARGIN - (viewHeight - promptHeight) / 2;
  const length = Math.max(0, block.height - promptHeight - 2 * MARGIN);
  // The input range is kept at least 1 wide, because interpolation needs two distinct ends. The
  // output keeps the true length, so a prompt that fills its block doesn't move at all.
  return { inputRange: [start, start + Math.max(1, length)], outputRange: [0, length] };
}

/** Covers a part of a locked result. It must be a direct child of the scroll view, whose offset it follows. */
export function CoveredBlock({ scrollY, prompt: { testTitle, ...button }, children }: Props) {
  const styles = sheets(useKvTheme());
  const [block, setBlock] = useState({ y: 0, height: 0 });
  const [promptHeight, setPromptHeight] = useState(0);
  // Rebuilt whenever a layout callback reports a new size. Clamping holds the prompt at the top of
  // the block before the range and at the bottom after it; without it the shift would carry on
  // past both ends.
  const translateY = useMemo(
    () =>
      scrollY.interpolate({
        ...promptScrollRange(block, promptHeight, Dimensions.get('window').height - T.SPACING_XXXXLARGE),
        extrapolate: 'clamp',
      }),
    [scrollY, block, promptHeight],
  );
  return (
    <KvView style={styles.block} onLayout={({ nativeEvent }) => setBlock(nativeEvent.layout)}>
      <KvView aria-hidden style={styles.covered}>
        {children}
      </KvView>
      <KvAnimatedView
        style={[styles.prompt, { transform: [{ translateY }] }]}
        onLayout={({ nativeEvent }) => setPromptHeight(nativeEvent.layout.height)}
      >
        <Picture name="locked" size={scaledSize(80)} style={styles.picture} />
        <KvText style={styles.sentence}>
          Upgrade to Zelra and get detailed insights about your{' '}
          <KvText style={[styles.sentence, styles.title]}>{testTitle}</KvText> test
        </KvText>
        <ButtonRow>
          <Button {...button} size="fullWidth" />
        </ButtonRow>
      </KvAnimatedView>
    </KvView>
  );
}

/**
 * The prompt is positioned absolutely and adds nothing to the block's height, so minHeight keeps
 * room for it over short content. Content beyond maxHeight is cut off by the hidden overflow.
 */
const sheets = themedSheets((colors) => ({
  block: { minHeight: scaledSize(340), maxHeight: scaledSize(900), overflow: 'hidden' },
  covered: { opacity: 0.15, pointerEvents: 'none' },
  prompt: {
    position: 'absolute',
    top: MARGIN,
    left: T.SPACING_SMALL,
    right: T.SPACING_SMALL,
    gap: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
  },
  picture: { alignSelf: 'center' },
  sentence: {
    textAlign: 'center',
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.P_SIZE,
    lineHeight: T.P_LINE_HEIGHT,
    color: colors.heading,
  },
  title: { fontFamily: T.AVERTA_FONT_BOLD },
}));
