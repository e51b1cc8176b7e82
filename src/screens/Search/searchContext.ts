/*
 * Translates between the search route's params and the filters used for searching.
 * `readSearchParams` builds the starting state from the params, and `getPlaceHolderText` reads the
 * scope back out of such filters. Both look the scope up in `CONTEXTS`, where an unknown scope
 * yields no placeholder and an empty source.
 */
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { Navigation } from '@kovani/app/navigation/types';
import type { SearchFilters } from '@kovani/app/services/endpoints/search';
import { readRecord, readText } from '@kovani/platform/read';

const readParams = paramsReader('Search', { context: readText, cid: readText, query: readText });

/** The search scopes, each with its analytics source. */
const CONTEXTS = new Map<string, { readonly source: string; readonly placeholder?: string }>([
  ['generic', { source: 'Home Feed' }],
  ['user_lib', { source: 'My Library', placeholder: 'Search in My Library' }],
  ['zelra_only', { source: 'Zelra', placeholder: 'Search in Kovani Zelra' }],
]);

/** The scope's placeholder; undefined for the default one. */
export const getPlaceHolderText = ({ context }: SearchFilters): string | undefined =>
  CONTEXTS.get(readText(readRecord(context).context))?.placeholder;

/** The initial query and scope. */
export function readSearchParams(navigation: Navigation) {
  const context = readParams(navigation).context;
  const cid = readParams(navigation).cid;
  // A `cid` counts only within a context: 'user_lib' with 'c1' gives `{ context: { context:
  // 'user_lib', cid: 'c1' } }`, while 'c1' alone gives no filters. An unlisted context is still
  // passed on.
  return {
    query: readParams(navigation).query,
    filters: context ? { context: { context, ...(cid && { cid }) } } : {},
    source: CONTEXTS.get(context)?.source ?? '',
  };
}
