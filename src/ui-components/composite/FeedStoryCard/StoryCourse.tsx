/*
 * Chooses one of three cards for a course in the feed. A Zelra course with a programme gets the
 * programme card, a story that carries a `distKey` gets the card with the player, and the rest get
 * `GoalCourseCard`. On that last card a tap either passes the first lesson's keys to `playCourse`
 * or opens the course, depending on what `playableVideo` finds.
 */
import type Course from '@kovani/app/models/Course';
import type FeedStory from '@kovani/app/models/FeedStory';
import { VIDEO_TYPE_PLAYER } from '@kovani/app/models/Lesson';
import { readRecords, readText } from '@kovani/platform/read';
import { type EventProps, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { CourseCard } from '../CourseCard/CourseCard';
import { videoAddress } from '../CourseCard/lessonVideo';
import { GoalCourseCard } from '../GoalCourseCard';
import { ZelraProgrammeCardV2 } from '../ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import type { StoryActions } from './storyActions';

interface Props {
  readonly story: FeedStory;
  readonly course: Course;
  readonly actions: StoryActions;
  readonly events: EventProps;
  readonly showSaveButton: boolean;
}

/** A free course plays inside the feed if its first lesson can; then a tap beside the player opens it. */
export function StoryCourse({ story, course, actions, events, showSaveButton }: Props) {
  const open = () => actions.gotoCourse(course, story);
  // Checked before `distKey`, so such a course never shows the player here. One marked for Zelra
  // but lacking a programme falls through to the other cards.
  if (course.forZelra && course.programme) {
    return <ZelraProgrammeCardV2 isFeedCard course={course.programme} onPress={open} {...events} />;
  }
  if (story.distKey) {
    return (
      <CourseCard
        showThumbnail
        hideSmallThumbnail
        course={course}
        distKey={story.distKey}
        distUid={story.distUid}
        play={story.play}
        gotoCourse={open}
        showSaveButton={showSaveButton}
        onSavePress={actions.onSavePress}
      />
    );
  }
  const video = playableVideo(course);
  return (
    <GoalCourseCard
      isFeedCourseCard
      course={course}
      showEducatorName={story.author.uid !== course.user.uid}
      style={CARD}
      onPress={video ? () => actions.playCourse(course, story, video.distKey, video.distUid) : open}
      onBookmarkPress={actions.onSavePress}
      {...events}
    />
  );
}

/** The course's first lesson, if the feed knows where its video lies. */
function playableVideo(course: Course) {
  const [first] = readRecords(course.posts);
  // Also covers a course without posts: `first` is then undefined and the tap opens the course.
  if (first?.video_type !== VIDEO_TYPE_PLAYER) return undefined;
  const video = { distKey: readText(first.distribution_key), distUid: readText(first.uid) };
  // The address serves only as a test; the caller gets the two keys, which `playCourse` expects.
  return videoAddress({ course, ...video }) ? video : undefined;
}

const CARD = { width: T.FEED_ITEM_WIDTH };
