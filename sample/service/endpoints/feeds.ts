/*
 * Serves the social side of the app: goal and home feeds, channels, posts with polls, and comments
 * with replies. A goal, story or comment named in the path is resolved by goalIn, storyIn or
 * commentIn, which refuse an unknown uid, and then turned into records. New posts, polls and
 * comments go into the collections that postsOf gives for the world, while likes, poll answers and
 * read channels go into the learner's state. A poll has to exist before the story that shows it,
 * since publish looks it up by uid.
 */
import * as api from '@kovani/app/services/endpoints/feeds';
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
import { type ApiRequest, type Endpoint, found, get, page, patch, post, Refusal, remove } from './endpoint';
import { goalIn } from './goals';

/**
 * The data is a function, so an item's record is built only when goalFeed maps the item for the
 * response.
 */
interface FeedItem {
  readonly type: string;
  readonly data: () => unknown;
}

/** The free feed of a goal: stories, and between them the goal's topics, educators and the plan's poster. */
function goalFeed(request: ApiRequest) {
  const goal = goalIn(request);
  const items: FeedItem[] = allStories(request.world)
    .filter((story) => story.goal === goal)
    .map((story) => ({
      type: 'story',
      data: () => storyRecord(request, story),
    }));
  const topics = goal.children.flatMap(({ children }) => children);
  // Each position counts the items inserted before it, so the order of the splices matters. With
  // enough stories, the topics stand at index 2, the educators at 5 and the poster at 8; with too
  // few, splice appends the item at the end.
  items.splice(2, 0, { type: 'topology', data: () => topics.map((topic) => nodeRecord(request, topic)) });
  const teachers = goal.subjects.flatMap(educatorsOf);
  items.splice(5, 0, {
    type: 'recommended_educators',
    // An educator of two of the goal's subjects is listed once.
    data: () => [...new Set(teachers)].map((educator) => personRecord(request, educator)),
  });
  if (goal.offer.is_zelra_available) items.splice(8, 0, { type: 'zelra_masthead', data: () => null });
  return page(request, items, ({ type, data }) => ({ type, data: data() }), 7);
}

function storyIn(request: ApiRequest<unknown>, uid = request.value('story')): Story {
  // The uid of a course update wraps that of the course: "UPDCRS7-2" gives "CRS7" here. If that
  // course exists, only its updates are searched; otherwise the world's stories and those the
  // learner has scheduled.
  const course = findCourse(uid.replace(/^UPD|-\d+$/g, ''));
  const stories = course
    ? updatesOf(course)
    : [...allStories(request.world), ...scheduledBy(request.world, request.state.learner)];
  return found(
    stories.find((story) => story.uid === uid),
    uid,
  );
}

function ownStoryIn(request: ApiRequest<unknown>): Story {
  const story = storyIn(request);
  // The uids are compared, not the objects, because a profile change replaces state.learner while
  // older posts keep the former object as author.
  if (story.author.uid !== request.state.learner.uid) throw new Refusal(403, 'This post is not yours');
  return story;
}

function commentIn(request: ApiRequest<unknown>): Comment {
  const uid = request.value('comment');
  // Removing the last part leaves the story: "STROWN1N2" belongs to "STROWN1". A reply
  // "STROWN1N2N1" would leave a comment's uid, so a reply can't be looked up here.
  const comments = commentsOf(request.world, storyIn(request, uid.replace(/[CN]\d+$/, '')));
  return found(
    comments.find((comment) => comment.uid === uid),
    uid,
  );
}

/**
 * The uid is the story's or, for a reply, the comment's, and both kinds share one map. Numbers
 * come from the length of the list, so removing an entry would hand out a uid twice. New comments
 * go in front.
 */
