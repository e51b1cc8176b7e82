/*
 * Forms the contract between the search results and the code that reacts to taps on them. The
 * callbacks return nothing, so a result row learns no outcome from calling one. Courses, lessons,
 * programmes, topics and educators to follow are passed as whole models, while profiles are opened
 * by username.
 */
import type Course from '@kovani/app/models/course/Course';
import type Lesson from '@kovani/app/models/course/Lesson';
import type Programme from '@kovani/app/models/course/Programme';
import type TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import type User from '@kovani/app/models/User';
import type { SeeAllType } from '@kovani/app/store/slices/search';

/** Callbacks for search results. `index` is the position among results of the same type. */
export interface ResultActions {
  readonly handleCourseClick: (course: Course) => void;
  readonly handleLessonClick: (lesson: Lesson) => void;
  readonly gotoZelraCoursePage: (programme: Programme, index?: number) => void;
  /** Opens the educator's subscription profile. */
  readonly onPressZelraEducator: (username: string) => void;
  /**
   * The position is required here, whereas `gotoZelraCoursePage` can be called without one.
   */
  readonly handleTopicPress: (topic: TopologyNodeDetails, index: number) => void;
  readonly openProfile: (username: string) => void;
  readonly handleEducatorFollowPress: (educator: User) => void;
  readonly seeAll: (type: SeeAllType) => void;
  readonly onClickSuggestedQuery: (query: string) => void;
}
