/*
 * Lets a learner host a live quiz and reports on upcoming and ended ones. A hosted quiz begins as
 * a draft plan held in memory per world; creating, renaming and swapping a question each store a
 * new plan under the same uid. Confirming hands the plan to the live server, which opens a room,
 * and starting then works on that room and no longer on the draft. The draft and start steps pass
 * through one ownership check. The statistics and history endpoints read ended rooms instead and
 * leave drafts alone.
 */
import * as api from '@kovani/app/services/endpoints/quizHosting';
import { readText } from '@kovani/platform/read';
import { badgesIn } from '../records/contests';
import { endedDetails, liveQuestionRecord, standingOf } from '../records/liveQuizzes';
import type { World } from '../world';
import { findGoal, findNode } from '../world/goals';
import { endedQuizzes } from '../world/live/history';
import type { LiveRoom, RoomPlan } from '../world/live/LiveRoom';
import { scheduledCode, USUAL_TIMING } from '../world/live/plans';
import { liveServerOf } from '../world/live/rooms';
import { drawQuestions, type Question } from '../world/questions';
import { type ApiRequest, type Endpoint, found, get, page, post, Refusal } from './endpoint';
import { roomIn } from './liveQuizzes';

const QUESTION_COUNTS = [3, 5, 10, 15, 20];
const QUESTION_TIMES = [15, 30, 45, 60];
const SUBJECTS = ['Physics', 'Chemistry', 'Biology'] as const;

/**
 * Keyed weakly by world, so two worlds never share drafts and a discarded world takes its drafts
 * with it.
 */
const drafts = new WeakMap<World, Map<string, RoomPlan>>();

/**
 * The map is created on first use and stored back, so later calls for the same world get the same
 * map and can change it in place.
 */
function draftsOf({ world }: ApiRequest<unknown>): Map<string, RoomPlan> {
  const own = drafts.get(world) ?? new Map();
  drafts.set(world, own);
  return own;
}

/**
 * Existence is checked before ownership. A plan without a host is refused too, because undefined
 * never equals the learner's uid.
 */
function ownPlan(request: ApiRequest<unknown>, plan: RoomPlan | undefined, uid: string): RoomPlan {
  const known = found(plan, uid);
  if (known.host?.uid !== request.state.learner.uid) throw new Refusal(403, 'Only the host may do this');
  return known;
}

const draftOf = (request: ApiRequest<unknown>, uid: string) =>
  ownPlan(request, draftsOf(request).get(uid), uid);

/**
 * Matches on the start of the topic, so "Physics - Optics" gives "Physics". A topic outside the
 * three subjects gives undefined, which is passed on to the draw as it is.
 */
const subjectOf = (topic: string) => SUBJECTS.find((subject) => topic.startsWith(subject));

const questionRecord = (question: Question) => ({
  ...liveQuestionRecord(question),
  requested_topology_id: 4100 + question.rank,
  base_topology_id: 87,
});

/**
 * Stores under the plan's uid, so saving a changed copy replaces the earlier draft and leaves the
 * number of drafts as it was.
 */
function keepDraft(request: ApiRequest<unknown>, plan: RoomPlan) {
  draftsOf(request).set(plan.uid, plan);
  return { quiz_uid: plan.uid, questions: plan.rounds.flat().map(questionRecord) };
}

const NEW_QUIZ = {
  title: 'text',
  quiz_uid: 'text?',
  goal_uid: 'text?',
  topic_uid: 'text?',
  concept_uids: 'list?',
  sub_topic_uids: 'list?',
  no_of_questions: 'number?',
  question_duration: 'number?',
} as const;

const pastQuizRecord = ({ plan, startsAt, players }: LiveRoom) => {
  // The subject is whatever precedes the first " - " or colon: "Physics - Optics" gives "Physics".
  // The colour is then looked up by that name among the goal's children and stays undefined if
  // none matches.
  const name = plan.topic.split(/ - |:/)[0];
  return {
    uid: plan.uid,
    title: plan.title,
    start_time: startsAt,
    topology: { name, color: plan.goal.children.find((subject) => subject.name === name)?.color },
    attempted_users: players.size,
  };
};

const joinedQuizzes = (request: ApiRequest) =>
  endedQuizzes(request.world, request.state).filter(({ players }) => players.has(request.state.learner.uid));

