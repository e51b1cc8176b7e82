/*
 * Turns records of the sample service into the app's models, so the kit's sections show data
 * shaped like the service's answers. One world and one viewer are built at load and shared by all
 * of `sample`. A call picks an entity from the world, has a record function render it for that
 * viewer, lays `changes` over the record and hands the result to a model class. `stories` and
 * `star` are computed once at load, so an absent goal or educator entry fails the import, not a
 * later call. Among stories of the same `object_type` the last one wins, since later Map entries
 * replace earlier ones.
 */
import type { StoryActions } from '@kovani/app/components/stories/FeedStoryCard/storyActionTypes';
import BatchModel from '@kovani/app/models/course/BatchModel';
import Course from '@kovani/app/models/course/Course';
import CourseList from '@kovani/app/models/course/CourseList';
import Lesson from '@kovani/app/models/course/Lesson';
import Programme from '@kovani/app/models/course/Programme';
import FeedStory from '@kovani/app/models/feed/FeedStory';
import User from '@kovani/app/models/User';
import { readLessons } from '@kovani/app/store/slices/zelra/lessons';
import { settings } from '@kovani/platform/settings';
import { batchRecord } from '../service/records/batches';
import { courseDetails } from '../service/records/courses';
import {
  collectionRecord,
  freeCourseRecord,
  freeLessonRecord,
  storyRecord,
} from '../service/records/freeContent';
import { personRecord } from '../service/records/people';
import { itemRecord } from '../service/records/schedule';
import { createWorld } from '../service/world';
import { batches } from '../service/world/batches';
import { programmes } from '../service/world/courses';
import { courseCollections, freeCourses } from '../service/world/freeContent';
import { GOAL_UIDS } from '../service/world/goals';
import { learners } from '../service/world/learners';
import { educators } from '../service/world/people';
import { scheduleOf } from '../service/world/schedule';
import { storiesOf } from '../service/world/stories';

/**
 * Indexes count from zero, so `pick(educators, 1)` is the second educator. Throwing here names the
 * bad index at once, where plain indexing would pass `undefined` on to a record function.
 */
function pick<Thing>(list: readonly Thing[], index: number): Thing {
  const thing = list[index];
  if (!thing) throw new Error(`The sample world has no number ${index} of these`);
  return thing;
}

/**
 * An unknown uid leaves an empty list, so `pick` throws and its message speaks of number 0, not of
 * the uid.
 */
const courseOf = (uid: string) =>
  pick(
    programmes.filter((course) => course.uid === uid),
    0,
  );

const world = createWorld();
/**
 * Records are rendered as the first learner sees them, so fields that depend on the learner come
 * from that one state.
 */
const viewer = { world, state: world.stateOf(pick(learners, 0)), urls: settings };

/** Things of the sample service as models; `changes` are fields as its records have them. */
export const sample = {
  // `changes` is spread last, so it wins over the record. The spread is shallow: `{ progress: {
  // percentage: 60 } }` replaces the whole `progress` value.
  course: (index: number, changes: object = {}) =>
    new Course({ ...freeCourseRecord(viewer, pick(freeCourses, index)), ...changes }),

  /** The first one of the free course with this number. */
  lesson: (index: number, changes: object = {}) =>
    new Lesson({ ...freeLessonRecord(viewer, pick(pick(freeCourses, index).lessons, 0)), ...changes }),

  // Looked up by uid, unlike its neighbours, which take a position in a list.
  programme: (uid: string, changes: object = {}) =>
    new Programme({ ...courseDetails(viewer, courseOf(uid)), ...changes }),

  /** A course's schedule as the store keeps it. */
  schedule: (uid: string) => readLessons(scheduleOf(courseOf(uid)).map((item) => itemRecord(viewer, item))),

  batch: (index: number, changes: object = {}) =>
    new BatchModel({ ...batchRecord(viewer, pick(batches, index)), ...changes }),

  list: (index: number, changes: object = {}) =>
    new CourseList({ ...collectionRecord(viewer, pick(courseCollections, index)), ...changes }),

  /** One of each kind. */
  stories: [...new Map(storiesOf(GOAL_UIDS.medical).map((story) => [story.object_type, story])).values()].map(
    (story) => new FeedStory(storyRecord(viewer, story)),
  ),

  /** The educator whose courses show neither language nor topic, as a record. */
  star: personRecord(viewer, pick(educators, 1)),

  // Builds a new User per call, while `star` stays a plain record for code that wants the fields
  // before a model reads them.
  educator: (index: number, changes: object = {}) =>
    new User({ ...personRecord(viewer, pick(educators, index)), ...changes }),
};

const nothing = () => {};

/**
 * Typed as StoryActions, so a handler that type requires but this object lacks is a compile error.
 */
export const idleStoryActions: StoryActions = {
  gotoProfile: nothing,
  goToReportScreen: nothing,
  editStory: nothing,
  deleteStory: nothing,
  toggleThumbUp: nothing,
  onPress: nothing,
  onSharePress: nothing,
  onSavePress: nothing,
  onPollAnswer: nothing,
  gotoCourse: nothing,
  playCourse: nothing,
  playLesson: nothing,
  gotoLesson: nothing,
  gotoList: nothing,
  gotoQuiz: nothing,
  gotoPlayerActivity: nothing,
  gotoUrl: nothing,
  openDocument: nothing,
};
