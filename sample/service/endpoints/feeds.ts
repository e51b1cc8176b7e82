import * as at from '@kovani/app/services/endpoints/feeds';
import { storyRecord } from '../records/freeContent';
import { nodeRecord } from '../records/goals';
import { personRecord } from '../records/people';
import { iso } from '../world/clock';
import { findCourse } from '../world/courses';
import { findGoal } from '../world/goals';
import { learners } from '../world/learners';
import { educators, educatorsOf } from '../world/people';
import { allStories, type Comment, commentsOf, postsOf, updatesOf } from '../world/posts';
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

function storyIn(ask: Ask<unknown>): Story {
  const uid = ask.value('story');
  const course = findCourse(uid.replace(/^UPD|-\d+$/g, ''));
  const stories = course ? updatesOf(course) : allStories(ask.world);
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

/** A person's channel has their uid; a course's begins with "CHN". */
function storiesInChannel(ask: Ask): readonly Story[] {
  const channel = ask.value('channel');
  if ([...educators, ...learners].some(({ uid }) => uid === channel)) {
    return allStories(ask.world).filter(({ author }) => author.uid === channel);
  }
  const course = found(findCourse(channel.replace('CHN', 'CRS')), channel);
  ask.state.readNotifications.add(channel);
  const type = ask.query('filter_type') === 'object_type' ? ask.query('filter_value') : '';
  return updatesOf(course).filter(({ object_type }) => !type || String(object_type) === type);
}

function publish({ state: { learner }, world, value }: Ask<unknown>, message: string) {
  if (value('channel') !== learner.uid) throw new Refusal(403, 'This channel is not yours');
  const { published } = postsOf(world);
  const uid = `STROWN${published.length + 1}`;
  const goal = found(findGoal(learner.goal_uids[0] ?? ''), 'goal');
  const counts = { hours_ago: 0, reactions_count: 0, comments_count: 0, share_count: 0 };
  published.unshift({ uid, goal, author: learner, message, object_type: 0, ...counts });
  return { uid };
}

const commentRecord = (viewer: Ask<unknown>, { uid, author, text, time }: Comment) => ({
  uid,
  text,
  author: personRecord(viewer, author),
  created_at: iso(time),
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
    (ask) => {
      const { message, object_meta } = ask.body;
      if (!message.trim() && !object_meta) throw new Refusal(400, 'A story needs a text or an attachment');
      return publish(ask, message);
    },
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
  post(at.pollPath(), { questions: 'list' }, ({ state, body }) => {
    if (body.questions.length === 0) throw new Refusal(400, 'A poll needs a question');
    const uid = `POLOWN${state.answers.size + 1}`;
    state.answers.set(uid, body);
    return { uid };
  }),

  get(at.storyCommentsPath(':story'), (ask) =>
    page(ask, commentsOf(ask.world, storyIn(ask)), (comment) => commentRecord(ask, comment), 20),
  ),
  post(at.storyCommentsPath(':story'), { text: 'text' }, (ask) => {
    const { world, state, body } = ask;
    if (state.learner.is_anonymous) throw new Refusal(403, 'Log in to comment');
    if (!body.text.trim()) throw new Refusal(400, 'A comment needs a text');
    const { uid } = storyIn(ask);
    const { comments } = postsOf(world);
    const earlier = comments.get(uid) ?? [];
    const comment = {
      uid: `${uid}N${earlier.length + 1}`,
      author: state.learner,
      text: body.text,
      time: world.clock.now(),
    };
    comments.set(uid, [comment, ...earlier]);
    return commentRecord(ask, comment);
  }),
];
