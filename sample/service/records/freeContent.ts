/*
 * Builds the records of free courses, lessons, lists of courses, stories and saved items. The
 * larger records are made of the smaller ones: a list previews its courses, and a story or a
 * library entry wraps the record of whatever it refers to. Subscription courses come in from the
 * courses module and are reshaped to sit beside free ones. What is personal, such as bookmarks,
 * progress and likes, is read from the viewer's state on each call, so a record is a snapshot and
 * must be built again after a change.
 */
import { DAY, iso } from '../world/clock';
import { type Course, findCourse } from '../world/courses';
import {
  type CourseCollection,
  type FreeCourse,
  type FreeLesson,
  findCollection,
  findFreeCourse,
  findFreeLesson,
} from '../world/freeContent';
import { postsOf } from '../world/posts';
import { choices } from '../world/random';
import type { Story } from '../world/stories';
import { watchedFreeLessons, watchedLessonsOf } from '../world/watching';
import { courseRecord } from './courses';
import { nodeRecord } from './goals';
import { personRecord } from './people';
import { classRecord, testRecord } from './schedule';
import { links, picture, type Viewer } from './viewer';

/**
 * These also serve as weights: they add up to 15, the divisor in `rating_counts`.
 */
const STARS = [1, 2, 3, 4, 5];

/** Whether the learner saved the item, and how many learners did. */
function savedMarks({ state }: Viewer, uid: string) {
  // The learner's own save is added to the drawn number, so the count goes up by one on saving and
  // down by one on removal.
  const isSaved = state.bookmarks.has(uid);
  return {
    bookmarked: isSaved,
    is_saved: isSaved,
    saved_count: choices(`saves of ${uid}`).integer(0, 9000) + Number(isSaved),
  };
}

/** A subscription course in a list with free ones. Its full record is in `programme`. */
function planCourseRecord(viewer: Viewer, course: Course) {
  // The card is built once, then a choice of its fields is copied to the top level under the names
  // that `freeCourseRecord` uses. The goal is flattened into `goal_uid` and `goal_name` for the
  // same reason.
  const programme = courseRecord(viewer, course);
  const { uid, name, slug, for_zelra, thumbnail, author, relative_link, permalink } = programme;
  const { is_enrolled, item_count, language, language_display, goal } = programme;
  return {
    ...{ uid, name, slug, for_zelra, thumbnail, author, relative_link, permalink },
    ...{ is_enrolled, item_count, language, language_display },
    goal_uid: goal.uid,
    goal_name: goal.name,
    ...savedMarks(viewer, uid),
    programme,
  };
}

/** A free course as cards and feeds show it. */
export function freeCourseRecord(viewer: Viewer, course: FreeCourse) {
  const { clock } = viewer.world;
  const watched = watchedLessonsOf(viewer.state, course);
  // The number of watched lessons serves as the index of the next one, which takes the lessons to
  // be watched in order. After 3 of 8 lessons the next is `lessons[3]`, the fourth. When all are
  // watched the index runs past the end and the first lesson is offered again.
  const next = course.lessons[watched.length] ?? course.lessons[0];
  // Ratings are split in proportion to the stars: 150 ratings give 10, 20, 30, 40 and 50. Each
  // share is rounded on its own, so the shares need not add up to the total exactly. Progress is
  // null until a lesson is watched; 3 of 8 lessons make 37.5, shown as 38 percent.
  return {
    uid: course.uid,
    slug: course.slug,
    name: course.name,
    description: `${course.lessons.length} lessons on ${course.topic.name} by ${course.author.first_name}.`,
    goal_uid: course.goal.uid,
    goal_name: course.goal.name,
    author: personRecord(viewer, course.author),
    thumbnail: picture(viewer, 'covers', course.uid),
    language: course.language.code,
    language_display: course.language.name,
    for_zelra: false,
    is_enrolled: false,
    ...savedMarks(viewer, course.uid),
    item_count: course.lessons.length,
    total_time: course.lessons.reduce((sum, lesson) => sum + lesson.seconds, 0),
    view_count: course.view_count,
    avg_rating: course.avg_rating,
    total_ratings: course.total_ratings,
    total_reviews: Math.floor(course.total_ratings / 6),
    rating_counts: Object.fromEntries(
      STARS.map((star) => [star, Math.round((course.total_ratings * star) / 15)]),
    ),
    last_item_added_at: iso(clock.began - course.days_since_update * DAY),
    concept_topology: { uid: course.topic.uid, name: course.topic.name },
    topologies: [nodeWithParent(viewer, course)],
    progress: watched[0]
      ? {
          lessons_watched: watched.length,
          percentage: Math.round((100 * watched.length) / course.lessons.length),
          next_lesson_relative_link: links(viewer, 'lesson', course.slug, next?.uid ?? '').relative_link,
          created_at: iso(clock.at({ day: -watched[0].daysAgo, hour: 0 })),
        }
      : null,
    ...links(viewer, 'course', course.slug, course.uid),
  };
}

