import * as api from '@kovani/app/services/endpoints/practice';
import { readTexts } from '@kovani/platform/read';
import {
  freeQuestionRecord,
  nextQuestionRecord,
  sessionRecord,
  sessionReport,
  topicLook,
} from '../records/practice';
import { solvedQuestionRecord, testLanguages } from '../records/questions';
import { practiceRecord } from '../records/syllabus';
import { picture } from '../records/viewer';
import { courses, findCourse } from '../world/courses';
import { findNode, type SyllabusNode } from '../world/goals';
import {
  answerQuestion,
  goalOf,
  placesOf,
  practiceSessions,
  progressIn,
  setSessionUid,
  startPractice,
  unfinishedSessionOf,
} from '../world/practice';
import { drawQuestionsOn } from '../world/questions';
import { choices } from '../world/random';
import { findScheduleItem } from '../world/schedule';
import { type ApiRequest, type Endpoint, found, get, post, Refusal } from './endpoint';
import { feedbackForm } from './feedbackForms';
import { goalIn } from './goals';

const FREE_QUESTIONS = 5;
const SET_QUESTIONS = 10;
const ENOUGH_QUESTIONS = 30;

const HINDI_NAMES: Readonly<Partial<Record<string, string>>> = {
  Physics: 'भौतिक विज्ञान',
  Chemistry: 'रसायन विज्ञान',
  Biology: 'जीव विज्ञान',
};

const EXAMS = [
  { uid: 'EXMNAT', name: 'National Medical Entrance', year: [[2021, 2025], [2016, 2020], [2015]] },
  { uid: 'EXMSTATE', name: 'State Common Entrance', year: [[2019, 2024]] },
];

const placeIn = (request: ApiRequest<unknown>) =>
  found(findNode(request.value('place')), request.value('place'));

const sessionIn = (request: ApiRequest<unknown>) =>
  found(practiceSessions(request.state).get(request.value('session')), request.value('session'));

function conceptRecord(place: SyllabusNode) {
  const record = practiceRecord(place);
  return { ...record, is_threshold_exceeded: record.total_question_count >= ENOUGH_QUESTIONS };
}

const topicRecord = (request: ApiRequest, place: SyllabusNode) => ({
  ...conceptRecord(place),
  ...topicLook(request, place),
  name: (request.query('language') === '2' && HINDI_NAMES[place.name]) || place.name,
  sub_sections: place.children.map(conceptRecord),
  free_question_count: place.rank === 3 ? 0 : FREE_QUESTIONS,
});

/** A group's topics with some of their questions, the same for the same key. */
const someQuestions = (group: SyllabusNode, key: string, counts: readonly number[]) =>
  group.children.map(({ uid, name }) => ({
    uid,
    name,
    total_question_count: choices(`${key} ${uid}`).one(counts),
  }));

const incorrectTopics = (group: SyllabusNode) => someQuestions(group, 'incorrect', [0, 3, 7, 12]);
const pyqTopics = (group: SyllabusNode, key: string) => someQuestions(group, key, [6, 14, 22, 35]);
const total = (topics: readonly { total_question_count: number }[]) =>
  topics.reduce((sum, topic) => sum + topic.total_question_count, 0);

/** The first set is new, the second begun and the third finished. */
function dppCards(request: ApiRequest) {
  const goal = goalIn(request);
  const taught = courses.filter((course) => course.goal === goal && course.authors.length > 0);
  const sets = [...new Map(taught.map((course) => [course.topic, course])).values()].slice(0, 3);
  return sets.map(({ uid: courseUid, topic, topic_group, authors: [educator] }, index) => {
    const uid = `DPP${courseUid}`;
    const begun = { uid: setSessionUid(uid), goalUid: goal.uid, places: [], topic };
    const session =
      practiceSessions(request.state).get(begun.uid) ??
      (index > 0
        ? startPractice(request.state, begun, SET_QUESTIONS, index === 1 ? 4 : SET_QUESTIONS)
        : undefined);
    return {
      uid,
      class_details: {
        class_name: `${topic.children[0]?.name ?? topic.name}: problems from the class`,
        topic_group_name: topic_group.name,
        topic_color: topic_group.color,
      },
      educator_details: {
        first_name: educator?.first_name,
        last_name: educator?.last_name,
        avatar: educator && index !== 2 ? picture(request, 'avatars', educator.uid) : null,
      },
      session_details: {
        session_uid: session?.uid,
        status: session?.isFinished ? 1 : 0,
        num_questions: SET_QUESTIONS,
        solved_questions: session?.answers.size ?? 0,
      },
      total_quiz_attempts: ['1.2k learners attempted', '348 learners attempted', '96 learners attempted'][
        index
      ],
    };
  });
}

function freeQuestions(place: SyllabusNode, count: number) {
  return {
    concept_name: place.name,
    questions_data: drawQuestionsOn(place, `FREE${place.uid}`, count).map(freeQuestionRecord),
  };
}

