import { createClock } from './world/clock';
import { contests } from './world/contests';
import { findCourse } from './world/courses';
import { findFreeCourse } from './world/freeContent';
import { findGoal, findNode, GOAL_UIDS } from './world/goals';
import { secondsWatched, startLearner } from './world/learnerState';
import { learners } from './world/learners';
import { educators, type Person } from './world/people';
import { DEFAULT_CODE } from './world/plans';
import { scheduleOf } from './world/schedule';
import { TEST_UIDS } from './world/testPlans';

function known<Thing>(thing: Thing | undefined): Thing {
  if (thing === undefined) throw new Error('The sample world lacks one of its fixtures');
  return thing;
}

const named = (thing: { readonly uid: string; readonly name: string } | undefined) => {
  const { uid, name } = known(thing);
  return { uid, name };
};

/** The class or test that a course has today. */
function today(courseUid: string) {
  const { uid, title } = known(
    scheduleOf(known(findCourse(courseUid))).find(({ begins }) => 'minutes' in begins),
  );
  return { uid, name: title };
}

const person = (index: number, list: readonly Person[] = learners) => {
  const { uid, username, first_name, last_name } = known(list[index]);
  return { uid, username, name: `${first_name} ${last_name}`.trim() };
};

/** A class that the subscribed learner has watched to its end. */
function watchedClass(courseUid: string) {
  const learner = startLearner(known(learners[0]), createClock());
  const { uid, title } = known(
    scheduleOf(known(findCourse(courseUid))).find(
      (item) => secondsWatched(learner, item) === item.seconds && !item.is_cancelled,
    ),
  );
  return { uid, name: title };
}

/** What tests and journeys may rely on, at any hour of any day. */
export const fixtures = {
  learners: {
    /** Signed in unless a test asks for another one. */
    subscribed: person(0),
    expired: person(1),
    lightEdition: person(2),
    /** Their requests travel in batches. */
    premiumEdition: person(3),
    new: person(4),
    guest: person(5),
    atCentre: person(6),
    /** Hosts quizzes without playing. */
    educator: person(learners.findIndex(({ is_educator }) => is_educator)),
    /** Subscribed to the special goal. */
    nursing: person(7),
    /** Reads and gets only Hindi and Urdu. Subscribed to the goal and the special goal. */
    ofOtherScripts: person(learners.findIndex(({ reads_other_scripts }) => reads_other_scripts)),
    onTrial: person(learners.findIndex(({ username }) => username === 'imran91')),
  },
  /** Goals of the subscribed learner: one with a plan, one without. */
  goal: named(findGoal(GOAL_UIDS.medical)),
  /** Its practice runs in the app, not in the host's screens. */
  specialGoal: named(findGoal(GOAL_UIDS.nursing)),
  goalWithoutPlan: named(findGoal(GOAL_UIDS.banks)),

  /** Courses of the goal. The subscribed learner is enrolled in the running one and the upcoming one. */
  runningCourse: named(findCourse('CRS0000001')),
  otherRunningCourse: named(findCourse('CRS0000002')),
  upcomingCourse: named(findCourse('CRS0000003')),
  completedCourse: named(findCourse('CRS0000004')),
  /** Proposed for the topic that has no courses of the subscribed learner; its week has a recorded class. */
  proposedCourse: named(findCourse('CRS0000005')),
  courseWithoutItems: named(findCourse('CRS0000007')),
  /** The subscribed learner is enrolled in the next two. */
  courseWithOneItem: named(findCourse('CRS0000016')),
  courseWith300Items: named(findCourse('CRS0000018')),

  /** Places in the goal's syllabus: a subject with topics and their concepts, and one with topics alone. */
  topicGroup: named(findNode('KSCGY3')),
  flatTopicGroup: named(findNode('KSCGY2')),
  /** Topics: the subscribed learner takes courses of the first, none of the next, and there are none of the last. */
  enrolledTopic: named(findNode('KSCGY3T4')),
  newTopic: named(findNode('KSCGY2T3')),
  topicWithoutCourses: named(findNode('KSCGY3T5')),
  /** All that there is in its subject, which is one of another goal. */
  onlyTopic: named(findNode('YOTUH5T1')),

  watchedClass: watchedClass('CRS0000001'),
  liveClass: today('CRS0000001'),
  upcomingClass: today('CRS0000002'),
  cancelledClass: today('CRS0000005'),
  liveSpecialClass: today('SPL0000001'),
  /** A special class of the goal without a plan, which begins within 90 minutes. */
  bookableClass: named(findCourse('SPL0000027')),

  /** Tests that are open now; the subscribed learner has already taken the last one. */
  openTest: today('TSR0000001'),
  openTestOnPaper: today('TSR0000002'),
  attemptedTest: today('TSR0000003'),
  /** Tests whose live window has closed. Only the one with older reports has been taken, twice. */
  tests: TEST_UIDS,
  contest: { ...named(contests[0]), code: known(contests[0]).code },

  educator: person(0, educators),
  freeCourse: named(findFreeCourse('FRE0000001')),
  inviteCode: DEFAULT_CODE,
} as const;
