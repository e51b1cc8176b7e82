/*
 * Checks the status views through a rendered class: a test sets up the screen state, props or
 * token, moves the clock, and compares the page's text and the store. Most of the behaviour under
 * test depends on time, so the waits are chosen to fall clearly before or after a change. The
 * cases cover the status overlay, the waiting room, the error overlay, the entry splash and the
 * update screen.
 */
import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import { LiveTagAndPoorConnection } from '@kovani/class-player/layout/cornerViews';
import { setIsReplayDataProcessed } from '@kovani/class-player/store/slices/replay';
import { type ScreenState, updateScreen } from '@kovani/class-player/store/slices/screen';
import { setVideoMode } from '@kovani/class-player/store/slices/video';
import { tapButton } from '@kovani/sample/tap';
import { renderInClass } from '@kovani/sample/testClass';
import { advanceTime, enterRoom } from '@kovani/sample/testRoom';
import { act, fireEvent, screen } from '@testing-library/react';
import { Linking } from 'react-native';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { CanvasForceUpdateScreen } from './CanvasForceUpdateScreen';
import { ClassEntrySplash } from './ClassEntrySplash';
import { ClassErrorOverlay } from './ClassErrorOverlay';
import { ClassStatusOverlay } from './ClassStatusOverlay';

const overlay = <ClassStatusOverlay isChatVisible />;
const { CONNECTION_STATE, LOADING_SLIDES, NO_INTERNET, NOT_STARTED } = ERROR_STATUS;
/**
 * Joins the text of neighbouring elements without a space, which is why some expected strings
 * below run two texts together.
 */
const shown = () => document.body.textContent;

// With shouldAdvanceTime the fake clock also moves along with real time. A test may therefore be
// slightly later than the sum of its waits, so the checks leave some room.
beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));

it('hides the poor-connection notice while a more important status is shown', async () => {
  const { session } = await renderInClass(<LiveTagAndPoorConnection />, {
    screen: { isPoorConnection: true },
  });
  expect(shown()).toMatch(/poor connection/i);
  // The connection is still poor at this point, so the notice can have gone just because of the
  // new status.
  act(() => session.update({ errorStatus: NO_INTERNET }));
  expect(shown()).not.toMatch(/poor connection/i);
});

