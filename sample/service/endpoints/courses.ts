import * as api from '@kovani/app/services/endpoints/zelra';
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
import { type ApiRequest, type Endpoint, found, get, page, post, Refusal, remove } from './endpoint';
import { feedbackForm } from './feedbackForms';
import { goalIn } from './goals';

const courseIn = (request: ApiRequest) => found(findCourse(request.value('course')), request.value('course'));

export function classIn(request: ApiRequest) {
  const item = found(findScheduleItem(request.value('lesson')), request.value('lesson'));
  if (item.type !== 'post') throw new Refusal(404, `${item.uid} is no class`);
  return item;
}

function enrol({ state, value, body }: ApiRequest<{ readonly enroll: boolean }>) {
  const { uid } = found(findCourse(value('course')) ?? findBatch(value('course')), value('course'));
  if (body.enroll) state.enrolled.add(uid);
  else {
    state.enrolled.delete(uid);
    state.planner.delete(uid);
  }
  return { success: true, uid, is_enrolled: body.enroll };
}

function practiceSet(request: ApiRequest, topic: SyllabusNode) {
  const session = unfinishedSessionOf(request.state, topic);
  return {
    uid: topic.uid,
    name: topic.name,
    concepts: topic.children.map(({ name }) => ({ name })),
    practice_topologies: topic.children.map(({ uid }) => ({ uid })),
    questions_count: 40 * topic.children.length,
    practice_session_color: topic.color,
    practice_session_icon_url: nodeRecord(request, topic).icon,
    is_personalised: topic.rank === 1,
    latest_session: session ? sessionRecord(request, session) : null,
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
  get(api.courseDetailsPath(':course'), (request) => courseDetails(request, courseIn(request))),
  get(api.courseItemsPath(':course'), (request) => {
    const schedule = scheduleOf(courseIn(request));
    if (request.query('paginate') === 'false') return schedule.map((item) => itemRecord(request, item));
    return page(request, schedule, (item) => itemRecord(request, item));
  }),
  post(api.courseEnrolmentPath(':course'), { enroll: 'flag', invite_code: 'text?' }, enrol),
  remove(api.coursePlannerPath(':course'), (request) => {
    request.state.planner.delete(courseIn(request).uid);
    return { success: true };
  }),
  // The host app's planner screen puts courses into the planner.
  post(api.coursePlannerPath(':course'), { start_date: 'text' }, (request) => {
    request.state.planner.set(courseIn(request).uid, Date.parse(request.body.start_date));
    return { success: true };
  }),
  get(api.testSeriesSummaryPath(':course'), (request) => {
    const { uid } = courseIn(request);
    const scores = Array.from({ length: 6 }, (_, index) => ({
      score: choices(`${uid} ${index}`).integer(20, 95),
      quiz_rank: index + 1,
    }));
    return {
      previous_scores: scores,
      average_data: { score: 62, accuracy: 71, time_taken: 4300, time_per_question: 74 },
    };
  }),
  get(api.accessStatusPath(':permission', ':type', ':object'), (request) =>
    request.state.enrolled.has(request.value('object')) ? { permission: request.value('permission') } : null,
  ),

  get(api.classPath(':lesson'), (request) => classRecord(request, classIn(request))),
  get(api.liveClassPath(':lesson', ':source?'), (request) => {
    const item = classIn(request);
    bringForward(item, request.world.clock);
    return classRecord(request, item);
  }),
  get(api.classVersionPath(':lesson', ':version'), (request) => ({
    uid: classIn(request).uid,
    update_available: false,
  })),

  get(api.subscriptionGoalsPath(), (request) => {
    const uids = request.state.learner.subscriptions.map(({ goal_uid }) => goal_uid);
    return { goals: goals.filter(({ uid }) => uids.includes(uid)).map((goal) => nodeRecord(request, goal)) };
  }),
  get(api.goalInfoPath(':goal'), (request) => {
    const goal = goalIn(request);
    const series = testSeries.filter((course) => course.goal === goal);
    return {
      goal_uid: goal.uid,
      tests_count: series.flatMap(scheduleOf).length,
    };
  }),
  get(api.suggestedPracticePath(':goal'), (request) => {
    const topics = goalIn(request).children.flatMap(({ children }) => children);
    return page(request, topics, (topic) => practiceSet(request, topic));
  }),
  get(api.savedTestLanguagesPath(':goal'), (request) => ({
    languages: [request.state.languages.get(goalIn(request).uid)].filter((code) => code !== undefined),
  })),
  get(api.subscriptionLanguagesPath(':goal'), (request) => {
    goalIn(request);
    return languages.slice(0, 3).map(languageRecord);
  }),
  get(api.subscriptionFaqPath(':goal'), (request) => {
    goalIn(request);
    return FAQ;
  }),

  get(api.courseFeedbackPath(':course'), (request) =>
    feedbackForm(request, 'FBCOURSE', courseIn(request).uid),
  ),
  get(api.testSeriesFeedbackPath(':course'), (request) =>
    feedbackForm(request, 'FBSERIES', courseIn(request).uid),
  ),
];