function addComment(request: ApiRequest<{ readonly text: string }>, uid: string) {
  const { world, state, body } = request;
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
function storiesInChannel(request: ApiRequest): readonly Story[] {
  const channel = request.value('channel');
  // The state filter is for the learner's own channel: anything but "scheduled" gives an empty
  // list.
  if (request.query('filter_type') === 'state') {
    if (channel !== request.state.learner.uid) throw new Refusal(403, 'This channel is not yours');
    return request.query('filter_value') === 'scheduled'
      ? scheduledBy(request.world, request.state.learner)
      : [];
  }
  if ([...educators, ...learners].some(({ uid }) => uid === channel)) {
    return allStories(request.world).filter(({ author }) => author.uid === channel);
  }
  const batch = findBatch(channel.replace('CHN', ''));
  // The course at index 0 gives its first update, the one at index 1 its second, and so on; a
  // course with too few gives none. The fewest hours ago come first.
  if (batch)
    return batch.courses
      .flatMap((course, index) => updatesOf(course).slice(index, index + 1))
      .toSorted((one, other) => one.hours_ago - other.hours_ago);
  const course = found(findCourse(channel.replace('CHN', 'CRS')), channel);
  // Opening a course's channel marks it as read, which the updates-seen endpoint reports. Persons
  // and batches have returned by now and stay unmarked.
  request.state.readNotifications.add(channel);
  const type = request.query('filter_type') === 'object_type' ? request.query('filter_value') : '';
  return updatesOf(course).filter(({ object_type }) => !type || String(object_type) === type);
}

interface NewStory {
  readonly message: string;
  readonly object_type: number;
  readonly object_meta?: string | null;
  readonly scheduled_at?: number | null;
}

function publish({ state, world, value, body }: ApiRequest<NewStory>) {
  const { learner } = state;
  const { message, object_type, object_meta, scheduled_at } = body;
  if (value('channel') !== learner.uid) throw new Refusal(403, 'This channel is not yours');
  if (scheduled_at && scheduled_at <= world.clock.now()) {
    throw new Refusal(400, 'This time has passed. Choose a later one.');
  }
  const { published, polls } = postsOf(world);
  // Edits replace a story in place and deletion only marks it, so this list doesn't shrink and the
  // numbers stay unique.
  const uid = `STROWN${published.length + 1}`;
  // The story goes to the learner's first goal; without one it is refused.
  const goal = found(findGoal(learner.goal_uids[0] ?? ''), 'goal');
  const counts = { reactions_count: 0, comments_count: 0, share_count: 0 };
  const times = { hours_ago: 0, written_at: world.clock.now(), scheduled_at: scheduled_at ?? undefined };
  const story = { uid, goal, author: learner, message, ...times, ...counts };
  // Type 13 is a story with a poll, whose uid is in object_meta, and it may go without a message.
  // Every other number is stored as 0 and needs a text.
  if (object_type === 13) {
    published.unshift({ ...story, object_type, object: found(polls.get(object_meta ?? ''), 'poll') });
  } else {
    if (!message.trim()) throw new Refusal(400, 'A story needs a text or an attachment');
    published.unshift({ ...story, object_type: 0 });
  }
  return { uid };
}

/**
 * Throws for fewer than two or more than four answers, or for an empty text. The poll endpoint
 * maps all questions before it stores the poll, so one bad question leaves nothing behind.
 */
function pollQuestion(value: unknown) {
  const { question, answers } = readRecord(value);
  const texts = readRecords(answers).map(({ answer }) => readText(answer));
  if (!readText(question) || texts.length < 2 || texts.length > 4 || texts.includes('')) {
    throw new Refusal(400, 'A question needs a text and two to four answers');
  }
  return { question: readText(question), answers: texts };
}

const replyRecord = (viewer: ApiRequest<unknown>, { uid, author, text, time }: Comment) => ({
  uid,
  text,
  author: personRecord(viewer, author),
  created_at: iso(time),
});

const commentRecord = (viewer: ApiRequest<unknown>, comment: Comment) => ({
  ...replyRecord(viewer, comment),
  replies_count: repliesTo(viewer.world, comment).length,
});

export const feedEndpoints: readonly Endpoint[] = [
  get(api.goalFeedPath(':goal'), goalFeed),
  get(api.homeFeedPath(), (request) => {
    // The feed goes goal by goal; stories of different goals aren't mixed by time.
    const all = [...request.state.followedGoals].flatMap(storiesOf);
    return page(request, all, (story) => ({ type: 'story', data: storyRecord(request, story) }));
  }),
  get(api.updatesSeenPath(':channel'), ({ state, value }) => ({
    is_unread: !state.readNotifications.has(value('channel')),
  })),
  get(api.followedChannelsPath(':goal'), (request) => {
    const { subjects } = goalIn(request);
    return educators
      .filter(({ username }) => request.state.followedEducators.has(username))
      .filter((educator) => educator.subjects.some((name) => subjects.includes(name)))
      .map((educator) => ({
        uid: `CHN${educator.uid.slice(3)}`,
        user: personRecord(request, educator),
        has_new_story: true,
      }));
  }),
  post(api.pollAnswerPath(), { q_uid: 'text', answer_rank: 'number' }, ({ body, state }) => {
    state.answers.set(body.q_uid, body.answer_rank);
    return { success: true };
  }),
  post(api.storyLikePath(':story'), { is_liked: 'flag' }, (request) => {
    // Looked up first, so that an unknown uid is refused instead of stored.
    const { uid } = storyIn(request);
    if (request.body.is_liked) request.state.likedStories.add(uid);
    else request.state.likedStories.delete(uid);
    return { success: true };
  }),

  get(api.storiesPath(':channel'), (request) =>
    page(request, storiesInChannel(request), (story) => storyRecord(request, story)),
  ),
  post(
    api.storiesPath(':channel'),
    { message: 'text', object_type: 'number', object_meta: 'text?', scheduled_at: 'number?' },
    publish,
  ),
  get(api.storyPath(':story'), (request) => storyRecord(request, storyIn(request))),
  patch(api.storyPath(':story'), { message: 'text' }, (request) => {
    const story = ownStoryIn(request);
    const { published } = postsOf(request.world);
    // The search is for the same object, so storyIn has to hand out the stored story, not a copy.
    published[published.indexOf(story)] = { ...story, message: request.body.message };
    return { uid: story.uid };
  }),
  remove(api.storyPath(':story'), (request) => {
    postsOf(request.world).deleted.add(ownStoryIn(request).uid);
    return { success: true };
  }),
  post(api.pollPath(), { questions: 'list' }, ({ world, body }) => {
    if (body.questions.length === 0) throw new Refusal(400, 'A poll needs a question');
    const { polls } = postsOf(world);
    const uid = `POLOWN${polls.size + 1}`;
    polls.set(uid, body.questions.map(pollQuestion));
    return { uid };
  }),

  get(api.storyCommentsPath(':story'), (request) =>
    page(
      request,
      commentsOf(request.world, storyIn(request)),
      (comment) => commentRecord(request, comment),
      20,
    ),
  ),
  post(api.storyCommentsPath(':story'), { text: 'text' }, (request) =>
    commentRecord(request, addComment(request, storyIn(request).uid)),
  ),
  get(api.commentRepliesPath(':comment'), (request) =>
    page(request, repliesTo(request.world, commentIn(request)), (reply) => replyRecord(request, reply), 20),
  ),
  post(api.commentRepliesPath(':comment'), { text: 'text' }, (request) =>
    replyRecord(request, addComment(request, commentIn(request).uid)),
  ),
  get(api.batchPath(':batch'), (request) => {
    const batch = found(findBatch(request.value('batch')), request.value('batch'));
    // This is the uid that storiesInChannel takes apart again to find the batch.
    return { ...batchRecord(request, batch), channel: { uid: `CHN${batch.uid}` } };
  }),
];
