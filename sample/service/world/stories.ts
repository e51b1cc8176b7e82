/*
 * Builds the feed posts of each goal once, when the module loads, and hands them out by the goal's
 * uid. contentsOf gathers what a goal has to show, makeStories puts that in order and adds uid,
 * age and counts, and say fills in a wording where the content brings no message of its own. The
 * texts already said are shared by all goals, so the order in which goals are built decides who
 * gets which wording. The map of stories is created last because it needs the helpers and that set
 * at once.
 */
import { type Course, courses, specialClasses, testSeries } from './courses';
import {
  type CourseCollection,
  courseCollections,
  type FreeCourse,
  type FreeLesson,
  freeCourses,
} from './freeContent';
import { GOAL_UIDS, type Goal, goals } from './goals';
import { educatorsOf, type Person } from './people';
import { choices } from './random';
import { remarksOn } from './remarks';
import { type ScheduleItem, scheduleOf } from './schedule';

/** What an educator posted into a goal's feed, with the server's code of its kind. */
export type Story = {
  readonly uid: string;
  readonly goal: Goal;
  readonly author: Person;
  readonly message: string;
  /**
   * Set once when the story is made and not advanced afterwards. A larger number means an older
   * story.
   */
  readonly hours_ago: number;
  /** In milliseconds, for what was written while the service runs. */
  readonly written_at?: number;
  readonly reactions_count: number;
  readonly comments_count: number;
  readonly share_count: number;
  /** Goes out at this time, in milliseconds. */
  readonly scheduled_at?: number;
} & (
  | { readonly object_type: 0 }
  | { readonly object_type: 4; readonly object: FreeCourse | Course }
  | { readonly object_type: 5; readonly object: FreeLesson }
  | { readonly object_type: 6 | 7; readonly object: ScheduleItem }
  | { readonly object_type: 8; readonly object: CourseCollection }
  | { readonly object_type: 17; readonly object: { readonly name: string } }
  | { readonly object_type: 13; readonly object: readonly PollQuestion[] }
);

export interface PollQuestion {
  readonly question: string;
  readonly answers: readonly string[];
}

/** An educator's words about what they post; "%" is its subject. */
const WORDS = {
  freeLesson: [
    '% in a few minutes, and you save an hour of revision.',
    '%: the step where most of you lose marks. Watch until the end!',
    '% में अक्सर यहीं गलती होती है। पूरा देखिए और अपने प्रश्न लिखिए।',
    '%? Somebody asked me after class. Here’s my answer for everybody.',
    '%: pause at each question and try it yourself first.',
  ],
  freeCourse: [
    '%, because many of you asked for it. Watch it before Sunday’s test!',
    '% still feels like magic? Start here.',
    'बहुत सारे विद्यार्थियों ने % माँगा था। यह रहा पूरा पाठ्यक्रम।',
    '%, from the first definition to exam questions. Which part should I explain again?',
    'A plan for the weekend: finish %, then solve ten questions without looking.',
    '%, with the examples that worked best in all my years of teaching.',
  ],
  course: [
    '%, live with me, and a quiz at the end of each week.',
    'Whoever wants to finish % with me: here is the course.',
    '%: we solve past exam questions together. See you in class!',
    '% की पूरी तैयारी, शुरू से अंत तक।',
  ],
  specialClass: [
    '%, free and live. Bring the question that nobody could answer for you!',
    'Join me for %. The last ten minutes are for your doubts.',
  ],
  test: ['%: how sure are you? This test tells you.', 'A test on %, with worked solutions afterwards.'],
  list: [
    '%: the courses that I recommend, in the order in which to watch them.',
    'You asked where to begin with %. Begin with these.',
    'My favourites on %, all free.',
  ],
} as const;

/** What educators write without showing anything. */
const THOUGHTS: Readonly<Partial<Record<string, readonly string[]>>> = {
  [GOAL_UIDS.medical]: [
    'Small steps every day beat one long night before the exam. What did you finish today?',
    'Office hours are back: bring one question that nobody could answer for you.\n\nI read all of them.',
    'Read your textbook’s diagrams as carefully as its text. Half of the questions hide there.',
  ],
  [GOAL_UIDS.engineering]: [
    'Wrong answers are worth more than right ones, if you write down why they were wrong.',
    'Solve it once for the answer and once more for the shortest way.',
  ],
  [GOAL_UIDS.civilServices]: [
    'One newspaper, read well, beats three that you only skim.',
    'उत्तर लिखने का अभ्यास रोज़ कीजिए, चाहे एक ही प्रश्न हो।',
  ],
  [GOAL_UIDS.banks]: ['Speed comes from tables that you know by heart. Ten minutes each morning!'],
};

/**
 * Goals with one or two subjects get no polls. The question about subjects offers the first four,
 * so a fifth subject is left out.
 */
const pollsOf = ({ name, subjects }: Goal): PollQuestion[] =>
  subjects.length > 2
    ? [
        {
          question: `How many hours a day do you study for ${name}?`,
          answers: ['Up to 2', '3 to 5', '6 to 8', 'More'],
        },
        { question: 'Which subject takes you longest?', answers: subjects.slice(0, 4) },
      ]
    : [];

