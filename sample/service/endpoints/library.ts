import * as at from '@kovani/app/services/endpoints/library';
import { savedContestQuestion } from '../records/contests';
import { collectionRecord, freeCourseRecord, savedRecord } from '../records/freeContent';
import { paperQuestionRecord } from '../records/paperTests';
import { personRecord } from '../records/people';
import { solvedQuestionRecord } from '../records/questions';
import { classRecord, testRecord } from '../records/schedule';
import { isOnPaper } from '../records/tests';
import { findCourse } from '../world/courses';
import {
  type FreeCourse,
  findCollection,
  findFreeCourse,
  findFreeLesson,
  freeCourses,
} from '../world/freeContent';
import { findGoal, goals, slugOf } from '../world/goals';
import { ofOwnGoals } from '../world/learnerState';
import { paperQuestions } from '../world/paperTests';
import { practiceSessions } from '../world/practice';
import { questionsOf } from '../world/questions';
import { findScheduleItem, type ScheduleItem } from '../world/schedule';
import { type Ask, type Endpoint, found, get, page, post, Refusal } from './endpoint';
import { goalIn } from './goals';

// Bookmarks

function bookmark(ask: Ask<{ readonly target: string }>, isSaved: boolean) {
  const uid = ask.body.target;
  const { lists, bookmarks, saved } = ask.state;
  const test = findScheduleItem(uid);
  found(
    findFreeCourse(uid) ??
      findFreeLesson(uid) ??
      findCourse(uid) ??
      findCollection(uid) ??
      lists.get(uid) ??
      test,
    uid,
  );
  const kept = test ? saved : bookmarks;
  if (isSaved) kept.set(uid, ask.world.clock.now());
  else kept.delete(uid);
  return { success: true, target: uid, bookmarked: isSaved };
}

const BOOKMARK = { target: 'text', target_type: 'number' } as const;

/** The story type of the item with this uid. */
function typeOf(uid: string): string {
  if (findFreeLesson(uid)) return '5';
  return findFreeCourse(uid) || findCourse(uid) ? '4' : '8';
}

/** Reversed first, so that saves of the same millisecond are in order too. */
const latestFirst = (saved: ReadonlyMap<string, number>) =>
  [...saved].reverse().toSorted(([, one], [, other]) => other - one);

// Classes, tests and questions of a plan

function questionRecord(test: ScheduleItem, uid: string) {
  const question = questionsOf(test).find((each) => each.uid === uid);
  return question && { ...solvedQuestionRecord(question), quiz_uid: test.uid };
}

function practisedQuestion({ state }: Ask<unknown>, uid: string) {
  for (const { questions, goalUid } of practiceSessions(state).values()) {
    const question = questions.find((each) => each.uid === uid);
    if (question) return { entity_type: 3, goal: findGoal(goalUid), value: solvedQuestionRecord(question) };
  }
  return undefined;
}

function questionOnPaper(ask: Ask<unknown>, uid: string) {
  const question = paperQuestions.find((each) => each.uid === uid);
  if (!question) return undefined;
  for (const session of ask.state.sessions.values()) {
    const test = findScheduleItem(session.quiz_uid);
    if (test && isOnPaper(test))
      return { entity_type: 3, goal: test.course.goal, value: paperQuestionRecord(ask, session, question) };
  }
  return undefined;
}

/** The item with this uid: its type, goal and record. */
function planContent(ask: Ask<unknown>, uid: string) {
  const item = findScheduleItem(uid);
  if (item?.type === 'post') return { entity_type: 1, goal: item.course.goal, value: classRecord(ask, item) };
  if (item) return { entity_type: 2, goal: item.course.goal, value: testRecord(ask, item) };
  // A question's uid contains its test's number.
  const test = findScheduleItem(uid.replace(/^QST(\d{7})\d{3}$/, 'QUZ$1'));
  const question = test && questionRecord(test, uid);
  return question
    ? { entity_type: 3, goal: test.course.goal, value: question }
    : (practisedQuestion(ask, uid) ?? questionOnPaper(ask, uid) ?? savedContestQuestion(ask, uid));
}

function save(ask: Ask<{ readonly object_uid: string; readonly entity_type: number }>, isSaved: boolean) {
  const { object_uid, entity_type } = ask.body;
  const content = found(planContent(ask, object_uid), object_uid);
  if (content.entity_type !== entity_type) throw new Refusal(400, `"${object_uid}" is of another kind`);
  if (isSaved) ask.state.saved.set(object_uid, ask.world.clock.now());
  else ask.state.saved.delete(object_uid);
  return { success: true, is_saved: isSaved };
}

const SAVE = { object_uid: 'text', entity_type: 'number' } as const;

function savedInGoal(ask: Ask, entityType: number) {
  const goal = goalIn(ask);
  return latestFirst(ask.state.saved).flatMap(([uid]) => {
    const content = planContent(ask, uid);
    return content?.goal === goal && content.entity_type === entityType ? content : [];
  });
}

// Lists

const listOf = (ask: Ask<unknown>) => {
  const uid = ask.value('list');
  return found(ask.state.lists.get(uid) ?? findCollection(uid), uid);
};

