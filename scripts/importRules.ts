import { posix } from 'node:path';
import { parseSync } from 'vite';

/** The rooms of the app and of the player. Within a house an import may only go down the list. */
const houses: Readonly<Record<string, readonly string[]>> = {
  src: [
    'app',
    'screens',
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
    'live',
    'replay',
    'doubt-player',
    'sidebar',
    'mentoring',
    'controls',
    'status',
    'polls',
    'notes',
    'handouts',
    'open-house',
    'timeline',
    'canvas',
    'socket',
    'media',
    'video',
    'kit',
    'store',
    'requests',
    'storage',
    'analytics',
    'constants',
    'theme',
    'utils',
  ],
};

const packages = {
  '@kovani/app': 'src',
  '@kovani/platform': 'platform',
  '@kovani/class-player': 'class-player',
  '@kovani/sample': 'sample',
};

/** The folders that each part of the repository may import besides its own. */
const neighbours: Readonly<Record<string, readonly string[]>> = {
  platform: ['assets', 'settings.json'],
  'class-player': ['platform'],
  src: ['platform', 'class-player', 'assets', 'settings.json'],
};

const endings = ['', '.ts', '.tsx', '.web.ts', '.web.tsx', '.android.ts', '/index.ts', '/index.tsx'];

interface Import {
  readonly line: number;
  /** One file, or a file and its browser twin; the bare path if there is no such source file. */
  readonly targets: readonly string[];
  readonly isLazy: boolean;
}

/** Judges the imports between the given files (path from the root → text). One line for each fault. */
export function findImportFaults(files: ReadonlyMap<string, string>): string[] {
  const imports = new Map([...files].map(([file, text]) => [file, readImports(file, text, files)]));
  const upward = [...imports].flatMap(([file, list]) =>
    /\.test\.tsx?$/.test(file)
      ? []
      : list.flatMap(({ line, targets: [target = ''] }) => {
          const fault = judge(file, target);
          return fault ? [`${file}:${line}  ${fault}`] : [];
        }),
  );
  return [...upward, ...findCircles(imports)];
}

function readImports(file: string, text: string, files: ReadonlyMap<string, string>): Import[] {
  const { module } = parseSync(file, text);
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
    if (path === undefined) return [];
    const targets = endings.map((ending) => path + ending).filter((candidate) => files.has(candidate));
    const line = text.slice(0, start).split('\n').length;
    return [{ line, targets: targets.length > 0 ? targets : [path], isLazy }];
  });
}

function toPath(file: string, request: string): string | undefined {
  if (request.startsWith('.')) return posix.join(posix.dirname(file), request);
  const own = Object.entries(packages).find(([name]) => request === name || request.startsWith(`${name}/`));
  return own && request.replace(own[0], own[1]);
}

function judge(from: string, to: string): string | undefined {
  const [part = ''] = from.split('/');
  const [otherPart = ''] = to.split('/');
  const allowed = neighbours[part];
  if (!allowed) return undefined;
  if (part !== otherPart) return allowed.includes(otherPart) ? undefined : `${part} may not import ${to}`;
  const [house, rooms] = Object.entries(houses).find(([folder]) => from.startsWith(`${folder}/`)) ?? [];
  if (!house || !rooms) return undefined;
  const [room = '', feature = ''] = from.slice(house.length + 1).split('/');
  const [otherRoom = '', otherFeature = ''] = to.slice(house.length + 1).split('/');
  const [level, otherLevel] = [rooms.indexOf(room), rooms.indexOf(otherRoom)];
  if (level < 0) return `${house}/${room} is no room of the house: ${rooms.join(', ')}`;
  if (otherLevel < level) return `${room} may not import ${to}`;
  if (room === 'screens' && otherRoom === 'screens' && feature !== otherFeature) {
    return `the feature ${feature} may not import ${to}`;
  }
  return undefined;
}

/** Lazy imports may close a circle: nothing has to be loaded before the other then. */
function findCircles(imports: ReadonlyMap<string, readonly Import[]>): string[] {
  const circles: string[] = [];
  const done = new Set<string>();
  const road: string[] = [];

  function visit(file: string) {
    if (done.has(file)) return;
    const start = road.indexOf(file);
    if (start >= 0) {
      circles.push(`${[...road.slice(start), file].join(' → ')}  is a circle`);
      return;
    }
    road.push(file);
    for (const { targets, isLazy } of imports.get(file) ?? []) if (!isLazy) targets.forEach(visit);
    road.pop();
    done.add(file);
  }

  for (const file of imports.keys()) visit(file);
  return circles;
}
