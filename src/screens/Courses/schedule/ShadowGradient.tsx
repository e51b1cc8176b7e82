/*
 * Draws a thin decorative strip that fades between two strengths of one grey, with `reverse`
 * swapping the order of the colours. It ignores touches, so it can lie over content without
 * blocking it, and `style` is applied last to position it.
 */
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props {
  /** Darkest at its lower edge. */
  readonly reverse?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** A faint shadow below an edge. */
export const ShadowGradient = ({ reverse, style }: Props) => (
  <LinearGradientView aria-hidden colors={reverse ? UPWARDS : DOWNWARDS} style={[STRIP, style]} />
);

const [DARK, FAINT] = ['rgba(60, 72, 82, 0.08)', 'rgba(60, 72, 82, 0.01)'];
const DOWNWARDS = [DARK, FAINT];
const UPWARDS = [FAINT, DARK];
const STRIP = { height: scaledSize(5), pointerEvents: 'none' } as const;
