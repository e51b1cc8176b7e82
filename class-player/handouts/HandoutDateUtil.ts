import { monthNames } from '@kovani/class-player/utils/clockTexts';
import { padZero } from '@kovani/class-player/utils/texts';

const addSeparatorIfRequired = (text: string, separator: string) => (text ? separator : ':');

/** Parts of a time as a handout shows them, in the phone's time zone. Each is empty for an invalid time. */
export const HandoutDateUtil = {
  monthNames,
  padZero,
  addSeparatorIfRequired,

  getMonthName(time: number, short = true): string {
    const name = monthNames[new Date(time).getMonth()] ?? '';
    return short ? name.slice(0, 3) : name;
  },

  getYear(time: number, short = true): string {
    const year = new Date(time).getFullYear();
    return Number.isNaN(year) ? '' : String(year).slice(short ? -2 : 0);
  },

  /** On the 12-hour clock, with midnight's hour as 0. */
  getTime(time: number, showHours = true, showMinutes = true, showSeconds = true, separator = ':'): string {
    const date = new Date(time);
    const hours = date.getHours();
    if (Number.isNaN(hours)) return '';
    let text = showHours ? String(hours > 12 ? hours - 12 : hours) : '';
    if (showMinutes) text += addSeparatorIfRequired(text, separator) + padZero(date.getMinutes());
    if (showSeconds) text += addSeparatorIfRequired(text, separator) + padZero(date.getSeconds());
    return `${text} ${hours < 12 ? 'AM' : 'PM'}`;
  },
};
