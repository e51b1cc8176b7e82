/*
 * Exercises the analytics sender, the property builders and the interaction timer against three
 * mocked transports. Before each test the mocks are emptied and installed as the host's Activity
 * functions and the global webAnalytics object, so the tests compare what would leave the app.
 * They cover which transport an event takes, how its properties are merged, renamed or dropped,
 * and which waits are measured.
 */
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { installHost } from '@kovani/platform/host';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { analyticsSender } from './analyticsSender';
import { educatorProfileAnalytics } from './catalogues/educatorProfileAnalytics';
import { CLICK_EVENT_NAMES } from './clickNames';
import { eventProperties, filledFields } from './eventProperties';
import { interactionTimer } from './interactionTimer';
import { SCREEN_LOAD_NAMES } from './loadNames';

const sendEsAnalytics = vi.fn();
const sendSegmentAnalytics = vi.fn();
const track = vi.fn();

beforeEach(() => {
  for (const transport of [sendEsAnalytics, sendSegmentAnalytics, track]) transport.mockReset();
  installHost({ Activity: { sendEsAnalytics, sendSegmentAnalytics } });
  globalThis.webAnalytics = { track };
});

afterEach(() => {
  // Runs after a failed test too, so neither the web global nor a fake clock leaks into the next
  // one.
  globalThis.webAnalytics = undefined;
  vi.useRealTimers();
});

/**
 * Frozen because the rows share it: a sender can't change it for the next row.
 */
const event = Object.freeze({ name: 'Plan Viewed', token: 'T', Plan: 6 });

// The last row sets both flags and shows that the web wins over the product analytics. There the
// token is dropped and Platform is added.
it.each([
  ["the host's analytics", false, false, sendEsAnalytics, [event]],
  ['the product analytics', false, true, sendSegmentAnalytics, ['Plan Viewed', { token: 'T', Plan: 6 }]],
  ["a web page's script", true, true, track, ['Plan Viewed', { Plan: 6, Platform: 'Mobile web' }]],
])(
  'sends an event to %s, and doesn’t throw if that fails',
  (_road, isWeb, isProductEvent, transport, sent) => {
    vi.spyOn(deviceUtils, 'isWeb').mockReturnValue(isWeb);
    // A mock records its call before it throws, so the arguments can still be compared below.
    transport.mockImplementation(() => {
      throw new Error('The bridge is down');
    });
    expect(() => analyticsSender.sendKv(event, isProductEvent)).not.toThrow();
    expect(transport.mock.calls).toEqual([sent]);
    // One call in total means that a failed transport isn't replaced by another.
    expect(
      sendEsAnalytics.mock.calls.length + sendSegmentAnalytics.mock.calls.length + track.mock.calls.length,
    ).toBe(1);
  },
);

it('lets the source screen override the properties', () => {
  analyticsSender.sendRegisterNowEvent({ last_primary_source: 'Home', Plan: 6 }, undefined, 'Banner');
  // A missing key and an undefined one are equal to this matcher. It proves that "Home" is gone,
  // not that the key is.
  expect(sendEsAnalytics).toHaveBeenCalledWith({
    name: 'Zelra: Register Now',
    Plan: 6,
    last_primary_source: undefined,
    last_primary_source_section: 'Banner',
  });
});

it('adds the screen and its source to an event', () => {
  // The source is remembered by the sender, so this has to come before the open event. The close
  // event uses its own argument, and an empty one isn't replaced by LIST1.
  analyticsSender.updateSourceMeta('LIST1');
  analyticsSender.sendScreenOpen({ state: { routeName: 'Course' } }, { lastScreen: 'List' });
  analyticsSender.sendScreenClose('Course', '');
  expect(sendEsAnalytics.mock.calls.flat()).toEqual([
    { name: 'Screen Open', screen_name: 'Course', source: 'LIST1', lastScreen: 'List' },
    { name: 'Screen Close', screen_name: 'Course', source: '' },
  ]);
});

it('sends contest events to marketing only on request', () => {
  const contest = { contestId: 'V1', credits: 0, classPreferenceDesc: 'Class 12' };
  analyticsSender.sendContestSuccessfulEnrollEvent(contest, false);
  expect(sendSegmentAnalytics).not.toHaveBeenCalled();
  // Leaving out the second argument counts as a request; false is what holds the event back. The
  // credits of 0 must arrive as 0 and not be treated as missing.
  analyticsSender.sendContestSuccessfulEnrollEvent(contest);
  expect(sendSegmentAnalytics).toHaveBeenCalledWith('Contest - Successful Enroll', {
    contest_id: 'V1',
    credits: 0,
    class: 'Class 12',
    marketing_services: ['AppsFlyer', 'Firebase', 'Facebook'],
  });
});

it('builds properties from the fields of a record', () => {
  const keys = { uid: 'Id', name: 'Name', rank: 'Rank', isLive: 'Live' };
  // Holds a null, a zero and a field without a key, while the key isLive has no field here.
  const record = { uid: 'C1', name: null, rank: 0, other: 'x' };
  expect(eventProperties(record, keys)).toEqual({ Id: 'C1', Name: null, Rank: 0 });
  // The third argument stands in for null and for the missing field, but 0 stays.
  expect(eventProperties(record, keys, '')).toEqual({ Id: 'C1', Name: '', Rank: 0, Live: '' });
  // filledFields removes the 0 as well as the null.
  expect(eventProperties(filledFields(record), keys)).toEqual({ Id: 'C1' });
});

it('sets the profile as its events’ screen, and keeps a filter’s given screen', () => {
  // Taken off the object, so both functions have to work without "this".
  const { sendEvent, sendFilterClickedEvent } = educatorProfileAnalytics;
  sendEvent('Educator - Profile Shared', { educatorUID: 'E1', currentScreen: 'Home' });
  sendFilterClickedEvent('Topic Filters - Filters Clicked', {
    currentScreen: 'See all Classes',
    filterType: 'Topic',
  });
  expect(sendSegmentAnalytics.mock.calls.map(([, properties]) => properties)).toEqual([
    { educator_uid_seg: 'E1', current_screen_seg: 'Educator Profile' },
    { current_screen_seg: 'See all Classes', filter_type: 'Topic' },
  ]);
});

it('measures each wait once, and ignores background loads', () => {
  vi.useFakeTimers();
  const { PROFILE_SCREEN_LOAD, LIST_SCREEN_LOAD } = SCREEN_LOAD_NAMES;
  // A click starts the wait, the fake clock moves on, and the reaction of the same type ends it.
  const wait = (interactionType: typeof PROFILE_SCREEN_LOAD | typeof LIST_SCREEN_LOAD, time: number) => {
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_AVATAR_CLICK, {
      screenName: 'Home',
      interactionType,
    });
    vi.advanceTimersByTime(time);
    interactionTimer.trackReactionEvent(interactionType, { networkResponseTimer: 200 });
  };
  // No click came before this reaction, as with a load in the background.
  interactionTimer.trackReactionEvent(PROFILE_SCREEN_LOAD);
  wait(PROFILE_SCREEN_LOAD, 350);
  interactionTimer.trackReactionEvent(PROFILE_SCREEN_LOAD);
  wait(LIST_SCREEN_LOAD, 600_000);
  // Of four reactions just one is reported. The first had no click, the third repeats a wait
  // already measured, and the last came after 600,000 ms.
  expect(sendSegmentAnalytics.mock.calls).toEqual([
    [
      'Interaction Time',
      expect.objectContaining({ click_name: 'On Avatar Click', duration: 350, network_duration: 200 }),
    ],
  ]);
});
