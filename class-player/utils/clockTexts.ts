import { padZero } from './texts';

/** The local time of day, such as "1:07 PM". */
export function formatAMPM(date: Date): string {
  const hours = date.getHours();
  return `${hours % 12 || 12}:${padZero(date.getMinutes())} ${hours < 12 ? 'AM' : 'PM'}`;
}

export const monthNames: readonly string[] =
  'January February March April May June July August September October November December'.split(' ');

/** The local day and time, such as "5 Mar, 1:07 PM". */
export const formatDayAndTime = (date: Date) =>
  `${date.getDate()} ${monthNames[date.getMonth()]?.slice(0, 3)}, ${formatAMPM(date)}`;

/** A duration, such as "02:05" or "01:02:05". */
export function toHHMMSS(milliseconds: number): string {
  const seconds = Math.floor(milliseconds / 1000);
  const hours = Math.floor(seconds / 3600);
  const clock = `${padZero(Math.floor(seconds / 60) % 60)}:${padZero(seconds % 60)}`;
  return hours > 0 ? `${padZero(hours)}:${clock}` : clock;
}
