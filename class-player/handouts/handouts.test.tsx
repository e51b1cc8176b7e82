/*
 * Checks the handouts in two layers. The first tests send raw fields through `getHandouts` and
 * compare the texts and buttons that come out. The tests under `in a class` run `startHandouts` in
 * a sample class with fake timers: `open` prepares the class, `goTo` moves the learner and
 * `sendNow` delivers a live event. The outcome is then read from the page, the store or the
 * requests. Many waits are chosen around the sheet's delay of one second.
 */
import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { getHandouts } from '@kovani/class-player/store/models/handout';
import { setIsAnyInputFocused } from '@kovani/class-player/store/slices/app';
import {
  addPresentedAtToHandout,
  HandoutBannerTypes,
  setHandoutAnnouncementVisbile,
} from '@kovani/class-player/store/slices/handouts';
import { setIsVideoViewHidden, setVideoMode } from '@kovani/class-player/store/slices/video';
import type { UnknownRecord } from '@kovani/platform/read';
import { SLIDES } from '@kovani/sample/service/classroom/lesson/outline';
import { eventsBetween } from '@kovani/sample/service/classroom/script';
import { LOW_LATENCY_RECORDING } from '@kovani/sample/service/records/schedule';
import { pressBack, tapButton } from '@kovani/sample/tap';
import { renderInClass, startSampleClass } from '@kovani/sample/testClass';
import { advanceTime } from '@kovani/sample/testRoom';
import { act, screen } from '@testing-library/react';
import { Linking } from 'react-native';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { HandoutAnnouncementChip } from './HandoutAnnouncementChip';
import { HandoutBottomSheet } from './HandoutBottomSheet';
import { HandoutsTab } from './HandoutsTab';
import { performHandoutAction } from './handoutActions';
import { getHandoutButtons, HandoutVariant } from './handoutButtons';
import { getCardTexts, getEngagementTexts } from './handoutTexts';
import { startHandouts } from './startHandouts';

const [VANTOR, BATCH, COMPETE, STATIC] = [1, 2, 3, 4];
/**
 * Local time, as the texts are local too, so the expectations don't depend on the machine's time
 * zone. A day below 1 counts back from 31 December, which is day 0: day -21 is 10 December 2023.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2024, 0, day, hour, minute).getTime();
const NOW = at(10, 22);

/**
 * Goes through `getHandouts`, so the tests cover the reading of the raw fields too.
 */
function handoutOf(object_type: number, object_details: object, user_activity_count = {}) {
  const [handout] = getHandouts(
    [{ uid: 'H', object_type, object_details, user_activity_count }],
    NOW,
  ).handouts;
  if (!handout) throw new Error('The handout was dropped');
  return handout;
}

it('drops hidden and unknown items, and names unreadable ones without losing the rest', () => {
  // B has an unknown kind and C is hidden: both vanish without a report. D has null details and is
  // reported by its uid. E's null visibility doesn't hide it.
  const item = (uid: string, fields = {}) => ({ uid, object_type: BATCH, object_details: {}, ...fields });
  const { handouts, unreadable } = getHandouts(
    [
      item('A'),
      item('B', { object_type: 7 }),
      item('C', { is_visibile_to_learner: false }),
      item('D', { object_details: null }),
      item('E', { is_visibile_to_learner: null }),
    ],
    NOW,
  );
  expect(handouts.map(({ uid }) => uid)).toEqual(['A', 'E']);
  expect(unreadable).toEqual(['D']);
});

// `NOW` is 10 January, 22:00. The batch of 11 January, 9:00 is 11 hours away but starts tomorrow,
// because calendar days count and not spans of 24 hours. The last row has no expiry time, so the
// space after the expiry text stays.
it.each([
  [BATCH, { starts_at: at(11, 9) }, 'Starts tomorrow • 11 Jan 2024'],
  [BATCH, { starts_at: at(10, 23) }, 'Starts today •\u00A010 Jan 2024'],
  [BATCH, { starts_at: at(13, 7) }, 'Starts in 3 days • 13 Jan 2024'],
  [BATCH, { starts_at: at(10, 8) }, 'Started today · 10 Jan 2024'],
  [BATCH, { starts_at: at(-21, 8) }, 'Started on 10 Dec 2023'],
  [VANTOR, { starts_at: at(5, 17, 7) }, '5 Jan 2024 • 5:07 PM'],
  [VANTOR, { starts_at: at(5, 0, 5), ttl: 0 }, 'Expired on 5 Jan 2024 • 0:05 AM'],
  [STATIC, { is_expired: true, bottom_sheet_details: { expiry_config: { text: 'Ended' } } }, 'Ended '],
])('gives kind %i with %j the subtitle "%s"', (type, details, subtitle) => {
  expect(getCardTexts(handoutOf(type, details), '', NOW).subtitle).toBe(subtitle);
});

