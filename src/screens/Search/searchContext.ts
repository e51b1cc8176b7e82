import type { Navigation } from '@kovani/app/navigation/types';
import type { SearchFilters } from '@kovani/app/services/endpoints/search';
import { readRecord, readText } from '@kovani/platform/read';

/** Where a search can look, with the place that the analytics name. */
const CONTEXTS = new Map<string, { readonly source: string; readonly placeholder?: string }>([
  ['generic', { source: 'Home Feed' }],
  ['user_lib', { source: 'My Library', placeholder: 'Search in My Library' }],
  ['zelra_only', { source: 'Zelra', placeholder: 'Search in Kovani Zelra' }],
]);

/** What the bar says while it is empty, unless it is the usual. */
export const placeholderFor = ({ context }: SearchFilters): string | undefined =>
  CONTEXTS.get(readText(readRecord(context).context))?.placeholder;

/** What to search for at once, and where. */
export function readSearchParams(navigation: Navigation) {
  const context = readText(navigation.getParam('context'));
  const cid = readText(navigation.getParam('cid'));
  return {
    query: readText(navigation.getParam('query')),
    filters: context ? { context: { context, ...(cid && { cid }) } } : {},
    source: CONTEXTS.get(context)?.source ?? '',
  };
}
