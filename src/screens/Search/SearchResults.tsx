/*
 * Shows the results of a search as a paginated list, with placeholder cards until the first answer
 * is in. The results are split in two: the first few can go to the header, which places them
 * around the related searches, and the rest become the list rows. Both parts get the same
 * `actions`, and the wording for an empty outcome is worked out once for the header and the empty
 * view.
 */
import type { PagedListState } from '@kovani/app/store/lists/pagedList';
import type { FoundItem } from '@kovani/app/store/slices/search';
import type { RootState } from '@kovani/app/store/store';
import { CardSkeleton } from '@kovani/app/ui-components/composite/cardParts/CardSkeleton';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { memo, useCallback, useMemo } from 'react';
import { QueryList } from './QueryList';
import { ResultItem } from './ResultItem';
import { ResultsHeader } from './ResultsHeader';
import type { ResultActions } from './resultActions';

interface Props {
  /** The query that produced the results. */
  readonly query: string;
  readonly found: PagedListState<FoundItem, unknown>;
  readonly search: RootState['search'];
  readonly actions: ResultActions;
  readonly onLoadMore: () => void;
}

/** The number of results shown above the related searches. */
const LEAD = 3;

export const SearchResults = memo(function SearchResults(props: Props) {
  const { query, found, search, actions, onLoadMore } = props;
  const { results } = found;
  // Results are moved to the header only if there are related searches to show and some rows
  // remain below. With 10 results the split is 3 and 7; with exactly 3 it is 0 and 3, as a lead of
  // 3 would leave no rows.
  const leadSize = results.length > LEAD && search.relatedSearches.length > 0 ? LEAD : 0;
  // Memoised so that both arrays keep their identity until the results or the split change.
  const [lead, rows] = useMemo(
    () => [results.slice(0, leadSize), results.slice(leadSize)],
    [results, leadSize],
  );
  const sections = [search.topologies, search.educators, search.zelraCourses];
  // One filled section is enough for the "other" wording, since the learner then does see
  // something. A section may be missing, hence the optional access.
  const noneText = sections.some((section) => section?.length)
    ? 'No other results found'
    : 'No results found';
  // The index passed on is the position among all results, not among the rows: with a lead of 3,
  // the first row gets 3.
  const renderRow = useCallback(
    (result: FoundItem, index: number) => (
      <ResultItem result={result} index={leadSize + index} actions={actions} />
    ),
    [actions, leadSize],
  );
  // Stays below the hooks, because React needs the same hooks to run on every render.
  if (!found.loaded) return <Loading />;
  return (
    <PaginatedList
      seperator
      paginate={found}
      rows={rows}
      renderItem={renderRow}
      header={found.pageCount > 0}
      renderHeader={() => (
        <ResultsHeader
          query={query}
          search={search}
          isEmpty={results.length === 0}
          noneText={noneText}
          total={found.total}
          lead={lead}
          actions={actions}
        />
      )}
      renderEmpty
      emptyMsg={`${noneText}. Try changing the filters or search query.`}
      renderCustomEmptyView={
        search.dym.length > 0
          ? () => (
              <QueryList
                heading="Did you mean"
                queries={search.dym}
                onPress={actions.onClickSuggestedQuery}
              />
            )
          : undefined
      }
      loadMore={onLoadMore}
    />
  );
});

const Loading = () => (
  <KvView>
    {[1, 2, 3, 4, 5, 6].map((row) => (
      <CardSkeleton key={row} isRow picture={PICTURE} style={MIRRORED} />
    ))}
  </KvView>
);

const PICTURE = { width: T.THUMBNAIL_WIDTH, height: T.THUMBNAIL_HEIGHT };
/** Results have their thumbnail on the right. */
const MIRRORED = { flexDirection: 'row-reverse', justifyContent: 'space-between' } as const;