/** What a goal's educators can post about, with the kind of their words and its subject. */
function contentsOf(goal: Goal) {
  // Compares by identity, so a thing must hold the very goal object that is passed in, not a copy.
  // Without a count, slice(0, undefined) keeps the whole list.
  const ofGoal = <Thing extends { readonly goal: Goal }>(list: readonly Thing[], count?: number) =>
    list.filter((one) => one.goal === goal).slice(0, count);
  // Takes the goal's first two courses, and from each the first scheduled item that doesn't begin
  // on a negative day. A start without a day counts as well. Where nothing fits, the empty array
  // makes flatMap add nothing.
  const nextItems = (list: readonly Course[]) =>
    ofGoal(list, 2).flatMap(
      (one) => scheduleOf(one).find(({ begins }) => !('day' in begins && begins.day < 0)) ?? [],
    );
  // A course may list no author. Its owner is then drawn with the goal's uid as the key.
  const ownerOf = ({ authors: [author] }: Course) => author ?? chooseEducator(goal, goal.uid);
  return [
    ...ofGoal(courses, 4).map((object) => ({
      object_type: 4 as const,
      object,
      author: ownerOf(object),
      words: 'course' as const,
      about: object.topic.name,
    })),
    ...nextItems(specialClasses).map((object) => ({
      object_type: 6 as const,
      object,
      author: ownerOf(object.course),
      words: 'specialClass' as const,
      about: object.course.topic.name,
    })),
    ...nextItems(testSeries).map((object) => ({
      object_type: 7 as const,
      object,
      author: ownerOf(object.course),
      words: 'test' as const,
      about: object.course.topic.name,
    })),
    // Of every second free course, the educator posts only the first lesson.
    ...ofGoal(freeCourses).flatMap((object, index) => {
      const { author, concept, lessons } = object;
      // Indexes 0, 2, 4 and so on take the first lesson, the others destructure an empty list. A
      // course that has no lessons is therefore posted whole, whatever its index.
      const [lesson] = index % 2 === 0 ? lessons : [];
      return lesson
        ? {
            object_type: 5 as const,
            object: lesson,
            author,
            words: 'freeLesson' as const,
            about: concept.name,
          }
        : { object_type: 4 as const, object, author, words: 'freeCourse' as const, about: concept.name };
    }),
    ...ofGoal(courseCollections).map((object) => ({
      object_type: 8 as const,
      object,
      author: object.author,
      words: 'list' as const,
      about: object.topic?.name ?? goal.name,
    })),
    ...pollsOf(goal).map((question) => ({
      object_type: 13 as const,
      object: [question],
      author: chooseEducator(goal, question.question),
      message: '',
    })),
    ...(THOUGHTS[goal.uid] ?? []).map((message) => ({
      object_type: 0 as const,
      author: chooseEducator(goal, message),
      message,
    })),
  ];
}

/**
 * Joins the educators of all the goal's subjects into one list, so somebody returned for two
 * subjects stands in it twice.
 */
const chooseEducator = ({ subjects }: Goal, key: string) => choices(key).one(subjects.flatMap(educatorsOf));

/**
 * Its size also sets where say starts looking, so each new text moves the start on by one.
 */
const said = new Set<string>();

/** The first of the kind's words, from a different one each time, that nobody has said yet. */
function say(kind: keyof typeof WORDS, about: string): string {
  const words = WORDS[kind];
  // With 7 texts said and 5 wordings, 7 % 5 is 2: the third wording comes first, then the fourth,
  // fifth, first and second.
  const texts = words.map((_, index) =>
    (words[(said.size + index) % words.length] ?? '').replace('%', about),
  );
  // Wordings can run out for one subject. "test" has two, so a third test on the same topic falls
  // back to no text.
  const text = texts.find((one) => !said.has(one)) ?? '';
  said.add(text);
  return text;
}

/** Likes come quickly at first, and hardly any after a week. */
const shareAfter = (hours: number) => 1 - Math.exp(-hours / 40);

function makeStories(goal: Goal): Story[] {
  const contents = contentsOf(goal);
  // The count is the length of the whole list, so the draw is about order. Uids and ages are
  // numbered along this order.
  const order = choices(`stories in ${goal.uid}`).some(contents, contents.length);
  return order.map((content, index) => {
    const uid = `STO${goal.uid}${String(index + 1).padStart(3, '0')}`;
    const chosen = choices(uid);
    // Every index has its own span of five hours, 1 to 5 for the first story and 6 to 10 for the
    // second, so the list stays sorted from newest to oldest.
    const hours_ago = 1 + index * 5 + chosen.integer(0, 4);
    // A draw of 2000 at 10 hours gives 2000 × 0.221, or 442. Comments and shares are fractions of
    // this result: divided by 200, it allows 2 comments.
    const reactions_count = Math.round(chosen.integer(300, 4000) * shareAfter(hours_ago));
    // Comments are capped by the remarks that exist, so the count doesn't promise more than can be
    // listed. The content is spread last and brings author, object and object_type. Where it has a
    // message, that is the one already chosen above.
    return {
      uid,
      goal,
      hours_ago,
      reactions_count,
      comments_count: Math.min(
        remarksOn({ uid, ...content }).length,
        Math.round(reactions_count / chosen.integer(150, 400)),
      ),
      share_count: Math.round(reactions_count / chosen.integer(40, 200)),
      message: 'words' in content ? say(content.words, content.about) : content.message,
      ...content,
    };
  });
}

const stories = new Map(goals.map((goal) => [goal.uid, makeStories(goal)]));

/**
 * An unknown uid gives an empty list. Otherwise the caller gets the stored array itself, not a
 * copy.
 */
export const storiesOf = (goalUid: string): readonly Story[] => stories.get(goalUid) ?? [];
