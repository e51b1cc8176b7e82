/*
 * Defines the callbacks through which a story card and its parts reach the rest of the app. The
 * components call them with models or ids and ignore the results, so navigation, store updates and
 * sign-in checks can differ from screen to screen.
 */
import type Course from '@kovani/app/models/course/Course';
import type CourseList from '@kovani/app/models/course/CourseList';
import type Lesson from '@kovani/app/models/course/Lesson';
import type Programme from '@kovani/app/models/course/Programme';
import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import type FeedStory from '@kovani/app/models/feed/FeedStory';
import type User from '@kovani/app/models/User';

/**
 * The objects a save button can hand over. Programmes aren't among them, though they can be shared
 * and opened.
 */
export type SavedObject = Course | Lesson | CourseList | ProgrammeItem;

export interface StoryActions {
  readonly gotoProfile: (author: User) => void;
  readonly goToReportScreen: (story: FeedStory) => void;
  readonly editStory: (story: FeedStory) => void;
  readonly deleteStory: (storyUid: string) => void;

  /**
   * `wasLiked` is the state before the tap, `reactionsCount` the count after it: unliking a story
   * with 5 reactions passes true and 4.
   */
  readonly toggleThumbUp: (storyUid: string, wasLiked: boolean, reactionsCount: number) => void;
  /** Opens the comments; `focusInput` focuses the comment field. */
  readonly onPress: (story: FeedStory, focusInput: boolean) => void;
  readonly onSharePress: (
    shareType: 'course' | 'lesson',
    object: Course | Programme | Lesson,
    story: FeedStory,
  ) => void;
  /**
   * `objectType` is the story's own type code; it travels separately from the object.
   */
  readonly onSavePress: (object: SavedObject, objectType: number) => void;
  /**
   * Takes the answer's `rank` value, not its position in the list.
   */
  readonly onPollAnswer: (questionUid: string, answerRank: number) => void;

  readonly gotoCourse: (course: Course | Programme, story: FeedStory) => void;
  /** Plays a lesson of the course inside the feed. */
  readonly playCourse: (course: Course, story: FeedStory, distributionKey: string, lessonUid: string) => void;
  readonly gotoLesson: (lesson: Lesson) => void;
  /** Plays the lesson inside the feed. */
  readonly playLesson: (lesson: Lesson, story: FeedStory, distributionKey: string, lessonUid: string) => void;
  readonly gotoList: (list: CourseList) => void;
  readonly gotoQuiz: (quiz: ProgrammeItem) => void;
  readonly gotoPlayerActivity: (url: string) => void;
  readonly openDocument: (url: string, name: string) => void;
  readonly gotoUrl: (url: string) => void;
}
