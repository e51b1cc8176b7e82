import { readPath, readText } from '@kovani/platform/read';

/** A unique key per row: the given property, or an index-based key if that is missing or a duplicate. */
export function rowKeys(rows: readonly unknown[], property: string): readonly string[] {
  const taken = new Set<string>();
  return rows.map((row, index) => {
    const own = readText(readPath(row, property));
    const key = own && !taken.has(own) ? own : `${own} ${index}`;
    taken.add(key);
    return key;
  });
}
