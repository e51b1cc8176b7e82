/*
 * Measures how many megabytes a class costs a phone in five minutes, for several kinds of class
 * and several ways of following it. Each test takes one kind, and `spend` opens a separate service
 * and app for each way, so the ways can run at the same time without mixing their counts. `follow`
 * attaches the counter before the app opens, sets up the class and then opens it. The table goes
 * straight to stdout: the headings once, then a row for each kind.
 */
import { beforeAll, it } from 'vitest';
import { classControls } from '../../journeys/classControls';
import { openApp } from '../../journeys/openApp';
import { classLink } from '../../journeys/openReplay';
import { createService, fixtures } from '../../sample/service';
import { classroomOf } from '../../sample/service/classroom/Classroom';
import { streamDataChanges } from '../../sample/service/classroom/gateway/mediaData';
import { OPEN_HOUSES } from '../../sample/service/classroom/open-house/openHouses';
import { countTraffic, keepPeers } from './countTraffic';

const MINUTES = 5;
/** What happens to the class begins this long after its link was opened. */
const SETTLING_MS = 15_000;
/**
 * Seconds into the class.
 */
const JUMPS = [300, 800, 1300];
/** Long enough to load ahead of each jump. */
const LIVE_SECONDS = 1800;
const RECORDED_SECONDS = 5400;

type Phone = Awaited<ReturnType<typeof follow>>;

/**
 * The keys are also the table's headings and the names that `lacks` uses. A name in `lacks` that
 * matches no key leaves nothing out.
 */
const WAYS: Readonly<Record<string, (phone: Phone) => Promise<unknown>>> = {
  watched: async () => {},
  paused: ({ tapControl }) => tapControl('Pause'),
  covered: ({ page }) =>
    page.evaluate(() => {
      // An own property hides the getter on the document's prototype. Setting it fires no event,
      // so the next line sends one.
      Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
      document.dispatchEvent(new Event('visibilitychange'));
    }),
  'three jumps': async ({ page, seek }) => {
    for (const position of JUMPS) {
      await seek(position);
      await page.waitForTimeout(SETTLING_MS);
    }
  },
};

interface Kind {
  readonly uid: string;
  readonly isRecorded?: boolean;
  readonly isStreamed?: boolean;
  readonly isOpenHouse?: boolean;
  /** What the class has no buttons for. */
  readonly lacks?: readonly string[];
}

const KINDS: Readonly<Record<string, Kind>> = {
  'a recorded class': { uid: fixtures.watchedClass.uid, isRecorded: true },
  'a live class': { uid: fixtures.liveClass.uid, lacks: ['paused'] },
  'a streamed live class': { uid: fixtures.liveClass.uid, isStreamed: true },
  'a low-latency live class': { uid: fixtures.liveSpecialClass.uid, lacks: ['paused'] },
  'an open house of 130': {
    uid: OPEN_HOUSES.scripted,
    isOpenHouse: true,
    lacks: ['paused', 'three jumps'],
  },
};

async function follow({ uid, isRecorded, isStreamed, isOpenHouse }: Kind) {
  const service = createService();
  const count = countTraffic(service);
  const launch = isOpenHouse ? { flowtype: 'openhouse', room: uid } : {};
  const { learner, hostSends } = await openApp(launch, service, keepPeers);
  const { page } = learner;
  const controls = classControls(page);
  // An open house starts from the launch parameters and has no link to follow, so its count
  // includes what the app loads as it starts.
  if (isOpenHouse) return { page, readBytes: () => count(page), ...controls };
  await learner.find('Schedule').waitFor({ timeout: 60_000 });
  const classroom = classroomOf(service.world, uid);
  classroom.setElapsed((isRecorded ? RECORDED_SECONDS : LIVE_SECONDS) * 1000);
  if (isRecorded) classroom.end();
  if (isStreamed) {
    const origin = await page.evaluate(() => window.sampleService);
    streamDataChanges(classroom).fields = {
      hls_url: `${origin}/classes/media/live/ROOM${uid}/master.m3u8`,
    };
  }
  await page.setViewportSize({ width: 780, height: 360 });
  // Subtracted from later counts, so that starting the app and loading the schedule don't count as
  // data of the class.
  const before = await count(page);
  await hostSends('onUrlChange', { url: classLink(uid) });
  return { page, readBytes: async () => (await count(page)) - before, ...controls };
}

const ways = Object.keys(WAYS);
const print = (cells: readonly string[]) =>
  process.stdout.write(`${cells.map((cell) => cell.padStart(13)).join('')}  `);

/** In real time: players and gateways keep no other. */
async function spend(kind: Kind, way: string): Promise<number> {
  const phone = await follow(kind);
  // Fixed before the way is carried out, so that its own time comes out of the five minutes. Three
  // jumps take at least 15 + 3 × 15 = 60 seconds and leave at most 240 to wait.
  const end = Date.now() + MINUTES * 60_000;
  await phone.page.waitForTimeout(SETTLING_MS);
  await WAYS[way]?.(phone);
  await phone.page.waitForTimeout(end - Date.now());
  return phone.readBytes();
}

beforeAll(() => {
  print(ways);
  process.stdout.write(`megabytes in ${MINUTES} minutes of\n`);
});

it.each(Object.entries(KINDS))('counts the data of %s', async (name, kind) => {
  // A way that the kind lacks still yields `undefined`, which keeps its place in the row, so that
  // the other figures stay under their headings.
  const bytes = await Promise.all(
    ways.map((way) => (kind.lacks?.includes(way) ? undefined : spend(kind, way))),
  );
  // Decimal megabytes: 12,340,000 bytes print as 12.3.
  print(bytes.map((count) => (count === undefined ? '–' : (count / 1e6).toFixed(1))));
  process.stdout.write(`${name}\n`);
});
