import { readFileSync } from 'node:fs';
import { relative } from 'node:path';
import { type Context, Script } from 'node:vm';

export interface BundleModule {
  readonly file: string;
  readonly bytes: number;
  readonly isEvaluated: boolean;
}

type Factory = (...given: unknown[]) => void;

/** Where `npm run bundle` writes the JavaScript source of the bytecode. */
const FILE = 'node_modules/.cache/bundle/index.android.js';

let compiled: { readonly loader: Script; readonly modules: Script } | undefined;

/** Compiled once for all phones of a test file. */
function compile() {
  const source = readFileSync(FILE, 'utf8');
  const firstModule = source.indexOf('\n__d(');
  const loader = source.slice(0, firstModule);
  const lineOffset = loader.split('\n').length - 1;
  compiled = {
    loader: new Script(loader, { filename: FILE }),
    modules: new Script(source.slice(firstModule), { filename: FILE, lineOffset }),
  };
  return compiled;
}

export interface RunningScript {
  readModules(): readonly BundleModule[];
  /** The exports of one of the bundle's modules. */
  load<Exports>(file: string): Exports;
}

/** Runs the bundle in this context, and notes which modules it evaluates. */
export function runScript(context: Context): RunningScript {
  const { loader, modules } = compiled ?? compile();
  const found: { readonly id: unknown; readonly bytes: number; isEvaluated: boolean }[] = [];
  loader.runInContext(context);
  const define = context.__d;
  context.__d = (factory: Factory, id: unknown, ...rest: unknown[]) => {
    const module = { id, bytes: factory.toString().length, isEvaluated: false };
    found.push(module);
    const trackedFactory: Factory = (...given) => {
      module.isEvaluated = true;
      factory(...given);
    };
    define(trackedFactory, id, ...rest);
  };
  modules.runInContext(context);
  // The bundler's own preamble comes first among the sources, and isn't a module.
  const readFiles = () => readSources().slice(-found.length);
  return {
    readModules() {
      const files = readFiles();
      return found.map(({ bytes, isEvaluated }, index) => ({ bytes, isEvaluated, file: files[index] ?? '' }));
    },
    load(file) {
      const module = found[readFiles().indexOf(file)];
      if (!module) throw new Error(`The bundle has no ${file}`);
      return context.__r(module.id);
    },
  };
}

let sources: readonly string[] | undefined;

function readSources(): readonly string[] {
  sources ??= (JSON.parse(readFileSync(`${FILE}.map`, 'utf8')).sources as string[]).map((file) =>
    relative(process.cwd(), file),
  );
  return sources;
}
