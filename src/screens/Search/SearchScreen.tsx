/*
 * Runs the search screen: a search bar with suggestions or popular searches while the learner
 * types, and filterable results afterwards. A search is started indirectly. `#search` stores the
 * query and clears the results in the store; the resulting update, or a later focus, reaches
 * `#startSearch`, which sends the request. Changing a filter takes the same route, so the query
 * and filters must be in the state before the results are cleared. Opening a suggestion directly
 * is the exception: it loads the results behind the page that opens.
 */
import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { sendCourseTap } from '@kovani/app/analytics/courseTapEvents';
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type PopularSearch from '@kovani/app/models/search/PopularSearch';
import type SearchFilter from '@kovani/app/models/search/SearchFilter';
import type SearchResult from '@kovani/app/models/search/SearchResult';
import { CONCEPT, GROUP, getLevelName, OBJECTIVE, TOPIC } from '@kovani/app/models/topology/topologyHelpers';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { SearchFilters } from '@kovani/app/services/endpoints/search';
import { setFollowing } from '@kovani/app/store/slices/profile';
import {
  getAutoCompleteElaboratedData,
  getPopularSearchesData,
  getSearchResults,
  resetSearchResults,
  selectSearchResults,
} from '@kovani/app/store/slices/search';
import { selectUser, selectVariation } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, themedSheets } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { generateUUID } from '@kovani/platform/device/idUtils';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { FilterModal } from './FilterModal';
import { FilterPills, FilterPillsSkeleton } from './FilterPills';
import type { ResultActions } from './resultActions';
import { SearchBar } from './SearchBar';
import { SearchResults } from './SearchResults';
import { SuggestionList } from './SuggestionList';
import { getPlaceHolderText, readSearchParams } from './searchContext';
import { isOpenable } from './suggestionTexts';

const readParams = paramsReader('Search', { extraEventsData: readRecord });

/** The debounce for suggestion requests, in milliseconds. */
const TYPING_PAUSE = 300;

/**
 * The prefetch takes the same arguments as `getSearchResults`, so `#load` can send either of them.
 */
const actions = {
  getAutoCompleteElaboratedData,
  getPopularSearchesData,
  getSearchResults,
  /** For the way back from a page that opens now. */
  prefetchSearchResults: (...search: Parameters<typeof getSearchResults>) =>
    quietly(getSearchResults(...search)),
  resetSearchResults,
  setFollowing,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /** The text in the search bar. */
  readonly query: string;
  /** True if `query` came from a selected suggestion rather than from typing. */
  readonly forceSearchTextValue: boolean;
  /** The search bar is focused, and suggestions cover any results. */
  readonly getInputFocus: boolean;
  /** The query that produced the results; empty before the first search. */
  readonly searchedQuery: string;
  /** The selected filter values, by filter key. */
  readonly appliedFilters: SearchFilters;
  /** The suggestions in the store belong to the current input, not an earlier search. */
  readonly hasSuggestions: boolean;
  /** The filters in the store belong to the current search. */
  readonly hasFilters: boolean;
  /** The filter whose values the filter modal lists; without one the modal is closed. */
  readonly dropdownItems?: SearchFilter;
}

/** The search bar, with suggestions while typing and results afterwards. */
class SearchScreen extends BaseScreen<Props, State> {
  /**
   * `renderScreen` places the offline view itself, below the search bar, so that the bar stays in
   * reach without a connection.
   */
  protected override readonly offlineView = false;

  /**
   * Has to stand above `state`, whose initial values read it. Class fields are set in the order
   * they are written.
   */
  readonly #initial = readSearchParams(this.props.navigation);
  /**
   * Stays the same for the life of the screen and goes out with both result and suggestion
   * requests.
   */
  readonly #tapId = generateUUID();
  /**
   * Renewed for each new search or prefetch, while further pages of the same results reuse it.
   */
  #requestId = '';
  /**
   * Cancels the waiting suggestion request. It starts as a function that does nothing, so callers
   * need not check whether one is waiting.
   */
  #stopSuggesting = () => {};

