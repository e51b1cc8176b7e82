import * as api from '@kovani/app/services/endpoints/profiles';
import { parseJson, readRecord, readText } from '@kovani/platform/read';
import { batchRecord } from '../records/batches';
import { badgesWon } from '../records/contests';
import { courseRecord } from '../records/courses';
import { collectionRecord, freeCourseRecord } from '../records/freeContent';
import { personRecord } from '../records/people';
import {
  dedicationRecords,
  followingsOf,
  leaderboardRows,
  leaderRecord,
  milestoneRecords,
  overviewRecord,
  practiceSetRecord,
} from '../records/profiles';
import { batches } from '../world/batches';
import { DAY, iso, noonOf } from '../world/clock';
import { type Course, courses, specialClasses } from '../world/courses';
import { courseCollections, type FreeCourse, freeCourses } from '../world/freeContent';
import { findGoal, findNode, goals } from '../world/goals';
import { learners } from '../world/learners';
import { milestones } from '../world/milestones';
import {
  audience,
  classmates,
  type Educator,
  educators,
  type Person,
  STAR_EDUCATOR_UID,
} from '../world/people';
import { questionsPractised } from '../world/practice';
import { choices } from '../world/random';
import { DEDICATIONS } from '../world/remarks';
import { courseTimes } from '../world/schedule';
import {
  lessonsCompleted,
  streakDaysOf,
  streaksOf,
  watchedDays,
  watchedFreeCourses,
} from '../world/watching';
import { taskRecord } from './creditStreaks';
import { type ApiRequest, type Endpoint, found, get, page, post, Refusal } from './endpoint';
import { goalIn } from './goals';

const everybody: readonly Person[] = [...learners, ...educators, ...audience];

function personIn(request: ApiRequest<unknown>): Person {
  const name = request.value('user');
  return found(
    everybody.find(({ username, uid }) => username === name || uid === name),
    name,
  );
}

function educatorIn(request: ApiRequest<unknown>): Educator {
  const person = personIn(request);
  // A learner who may host quizzes is an educator who teaches nothing yet.
  const beginner = { ...person, subjects: [], followers_count: 0, live_minutes: 0, avg_rating: 0 };
  return (
    educators.find(({ uid }) => uid === person.uid) ??
    found(person.is_educator ? beginner : undefined, person.uid)
  );
}

/** A learner who joined today has no history. */
const isNewcomer = ({ uid }: Person) => learners.some((one) => one.uid === uid && 'minutes' in one.joined);

function follow(request: ApiRequest, isFollowing: boolean) {
  const { username } = personIn(request);
  if (username === request.state.learner.username) throw new Refusal(400, 'Nobody follows themselves');
  if (isFollowing) request.state.followedEducators.add(username);
  else request.state.followedEducators.delete(username);
  return { success: true, is_following: isFollowing };
}

// Educators

const taughtBy = (educator: Educator, list: readonly Course[]) =>
  list.filter(({ authors }) => authors.includes(educator));

/** The platform's educator presents everybody's demo classes. */
function specialClassesOf(request: ApiRequest) {
  const educator = educatorIn(request);
  return overviewRecord(request, educator).is_platform_educator
    ? specialClasses
    : taughtBy(educator, specialClasses);
}

function planCourses(request: ApiRequest) {
  const educator = educatorIn(request);
  const entry = (course: Course) => {
    const value = courseRecord(request, course);
    const { is_enrolled } = value;
    return { value: { ...value, programme: { goal_uid: course.goal.uid, is_enrolled } } };
  };
  const blocks = goals.map((goal) => ({
    id: goal.uid,
    name: goal.name,
    courses: taughtBy(educator, courses)
      .filter((course) => course.goal === goal)
      .map(entry),
  }));
  const own = batches.filter((batch) => taughtBy(educator, batch.courses).length > 0);
  return {
    goals: blocks.filter((block) => block.courses.length > 0),
    banner:
      educator.uid === STAR_EDUCATOR_UID ? taughtBy(educator, specialClasses).slice(0, 1).map(entry) : [],
    batches: { batches: own.map((batch) => ({ value: batchRecord(request, batch) })) },
    specialclasses: taughtBy(educator, specialClasses).map(entry),
    batch_groups: { batch_groups: batches.slice(0, 7).map((batch) => batchRecord(request, batch)) },
  };
}

const KINDS = [
  { id: 'all', name: 'All' },
  { id: 'special', name: 'Special classes' },
  { id: 'free', name: 'Free courses' },
  { id: 'zelra', name: 'Courses' },
  { id: 'batches', name: 'Batches' },
];

