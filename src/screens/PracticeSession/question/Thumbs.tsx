/*
 * Draws a like and a dislike button side by side and reports the pressed one as true or false. It
 * holds no state, so a choice is marked only if the parent passes it back in.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';

interface Props {
  /** The chosen side, if any; the other is veiled. */
  readonly isLiked?: boolean;
  readonly onPress: (isLiked: boolean) => void;
}

/**
 * A side is veiled when the choice equals its opposite: with isLiked true, the dislike side drops
 * to half opacity. Undefined equals neither true nor false, so both stay fully visible before a
 * choice. A veiled side can still be pressed.
 */
export function Thumbs({ isLiked, onPress }: Props) {
  const { colors } = useKvTheme();
  return (
    <KvView style={ROW}>
      {[true, false].map((side) => (
        <KvTouchable key={String(side)} aria-label={side ? 'Like' : 'Dislike'} onPress={() => onPress(side)}>
          <KvView
            style={[
              CIRCLE,
              {
                backgroundColor: side ? colors.lightGreen : colors.lightFailed,
                opacity: isLiked === !side ? 0.5 : 1,
              },
            ]}
          >
            <Icon kvIcon name={side ? 'like' : 'dislike'} size="medium" color={side ? 'success' : 'error'} />
          </KvView>
        </KvTouchable>
      ))}
    </KvView>
  );
}

const ROW = { flexDirection: 'row', gap: T.SPACING_MEDIUM } as const;
/**
 * The radius is half of the width and height, which makes the square a circle; change all three
 * together.
 */
const CIRCLE = {
  width: 64,
  height: 64,
  borderRadius: 32,
  alignItems: 'center',
  justifyContent: 'center',
} as const;
