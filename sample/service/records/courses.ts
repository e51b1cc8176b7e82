/*
 * Turns a course of the world into the plain records that cards and the course page send out. Both
 * functions start from the viewer, which carries the world's clock and the learner's state, and
 * from `courseTimes`, which sorts the schedule into live, next and previous items. `courseDetails`
 * calls `courseRecord` first and spreads its result, so a field added to the card shows up on the
 * page too. `hasStarted` serves the page alone, to find an item worth resuming.
 */
import { iso } from '../world/clock';
import { type Course, PROGRAMME_TYPES } from '../world/courses';
import type { Language } from '../world/languages';
import { secondsWatched } from '../world/learnerState';
import { choices } from '../world/random';
import { courseTimes, hasRecording, type ScheduleItem, scheduleOf } from '../world/schedule';
import { personRecord } from './people';
import { classRecord, sessionRecord, testRecord } from './schedule';
import { links, picture, type Viewer } from './viewer';

/**
 * The keys are the phases that `courseTimes` returns. A new phase needs an entry here, or the card
 * has no `state`.
 */
const COURSE_STATES = { upcoming: 7, ongoing: 10, completed: 20 };

export const languageRecord = ({ code, name, own_name }: Language) => ({
  code,
  label: name,
  name,
  display_name: own_name,
});

/** A subscription course, test series or special class as cards show it. */
export function courseRecord(viewer: Viewer, course: Course) {
  const { clock } = viewer.world;
  const schedule = scheduleOf(course);
  const { begins, ends, phase, live, next, previous } = courseTimes(course, clock);
  // One picture serves `cover_photo`, `cover_photo_v1` and `thumbnail`. All three are null for a
  // course without a cover.
  const cover = course.has_cover ? picture(viewer, 'covers', course.uid) : null;
  // Order matters: the first author also becomes the single `author` field, which is undefined if
  // the course has none.
  const authors = course.authors.map((author) => personRecord(viewer, author));
  // Items of type 'post' count as classes and whatever else is scheduled counts as a test. With 9
  // posts among 12 items, `class_count` holds 9 and 3, and `item_count` is 9.
  const classes = schedule.filter(({ type }) => type === 'post').length;
  // A running session wins over the coming one, so `next_session` and `next_class` point to the
  // live session until it ends.
  const session = live ?? next;
  // A test series has only tests.
  const lessons = classes || schedule.length;
  // Times are in milliseconds until `iso` formats them, hence the 20 days as 20 * 86,400,000. The
  // practice count is half the classes rounded down, so 9 classes give 4.
  return {
    uid: course.uid,
    name: course.name,
    title: course.name,
    slug: course.slug,
    description: course.description,
    programme_type: course.programme_type,
    is_special: course.is_special,
    for_zelra: true,
    through_subscription: true,
    goal: { uid: course.goal.uid, name: course.goal.name },
    topic_groups: [
      { uid: course.topic_group.uid, name: course.topic_group.name, title: course.topic_group.name },
    ],
    language: course.language.code,
    language_display: course.language.name,
    languages: [languageRecord(course.language)],
    author: authors[0],
    authors,
    cover_photo: cover,
    cover_photo_v1: cover,
    thumbnail: cover,
    state: COURSE_STATES[phase],
    starts_at: iso(begins),
    ends_at: iso(ends),
    opens_at: iso(begins - 20 * 86_400_000),
    application_closes_at: iso(ends),
    is_open: phase !== 'completed',
    is_enrolled: viewer.state.enrolled.has(course.uid),
    is_live_now: live !== undefined,
    item_count: lessons,
    items_count: lessons,
    sessions_count: classes,
    class_count: [
      { class_type: course.programme_type === PROGRAMME_TYPES.recorded ? 2 : 1, total: classes },
      { class_type: 3, total: schedule.length - classes },
    ],
    practice_dpp_count: course.programme_type === PROGRAMME_TYPES.course ? Math.floor(classes / 2) : 0,
    next_session: session ? sessionRecord(viewer, session) : null,
    previous_session: previous ? sessionRecord(viewer, previous) : null,
    next_class: session ? { live_at: iso(clock.at(session.begins)) } : null,
    offered_fee_amount: 0,
    ...links(viewer, 'course', course.slug, course.uid),
  };
}

/** The learner left the item before its end. */
function hasStarted({ state, world }: Viewer, item: ScheduleItem): boolean {
  // One open attempt is enough, even when the learner has finished the same quiz in another
  // session.
  if (item.type === 'quiz')
    return [...state.sessions.values()].some(({ quiz_uid, finished }) => quiz_uid === item.uid && !finished);
  const watched = secondsWatched(state, item);
  // Both bounds are strict: an item never opened and an item watched to its last second are not
  // resumable. Without a recording there is nothing to go back to, whatever was watched live.
  return hasRecording(item, world.clock) && watched > 0 && watched < item.seconds;
}

/** The course's own page: the card's fields, and what the learner does with the course. */
export function courseDetails(viewer: Viewer, course: Course) {
  const record = courseRecord(viewer, course);
  const { clock } = viewer.world;
  const { live } = courseTimes(course, clock);
  // Undefined means that the learner has not planned the course. The checks below compare with
  // undefined, so even a time of 0 would count as a plan.
  const planned = viewer.state.planner.get(course.uid);
  // A live item comes before a half-watched one, and among those `findLast` takes the latest in
  // schedule order. Learners who are not enrolled get neither, which leaves both resume fields
  // null.
  const unfinished = record.is_enrolled
    ? (live ?? scheduleOf(course).findLast((item) => hasStarted(viewer, item)))
    : undefined;
  const chosen = choices(`page of ${course.uid}`);
  // The item to resume fills `resume_class` or `resume_quiz` according to its type, never both.
  // The rating is drawn as a whole number and divided by ten to get one decimal, so 43 becomes
  // 4.3.
  return {
    ...record,
    channel: { uid: `CHN${course.uid.slice(3)}` },
    planner_schedule:
      course.programme_type === PROGRAMME_TYPES.recorded
        ? null
        : { is_scheduled: planned !== undefined, start_date: planned === undefined ? null : iso(planned) },
    resume_class: unfinished?.type === 'post' ? classRecord(viewer, unfinished) : null,
    resume_quiz: unfinished?.type === 'quiz' ? testRecord(viewer, unfinished) : null,
    avg_rating: chosen.integer(36, 50) / 10,
    total_ratings: chosen.integer(0, 4000),
    is_primary_centre_course: course.is_held_at_centre,
  };
}
