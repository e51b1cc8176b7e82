/*
 * Answers requests about what a learner keeps: bookmarks, saved plan content, lists of free
 * courses and the free courses they are watching. Two maps in the request's state, each from uid
 * to time of saving, carry most of it: `bookmarks` for free items, courses and lists, and `saved`
 * for classes, tests and questions. A uid is looked up before it is stored, and looked up again on
 * reading to build its record and filter it. The learner's own lists live in a third map, `lists`,
 * whose values are replaced and not altered in place.
 */
import * as api from '@kovani/app/services/endpoints/library';
import { savedContestQuestion } from '../records/contests';
import { collectionRecord, freeCourseRecord, savedRecord } from '../records/freeContent';
import { paperQuestionRecord } from '../records/paperTests';
import { personRecord } from '../records/people';
import { solvedQuestionRecord } from '../records/questions';
import { classRecord, testRecord } from '../records/schedule';
import { isOnPaper } from '../records/tests';
import { findCourse } from '../world/courses';
import { type FreeCourse, findCollection, findFreeCourse, findFreeLesson } from '../world/freeContent';
import { findGoal, goals, slugOf } from '../world/goals';
import { paperQuestions } from '../world/paperTests';
import { practiceSessions } from '../world/practice';
import { questionsOf } from '../world/questions';
import { findScheduleItem, type ScheduleItem } from '../world/schedule';
import { watchedFreeCourses } from '../world/watching';
import { type ApiRequest, type Endpoint, found, get, page, post, Refusal } from './endpoint';
import { goalIn } from './goals';

// Bookmarks

function bookmark(request: ApiRequest<{ readonly target: string }>, isSaved: boolean) {
  const uid = request.body.target;
  const { lists, bookmarks, saved } = request.state;
  const test = findScheduleItem(uid);
  // The result is not used. The call is here to stop an unknown uid before either map is touched.
  found(
    findFreeCourse(uid) ??
      findFreeLesson(uid) ??
      findCourse(uid) ??
      findCollection(uid) ??
      lists.get(uid) ??
      test,
    uid,
  );
  // A class or test goes into the map that `save` and `savedInGoal` use, so it counts as saved
  // content of its goal and does not show up among the bookmarked items.
  const kept = test ? saved : bookmarks;
  // Saving again keeps a single entry and renews its time, and deleting a uid that is not there
  // changes nothing.
  if (isSaved) kept.set(uid, request.world.clock.now());
  else kept.delete(uid);
  return { success: true, target: uid, bookmarked: isSaved };
}

const BOOKMARK = { target: 'text', target_type: 'number' } as const;

/** The story type of the item with this uid. */
function typeOf(uid: string): string {
  // The codes are text because they are compared with the `target_type` of a query. '8' is the
  // remainder, which for a bookmarked uid means a list or collection, as `bookmark` and `saveList`
  // let nothing else into that map.
  if (findFreeLesson(uid)) return '5';
  return findFreeCourse(uid) || findCourse(uid) ? '4' : '8';
}

/** Reversed first, so that saves of the same millisecond are in order too. */
const latestFirst = (saved: ReadonlyMap<string, number>) =>
  [...saved].reverse().toSorted(([, one], [, other]) => other - one);

// Classes, tests and questions of a plan

function questionRecord(test: ScheduleItem, uid: string) {
  // Undefined if the test has no such question, so that `planContent` goes on to its other
  // sources.
  const question = questionsOf(test).find((each) => each.uid === uid);
  return question && { ...solvedQuestionRecord(question), quiz_uid: test.uid };
}

/**
 * The first practice session that holds the question decides the goal, even if the question was
 * practised under several.
 */
function practisedQuestion({ state }: ApiRequest<unknown>, uid: string) {
  for (const { questions, goalUid } of practiceSessions(state).values()) {
    const question = questions.find((each) => each.uid === uid);
    if (question) return { entity_type: 3, goal: findGoal(goalUid), value: solvedQuestionRecord(question) };
  }
  return undefined;
}

/**
 * A paper question has no goal of its own here, so it borrows that of the first session whose test
 * is on paper. Without such a session it counts as not found, even though its uid is known.
 */
function questionOnPaper(request: ApiRequest<unknown>, uid: string) {
  const question = paperQuestions.find((each) => each.uid === uid);
  if (!question) return undefined;
  for (const session of request.state.sessions.values()) {
    const test = findScheduleItem(session.quiz_uid);
    if (test && isOnPaper(test))
      return {
        entity_type: 3,
        goal: test.course.goal,
        value: paperQuestionRecord(request, session, question),
      };
  }
  return undefined;
}

