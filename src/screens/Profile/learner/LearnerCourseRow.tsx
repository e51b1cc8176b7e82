import type Course from '@kovani/app/models/course/Course';
import Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { ZelraCondensedCourseCard } from '../ZelraCondensedCourseCard';

interface Props {
  readonly navigation: Navigation;
  readonly course: Course | Programme;
}

export const LearnerCourseRow = ({ navigation, course }: Props) =>
  course instanceof Programme ? (
    <ZelraCondensedCourseCard
      course={course}
      renderBreadcrumbs
      onPress={() => navigationHelper.gotoZelraSalesCourseV1(navigation, course)}
    />
  ) : (
    <CourseCard course={course} onPress={() => navigationHelper.gotoCourse(navigation, course)} />
  );
