import { belongsTo, type Goal, goals, type SyllabusNode, slugOf } from './goals';
import { ENGLISH, HINDI, HINGLISH, type Language } from './languages';
import { type Educator, educatorsOf, type Person } from './people';
import { choices } from './random';

/** A course that needs no plan: recorded lessons of one educator. */
export interface FreeCourse {
  readonly uid: string;
  readonly name: string;
  readonly slug: string;
  readonly goal: Goal;
  readonly topic: SyllabusNode;
  /** The part of the topic that its lessons are about. */
  readonly concept: SyllabusNode;
  readonly author: Educator;
  readonly language: Language;
  readonly lessons: readonly FreeLesson[];
  readonly days_since_update: number;
  readonly view_count: number;
  readonly avg_rating: number;
  readonly total_ratings: number;
}

export interface FreeLesson {
  readonly uid: string;
  readonly title: string;
  readonly slug: string;
  readonly rank: number;
  readonly seconds: number;
  readonly course_uid: string;
  readonly goal: Goal;
}

/** An educator's or learner's list of free courses. */
export interface CourseCollection {
  readonly uid: string;
  readonly name: string;
  readonly slug: string;
  readonly goal: Goal;
  readonly topic?: SyllabusNode;
  readonly author: Person;
  readonly courses: readonly FreeCourse[];
}

const NAMES = [
  '% Made Easy',
  'Introduction to %',
  '% for Your Exam',
  'Solved Examples: %',
  '%: The Whole Story',
];

export const freeCourses: readonly FreeCourse[] = Array.from({ length: 48 }, (_, index) => {
  const uid = `FRE${String(index + 1).padStart(7, '0')}`;
  const chosen = choices(uid);
  // Every second one belongs to the first goal, so that its feed has pages to scroll.
  const goal = index % 2 === 0 ? chosen.one(goals.slice(0, 1)) : chosen.one(goals);
  const group = chosen.one(goal.children);
  const topic = chosen.one(group.children);
  const title = chosen.one(NAMES);
  const concept = chosen.one(topic.children);
  const name = title.replace('%', concept.name);
  return {
    uid,
    name,
    slug: slugOf(name),
    goal,
    topic,
    concept,
    author: chosen.one(educatorsOf(group.name)),
    language: chosen.one([ENGLISH, HINDI, HINGLISH]),
    lessons: Array.from({ length: Math.max(2, chosen.integer(1, 18)) }, (_, lesson) => {
      const title = `${concept.name}: Lesson ${lesson + 1}`;
      return {
        uid: `LES${String(index + 1).padStart(4, '0')}${String(lesson + 1).padStart(3, '0')}`,
        title,
        slug: slugOf(title),
        rank: lesson + 1,
        seconds: chosen.integer(240, 900),
        course_uid: uid,
        goal,
      };
    }),
    days_since_update: chosen.integer(0, 500),
    view_count: chosen.integer(90, 900_000),
    avg_rating: chosen.integer(30, 50) / 10,
    total_ratings: chosen.integer(0, 5000),
  };
});

/** The free courses that help with a place in the syllabus. */
export const freeCoursesAbout = (place: SyllabusNode) =>
  freeCourses.filter(({ topic }) => belongsTo(topic, place));

export const freeLessons: readonly FreeLesson[] = freeCourses.flatMap(({ lessons }) => lessons);

export const courseCollections: readonly CourseCollection[] = Array.from({ length: 14 }, (_, index) => {
  const uid = `LST${String(index + 1).padStart(7, '0')}`;
  const chosen = choices(uid);
  const goal = chosen.one(goals.slice(0, 4));
  const about = (subject: SyllabusNode) =>
    freeCourses.filter(({ topic }) => topic.parent?.name === subject.name);
  const title = chosen.one(['Best of', 'Start here:', 'One week of', 'Favourites in']);
  const subject = chosen.one(goal.children.filter((group) => about(group).length > 0));
  const topic = chosen.one(subject.children);
  const name = `${title} ${topic.name}`;
  const isOnTopic = (course: FreeCourse) => course.topic.name === topic.name;
  return {
    uid,
    name,
    slug: slugOf(name),
    goal,
    topic,
    author: chosen.one(educatorsOf(subject.name)),
    courses: about(subject)
      .toSorted((one, other) => Number(isOnTopic(other)) - Number(isOnTopic(one)))
      .slice(0, chosen.integer(3, 12)),
  };
});

const courseByUid = new Map(freeCourses.map((course) => [course.uid, course]));
const lessonByUid = new Map(freeLessons.map((lesson) => [lesson.uid, lesson]));

export const findFreeCourse = (uid: string) => courseByUid.get(uid);
export const findFreeLesson = (uid: string) => lessonByUid.get(uid);
export const findCollection = (uid: string) => courseCollections.find((list) => list.uid === uid);
