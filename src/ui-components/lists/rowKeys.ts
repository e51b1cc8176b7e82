import { readPath, readText } from '@kovani/platform/read';

/** A key for each row: its own where it has one that no row above it bears, otherwise one by its place. */
export function rowKeys(rows: readonly unknown[], property: string): readonly string[] {
  const taken = new Set<string>();
  return rows.map((row, index) => {
    const own = readText(readPath(row, property));
    const key = own && !taken.has(own) ? own : `${own} ${index}`;
    taken.add(key);
    return key;
  });
}