/**
 * The way up stops at the goal, whose `parent` is set to null outright. The goals module has
 * `withParents` for the whole path to the root.
 */
const nodeWithParent = (viewer: Viewer, { topic, goal }: FreeCourse) => ({
  ...nodeRecord(viewer, topic),
  parent: { ...nodeRecord(viewer, goal), parent: null },
});

export function freeLessonRecord(viewer: Viewer, lesson: FreeLesson) {
  // The course may not be found. The author and the collection fields are then undefined, while
  // the lesson's own fields are still filled.
  const course = findFreeCourse(lesson.course_uid);
  const chosen = choices(lesson.uid);
  // Lessons are compared as objects, not by uid, so the caller has to pass the very object that
  // the world holds. A copy would look unwatched.
  const watched = watchedFreeLessons(viewer.state).find((viewing) => viewing.lesson === lesson);
  // `updated_at` is a number of seconds, hence the division by 1000, whereas the other records
  // here send times through `iso`. The negative day counts back from the clock's today.
  return {
    uid: lesson.uid,
    title: lesson.title,
    slug: lesson.slug,
    rank: lesson.rank,
    distribution_key: `${lesson.uid}-video`,
    author: course && personRecord(viewer, course.author),
    collection: course && { uid: course.uid, name: course.name, slug: course.slug },
    collection_name: course?.name,
    language: course?.language.name,
    bookmarked: viewer.state.bookmarks.has(lesson.uid),
    watch_info: watched
      ? { updated_at: viewer.world.clock.at({ day: -watched.daysAgo, hour: 0 }) / 1000 }
      : null,
    video: {
      type: 1,
      duration: lesson.seconds,
      play_count: chosen.integer(50, 400_000),
      thumbnail: picture(viewer, 'covers', lesson.uid),
    },
    ...links(viewer, 'lesson', lesson.slug, lesson.uid),
  };
}

/** A learner's own list has no cover but that of its first course. */
function coverOf(viewer: Viewer, { uid, courses }: CourseCollection) {
  // A list known to the world has a cover under its own uid. Any other list borrows that of its
  // first course, and an empty one gets null.
  const covered = findCollection(uid)?.uid ?? courses[0]?.uid;
  return covered ? picture(viewer, 'covers', covered) : null;
}

export function collectionRecord(viewer: Viewer, list: CourseCollection) {
  // At most four courses are previewed, each as a full course record, while `courses_count` tells
  // the real length. The override of `saved_count` has to stay below the spread of `savedMarks`,
  // or the drawn number would replace the zero. For lists by others the condition is false, and
  // spreading false adds nothing.
  return {
    uid: list.uid,
    name: list.name,
    slug: list.slug,
    description: `Free courses for ${list.goal.name}, in the order in which to watch them.`,
    author: personRecord(viewer, list.author),
    goal: { uid: list.goal.uid, name: list.goal.name },
    courses_count: list.courses.length,
    thumbnail_url: coverOf(viewer, list),
    peek_courses: list.courses.slice(0, 4).map((course) => ({ course: freeCourseRecord(viewer, course) })),
    progress: { total_completed_courses: 0 },
    ...savedMarks(viewer, list.uid),
    // Nobody else knows the learner's own lists.
    ...(list.author.uid === viewer.state.learner.uid && { saved_count: 0 }),
    language: 1,
    language_display: 'English',
    ...links(viewer, 'list', list.slug, list.uid),
  };
}