describe('the status overlay', () => {
  // Each row holds a screen state and the texts expected one after the other. Where the same text
  // appears twice, the status must still be there after the first wait and not escalate to
  // something else.
  it.each<[Partial<ScreenState>, ...string[]]>([
    [
      { errorStatus: CONNECTION_STATE, connectionState: 'DISCONNECTED', hasClassLoaded: false },
      'Connecting to class',
      'Still connecting',
      'seems slow',
    ],
    [
      { errorStatus: CONNECTION_STATE, connectionState: 'CONNECTING', isCanvasModeDisabled: true },
      'Reconnecting in 5s',
      'Still connecting',
      'seems slow',
    ],
    [{ errorStatus: LOADING_SLIDES }, 'Loading slides', 'Still loading slides', 'seems slow'],
    [{ errorStatus: NO_INTERNET, isCanvasModeDisabled: true }, 'No internet connection', 'You are offline'],
    [
      { errorStatus: CONNECTION_STATE, connectionState: 'WAITING_FOR_EDUCATOR', isCanvasModeDisabled: true },
      'is disconnected',
      'is disconnected',
    ],
    [{ errorStatus: ERROR_STATUS.CANCELLED }, 'was cancelled', 'was cancelled'],
  ])('escalates %j every 11 seconds', async (state, ...texts) => {
    // The text is checked before the wait, so the expected moments are 0, 11 and 22 seconds after
    // rendering.
    await renderInClass(overlay, { screen: state });
    for (const text of texts) {
      expect(shown()).toContain(text);
      await advanceTime(11_000);
    }
  });

  // The flag is both the replay prop and the expected result, since a recording raises the overlay
  // and a running class doesn't.
  it.each([
    ['behind the video of a running class', false],
    ['above the video of a recording, which waits for them', true],
  ])('says %s that slides are loading', async (_, replay) => {
    const { session } = await renderInClass(overlay, {
      props: { replay },
      screen: { errorStatus: LOADING_SLIDES },
    });
    act(() => void session.store.dispatch(setVideoMode(VideoModes.FULLSCREEN)));
    // Looks for the zIndex of 1 that a raised ContentOverlay sets. Full screen video is needed for
    // this, as the overlay isn't raised in each video mode.
    const levels = [...document.querySelectorAll('div')].map((view) => getComputedStyle(view).zIndex);
    expect(levels.includes('1')).toBe(replay);
  });

  it('advises to refresh only once nothing has arrived for a while', async () => {
    const { session } = await renderInClass(overlay, {
      props: { replay: true },
      screen: { errorStatus: CONNECTION_STATE, connectionState: 'CONNECTING' },
    });
    await advanceTime(11_000);
    // Data arriving after 11 seconds starts the wait again. Without that, the check at 22 seconds
    // would already find the advice to refresh, as in the table above, but here it comes at 33.
    act(() => void session.store.dispatch(setIsReplayDataProcessed(true)));
    await advanceTime(11_000);
    expect(shown()).toContain('Still connecting');
    await advanceTime(11_000);
    expect(shown()).toContain('then refresh');
  });

  // Each row names a text of the small notice and one of the full card. For the absent educator
  // the card is recognised by 'Please stay here', because its title and red text together read the
  // same as the notice.
  it.each([
    [NO_INTERNET, 'CONNECTING', 'No internet connection', 'You are offline'],
    [CONNECTION_STATE, 'CONNECTING', 'Reconnecting', 'seems slow'],
    [CONNECTION_STATE, 'WAITING_FOR_EDUCATOR', 'Your educator is disconnected', 'Please stay here'],
  ] as const)(
    'keeps the board visible for two minutes during %s, %s',
    async (errorStatus, connectionState, chip, card) => {
      const { session } = await renderInClass(overlay, {
        screen: { errorStatus, connectionState },
      });
      // The checks at 115 and 125 seconds enclose the two minutes without depending on the exact
      // tick. The board is hidden together with the card's appearance, since the card brings a
      // StatusFrame and the small notice doesn't.
      await advanceTime(115_000);
      expect(shown()).toContain(chip);
      expect(shown()).not.toContain(card);
      expect(session.state.screen.isBoardHidden).toBe(false);
      await advanceTime(10_000);
      expect(shown()).toContain(card);
      expect(session.state.screen.isBoardHidden).toBe(true);
    },
  );

  it('pauses a replay only once it has been offline for a while', async () => {
    const { session } = await renderInClass(overlay, {
      props: { replay: true },
      screen: { errorStatus: NO_INTERNET, isCanvasModeDisabled: true },
    });
    // Playing has to start first, or the later check for a paused video would pass without
    // anything having been paused.
    act(session.playVideo);
    await advanceTime(4000);
    expect(session.state.video.isVideoPlaying).toBe(true);
    // The video still plays after 4 seconds and is paused by 5.5, so the pause falls between the
    // two.
    await advanceTime(1500);
    expect(session.state.video.isVideoPlaying).toBe(false);
  });

  it('shows the retry dialog when the data fails to load', async () => {
    // The status is already cleared when rendering is done, because the overlay's effect calls
    // showRetry as soon as it mounts.
    const { session } = await renderInClass(overlay, { screen: { errorStatus: ERROR_STATUS.DATA_FAIL } });
    expect(session.state.screen).toMatchObject({ showRetry: true, errorStatus: null });
  });

  it('shows a countdown to the start, then says that the educator is late', async () => {
    // The start is 90 minutes and 900 ms away. The extra part lets the timer still read 90m 00s if
    // rendering is quick, and the pattern below also accepts 89m 50s to 59s if it is slow.
    const lessonData = { live_at: new Date(Date.now() + 5_400_900).toISOString() };
    const { session } = await renderInClass(overlay, {
      props: { lessonData },
      screen: { errorStatus: NOT_STARTED },
    });
    expect(screen.getByRole('timer').textContent).toMatch(/^(90m +00|89m +5\d)s$/);
    expect(shown()).not.toContain('running late');
    // Moves the class clock to about 900 ms before the start instead of waiting 90 minutes. The
    // next second then passes the start, and the countdown gives way to the late notice.
    session.classClock.setServerTime(Date.now() + 5_400_000);
    await advanceTime(1000);
    expect(shown()).toContain('running late');
  });

  it('shows the date of a class that is days away', async () => {
    // Months count from 0, so this is 28 December and the class is on 3 January, six days later
    // and in the next year. Both dates are built in local time, so the expected hour is the same
    // in any time zone.
    vi.setSystemTime(new Date(2026, 11, 28, 9));
    const props = { lessonData: { live_at: new Date(2027, 0, 3, 10).toISOString() } };
    await renderInClass(overlay, { props, screen: { errorStatus: NOT_STARTED } });
    expect(shown()).toContain('class starts on3 Jan, 10:00 AM');
  });
});

