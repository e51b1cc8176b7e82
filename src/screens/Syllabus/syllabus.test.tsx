/*
 * Drives the syllabus and recorded-content screens through a test app with a sample service and
 * store. A test opens the app with an optional learner preset, opens a route, taps by visible
 * text, and then checks the screen, the open routes, the store or the requests that the service
 * recorded. Faults are added to the service before the page that should meet them is opened. Much
 * of the work is asynchronous, so checks first wait with a find query, a poll or an awaited act.
 */
import { goalHomeParams, resolveUrl } from '@kovani/app/navigation/resolveUrl';
import { back } from '@kovani/app/router/actions';
import { goalHomeRoutes } from '@kovani/app/screens/GoalHome/routes';
import {
  EVENT_BUS_COURSE_ENROLL,
  EVENT_BUS_OFFLINE_ONLINE_SWITCH,
  eventBus,
} from '@kovani/app/services/eventBus';
import { selectUser } from '@kovani/app/store/slices/user';
import { RowScroll } from '@kovani/app/ui-components/lists/RowScroll';
import { fixtures } from '@kovani/sample/service/fixtures';
import { tap, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { syllabusRoutes } from './routes';

const { goal, topicGroup, flatTopicGroup, onlyTopic } = fixtures;

/**
 * Later entries win in the route object: the details page keeps its real path but shows an empty
 * page, so tests can check that it opened without rendering its content. The arguments go to
 * createTestStore unchanged.
 */
const openApp = (...preset: Parameters<typeof createTestStore>) =>
  openTestApp(
    {
      ...goalHomeRoutes,
      ...syllabusRoutes,
      SyllabusTopicDetails: { ...emptyPage, path: syllabusRoutes.SyllabusTopicDetails?.path },
      SubscriptionPricingLandingScreen: emptyPage,
      LiveClass: emptyPage,
    },
    createTestStore(...preset),
  );

/**
 * A string has to match an element's whole text, while a pattern may match part of it. queryByText
 * throws on more than one match, so use this for text that appears at most once.
 */
const isShown = (text: string | RegExp) => screen.queryByText(text) !== null;

// The last column is the upgrade button's label, or false where no button is expected. The light
// edition is the mixed case: it gets the banner but not the button.
it.each([
  ['subscribed', false, false],
  ['lightEdition', true, false],
  ['new', true, 'View plans'],
  ['expired', true, 'Renew subscription'],
] as const)('offers the %s learner an upgrade', async (learner, hasBanner, button) => {
  const { open } = await openApp({ learner });
  await open('SyllabusTopicGroup');
  // Waits for loaded content first. Without it, the checks that expect false would pass on a page
  // that is still loading.
  await screen.findAllByText(/course|enrolled/);
  expect(isShown('Subscribe and access')).toBe(hasBanner);
  expect(isShown('Access more than')).toBe(button !== false);
  if (button) expect(screen.getByRole('button', { name: button })).toBeTruthy();
});

it('opens a concept from its subject, and requests its progress on return', async () => {
  const { open, openRoutes, service, store } = await openApp();
  await open('SyllabusTopicGroup');
  await tapText(topicGroup.name);
  await tapText('Cell Cycle');
  await expect
    .poll(openRoutes)
    .toEqual(['Main', 'SyllabusTopicGroup', 'SyllabusTopicScreen', 'SyllabusTopicDetails']);
  await act(async () => void store.dispatch(back()));
  // Counts from the start of the test, so the expected 2 is the total: the request made on opening
  // the subject plus the one made after going back.
  const requests = () => service.requests.filter(({ url }) => url.includes('syllabus/children'));
  await expect.poll(requests).toHaveLength(2);
});

it('scrolls to the first topic from the topic menu', async () => {
  // Spies on the prototype because the list instance is created later, inside the screen, where
  // the test has no reference to it.
  const scroll = vi.spyOn(RowScroll.prototype, 'follow');
  const { open } = await openApp();
  await open('SyllabusTopicScreen', { uid: topicGroup.uid });
  await tapText('Topics');
  // The menu opens with the current topic marked as selected. The dialog is part of the selector
  // so that a selected element on the page behind it can't match.
  tap(document.querySelector('[role="dialog"] [aria-selected="true"]'));
  expect(scroll).toHaveBeenLastCalledWith('0', expect.any(Number));
});

it('shows the subjects without the number of their courses', async () => {
  const { open, service } = await openApp({ learner: 'new' });
  // The count arrives as null here, which must not be shown as "0 courses". The subject's name is
  // awaited before that check, since an empty page would pass it too.
  service.faults.add({ path: 'syllabus', nullField: 'total_count' });
  await open('SyllabusTopicGroup');
  expect(await screen.findByText(topicGroup.name)).toBeTruthy();
  expect(isShown(/^0 course/)).toBe(false);
});

it('offers a retry when the syllabus fails to load', async () => {
  const { open, service } = await openApp();
  // Each fault is used up by one request, so the first load fails and the retry succeeds. The two
  // faults hit different pages: the subject list, then the topics of the opened subject.
  service.faults.add({ path: 'syllabus/goal', response: 404, times: 1 });
  service.faults.add({ path: 'syllabus/children', response: 404, times: 1 });
  await open('SyllabusTopicGroup');
  await tapText('Try Again');
  await tapText(topicGroup.name);
  await tapText('Try Again');
  await screen.findByText('Cell Cycle');
});

it('reloads the subjects when the learner is back online or has enrolled in a course', async () => {
  const { open, service } = await openApp();
  await open('SyllabusTopicGroup');
  await screen.findByText(topicGroup.name);
  // Expected totals along the test: 1 after opening, 2 once back online, 3 after enrolling, and 4
  // after the second return online.
  const requestCount = () => service.requests.filter(({ url }) => url.includes('syllabus/goal')).length;
  // True means offline: the subjects disappear on it and come back after false is published.
  await act(async () => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, true));
  expect(isShown(topicGroup.name)).toBe(false);
  await act(async () => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, false));
  expect(isShown(topicGroup.name)).toBe(true);
  expect(requestCount()).toBe(2);
  await act(async () => eventBus.publish(EVENT_BUS_COURSE_ENROLL, fixtures.proposedCourse.uid, true, 5));
  expect(requestCount()).toBe(3);

  // Goes offline on the subject list, then covers it with another page before coming back online.
  // The list underneath still has to reload, which makes the fourth request.
  await act(async () => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, true));
  await open('SyllabusTopicScreen', { uid: topicGroup.uid });
  await act(async () => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, false));
  expect(requestCount(), 'while it is covered').toBe(4);
});

