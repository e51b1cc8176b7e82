/*
 * Evaluates the built Android script in a VM context of its own, against a simulated native side,
 * and records which modules ran before a text was drawn. The script runs in two parts: the
 * preamble, which sets up `__d`, then the modules, by which time `__d` is wrapped to track them.
 * Only then is the app started, and the first exact match of the text settles the promise.
 */
import { readFile } from 'node:fs/promises';
import { relative } from 'node:path';
import { createContext, runInContext } from 'node:vm';
import { settings } from '@kovani/platform/settings';
import { type LaunchProperties, launchProperties, learnerOf } from '../../sample/host/launchProperties';
import { createModules } from '../../sample/host/modules';
import { createService } from '../../sample/service';
import { createNativeSide } from './nativeSide';

export interface BundleModule {
  readonly file: string;
  /**
   * The length of the factory's source as a string.
   */
  readonly bytes: number;
  readonly isEvaluated: boolean;
}

type Factory = (...given: unknown[]) => void;

/** Where `npm run bundle` writes the script. */
const scriptFile = 'node_modules/.cache/bundle/index.android.js';

const TIME_LIMIT = 20_000;

/**
 * Runs the JavaScript bundle (the source of the bytecode) as the host would, until it renders `text`.
 * Reports for each module whether it was evaluated by then.
 */
export async function runBundleUntil(
  text: string,
  given: LaunchProperties = {},
): Promise<readonly BundleModule[]> {
  const script = await readFile(scriptFile, 'utf8');
  const sources: readonly string[] = JSON.parse(await readFile(`${scriptFile}.map`, 'utf8')).sources;
  const service = createService();
  const viewer = { world: service.world, state: service.world.stateOf(learnerOf({})), urls: settings };
  const modules: { bytes: number; isEvaluated: boolean }[] = [];
  // Aborted once the promise settles, whether the text was drawn or not.
  const power = new AbortController();

  return new Promise<readonly BundleModule[]>((resolve, reject) => {
    const phone = createContext(
      createNativeSide({
        hostModules: createModules(viewer),
        onProblem: reject,
        off: power.signal,
        onText(drawn) {
          if (drawn !== text) return;
          // The bundler's own preamble comes first among the sources, and isn't a module.
          const files = sources.slice(-modules.length).map((file) => relative(process.cwd(), file));
          // Pairs by position: with 100 sources and 97 modules, the first 3 sources drop out and
          // module 0 gets the fourth. The spread copies each flag, so modules evaluated later
          // don't alter the report.
          resolve(modules.map((module, index) => ({ ...module, file: files[index] ?? '' })));
        },
      }),
    );

    // Has no effect once the text was drawn, as a promise settles only once.
    phone.setTimeout(() => reject(new Error(`The bundle never drew "${text}"`)), TIME_LIMIT);

    const firstModule = script.indexOf('\n__d(');
    runInContext(script.slice(0, firstModule), phone);
    const define = phone.__d;
    phone.__d = (factory: Factory, ...rest: unknown[]) => {
      const module = { bytes: factory.toString().length, isEvaluated: false };
      modules.push(module);
      // Defining a module doesn't run its factory; the first `require` does. The flag is set
      // before the call, so a factory that throws counts as evaluated too.
      const trackedFactory: Factory = (...given) => {
        module.isEvaluated = true;
        factory(...given);
      };
      define(trackedFactory, ...rest);
    };
    runInContext(script.slice(firstModule), phone);

    // Set after the script has run, so that a `fetch` installed by the script can't replace it.
    phone.fetch = (url: string, { method, headers, body }: RequestInit = {}) =>
      service.handle(new Request(url, { method, headers, body }));
    const initialProps = launchProperties(viewer, given);
    phone.RN$AppRegistry.runApplication('KovaniNativeAndroid', { rootTag: 1, fabric: true, initialProps });
  }).finally(() => power.abort());
}
