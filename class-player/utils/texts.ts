/**
 * Helpers that capitalize text and format durations, the time formatter building on the two number
 * helpers.
 */
export const capitalize = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/**
 * Pads to at least two digits and never cuts: 7 gives "07", and 123 stays "123".
 */
export const padZero = (number: number): string => String(number).padStart(2, '0');

export const getMinutes = (seconds: number): number => Math.floor(seconds / 60);

/** Formats a duration: 270 seconds as "04:30", 3909 as "1:05:09". */
export function getFormattedTime(seconds: number): string {
  const minutes = getMinutes(seconds);
  const clock = `${padZero(minutes % 60)}:${padZero(Math.floor(seconds) % 60)}`;
  return minutes < 60 ? clock : `${Math.floor(minutes / 60)}:${clock}`;
}