function storyObject(viewer: Viewer, story: Story): unknown {
  // The number in `object_type` decides the type of `story.object`, so each case can hand it
  // straight to the matching builder. A type without a case yields null, and the story is still
  // sent.
  switch (story.object_type) {
    case 4:
      // Type 4 covers both kinds of course. The presence of `programme_type` tells a subscription
      // course from a free one.
      return 'programme_type' in story.object
        ? planCourseRecord(viewer, story.object)
        : freeCourseRecord(viewer, story.object);
    case 5:
      return freeLessonRecord(viewer, story.object);
    // A class record names its link and picture differently, so both are repeated here as `url`
    // and `thumbnail`.
    case 6: {
      const record = classRecord(viewer, story.object);
      return { ...record, url: record.live_class_url, thumbnail: record.cover_photo };
    }
    case 7:
      return testRecord(viewer, story.object);
    case 8:
      return collectionRecord(viewer, story.object);
    // The questions have no uid of their own, so one is made from the story's uid and the
    // position: the second question of story S7 is S7Q2. Reordering the questions would change
    // these. Answer ranks start at 1 as well.
    case 13:
      return {
        questions: story.object.map(({ question, answers }, questionIndex) => ({
          uid: `${story.uid}Q${questionIndex + 1}`,
          question,
          answers: answers.map((answer, index) => ({ rank: index + 1, answer })),
        })),
      };
    case 17:
      return { name: story.object.name, url: `${viewer.urls.imageServer}/slides/${story.uid}.pdf` };
    default:
      return null;
  }
}

export function storyRecord(viewer: Viewer, story: Story) {
  // Likes are kept with each learner, not with the story, so every learner's state is searched.
  // The same list then answers `is_liked`, by looking for the viewer's own state object in it.
  const likes = [...viewer.world.states.values()].filter(({ likedStories }) => likedStories.has(story.uid));
  const author = personRecord(viewer, story.author);
  // A story with a `written_at` time keeps it; for the others the time is counted back in hours
  // from when the clock began. Likes and comments made in this world are added to the story's
  // starting numbers.
  return {
    uid: story.uid,
    message: story.message,
    object_type: story.object_type,
    object: storyObject(viewer, story),
    object_meta: {},
    author,
    user: author,
    created_at: iso(story.written_at ?? viewer.world.clock.began - story.hours_ago * 3_600_000),
    scheduled_at: story.scheduled_at,
    reactions_count: story.reactions_count + likes.length,
    comments_count: story.comments_count + (postsOf(viewer.world).comments.get(story.uid)?.length ?? 0),
    share_count: story.share_count,
    is_liked: likes.includes(viewer.state),
  };
}

/** An entry of the learner's library; nothing if the item no longer exists. */
export function savedRecord(viewer: Viewer, uid: string, time: number) {
  // Closes over `uid` and `time`, so each lookup below supplies only the type number and the
  // record. The numbers agree with those in `storyObject`: 4 for a course, 5 for a lesson, 8 for a
  // list.
  const entry = (target_type: number, object: object) => ({
    target: uid,
    target_type,
    bookmarked_at: iso(time),
    object,
  });
  // A bookmark stores only a uid, without its kind, so the kinds are tried in turn and the first
  // match wins.
  const course = findFreeCourse(uid);
  if (course) return entry(4, freeCourseRecord(viewer, course));
  const lesson = findFreeLesson(uid);
  if (lesson) return entry(5, freeLessonRecord(viewer, lesson));
  const programme = findCourse(uid);
  if (programme) return entry(4, planCourseRecord(viewer, programme));
  // Lists that learners made are looked up in the viewer's own state only. If this fails too, the
  // result is undefined and the caller has to leave the entry out.
  const list = findCollection(uid) ?? viewer.state.lists.get(uid);
  return list && entry(8, collectionRecord(viewer, list));
}
