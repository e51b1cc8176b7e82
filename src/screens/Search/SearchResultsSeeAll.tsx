import Programme from '@kovani/app/models/Programme';
import User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { SearchFilters } from '@kovani/app/services/endpoints/search';
import { toggleFollowUser } from '@kovani/app/store/slices/profile';
import {
  getSearchResults,
  resetSearchResults,
  type SeeAllType,
  selectSearchResults,
  updateFollowEducator,
} from '@kovani/app/store/slices/search';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readPath, readText } from '@kovani/platform/read';
import { EducatorResult } from './EducatorResult';
import { ProgrammeResult } from './ProgrammeResult';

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

const typeOf = ({ navigation }: ScreenProps): SeeAllType =>
  navigation.getParam('filterType') === 'zelra' ? 'zelra' : 'educators';

const actions = { getSearchResults, resetSearchResults, toggleFollowUser, updateFollowEducator };

type Props = BaseScreenProps & BoundActionCreators<typeof actions> & ReturnType<typeof mapState>;

/** Everything of one kind that a search found: educators, or courses of the subscription. */
class SearchResultsSeeAll extends BaseScreen<Props, BaseScreenState> {
  override state: BaseScreenState = {};

  readonly #type = typeOf(this.props);
  readonly #query = readText(this.props.navigation.getParam('query'));

  protected override onScreenMount() {
    this.props.resetSearchResults(this.#type);
    this.#loadMore();
  }

  override componentDidUpdate() {
    const { searchResults, navigation } = this.props;
    // Another search that was opened above this one leaves the list empty.
    const isEmptied = !searchResults.loaded && !searchResults.isFetching;
    if (isEmptied && navigation.isFocused()) this.#loadMore();
  }

  protected override onScreenUnmount() {
    this.props.resetSearchResults(this.#type);
  }

  readonly #loadMore = () =>
    this.props.getSearchResults(this.#query, true, FILTERS[this.#type], false, this.#type);

  readonly #openProfile = (username: string) => navigationHelper.gotoProfile(this.props.navigation, username);

  /** The label changes once the server has agreed. */
  readonly #follow = ({ username, isFollowing, isEducator }: User) => {
    if (!this.checkSignedIn() || !username) return;
    const request = this.props.toggleFollowUser(username, isFollowing ? 'unfollow' : 'follow', isEducator);
    this.whenResolved(request, (answer) => {
      if (answer) this.props.updateFollowEducator(username, !isFollowing);
    });
  };

  override render() {
    if (this.state.isOffline) return this.getOfflineView();
    return (
      <ScreenWrapper>
        <PaginatedList
          id="search_list"
          seperator
          paginate={this.props.searchResults}
          keyProperty="value.uid"
          renderItem={this.#renderResult}
          renderEmpty
          emptyMsg="No results found"
          loadMore={this.#loadMore}
        />
        {this.state.showLoginModal && this._renderLoginModal()}
      </ScreenWrapper>
    );
  }

  readonly #renderResult = (result: unknown) => {
    if (this.#type === 'educators') {
      const educator = new User(readPath(result, 'value'));
      return (
        <EducatorResult educator={educator} onProfilePress={this.#openProfile} onFollow={this.#follow} />
      );
    }
    const { navigation } = this.props;
    const programme = new Programme(readPath(result, 'value.programme'));
    return (
      <ProgrammeResult
        programme={programme}
        onPress={() => navigationHelper.gotoZelraSalesCourseV1(navigation, programme, 'Search')}
        onEducatorPress={(username) => navigationHelper.gotoZelraEducatorProfileScreen(navigation, username)}
      />
    );
  };
}

const mapState = (state: RootState, props: ScreenProps) => ({
  user: selectUser(state),
  searchResults: selectSearchResults(state, typeOf(props)),
});

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(actions, dispatch, 'SearchResultsSeeAll'),
  'SearchResultsSeeAll',
)(withKvTheme(SearchResultsSeeAll));
