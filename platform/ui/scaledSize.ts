import { portraitWidth } from '../device/device';

const DESIGN_WIDTH = 360;

const factor = Math.min(1.2, Math.max(0.9, portraitWidth() / DESIGN_WIDTH));

/** Scales a design size to this device. The factor is computed once, at startup. */
export function scaledSize(size: number): number {
  return size * factor;
}
