/*
 * Turns entries of the question bank into the numbered questions of a test, and lays out a test's
 * sections. For a test, questionsOf makes the list once and keeps it; behind it, makeQuestions
 * follows the test's plan or, without one, draws by subject or by topic. The draws for one key
 * take their numbers from a single sequence of choices, so changing the order of those calls
 * changes which questions come out. Each path ends in toQuestion, which gives out uids and ranks.
 */
import { GOAL, type SyllabusNode, slugOf } from './goals';
import { type BankQuestion, calculations, questionBank, type Subject, type Wording } from './questionBank';
import { choices } from './random';
import type { ScheduleItem } from './schedule';
import { type SectionPlan, testPlans } from './testPlans';
import { topicQuestions } from './topicQuestions';

export const POINTS_PER_QUESTION = 4;
export const PENALTY = 1;

export interface Section extends Omit<SectionPlan, 'subject'> {
  readonly uid: string;
  readonly title: string;
  readonly rank: number;
  readonly isDefault: boolean;
}

export interface Question extends Omit<BankQuestion, 'options' | 'correct'> {
  readonly uid: string;
  /** 1 single choice, 2 multiple choice, 3 a number. */
  readonly type: 1 | 2 | 3;
  readonly rank: number;
  /**
   * Missing on questions made without a plan, although sectionsOf still reports one default
   * section for such a test.
   */
  readonly section?: Section;
  readonly answers: readonly { readonly uid: string; readonly rank: number; readonly text: Wording }[];
  /** The right options' uids, or the number as text. */
  readonly correct: readonly string[];
}

export const topicUidOf = ({ topic }: Pick<Question, 'topic'>) => `TPC-${slugOf(topic)}`;

/**
 * In the bank, `correct` holds option positions counted from 1, or the number itself if there are
 * no options. With the uid "QST0012003001", a right option 2 becomes "QST0012003001A2", the very
 * uid its answer gets; a right number 45 becomes "45".
 */
function toQuestion(source: BankQuestion, uid: string, rank: number, section?: Section): Question {
  const { options, correct, ...rest } = source;
  const isNumber = options.length === 0;
  return {
    ...rest,
    uid,
    rank,
    section,
    type: isNumber ? 3 : correct.length > 1 ? 2 : 1,
    answers: options.map((text, index) => ({ uid: `${uid}A${index + 1}`, rank: index + 1, text })),
    correct: correct.map((value) => (isNumber ? String(value) : `${uid}A${value}`)),
  };
}

const SUBJECTS: readonly Subject[] = ['Physics', 'Chemistry', 'Biology', 'Aptitude'];

const questionUid = (key: string, rank: number) => `QST${key}${String(rank).padStart(3, '0')}`;

/**
 * Counted in the first wording once its tags are removed. A question with a passage isn't quick,
 * however short its text.
 */
const MAX_QUICK_LENGTH = 130;

/** Can be read and answered within twenty seconds. */
const isQuick = ({ text, passage }: BankQuestion) =>
  !passage && text[0].replace(/<[^>]*>/g, '').length <= MAX_QUICK_LENGTH;

/**
 * `count` questions, the same for the same key, with the uids "QST", key and rank. `types` narrows them. A live
 * quiz wants quick ones.
 */
export function drawQuestions(
  key: string,
  count: number,
  types: readonly number[] = [1, 2, 3],
  subject?: Subject,
  areQuick = false,
): Question[] {
  const chosen = choices(key);
  const fitting = questionBank.filter(
    (source) =>
      source.subject === (subject ?? source.subject) &&
      types.includes(toQuestion(source, '', 0).type) &&
      (!areQuick || isQuick(source)),
  );
  // May hold fewer than `count`; the gaps are then filled with calculations from the same
  // sequence, so the list has its full length.
  const drawn = chosen.some(fitting, count);
  return Array.from({ length: count }, (_, index) =>
    toQuestion(
      drawn[index] ?? calculations[subject ?? chosen.one(SUBJECTS)](chosen),
      questionUid(key, index + 1),
      index + 1,
    ),
  );
}

/** What a place in the syllabus is called, and all that belongs to it. */
const namesWithin = ({ name, children }: SyllabusNode): string[] => [name, ...children.flatMap(namesWithin)];

/** `count` questions on a place in the syllabus. If there are too few, those on what surrounds it follow. */
export function drawQuestionsOn(place: SyllabusNode, key: string, count: number): Question[] {
  const chosen = choices(key);
  const drawn = new Set<BankQuestion>();
  let subject: Subject = 'Aptitude';
  // Walks outwards from the place and stops after its goal. It goes on even when enough are drawn,
  // because the outermost name that has calculations decides `subject`.
  for (let near: SyllabusNode | null = place; near; near = near.level > GOAL ? near.parent : null) {
    const names = namesWithin(near);
    const fitting = [...topicQuestions, ...questionBank].filter(
      (source) => !drawn.has(source) && (names.includes(source.topic) || names.includes(source.subject)),
    );
    for (const source of chosen.some(fitting, count - drawn.size)) drawn.add(source);
    subject = Object.keys(calculations).find((name): name is Subject => name === near?.name) ?? subject;
  }
  // A set ignores an object it already holds, so this ends only if the calculations keep returning
  // new objects.
  while (drawn.size < count) drawn.add(calculations[subject](chosen));
  return [...drawn].map((source, index) => toQuestion(source, questionUid(key, index + 1), index + 1));
}

/**
 * For the test "QUZ0012003", planned sections are "SEC00120031", "SEC00120032" and so on, while
 * the default one is plain "SEC0012003".
 */
export function sectionsOf(test: ScheduleItem): readonly Section[] {
  const uid = `SEC${test.uid.slice(3)}`;
  const planned = testPlans[test.uid]?.sections.map(({ subject, ...section }, index) => ({
    ...section,
    uid: `${uid}${index + 1}`,
    title: subject,
    rank: index + 1,
    isDefault: false,
  }));
  return (
    planned ?? [
      { uid, title: 'Default', rank: 1, isDefault: true, questions: test.num_questions, calculator: 1 },
    ]
  );
}

function makeQuestions(test: ScheduleItem): readonly Question[] {
  const key = test.uid.slice(3);
  const plan = testPlans[test.uid];
  const taught = SUBJECTS.find((subject) => subject === test.course.topic_group.name);
  if (!plan)
    return taught
      ? drawQuestions(key, test.num_questions, undefined, taught)
      : drawQuestionsOn(test.course.topic, key, test.num_questions);
  const [chosen, sections] = [choices(key), sectionsOf(test)];
  // Takes the written questions of a subject in bank order, not at random, and calculates what is
  // lacking. `place` finds the right section because sectionsOf keeps the order of the plan.
  const sources = plan.sections.flatMap(({ subject, questions }, place) => {
    const written = questionBank.filter((source) => source.subject === subject);
    return Array.from({ length: questions }, (_, index) => ({
      source: written[index] ?? calculations[subject](chosen),
      section: sections[place],
    }));
  });
  // Ranks run on across sections: after a first section of 30, the second begins with rank 31.
  return sources.map(({ source, section }, index) =>
    toQuestion(source, questionUid(key, index + 1), index + 1, section),
  );
}

/**
 * Keyed by the item object, not its uid, so a copy of an item gets a list of its own.
 */
const made = new WeakMap<ScheduleItem, readonly Question[]>();

export function questionsOf(test: ScheduleItem): readonly Question[] {
  const questions = made.get(test) ?? makeQuestions(test);
  made.set(test, questions);
  return questions;
}