it('shows who joins the waiting room, one a second', async () => {
  const { getStore } = await enterRoom();
  act(() => void getStore().dispatch(updateScreen({ errorStatus: NOT_STARTED })));
  // The odd 400 ms keep the check away from a tick: three avatars at 2.4 seconds and six at 5.4
  // fit one at the start and one more each second.
  await advanceTime(2400);
  expect(screen.getAllByTestId('joined_avatar')).toHaveLength(3);
  expect(shown()).toContain('You have joined');
  await advanceTime(3000);
  expect(screen.getAllByTestId('joined_avatar')).toHaveLength(6);
  expect(shown()).toContain('Other learners are joining');
});

it('offers to log other devices out when the retry replaces that notice', async () => {
  const { session, onRetry } = await renderInClass(<ClassErrorOverlay />, {
    screen: { errorStatus: 'connectedInDifferentTab' },
  });
  // The retry takes the place of the notice about the other device, but its button must still name
  // that cause, so the reason has to outlast the status.
  act(() => session.showRetry());
  await tapButton('Log out other devices');
  expect(onRetry).toHaveBeenCalledOnce();
});

it('reports that the splash is gone only after its animation', async () => {
  const { session } = await renderInClass(<ClassEntrySplash />, {
    token: { special_events: { events: [{ heading: 'Teachers’ Day', sub_heading: 'Say thank you' }] } },
    screen: { isSplashScreenActive: true },
  });
  expect(shown()).toContain('Teachers’ DaySay thank you');
  // Closing merely starts the slide, so the exit must not be reported yet. It follows after 500
  // ms, the length of the slide, and then the splash renders nothing.
  act(session.closeSplashScreen);
  expect(session.state.classData.hasSplashScreenExited).toBe(false);
  await advanceTime(500);
  expect(session.state.classData.hasSplashScreenExited).toBe(true);
  expect(shown()).toBe('');
});

it('closes for a mandatory update only once the store page has opened, however often it is tapped', async () => {
  // The first attempt to open the store fails and later ones succeed, so one test covers both the
  // failure and the retry.
  const openURL = vi
    .spyOn(Linking, 'openURL')
    .mockRejectedValueOnce(new Error('No store'))
    .mockResolvedValue();
  const { goBack } = await renderInClass(<CanvasForceUpdateScreen />, {
    token: { canvas_version_data: { update_available: true, supported: false } },
    screen: { isForceUpdateScreenVisible: true },
  });
  // The token marks the installed version as unsupported, so there must be no way to put the
  // update off.
  expect(shown()).not.toContain('Not now');
  await tapButton('Update now');
  await advanceTime(100);
  // After the failed attempt the screen has to stay, or the learner would be sent back without
  // having reached the store.
  expect(goBack).not.toHaveBeenCalled();
  const button = screen.getByRole('button', { name: 'Update now' });
  // The second click comes before the first has finished and has to be ignored. That makes two
  // openings in all, one failed and one successful, and a single step back.
  fireEvent.click(button);
  fireEvent.click(button);
  await advanceTime(100);
  expect(openURL).toHaveBeenCalledTimes(2);
  expect(openURL).toHaveBeenLastCalledWith(expect.stringContaining('/store/apps/details?id='));
  expect(goBack).toHaveBeenCalledOnce();
});