function allCourses(request: ApiRequest) {
  const educator = educatorIn(request);
  const applied = readRecord(parseJson(request.value('filters')));
  const idOf = (key: string) => readText(readRecord(applied[key]).id);
  const kind = KINDS.find(({ id }) => id === idOf('filter_by')) ?? KINDS[0];
  const goal = findGoal(idOf('goal'));
  const items = [
    ...specialClassesOf(request).map((course) => ({ type: 'specialclass', of: 'special', course })),
    ...taughtBy(educator, courses).map((course) => ({ type: 'zelra_course', of: 'zelra', course })),
  ].map(({ course, ...rest }) => ({
    ...rest,
    goal: course.goal,
    topic: course.topic,
    value: () => courseRecord(request, course),
  }));
  const free = freeCourses
    .filter(({ author }) => author === educator)
    .map((course) => ({
      type: 'collection',
      of: 'free',
      goal: course.goal,
      value: () => freeCourseRecord(request, course),
    }));
  const inBatches = batches
    .filter((batch) => taughtBy(educator, batch.courses).length > 0)
    .map((batch) => ({
      type: 'batches',
      of: 'batches',
      goal: batch.goal,
      value: () => batchRecord(request, batch),
    }));
  const subjects = (goal?.children ?? []).filter(({ name }) => educator.subjects.includes(name));
  const topic = findNode(idOf('topic'));
  const subject = subjects.find(({ uid }) => uid === idOf('subject'));
  const choice = (node?: { uid: string; name: string }) =>
    node ? { id: node.uid, name: node.name } : { id: 'ALL', name: 'All' };
  const shown = (
    topic ? items.filter((item) => item.topic === topic) : [...items, ...free, ...inBatches]
  ).filter((item) => ['all', item.of].includes(kind?.id ?? 'all') && (!goal || item.goal === goal));
  const { results, ...rest } = page(request, shown, ({ type, value }) => ({ type, value: value() }), 6);
  return {
    ...rest,
    results: [{ courses: results }],
    filters: [
      { key: 'filter_by', name: 'Type', values: KINDS },
      {
        key: 'goal',
        name: 'Goal',
        values: [{ id: 'all', name: 'All goals' }, ...goals.map(({ uid, name }) => ({ id: uid, name }))],
      },
      { key: 'subject', name: 'Subject', values: [choice(), ...subjects.map(choice)] },
      { key: 'topic', name: 'Topic', values: [choice(), ...(subject?.children ?? []).map(choice)] },
    ],
    filters_applied: {
      subject: choice(subject),
      topic: choice(topic),
      filter_by: kind,
      goal: goal ? { id: goal.uid, name: goal.name } : { id: 'all', name: 'All goals' },
    },
  };
}

const TABS = [
  { type: 'batches_and_courses', header: 'Courses', is_default_tab: true },
  { type: 'free_classes', header: 'Free classes', is_default_tab: false },
  { type: 'topics', header: 'Topics', is_default_tab: false },
  { type: 'practice', header: 'Practice', is_default_tab: false },
  { type: 'about', header: 'About', is_default_tab: false },
];

// Learners

const SECONDS_PER_POLL = 600;

/** What each section counts, one count for each day, today first. */
const PROGRESS = {
  watchtime: { name: 'watch_seconds', count: ({ state }: ApiRequest) => watchedDays(state) },
  polls: {
    name: 'polls_answered',
    count: ({ state }: ApiRequest) =>
      watchedDays(state).map((watched) => Math.floor(watched / SECONDS_PER_POLL)),
  },
  questions: {
    name: 'questions_attempted',
    count: ({ state, world }: ApiRequest) =>
      watchedDays(state).map((_, daysAgo) => questionsPractised(state, world.clock, daysAgo)),
  },
} as const;

const sumOf = (counts: readonly number[]) => counts.reduce((sum, count) => sum + count, 0);

function progress(request: ApiRequest, section: keyof typeof PROGRESS) {
  const { name, count } = PROGRESS[section];
  const counts = count(request);
  return {
    [`total_${name}`]: sumOf(counts),
    [`today_${name}`]: counts[0],
    [`last_week_${name}`]: sumOf(counts.slice(0, 7)),
    [`last_month_${name}`]: sumOf(counts.slice(0, 30)),
    week_data: Array.from({ length: 7 }, (_, index) => counts[6 - index] ?? 0),
  };
}

/** The courses on somebody's profile: the viewer's own, or some of the person's goal. */
function coursesTaken<Item extends Course | FreeCourse>(
  request: ApiRequest,
  own: readonly Item[],
  all: readonly Item[],
) {
  const person = personIn(request);
  const { learner } = request.state;
  if (person.uid === learner.uid) return own;
  if (isNewcomer(person)) return [];
  // Classmates have the viewer's goal.
  const [goalUid] = (learners.find(({ uid }) => uid === person.uid) ?? learner).goal_uids;
  return choices(`courses of ${person.uid}`).some(
    all.filter(({ goal }) => goal.uid === goalUid),
    6,
  );
}

