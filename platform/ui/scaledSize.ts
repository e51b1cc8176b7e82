import { Dimensions } from 'react-native';

const DESIGN_WIDTH = 360;

const window = Dimensions.get('window');
/** The shorter side, so that a start in landscape gives the same sizes as one in portrait. */
const width = Math.min(window.width, window.height || window.width);
const factor = width > 0 ? Math.min(1.2, Math.max(0.9, width / DESIGN_WIDTH)) : 1;

/** Scales a design size to this device. The factor is computed once, at startup. */
export function scaledSize(size: number): number {
  return size * factor;
}
