import type Course from '@kovani/app/models/Course';
import type Lesson from '@kovani/app/models/Lesson';
import type Programme from '@kovani/app/models/Programme';
import type TopologyNodeDetails from '@kovani/app/models/TopologyNodeDetails';
import type User from '@kovani/app/models/User';
import type { SeeAllType } from '@kovani/app/store/slices/search';

/** Callbacks for search results. `index` is the position among results of the same type. */
export interface ResultActions {
  readonly openCourse: (course: Course) => void;
  readonly saveCourse: (course: Course, storyType: number) => void;
  readonly openLesson: (lesson: Lesson) => void;
  readonly openProgramme: (programme: Programme, index?: number) => void;
  /** Opens the educator's subscription profile. */
  readonly openZelraEducator: (username: string) => void;
  readonly openTopic: (topic: TopologyNodeDetails, index: number) => void;
  readonly openProfile: (username: string) => void;
  readonly follow: (educator: User) => void;
  readonly seeAll: (type: SeeAllType) => void;
  readonly search: (query: string) => void;
}
