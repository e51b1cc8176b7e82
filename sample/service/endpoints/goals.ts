import { topologyNodePath } from '../../../src/services/endpoints/topology';
import { goalLanguagePath } from '../../../src/services/endpoints/zelra';
import { languageRecord } from '../records/courses';
import { collectionRecord, freeCourseRecord, savedRecord, storyRecord } from '../records/freeContent';
import { nodeDetails, nodeRecord } from '../records/goals';
import { personRecord } from '../records/people';
import {
  courseCollections,
  findCollection,
  findFreeCourse,
  findFreeLesson,
  freeCourses,
} from '../world/freeContent';
import { categories, findGoal, findNode, type Goal, goalOf, goals } from '../world/goals';
import { languages } from '../world/languages';
import { educators, educatorsOf } from '../world/people';
import { storiesOf } from '../world/stories';
import { type Ask, type Endpoint, found, get, page, post, Refusal } from './endpoint';

const node = (ask: Ask) => found(findNode(ask.value('node')), ask.value('node'));

export const goalIn = (ask: Ask, name = 'goal'): Goal => found(findGoal(ask.value(name)), ask.value(name));

function followedGoals(ask: Ask) {
  const subscribed = ask.state.learner.subscriptions.map(({ goal_uid }) => goal_uid);
  const uids = new Set([...ask.state.followedGoals, ...(ask.query('subscribed_goals') ? subscribed : [])]);
  return [...uids].flatMap((uid) => findGoal(uid) ?? []);
}

/** The free feed of a goal: stories, and between them the goal's topics, educators and the plan's poster. */
function goalFeed(ask: Ask) {
  const goal = goalIn(ask);
  const items: { readonly type: string; readonly data: () => unknown }[] = storiesOf(goal.uid).map(
    (story) => ({
      type: 'story',
      data: () => storyRecord(ask, story),
    }),
  );
  const topics = goal.children.flatMap(({ children }) => children);
  items.splice(2, 0, { type: 'topology', data: () => topics.map((topic) => nodeRecord(ask, topic)) });
  const teachers = goal.subjects.flatMap(educatorsOf);
  items.splice(5, 0, {
    type: 'recommended_educators',
    data: () => [...new Set(teachers)].map((educator) => personRecord(ask, educator)),
  });
  if (goal.offer.is_zelra_available) items.splice(8, 0, { type: 'zelra_masthead', data: () => null });
  return page(ask, items, ({ type, data }) => ({ type, data: data() }), 7);
}

function bookmark(ask: Ask<{ readonly target: string }>, isSaved: boolean) {
  const uid = ask.body.target;
  found(findFreeCourse(uid) ?? findFreeLesson(uid) ?? findCollection(uid), uid);
  if (isSaved) ask.state.bookmarks.set(uid, ask.world.clock.now());
  else ask.state.bookmarks.delete(uid);
  return { success: true, target: uid, bookmarked: isSaved };
}

const BOOKMARK = { target: 'text', target_type: 'number' } as const;

export const goalEndpoints: readonly Endpoint[] = [
  get('v1/topology/users/', (ask) =>
    page(ask, ask.query('level') === '5' ? categories : goals, (entry) => nodeRecord(ask, entry), 15),
  ),
  get(topologyNodePath(':node'), (ask) => nodeDetails(ask, node(ask))),
  get('v1/topology/users/:node/courses/', (ask) => {
    const place = node(ask);
    const inside = freeCourses.filter(({ topic, goal }) => [topic, topic.parent, goal].includes(place));
    const sorted =
      ask.query('sort') === 'latest'
        ? inside.toSorted((a, b) => a.days_since_update - b.days_since_update)
        : inside;
    return page(ask, sorted, (course) => freeCourseRecord(ask, course));
  }),
  get('v1/topology/users/:node/lists/', (ask) => {
    const goal = goalOf(node(ask));
    return page(
      ask,
      courseCollections.filter((list) => list.goal === goal),
      (list) => collectionRecord(ask, list),
      7,
    );
  }),
  get('v1/topology/users/:node/educators/', (ask) => {
    const subjects = goalOf(node(ask))?.subjects ?? [];
    const teachers = educators.filter((educator) =>
      educator.subjects.some((name) => subjects.includes(name)),
    );
    return page(ask, teachers, (educator) => personRecord(ask, educator));
  }),
  get('v1/topology/:goal/languages/', (ask) => {
    const selected = ask.state.languages.get(goalIn(ask).uid);
    return languages.slice(0, 3).map((language) => ({
      ...languageRecord(language),
      is_selected: language.code === selected,
    }));
  }),
  post(goalLanguagePath(), { language: 'text or number', goal_uid: 'text' }, ({ body, state }) => {
    const language = languages.find(({ code }) => String(code) === String(body.language));
    if (!language) throw new Refusal(400, `There is no language "${body.language}"`);
    state.languages.set(found(findGoal(body.goal_uid), body.goal_uid).uid, language.code);
    return { success: true };
  }),
  get('v1/user/me/pinned_topology/', (ask) => followedGoals(ask).map((goal) => nodeRecord(ask, goal))),

  get('v1/feeds/user/goal/?goal=:goal', goalFeed),
  get('v1/feeds/user/home/', (ask) => {
    const all = [...ask.state.followedGoals].flatMap(storiesOf);
    return page(ask, all, (story) => ({ type: 'story', data: storyRecord(ask, story) }));
  }),
  get('v1/user/followed-educators/channels/?goal_uid=:goal', (ask) => {
    const subjects = goalIn(ask).subjects;
    return educators
      .filter(({ username }) => ask.state.followedEducators.has(username))
      .filter((educator) => educator.subjects.some((name) => subjects.includes(name)))
      .map((educator) => ({
        uid: `CHN${educator.uid.slice(3)}`,
        user: personRecord(ask, educator),
        has_new_story: true,
      }));
  }),
  get('v1/users/bookmark/', (ask) => {
    const kind = ask.query('target_type');
    const saved = [...ask.state.bookmarks]
      .toSorted(([, one], [, other]) => other - one)
      .flatMap(([uid, time]) => savedRecord(ask, uid, time) ?? [])
      .filter(({ target_type }) => kind === '' || kind === String(target_type));
    return page(ask, saved, (entry) => entry);
  }),
  post('v1/users/bookmark/', BOOKMARK, (ask) => bookmark(ask, true)),
  post('v1/users/bookmark/delete/', BOOKMARK, (ask) => bookmark(ask, false)),
];
