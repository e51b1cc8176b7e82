/*
 * Sends taps through the middleware of a real Redux store and checks what reaches the host's
 * mocked analytics functions. The setup before each test resets the mocks and stores the list,
 * screen and app data that the schema paths read. The schema itself is module state that outlives
 * a test, so each test puts its own in place before it taps.
 */
import {
  storeAppContextData,
  storeEventResponse,
  storeScreenContextResponse,
} from '@kovani/app/services/appContext';
import { installHost } from '@kovani/platform/host';
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { loadEventSchema, updateSchema } from './eventSchema';
import { eventHandlingMiddleware, eventReporter, handleEvent } from './handleEvent';

const sendEsAnalytics = vi.fn();
const sendSegmentAnalytics = vi.fn();

/**
 * The reducer returns the state as it is, because only the middleware matters here.
 */
const store = createStore((state: object = {}) => state, applyMiddleware(eventHandlingMiddleware));

/** Taps a course card on a screen that renders a filtered list. */
function tapCourse(eventExtraData?: unknown) {
  const props = {
    title: 'Physics',
    // The screen key has to equal the one under which the setup stores the screen's response;
    // otherwise the Count property finds nothing.
    handleEvent: (...report: Parameters<typeof handleEvent>) =>
      store.dispatch({ ...handleEvent(...report), screenKey: 'Courses__1' }),
  };
  eventReporter({ props, state: { filter: 'Live' } }, 'Courses')(
    'course_card',
    'c/__1__0',
    'onclick',
    eventExtraData,
  );
}

/**
 * Puts the events under the same screen, UI key and action type that tapCourse reports.
 */
const listen = (events: readonly unknown[]) =>
  updateSchema({ Courses: { course_card: { onclick: events } } });

beforeEach(() => {
  sendEsAnalytics.mockReset();
  sendSegmentAnalytics.mockReset();
  installHost({ Activity: { sendEsAnalytics, sendSegmentAnalytics } });
  // The tap's data key 'c/__1__0' refers to item 0 of this list. The rating of 0 is there for the
  // event name test, which needs a falsy value.
  storeEventResponse('c/__1__', [{ uid: 'C1', authors: [{ name: 'Asha' }], rating: 0 }]);
  storeScreenContextResponse('Courses__1', 'v1/courses/?page=1', { count: 12 });
  // The time remaining and the expiry date disagree on purpose: the practice test expects 10 days,
  // which can only come from the expiry 9.9 days ahead.
  storeAppContextData({
    currentGoal: { uid: 'KSCGY' },
    me: {
      uid: 'L1',
      latest_user_subscriptions_type_wise: [
        {
          subscription: { duration: 180, value: { uid: 'KSCGY' } },
          time_remaining: 1,
          expired_at: new Date(Date.now() + 9.9 * 86_400_000).toISOString(),
        },
      ],
    },
  });
});

it('reads the properties from the places that the schema names', () => {
  // Missing asks the central state for a path that only the app data has, so its default applies.
  // Count names no context and is read from the screen's response, where the path leaves out the
  // query that the response was stored with.
  listen([
    {
      name: 'Course Clicked',
      data: {
        Id: { context: 'list_item', path: 'uid' },
        Educator: { context: 'list_item', path: 'authors.0.name' },
        Goal: { context: 'app', path: 'currentGoal.uid', default: 'NA' },
        Filter: { context: 'screen_state', path: 'filter' },
        Title: { context: 'central_state', path: 'title' },
        Missing: { context: 'central_state', path: 'currentGoal.uid', default: 'NA' },
        Fixed: { default: 'Card' },
        Count: { path: 'v1/courses/.count' },
      },
    },
  ]);
  // Extra data from the screen wins over the schema's Title.
  tapCourse({ Title: 'Own title' });
  expect(sendEsAnalytics.mock.calls).toEqual([
    [
      {
        name: 'Course Clicked',
        Id: 'C1',
        Educator: 'Asha',
        Goal: 'KSCGY',
        Filter: 'Live',
        Title: 'Own title',
        Missing: 'NA',
        Fixed: 'Card',
        Count: 12,
      },
    ],
  ]);
});

const property = (path: string) => ({ context: 'list_item', path, default: 'NA' });

/** A property's placeholder in an event name. */
const slot = (key: string) => `\${${key}}`;

