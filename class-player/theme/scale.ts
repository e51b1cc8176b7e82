import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Dimensions } from 'react-native';

/** Scales design sizes to this device. The factors are computed once, at startup. */

const DESIGN_LENGTH = 760;

const { width, height } = Dimensions.get('window');
const length = Math.max(width, height);
const lengthFactor = length > 0 ? Math.min(1.2, Math.max(0.9, length / DESIGN_LENGTH)) : 1;

/** Grows with the screen's shorter side. */
export const shortScale = scaledSize;

/** Grows with the screen's longer side. */
export const longScale = (size: number) => size * lengthFactor;

/** Grows half as much as the screen's shorter side: for texts, icons and buttons. */
export const moderateScale = (size: number) => (size + shortScale(size)) / 2;
