/*
 * Measures contrast by the WCAG formula: hex text becomes channels, channels become a luminance,
 * and two luminances become a ratio from 1 to 21. `readableColor` does this for ever stronger
 * mixes and returns the first that passes.
 */
import type { ThemeRecord } from './KvTheme';

type Channels = readonly [red: number, green: number, blue: number];

/** What small text needs. */
const MIN_CONTRAST = 4.5;
const STEP = 0.1;

/** A text colour close to one that a server chose: mixed with the theme's ink until it can be read on a card. */
export function readableColor(color: string, { colors }: Pick<ThemeRecord, 'colors'>): string {
  const own = channelsOf(color);
  const ink = channelsOf(colors.heading);
  const ground = channelsOf(colors.cardBg);
  // Names, short hex and `rgb()` texts can't be measured, so the colour comes back unchecked.
  if (!own || !ink || !ground) return color;
  // Share 0 is the colour itself, so one that already passes keeps its channels.
  for (let share = 0; share < 1; share += STEP) {
    const mix = (index: 0 | 1 | 2) => Math.round(own[index] + (ink[index] - own[index]) * share);
    const mixed: Channels = [mix(0), mix(1), mix(2)];
    if (contrast(mixed, ground) >= MIN_CONTRAST) return `rgb(${mixed.join(', ')})`;
  }
  return colors.heading;
}

function channelsOf(color: string): Channels | undefined {
  if (!/^#[\da-f]{6}$/i.test(color)) return undefined;
  const channel = (start: number) => Number.parseInt(color.slice(start, start + 2), 16);
  return [channel(1), channel(3), channel(5)];
}

function contrast(one: Channels, other: Channels): number {
  // Sorted, so the order of the arguments doesn't matter.
  const [dark = 0, light = 0] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

function luminance([red, green, blue]: Channels): number {
  // 10 is the last 8-bit value on the straight part of the sRGB curve: 10 / 255 is 0.039, 11 / 255
  // is 0.043, and the curve bends at about 0.04.
  const linear = (channel: number) =>
    channel <= 10 ? channel / 255 / 12.92 : ((channel / 255 + 0.055) / 1.055) ** 2.4;
  return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
}
