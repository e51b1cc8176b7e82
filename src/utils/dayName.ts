import { DateTimeUtils } from './DateTimeUtils';

/** Keyed by the number of days before today. */
const NEAR_DAYS = new Map([
  [0, 'Today'],
  [1, 'Yesterday'],
  [-1, 'Tomorrow'],
]);

/** A day as a list's heading names it. */
export const dayName = (date: unknown): string =>
  NEAR_DAYS.get(DateTimeUtils.checkSameDateStringFormat(date)) ?? DateTimeUtils.formatDateMonth(date, 'full');
