/*
 * Shows a story's course in one of two cards. A story that carries a `distKey` gets the card that
 * takes the playback details; any other gets the goal course card, where a tap starts the first
 * lesson if its video can be located and opens the course otherwise.
 */
import type Course from '@kovani/app/models/course/Course';
import { VIDEO_TYPE_PLAYER } from '@kovani/app/models/course/Lesson';
import type FeedStory from '@kovani/app/models/feed/FeedStory';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { lessonVideoUrl } from '@kovani/app/ui-components/composite/CourseCard/lessonVideo';
import { GoalCourseCard } from '@kovani/app/ui-components/composite/cards/GoalCourseCard';
import { type EventProps, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readRecords, readText } from '@kovani/platform/read';
import type { StoryActions } from './storyActionTypes';

interface Props {
  readonly story: FeedStory;
  readonly course: Course;
  readonly actions: StoryActions;
  readonly events: EventProps;
  readonly showSaveButton: boolean;
}

/**
 * A free course plays inline if its first lesson is playable; a tap outside the player then opens the course.
 */
export function StoryCourse({ story, course, actions, events, showSaveButton }: Props) {
  // Shared by both cards, so the story goes along with the course whichever one is tapped.
  const open = () => actions.gotoCourse(course, story);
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
        {...events}
      />
    );
  }
  // Worked out only when the story has no `distKey`. The result decides what a tap does and
  // supplies the two ids that `playCourse` needs.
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

/** The course's first lesson, if the feed data locates its video. */
function playableVideo(course: Course) {
  // An empty list leaves `first` undefined, and the optional chaining below turns that into "no
  // video". Later lessons aren't tried, even if the first is of another type.
  const [first] = readRecords(course.posts);
  if (first?.video_type !== VIDEO_TYPE_PLAYER) return undefined;
  const video = { distKey: readText(first.distribution_key), distUid: readText(first.uid) };
  // The URL is built only as a test and then dropped; the caller receives the ids it was built
  // from.
  return lessonVideoUrl({ course, ...video }) ? video : undefined;
}

const CARD = { width: T.FEED_ITEM_WIDTH };
