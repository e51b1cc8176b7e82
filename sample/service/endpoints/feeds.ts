import * as at from '@kovani/app/services/endpoints/feeds';
import { readRecord, readRecords, readText } from '@kovani/platform/read';
import { batchRecord } from '../records/batches';
import { storyRecord } from '../records/freeContent';
import { nodeRecord } from '../records/goals';
import { personRecord } from '../records/people';
import { findBatch } from '../world/batches';
import { iso } from '../world/clock';
import { findCourse } from '../world/courses';
import { findGoal } from '../world/goals';
import { learners } from '../world/learners';
import { educators, educatorsOf } from '../world/people';
import {
  allStories,
  type Comment,
  commentsOf,
  postsOf,
  repliesTo,
  scheduledBy,
  updatesOf,
} from '../world/posts';
import { type Story, storiesOf } from '../world/stories';
import { type Ask, type Endpoint, found, get, page, patch, post, Refusal, remove } from './endpoint';
import { goalIn } from './goals';

interface FeedItem {
  readonly type: string;
  readonly data: () => unknown;
}

/** The free feed of a goal: stories, and between them the goal's topics, educators and the plan's poster. */
function goalFeed(ask: Ask) {
  const goal = goalIn(ask);
  const items: FeedItem[] = allStories(ask.world)
    .filter((story) => story.goal === goal)
    .map((story) => ({
      type: 'story',
      data: () => storyRecord(ask, story),
    }));
  const topics = goal.children.flatMap(({ children }) => children);
  items.splice(2, 0, { type: 'topology', data: () => topics.map((topic) => nodeRecord(ask, topic)) });
  const teachers = goal.subjects.flatMap(educatorsOf);
  items.splice(5, 0, {
    type: 'recommended_educators',
    data: () => [...new Set(teachers)].map((educator) => personRecord(ask, educator)),
  });
  if (goal.offer.is_zelra_available) items.splice(8, 0, { type: 'zelra_masthead', data: () => null });
  return page(ask, items, ({ type, data }) => ({ type, data: data() }), 7);
}

function storyIn(ask: Ask<unknown>, uid = ask.value('story')): Story {
  const course = findCourse(uid.replace(/^UPD|-\d+$/g, ''));
  const stories = course
    ? updatesOf(course)
    : [...allStories(ask.world), ...scheduledBy(ask.world, ask.state.learner)];
  return found(
    stories.find((story) => story.uid === uid),
    uid,
  );
}

function ownStoryIn(ask: Ask<unknown>): Story {
  const story = storyIn(ask);
  if (story.author.uid !== ask.state.learner.uid) throw new Refusal(403, 'This post is not yours');
  return story;
}

function commentIn(ask: Ask<unknown>): Comment {
  const uid = ask.value('comment');
  const comments = commentsOf(ask.world, storyIn(ask, uid.replace(/[CN]\d+$/, '')));
  return found(
    comments.find((comment) => comment.uid === uid),
    uid,
  );
}

function addComment(ask: Ask<{ readonly text: string }>, uid: string) {
  const { world, state, body } = ask;
  if (state.learner.is_anonymous) throw new Refusal(403, 'Log in to comment');
  if (!body.text.trim()) throw new Refusal(400, 'A comment needs a text');
  const { comments } = postsOf(world);
  const earlier = comments.get(uid) ?? [];
  const comment = {
    uid: `${uid}N${earlier.length + 1}`,
    author: state.learner,
    text: body.text,
    time: world.clock.now(),
  };
  comments.set(uid, [comment, ...earlier]);
  return comment;
}

/** A person's channel has their uid; that of a course or a batch begins with "CHN". */
function storiesInChannel(ask: Ask): readonly Story[] {
  const channel = ask.value('channel');
  if (ask.query('filter_type') === 'state') {
    if (channel !== ask.state.learner.uid) throw new Refusal(403, 'This channel is not yours');
    return ask.query('filter_value') === 'scheduled' ? scheduledBy(ask.world, ask.state.learner) : [];
  }
  if ([...educators, ...learners].some(({ uid }) => uid === channel)) {
    return allStories(ask.world).filter(({ author }) => author.uid === channel);
  }
  const batch = findBatch(channel.replace('CHN', ''));
  if (batch)
    return batch.courses
      .flatMap((course, index) => updatesOf(course).slice(index, index + 1))
      .toSorted((one, other) => one.hours_ago - other.hours_ago);
  const course = found(findCourse(channel.replace('CHN', 'CRS')), channel);
  ask.state.readNotifications.add(channel);
  const type = ask.query('filter_type') === 'object_type' ? ask.query('filter_value') : '';
  return updatesOf(course).filter(({ object_type }) => !type || String(object_type) === type);
}

interface NewStory {
  readonly message: string;
  readonly object_type: number;
  readonly object_meta?: string | null;
  readonly scheduled_at?: number | null;
}

