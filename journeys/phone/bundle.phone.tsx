import { expect, it } from '@jest/globals';
import { landmarks } from '../../sample/service/landmarks';
import { runBundleUntil } from './runBundle';

it('renders the first screen from the built bundle without evaluating lazy modules', async () => {
  const modules = await runBundleUntil(landmarks.liveClass.name);
  const evaluated = modules.filter(({ isEvaluated }) => isEvaluated).map(({ file }) => file);

  const features = evaluated.flatMap(
    (file) => /^src\/screens\/(\w+)\/(?!routes\.|headers\.)/.exec(file)?.[1] ?? [],
  );
  expect(new Set(features)).toEqual(new Set(['Start', 'GoalHome', 'Homes']));
  expect(evaluated.filter((file) => /^class-player|htmlparser2|webview/.test(file))).toEqual([]);
}, 30_000);
