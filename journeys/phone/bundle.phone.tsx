/*
 * Runs the built bundle until a given text and looks at which module files were evaluated on the
 * way. The first test limits start-up to a few screens without heavy libraries, the second checks
 * which course renderer a link reaches.
 */
import { expect, it } from '@jest/globals';
import { fixtures } from '../../sample/service/fixtures';
import { runBundleUntil } from './runBundle';

it('renders the first screen from the built bundle without evaluating lazy modules', async () => {
  const modules = await runBundleUntil(fixtures.liveClass.name);
  const evaluated = modules.filter(({ isEvaluated }) => isEvaluated).map(({ file }) => file);

  // Takes the folder name, so src/screens/Start/index.tsx gives Start. Files named routes or
  // headers, there or one folder deeper, don't count, and a file without a match adds nothing.
  const features = evaluated.flatMap(
    (file) => /^src\/screens\/(\w+)\/(?!(\w+\/)?(routes|headers)\.)/.exec(file)?.[1] ?? [],
  );
  expect(new Set(features)).toEqual(new Set(['Start', 'GoalHome', 'Homes']));
  expect(
    evaluated.filter((file) =>
      /^class-player|htmlparser2|linkify|webview|react-native-(video|webrtc|pdf|blob)/.test(file),
    ),
  ).toEqual([]);
}, 30_000);

it('follows a course link with the renderer that phones use', async () => {
  const modules = await runBundleUntil('Add to planner', { url: `/course/${fixtures.runningCourse.uid}` });
  expect(modules.find(({ file }) => file.endsWith('ZelraSubscriptionCourseScreen.tsx'))?.isEvaluated).toBe(
    true,
  );
}, 30_000);
