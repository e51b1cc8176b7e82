/*
 * Plays recordings and checks that video, board and position stay together through seeks, failures
 * and downloads. Faults added to the sample service make chosen requests fail, either before the
 * class is opened or in the middle of it. The requests it has recorded show which files were
 * needed. The board is read as a whole and compared between two visits to the same moment.
 */
import { expect, it } from 'vitest';
import { LOW_LATENCY_RECORDING } from '../../sample/service/records/schedule';
import { HOST_PATHS } from '../../sample/service/world/hostPaths';
import { openReplay } from '../openReplay';

it('plays a recorded class in sync with the board, and shows the same board after any seek', async () => {
  const { learner, service, seePlaying, seek, tapControl, board, position } = await openReplay();
  // Measures how far the last loaded range reaches beyond the current position: loaded up to 450
  // at position 405 gives 45. Without a video it gives 0. It needs a loaded range, as end() throws
  // when there is none.
  const secondsLoaded = () =>
    learner.page.evaluate(() => {
      const { buffered, currentTime = 0 } = document.querySelector('video') ?? {};
      return (buffered?.end(buffered.length - 1) ?? 0) - currentTime;
    });
  await seePlaying();
  const files = service.requests.flatMap(({ url }) => /replay-token|\w+\.json$/.exec(url) ?? []);
  // The token and meta.json must come first, in this order. The other two may arrive either way
  // round, so they are sorted before comparing.
  expect([...files.slice(0, 2), ...files.slice(2).sort()]).toEqual([
    'replay-token',
    'meta.json',
    'data.json',
    'first.json',
  ]);

  await seek(350);
  const drawn = (await board()).length;
  await expect.poll(async () => (await board()).length, { timeout: 20_000 }).toBeGreaterThan(drawn);
  // Pausing holds the board still. While playing, two readings at 405 seconds could differ by the
  // strokes drawn in between.
  await tapControl('Pause');
  await seek(405);
  const whole = await board();
  await seek(20);
  // Shows that the board did change in between, so that the equal result after the next seek isn't
  // just a board that never moved.
  expect(await board()).not.toEqual(whole);
  await seek(405);
  await expect.poll(board).toEqual(whole);
  expect(await position()).toBeLessThan(408);
  // What lies further ahead would be lost at the next seek.
  expect(await secondsLoaded()).toBeLessThan(100);

  await tapControl('Leave class');
  await learner.see('Schedule');
});

it('offers a working retry when the token fails, and resumes at the same position when the video fails', async () => {
  // The fault applies once, so the first token request fails and the retry gets through.
  const { learner, service, seePlaying, seek, position, hideControls } = await openReplay({
    beforeOpening: ({ faults }) => faults.add({ path: 'replay-token', times: 1, response: 500 }),
  });
  await learner.tap('Try again');
  await seePlaying();
  // Only the phone knows the position, as when it moved just before the failure.
  const hideProgress = () => service.faults.add({ path: HOST_PATHS.watched, response: 'lost' });
  hideProgress();
  await seek(200);

  service.faults.add({ path: '.m3u8', response: 404 });
  await hideControls();
  await learner.tap('Video Settings Button');
  await learner.tap('240p');
  await learner.see('Problem connecting');
  // Clearing removes all faults, including the one that hides the progress, so that one is added
  // again before the retry.
  service.faults.clear();
  hideProgress();
  await learner.tap('Try again');
  await seePlaying();
  // The position was 200 before the failure. Anything above 195 means that the retry did not begin
  // at the start.
  expect(await position()).toBeGreaterThan(195);
  expect(await learner.page.locator('video').getAttribute('src')).toContain('.mp4');
});

it.each([
  ['a low-latency recording', { uid: LOW_LATENCY_RECORDING }, true],
  ['a download', { downloaded: true }, false],
])('plays %s and seeks in it', async (_, options, needsEventFiles) => {
  const { learner, service, seePlaying, seek } = await openReplay(options);
  await seePlaying();
  await seek(400);
  await seePlaying();
  // The recording asks the service for its data file, while the download must play and seek
  // without that request.
  expect(service.requests.some(({ url }) => url.endsWith('/data.json'))).toBe(needsEventFiles);
  await learner.back();
  await learner.see('Schedule');
});

it('shows that a class is archived when its video is refused', async () => {
  const { learner } = await openReplay({
    beforeOpening: ({ faults }) => faults.add({ path: '.m3u8', response: 403 }),
  });
  // A refusal (403) leads to this message, unlike the 404 above, which led to 'Problem connecting'
  // and a retry.
  await learner.see('Archived class');
  await learner.back();
  await learner.see('Schedule');
});