/** The item with this uid: its type, goal and record. */
function planContent(request: ApiRequest<unknown>, uid: string) {
  const item = findScheduleItem(uid);
  if (item?.type === 'post')
    return { entity_type: 1, goal: item.course.goal, value: classRecord(request, item) };
  // Posts have returned above, so anything else on the schedule counts as a test.
  if (item) return { entity_type: 2, goal: item.course.goal, value: testRecord(request, item) };
  // A question's uid contains its test's number.
  const test = findScheduleItem(uid.replace(/^QST(\d{7})\d{3}$/, 'QUZ$1'));
  // For example, `QST0000012003` leads to the test `QUZ0000012`. A uid of another form passes
  // through the replacement unchanged and, having failed the lookup above, leaves `test`
  // undefined, so the search falls through to practice, paper and contests, in that order.
  const question = test && questionRecord(test, uid);
  return question
    ? { entity_type: 3, goal: test.course.goal, value: question }
    : (practisedQuestion(request, uid) ??
        questionOnPaper(request, uid) ??
        savedContestQuestion(request, uid));
}

function save(
  request: ApiRequest<{ readonly object_uid: string; readonly entity_type: number }>,
  isSaved: boolean,
) {
  const { object_uid, entity_type } = request.body;
  // Unsaving needs the lookup too, so an unknown uid is refused in both directions.
  const content = found(planContent(request, object_uid), object_uid);
  // The caller's type must match the one derived from the uid: a test sent with type 3 gets a 400,
  // and the map stays as it was.
  if (content.entity_type !== entity_type) throw new Refusal(400, `"${object_uid}" is of another kind`);
  if (isSaved) request.state.saved.set(object_uid, request.world.clock.now());
  else request.state.saved.delete(object_uid);
  return { success: true, is_saved: isSaved };
}

const SAVE = { object_uid: 'text', entity_type: 'number' } as const;

/**
 * Keeps the order of `latestFirst`. Goals are compared by identity, so both sides must be the same
 * goal object. An entry of another goal or type, or one whose content is not found, becomes `[]`
 * and disappears in `flatMap`.
 */
function savedInGoal(request: ApiRequest, entityType: number) {
  const goal = goalIn(request);
  return latestFirst(request.state.saved).flatMap(([uid]) => {
    const content = planContent(request, uid);
    return content?.goal === goal && content.entity_type === entityType ? content : [];
  });
}

// Lists

const listOf = (request: ApiRequest<unknown>) => {
  // May return a list of the learner's or a collection; `changeOwnList` has to tell them apart
  // itself.
  const uid = request.value('list');
  return found(request.state.lists.get(uid) ?? findCollection(uid), uid);
};

/** A change to a list that the learner made; nobody changes the lists of others. */
function changeOwnList(
  request: ApiRequest<{ readonly uid: string }>,
  change: (held: readonly FreeCourse[], course: FreeCourse) => FreeCourse[],
) {
  const list = listOf(request);
  // A uid that belongs to no list at all has already failed in `listOf`, so this refusal concerns
  // collections.
  if (!request.state.lists.has(list.uid)) throw new Refusal(403, 'This list is somebody else’s');
  // Both callers compare courses by identity, so this must be the very object the list holds.
  // Adding a held course or removing an absent one then leaves the courses as they were.
  const course = found(findFreeCourse(request.body.uid), request.body.uid);
  // Setting an existing key keeps its place in the map, so a changed list stays where it was in
  // the order of creation.
  request.state.lists.set(list.uid, { ...list, courses: change(list.courses, course) });
  return { success: true };
}

function saveList(request: ApiRequest, isSaved: boolean) {
  const { uid } = listOf(request);
  if (isSaved) request.state.bookmarks.set(uid, request.world.clock.now());
  else request.state.bookmarks.delete(uid);
  return { success: true, is_saved: isSaved };
}

