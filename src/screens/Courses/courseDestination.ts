import type Programme from '@kovani/app/models/course/Programme';
import type { ActivityModule } from '@kovani/platform/host';

type Course = Pick<
  Programme,
  'goalUid' | 'isSpecialCourse' | 'isTestSeries' | 'isEnrolled' | 'isOfBatchGroup'
>;

/** Replaces the course's slug in the URL of the host app's test series page. */
const TEST_SERIES_SLUG = 'test-series';

/** The page that a course opens. Some kinds have theirs in the host app; an older host may lack it. */
export function courseDestination(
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