  override state: State = {
    query: '',
    forceSearchTextValue: false,
    getInputFocus: this.#initial.query === '',
    searchedQuery: '',
    appliedFilters: this.#initial.filters,
    hasSuggestions: false,
    hasFilters: false,
  };

  protected override onScreenMount() {
    // Returning to this screen need not bring a change of props or state, so `componentDidUpdate`
    // alone could miss results that were cleared while another screen was in front.
    this.addSubscriptions(this.props.navigation.addListener('focus', this.#startSearch));
    // Refreshes whatever is in view: suggestions while the bar is focused, otherwise the filter
    // pills, provided a page of results has arrived.
    this.onLateAnswer(() => {
      if (this.state.getInputFocus) this.#suggest(this.state.query);
      else if (this.props.searchResults.pageCount > 0) this.setState({ hasFilters: true });
    });
    this.props.getPopularSearchesData();
    // Without an initial query this does nothing, and the popular searches stay in view.
    this.#search(this.#initial.query);
  }

  protected override onScreenUnmount() {
    this.props.resetSearchResults();
  }

  /**
   * Runs after every update, including unrelated ones. The `resetResults` test in `#startSearch`
   * keeps those from sending a request.
   */
  override componentDidUpdate() {
    this.#startSearch();
  }

  // Searching

  readonly #search = (text: string) => {
    const query = text.trim();
    // Blank text is ignored, so submitting an empty bar leaves the current results alone.
    if (!query) return;
    // A suggestion request still waiting out its pause would be of no use once the results take
    // over.
    this.#stopSuggesting();
    // Both queries get the trimmed text: " algebra " is shown and searched as "algebra". This
    // comes before the reset below, because the update caused by the reset may run `#startSearch`
    // at once, and that reads `searchedQuery`.
    this.setState({ query, forceSearchTextValue: true, getInputFocus: false, searchedQuery: query });
    this.props.resetSearchResults();
  };

  /** Requests the results after they were cleared, by this screen or by a search opened on top of it. */
  readonly #startSearch = () => {
    const { search, navigation } = this.props;
    const { searchedQuery } = this.state;
    // Stops if nothing was cleared, if no search was made yet, or if another screen is in front.
    // In the last case the focus listener tries again later.
    if (!search.resetResults || !searchedQuery || !navigation.isFocused()) return;
    // Must be set before the fetch, since `#load` reads it when building the request.
    this.#requestId = generateUUID();
    analyticsSender.updateSourceMeta(searchedQuery);
    this.#fetchResultsWithNextPage();
  };

  /**
   * Also passed to the list for loading more, so the first page and the following ones go out with
   * the same query, filters and ids.
   */
  readonly #fetchResultsWithNextPage = () =>
    void this.#load(this.props.getSearchResults, this.state.searchedQuery, true);

  /** Returns whether there was anything to request. */
  #load(send: Props['getSearchResults'], query: string, loadMore: boolean): boolean {
    const ids = [this.#tapId, this.#requestId] as const;
    const request = send(query, loadMore, this.state.appliedFilters, false, undefined, ...ids);
    // A request that was not sent gives false, which tells the caller not to treat the query as
    // searched.
    if (!request) return false;
    // An empty answer leaves `hasFilters` as it was, so pills already shown stay and new ones do
    // not appear.
    this.whenResolved(request, (answer) => {
      if (answer) this.setState({ hasFilters: true });
    });
    return true;
  }

