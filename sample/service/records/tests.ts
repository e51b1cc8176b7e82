import { DAY, iso } from '../world/clock';
import { languages } from '../world/languages';
import type { TestSession } from '../world/learnerState';
import { type Question, questionsOf } from '../world/questions';
import type { ScheduleItem } from '../world/schedule';
import { personRecord } from './people';
import { POINTS_PER_QUESTION, testRecord } from './schedule';
import type { Viewer } from './viewer';

/** One test series is answered on paper, and its sheets are uploaded. */
export const isOnPaper = ({ course }: ScheduleItem) => course.uid === 'TSR0000002';

const availableLanguages = languages.slice(0, 2).map(({ code, name }) => ({ code, display_name: name }));

/** What the pages of one test need. */
export function testDetails(viewer: Viewer, test: ScheduleItem) {
  const { course } = test;
  const [author] = course.authors.map((person) => personRecord(viewer, person));
  return {
    ...testRecord(viewer, test),
    author,
    educators: [author],
    quiz_type: isOnPaper(test) ? 3 : 1,
    is_active: true,
    allowed: true,
    is_enrolled: viewer.state.enrolled.has(course.uid),
    is_timed: false,
    is_whitelisted: false,
    is_allowed_for_tesk: true,
    allow_answer_upload: true,
    available_language: availableLanguages,
    created_at: iso(viewer.world.clock.at(test.begins) - 10 * DAY),
    instructions: '<p>Every question has four marks. A wrong answer costs one mark.</p>',
    sections: [
      {
        ...sectionOf(test),
        is_default: 1,
        calculator_type: 1,
        questions_count: test.num_questions,
        max_question_count: test.num_questions,
        max_answerable_question: test.num_questions,
      },
    ],
    syllabus: [{ name: course.topic.name, concepts: course.topic.children.map(({ name }) => name) }],
    collection: {
      uid: course.uid,
      name: course.name,
      for_zelra: true,
      programme: {
        programme_type: course.programme_type,
        is_special: course.is_special,
        goal: { uid: course.goal.uid, name: course.goal.name },
      },
    },
  };
}

/** A text of the test in the languages that it offers. */
const inLanguages = (text: string) => Object.fromEntries(availableLanguages.map(({ code }) => [code, text]));

const sectionOf = ({ course }: ScheduleItem) => ({
  uid: `SEC${course.topic_group.uid}`,
  title: course.topic_group.name,
});

const questionRecord = (test: ScheduleItem, session: TestSession) => (question: Question) => ({
  uid: question.uid,
  type: question.type,
  question_rank: question.rank,
  content: inLanguages(question.text),
  answers: question.answers.map(({ uid, rank, text }) => ({ uid, rank, content: inLanguages(text) })),
  positive_score: POINTS_PER_QUESTION,
  negative_score: 1,
  section: sectionOf(test),
  user_attempt_list: session.choices.get(question.uid) ?? [],
  is_marked: false,
});

export function sessionDetails({ world }: Viewer, test: ScheduleItem, session: TestSession) {
  const secondsGone = Math.floor((world.clock.now() - session.started) / 1000);
  return {
    uid: session.uid,
    quiz_uid: test.uid,
    language: session.language,
    available_language: availableLanguages,
    start_time: iso(session.started),
    time_remaining: Math.max(0, test.seconds - secondsGone),
    is_live: false,
    ongoing_section_details: null,
    question_with_user_choices: questionsOf(test).map(questionRecord(test, session)),
  };
}
