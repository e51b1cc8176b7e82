/*
 * Opens the app's bundle on a simulated phone and checks which modules were evaluated by the time
 * the first screen is visible.
 */
import { expect, it } from 'vitest';
import { fixtures } from '../../sample/service/fixtures';
import { openPhone } from './openPhone';

it('renders the first screen without evaluating lazy modules', async () => {
  const { screen, script } = openPhone();
  await screen.see(fixtures.liveClass.name);
  const evaluated = script
    .readModules()
    .filter(({ isEvaluated }) => isEvaluated)
    .map(({ file }) => file);

  // Yields the folder below `src/screens`. Files named `routes` or `headers`, there or one folder
  // deeper, don't count, so a feature may register its routes early.
  const features = evaluated.flatMap(
    (file) => /^src\/screens\/(\w+)\/(?!(\w+\/)?(routes|headers)\.)/.exec(file)?.[1] ?? [],
  );
  expect(new Set(features)).toEqual(new Set(['Start', 'GoalHome', 'Homes']));
  expect(
    evaluated.filter((file) =>
      /^class-player|htmlparser2|linkify|webview|react-native-(video|webrtc|pdf|blob)/.test(file),
    ),
  ).toEqual([]);
});
