import { goalLanguagesPath } from '@kovani/app/services/endpoints/feeds';
import * as at from '@kovani/app/services/endpoints/topology';
import { goalLanguagePath, subscriptionSetLanguagePath } from '@kovani/app/services/endpoints/zelra';
import { languageRecord } from '../records/courses';
import { collectionRecord, freeCourseRecord } from '../records/freeContent';
import { nodeDetails, nodeRecord } from '../records/goals';
import { personRecord } from '../records/people';
import { courseCollections, freeCoursesAbout } from '../world/freeContent';
import { categories, findGoal, findNode, type Goal, goalOf, goals } from '../world/goals';
import { languages } from '../world/languages';
import { educatorsOf } from '../world/people';
import { type Ask, type Endpoint, found, get, page, post, Refusal } from './endpoint';

const node = (ask: Ask) => found(findNode(ask.value('node')), ask.value('node'));

export const goalIn = (ask: Ask, name = 'goal'): Goal => found(findGoal(ask.value(name)), ask.value(name));

function followedGoals(ask: Ask) {
  const subscribed = ask.state.learner.subscriptions.map(({ goal_uid }) => goal_uid);
  const uids = new Set([...ask.state.followedGoals, ...(ask.query('subscribed_goals') ? subscribed : [])]);
  return [...uids].flatMap((uid) => findGoal(uid) ?? []);
}

const teachersOf = (subjects: readonly string[]) => [...new Set(subjects.flatMap(educatorsOf))];

export const goalEndpoints: readonly Endpoint[] = [
  get(at.goalCategoriesPath(), (ask) =>
    page(ask, ask.query('level') === '5' ? categories : goals, (entry) => nodeRecord(ask, entry), 15),
  ),
  get(at.topologyNodePath(':node'), (ask) => nodeDetails(ask, node(ask))),
  get(at.nodeCoursesPath(':node', ':sort'), (ask) => {
    const inside = freeCoursesAbout(node(ask));
    const sorted =
      ask.value('sort') === at.SORT_LATEST
        ? inside.toSorted((a, b) => a.days_since_update - b.days_since_update)
        : inside;
    return page(ask, sorted, (course) => freeCourseRecord(ask, course));
  }),
  get(at.nodeChildrenPath(':node'), (ask) =>
    page(ask, node(ask).children, (child) => nodeRecord(ask, child)),
  ),
  get(at.nodeChildrenCoursesPath(':node'), (ask) =>
    page(
      ask,
      node(ask).children,
      (child) => {
        const { uid, name, relative_link } = nodeRecord(ask, child);
        const inside = freeCoursesAbout(child);
        const shown = inside.slice(0, 8).map((course) => freeCourseRecord(ask, course));
        return { uid, name, relative_link, courses_count: inside.length, courses: shown };
      },
      3,
    ),
  ),
  get(at.nodeListsPath(':node'), (ask) => {
    const goal = goalOf(node(ask));
    return page(
      ask,
      courseCollections.filter((list) => list.goal === goal),
      (list) => collectionRecord(ask, list),
      7,
    );
  }),
  get(at.educatorLeaderboardPath(':goal'), (ask) => {
    const subject = findNode(ask.query('topic_group_uid'))?.name;
    const teachers = teachersOf(subject ? [subject] : goalIn(ask).subjects);
    const ranked = teachers.toSorted((one, other) => other.live_minutes - one.live_minutes);
    return page(
      ask,
      ranked,
      (educator) => ({
        rank: ranked.indexOf(educator) + 1,
        watch_time: educator.live_minutes * 60,
        user: {
          ...personRecord(ask, educator),
          leaderboard_meta_info: {
            value_props: [{ type: 1, value: educator.live_minutes / 90, display_string: 'learners' }],
          },
        },
      }),
      25,
    );
  }),
  get(goalLanguagesPath(':goal'), (ask) => {
    const selected = ask.state.languages.get(goalIn(ask).uid);
    return languages.slice(0, 3).map((language) => ({
      ...languageRecord(language),
      is_selected: language.code === selected,
    }));
  }),
  ...[goalLanguagePath(), subscriptionSetLanguagePath()].map((path) =>
    post(path, { language: 'text or number', goal_uid: 'text' }, ({ body, state }) => {
      const language = languages.find(({ code }) => String(code) === String(body.language));
      if (!language) throw new Refusal(400, `There is no language "${body.language}"`);
      state.languages.set(found(findGoal(body.goal_uid), body.goal_uid).uid, language.code);
      return { success: true };
    }),
  ),
  get(at.followedGoalsPath(), (ask) => followedGoals(ask).map((goal) => nodeRecord(ask, goal))),
];
