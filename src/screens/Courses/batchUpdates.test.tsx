import { COURSE_UPDATES_FILE_DOWNLOAD } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { batches } from '@kovani/sample/service/world/batches';
import { tapButton, tapText } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { courseRoutes } from './routes';

it('reports which batch a document was opened from', async () => {
  const [batch] = batches;
  const { open, service } = await openTestApp(courseRoutes);
  service.faults.add({ path: 'batches', response: 400, message: 'Join the batch first', times: 1 });
  await open('BatchesUpdatesScreen', { uid: batch?.uid });
  await screen.findByText('Join the batch first');
  await tapButton('Try Again');
  await tapText(/class notes$/);
  expect(hostCalls.map(({ name }) => name)).toContain('Activity.openPDFViewActivityWithoutEvent');
  expect(hostCalls.map(({ args }) => args)).toContainEqual([
    COURSE_UPDATES_FILE_DOWNLOAD,
    expect.objectContaining({ course_uid: batch?.uid, course_title: batch?.name }),
  ]);
});