// The columns are the case, the name, the data, the extra data and the expected name, where
// undefined means that the event is dropped. A rating of 0 is falsy, so its placeholder stays and
// the event isn't sent. Only the first of two equal placeholders is filled, which leaves 'C1 or
// ${Id}' and drops that event too.
it.each<[string, string, Record<string, unknown>, unknown, string | undefined]>([
  ['a value', `Course ${slot('Id')}`, { Id: property('uid') }, null, 'Course C1'],
  ['a default', `Course ${slot('Id')}`, { Id: property('slug') }, null, 'Course NA'],
  ['the name that the screen gives', 'Course', {}, { name: `Own ${slot('Place')}`, Place: 3 }, 'Own 3'],
  ['no 0', `Rated ${slot('Rating')}`, { Rating: property('rating') }, null, undefined],
  ['a placeholder once', `${slot('Id')} or ${slot('Id')}`, { Id: property('uid') }, null, undefined],
  ['no name', '', {}, null, undefined],
])('fills %s into an event’s name, or drops the event without throwing', (_what, name, data, extra, sent) => {
  // The second event has no data and is skipped. The third shows that a dropped event doesn't stop
  // the ones after it.
  listen([{ name, data }, { name: 'No data' }, { name: 'Next', data: { name: { default: 'Next' } } }]);
  tapCourse(extra);
  const names = sendEsAnalytics.mock.calls.map(([event]) => event.name);
  expect(names[0]).toBe(sent ?? 'Next');
});

it('adds the subscription to practice events, and sends product events by their own transport', () => {
  // The segment value selects the product transport, and the name's 'Practice' prefix brings in
  // the subscription properties even though data is empty.
  listen([{ name: 'Practice - Card Clicked', sdk: 'segment', data: {} }]);
  tapCourse();
  expect(sendSegmentAnalytics.mock.calls).toEqual([
    [
      'Practice - Card Clicked',
      {
        'No of days remaining in the Subscription': 10,
        'Is User Subscribed': 'Y',
        'Subscription Duration': 180,
      },
    ],
  ]);
});

it('loads the new schema even if the stored one is unreadable', async () => {
  const fresh = JSON.stringify({ Courses: { course_card: { onclick: [{ name: 'Fresh', data: {} }] } } });
  // Clears the schema left by an earlier test, so that the event can only come from the load.
  updateSchema({});
  installHost({
    Activity: { sendEsAnalytics },
    EventSchema: {
      // Joined, these chunks aren't valid JSON, so the cached schema is ignored.
      loadEventSchema: async () => ['{"Courses":', '{{'],
      // The cut after 20 characters leaves two pieces that can't be parsed alone, so this also
      // checks that chunks are joined first.
      fetchNewEventSchema: async () => [fresh.slice(0, 20), fresh.slice(20)],
    },
  });
  await loadEventSchema();
  tapCourse();
  expect(sendEsAnalytics.mock.calls).toEqual([[{ name: 'Fresh' }]]);
});

it("doesn’t let a failure break the learner's tap", () => {
  listen([{ name: 'Course Clicked', data: { Count: { context: 'central_state', path: 'course.count' } } }]);
  // The getter throws while the schema's path is being read, which puts the failure inside the
  // event handling.
  const course = {
    get count() {
      throw new Error('Not loaded');
    },
  };
  // Dispatches directly because the props in tapCourse have no course.
  expect(() =>
    store.dispatch(handleEvent('course_card', '-', 'onclick', 'Courses', null, { course })),
  ).not.toThrow();
  expect(sendEsAnalytics).not.toHaveBeenCalled();
});

// The delays are in milliseconds, first cached, then fresh. The wait for the cache ends after
// 10,000, but a cached schema that arrives at 30,000 still applies if no fresh one has. In the
// last row the fresh one is in place by then, so the late cached one is ignored.
it.each([
  ['a slow fresh schema', 0, 30_000, 'Fresh'],
  ['a slow cached schema when the fresh one never arrives', 30_000, 1e9, 'Cached'],
  ['the fresh schema over a cached one that arrives after it', 30_000, 0, 'Fresh'],
])('uses %s', async (_, cachedDelay, freshDelay, expected) => {
  vi.useFakeTimers();
  // Registered at once so that real timers return even if an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  const respond = (name: string, delay: number) => async () => {
    await new Promise<void>((resolve) => setTimeout(resolve, delay));
    return [JSON.stringify({ Courses: { course_card: { onclick: [{ name, data: {} }] } } })];
  };
  updateSchema({});
  installHost({
    Activity: { sendEsAnalytics },
    EventSchema: {
      loadEventSchema: respond('Cached', cachedDelay),
      fetchNewEventSchema: respond('Fresh', freshDelay),
    },
  });
  // Not awaited, since it can't finish until the fake clock moves.
  void loadEventSchema();
  // The async variant also lets promise callbacks run between timers. At 60,000 both 30,000 delays
  // have passed, while 1e9 is still far off.
  await vi.advanceTimersByTimeAsync(60_000);
  tapCourse();
  expect(sendEsAnalytics.mock.calls).toEqual([[{ name: expected }]]);
});