export const libraryEndpoints: readonly Endpoint[] = [
  get(api.savedItemsPath('', 10), (request) => {
    const kind = request.query('target_type');
    // An empty kind lets everything through. Filtering comes before paging, so that pages and
    // totals are based on matching items.
    const saved = latestFirst(request.state.bookmarks).filter(([uid]) => kind === '' || kind === typeOf(uid));
    return page(request, saved, ([uid, time]) => savedRecord(request, uid, time));
  }),
  post(api.bookmarkPath(), BOOKMARK, (request) => bookmark(request, true)),
  post(api.bookmarkRemovalPath(), BOOKMARK, (request) => bookmark(request, false)),

  post(api.savePath(), SAVE, (request) => save(request, true)),
  post(api.unsavePath(), SAVE, (request) => save(request, false)),
  get(api.saveCountsPath(':goal'), (request) => ({
    lessons: savedInGoal(request, 1).length,
    tests: savedInGoal(request, 2).length,
    questions: savedInGoal(request, 3).length,
  })),
  get(api.savedContentPath(':goal', ':type'), (request) => {
    const keyword = request.query('keyword').toLowerCase();
    // A record without a `title` is searched by the second entry of its `content`. An empty
    // keyword matches everything, and a type that is not a number becomes NaN, which equals no
    // entity type and so gives an empty list.
    const items = savedInGoal(request, Number(request.value('type'))).filter(({ value }) =>
      ('title' in value ? value.title : value.content[1]).toLowerCase().includes(keyword),
    );
    return page(request, items, ({ entity_type, value }) => ({ entity_type, value }));
  }),

  get(api.continueWatchingCoursesPath(), (request) => {
    const { discontinued } = request.state;
    // Courses the learner has dropped are filtered out on reading; what is known of their watching
    // is not touched.
    const left = watchedFreeCourses(request.state, false).filter(({ uid }) => !discontinued.has(uid));
    return page(request, left, (course) => freeCourseRecord(request, course));
  }),
  post(api.discontinuePath(), { course_uid: 'text' }, ({ body, state }) => {
    state.discontinued.add(found(findFreeCourse(body.course_uid), body.course_uid).uid);
    return { success: true };
  }),

  get(api.savedListsPath(), (request) => {
    // `bookmarks` mixes lists with courses and lessons; whatever is neither a collection nor an
    // own list becomes `[]` and drops out.
    const saved = latestFirst(request.state.bookmarks).flatMap(
      ([uid]) => findCollection(uid) ?? request.state.lists.get(uid) ?? [],
    );
    return page(request, saved, (list) => collectionRecord(request, list));
  }),
  get(api.createdListsPath(), (request) => {
    const course = request.query('course_uid');
    // The map runs from oldest to newest, so the reversed copy starts with the newest list.
    // `course_exists` is added only if the query names a course, since spreading an empty string
    // adds nothing.
    return page(request, [...request.state.lists.values()].reverse(), (list) => ({
      ...collectionRecord(request, list),
      ...(course && { course_exists: list.courses.some(({ uid }) => uid === course) }),
    }));
  }),
  post(api.newListPath(), { name: 'text' }, (request) => {
    const name = request.body.name.trim();
    if (!name) throw new Refusal(400, 'A list needs a name');
    const { learner, lists } = request.state;
    // Falls back to the first goal of all if the learner's first one is unknown or they have none.
    const goal = goals.find(({ uid }) => uid === learner.goal_uids[0]) ?? found(goals[0], 'goal');
    // With two lists held, the next uid ends in 3. This stays unique only as long as lists are
    // never removed: after a removal the size would repeat an earlier number and overwrite a list.
    const uid = `LST${learner.uid.slice(3)}${lists.size + 1}`;
    // A name that yields an empty slug gets the uid in lower case instead.
    const list = { uid, name, slug: slugOf(name) || uid.toLowerCase(), goal, author: learner, courses: [] };
    lists.set(uid, list);
    return collectionRecord(request, list);
  }),
  get(api.listPath(':list'), (request) => collectionRecord(request, listOf(request))),
  get(api.listCoursesPath(':list'), (request) =>
    page(request, listOf(request).courses, (course) => ({ course: freeCourseRecord(request, course) })),
  ),
  get(api.listEducatorsPath(':list'), (request) =>
    page(request, [...new Set(listOf(request).courses.map(({ author }) => author))], (author) =>
      personRecord(request, author),
    ),
  ),
  post(api.listSavePath(':list'), null, (request) => saveList(request, true)),
  post(api.listUnsavePath(':list'), null, (request) => saveList(request, false)),
  post(api.addCoursePath(':list'), { uid: 'text' }, (request) =>
    changeOwnList(request, (held, course) => [...new Set([...held, course])]),
  ),
  post(api.removeCoursePath(':list'), { uid: 'text' }, (request) =>
    changeOwnList(request, (held, course) => held.filter((each) => each !== course)),
  ),
];
