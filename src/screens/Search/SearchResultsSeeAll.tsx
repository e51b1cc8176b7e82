/*
 * Lists the search results of one type, either educators or subscription courses, for a query
 * taken from the navigation parameters. The type picks both the filters of the request and the
 * list in the store, so the two have to agree. Mounting clears that list and requests results,
 * scrolling requests more through the same method, and unmounting clears it again. Because the
 * list is shared through the store, the screen also watches for it being emptied from elsewhere
 * and then loads it afresh.
 */
import Programme from '@kovani/app/models/course/Programme';
import User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { SearchFilters } from '@kovani/app/services/endpoints/search';
import { setFollowing } from '@kovani/app/store/slices/profile';
import {
  type FoundItem,
  getSearchResults,
  resetSearchResults,
  type SeeAllType,
  selectSearchResults,
} from '@kovani/app/store/slices/search';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { readText } from '@kovani/platform/read';
import { EducatorResult } from './EducatorResult';
import { ProgrammeResult } from './ProgrammeResult';

const readParams = paramsReader('SearchResultsSeeAll', { query: readText, filterType: readText });

/**
 * Fixed filters for each type. The learner cannot change them on this screen.
 */
const FILTERS: Readonly<Record<SeeAllType, SearchFilters>> = {
  zelra: {
    context: { context: 'zelra_only' },
    entity_type: { id: 'all' },
    language: { id: 'any' },
  },
  educators: {
    context: { context: 'generic' },
    entity_type: { id: 'educators' },
    language: { id: 'any' },
  },
};

/**
 * Any parameter other than 'zelra', a missing one included, means educators.
 */
const typeOf = ({ navigation }: ScreenProps): SeeAllType =>
  readParams(navigation).filterType === 'zelra' ? 'zelra' : 'educators';

const actions = { getSearchResults, resetSearchResults, setFollowing };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** All results of one type: educators or subscription courses. */
class SearchResultsSeeAll extends BaseScreen<Props, BaseScreenState> {
  override state: BaseScreenState = {};

  /**
   * Read once at construction, so the query and type stay the same for the life of the screen.
   */
  readonly #type = typeOf(this.props);
  readonly #query = readParams(this.props.navigation).query;

  /**
   * The reset comes first, so that results left over from another query are not taken for the
   * start of this list.
   */
  protected override onScreenMount() {
    this.props.resetSearchResults(this.#type);
    this.#fetchResultsWithNextPage();
  }

  override componentDidUpdate() {
    const { searchResults, navigation } = this.props;
    // A search opened on top of this one clears the shared list.
    const isEmptied = !searchResults.loaded && !searchResults.isFetching;
    // `isFetching` in the test above keeps an update during a running request from sending a
    // second one. The focus test leaves the shared list to the search on top for as long as that
    // one is in front.
    if (isEmptied && navigation.isFocused()) this.#fetchResultsWithNextPage();
  }

  protected override onScreenUnmount() {
    this.props.resetSearchResults(this.#type);
  }

  /**
   * Serves for the first request as well as for further pages. As an arrow field it keeps its
   * `this` when handed to the list as `loadMore`.
   */
  readonly #fetchResultsWithNextPage = () =>
    this.props.getSearchResults(this.#query, true, FILTERS[this.#type], false, this.#type);

  readonly #openProfile = (username: string) => navigationHelper.gotoProfile(this.props.navigation, username);

  /**
   * The sign-in check runs first, so a signed-out learner gets no further. The value sent is the
   * opposite of the current state: pressing on a followed educator unfollows.
   */
  readonly #handleEducatorFollowPress = ({ username, isFollowing, isEducator }: User) => {
    if (!this.checkSignedIn() || !username) return;
    this.props.setFollowing(username, !isFollowing, isEducator);
  };

  protected override renderScreen() {
    return (
      <ScreenWrapper>
        <PaginatedList
          id="search_list"
          seperator
          paginate={this.props.searchResults}
          renderItem={this.#renderResult}
          renderEmpty
          emptyMsg="No results found"
          loadMore={this.#fetchResultsWithNextPage}
        />
      </ScreenWrapper>
    );
  }

  readonly #renderResult = (result: FoundItem) => {
    if (result instanceof User) {
      return (
        <EducatorResult
          educator={result}
          onProfilePress={this.#openProfile}
          onFollow={this.#handleEducatorFollowPress}
        />
      );
    }
    const { navigation } = this.props;
    // The list type allows other kinds of item than the two drawn here. Those render as nothing.
    if (!(result instanceof Programme)) return null;
    return (
      <ProgrammeResult
        programme={result}
        onPress={() => navigationHelper.gotoZelraSalesCourseV1(navigation, result, 'Search')}
        onEducatorPress={(username) => navigationHelper.gotoZelraEducatorProfileScreen(navigation, username)}
      />
    );
  };
}

/**
 * Uses `typeOf` just as the `#type` field does, so the screen reads the same list that it resets
 * and fills.
 */
const mapState = (state: RootState, props: ScreenProps) => ({
  user: selectUser(state),
  searchResults: selectSearchResults(state, typeOf(props)),
});

export default connectScreen('SearchResultsSeeAll', mapState, actions, SearchResultsSeeAll);
