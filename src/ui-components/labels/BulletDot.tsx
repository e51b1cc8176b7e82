/*
 * Renders a bullet character as small text in the inactive colour, padded on both sides; the
 * caller's style comes last and can override this look.
 */
import type { StyleProp, TextStyle } from 'react-native';
import { KvText, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

interface Props {
  readonly style?: StyleProp<TextStyle>;
}

/** Separator between items in a line of metadata. */
export function BulletDot({ style }: Props) {
  return <KvText style={[LOOK, style]}>{BULLET}</KvText>;
}

const BULLET = '●';

const LOOK = {
  color: T.COLOR_INACTIVE,
  fontSize: T.DOT_FONT_SIZE,
  fontFamily: T.AVERTA_FONT_NORMAL,
  paddingHorizontal: T.SPACING_MINIMUM,
};
