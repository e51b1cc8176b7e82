import * as at from '@kovani/app/services/endpoints/zelra';
import { courseDetails, languageRecord } from '../records/courses';
import { nodeRecord } from '../records/goals';
import { sessionRecord } from '../records/practice';
import { classRecord, itemRecord } from '../records/schedule';
import { findBatch } from '../world/batches';
import { findCourse, testSeries } from '../world/courses';
import { goals, type SyllabusNode } from '../world/goals';
import { languages } from '../world/languages';
import { unfinishedSessionOf } from '../world/practice';
import { choices } from '../world/random';
import { bringForward, findScheduleItem, scheduleOf } from '../world/schedule';
import { type Ask, type Endpoint, found, get, page, post, Refusal, remove } from './endpoint';
import { feedbackForm } from './feedbackForms';
import { goalIn } from './goals';

const courseIn = (ask: Ask) => found(findCourse(ask.value('course')), ask.value('course'));

export function classIn(ask: Ask) {
  const item = found(findScheduleItem(ask.value('lesson')), ask.value('lesson'));
  if (item.type !== 'post') throw new Refusal(404, `${item.uid} is no class`);
  return item;
}

function enrol({ state, value, body }: Ask<{ readonly enroll: boolean }>) {
  const { uid } = found(findCourse(value('course')) ?? findBatch(value('course')), value('course'));
  if (body.enroll) state.enrolled.add(uid);
  else {
    state.enrolled.delete(uid);
    state.planner.delete(uid);
  }
  return { success: true, uid, is_enrolled: body.enroll };
}

function practiceSet(ask: Ask, topic: SyllabusNode) {
  const session = unfinishedSessionOf(ask.state, topic);
  return {
    uid: topic.uid,
    name: topic.name,
    concepts: topic.children.map(({ name }) => ({ name })),
    practice_topologies: topic.children.map(({ uid }) => ({ uid })),
    questions_count: 40 * topic.children.length,
    practice_session_color: topic.color,
    practice_session_icon_url: nodeRecord(ask, topic).icon,
    is_personalised: topic.rank === 1,
    latest_session: session ? sessionRecord(ask, session) : null,
  };
}

const FAQ = [
  [
    'What do I get with the subscription?',
    'All live classes, recordings, notes, tests and practice of your goal.',
  ],
  ['Can I watch a class that I missed?', 'Yes. The recording is ready about two hours after the class.'],
  ['Can I study without a connection?', 'Download classes in the app and watch them anywhere.'],
  ['Can I change my goal later?', 'A subscription covers one goal. You can buy another one at any time.'],
].map(([question, answer]) => ({ question, answer }));

export const courseEndpoints: readonly Endpoint[] = [
  get(at.courseDetailsPath(':course'), (ask) => courseDetails(ask, courseIn(ask))),
  get(at.courseItemsPath(':course'), (ask) => {
    const schedule = scheduleOf(courseIn(ask));
    if (ask.query('paginate') === 'false') return schedule.map((item) => itemRecord(ask, item));
    return page(ask, schedule, (item) => itemRecord(ask, item));
  }),
  post(at.courseEnrolmentPath(':course'), { enroll: 'flag', invite_code: 'text?' }, enrol),
  remove(at.coursePlannerPath(':course'), (ask) => {
    ask.state.planner.delete(courseIn(ask).uid);
    return { success: true };
  }),
  // The host app's planner screen puts courses into the planner.
  post(at.coursePlannerPath(':course'), { start_date: 'text' }, (ask) => {
    ask.state.planner.set(courseIn(ask).uid, Date.parse(ask.body.start_date));
    return { success: true };
  }),
  get(at.testSeriesSummaryPath(':course'), (ask) => {
    const { uid } = courseIn(ask);
    const scores = Array.from({ length: 6 }, (_, index) => ({
      score: choices(`${uid} ${index}`).whole(20, 95),
      quiz_rank: index + 1,
    }));
    return {
      previous_scores: scores,
      average_data: { score: 62, accuracy: 71, time_taken: 4300, time_per_question: 74 },
    };
  }),
  get(at.accessStatusPath(':permission', ':type', ':object'), (ask) =>
    ask.state.enrolled.has(ask.value('object')) ? { permission: ask.value('permission') } : null,
  ),

  get(at.classPath(':lesson'), (ask) => classRecord(ask, classIn(ask))),
  get(at.liveClassPath(':lesson', ':source?'), (ask) => {
    const item = classIn(ask);
    bringForward(item, ask.world.clock);
    return classRecord(ask, item);
  }),
  get(at.classVersionPath(':lesson', ':version'), (ask) => ({
    uid: classIn(ask).uid,
    update_available: false,
  })),

  get(at.subscriptionGoalsPath(), (ask) => {
    const uids = ask.state.learner.subscriptions.map(({ goal_uid }) => goal_uid);
    return { goals: goals.filter(({ uid }) => uids.includes(uid)).map((goal) => nodeRecord(ask, goal)) };
  }),
  get(at.goalInfoPath(':goal'), (ask) => {
    const goal = goalIn(ask);
    const series = testSeries.filter((course) => course.goal === goal);
    return {
      goal_uid: goal.uid,
      tests_count: series.flatMap(scheduleOf).length,
    };
  }),
  get(at.suggestedPracticePath(':goal'), (ask) => {
    const topics = goalIn(ask).children.flatMap(({ children }) => children);
    return page(ask, topics, (topic) => practiceSet(ask, topic));
  }),
  get(at.savedTestLanguagesPath(':goal'), (ask) => ({
    languages: [ask.state.languages.get(goalIn(ask).uid)].filter((code) => code !== undefined),
  })),
  get(at.subscriptionLanguagesPath(':goal'), (ask) => {
    goalIn(ask);
    return languages.slice(0, 3).map(languageRecord);
  }),
  get(at.subscriptionFaqPath(':goal'), (ask) => {
    goalIn(ask);
    return FAQ;
  }),

  get(at.courseFeedbackPath(':course'), (ask) => feedbackForm(ask, 'FBCOURSE', courseIn(ask).uid)),
  get(at.testSeriesFeedbackPath(':course'), (ask) => feedbackForm(ask, 'FBSERIES', courseIn(ask).uid)),
];
