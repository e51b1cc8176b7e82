/*
 * Fills the space below the search bar with one scrollable list of rows. It shows suggestions if
 * there are some for the typed text, and otherwise the recent and popular searches. Presses go
 * back to the parent with the item, plus its position for a popular search.
 */
import type PopularSearch from '@kovani/app/models/search/PopularSearch';
import type SearchResult from '@kovani/app/models/search/SearchResult';
import { rowKeys } from '@kovani/app/ui-components/lists/rowKeys';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { windowSize } from '@kovani/platform/device/device';
import { SearchResultItem } from './SearchResultItem';

interface Props {
  /** What the learner has typed so far. */
  readonly query: string;
  /**
   * Null while the parent has no suggestions for the current input; treated the same as an empty
   * list.
   */
  readonly suggestions: readonly SearchResult[] | null;
  readonly popularSearches: readonly PopularSearch[] | null;
  readonly onSuggestionPress: (suggestion: SearchResult) => void;
  readonly onPopularPress: (search: PopularSearch, index: number) => void;
}

/** Autocomplete suggestions for the typed text, or else recent and popular searches. */
export function SuggestionList(props: Props) {
  const { query, suggestions, popularSearches, onSuggestionPress, onPopularPress } = props;
  const isSuggesting = query !== '' && Boolean(suggestions?.length);
  // Built from the same list that is drawn below, so `keys[index]` belongs to the row at that
  // index.
  const keys = rowKeys((isSuggesting ? suggestions : popularSearches) ?? [], 'label');
  // Taps persist so that the first press on a row counts while the keyboard is open, instead of
  // just closing it. Dragging the list does close it.
  return (
    <KvScrollView
      keyboardShouldPersistTaps="always"
      keyboardDismissMode="on-drag"
      contentContainerStyle={{ paddingBottom: roomForKeyboard() }}
    >
      {isSuggesting
        ? suggestions?.map((suggestion, index) => (
            <SearchResultItem
              key={keys[index]}
              showElaboratedAutoSuggestionResult
              type="suggestion"
              searchItem={suggestion}
              query={query}
              onPress={() => onSuggestionPress(suggestion)}
            />
          ))
        : popularSearches?.map((search, index) => (
            <SearchResultItem
              key={keys[index]}
              type={search.type === 'recent' ? 'recent' : 'trending'}
              searchItem={search}
              onPress={() => onPopularPress(search, index)}
            />
          ))}
    </KvScrollView>
  );
}

/** Bottom padding, so that the last rows can scroll clear of the keyboard. */
function roomForKeyboard(): number {
  // A window 800 high gives 320 / 48, rounded up to 7, and so 8 times the spacing. At 480 or below
  // the result is zero or negative, and no padding is added.
  const rows = Math.ceil((windowSize().height - 480) / 48);
  return rows > 0 ? (rows + 1) * T.SPACING_XLARGE : 0;
}
