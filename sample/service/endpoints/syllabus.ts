/*
 * Serves the syllabus pages: topic groups, the courses about a syllabus node, its notes and its
 * recorded lessons. Most requests resolve their node with `placeIn` or their goal with `goalIn`,
 * then pass it to the record builders. The course lists share `coursesWhere`, which combines the
 * learner's enrolments with the phase that the world clock gives. `moreCourses` depends on
 * `coursesForYou`, so a change to one list moves courses in the other.
 */
import * as api from '@kovani/app/services/endpoints/syllabus';
import { languageRecord } from '../records/courses';
import {
  notesOf,
  placeRecord,
  placesBelow,
  recordedChapters,
  recordedSections,
  syllabusCourseRecord,
} from '../records/syllabus';
import { type Course, coursesAbout } from '../world/courses';
import { findNode } from '../world/goals';
import { languages } from '../world/languages';
import { type CourseTimes, courseTimes } from '../world/schedule';
import { type ApiRequest, type Endpoint, found, get, page } from './endpoint';
import { goalIn } from './goals';

const placeIn = (request: ApiRequest) => found(findNode(request.value('place')), request.value('place'));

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
function coursesWhere(request: ApiRequest, isEnrolled: boolean, isOver: boolean) {
  // Both flags must match exactly; false doesn't mean "any". So true and false select the
  // learner's unfinished courses, and true and true the completed ones.
  const { state, world } = request;
  return coursesAbout(placeIn(request)).filter(
    (course) =>
      state.enrolled.has(course.uid) === isEnrolled &&
      (courseTimes(course, world.clock).phase === 'completed') === isOver,
  );
}

/** Half of the courses that the learner can still join. */
function coursesForYou(request: ApiRequest): Course[] {
  // Rounds up, so a single open course is still proposed: 5 open courses give 3, 1 gives 1, and
  // none gives none.
  const open = coursesWhere(request, false, false);
  return open.slice(0, Math.ceil(open.length / 2));
}

/** The syllabus node's courses that the page doesn't show above. */
function moreCourses(request: ApiRequest): Course[] {
  // `map` calls `request.query` without its object and with extra arguments, so that function must
  // not rely on `this` or on a second parameter.
  const [status, type, language] = ['status', 'type', 'language'].map(request.query);
  // Proposed courses are held back from this list just when the learner has no unfinished course
  // here. With 5 open courses and none of their own, 3 are held back and 2 remain; with one of
  // their own, all 5 are listed.
  const hasOwn = coursesWhere(request, true, false).length > 0;
  // A status code that `PHASES` lacks is looked up as undefined and matches no course, so the list
  // is empty rather than unfiltered.
  const proposed = hasOwn ? [] : coursesForYou(request);
  return coursesAbout(placeIn(request)).filter(
    (course) =>
      !request.state.enrolled.has(course.uid) &&
      !proposed.includes(course) &&
      (!status || courseTimes(course, request.world.clock).phase === PHASES[status]) &&
      (!type || typeOf(course) === type) &&
      (!language || String(course.language.code) === language),
  );
}

const records = (request: ApiRequest, list: readonly Course[]) => ({
  results: list.map((course) => syllabusCourseRecord(request, course)),
});

/**
 * The path for more courses is built with null filters, because `moreCourses` reads them from the
 * query.
 */
export const syllabusEndpoints: readonly Endpoint[] = [
  get(api.topicGroupsPath(':goal'), (request) =>
    goalIn(request).children.map((group) => placeRecord(request, group)),
  ),
  get(api.syllabusTopicsPath(':place'), (request) => placesBelow(request, placeIn(request))),
  get(api.courseFiltersPath(':goal'), (request) => {
    // Called for its lookup alone; the languages are the same for each goal.
    goalIn(request);
    return { languages: languages.slice(0, 3).map(languageRecord) };
  }),
  get(api.topicEnrolledCoursesPath(':place'), (request) =>
    records(request, coursesWhere(request, true, false)),
  ),
  get(api.topicCoursesForYouPath(':place'), (request) => records(request, coursesForYou(request))),
  get(api.topicCompletedCoursesPath(':place'), (request) =>
    page(request, coursesWhere(request, true, true), (course) => syllabusCourseRecord(request, course)),
  ),
  get(api.topicMoreCoursesPath(':place', null, null, null), (request) =>
    page(request, moreCourses(request), (course) => syllabusCourseRecord(request, course), 3),
  ),
  get(api.topicNotesPath(':place'), (request) => notesOf(request, placeIn(request))),

  get(api.videoLibraryBannerPath(':goal'), (request) =>
    goalIn(request)
      .children.filter((group) => recordedSections(request, group).length > 0)
      .map(({ uid, name }) => ({ uid, name })),
  ),
  get(api.recordedTopicsPath(':place'), (request) => recordedSections(request, placeIn(request))),
  get(api.recordedConceptsPath(':place'), (request) => recordedChapters(request, placeIn(request))),
];
