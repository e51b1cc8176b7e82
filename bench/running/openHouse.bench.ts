/*
 * Finds the longest frame while the member list of an open house scrolls, in a crowded room and in
 * a smaller one. `longestFrame` opens an app for each room, lets the members arrive at full speed
 * and slows the page only for the measurement. The rooms take turns, so neither disturbs the
 * other.
 */
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { classroomOf } from '../../sample/service/classroom/Classroom';
import { OPEN_HOUSES } from '../../sample/service/classroom/open-house/openHouses';
import { roomOf } from '../../sample/service/classroom/room/rooms';
import { printRatio } from '../compare';
import { slowDown } from './slowDown';

/** Covers two member polls. */
const WATCH_MS = 15_000;

/** With every member known, and the list in motion. */
async function longestFrame(uid: string): Promise<number> {
  const { learner, service } = await openApp({ flowtype: 'openhouse', room: uid });
  const { page } = learner;
  await page.getByText('Got it').click({ timeout: 60_000 });
  const room = roomOf(classroomOf(service.world, uid));
  for (const member of room.members) room.run(member, 'GET_PARTICIPANTS', { limit: -1 });
  await page.waitForTimeout(8000);
  await slowDown(page);
  const longest = await page.getByText('Me', { exact: true }).evaluate(async (tile, milliseconds) => {
    let list = tile.parentElement;
    // Climbs from the learner's tile to the element that scrolls. An element that can't scroll
    // keeps its `scrollTop` at 0 after being pushed by a pixel, so the search moves on to its
    // parent.
    while (list && list.scrollTop === 0) {
      list = list.parentElement;
      list?.scrollBy(0, 1);
    }
    let longest = 0;
    const started = performance.now();
    for (let last = started; last < started + milliseconds; ) {
      const now = await new Promise<number>(requestAnimationFrame);
      longest = Math.max(longest, now - last);
      last = now;
      // Swings between 0 and 2,000 pixels. A full swing takes 2π, or about 6.3 seconds, so the 15
      // seconds hold more than two.
      list?.scrollTo(0, 1000 + 1000 * Math.sin((now - started) / 1000));
    }
    return longest;
  }, WATCH_MS);
  await page.close();
  return longest;
}

it('keeps up with a crowded open house', async () => {
  const baseline = await longestFrame(OPEN_HOUSES.scripted);
  const run = await longestFrame(OPEN_HOUSES.crowded);
  printRatio('the longest frame in an open house of 5,000 on a slow phone, against one of 130', [
    { run, baseline },
  ]);
}, 180_000);