/** A change to a list that the learner made; nobody changes the lists of others. */
function changeOwnList(
  ask: Ask<{ readonly uid: string }>,
  change: (held: readonly FreeCourse[], course: FreeCourse) => FreeCourse[],
) {
  const list = listOf(ask);
  if (!ask.state.lists.has(list.uid)) throw new Refusal(403, 'This list is somebody else’s');
  const course = found(findFreeCourse(ask.body.uid), ask.body.uid);
  ask.state.lists.set(list.uid, { ...list, courses: change(list.courses, course) });
  return { success: true };
}

function saveList(ask: Ask, isSaved: boolean) {
  const { uid } = listOf(ask);
  if (isSaved) ask.state.bookmarks.set(uid, ask.world.clock.now());
  else ask.state.bookmarks.delete(uid);
  return { success: true, is_saved: isSaved };
}

export const libraryEndpoints: readonly Endpoint[] = [
  get(at.savedItemsPath('', 10), (ask) => {
    const kind = ask.query('target_type');
    const saved = latestFirst(ask.state.bookmarks).filter(([uid]) => kind === '' || kind === typeOf(uid));
    return page(ask, saved, ([uid, time]) => savedRecord(ask, uid, time));
  }),
  post(at.bookmarkPath(), BOOKMARK, (ask) => bookmark(ask, true)),
  post(at.bookmarkRemovalPath(), BOOKMARK, (ask) => bookmark(ask, false)),

  post(at.savePath(), SAVE, (ask) => save(ask, true)),
  post(at.unsavePath(), SAVE, (ask) => save(ask, false)),
  get(at.saveCountsPath(':goal'), (ask) => ({
    lessons: savedInGoal(ask, 1).length,
    tests: savedInGoal(ask, 2).length,
    questions: savedInGoal(ask, 3).length,
  })),
  get(at.savedContentPath(':goal', ':type'), (ask) => {
    const keyword = ask.query('keyword').toLowerCase();
    const items = savedInGoal(ask, Number(ask.value('type'))).filter(({ value }) =>
      ('title' in value ? value.title : value.content[1]).toLowerCase().includes(keyword),
    );
    return page(ask, items, ({ entity_type, value }) => ({ entity_type, value }));
  }),

  get(at.continueWatchingCoursesPath(), (ask) => {
    const { hasHistory, learner, discontinued } = ask.state;
    const begun = hasHistory ? ofOwnGoals(learner, freeCourses.slice(2, 29)) : [];
    const left = begun.filter(({ uid }) => !discontinued.has(uid));
    return page(ask, left, (course) => freeCourseRecord(ask, course, true));
  }),
  post(at.discontinuePath(), { course_uid: 'text' }, ({ body, state }) => {
    state.discontinued.add(found(findFreeCourse(body.course_uid), body.course_uid).uid);
    return { success: true };
  }),

  get(at.savedListsPath(), (ask) => {
    const saved = latestFirst(ask.state.bookmarks).flatMap(
      ([uid]) => findCollection(uid) ?? ask.state.lists.get(uid) ?? [],
    );
    return page(ask, saved, (list) => collectionRecord(ask, list));
  }),
  get(at.createdListsPath(), (ask) => {
    const course = ask.query('course_uid');
    return page(ask, [...ask.state.lists.values()].reverse(), (list) => ({
      ...collectionRecord(ask, list),
      ...(course && { course_exists: list.courses.some(({ uid }) => uid === course) }),
    }));
  }),
  post(at.newListPath(), { name: 'text' }, (ask) => {
    const name = ask.body.name.trim();
    if (!name) throw new Refusal(400, 'A list needs a name');
    const { learner, lists } = ask.state;
    const goal = goals.find(({ uid }) => uid === learner.goal_uids[0]) ?? found(goals[0], 'goal');
    const uid = `LST${learner.uid.slice(3)}${lists.size + 1}`;
    const list = { uid, name, slug: slugOf(name) || uid.toLowerCase(), goal, author: learner, courses: [] };
    lists.set(uid, list);
    return collectionRecord(ask, list);
  }),
  get(at.listPath(':list'), (ask) => collectionRecord(ask, listOf(ask))),
  get(at.listCoursesPath(':list'), (ask) =>
    page(ask, listOf(ask).courses, (course) => ({ course: freeCourseRecord(ask, course) })),
  ),
  get(at.listEducatorsPath(':list'), (ask) =>
    page(ask, [...new Set(listOf(ask).courses.map(({ author }) => author))], (author) =>
      personRecord(ask, author),
    ),
  ),
  post(at.listSavePath(':list'), null, (ask) => saveList(ask, true)),
  post(at.listUnsavePath(':list'), null, (ask) => saveList(ask, false)),
  post(at.addCoursePath(':list'), { uid: 'text' }, (ask) =>
    changeOwnList(ask, (held, course) => [...new Set([...held, course])]),
  ),
  post(at.removeCoursePath(':list'), { uid: 'text' }, (ask) =>
    changeOwnList(ask, (held, course) => held.filter((each) => each !== course)),
  ),
];
