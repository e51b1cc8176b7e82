import { type Course, coursesAbout } from '../world/courses';
import type { SyllabusNode } from '../world/goals';
import { secondsWatched } from '../world/learnerState';
import { choices } from '../world/random';
import { courseTimes, hasRecording, phaseOf, type ScheduleItem, scheduleOf } from '../world/schedule';
import { courseRecord } from './courses';
import { itemRecord, sessionRecord } from './schedule';
import type { Viewer } from './viewer';

function isDone({ state, world }: Viewer, item: ScheduleItem): boolean {
  if (phaseOf(item, world.clock) !== 'over') return false;
  return item.type === 'quiz'
    ? [...state.sessions.values()].some((session) => session.quiz_uid === item.uid && session.finished)
    : secondsWatched(state, item) === item.seconds;
}

const countDone = (viewer: Viewer, items: readonly ScheduleItem[]) =>
  items.filter((item) => isDone(viewer, item)).length;

/** How much the learner has done of the courses about a place; a lesson's title begins with its concept. */
function progressIn(viewer: Viewer, place: SyllabusNode): number {
  const lessons = coursesAbout(place)
    .filter(({ uid }) => viewer.state.enrolled.has(uid))
    .flatMap(scheduleOf)
    .filter(({ course, title }) => course.topic === place || title.startsWith(place.name));
  return lessons.length > 0 ? Math.round((100 * countDone(viewer, lessons)) / lessons.length) : 0;
}

/** A topic group, topic or concept with what there is for it. */
export function placeRecord(viewer: Viewer, place: SyllabusNode) {
  const about = coursesAbout(place);
  const upcoming = about.filter((course) => courseTimes(course, viewer.world.clock).phase === 'upcoming');
  const soon = Math.min(...upcoming.map(({ first_day }) => first_day));
  return {
    uid: place.uid,
    name: place.name,
    title: place.name,
    color: place.color,
    total_count: about.length,
    upcoming_count: upcoming.length,
    enrolled_count: about.filter(({ uid }) => viewer.state.enrolled.has(uid)).length,
    upcoming_this_month: upcoming.filter(({ first_day }) => first_day <= 30).length,
    window: soon <= 1 ? soon : null,
    window_count: upcoming.filter(({ first_day }) => first_day === soon).length,
    progress: progressIn(viewer, place),
  };
}

/** A short topic group has a flat list, the others have topics with their concepts. */
export function placesBelow(viewer: Viewer, group: SyllabusNode) {
  const isFlat = group.children.length <= 3;
  return {
    uid: group.uid,
    name: group.name,
    children_level_flag: isFlat ? 1 : 2,
    children: group.children.map((topic) => ({
      ...placeRecord(viewer, topic),
      ...(!isFlat && { children: topic.children.map((concept) => placeRecord(viewer, concept)) }),
    })),
  };
}

export function syllabusCourseRecord(viewer: Viewer, course: Course) {
  const { next } = courseTimes(course, viewer.world.clock);
  const classes = scheduleOf(course).filter(({ type }) => type === 'post');
  return {
    uid: course.uid,
    programme: {
      ...courseRecord(viewer, course),
      // The one after a class that has begun.
      next_session: next ? sessionRecord(viewer, next) : null,
      lessons_completed: countDone(viewer, classes),
    },
  };
}

const NOTES = ['Formula Sheet.pdf', 'Solved Examples.docx', 'Summary for the Last Week.pdf'];

/** None, one or several notes, by the place's rank. */
export const notesOf = ({ urls }: Viewer, place: SyllabusNode) =>
  NOTES.slice(0, place.rank % 4).map((file, index) => {
    const [name = '', extension] = file.split('.');
    return {
      name: `${place.name}: ${name}`,
      url: `${urls.imageServer}/notes/${place.uid}-${index + 1}.${extension}?version=2`,
    };
  });

// Recorded lessons

const recordedLessons = ({ world }: Viewer, topic: SyllabusNode) =>
  coursesAbout(topic)
    .flatMap(scheduleOf)
    .filter((item) => hasRecording(item, world.clock));

/** The recorded topics of a topic group, the first half of them as its foundation. */
export function recordedSections(viewer: Viewer, group: SyllabusNode) {
  const topics = group.children.flatMap((topic) => {
    const lessons = recordedLessons(viewer, topic);
    const lessons_completed = countDone(viewer, lessons);
    const record = { name: topic.name, item_count: lessons.length, lessons_completed, batch_uid: topic.uid };
    return lessons.length > 0 ? [record] : [];
  });
  const half = Math.ceil(topics.length / 2);
  return [
    { name: 'Foundation', color_code: group.color, children: topics.slice(0, half) },
    { name: 'Advanced', color_code: '#ffb13b', children: topics.slice(half) },
  ].filter(({ children }) => children.length > 0);
}

/** The recorded lessons of a topic, one chapter a concept. */
export const recordedChapters = (viewer: Viewer, topic: SyllabusNode) =>
  topic.children.flatMap((concept) => {
    const lessons = recordedLessons(viewer, topic).filter(({ title }) => title.startsWith(concept.name));
    if (lessons.length === 0) return [];
    return [
      {
        name: concept.name,
        total_time: lessons.reduce((sum, { seconds }) => sum + seconds, 0),
        items: lessons.map((lesson) => itemRecord(viewer, lesson)),
      },
    ];
  });

// Practice

/** What can be practised of a place; some concepts have too few questions. */
export function practiceRecord(place: SyllabusNode): {
  readonly uid: string;
  readonly name: string;
  readonly total_question_count: number;
  readonly xp: number;
} {
  const count =
    place.children.length > 0
      ? place.children.reduce((sum, child) => sum + practiceRecord(child).total_question_count, 0)
      : choices(`practice ${place.uid}`).one([12, 29, 30, 45, 80]);
  return { uid: place.uid, name: place.name, total_question_count: count, xp: 2 * count };
}
