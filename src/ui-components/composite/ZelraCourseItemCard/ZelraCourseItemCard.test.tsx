/*
 * Exercises `ZelraCourseItemCard` through what the learner sees and presses: saving, opening by
 * time, plan limits, the extend card, test IDs and the centre session sheet. Tests share one
 * lesson fixture and a `draw` helper, then vary single fields. Time-dependent behaviour runs on a
 * fake clock, and the native side is replaced by an installed host.
 */
import { debugHelper } from '@kovani/app/services/debugHelper';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { installHost } from '@kovani/platform/host';
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { type SaveItem, ZelraCourseItemCard } from './ZelraCourseItemCard';

const properties = { uid: 'CLASS', name: 'Friction', state: 20, seconds_before_live: 0, video_url: 'video' };
const lesson: CourseLesson = { type: 'post', rank: 4, properties };

/**
 * The given props come after the defaults, so a test can replace the lesson or any flag.
 */
const draw = (props: Partial<ComponentProps<typeof ZelraCourseItemCard>>) =>
  render(<ZelraCourseItemCard isEnrolled isSubscribed zelraUser lesson={lesson} {...props} />);

it('sends one save at a time, and reports successful ones', async () => {
  // Resolves without calling `done`, so the card gets no confirmation of the save.
  const refuse = vi.fn(async () => {});
  // Calls `done` with false as its first argument, which the card takes as success and answers
  // with the message checked below.
  const agree: SaveItem = async (_properties, type, done) => done(false, type);
  const { rerender } = draw({ addToSave: refuse });
  fireEvent.click(screen.getByLabelText('Save'));
  // Comes before the first request has settled, so it must not start a second one.
  fireEvent.click(screen.getByLabelText('Save'));
  expect(refuse).toHaveBeenCalledExactlyOnceWith(properties, 'post', expect.any(Function));
  // Waits for the first request to settle before the card is pressed again.
  await refuse.mock.results[0]?.value;

  // With `is_saved` set, the same button calls `removeFromList` instead of `addToSave`.
  const saved = { ...lesson, is_saved: true };
  rerender(<ZelraCourseItemCard isEnrolled zelraUser lesson={saved} removeFromList={agree} />);
  fireEvent.click(screen.getByLabelText('Save'));
  expect(await screen.findByText('Removed from your saved sessions')).toBeTruthy();
});

it('opens a class or quiz when it begins, without a new response', () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 14, 17, 45) });
  // Months count from 0, so 2 is March. The start is 15 minutes after the fake time, which matches
  // the 900 seconds in `counts`.
  const [open, time] = [vi.fn(), new Date(2026, 2, 14, 18).toISOString()];
  // Contains the current time, so it has to be built after the fake clock is set.
  const dataKey = `items__${Date.now()}__0`;
  const counts = { dataKey, seconds_before_live: 900 };
  const ofClass = { uid: 'CLASS', name: 'Friction', live_at: time, state: 0, ...counts };
  const ofQuiz = { uid: 'QUIZ', title: 'Quiz', start_time: time, ...counts };
  // The quiz ends 4500 seconds from now, at 19:00, one hour after it begins.
  const quiz = { type: 'quiz', properties: { ...ofQuiz, time_remaining: 900, quiz_over_in: 4500 } };
  draw({ lesson: { type: 'post', properties: ofClass }, onPress: open });
  draw({ lesson: quiz });
  const statuses = () => screen.getAllByText(/ • /).map(({ textContent }) => textContent);
  fireEvent.click(screen.getByText('Friction'));
  expect(open).not.toHaveBeenCalled();
  expect(statuses()).toEqual(['Lesson  •  6:00 pm', 'Quiz  •  6:00 pm']);

  // Moves the clock to 18:01, just past the start. `act` applies the state updates that the timers
  // cause before the texts are read.
  act(() => void vi.advanceTimersByTime(16 * 60_000));
  expect(statuses()).toEqual(['Lesson  •  Started at 6:00 pm', 'Quiz  •  Started at 6:00 pm']);
  fireEvent.click(screen.getByText('Friction'));
  expect(open).toHaveBeenCalledOnce();

  // Now 22:01, well past the end of the quiz.
  act(() => void vi.advanceTimersByTime(4 * 3_600_000));
  // Whether the class took place is unknown.
  expect(statuses()).toEqual(['Lesson  •  6:00 pm', 'Quiz  •  Missed, 6:00 pm']);
});

it('blocks a live class on a light plan, but still reports the press', () => {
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
  // Replaces all props, so `isTeskUser` is gone along with the enrolment flags; the same lesson
  // now opens.
  rerender(<ZelraCourseItemCard lesson={live} onPress={open} />);
  fireEvent.click(screen.getByText('Friction'));
  expect(open).toHaveBeenCalledExactlyOnceWith(live);
});

it.each([
  [true, 'Your free trial ends on 14 Mar, 2026.', 'View plans'],
  [false, 'Your subscription ends on 14 Mar, 2026.', 'Extend Subscription'],
])(
  'shows the extend card above the first item after the plan ends; on a free trial: %s',
  (isTrial, text, label) => {
    const [extend, open] = [vi.fn(), vi.fn()];
    const plan = { currentGoalExpiryDate: '2026-03-14T10:00:00', ifFreeTrialSubscription: isTrial };
    const { rerender } = draw({
      ...plan,
      lessonToShowExtendSubscription: properties.uid,
      handleExtendSubscription: extend,
    });
    expect(screen.getByText(text)).toBeTruthy();
    fireEvent.click(screen.getByText(label));
    expect(extend).toHaveBeenCalledOnce();
    expect(open).not.toHaveBeenCalled();
    // The plan props stay, but no lesson is named for the card any more, which is enough to remove
    // it.
    rerender(<ZelraCourseItemCard {...plan} lesson={lesson} />);
    expect(screen.queryByText(text)).toBeNull();
  },
);

it('ends its test IDs with the rank, not the displayed number', () => {
  // With this switched on, test IDs can be found as accessibility labels, hence the label queries
  // below.
  const testIds = vi.spyOn(debugHelper, 'allowInstrumentationTestIds').mockReturnValue(true);
  onTestFinished(() => testIds.mockRestore());
  // The fixture's rank stays 4 while the displayed number becomes 3, so the two can be told apart.
  draw({ lesson: { ...lesson, content_type_item_rank: 3 } });
  expect(screen.getByText(/^Lesson 3\b/)).toBeTruthy();
  // `getByLabelText` throws when nothing matches, so the loop needs no `expect`.
  for (const id of ['lesson_press_4', 'save_press_4', 'three_dots_4']) screen.getByLabelText(id);
});

it('passes a class’s title, not its name, to the centre session sheet', () => {
  const openSessionBS = vi.fn();
  installHost({ Activity: { openSessionBS } });
  // Name and title differ on purpose, so the check of the second argument shows which one was
  // passed.
  const live = { ...properties, name: 'Friction', title: 'Class 4', state: 10, video_url: null };
  draw({ lesson: { ...lesson, properties: live, value: { is_offline: true } } });
  fireEvent.click(screen.getByText('Friction'));
  expect(openSessionBS.mock.calls[0]?.[1]).toBe('Class 4');
});
