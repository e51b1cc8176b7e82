import type { World } from '.';
import type { Course } from './courses';
import { goals } from './goals';
import { learners } from './learners';
import { educators, type Person } from './people';
import { choices } from './random';
import { type Story, storiesOf } from './stories';

export interface Comment {
  readonly uid: string;
  readonly author: Person;
  readonly text: string;
  readonly time: number;
}

/** What learners published, commented and deleted while the service runs. */
interface Posts {
  /** Newest first, like the comments. */
  readonly published: Story[];
  readonly comments: Map<string, readonly Comment[]>;
  readonly deleted: Set<string>;
}

const postsByWorld = new WeakMap<World, Posts>();

export function postsOf(world: World): Posts {
  const posts = postsByWorld.get(world) ?? { published: [], comments: new Map(), deleted: new Set() };
  postsByWorld.set(world, posts);
  return posts;
}

const goalStories = goals.flatMap(({ uid }) => storiesOf(uid));

/** The stories of all goals that nobody deleted, newest first. */
export function allStories(world: World): readonly Story[] {
  const { published, deleted } = postsOf(world);
  return [...published, ...goalStories].filter(({ uid }) => !deleted.has(uid));
}

/** What the educator announced to the learners of a course. */
export function updatesOf(course: Course): readonly Story[] {
  const [author = educators[0]] = course.authors;
  if (!author) return [];
  const topic = course.topic.name;
  const document = (name: string) => ({ object_type: 17 as const, object: { name } });
  const updates = [
    {
      message: 'The notes of this week, with the diagrams from the board.',
      ...document(`${topic}: class notes`),
    },
    {
      message: 'Sunday’s doubt session moves to 6 PM. Bring the questions you got wrong.',
      object_type: 0 as const,
    },
    {
      message: 'अगली कक्षा से पहले ये प्रश्न हल कर लीजिए।',
      ...document(`${topic}: questions from the last ten years, with solutions`),
    },
    { message: `Welcome to the course! We begin with the basics of ${topic}.`, object_type: 0 as const },
  ];
  return updates.map((update, index) => ({
    uid: `UPD${course.uid}-${index + 1}`,
    goal: course.goal,
    author,
    hours_ago: 3 + index * 40,
    reactions_count: 31 + index * 17,
    comments_count: index * 4,
    share_count: 0,
    ...update,
  }));
}

const TEXTS = [
  'Thank you, this finally made it click for me.',
  'Could you explain the last example once more? I lost you at the second step.',
  'बहुत अच्छा समझाया। क्या इसके नोट्स भी मिलेंगे?',
  'Is this enough for the exam, or should we read the textbook chapter too?',
  'Done for today ✅',
  'I solved last year’s paper after this and got 41 of 45 right. Two months ago I couldn’t finish it in time, so keep going, everybody.',
  'Please take a revision class before the next mock test.',
];

const commenters = learners.filter(({ is_anonymous }) => !is_anonymous).slice(1);

export function commentsOf(world: World, story: Story): readonly Comment[] {
  const chosen = choices(`comments of ${story.uid}`);
  const age = story.hours_ago * 3_600_000;
  const earlier = Array.from({ length: story.comments_count }, (_, index) => ({
    uid: `${story.uid}C${index + 1}`,
    author: chosen.one(commenters),
    text: chosen.one(TEXTS),
    time: world.clock.now() - (age * (index + 1)) / (story.comments_count + 1),
  }));
  return [...(postsOf(world).comments.get(story.uid) ?? []), ...earlier];
}