/** Four weeks from Sunday to Saturday; what is still to come isn't done. */
function dailyTasks({ world: { clock }, state }: ApiRequest) {
  const today = new Date(noonOf(clock, 0)).getUTCDay();
  const watched = watchedDays(state);
  const tasks = Array.from({ length: 28 }, (_, index) => {
    const daysAgo = 21 + today - index;
    return {
      uid: `TSK${index + 1}`,
      date: iso(noonOf(clock, daysAgo)),
      ...taskRecord(watched[daysAgo] ?? 0),
    };
  });
  return {
    current_streak: { days: streakDaysOf(state) },
    longest_streak: { days: Math.max(0, ...streaksOf(state).map(({ days }) => days)) },
    daily_tasks: tasks,
  };
}

const PERIODS = { TODAY: 0, '7DAY': 7, '30DAYS': 30 } as const;

export const profileEndpoints: readonly Endpoint[] = [
  get(api.userPath(':user'), (request) => overviewRecord(request, personIn(request))),
  get(api.userOverviewPath(':user', ':goal?'), (request) => overviewRecord(request, personIn(request))),
  get(api.userStatisticsPath(':user'), (request) => {
    const { statistics, follows_count, followers } = overviewRecord(request, personIn(request));
    return { ...statistics, follows_count, followers_count: followers };
  }),
  get(api.followListPath(':user', 'followers'), (request) =>
    page(request, personIn(request).is_educator ? classmates : [], (person) => personRecord(request, person)),
  ),
  get(api.followListPath(':user', 'followings'), (request) =>
    page(request, followingsOf(request, personIn(request)), (person) => personRecord(request, person)),
  ),
  get(api.favouriteEducatorsPath(), (request) =>
    page(request, followingsOf(request, request.state.learner), (person) => personRecord(request, person)),
  ),
  post(api.followPath(':user'), null, (request) => follow(request, true)),
  post(api.unfollowPath(':user'), null, (request) => follow(request, false)),

  get(api.educatorTabsPath(':user', ':goal?', ':educator'), () => ({ educator_profile_tabs_order: TABS })),
  get(api.educatorSubscriptionCoursesPath(':user', ':goal?'), planCourses),
  get('v1/search_v3/educators/:user/courses/?filters_applied=:filters', allCourses),
  get(api.educatorRecentCoursesPath(':user'), (request) => {
    const educator = educatorIn(request);
    return page(
      request,
      freeCourses.filter(({ author }) => author === educator),
      (course) => freeCourseRecord(request, course),
    );
  }),
  get(api.educatorLiveClassPath(':user'), (request) =>
    specialClassesOf(request)
      .filter((course) => courseTimes(course, request.world.clock).live)
      .map((course) => courseRecord(request, course)),
  ),
  get(api.educatorSyllabusPath(':goal', ':user'), (request) => {
    const educator = educatorIn(request);
    const taught = new Set(
      courses.filter(({ authors }) => authors.includes(educator)).map(({ topic }) => topic),
    );
    return {
      data: goalIn(request).children.map(({ uid, name, children }) => {
        const isCovered = educator.subjects.includes(name);
        return {
          ...{ uid, name, title: name },
          educator_covered_topic_group: Number(isCovered),
          topics: children.map((topic) => ({
            uid: topic.uid,
            title: topic.name,
            educator_covered_topic: isCovered && taught.has(topic),
          })),
        };
      }),
    };
  }),
  get(api.educatorPracticePath(':user'), (request) => {
    const educator = educatorIn(request);
    const goal = goals.find(({ subjects }) => subjects.some((name) => educator.subjects.includes(name)));
    if (!goal) return { dpp: [] };
    const dpp = [0, 1, 2].map((index) => ({ value: practiceSetRecord(request, educator, index) }));
    return { id: goal.uid, name: goal.name, dpp };
  }),
  get(api.educatorListsPath(':user'), (request) => {
    const educator = educatorIn(request);
    return page(
      request,
      courseCollections.filter(({ author }) => author === educator),
      (list) => collectionRecord(request, list),
    );
  }),
  get(api.similarEducatorsPath(':user'), (request) => {
    const educator = educatorIn(request);
    const similar = educators.filter(
      (other) => other !== educator && other.subjects.some((name) => educator.subjects.includes(name)),
    );
    return similar.map((other) => personRecord(request, other));
  }),
  get(api.levelsPath(), () => ({ 2: { name: 'Master', color: { primary: '#8a63e8' } } })),
  get(api.relatedCommunitiesPath(':user'), (request) => {
    const { uid, subjects, first_name } = educatorIn(request);
    const taught = goals.filter((goal) => goal.subjects.some((name) => subjects.includes(name)));
    return {
      educator_communities: taught.map((goal) => ({
        uid: `COM${uid.slice(3)}${goal.uid}`,
        name: `${first_name}’s community`,
        goal: { uid: goal.uid, name: goal.name },
      })),
    };
  }),
  get(api.dedicationsPath(':user'), (request) => dedicationRecords(request, educatorIn(request))),
  get(api.testimonialsPath(':user', ':hat'), (request) => {
    // Every hat has other texts, by other learners.
    const hat = milestones.findIndex(({ id }) => String(id) === request.value('hat'));
    const texts = [...DEDICATIONS.entries()].filter(([index]) => index % 2 === hat % 2);
    return page(request, texts, ([index, text]) => ({
      commenter: personRecord(request, audience[index] ?? request.state.learner),
      created_at: iso(request.world.clock.began - (3 + 17 * index) * DAY),
      text,
    }));
  }),
  post(api.batchEnrolmentPath(':batch'), { enroll: 'flag' }, ({ body, state, value }) => {
    const { uid } = found(
      batches.find((batch) => batch.uid === value('batch')),
      value('batch'),
    );
    if (body.enroll) state.enrolled.add(uid);
    else state.enrolled.delete(uid);
    return { success: true };
  }),

  get(api.learnerCoursesPath(':user'), (request) => {
    const own = watchedFreeCourses(request.state, true);
    return page(request, coursesTaken(request, own, freeCourses), (course) =>
      freeCourseRecord(request, course),
    );
  }),
  get(api.learnerSubscriptionCoursesPath(':user'), (request) => {
    const { state, world } = request;
    const own = courses.filter(
      (course) => state.enrolled.has(course.uid) && courseTimes(course, world.clock).phase !== 'upcoming',
    );
    return page(request, coursesTaken(request, own, courses), (course) => courseRecord(request, course));
  }),
  get(api.learnerAchievementsPath(':user'), (request) => {
    const person = personIn(request);
    const won = badgesWon(request, person);
    const isStreak = ({ name }: (typeof won)[number]) => name === 'Hat-trick';
    return {
      knowledge_hats: milestoneRecords(request, person),
      milestones: won.filter((badge) => !isStreak(badge)),
      streaks: won.filter(isStreak),
    };
  }),
  get(api.learnerMilestonesPath(':user'), (request) => milestoneRecords(request, personIn(request))),

  get(api.ownMilestonesPath(), (request) => milestoneRecords(request, request.state.learner)),
  post(api.milestoneReadPath(':milestone'), null, ({ state, value }) => {
    state.newMilestones.delete(value('milestone'));
    return { success: true };
  }),
  post(
    api.milestoneDedicationPath(':milestone'),
    { text: 'text', educator: 'text' },
    ({ body, state, value }) => {
      if (state.dedications.has(value('milestone'))) {
        throw new Refusal(400, 'You have already dedicated this hat', { error_code: 'E4004' });
      }
      state.dedications.set(value('milestone'), body);
      return { success: true };
    },
  ),
  get(api.dailyTaskHistoryPath(), dailyTasks),
  get(api.activityStatsPath(), (request) => ({
    watch_minutes: progress(request, 'watchtime'),
    credits: { total: request.state.credits },
    lessons_completed: { total: lessonsCompleted(request.state).length },
    lessons_completed_today: {
      total: lessonsCompleted(request.state).filter(({ daysAgo }) => daysAgo === 0).length,
    },
    tests_completed: { total: request.state.sessions.size },
    polls_answered: progress(request, 'polls'),
    questions_practiced: progress(request, 'questions'),
  })),
  ...(['watchtime', 'polls', 'questions'] as const).map((section) =>
    get(api.progressPath(section), (request) => progress(request, section)),
  ),
  get('v1/gamification/leaderboard/?goal_uid=:goal&days=:days', (request) =>
    page(request, leaderboardRows(request, goalIn(request), Number(request.value('days'))), (row) =>
      leaderRecord(request, row),
    ),
  ),
  get(api.ownRankPath(':goal'), (request) => {
    const { learner } = request.state;
    const rows = Object.entries(PERIODS).map(([name, days]) => {
      const row = leaderboardRows(request, goalIn(request), days).find(({ person }) => person === learner);
      return [name, { rank: row?.rank ?? -1, total_watch_time: row?.total_watch_time ?? 0 }];
    });
    return {
      leaderboard: Object.fromEntries(rows),
      streak: { days: streakDaysOf(request.state) },
      user: personRecord(request, learner),
    };
  }),
  post(api.appRatingPath(), null, () => ({ success: true })),
];
