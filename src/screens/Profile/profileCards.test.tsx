import { expectThemeSwitch } from '@kovani/sample/expectThemeSwitch';
import { sample } from '@kovani/sample/kit/sampleModels';
import { it } from 'vitest';
import { SterlasBanner } from './educator/SterlasBanner';
import { ZelraCondensedCourseCard } from './ZelraCondensedCourseCard';

const course = sample.programme('CRS0000001');

it.each([
  <ZelraCondensedCourseCard key="ZelraCondensedCourseCard" renderBreadcrumbs course={course} />,
  <SterlasBanner key="SterlasBanner" isSubscribed course={course} />,
])('$key follows the theme', (card) => expectThemeSwitch(card));
