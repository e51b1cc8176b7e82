import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { type SaveItem, ZelraCourseItemCard } from './ZelraCourseItemCard';

afterEach(cleanup);

const properties = { uid: 'CLASS', name: 'Friction', state: 20, seconds_before_live: 0, video_url: 'video' };
const lesson: CourseLesson = { type: 'post', rank: 4, properties };

const draw = (props: Partial<ComponentProps<typeof ZelraCourseItemCard>>) =>
  render(<ZelraCourseItemCard isEnrolled isSubscribed zelraUser lesson={lesson} {...props} />);

const isSaved = () => screen.getByLabelText('Save').getAttribute('aria-selected') === 'true';

it('marks an item as saved once the server has agreed, and asks once at a time', async () => {
  const refuse = vi.fn(async () => {});
  const agree: SaveItem = async (_properties, type, done) => done(true, type);
  const { rerender } = draw({ addToSave: refuse });
  fireEvent.click(screen.getByLabelText('Save'));
  fireEvent.click(screen.getByLabelText('Save'));
  expect(refuse).toHaveBeenCalledExactlyOnceWith(properties, 'post', expect.any(Function));
  await refuse.mock.results[0]?.value;
  expect(isSaved()).toBe(false);

  rerender(<ZelraCourseItemCard isEnrolled zelraUser lesson={lesson} addToSave={agree} />);
  fireEvent.click(screen.getByLabelText('Save'));
  await expect.poll(isSaved).toBe(true);
  expect(screen.getByText('Added to your saved sessions')).toBeTruthy();

  // The list brings the item anew, taken back elsewhere.
  rerender(<ZelraCourseItemCard isEnrolled zelraUser lesson={{ ...lesson, is_saved: true }} />);
  rerender(<ZelraCourseItemCard isEnrolled zelraUser lesson={{ ...lesson, is_saved: false }} />);
  expect(isSaved()).toBe(false);
});

it('keeps a live class from a light plan, though it reports the press', () => {
  const [open, eventRedirection] = [vi.fn(), vi.fn()];
  const live = { ...lesson, properties: { ...properties, state: 10, video_url: null } };
  const { rerender } = draw({ lesson: live, isTeskUser: true, onPress: open, eventRedirection });
  fireEvent.click(screen.getByText('Friction'));
  expect(open).not.toHaveBeenCalled();
  expect(eventRedirection).toHaveBeenCalledExactlyOnceWith(
    'zelra_course_item_card',
    '-',
    'onclick',
    undefined,
  );
  rerender(<ZelraCourseItemCard lesson={live} onPress={open} />);
  fireEvent.click(screen.getByText('Friction'));
  expect(open).toHaveBeenCalledExactlyOnceWith(live);
});

it.each([
  [true, 'Your free trial ends on 14 Mar, 2026.', 'View plans'],
  [false, 'Your subscription ends on 14 Mar, 2026.', 'Extend Subscription'],
])('leads to the plans above the first item after their end; on a free trial: %s', (isTrial, text, label) => {
  const [extend, open] = [vi.fn(), vi.fn()];
  const plan = { currentGoalExpiryDate: '2026-03-14T10:00:00', ifFreeTrialSubscription: isTrial };
  const { rerender } = draw({ ...plan, lessonToShowExtendSubscription: 4, handleExtendSubscription: extend });
  expect(screen.getByText(text)).toBeTruthy();
  fireEvent.click(screen.getByText(label));
  expect(extend).toHaveBeenCalledOnce();
  expect(open).not.toHaveBeenCalled();
  rerender(<ZelraCourseItemCard {...plan} lessonToShowExtendSubscription={-1} lesson={lesson} />);
  expect(screen.queryByText(text)).toBeNull();
});