it.each([
  [VANTOR, { quiz_details: { duration: 1, section: 1, questions: 10 } }, ['1 min', '1 round • 10 questions']],
  [
    BATCH,
    { languages: [{ label: 'Hindi' }, { label: 'Tamil' }], quizzes_count: 1 },
    ['Hindi & Tamil', '1 Tests'],
  ],
  [BATCH, { authors: [...'ABECD'].map((uid) => ({ uid, first_name: uid })) }, ['E, A, B and 2 more']],
])('lists the details of kind %i with %j', (type, details, lines) => {
  expect(getCardTexts(handoutOf(type, details), 'E', NOW).detailsList.filter(Boolean)).toEqual(lines);
});

it.each([
  [1, ['Only {Count} so far', '{COUNT} so far'], ['Only ', ' so far']],
  [2, ['{count} learner', 'Join {count} learners'], ['Join ', ' learners']],
  [2, ['Many learners'], undefined],
])('formats a count of %i in %j', (interested_count, stats_text, texts) => {
  // The primary CTA isn't marked visible, so the texts must come from the secondary one.
  // `enroll_count` is 9 to show that a static handout counts interest: with 9, the first row would
  // get the plural text.
  const cta_info = { primary: { type: 1 }, secondary: { type: 2, is_visible: true, stats_text } };
  expect(getEngagementTexts(handoutOf(STATIC, { cta_info }, { interested_count, enroll_count: 9 }))).toEqual(
    texts,
  );
});

// A subscriber's batch goes by enrolment, so `is_interested` leaves its button at `Enrol`. The
// first static row has a text but no visible CTA, hence no button. In the last row the CTA's type
// isn't the one for interest, so an interested learner still gets `Go`.
it.each([
  [BATCH, {}, 'showInterest Remind me later'],
  [BATCH, { has_subscription_for_batch: true, is_interested: true }, 'enrol Enrol'],
  [BATCH, { is_expired: true }, undefined],
  [COMPETE, { is_interested: true }, 'showInterest Interested'],
  [STATIC, { cta_info: { primary: { active_text: 'Go' } } }, undefined],
  [
    STATIC,
    { is_interested: true, cta_info: { primary: { active_text: 'Go', type: 3, is_visible: true } } },
    'showInterest Go',
  ],
])('gives kind %i with %j the button "%s"', (type, details, expected) => {
  const { primary } = getHandoutButtons(handoutOf(type, details), HandoutVariant.BOTTOMSHEET);
  expect(primary && `${primary.action} ${primary.text}`).toBe(expected);
});