it('opens a subject’s only concept instead of the subject’s page', async () => {
  const { open, openRoutes } = await openApp();
  // Gets the subject's uid by cutting the final "T" and its digits off the topic's uid: "G7T3"
  // would become "G7".
  const only = onlyTopic.uid.replace(/T\d+$/, '');
  await open('SyllabusTopicScreen', { uid: only });
  // SyllabusTopicScreen must be absent from the open routes, so that going back from the concept
  // doesn't land on a page that opens it again.
  await expect.poll(openRoutes).toEqual(['Main', 'SyllabusTopicDetails']);
});

it('opens the page of a URL on top of the home, once', async () => {
  const { store, open } = await openApp();
  // The path names one group and the query another. The text awaited below is the one that the
  // query's group shows in the earlier tests.
  const path = `goal/neet/${goal.uid}/syllabus/${flatTopicGroup.uid}?uid=${topicGroup.uid}`;
  const home = resolveUrl(`https://kovani.example/${path}`)?.home;
  await open('GoalHome', home && goalHomeParams(home, selectUser(store.getState())));
  await screen.findByText('Cell Cycle');
  expect(store.getState().nav.currentRoute).toBe('SyllabusTopicScreen');
  // The stored URL has to be cleared once it is used, or the home could open the page again.
  expect(store.getState().syllabus.redirectionUrl).toBeNull();
});

// The two learners differ in both outcomes: one sees the workbook offer and opens the lesson in
// RecordedContentConcept, the other sees a chapter count instead and goes to LiveClass.
it.each([
  ['subscribed', 'Biology', 'Cell Biology', true, 'RecordedContentConcept'],
  ['premiumEdition', 'Mathematics', 'Coordinate Geometry', false, 'LiveClass'],
] as const)('shows recorded content to the %s learner', async (learner, subject, topic, hasOffer, route) => {
  const { open, service, store } = await openApp({ learner });
  await open('SyllabusTopicGroup');
  await tapText('View');
  // The subject's name can be on the page several times; the last match is the one to tap.
  tap((await screen.findAllByText(subject)).at(-1));
  await tapText(topic);
  const [lesson] = await screen.findAllByText(/ - Part 1$/);
  // Uses queryAllByText because the offer may appear more than once, which would make isShown
  // throw.
  expect(screen.queryAllByText(`Unlock ${subject} Workbook`).length > 0).toBe(hasOffer);
  expect(isShown(/^\d Chapters$/)).toBe(!hasOffer);
  await act(async () => lesson?.click());
  await expect.poll(() => store.getState().nav.currentRoute).toBe(route);
  // Goes back twice, first from the lesson and then from the topic. The second request for
  // list_topics is expected after that.
  act(() => void store.dispatch(back()));
  await act(async () => void store.dispatch(back()));
  const progress = () => service.requests.filter(({ url }) => url.includes('list_topics'));
  await expect.poll(progress).toHaveLength(2);
});
