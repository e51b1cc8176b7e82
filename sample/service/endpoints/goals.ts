/*
 * Serves the tree of goals and topics with the free courses, lists and educators that belong to
 * it, and reports the learner's followed goals and the language of each goal. The helpers node and
 * goalIn turn a path parameter into an object or refuse it; other endpoint files use goalIn too.
 * The rest is filtering, sorting and paging of the world's data, and only the endpoints that set a
 * language change state.
 */
import { goalLanguagesPath } from '@kovani/app/services/endpoints/feeds';
import * as api from '@kovani/app/services/endpoints/topology';
import { goalLanguagePath, subscriptionSetLanguagePath } from '@kovani/app/services/endpoints/zelra';
import { languageRecord } from '../records/courses';
import { collectionRecord, freeCourseRecord } from '../records/freeContent';
import { nodeDetails, nodeRecord } from '../records/goals';
import { personRecord } from '../records/people';
import { courseCollections, freeCoursesAbout } from '../world/freeContent';
import { categories, findGoal, findNode, type Goal, goalOf, goals } from '../world/goals';
import { languages } from '../world/languages';
import { educatorsOf } from '../world/people';
import { type ApiRequest, type Endpoint, found, get, page, post, Refusal } from './endpoint';

const node = (request: ApiRequest) => found(findNode(request.value('node')), request.value('node'));

export const goalIn = (request: ApiRequest, name = 'goal'): Goal =>
  found(findGoal(request.value(name)), request.value(name));

/**
 * Subscribed goals are added only when the query asks for them, and the set drops those already
 * followed. A uid without a goal disappears through the empty array.
 */
function followedGoals(request: ApiRequest) {
  const subscribed = request.state.learner.subscriptions.map(({ goal_uid }) => goal_uid);
  const uids = new Set([
    ...request.state.followedGoals,
    ...(request.query('subscribed_goals') ? subscribed : []),
  ]);
  return [...uids].flatMap((uid) => findGoal(uid) ?? []);
}

const teachersOf = (subjects: readonly string[]) => [...new Set(subjects.flatMap(educatorsOf))];

export const goalEndpoints: readonly Endpoint[] = [
  get(api.goalCategoriesPath(), (request) =>
    page(
      request,
      request.query('level') === '5' ? categories : goals,
      (entry) => nodeRecord(request, entry),
      15,
    ),
  ),
  get(api.topologyNodePath(':node'), (request) => nodeDetails(request, node(request))),
  get(api.nodeCoursesPath(':node', ':sort'), (request) => {
    const inside = freeCoursesAbout(node(request));
    // The sort works on a copy, so the list from freeCoursesAbout keeps its order.
    const sorted =
      request.value('sort') === api.SORT_LATEST
        ? inside.toSorted((a, b) => a.days_since_update - b.days_since_update)
        : inside;
    return page(request, sorted, (course) => freeCourseRecord(request, course));
  }),
  get(api.nodeChildrenPath(':node'), (request) =>
    page(request, node(request).children, (child) => nodeRecord(request, child)),
  ),
  get(api.nodeChildrenCoursesPath(':node'), (request) =>
    page(
      request,
      node(request).children,
      (child) => {
        const { uid, name, relative_link } = nodeRecord(request, child);
        // The count covers all courses, of which at most eight are sent: 12 courses give a count
        // of 12 and 8 records.
        const inside = freeCoursesAbout(child);
        const shown = inside.slice(0, 8).map((course) => freeCourseRecord(request, course));
        return { uid, name, relative_link, courses_count: inside.length, courses: shown };
      },
      3,
    ),
  ),
  get(api.nodeListsPath(':node'), (request) => {
    const goal = goalOf(node(request));
    return page(
      request,
      courseCollections.filter((list) => list.goal === goal),
      (list) => collectionRecord(request, list),
      7,
    );
  }),
  get(api.educatorLeaderboardPath(':goal'), (request) => {
    // A known topic group narrows the board to the one subject with its name; otherwise all of the
    // goal's subjects count, and only then is the goal looked up.
    const subject = findNode(request.query('topic_group_uid'))?.name;
    const teachers = teachersOf(subject ? [subject] : goalIn(request).subjects);
    // Ranked before paging, so ranks run on over the pages. Looking up the rank with indexOf works
    // because teachersOf lists nobody twice.
    const ranked = teachers.toSorted((one, other) => other.live_minutes - one.live_minutes);
    return page(
      request,
      ranked,
      (educator) => ({
        rank: ranked.indexOf(educator) + 1,
        watch_time: educator.live_minutes * 60,
        user: {
          ...personRecord(request, educator),
          leaderboard_meta_info: {
            value_props: [{ type: 1, value: educator.live_minutes / 90, display_string: 'learners' }],
          },
        },
      }),
      25,
    );
  }),
  get(goalLanguagesPath(':goal'), (request) => {
    // Undefined while the goal has no language set, in which case none is marked.
    const selected = request.state.languages.get(goalIn(request).uid);
    return languages.slice(0, 3).map((language) => ({
      ...languageRecord(language),
      is_selected: language.code === selected,
    }));
  }),
  ...[goalLanguagePath(), subscriptionSetLanguagePath()].map((path) =>
    post(path, { language: 'text or number', goal_uid: 'text' }, ({ body, state }) => {
      // The code may arrive as text or number, so both sides are compared as text. What gets
      // stored is the code from the languages list, because the goal's language list compares with
      // strict equality.
      const language = languages.find(({ code }) => String(code) === String(body.language));
      if (!language) throw new Refusal(400, `There is no language "${body.language}"`);
      state.languages.set(found(findGoal(body.goal_uid), body.goal_uid).uid, language.code);
      return { success: true };
    }),
  ),
  get(api.followedGoalsPath(), (request) => followedGoals(request).map((goal) => nodeRecord(request, goal))),
];
