import type { World } from '.';
import type { Course } from './courses';
import { goals } from './goals';
import { audience, educators, type Person } from './people';
import { choices } from './random';
import { remarksOn } from './remarks';
import { type PollQuestion, type Story, storiesOf } from './stories';

export interface Comment {
  readonly uid: string;
  readonly author: Person;
  readonly text: string;
  readonly time: number;
  /** What others replied before the service started. */
  readonly replies?: readonly { readonly author: Person; readonly text: string }[];
}

/** What learners published, commented and deleted while the service runs. */
interface Posts {
  /** Newest first, like the comments. */
  readonly published: Story[];
  /** By the uid of the story, or of the comment that they reply to. */
  readonly comments: Map<string, readonly Comment[]>;
  readonly deleted: Set<string>;
  /** Saved for a story. */
  readonly polls: Map<string, readonly PollQuestion[]>;
}

const postsByWorld = new WeakMap<World, Posts>();

export function postsOf(world: World): Posts {
  const posts = postsByWorld.get(world) ?? {
    published: [],
    comments: new Map(),
    deleted: new Set(),
    polls: new Map(),
  };
  postsByWorld.set(world, posts);
  return posts;
}

const goalStories = goals.flatMap(({ uid }) => storiesOf(uid));

const isScheduled = ({ clock }: World, { scheduled_at = 0 }: Story) => scheduled_at > clock.now();

/** The stories of all goals that went out and that nobody deleted, newest first. */
export function allStories(world: World): readonly Story[] {
  const { published, deleted } = postsOf(world);
  return [...published, ...goalStories].filter(
    (story) => !deleted.has(story.uid) && !isScheduled(world, story),
  );
}

/** What this person will publish, the next first. */
export function scheduledBy(world: World, author: Person): readonly Story[] {
  const { published, deleted } = postsOf(world);
  return published
    .filter(
      (story) => story.author.uid === author.uid && isScheduled(world, story) && !deleted.has(story.uid),
    )
    .sort((one, other) => (one.scheduled_at ?? 0) - (other.scheduled_at ?? 0));
}

/** What the educator announced to the learners of a course. */
export function updatesOf(course: Course): readonly Story[] {
  const [author = educators[0]] = course.authors;
  if (!author) return [];
  const topic = course.topic.name;
  const chosen = choices(`updates of ${course.uid}`);
  const hoursSinceStart = -24 * course.first_day;
  // A course that is over has no news.
  const latest = Math.max(3, hoursSinceStart - 24 * 7 * course.weeks);
  const document = (name: string) => ({ object_type: 17 as const, object: { name } });
  const updates = [
    {
      message: 'The notes of this week, with the diagrams from the board.',
      ...document(`${topic}: class notes`),
    },
    {
      message: `${chosen.one(['Saturday', 'Sunday'])}’s doubt session moves to ${chosen.integer(4, 8)} PM. Bring the questions you got wrong.`,
      object_type: 0 as const,
    },
    {
      message: 'अगली कक्षा से पहले ये प्रश्न हल कर लीजिए।',
      ...document(`${topic}: questions from the last ten years, with solutions`),
    },
    { message: `Welcome to the course! We begin with the basics of ${topic}.`, object_type: 0 as const },
  ];
  return updates
    .map((update, index) => ({
      uid: `UPD${course.uid}-${index + 1}`,
      goal: course.goal,
      author,
      hours_ago: latest + Math.max(0, hoursSinceStart - latest) * ([0, 0.1, 0.4, 1][index] ?? 1),
      reactions_count: chosen.integer(20, 50) + index * 17,
      comments_count: [0, 2, 5, 8][index] ?? 0,
      share_count: 0,
      ...update,
    }))
    .slice(hoursSinceStart > 0 ? 0 : -1);
}

export function commentsOf(world: World, story: Story): readonly Comment[] {
  const chosen = choices(`comments of ${story.uid}`);
  const age = story.hours_ago * 3_600_000;
  const remarks = chosen.some(remarksOn(story), story.comments_count);
  const people = chosen.some(audience, 2 * remarks.length);
  const earlier = remarks.flatMap(([text, answer, echo], index) => {
    const [author, friend] = people.slice(2 * index);
    if (!author || !friend) return [];
    const replies = [
      ...(answer ? [{ author: story.author, text: answer }] : []),
      ...(echo ? [{ author: friend, text: echo }] : []),
    ];
    const time = world.clock.began - (age * (index + 1)) / (remarks.length + 1);
    return [{ uid: `${story.uid}C${index + 1}`, author, text, time, replies }];
  });
  return [...(postsOf(world).comments.get(story.uid) ?? []), ...earlier];
}

export function repliesTo(world: World, { uid, time, replies = [] }: Comment): readonly Comment[] {
  const age = world.clock.began - time;
  const earlier = replies.map((reply, index) => ({
    ...reply,
    uid: `${uid}R${index + 1}`,
    time: world.clock.began - (age * (index + 1)) / (replies.length + 1),
  }));
  return [...(postsOf(world).comments.get(uid) ?? []), ...earlier];
}
