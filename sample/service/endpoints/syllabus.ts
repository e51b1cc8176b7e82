import * as at from '@kovani/app/services/endpoints/syllabus';
import { languageRecord } from '../records/courses';
import {
  notesOf,
  placeRecord,
  placesBelow,
  recordedChapters,
  recordedSections,
  syllabusCourseRecord,
} from '../records/syllabus';
import { type Course, courses, coursesAbout } from '../world/courses';
import { findNode } from '../world/goals';
import { languages } from '../world/languages';
import { type CourseTimes, courseTimes } from '../world/schedule';
import { type Ask, type Endpoint, found, get, page } from './endpoint';
import { goalIn } from './goals';

const placeIn = (ask: Ask) => found(findNode(ask.value('place')), ask.value('place'));

/** The filter's codes for the phases of a course. */
const PHASES: Readonly<Record<string, CourseTimes['phase']>> = {
  '1': 'completed',
  '2': 'ongoing',
  '3': 'upcoming',
};

/** 1 is a crash course, 2 teaches the theory, 3 is for practice. */
const typeOf = ({ slug }: Course) =>
  /crash|revision/.test(slug) ? '1' : /problem-solving/.test(slug) ? '3' : '2';

/** The syllabus node's courses, filtered by enrolment and by whether they are over. */
function coursesWhere(ask: Ask, isEnrolled: boolean, isOver: boolean) {
  const { state, world } = ask;
  return coursesAbout(placeIn(ask)).filter(
    (course) =>
      state.enrolled.has(course.uid) === isEnrolled &&
      (courseTimes(course, world.clock).phase === 'completed') === isOver,
  );
}

/** The subject's courses that the page doesn't show above; those of the syllabus node come first. */
function moreCourses(ask: Ask): Course[] {
  const place = placeIn(ask);
  const about = coursesAbout(place);
  const [status, type, language] = ['status', 'type', 'language'].map(ask.query);
  const subjects = about.map((course) => course.topic_group);
  const others = courses.filter((one) => subjects.includes(one.topic_group) && !about.includes(one));
  const own = coursesWhere(ask, true, false);
  const above = own.length > 0 ? own : coursesWhere(ask, false, false);
  return [...about, ...others].filter(
    (course) =>
      !above.includes(course) &&
      (!status || courseTimes(course, ask.world.clock).phase === PHASES[status]) &&
      (!type || typeOf(course) === type) &&
      (!language || String(course.language.code) === language),
  );
}

const records = (ask: Ask, list: readonly Course[]) => ({
  results: list.map((course) => syllabusCourseRecord(ask, course)),
});

export const syllabusEndpoints: readonly Endpoint[] = [
  get(at.topicGroupsPath(':goal'), (ask) => goalIn(ask).children.map((group) => placeRecord(ask, group))),
  get(at.syllabusTopicsPath(':place'), (ask) => placesBelow(ask, placeIn(ask))),
  get(at.courseFiltersPath(':goal'), (ask) => {
    goalIn(ask);
    return { languages: languages.slice(0, 3).map(languageRecord) };
  }),
  get(at.topicEnrolledCoursesPath(':place'), (ask) => records(ask, coursesWhere(ask, true, false))),
  get(at.topicCoursesForYouPath(':place'), (ask) => records(ask, coursesWhere(ask, false, false))),
  get(at.topicCompletedCoursesPath(':place'), (ask) =>
    page(ask, coursesWhere(ask, true, true), (course) => syllabusCourseRecord(ask, course)),
  ),
  get(at.topicMoreCoursesPath(':place', null, null, null), (ask) =>
    page(ask, moreCourses(ask), (course) => syllabusCourseRecord(ask, course), 3),
  ),
  get(at.topicNotesPath(':place'), (ask) => notesOf(ask, placeIn(ask))),

  get(at.videoLibraryBannerPath(':goal'), (ask) =>
    goalIn(ask)
      .children.filter((group) => recordedSections(ask, group).length > 0)
      .map(({ uid, name }) => ({ uid, name })),
  ),
  get(at.recordedTopicsPath(':place'), (ask) => recordedSections(ask, placeIn(ask))),
  get(at.recordedConceptsPath(':place'), (ask) => recordedChapters(ask, placeIn(ask))),
];
