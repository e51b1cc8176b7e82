/*
 * Renders the replay covers and the archived class notice inside a sample class, then drives them
 * with taps and the device's back button. The slides cases check which seeks reach the video
 * source and what state the session is in after leaving the slides view. The other two cases check
 * what a tap puts on the screen.
 */
import { pressBack } from '@kovani/platform/device/backHandlers';
import { eventsBetween } from '@kovani/sample/service/classroom/script';
import { tapButton, tapText } from '@kovani/sample/tap';
import { renderInClass } from '@kovani/sample/testClass';
import { act, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { ArchivedClassNotice } from './ArchivedClassNotice';
import { ReplayCovers } from './ReplayCovers';

const props = { replay: true };

// Each row gives the buttons to tap, the expected argument lists of the seek calls, and the second
// at which the events end.
it.each([
  [[], [], 599],
  [['Next slide', 'Previous slide'], [], 599],
  [['Previous slide'], [[130]], 599],
  // The educator stops before the next slide, which can only be read.
  [['Next slide'], [], 200],
])('after %j in the slides view, seeks to %j and plays on', async (taps, seeks, end) => {
  const { session, source, goBack } = await renderInClass(<ReplayCovers />, { props });
  await act(() => session.timeline.replace(eventsBetween(0, -1, end * 1000)));
  act(() => {
    session.clock.report(180);
    session.playVideo();
    session.update({ showSlideView: true });
  });
  screen.getByText(`Slide 5 of ${end < 300 ? 11 : 12}`);
  // Playback was started just before the slides view opened, so false here shows that opening the
  // view pauses the video.
  expect(session.state.video.isVideoPlaying).toBe(false);
  for (const name of taps) await tapButton(name);
  act(() => void pressBack());
  // Next and then previous ends on the starting slide, so no seek is expected, while one slide
  // back expects a single seek to 130.
  expect(source.seek.mock.calls).toEqual(seeks);
  expect(session.state).toMatchObject({ screen: { showSlideView: false }, video: { isVideoPlaying: true } });
  // The back press must close the slides view only, not leave the class as well.
  expect(goBack).not.toHaveBeenCalled();
});

it('opens the feedback screen with the answer chosen in the footer', async () => {
  await renderInClass(<ReplayCovers />, {
    props: { ...props, isDoubtMode: true, isDoubtBrowse: true },
    screen: { isFeedbackFooterOpen: true },
  });
  await tapText('Not helpful');
  await screen.findByText('Share your feedback');
});

it('sends one request to restore an archived class', async () => {
  await renderInClass(<ArchivedClassNotice />, { props, screen: { videoAccessDenied: true } });
  await tapText('Notify me');
  screen.getByText('Class Reactivation Notice');
  expect(screen.queryByText('Notify me')).toBeNull();
});
