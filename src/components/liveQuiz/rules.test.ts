import { readJoin } from '@kovani/app/models/liveQuiz';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { JoinerQueue } from './JoinerQueue';
import { modifyLeaderboardList } from './leaderboardRows';
import { nextJoinStep } from './quizEntry';
import { SpreadRequests } from './SpreadRequests';

it.each([
  [{ availableLanguages: [{ code: 1 }], language: '' }, true, 'language'],
  [{ availableLanguages: [{ code: -1 }] }, false, 'enter'],
  [{ availableLanguages: [{ code: 1 }], language: 1 }, true, 'inviteCode'],
  [{ isPractice: true }, true, 'enter'],
])('after the join %j, locked: %s, continues with %s', (response, isLocked, step) => {
  expect(nextJoinStep(readJoin({ uid: 'QUIZ', ...response }), isLocked)).toBe(step);
});

it.each([
  [4, 6, 2, '1 You 3 | 4 - -'],
  [20, 6, 5, '1 2 3 | 4 You 6'],
  [20, 6, 7, '1 2 3 | 5 6 You'],
  [20, 6, 99, '1 2 3 | 19 20 You'],
  [4, 0, 99, '1 2 3 | 4 You'],
  [3, 0, undefined, '1 2 3'],
])('of %i leaders shows %i around rank %s: %s', (count, displayCount, rank, shown) => {
  const leaderAt = (place: number) => ({ userUid: `U${place}`, name: '', avatar: '', score: 1 });
  const leaders = Array.from({ length: count }, (_, index) => leaderAt(index + 1));
  const rows = modifyLeaderboardList(leaders, displayCount, rank ? leaderAt(rank) : undefined);
  const texts = rows.map((row) => (row.isDivider && '|') || (row.isCurrentUser && 'You') || row.rank || '-');
  expect(texts.join(' ')).toBe(shown);
});

it('fills the strip of joined learners from the middle, each once, up to its limit', () => {
  const queue = new JoinerQueue(7);
  const learners = ['', ...'AABCDEFGHIJKLM'].map((name) => ({ name, avatar: '' }));
  const strips = learners.map(() =>
    queue
      .displayNewLearnerJoined(learners)
      .map(({ learner }) => learner.name ?? '.')
      .join(''),
  );
  expect([strips[0], strips[2], strips[4], strips.at(-1)]).toEqual([
    '...A...',
    '.CBA...',
    'EDCBA...',
    'MLKJIHGFEDCB',
  ]);
});

it('retries a failed request twice with growing delays', async () => {
  vi.useFakeTimers();
  vi.spyOn(Math, 'random').mockReturnValue(0.99);
  const sentAt: number[] = [];
  const start = Date.now();
  new SpreadRequests().send(async () => void sentAt.push((Date.now() - start) / 1000));
  await vi.advanceTimersByTimeAsync(600_000);
  expect(sentAt).toEqual([4, 18, 52]);
});

it('renders a countdown once, although time passes between two reads of the clock', () => {
  vi.useFakeTimers();
  let now = 0;
  const onRender = vi.fn();
  renderHook(() => onRender(useTimed(() => (now += 1))));
  expect(onRender.mock.calls.length).toBeLessThanOrEqual(2);
  // Others share its timer.
  renderHook(() => useTimed(() => now)).unmount();
  const count = onRender.mock.calls.length;
  act(() => void vi.advanceTimersByTime(1000));
  expect(onRender.mock.calls.length).toBeGreaterThan(count);
});
