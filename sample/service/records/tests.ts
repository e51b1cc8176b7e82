/*
 * Builds the records for a test's pages: its details with sections and syllabus, and an attempt
 * with or without its questions. What an attempt reveals depends on whether the session is
 * finished, since score, percentage and solutions are added only then. Times left are worked out
 * from the world's clock at the moment of the call, so a record is a snapshot. The grouping of
 * questions is shared with the reports.
 */
import { CLIPS } from '../classroom/lesson/clips';
import { DAY, iso } from '../world/clock';
import { mark } from '../world/marking';
import { type Question, questionsOf, type Section, sectionsOf } from '../world/questions';
import { type ScheduleItem, scheduleOf } from '../world/schedule';
import { TEST_UIDS, testPlans } from '../world/testPlans';
import { endOf, ongoingSectionOf, secondsLeft, type TestSession } from '../world/testSessions';
import { paperDetails } from './paperTests';
import { personRecord } from './people';
import { languagesOf, questionRecord, solvedQuestionRecord } from './questions';
import { testRecord } from './schedule';
import { picture, type Viewer } from './viewer';

/**
 * Fixed HTML that goes out with the details of a test. The marks it names are not read from the
 * code that does the marking, so a change there has to be repeated here.
 */
export const INSTRUCTIONS =
  '<ol><li>A correct answer earns <b>4 marks</b>, a wrong one costs <b>1 mark</b>.</li>' +
  '<li>Where several options are correct, you must choose all of them.</li>' +
  '<li>Tap a chosen option again to clear it.</li><li>The test ends by itself when the time is up.</li></ol>';

/**
 * A Set keeps the order of first appearance, so groups follow the questions and none is empty.
 * Questions of a group need not be adjacent: subjects A, B, A give A with the first and third,
 * then B with the second. The cast keeps each pair a tuple, which callers take apart.
 */
export const groupsOf = (questions: readonly Question[], nameOf: (question: Question) => string) =>
  [...new Set(questions.map(nameOf))].map(
    (name) => [name, questions.filter((question) => nameOf(question) === name)] as const,
  );

/**
 * Absent settings become explicit values: -1 for no calculator, null for no limit on answers or
 * time. A setting of 0 is kept, because ?? replaces just null and undefined.
 */
const sectionRecord = ({ uid, title, rank, isDefault, calculator, questions, limit, minutes }: Section) => ({
  uid,
  title,
  rank,
  is_default: Number(isDefault),
  calculator_type: calculator ?? -1,
  questions_count: questions,
  max_question_count: questions,
  max_answerable_question: limit ?? null,
  allowed_time: minutes ?? null,
});

/** One test series is answered on paper, and its sheets are uploaded. */
export const isOnPaper = ({ course }: ScheduleItem) => course.uid === 'TSR0000002';

/** What the pages of one test need. */
export function testDetails(viewer: Viewer, test: ScheduleItem) {
  const { course } = test;
  // The whole series, not this test alone: its first and last items supply the dates of the
  // collection, with the test itself standing in if the list is empty.
  const tests = scheduleOf(course);
  const sections = sectionsOf(test);
  // Only the first author is kept, and the same record serves as the sole educator.
  const [author] = course.authors.map((person) => personRecord(viewer, person));
  // The order of the spreads matters: fields written here replace those of testRecord, and
  // paperDetails comes last so that it can replace both. The question paper is offered above 20
  // questions, so a test with 20 gets null and one with 21 a link.
  return {
    ...testRecord(viewer, test),
    author,
    educators: [author],
    quiz_type: isOnPaper(test) ? 3 : 1,
    is_active: true,
    allowed: true,
    is_enrolled: viewer.state.enrolled.has(course.uid),
    is_timed: sections.some(({ minutes }) => minutes),
    is_whitelisted: testPlans[test.uid]?.isInviteOnly === true,
    is_allowed_for_tesk: true,
    allow_answer_upload: true,
    available_language: languagesOf(questionsOf(test)),
    created_at: iso(viewer.world.clock.at(test.begins) - 10 * DAY),
    instructions: INSTRUCTIONS,
    question_paper: test.num_questions > 20 ? `${viewer.urls.imageServer}/slides/${test.uid}.pdf` : null,
    sections: sections.map(sectionRecord),
    syllabus: groupsOf(questionsOf(test), ({ subject }) => subject).map(([name, questions]) => ({
      name,
      concepts: [...new Set(questions.map(({ topic }) => topic))],
    })),
    collection: {
      uid: course.uid,
      name: course.name,
      for_zelra: test.uid !== TEST_UIDS.scholarship,
      programme: {
        uid: course.uid,
        name: course.name,
        item_count: tests.length,
        starts_at: iso(viewer.world.clock.at((tests[0] ?? test).begins)),
        ends_at: iso(viewer.world.clock.at((tests.at(-1) ?? test).begins)),
        programme_type: course.programme_type,
        is_special: course.is_special,
        goal: { uid: course.goal.uid, name: course.goal.name },
      },
    },
    ...(isOnPaper(test) && paperDetails(viewer, test)),
  };
}

export function ongoingSectionRecord({ world }: Viewer, test: ScheduleItem, session: TestSession) {
  // A finished attempt has no ongoing section, whatever the clock says. The result is null then,
  // and also when ongoingSectionOf finds none.
  const section = session.finished ? undefined : ongoingSectionOf(test, session);
  return section
    ? { section: sectionRecord(section), time_remaining: secondsLeft(section.ends, world.clock) }
    : null;
}

/** A question of an attempt; its solution is withheld until the attempt is finished. */
export const attemptedQuestion = (viewer: Viewer, session: TestSession) => (question: Question) => ({
  ...(session.finished ? solvedQuestionRecord : questionRecord)(question, session.choices),
  is_marked: session.marked.has(question.uid),
  is_saved: viewer.state.saved.has(question.uid),
  ...(session.finished &&
    question.rank % 12 === 0 && {
      thumbnail: { 1: picture(viewer, 'covers', 'TSR0000003') },
      video_url: { 1: `https://player.kovani.example/solution?uid=${CLIPS[0]?.uid}` },
    }),
});

/** An attempt without its questions. */
export function sessionSummary(viewer: Viewer, test: ScheduleItem, session: TestSession) {
  // Marked on every call, also while the attempt runs, but the spread below lets score and
  // percentage out only once it is finished. A score of 30 out of 120 gives 25.
  const { score, total } = mark(questionsOf(test), session.choices);
  return {
    uid: session.uid,
    quiz_uid: test.uid,
    user_uid: viewer.state.learner.uid,
    language: session.language,
    available_language: languagesOf(questionsOf(test)),
    start_time: iso(session.started),
    time_remaining: secondsLeft(endOf(test, session), viewer.world.clock),
    is_live: session.isLive,
    ongoing_section_details: ongoingSectionRecord(viewer, test, session),
    ...(session.finished && { score, percentage: Math.round((100 * score) / total) }),
  };
}

/**
 * attemptedQuestion is called once for the session and returns the function that map applies to
 * the questions in their order.
 */
export const sessionDetails = (viewer: Viewer, test: ScheduleItem, session: TestSession) => ({
  ...sessionSummary(viewer, test, session),
  question_with_user_choices: questionsOf(test).map(attemptedQuestion(viewer, session)),
});
