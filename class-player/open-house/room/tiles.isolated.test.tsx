/*
 * Runs the open-house root against a sample host and counts how often avatars render, to show that
 * the memoised tiles skip updates that don't concern them. The stage's events provide the expected
 * number of renders.
 */
import { PlayerAvatar } from '@kovani/class-player/kit/PlayerAvatar';
import MainOpenHouse from '@kovani/class-player/roots/MainOpenHouse';
import { startSampleHost } from '@kovani/sample/host';
import { classroomOf } from '@kovani/sample/service/classroom/Classroom';
import { OPEN_HOUSES } from '@kovani/sample/service/classroom/open-house/openHouses';
import { stageOf } from '@kovani/sample/service/classroom/open-house/Stage';
import { stubWebRtc } from '@kovani/sample/stubWebRtc';
import { startSampleClass } from '@kovani/sample/testClass';
import { advanceTime } from '@kovani/sample/testRoom';
import { render } from '@testing-library/react';
import { expect, it, vi } from 'vitest';

// A tile renders its avatar once per render, so the calls of this stub count tile renders and
// their name prop tells whose tile it was.
vi.mock('@kovani/class-player/kit/PlayerAvatar', () => ({ PlayerAvatar: vi.fn(() => null) }));

it('re-renders only the speaker’s tile, and none for an unchanged member list', async () => {
  vi.useFakeTimers();
  const { world } = startSampleClass();
  stubWebRtc();
  render(<MainOpenHouse {...startSampleHost({ flowtype: 'openhouse', room: OPEN_HOUSES.crowded })} />);
  await advanceTime(15_000);
  const { mock } = vi.mocked(PlayerAvatar);
  // Makes sure that a crowd was drawn first; an empty room would have no tiles to re-render
  // needlessly.
  expect(mock.calls.length).toBeGreaterThan(20);

  const before = mock.calls.length;
  const events = vi.fn();
  stageOf(classroomOf(world, OPEN_HOUSES.crowded)).onEvent.add(events);
  await advanceTime(8000);
  expect(mock.calls.slice(before).map(([{ name }]) => name)).toEqual(
    events.mock.calls.map(() => 'डॉ. अनुराधा मिश्रा'),
  );
  // Without this, zero events and zero renders would also match above.
  expect(events).toHaveBeenCalledTimes(4);
});