/** The main server's side of live quizzes: hosting, the schedule and what has ended. */
export const quizHostingEndpoints: readonly Endpoint[] = [
  get(api.quizStatsPath(), (request) => ({
    credits_earned: joinedQuizzes(request).reduce(
      (sum, room) => sum + (standingOf(request, room)?.credits ?? 0),
      0,
    ),
    quizzes_attempted: joinedQuizzes(request).length,
  })),
  get(api.nextQuizPath(':goal'), ({ world, value }) => {
    const goal = found(findGoal(value('goal')), value('goal'));
    // When the goal offers no hosted quizzes the expression is false and the server is not asked.
    // The next line treats that the same as finding no open room.
    const room = goal.offer.is_host_quiz_available && liveServerOf(world).findOpen(scheduledCode(goal));
    if (!room) return { is_available: false };
    // Timing is held in milliseconds and sent in seconds, so a QUESTION of 30000 goes out as 30.
    return {
      is_available: true,
      code: room.plan.code,
      start_time: room.startsAt,
      topology: { title: room.plan.topic },
      no_of_questions: room.questions.length,
      duration: room.timing.QUESTION / 1000,
    };
  }),
  get(api.endedQuizPath(':quiz'), (request) => {
    const room = roomIn(request);
    if (!room.hasEnded) throw new Refusal(400, 'This quiz has not ended yet');
    return { ...endedDetails(request, room), badges: badgesIn(request, room) };
  }),
  get(api.hostedQuizzesPath(':username'), (request) =>
    page(
      request,
      endedQuizzes(request.world, request.state).filter(
        ({ plan }) => plan.host?.username === request.value('username'),
      ),
      pastQuizRecord,
    ),
  ),
  get(api.attemptedQuizzesPath(':username'), (request) =>
    page(request, joinedQuizzes(request), (room) => ({
      ...pastQuizRecord(room),
      credits: standingOf(request, room)?.credits || undefined,
    })),
  ),
  get(api.quizTopicsPath(':parent'), (request) =>
    page(
      request,
      found(findNode(request.value('parent')), request.value('parent')).children,
      ({ uid, name, color, children }) => ({
        uid,
        name,
        color,
        topics_count: children.length,
        concepts: children.map((concept) => ({ uid: concept.uid, name: concept.name })),
      }),
    ),
  ),
  get(api.quizConfigPath(), () => ({ no_of_questions: QUESTION_COUNTS, question_time: QUESTION_TIMES })),
  post(api.createQuizPath(), NEW_QUIZ, (request) => {
    const {
      title,
      quiz_uid,
      goal_uid,
      topic_uid,
      sub_topic_uids,
      concept_uids,
      no_of_questions,
      question_duration,
    } = request.body;
    if (title.trim() === '') throw new Refusal(400, 'Please give the quiz a title');
    // A quiz_uid means renaming: everything but the title is kept from the existing draft, after
    // the host check. This must come before the completeness test, since a rename need not send
    // counts or concepts.
    if (quiz_uid) return keepDraft(request, { ...draftOf(request, quiz_uid), title });
    // Zero counts as missing here, and so does an empty list of concepts.
    if (!no_of_questions || !question_duration || !concept_uids?.length)
      throw new Refusal(400, 'The quiz is incomplete');
    // Numbered from the drafts already held: the first is HQ4271, the next HQ4272. This stays
    // unique within a world because drafts are replaced but never removed; deleting one would make
    // a later code repeat.
    const code = `HQ${4271 + draftsOf(request).size}`;
    // Joins the topic's name and that of the first sub-topic, as in "Physics - Optics". Both
    // subjectOf and pastQuizRecord depend on the subject coming first.
    const topic = [topic_uid, sub_topic_uids?.[0]]
      .map((uid) => found(findNode(readText(uid)), readText(uid)).name)
      .join(' - ');
    return keepDraft(request, {
      uid: `LQZ${code}`,
      code,
      title,
      topic,
      goal: found(findGoal(readText(goal_uid)), readText(goal_uid)),
      rounds: [drawQuestions(code, no_of_questions, undefined, subjectOf(topic), true)],
      timing: { ...USUAL_TIMING, QUESTION: question_duration * 1000 },
      crowd: 5,
      host: request.state.learner,
    });
  }),
  post(
    api.changeQuestionPath(),
    {
      question_uid: 'text',
      quiz_uid: 'text',
      concept_uids: 'list',
      requested_topology_id: 'number',
      response_topology_id: 'number',
    },
    (request) => {
      const { quiz_uid, question_uid } = request.body;
      const plan = draftOf(request, quiz_uid);
      const questions = plan.rounds.flat();
      const old = found(
        questions.find(({ uid }) => uid === question_uid),
        question_uid,
      );
      const offered = drawQuestions(`${old.uid.slice(3)}N`, 40, undefined, subjectOf(plan.topic), true);
      // Takes the first candidate whose opening text differs from that of all current questions.
      // The one being replaced is among them, so it cannot come straight back.
      const fresh = found(
        offered.find(({ text }) => questions.every((each) => each.text[0] !== text[0])),
        question_uid,
      );
      // The new question takes the old one's position, found by object identity. The rounds are
      // merged into one, which is also the shape a new draft has.
      keepDraft(request, { ...plan, rounds: [questions.map((each) => (each === old ? fresh : each))] });
      return questionRecord(fresh);
    },
  ),
  post(api.confirmQuizPath(), { quiz_uid: 'text' }, (request) => {
    const plan = draftOf(request, request.body.quiz_uid);
    const server = liveServerOf(request.world);
    // Confirming twice is harmless: a room already open under this uid is left as it is.
    if (!server.find(plan.uid)) server.open(plan);
    return { quiz_uid: plan.uid, code: plan.code };
  }),
  post(api.startQuizPath(), { quiz_uid: 'text' }, (request) => {
    const room = liveServerOf(request.world).find(request.body.quiz_uid);
    // The room comes from the live server, so a draft has to be confirmed before it can start.
    // This call does not return for a missing room or another host, so the room exists on the next
    // line.
    ownPlan(request, room?.plan, request.body.quiz_uid);
    room?.start();
    return { success: true };
  }),
];
