/*
 * Opens the host's pages for tests and test series, whose choices lead back into the app. Each
 * choice made by linkTo closes the page and sends the app a URL to go to. Titles come from the
 * schedule or the course, with the uid shown when nothing is found.
 */
import { type ActivityModule, sendHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { findCourse } from '../service/world/courses';
import { findScheduleItem, scheduleOf } from '../service/world/schedule';
import { leavePage, openPage } from './phoneState';

const linkTo = (title: string, path: string) => ({
  title,
  onPress() {
    // Leaving first uncovers the app before it receives the new URL.
    leavePage();
    sendHostEvent('onUrlChange', { url: settings.webSite + path });
  },
});

const open = (title: string, testUid: string, ...choices: ReturnType<typeof linkTo>[]) =>
  openPage({ title, details: [findScheduleItem(testUid)?.title ?? testUid], choices });

/**
 * Lists the scheduled tests of the series as links. An unknown uid gives a page without choices,
 * which can only be left.
 */
export function openTestSeries(uid: string): void {
  const series = findCourse(uid);
  openPage({
    title: 'Test series',
    details: [series?.name ?? uid],
    choices:
      series && scheduleOf(series).map((test) => linkTo(test.title, `/test/${series.slug}/${test.uid}`)),
  });
}

/** The host's pages around a test, with their links back into the app. */
export const testPages = {
  openTestDetailsScreen: (uid) =>
    open(
      'Test',
      uid,
      linkTo('Start the test', `/test/${uid}?meta=1`),
      linkTo('See the evaluation', `/subjective-test/${uid}/result`),
    ),
  gotoTestResultScreen: (uid) =>
    open('Test result', uid, linkTo('See marks and solutions', `/test-results/${uid}`)),
} satisfies ActivityModule;