function publish({ state, world, value, body }: Ask<NewStory>) {
  const { learner } = state;
  const { message, object_type, object_meta, scheduled_at } = body;
  if (value('channel') !== learner.uid) throw new Refusal(403, 'This channel is not yours');
  if (scheduled_at && scheduled_at <= world.clock.now()) {
    throw new Refusal(400, 'This time has passed. Choose a later one.');
  }
  const { published, polls } = postsOf(world);
  const uid = `STROWN${published.length + 1}`;
  const goal = found(findGoal(learner.goal_uids[0] ?? ''), 'goal');
  const counts = { hours_ago: 0, reactions_count: 0, comments_count: 0, share_count: 0 };
  const story = { uid, goal, author: learner, message, scheduled_at: scheduled_at ?? undefined, ...counts };
  if (object_type === 13) {
    published.unshift({ ...story, object_type, object: found(polls.get(object_meta ?? ''), 'poll') });
  } else {
    if (!message.trim()) throw new Refusal(400, 'A story needs a text or an attachment');
    published.unshift({ ...story, object_type: 0 });
  }
  return { uid };
}

function pollQuestion(value: unknown) {
  const { question, answers } = readRecord(value);
  const texts = readRecords(answers).map(({ answer }) => readText(answer));
  if (!readText(question) || texts.length < 2 || texts.length > 4 || texts.includes('')) {
    throw new Refusal(400, 'A question needs a text and two to four answers');
  }
  return { question: readText(question), answers: texts };
}

const replyRecord = (viewer: Ask<unknown>, { uid, author, text, time }: Comment) => ({
  uid,
  text,
  author: personRecord(viewer, author),
  created_at: iso(time),
});

const commentRecord = (viewer: Ask<unknown>, comment: Comment) => ({
  ...replyRecord(viewer, comment),
  replies_count: repliesTo(viewer.world, comment).length,
});

export const feedEndpoints: readonly Endpoint[] = [
  get(at.goalFeedPath(':goal'), goalFeed),
  get(at.homeFeedPath(), (ask) => {
    const all = [...ask.state.followedGoals].flatMap(storiesOf);
    return page(ask, all, (story) => ({ type: 'story', data: storyRecord(ask, story) }));
  }),
  get(at.updatesSeenPath(':channel'), ({ state, value }) => ({
    is_unread: !state.readNotifications.has(value('channel')),
  })),
  get(at.followedChannelsPath(':goal'), (ask) => {
    const { subjects } = goalIn(ask);
    return educators
      .filter(({ username }) => ask.state.followedEducators.has(username))
      .filter((educator) => educator.subjects.some((name) => subjects.includes(name)))
      .map((educator) => ({
        uid: `CHN${educator.uid.slice(3)}`,
        user: personRecord(ask, educator),
        has_new_story: true,
      }));
  }),
  post(at.pollAnswerPath(), { q_uid: 'text', answer_rank: 'number' }, ({ body, state }) => {
    state.answers.set(body.q_uid, body.answer_rank);
    return { success: true };
  }),
  post(at.storyLikePath(':story'), { is_liked: 'flag' }, (ask) => {
    const { uid } = storyIn(ask);
    if (ask.body.is_liked) ask.state.likedStories.add(uid);
    else ask.state.likedStories.delete(uid);
    return { success: true };
  }),

  get(at.storiesPath(':channel'), (ask) =>
    page(ask, storiesInChannel(ask), (story) => storyRecord(ask, story)),
  ),
  post(
    at.storiesPath(':channel'),
    { message: 'text', object_type: 'number', object_meta: 'text?', scheduled_at: 'number?' },
    publish,
  ),
  get(at.storyPath(':story'), (ask) => storyRecord(ask, storyIn(ask))),
  patch(at.storyPath(':story'), { message: 'text' }, (ask) => {
    const story = ownStoryIn(ask);
    const { published } = postsOf(ask.world);
    published[published.indexOf(story)] = { ...story, message: ask.body.message };
    return { uid: story.uid };
  }),
  remove(at.storyPath(':story'), (ask) => {
    postsOf(ask.world).deleted.add(ownStoryIn(ask).uid);
    return { success: true };
  }),
  post(at.pollPath(), { questions: 'list' }, ({ world, body }) => {
    if (body.questions.length === 0) throw new Refusal(400, 'A poll needs a question');
    const { polls } = postsOf(world);
    const uid = `POLOWN${polls.size + 1}`;
    polls.set(uid, body.questions.map(pollQuestion));
    return { uid };
  }),

  get(at.storyCommentsPath(':story'), (ask) =>
    page(ask, commentsOf(ask.world, storyIn(ask)), (comment) => commentRecord(ask, comment), 20),
  ),
  post(at.storyCommentsPath(':story'), { text: 'text' }, (ask) =>
    commentRecord(ask, addComment(ask, storyIn(ask).uid)),
  ),
  get(at.commentRepliesPath(':comment'), (ask) =>
    page(ask, repliesTo(ask.world, commentIn(ask)), (reply) => replyRecord(ask, reply), 20),
  ),
  post(at.commentRepliesPath(':comment'), { text: 'text' }, (ask) =>
    replyRecord(ask, addComment(ask, commentIn(ask).uid)),
  ),
  get(at.batchPath(':batch'), (ask) => {
    const batch = found(findBatch(ask.value('batch')), ask.value('batch'));
    return { ...batchRecord(ask, batch), channel: { uid: `CHN${batch.uid}` } };
  }),
];