  readonly #onFilterValueChanged = (key: string, value: UnknownRecord | null) => {
    // Replaces the value of one filter and keeps the others. A null is stored under the key, not
    // removed: `{ context: a, order: b }` with 'order' and null becomes `{ context: a, order: null
    // }`. Clearing `dropdownItems` closes the modal in the same step.
    this.setState(({ appliedFilters }) => ({
      appliedFilters: { ...appliedFilters, [key]: value },
      dropdownItems: undefined,
    }));
    // Leads to a new request for the same `searchedQuery` with the new filters. Before the first
    // search there is no query, so nothing is sent.
    this.props.resetSearchResults();
  };

  /** On the phone the pills' own drop-downs offer the values instead. */
  readonly showFilterModal = (dropdownItems: SearchFilter) => this.setState({ dropdownItems });
  readonly handleFilterClose = () => this.setState({ dropdownItems: undefined });

  // Search bar

  readonly #onSearchTextChange = (text: string) => {
    // The bar also fires this callback for text set through props.
    if (text === this.state.query) return;
    this.setState({ query: text, forceSearchTextValue: false });
    this.#suggest(text);
  };

  readonly #onFocus = () => {
    const { getInputFocus, query } = this.state;
    // A repeated focus event must not throw away suggestions that are already showing.
    if (getInputFocus) return;
    // Suggestions in the store may date from an earlier input, so they are hidden until the
    // request below is answered.
    this.setState({ getInputFocus: true, hasSuggestions: false });
    this.#suggest(query);
  };

  /**
   * Waits for a pause in typing before it asks. Typing "a", "al" and "alg" less than 300 ms apart
   * sends one request, for "alg". Suggestions already shown stay until the answer comes, which
   * avoids a flicker between keystrokes.
   */
  #suggest(text: string) {
    const query = text.trim();
    // Comes before the test for empty text, so that clearing the bar also cancels the request for
    // what was there before.
    this.#stopSuggesting();
    if (!query) {
      this.setState({ hasSuggestions: false });
      return;
    }
    this.#stopSuggesting = this.after(TYPING_PAUSE, () => {
      const { getAutoCompleteElaboratedData, isVersion4 } = this.props;
      const request = getAutoCompleteElaboratedData(query, isVersion4, this.#tapId, generateUUID());
      // Without an answer the list falls back to the popular searches.
      this.whenResolved(request, (answer) => this.setState({ hasSuggestions: Boolean(answer) }));
    });
  }

  /** Hides the suggestions and shows the results again. */
  readonly #returnToResults = () => {
    // The return value tells `goBack` whether the press was used up. With results for "algebra"
    // and "geo" typed over it, the first press brings back "algebra" and its results; the next one
    // leaves the screen.
    const { getInputFocus, searchedQuery } = this.state;
    if (!getInputFocus || !searchedQuery || !this.props.navigation.isFocused()) return false;
    this.#stopSuggesting();
    // The typed text is dropped in favour of the query that the results belong to.
    this.setState({ getInputFocus: false, query: searchedQuery, forceSearchTextValue: true });
    return true;
  };

  protected override goBack() {
    if (!this.#returnToResults()) super.goBack();
  }

  // Suggestions

  /** People and syllabus nodes open directly; anything else starts a search. */
  readonly #onSuggestionItemClick = (suggestion: SearchResult) => {
    const { label, type, details } = suggestion;
    dismissKeyboard();
    // The navigation calls report whether a page was opened. A false from any part of this
    // expression leads to an ordinary search for the label.
    const isOpen =
      isOpenable(suggestion) &&
      (type === 'user'
        ? navigationHelper.gotoProfile(this.props.navigation, readText(details.username))
        : this.#openNode(details.level, readText(details.uid), readText(details.relative_link)));
    if (!isOpen) {
      this.#search(label);
      return;
    }
    // The prefetch counts as a search of its own, so it gets a new id before `#load` reads it.
    this.#requestId = generateUUID();
    // Existing results stay.
    if (this.#load(this.props.prefetchSearchResults, label, false)) this.setState({ searchedQuery: label });
  };

  readonly #onPopularItemClick = ({ label, type }: PopularSearch, index: number) => {
    this.#search(label);
    const version = this.props.search.searchMeta?.sv3_searchable_group;
    // Anything that is not marked 'recent' is reported as trending, in line with the icons in the
    // suggestion list.
    const kind = type === 'recent' ? 'Recent' : 'Trending';
    analyticsSender.sendRecentTrendingSelectedEvent(version, kind, index, label);
  };

  /** Opens a goal or a node below it. Higher levels have no screen. */
  #openNode(level: unknown, uid: string, relativeLink: string): boolean {
    const { navigation } = this.props;
    // The result matters to both callers: a false makes a pressed suggestion start a search, and
    // keeps a pressed topic from being reported as opened.
    switch (getLevelName(level)) {
      case OBJECTIVE:
        return navigationHelper.gotoRevampedGoal(navigation, uid, relativeLink);
      case TOPIC:
      case CONCEPT:
      case GROUP:
        return navigationHelper.gotoNewTopic(navigation, uid, relativeLink);
      default:
        return false;
    }
  }

  // Results

  readonly #actions: ResultActions = {
    onClickSuggestedQuery: this.#search,

    // This handler and those below read props and state when called, not when created. The object
    // can therefore stay the same for the life of the screen, which spares the memoised
    // `SearchResults` needless renders. It has to stand below `#search`, which it takes over
    // directly.
    handleCourseClick: (course) => {
      const { navigation, search } = this.props;
      if (course.forZelra) {
        navigationHelper.gotoZelraSalesCourseV1(navigation, course, 'Search');
      } else {
        // Falls back to 0 when the search data names no version.
        const version = search.searchMeta?.sv3_searchable_group ?? 0;
        navigationHelper.gotoCourse(navigation, course, { [KEYS.SEARCH_VERSION]: version });
      }
    },

    handleLessonClick: (lesson) => navigationHelper.gotoLesson(this.props.navigation, lesson),

    gotoZelraCoursePage: (course, index) => {
      const { navigation, user, currentGoal } = this.props;
      const extraEventsData = readParams(navigation).extraEventsData;
      sendCourseTap({ course, index, user, extraEventsData });
      courseAnalytics.sendCourseViewed(currentGoal?.uid, currentGoal?.name, course, 'Kovani Zelra');
      navigationHelper.gotoZelraSalesCourseV1(navigation, course, 'Search');
    },

    onPressZelraEducator: (username) =>
      navigationHelper.gotoZelraEducatorProfileScreen(this.props.navigation, username),

    handleTopicPress: ({ level, uid, name, relativeLink }, index) => {
      // Opens the page first and reports the event only if that worked, so levels without a screen
      // leave no trace in the analytics.
      if (!this.#openNode(level, uid, relativeLink)) return;
      // Takes the filters from the store and not from the state, which has a field of the same
      // name.
      const { appliedFilters, searchMeta } = this.props.search;
      const nameOf = (filter: string) => readText(readRecord(appliedFilters?.[filter]).name);
      // Both functions are called without their object below, so they must not depend on `this`.
      const { sendSearchSelectedForGoal, sendSearchSelectedForTopic } = analyticsSender;
      // The two events take the same arguments. A goal gets its own event; topics, concepts and
      // groups share the other.
      const send = getLevelName(level) === OBJECTIVE ? sendSearchSelectedForGoal : sendSearchSelectedForTopic;
      send(
        this.state.searchedQuery,
        nameOf('context'),
        nameOf('language'),
        nameOf('order'),
        uid,
        name,
        this.#initial.source,
        index,
        searchMeta,
      );
    },

    openProfile: (username) => navigationHelper.gotoProfile(this.props.navigation, username),

    handleEducatorFollowPress: ({ username, isFollowing, isEducator }) => {
      // The username may be missing, and without one there is nobody to follow. Nothing is sent
      // before the sign-in check has passed.
      if (!this.checkSignedIn() || !username) return;
      this.props.setFollowing(username, !isFollowing, isEducator);
    },

    // Passes on the query behind the results, which can differ from the text now in the bar.
    seeAll: (type) =>
      navigationHelper.gotoSearchResults(this.props.navigation, this.state.searchedQuery, type),
  };

  // Rendering

  protected override renderScreen() {
    const { theme, search, searchResults, navigation } = this.props;
    const { query, forceSearchTextValue, getInputFocus, searchedQuery, appliedFilters } = this.state;
    const { hasSuggestions, hasFilters, dropdownItems, isOffline } = this.state;
    // Also true before the first search, when there are no results to show. With an initial query
    // the bar is not focused, yet the first render still shows suggestions until `#search` has set
    // `searchedQuery`.
    const isSuggesting = getInputFocus || !searchedQuery;
    return (
      <ScreenWrapper>
        <KvView style={sheets(theme).top}>
          <SearchBar
            materialIconName="arrow-back"
            onBackPress={this._goBack}
            getInputFocus={getInputFocus}
            onFocus={this.#onFocus}
            searchTextValue={query}
            forceSearchTextValue={forceSearchTextValue}
            onSearchTextChange={this.#onSearchTextChange}
            onSubmit={() => this.#search(query)}
            placeholder={getPlaceHolderText(appliedFilters)}
            showClearButton={query !== ''}
            onPressClearButton={() => this.setState({ getInputFocus: true })}
          />
          {!hasFilters && !isSuggesting && !isOffline && !searchResults.loaded && <FilterPillsSkeleton />}
          {hasFilters && !isSuggesting && (
            <FilterPills
              filters={search.filters}
              appliedFilters={search.appliedFilters}
              onChoose={this.#onFilterValueChanged}
            />
          )}
        </KvView>
        {isOffline && this.getOfflineView(navigation)}
        {!isOffline && searchedQuery !== '' && (
          <KvView style={isSuggesting ? HIDDEN : FILLING}>
            <SearchResults
              query={searchedQuery}
              found={searchResults}
              search={search}
              actions={this.#actions}
              onLoadMore={this.#fetchResultsWithNextPage}
            />
          </KvView>
        )}
        {!isOffline && isSuggesting && (
          <SuggestionList
            query={query}
            suggestions={hasSuggestions ? search.suggestions : null}
            popularSearches={search.popularSearches}
            onSuggestionPress={this.#onSuggestionItemClick}
            onPopularPress={this.#onPopularItemClick}
          />
        )}
        {dropdownItems && (
          <FilterModal
            dropdownItems={dropdownItems}
            onChoose={this.#onFilterValueChanged}
            handleFilterClose={this.handleFilterClose}
          />
        )}
      </ScreenWrapper>
    );
  }
}

const FILLING = { flex: 1 };
/**
 * Hides the results without unmounting them, so the list keeps its own state while suggestions
 * cover it.
 */
const HIDDEN = { display: 'none' } as const;

/**
 * The raised `zIndex` keeps the bar and whatever drops down from the pills above the results,
 * which are drawn later and would otherwise cover them.
 */
const sheets = themedSheets((colors) => ({
  top: {
    zIndex: 1,
    backgroundColor: colors.bg,
    borderBottomWidth: 1,
    borderBottomColor: colors.divider,
  },
}));

/**
 * Passing the whole search slice makes the screen update when `resetResults` changes, which
 * `#startSearch` relies on. Without a type, `selectSearchResults` gives the main list and not one
 * of the lists for a single type. Any variation other than 'Control' counts as version 4.
 */
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  currentGoal: selectPageGoal(state, navigation),
  isVersion4: selectVariation(state, EXPERIMENT_KEYS.AUTO_COMPLETE_V4) !== 'Control',
  search: state.search,
  searchResults: selectSearchResults(state),
});

export default connectScreen('Search', mapState, actions, SearchScreen);