export const practiceEndpoints: readonly Endpoint[] = [
  get(api.practiceTopicsPath(':place'), (request) => ({
    results: placeIn(request).children.map((place) => topicRecord(request, place)),
  })),
  get(api.practiceTopicPath(':place'), (request) => {
    const place = placeIn(request);
    const session = unfinishedSessionOf(request.state, place);
    return {
      ...practiceRecord(place),
      practice_session_color: place.color,
      latest_session_uid: session?.uid ?? null,
      latest_session_no_of_questions: session?.questions.length ?? 0,
      latest_session_available_language: session ? testLanguages : [],
    };
  }),
  get(api.practiceOptionsPath(':place'), (request) => {
    const group = placeIn(request);
    const { uid, total_question_count } = practiceRecord(group);
    return {
      full_syllabus_data: { uid, total_question_count },
      pyq_data: {
        uid,
        exam_count: EXAMS.length,
        total_question_count: total(EXAMS.flatMap((exam) => pyqTopics(group, exam.uid))),
      },
      incorrect_attempts_data: { uid, total_question_count: total(incorrectTopics(group)) },
    };
  }),
  get(api.incorrectTopicsPath(':place'), (request) => incorrectTopics(placeIn(request))),
  get(api.pyqFiltersPath(':place'), () => EXAMS),
  get(api.pyqTopicsPath(':place', ':exam'), (request) =>
    pyqTopics(placeIn(request), request.value('exam') + request.query('start_year')),
  ),
  get(api.practiceLanguagesPath(':goal'), (request) => ({
    available_languages: testLanguages,
    user_language_preference: progressIn(request.state, goalIn(request).uid, request.world.clock).language,
  })),
  post(api.practiceLanguagesPath(':goal'), { language: 'number' }, (request) => {
    progressIn(request.state, goalIn(request).uid, request.world.clock).language = request.body.language;
    return { success: true };
  }),
  get(api.dppSuggestionsPath(':goal'), (request) => ({ dpp_cards: dppCards(request) })),
  get(api.freeQuestionsPath(':place'), (request) => {
    const [place] = placesOf(request.value('place'));
    return freeQuestions(found(place, request.value('place')), FREE_QUESTIONS);
  }),
  get(api.quickQuestionsPath(':goal'), (request) => freeQuestions(goalIn(request), 3)),
  get(api.practiceFeedbackPath(), (request) => feedbackForm(request, 'FBPRACTICE')),

  post(
    api.practiceSessionsPath(),
    {
      uid: 'text',
      no_of_questions: 'number',
      language: 'number',
      topologyUid: 'text?',
      pyq_practice: 'flag?',
      exam_uid: 'text?',
      exam_year: 'list?',
      incorrect_attempts_practice: 'flag?',
    },
    (request) => {
      const { body, state } = request;
      const places = placesOf(body.uid).map((place) => found(place, body.uid));
      if (body.no_of_questions < 1 || body.no_of_questions > 200)
        throw new Refusal(400, 'This number of questions is not offered');
      const uid = `PRS${String(practiceSessions(state).size + 1).padStart(7, '0')}`;
      const goalUid = goalOf(found(places[0], body.uid)).uid;
      return sessionRecord(request, startPractice(state, { uid, goalUid, places }, body.no_of_questions));
    },
  ),
  post(api.dppSessionPath(), { quiz_uid: 'text' }, (request) => {
    const { state, body } = request;
    const about = body.quiz_uid.replace(/^DPP/, '');
    const course = findCourse(about) ?? findScheduleItem(`CLS${about}`)?.course;
    const goalUid = course?.goal.uid ?? state.learner.goal_uids[0] ?? '';
    const set = { uid: setSessionUid(body.quiz_uid), goalUid, places: [], topic: course?.topic };
    return sessionRecord(
      request,
      practiceSessions(state).get(set.uid) ?? startPractice(state, set, SET_QUESTIONS),
    );
  }),
  get(api.activeSessionPath(':goal'), (request) => {
    const goal = goalIn(request);
    const first = goal.children[0]?.children[0];
    const seeded = first && unfinishedSessionOf(request.state, first);
    const own = [...practiceSessions(request.state).values()].findLast(
      ({ uid, goalUid, isFinished }) => /^PRS\d+$/.test(uid) && goalUid === goal.uid && !isFinished,
    );
    const session = own ?? seeded;
    return session ? sessionRecord(request, session) : {};
  }),
  get(api.nextQuestionPath(':session'), (request) => {
    const session = sessionIn(request);
    return (!session.isFinished && nextQuestionRecord(session)) || {};
  }),
  post(
    api.practiceAnswerPath(':session'),
    { question_uid: 'text', attempt_list: 'list', time_taken: 'number' },
    (request) => {
      const { state, world, body } = request;
      const session = sessionIn(request);
      const question = found(
        session.questions.find(({ uid }) => uid === body.question_uid),
        body.question_uid,
      );
      if (session.isFinished) throw new Refusal(400, 'This session has ended');
      if (session.answers.has(question.uid))
        throw new Refusal(400, 'You have already answered this question');
      answerQuestion(state, world.clock, session, {
        uid: question.uid,
        given: readTexts(body.attempt_list),
        seconds: body.time_taken,
      });
      return {
        present_question_data: solvedQuestionRecord(question, session.answers),
        next_question: nextQuestionRecord(session),
        session_report: sessionReport(session),
      };
    },
  ),
  post(api.finishPracticePath(':session'), {}, (request) => {
    const session = sessionIn(request);
    session.isFinished = true;
    return { session_report: sessionReport(session) };
  }),
];
