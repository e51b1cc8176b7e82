import type Course from '@kovani/app/models/Course';
import type CourseList from '@kovani/app/models/CourseList';
import type FeedStory from '@kovani/app/models/FeedStory';
import type Lesson from '@kovani/app/models/Lesson';
import type ProgrammeItem from '@kovani/app/models/ProgrammeItem';
import type User from '@kovani/app/models/User';

/** What a story shows and a learner can keep. */
export type SavedObject = Course | Lesson | CourseList | ProgrammeItem;

/** What learners can do with a story. */
export interface StoryActions {
  readonly gotoProfile: (author: User) => void;
  readonly goToReportScreen: (story: FeedStory) => void;
  readonly deleteStory: (storyUid: string) => void;

  readonly toggleThumbUp: (storyUid: string, wasLiked: boolean, reactionsCount: number) => void;
  /** Opens the comments, with `focusInput` to write one. */
  readonly onPress: (story: FeedStory, focusInput: boolean) => void;
  readonly onSharePress: (shareType: 'course' | 'lesson', object: Course | Lesson, story: FeedStory) => void;
  readonly onSavePress: (object: SavedObject, objectType: number) => void;
  readonly onPollAnswer: (questionUid: string, answerRank: number) => void;

  readonly gotoCourse: (course: Course, story: FeedStory) => void;
  /** Plays a lesson of the course inside the feed. */
  readonly playCourse: (course: Course, story: FeedStory, distributionKey: string, lessonUid: string) => void;
  readonly gotoLesson: (lesson: Lesson) => void;
  readonly gotoList: (list: CourseList) => void;
  readonly gotoQuiz: (quiz: ProgrammeItem) => void;
  readonly gotoPlayerActivity: (address: string) => void;
  readonly gotoUrl: (address: string) => void;
}
