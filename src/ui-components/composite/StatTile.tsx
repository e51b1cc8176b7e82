/*
 * Renders one statistic as a bordered tile with a picture, a label and either the value or a lock.
 * Tile width is worked out once, when the module loads, so that two tiles fit side by side on the
 * screen.
 */
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { H2, Span } from '../primitives/texts';

interface StatTileData {
  readonly imageUrl: string;
  readonly label: string;
  readonly value: string | number;
  /**
   * Null, `undefined` and an empty string all leave it out.
   */
  readonly additionalText?: string | null;
}

interface Props {
  readonly data: StatTileData;
  /** Shows a lock in place of the value. */
  readonly isLocked?: boolean;
  /**
   * Without a handler the tile is still a touchable, but its active opacity of 1 keeps it from
   * fading when pressed.
   */
  readonly onPress?: () => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly additionTextStyle?: StyleProp<TextStyle>;
}

/** One figure of a two-column grid. */
export function StatTile({ data, isLocked = false, onPress, style, additionTextStyle }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable activeOpacity={onPress ? 0.7 : 1} onPress={onPress} style={[styles.tile, style]}>
      <KvImage source={{ uri: data.imageUrl }} resizeMode="contain" style={styles.picture} />
      <Span color="v2" text={data.label} numberOfLines={1} />
      {isLocked ? (
        <KvView accessibilityLabel="Locked" style={styles.line}>
          <Icon kvIcon name="privacy-policy" size="mid_save" color="secondary" />
        </KvView>
      ) : (
        <KvView style={styles.line}>
          <H2 isTitle={false} text={data.value} numberOfLines={1} style={styles.value} />
          {data.additionalText ? (
            <Span text={data.additionalText} style={[styles.addition, additionTextStyle]} />
          ) : null}
        </KvView>
      )}
    </KvTouchable>
  );
}

/**
 * Subtracts three gaps, left, middle and right, and halves the rest. With a screen of 375 and gaps
 * of 16 that is (375 - 48) / 2 = 163.5, rounded down to 163 so that the pair can't exceed the row.
 */
const WIDTH = Math.floor((T.SCREEN_WIDTH - 3 * T.SPACING_SMALL) / 2);

/**
 * `line` has the minimum height of an H2 line, so a tile keeps its layout when the lock replaces
 * the value.
 */
const sheets = themedSheets((colors) => ({
  tile: {
    width: WIDTH,
    minHeight: 0.75 * WIDTH,
    justifyContent: 'center',
    paddingVertical: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  picture: { width: T.ICON_SIZE_MEDIUM, height: T.ICON_SIZE_MEDIUM, marginBottom: T.SPACING_MID },
  line: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, minHeight: T.H2_LINE_HEIGHT },
  value: { flexShrink: 1, fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  addition: { color: colors.green },
}));