describe('in a class', () => {
  const shown = () => document.body.textContent;
  // The fake clock also moves with real time, without which the polling of `findByText` could
  // stall.
  beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));

  // Passes `startHandouts` as the feature to run, then swaps in scripted events. The tests rely on
  // the handout's slide being up at 301 s and gone at 340 s.
  async function open(view: React.ReactNode, replay = true, service = startSampleClass()) {
    const opened = await renderInClass(view, { props: { replay }, features: [startHandouts], service });
    const { session } = opened;
    await act(() => session.timeline.replace(eventsBetween(0, -1, 599_000)));
    await advanceTime(100);
    return {
      ...opened,
      goTo: (seconds: number) =>
        act(() => {
          session.clock.report(seconds);
          session.player.seek(seconds * 1000);
        }),
      count: (path: string) => service.requests.filter(({ url }) => url.endsWith(path)).length,
    };
  }

  function sendNow({ classClock, player }: ClassSession, data: UnknownRecord) {
    const time = classClock.now();
    act(() =>
      player.receive({ plugin: PLUGINS.DrawingBoardControls, data, time, ct: time, recordingTime: 0 }),
    );
  }

  it('opens the sheet a second after its slide, retries a failed enrolment, and closes with the slide', async () => {
    const { goTo, service, count } = await open(<HandoutBottomSheet />);
    // The sheet is due 1000 ms after its slide: nothing at 500 ms, open at 1500 ms. The fault
    // below applies to one request, so the second tap goes through.
    goTo(301);
    await advanceTime(500);
    expect(shown()).toBe('');
    await advanceTime(1000);
    service.faults.add({ path: 'positive-action', times: 1, response: 'text' });
    await tapButton('Enrol');
    await screen.findByText(/Something went wrong/);
    await tapButton('Enrol');
    await screen.findByText('Enrolled');
    expect(shown()).toContain('214 showed interest');
    expect(count('/bulk_stats/')).toBe(0);
    goTo(340);
    await advanceTime(500);
    expect(shown()).not.toContain('Enrolled');
  });

  it('opens the sheet after an introduction is closed, if its slide is still shown', async () => {
    const { goTo, session } = await open(<HandoutBottomSheet />);
    const read = (isIntroductionOpen: boolean) => act(() => session.update({ isIntroductionOpen }));
    read(true);
    goTo(301);
    await advanceTime(1500);
    expect(shown()).toBe('');
    // Leaving the slide must cancel the waiting sheet, so closing the introduction now opens
    // nothing. The second round stays on the slide, and there the sheet opens once the
    // introduction closes.
    goTo(340);
    read(false);
    expect(shown()).toBe('');
    read(true);
    goTo(301);
    await advanceTime(1500);
    read(false);
    await screen.findByText('Enrol');
  });

  it('lists a handout whose slide was shown while the sidebar was closed', async () => {
    const { goTo, session } = await open(<HandoutsTab />);
    act(() => session.setIsChatVisible(false));
    goTo(301);
    await advanceTime(1500);
    expect(session.state.app.activeBottomSheet).toBeNull();
    expect(shown()).toContain('Revise with me');
  });

  it('shows a handout although the list failed to load at first', async () => {
    const service = startSampleClass();
    // The first request fails, and the slide's arrival asks again. The sheet's delay starts anew
    // once the list is there, so the 1500 ms must cover both.
    service.faults.add({ path: 'api/v1/handouts', times: 1, response: 500 });
    const { goTo } = await open(<HandoutBottomSheet />, true, service);
    goTo(301);
    await advanceTime(1500);
    await screen.findByText('Enrol');
  });

  it('opens the tab for presented handouts, but not while the learner types', async () => {
    const uid = LOW_LATENCY_RECORDING;
    const { store } = await renderInClass(null, {
      props: { replay: true, lessonId: uid, lessonData: { uid } },
      features: [({ store: own }) => void own.dispatch(setIsAnyInputFocused(true)), startHandouts],
    });
    await advanceTime(2000);
    // The list is in, so it is the typing that holds the tab back.
    expect(store.getState().handouts.areHandoutsFetched).toBe(true);
    expect(store.getState().sidebar.sidebarActiveView).toBe('CHAT');
    store.dispatch(setIsAnyInputFocused(false));
    await advanceTime(1000);
    expect(store.getState().sidebar.sidebarActiveView).toBe('HANDOUTS');
  });

  it('says that the list failed to load, and offers a retry', async () => {
    const service = startSampleClass();
    // Without `times` the requests fail until `clear`, so the retry that the slide itself sets off
    // fails as well.
    service.faults.add({ path: 'api/v1/handouts', response: 500 });
    const { goTo } = await open(<HandoutsTab />, true, service);
    goTo(301);
    await screen.findByText('The handouts couldn’t be loaded');
    service.faults.clear();
    await tapButton('Try again');
    await screen.findByText(/Revise with me/);
  });

  it('closes only the sheet with the back key', async () => {
    const { goTo, session, goBack } = await open(<HandoutBottomSheet />);
    goTo(301);
    await advanceTime(1500);
    await screen.findByText('Enrol');
    pressBack();
    expect(goBack).not.toHaveBeenCalled();
    expect(session.state.app.activeBottomSheet).toBeNull();
  });

  // The banner hides a floating video, and its end brings the video back. One hidden beforehand
  // isn't touched, so it stays hidden.
  it.each([false, true])('restores a floating video after a banner (hidden: %s)', async (wasHidden) => {
    const { store, session } = await open(null);
    store.dispatch(setVideoMode('CIRCLE'));
    store.dispatch(setIsVideoViewHidden(wasHidden));
    store.dispatch(setHandoutAnnouncementVisbile(HandoutBannerTypes.POST_HANDOUT_BANNER, 10));
    expect(session.state.video.isVideoViewHidden).toBe(true);
    store.dispatch(setHandoutAnnouncementVisbile(HandoutBannerTypes.NO_HANDOUT_BANNER));
    expect(session.state.video.isVideoViewHidden).toBe(wasHidden);
  });

  it('shows a live class’s handout also to a learner who has gone back, and counts who is interested until it closes', async () => {
    const { goTo, count, session } = await open(<HandoutBottomSheet />, false);
    goTo(20);
    // The slide is sent at the class's present time before the learner goes back to 90 s, so the
    // sheet opens for somebody behind the live position.
    sendNow(session, { e: EVENTS.SLIDE_CHANGE, s: SLIDES.findIndex(({ name }) => name === 'handout') });
    goTo(90);
    await advanceTime(32_000);
    await tapButton('Close');
    // If the counting went on after the sheet closed, this minute would raise the total.
    await advanceTime(60_000);
    expect(count('/bulk_stats/')).toBe(2);
  });

  it('shows an announcement’s countdown by the playback position, and hides it when it ends', async () => {
    const { goTo, session } = await open(<HandoutAnnouncementChip />);
    goTo(297);
    expect(shown()).toBe('Announcement in 3s');
    // The countdown runs down by itself, but the chip stays until the position reaches the
    // announcement's end at 300 s. Reporting 300 isn't a seek, so the banner's check every 250 ms
    // is what hides it.
    await advanceTime(4000);
    expect(shown()).toBe('Announcement in 0s');
    session.clock.report(300);
    await advanceTime(500);
    expect(shown()).toBe('');
  });

  it('keeps a live class’s countdown at 0 until the educator ends it, also through an outage', async () => {
    const { session } = await open(<HandoutAnnouncementChip />, false);
    const announce = (bs: number, du: number) => sendNow(session, { e: EVENTS.HANDOUT_ANNOUNCEMENT, bs, du });
    // Holds the player for 8 s and lets it follow for 1 s, so 9 s pass in a call. Of 10 s the
    // first call leaves 1; the second would reach -8 and shows 0.
    const loseConnection = async (meanwhile?: () => void) => {
      session.player.hold();
      await advanceTime(8000);
      meanwhile?.();
      act(() => session.player.follow());
      await advanceTime(1000);
      return shown();
    };
    announce(2, 10);
    expect(await loseConnection()).toBe('Class resumes in 1s');
    expect(await loseConnection()).toBe('Class resumes in 0s');
    // The end arrives while the player is held, and must take effect once it follows again.
    expect(await loseConnection(() => announce(0, 0))).toBe('');
    announce(2, 3);
    await advanceTime(8000);
    expect(shown()).toBe('Class resumes in 0s');
    announce(0, 0);
    expect(shown()).toBe('');
  });

  it('lists only handouts that were shown, with both buttons of a static one', async () => {
    const openURL = vi.spyOn(Linking, 'openURL').mockResolvedValue();
    const { store, session, count } = await open(<HandoutsTab />);
    expect(shown()).toContain('No handouts yet');
    act(() => void store.dispatch(addPresentedAtToHandout('HDT0000003')));
    await tapButton('Know more');
    await tapButton('Call me back');
    await screen.findByText('We will call you');
    expect(openURL).toHaveBeenCalledWith('https://kovani.example/scholarship');
    expect(shown()).not.toContain('BATCH');

    // Tries the action on unlisted handouts too. The first count takes in such requests for any
    // handout and the second those for one. Both are 2, so the tap above and this loop sent them
    // for the same handout.
    for (const handout of session.state.handouts.handoutsList) {
      await act(() => store.dispatch(performHandoutAction(handout, HandoutVariant.HANDOUTS_TAB)));
    }
    expect([count('-positive-action'), count('HDT0000003/record-primary-positive-action')]).toEqual([2, 2]);
  });
});
