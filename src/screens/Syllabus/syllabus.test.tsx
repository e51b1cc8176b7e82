import { findAddressedHome, goalHomeParams } from '@kovani/app/navigation/addressedHomes';
import { goalHomeRoutes } from '@kovani/app/screens/GoalHome/routes';
import {
  EVENT_BUS_COURSE_ENROLL,
  EVENT_BUS_OFFLINE_ONLINE_SWITCH,
  eventBus,
} from '@kovani/app/services/eventBus';
import { selectUser } from '@kovani/app/store/slices/user';
import { RowScroll } from '@kovani/app/ui-components/lists/RowScroll';
import { landmarks } from '@kovani/sample/service/landmarks';
import { tap, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { syllabusRoutes } from './routes';

const { goal, topicGroup, flatTopicGroup, onlyTopic } = landmarks;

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

const isShown = (text: string | RegExp) => screen.queryByText(text) !== null;

it.each([
  ['subscribed', false, false],
  ['lightEdition', true, false],
  ['new', true, 'View plans'],
  ['expired', true, 'Renew subscription'],
] as const)('offers the %s learner what their plan lacks', async (learner, hasBanner, button) => {
  const { open } = await openApp({ learner });
  await open('SyllabusTopicGroup');
  await screen.findAllByText(/course|enrolled/);
  expect(isShown('Subscribe and access')).toBe(hasBanner);
  expect(isShown('Access more than')).toBe(button !== false);
  if (button) expect(screen.getByRole('button', { name: button })).toBeTruthy();
});

it('leads from a subject to a concept', async () => {
  const { open, openRoutes } = await openApp();
  await open('SyllabusTopicGroup');
  await tapText(topicGroup.name);
  await tapText('Cell Cycle');
  await expect
    .poll(openRoutes)
    .toEqual(['Main', 'SyllabusTopicGroup', 'SyllabusTopicScreen', 'SyllabusTopicDetails']);
});

it('scrolls back to the first topic from the menu of topics', async () => {
  const scroll = vi.spyOn(RowScroll.prototype, 'follow');
  const { open } = await openApp();
  await open('SyllabusTopicScreen', { uid: topicGroup.uid });
  await tapText('Topics');
  tap(document.querySelector('[role="dialog"] [aria-selected="true"]'));
  expect(scroll).toHaveBeenLastCalledWith('0', expect.any(Number));
});

it('tries again when the syllabus could not be loaded', async () => {
  const { open, service } = await openApp();
  service.faults.add({ path: 'syllabus/goal', answer: 404, times: 1 });
  service.faults.add({ path: 'syllabus/children', answer: 404, times: 1 });
  await open('SyllabusTopicGroup');
  await tapText('Try Again');
  await tapText(topicGroup.name);
  await tapText('Try Again');
  await screen.findByText('Cell Cycle');
});

it('loads the subjects anew when the learner is back online or has taken a course', async () => {
  const { open, service } = await openApp();
  await open('SyllabusTopicGroup');
  await screen.findByText(topicGroup.name);
  const asked = () => service.requests.filter(({ address }) => address.includes('syllabus/goal')).length;
  await act(async () => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, true));
  expect(isShown(topicGroup.name)).toBe(false);
  await act(async () => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, false));
  expect(isShown(topicGroup.name)).toBe(true);
  expect(asked()).toBe(2);
  await act(async () => eventBus.publish(EVENT_BUS_COURSE_ENROLL, landmarks.proposedCourse.uid, true, 5));
  expect(asked()).toBe(3);

  await act(async () => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, true));
  await open('SyllabusTopicScreen', { uid: topicGroup.uid });
  await act(async () => eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, false));
  expect(asked(), 'while it is covered').toBe(4);
});

it('opens the only concept of a subject in the place of its page', async () => {
  const { open, openRoutes } = await openApp();
  const only = onlyTopic.uid.replace(/T\d+$/, '');
  await open('SyllabusTopicScreen', { uid: only });
  await expect.poll(openRoutes).toEqual(['Main', 'SyllabusTopicDetails']);
});

it('goes on from the home to the page that an address names, once', async () => {
  const { store, open } = await openApp();
  const path = `goal/neet/${goal.uid}/syllabus/${flatTopicGroup.uid}?uid=${topicGroup.uid}`;
  const home = findAddressedHome(`https://kovani.example/${path}`);
  await open('GoalHome', home && goalHomeParams(home, selectUser(store.getState())));
  await screen.findByText('Cell Cycle');
  expect(store.getState().nav.currentRoute).toBe('SyllabusTopicScreen');
  expect(store.getState().syllabus.redirectionUrl).toBeNull();
});

it.each([
  ['subscribed', 'Biology', 'Cell Biology', true, 'RecordedContentConcept'],
  ['premiumEdition', 'Mathematics', 'Coordinate Geometry', false, 'LiveClass'],
] as const)('lets the %s learner see what is recorded', async (learner, subject, topic, hasOffer, route) => {
  const { open, store } = await openApp({ learner });
  await open('SyllabusTopicGroup');
  await tapText('View');
  tap((await screen.findAllByText(subject)).at(-1));
  await tapText(topic);
  const [lesson] = await screen.findAllByText(/ - Part 1$/);
  expect(screen.queryAllByText(`Unlock ${subject} Workbook`).length > 0).toBe(hasOffer);
  expect(isShown(/^\d Chapters$/)).toBe(!hasOffer);
  await act(async () => lesson?.click());
  await expect.poll(() => store.getState().nav.currentRoute).toBe(route);
});
