/*
 * Checks the imports of a set of source files against fixed rules and returns a message for each
 * breach. Every file is first parsed into a list of imports with resolved paths. That shared map
 * then feeds two checks: one compares the folder and layer at both ends of an import, the other
 * walks the graph for cycles. The sources come from the caller, so a path counts as a source file
 * only if the map has it.
 */
import { posix } from 'node:path';
import { parseSync } from 'vite';

/** The layers of the app and of the player. Within a package, an import may only go down the list. */
const layersByPackage: Readonly<Record<string, readonly string[]>> = {
  src: [
    'app',
    'screens',
    'components',
    'screen-frame',
    'ui-components',
    'navigation',
    'store',
    'analytics',
    'models',
    'services',
    'router',
    'theme',
    'utils',
  ],
  'class-player': [
    'index.tsx',
    'roots',
    'doubt-player',
    'replay',
    'live',
    'layout',
    'mentoring',
    'sidebar',
    'chat',
    'doubts',
    'raise-hand',
    'notes',
    'handouts',
    'polls',
    'controls',
    'status',
    'feedback',
    'session',
    'canvas',
    'video',
    'timeline',
    'open-house',
    'socket',
    'media',
    'kit',
    'store',
    'requests',
    'storage',
    'analytics',
    'constants',
    'theme',
    'utils',
    'assets',
  ],
};

const packages = {
  '@kovani/app': 'src',
  '@kovani/platform': 'platform',
  '@kovani/class-player': 'class-player',
  '@kovani/sample': 'sample',
};

/** The folders that each package may import besides its own. */
const allowedImports: Readonly<Record<string, readonly string[]>> = {
  platform: ['assets', 'settings.json'],
  'class-player': ['platform'],
  src: ['platform', 'class-player', 'assets', 'settings.json'],
};

/**
 * The empty one fits requests that already name their extension. A plain file comes before its
 * `.web` version, so it is the first target.
 */
const extensions = ['', '.ts', '.tsx', '.web.ts', '.web.tsx', '.android.ts', '/index.ts', '/index.tsx'];

interface Import {
  readonly line: number;
  /** One file, or a file and its `.web` version; the bare path if there is no such source file. */
  readonly targets: readonly string[];
  readonly isLazy: boolean;
}

/** Checks the imports between the given files (path from the root → source). Returns one line per violation. */
export function findImportFaults(files: ReadonlyMap<string, string>): string[] {
  const imports = new Map([...files].map(([file, text]) => [file, readImports(file, text, files)]));
  // Test files may import in any direction, but they still take part in the search for cycles.
  const upward = [...imports].flatMap(([file, list]) =>
    /\.test\.tsx?$/.test(file)
      ? []
      : list.flatMap(({ line, targets: [target = ''] }) => {
          const fault = checkDirection(file, target);
          return fault ? [`${file}:${line}  ${fault}`] : [];
        }),
  );
  return [...upward, ...findCycles(imports)];
}

function readImports(file: string, text: string, files: ReadonlyMap<string, string>): Import[] {
  const { module } = parseSync(file, text);
  // Re-exports count as imports. The entries of one export statement share a request, so the first
  // will do; a plain `export const` has none. The range of a dynamic import includes the quotes,
  // which are cut off.
  const found = [
    ...module.staticImports.map(({ moduleRequest }) => ({ ...moduleRequest, isLazy: false })),
    ...module.staticExports.flatMap(({ entries: [first] }) =>
      first?.moduleRequest ? [{ ...first.moduleRequest, isLazy: false }] : [],
    ),
    ...module.dynamicImports.map(({ moduleRequest: { start, end } }) => ({
      value: text.slice(start + 1, end - 1),
      start,
      isLazy: true,
    })),
  ];
  return found.flatMap(({ value, start, isLazy }) => {
    const path = toPath(file, value);
    // A request such as `vitest` is neither relative nor one of these packages, so no rule applies
    // to it.
    if (path === undefined) return [];
    const targets = extensions
      .map((extension) => path + extension)
      .filter((candidate) => files.has(candidate));
    const line = text.slice(0, start).split('\n').length;
    // With the bare path, the direction check can still judge an image or another file that isn't
    // among the sources.
    return [{ line, targets: targets.length > 0 ? targets : [path], isLazy }];
  });
}

function toPath(file: string, request: string): string | undefined {
  // In `src/utils/a.ts`, `../theme/b` becomes `src/theme/b`.
  if (request.startsWith('.')) return posix.join(posix.dirname(file), request);
  const own = Object.entries(packages).find(([name]) => request === name || request.startsWith(`${name}/`));
  return own && request.replace(own[0], own[1]);
}

function checkDirection(from: string, to: string): string | undefined {
  const [folder = ''] = from.split('/');
  const [otherFolder = ''] = to.split('/');
  const allowed = allowedImports[folder];
  // A folder without an entry, such as `sample`, may import from anywhere.
  if (!allowed) return undefined;
  if (folder !== otherFolder)
    return allowed.includes(otherFolder) ? undefined : `${folder} may not import ${to}`;
  const [root, layers] = Object.entries(layersByPackage).find(([name]) => from.startsWith(`${name}/`)) ?? [];
  // `platform` has no layers, so imports within it end here.
  if (!root || !layers) return undefined;
  const [layer = '', feature = ''] = from.slice(root.length + 1).split('/');
  const [otherLayer = '', otherFeature = ''] = to.slice(root.length + 1).split('/');
  // A lower index is a higher layer: in `src`, `store` is 6 and `utils` is 12, so `store` may
  // import `utils` but not the other way round.
  const [level, otherLevel] = [layers.indexOf(layer), layers.indexOf(otherLayer)];
  if (level < 0) return `${root}/${layer} is not a known layer. The layers are: ${layers.join(', ')}`;
  // A target in an unknown layer has the level -1 and is refused here too.
  if (otherLevel < level) return `${layer} may not import ${to}`;
  if (layer === 'screens' && otherLayer === 'screens' && feature !== otherFeature) {
    return `the feature ${feature} may not import ${to}`;
  }
  return undefined;
}

/** A cycle through a lazy import is allowed, since it doesn't affect the order in which modules load. */
function findCycles(imports: ReadonlyMap<string, readonly Import[]>): string[] {
  const cycles: string[] = [];
  const done = new Set<string>();
  const trail: string[] = [];

  function visit(file: string) {
    // A file on the trail isn't done yet, so this can't hide a cycle.
    if (done.has(file)) return;
    const start = trail.indexOf(file);
    // With a trail of a, b, c, an import of b in c gives `b → c → b`.
    if (start >= 0) {
      cycles.push(`${[...trail.slice(start), file].join(' → ')}  is an import cycle`);
      return;
    }
    trail.push(file);
    for (const { targets, isLazy } of imports.get(file) ?? []) if (!isLazy) targets.forEach(visit);
    trail.pop();
    done.add(file);
  }

  for (const file of imports.keys()) visit(file);
  return cycles;
}
