/*
 * Tests the two sales sheets through what a learner sees and presses, and through the analytics
 * calls that the sample host records. A helper puts the talk status into a test store, renders the
 * sheet and returns a function that reads the events. Tests call that function after their
 * presses, since it looks at the recorded calls at that moment.
 */
import { qmvBsShownStore, talkBsShownStore } from '@kovani/app/store/salesSheets/shownStores';
import { saveTtkTalkData } from '@kovani/app/store/slices/user';
import { fixtures } from '@kovani/sample/service/fixtures';
import { pressBack } from '@kovani/sample/tap';
import { createTestStore } from '@kovani/sample/testStore';
import { fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { QmvBS } from './QmvBS';
import { TalkToKovaniBS } from './TalkToKovaniBS';

const { goal } = fixtures;

/** Renders the sheet with the given talk status for the current goal, and records its events. */
function show(sheet: ReactNode, status?: object) {
  // The expired learner is why the counsellor test below expects `is_subscription_active_sc` to be
  // false.
  const { store } = createTestStore({ learner: 'expired' });
  store.dispatch(saveTtkTalkData(status, goal.uid));
  // The host's list can already hold calls from earlier tests. Counting before the render drops
  // those but keeps events sent while mounting.
  const known = window.sampleHost.calls.length;
  render(<Provider store={store}>{sheet}</Provider>);
  return () =>
    window.sampleHost.calls
      .slice(known)
      .filter(({ name }) => name === 'Activity.sendSegmentAnalytics')
      .map(({ args }) => args);
}

it('offers a call, and reports once that it was shown and closed', async () => {
  const [onCallPress, onClose] = [vi.fn(), vi.fn()];
  const events = show(<TalkToKovaniBS onCallPress={onCallPress} onClose={onClose} />, { state: 0 });
  expect(screen.getByText(/Need help with/).textContent).toBe(`Need help with\n${goal.name} Subscription?`);
  // Zero takes the plural form too.
  expect(screen.getByText('0 credits')).toBeTruthy();

  fireEvent.click(screen.getByText('Contact me'));
  // The mocked `onClose` doesn't remove the sheet, so a second press still reaches it. The
  // callback then runs twice, while the closing event must appear once.
  pressBack();
  pressBack();
  expect(onCallPress).toHaveBeenCalledOnce();
  expect(onClose).toHaveBeenCalledTimes(2);
  expect(events().map(([name]) => name)).toEqual([
    'TTK - Bottom Sheet Displayed',
    'TTK - Bottom Sheet Contact Clicked',
    'TTK - Bottom Sheet Closed',
  ]);
  expect(events()[0]?.[1]).toMatchObject({ goal_uid_sc: goal.uid, user_ttk_status_sc: 'new' });
  expect(await talkBsShownStore.isBsShownInLast24Hours()).toBe(true);
});

// With no status or with state 2 nothing is drawn, and so no display may be reported either.
it.each([undefined, { state: 2 }])('renders no talk-to-us sheet for the status %j', (status) => {
  const events = show(<TalkToKovaniBS onCallPress={vi.fn()} onClose={vi.fn()} />, status);
  expect(screen.queryByText('Contact me')).toBeNull();
  expect(events()).toEqual([]);
});

// A route name gets the prefix `bottomsheet_` in the event, and a missing one becomes `NA`.
it.each([
  ['SyllabusTopicScreen', 'bottomsheet_SyllabusTopicScreen'],
  [undefined, 'NA'],
])('reports a call with a counsellor from the route %s', async (routeName, source) => {
  const onCallPress = vi.fn();
  const events = show(<QmvBS onCallPress={onCallPress} onClose={vi.fn()} routeName={routeName} />);
  fireEvent.click(screen.getByText('Connect for free'));
  expect(onCallPress).toHaveBeenCalledOnce();
  // Comparing the whole list also checks that showing this sheet sends no analytics event of its
  // own.
  expect(events()).toEqual([
    [
      'Sales QMV - Connect For Free Clicked',
      expect.objectContaining({
        last_primary_source_section_sc: source,
        is_subscription_active_sc: false,
      }),
    ],
  ]);
  expect(await qmvBsShownStore.isQmvBsShownInLast24Hours()).toBe(true);
});
