import type Programme from '@kovani/app/models/course/Programme';
import type { ActivityModule } from '@kovani/platform/host';

type Course = Pick<
  Programme,
  'goalUid' | 'isSpecialCourse' | 'isTestSeries' | 'isEnrolled' | 'isOfBatchGroup'
>;

/** In the URL of the host app's page of a test series, this stands in place of the course's slug. */
const TEST_SERIES_SLUG = 'test-series';

/** Where a course opens. Some kinds have their page in the host app; an older host may lack it. */
export function pageOf(
  { goalUid, isSpecialCourse, isTestSeries, isEnrolled, isOfBatchGroup }: Course,
  host: ActivityModule,
  slug = '',
): 'specialClass' | 'testSeries' | 'batchGroup' | 'course' {
  if (isSpecialCourse) {
    const hasHostPage = !isTestSeries && goalUid && host.gotoSpecialClassDetailScreen;
    return hasHostPage ? 'specialClass' : 'course';
  }
  if (isOfBatchGroup && host.gotoBatchesDetailsScreen) return 'batchGroup';
  // A host without such a page passes its URL on to this app.
  const isPassedOn = slug === TEST_SERIES_SLUG;
  return isTestSeries && isEnrolled && host.gotoScreen && !isPassedOn ? 'testSeries' : 'course';
}
