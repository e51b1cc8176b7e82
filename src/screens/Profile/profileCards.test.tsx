/*
 * Checks two course cards on their own: both follow a theme switch, and both turn live by
 * themselves when the start time passes while they are shown.
 */
import { expectThemeSwitch } from '@kovani/sample/expectThemeSwitch';
import { sample } from '@kovani/sample/kit/sampleModels';
import { act, render, screen } from '@testing-library/react';
import { it, vi } from 'vitest';
import { SterlasBanner } from './educator/SterlasBanner';
import { ZelraCondensedCourseCard } from './ZelraCondensedCourseCard';

const course = sample.programme('CRS0000001');

it.each([
  <ZelraCondensedCourseCard key="ZelraCondensedCourseCard" renderBreadcrumbs course={course} />,
  <SterlasBanner key="SterlasBanner" isSubscribed course={course} />,
])('$key follows the theme', (card) => expectThemeSwitch(card));

it.each([ZelraCondensedCourseCard, SterlasBanner])('card %# shows that a class has begun', (Card) => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  const classToCome = sample.programme('CRS0000001', {
    is_special: true,
    is_live_now: false,
    starts_at: new Date(Date.now() + 60_000).toISOString(),
    dataKey: `classes__${Date.now()}__0`,
  });
  render(<Card course={classToCome} />);
  // The class starts 60 s ahead, so 61 s carry the clock past it; `act` flushes the resulting
  // renders before the query.
  act(() => void vi.advanceTimersByTime(61_000));
  // `getByText` throws unless exactly one element matches, so this call is the assertion.
  screen.getByText(/^live$/i);
});
