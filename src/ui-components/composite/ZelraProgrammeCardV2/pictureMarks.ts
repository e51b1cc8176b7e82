import type BatchModel from '@kovani/app/models/course/BatchModel';
import type Programme from '@kovani/app/models/course/Programme';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

export interface ProgrammeCardLook {
  readonly course: Programme | BatchModel;
  /** Feed layout: bordered, with no overlays on the image. */
  readonly isFeedCard?: boolean;
  readonly isNewCourseCardDesign?: boolean;
  /** A class that is live now: shows the viewer count. */
  readonly isEducatorLiveClass?: boolean;
  readonly showLiveTag?: boolean;
  readonly showPlayIcon?: boolean;
  readonly hideLockButton?: boolean;
  /** The type of list that contains the card. */
  readonly typeText?: string;
  /** The learner's plan covers the course's goal. */
  readonly isSubscribed?: boolean;
}

export interface PictureMarks {
  /** Text of the strip along the bottom edge. */
  readonly strip?: string;
  readonly isLive: boolean;
  readonly watching?: string;
  readonly startTime?: string;
  readonly enrolIcon?: 'check' | 'add' | 'lock';
  readonly hasPlayButton: boolean;
}

/** The overlays to show on a course's image, given its state. */
export function pictureMarks(card: ProgrammeCardLook, canEnrol: boolean): PictureMarks {
  const { course, isFeedCard, showLiveTag = true, typeText } = card;
  const programme = course.isBatch ? undefined : course;
  const isLive = programme?.isLiveNow ?? false;
  if (card.isNewCourseCardDesign) {
    const status = isLive ? 'Live now' : programme?.courseStatusTextCardExp();
    return { strip: typeText === 'popular_courses' ? '' : status, isLive: false, hasPlayButton: false };
  }
  const hasPlayButton = Boolean(card.showPlayIcon);
  if (isFeedCard) return { isLive: false, hasPlayButton };
  const isMarkedLive = showLiveTag && isLive;
  const attendance = programme?.nextSession?.properties.attendance ?? 0;
  return {
    isLive: isMarkedLive,
    watching: isMarkedLive && card.isEducatorLiveClass ? `${attendance} watching` : undefined,
    startTime: isMarkedLive ? undefined : startLaterToday(programme),
    enrolIcon: programme?.isSpecialCourse || card.hideLockButton ? undefined : enrolIcon(card, canEnrol),
    hasPlayButton,
  };
}

function startLaterToday(programme: Programme | undefined): string | undefined {
  const start = programme?.getNextSessionStartTime();
  const isUpcoming = DateTimeUtils.checkIfToday(start) && DateTimeUtils.getTimeLeft(start) > 0;
  return isUpcoming ? DateTimeUtils.formatTime(start) : undefined;
}

function enrolIcon({ course, isSubscribed }: ProgrammeCardLook, canEnrol: boolean) {
  if (!isSubscribed) return 'lock';
  if (course.isEnrolled) return 'check';
  return canEnrol ? 'add' : undefined;
}
