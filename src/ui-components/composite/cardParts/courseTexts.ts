import type BatchModel from '@kovani/app/models/course/BatchModel';
import type Course from '@kovani/app/models/course/Course';
import type Programme from '@kovani/app/models/course/Programme';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { inserted } from '@kovani/platform/text/direction';

export const viewsText = ({ viewCount }: Pick<Course, 'viewCount'>) =>
  viewCount === undefined ? '' : formatUtils.pluralize(viewCount, 'view');

/** "just now" or "2 months ago"; empty without an update time. */
export const lastUpdatedText = ({ updatedAt }: Pick<Course, 'updatedAt'>) =>
  DateTimeUtils.timeAgoSinceDate(updatedAt, true).replace('Just', 'just');

/** "12 Lessons"; empty if the server didn't send the count. */
export const countText = (count: number | undefined, word: string) =>
  count === undefined ? '' : `${count} ${word}${formatUtils.getPluralSuffix(count)}`;

/** "Meera Raghavan and 2 more" */
export function educatorsText({ educatorName, educatorCount }: Programme | BatchModel): string {
  const others = (educatorCount ?? 0) - 1;
  return others > 0 ? `${inserted(educatorName)} and ${others} more` : educatorName;
}

/** This educator covers so many topics that their courses are shown without one. */
const STAR_EDUCATOR_UID = 'WO7LDJ3Y2Z';

export const isByStarEducator = ({ user }: Programme | BatchModel) => user.uid === STAR_EDUCATOR_UID;

/** Upper-case language tags; a course shared by a whole batch may have several. */
export function languagesOf(course: Programme | BatchModel): readonly string[] {
  const own = course.isBatch || isByStarEducator(course) ? '' : course.languageDisplay;
  const labels = [...course.languages.slice(0, 3).map(({ label }) => label), own];
  return [...new Set(labels.filter(Boolean).map((label) => label.toUpperCase()))];
}
