import { belongsTo, findNode, GOAL_UIDS, type Goal, goals, type SyllabusNode, slugOf } from './goals';
import { ENGLISH, HINDI, HINGLISH, type Language } from './languages';
import { type Educator, educatorsOf, lessonEducator } from './people';
import { choices } from './random';

/** Kinds of programme, as the server numbers them. */
export const PROGRAMME_TYPES = { course: 1, testSeries: 2, recorded: 11 } as const;

/** A subscription course, a test series or a single special class. */
export interface Course {
  readonly uid: string;
  /** Numbers the course among all of them; the uids of its classes and tests are made from it. */
  readonly number: number;
  readonly name: string;
  readonly slug: string;
  readonly description: string;
  readonly programme_type: (typeof PROGRAMME_TYPES)[keyof typeof PROGRAMME_TYPES];
  readonly is_special: boolean;
  readonly goal: Goal;
  readonly topic_group: SyllabusNode;
  readonly topic: SyllabusNode;
  readonly authors: readonly Educator[];
  readonly language: Language;
  /** Days from today to the first class; negative once the course has begun. */
  readonly first_day: number;
  readonly weeks: number;
  readonly classes_a_week: number;
  readonly has_weekly_quiz: boolean;
  readonly hour: number;
  /** Minutes from now to today's class, where the course has one today. */
  readonly todays_class: number;
  readonly is_todays_class_cancelled: boolean;
  readonly is_held_at_centre: boolean;
  readonly has_cover: boolean;
}

/** Every class plays the same lesson, which is about this topic. */
const LESSON_TOPIC = findNode(`${GOAL_UIDS.medical}3T1`);

/** Courses that show one thing on purpose; the rest is chosen. */
const ARRANGED: Readonly<Record<string, Partial<Course>>> = {
  CRS0000001: { first_day: -42, weeks: 12, classes_a_week: 4, todays_class: -20 },
  CRS0000002: { first_day: -14, weeks: 6, todays_class: 90 },
  CRS0000003: { first_day: 1, weeks: 8 },
  CRS0000004: { first_day: -100, weeks: 10 },
  CRS0000005: { first_day: -22, weeks: 5, todays_class: -300, is_todays_class_cancelled: true },
  CRS0000006: { first_day: -14, weeks: 3, classes_a_week: 2, todays_class: -150 },
  CRS0000007: { first_day: 12, weeks: 0, has_cover: false },
  CRS0000008: {
    first_day: -28,
    weeks: 16,
    has_cover: false,
    name:
      'Everything about % for Learners Who Begin Late and Still Want to Finish the Whole Syllabus with Time ' +
      'to Revise before the Examination',
  },
  CRS0000009: {
    first_day: -28,
    weeks: 10,
    todays_class: 210,
    is_held_at_centre: true,
    topic: LESSON_TOPIC,
  },
  CRS0000010: { first_day: -35, weeks: 9, name: '%: सम्पूर्ण पाठ्यक्रम हिंदी में', language: HINDI },
  CRS0000016: { first_day: 3, weeks: 1, classes_a_week: 1, has_weekly_quiz: false },
  CRS0000018: {
    first_day: -140,
    weeks: 50,
    classes_a_week: 5,
    todays_class: 240,
    name: '% for a Whole Year',
  },
  TSR0000001: { first_day: -14, weeks: 8, classes_a_week: 2, todays_class: -25 },
  TSR0000002: { first_day: -21, weeks: 8, classes_a_week: 1, todays_class: -25 },
  TSR0000003: { first_day: -28, weeks: 8, classes_a_week: 2, todays_class: -25 },
  SPL0000001: { first_day: 0, todays_class: -15, topic: LESSON_TOPIC, language: HINGLISH },
  SPL0000002: { first_day: 0, todays_class: 150 },
  SPL0000027: { first_day: 0, todays_class: 90 },
};

const TITLES = [
  'Complete Course on %',
  'Detailed Course on % for Beginners',
  '%: Concepts and Problem Solving',
  'Crash Course on %',
  '% Masterclass',
  'Revision Course on %',
];

/** Taken in turn, so that a goal's series all have different names. */
const TEST_SERIES_TITLES = [
  '% Topic Tests',
  'Written Tests for %',
  'All India Mock Tests: %',
  '% Rank Booster',
  'Past Papers of %',
  '% Full Syllabus Mock Tests',
  'Sunday Tests for %',
  '% Foundation Tests',
  'Last Lap: % Mocks',
];

const SPECIAL_TITLES = [
  'Top 25 Questions on %',
  '% in One Shot',
  'Common Mistakes in %',
  'Doubt Clearing: %',
];

type Kind = keyof Goal['amounts'];

const KINDS = {
  course: { prefix: 'CRS', firstNumber: 0, titles: TITLES },
  testSeries: { prefix: 'TSR', firstNumber: 100, titles: TEST_SERIES_TITLES },
  specialClass: { prefix: 'SPL', firstNumber: 200, titles: SPECIAL_TITLES },
} as const;

const DESCRIPTIONS: Readonly<Record<Kind, (topic: string, concepts: string) => string>> = {
  course: (topic, concepts) =>
    `In this course you go through ${topic} step by step: ${concepts}. Every week ends with a quiz, and ` +
    'doubts are solved in class. The sessions suit learners of every level.',
  testSeries: (topic, concepts) =>
    `These tests follow the pattern of the exam and cover ${topic}: ${concepts}. Each comes with your rank ` +
    'and with worked solutions.',
  specialClass: (topic, concepts) =>
    `A free live class on ${topic}: ${concepts}. Bring your doubts; the last ten minutes are for them.`,
};

function makeCourse(kind: Kind, goal: Goal, index: number): Course {
  const { prefix, firstNumber, titles } = KINDS[kind];
  const uid = `${prefix}${String(index).padStart(7, '0')}`;
  const chosen = choices(uid);
  const arranged = ARRANGED[uid];
  const drawnGroup = chosen.one(goal.children);
  const drawnTopic = chosen.one(drawnGroup.children);
  const topic = arranged?.topic ?? drawnTopic;
  const topic_group = topic.parent ?? drawnGroup;
  const language = chosen.one([ENGLISH, HINDI, HINGLISH, HINGLISH]);
  const isRecorded = kind === 'course' && (goal.offer.is_recorded_goal || chosen.likely(0.06));
  const subject = kind === 'testSeries' ? goal.short_name || goal.name : topic.name;
  const drawn = arranged?.name ?? chosen.one(titles);
  const title = kind === 'testSeries' ? (titles[(index - 1) % titles.length] ?? drawn) : drawn;
  const name = title.replace('%', subject);
  const teachers = topic === LESSON_TOPIC ? [lessonEducator] : educatorsOf(topic_group.name);
  return {
    uid,
    number: firstNumber + index,
    slug: slugOf(name),
    description: DESCRIPTIONS[kind](topic.name, topic.children.map((concept) => concept.name).join(', ')),
    programme_type:
      PROGRAMME_TYPES[kind === 'testSeries' ? 'testSeries' : isRecorded ? 'recorded' : 'course'],
    is_special: kind === 'specialClass',
    goal,
    topic_group,
    topic,
    authors: kind === 'course' && index % 5 === 3 ? chosen.some(teachers, 3) : [chosen.one(teachers)],
    language,
    // One third of the courses is to come, one third runs, one third is over.
    first_day: [-7 * chosen.integer(1, 6), chosen.integer(2, 40), -chosen.integer(130, 300)][index % 3] ?? 0,
    weeks: kind === 'specialClass' ? 1 : chosen.integer(4, 14),
    classes_a_week: kind === 'specialClass' ? 1 : chosen.integer(2, 5),
    has_weekly_quiz: kind === 'course',
    hour: chosen.integer(14, 42) / 2,
    todays_class: chosen.one([-25, 45, 120, 240, -240]),
    is_todays_class_cancelled: false,
    is_held_at_centre: false,
    has_cover: true,
    ...arranged,
    name,
  };
}

function makeAll(kind: Kind): Course[] {
  const owners = goals.flatMap((goal) => Array.from({ length: goal.amounts[kind] ?? 0 }, () => goal));
  return owners.map((goal, index) => makeCourse(kind, goal, index + 1));
}

export const courses: readonly Course[] = makeAll('course');

export const testSeries: readonly Course[] = makeAll('testSeries');

export const specialClasses: readonly Course[] = makeAll('specialClass');

export const programmes: readonly Course[] = [...courses, ...testSeries, ...specialClasses];

/** The courses that help with a place in the syllabus. */
export const coursesAbout = (place: SyllabusNode) => courses.filter(({ topic }) => belongsTo(topic, place));

const byUid = new Map(programmes.map((course) => [course.uid, course]));
const byNumber = new Map(programmes.map((course) => [course.number, course]));

export const findCourse = (uid: string) => byUid.get(uid);
export const courseOfNumber = (number: number) => byNumber.get(number);
