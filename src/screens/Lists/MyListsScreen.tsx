import type CourseList from '@kovani/app/models/course/CourseList';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { createdLists, library, selectLibraryLists } from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { ListItemCard } from './ListItemCard';

const SAVED = 0;
const TABS = ['Saved', 'Created'];

const actions = {
  loadCreated: createdLists.load,
  loadMoreCreated: createdLists.loadMore,
  resetCreated: createdLists.reset,
  loadLibrary: library.load,
  loadMoreOfLibrary: library.loadMore,
  resetLibrary: library.reset,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly activeTab: number;
}

/** The learner's saved lists and own lists. */
class MyListsScreen extends BaseScreen<Props, State> {
  override state: State = { activeTab: SAVED };

  protected override onScreenMount() {
    this.props.resetCreated();
    this.props.resetLibrary(T.STORY_TYPE_LIST);
    this.props.loadCreated();
    this.#loadSaved();
    // The learner may have saved a list on a page above.
    this.addSubscriptions(this.props.navigation.addListener('focus', this.#loadSaved));
  }

  readonly #loadSaved = () => void this.props.loadLibrary(T.STORY_TYPE_LIST);

  readonly #open = ({ uid }: CourseList) =>
    navigationHelper.gotoList(this.props.navigation, uid, { isFromMyLibrary: true });

  readonly #renderList = (list: CourseList) => <ListItemCard list={list} onPress={this.#open} />;
  readonly #loadMoreSaved = () => this.props.loadMoreOfLibrary(T.STORY_TYPE_LIST);
  readonly #loadMoreCreated = () => this.props.loadMoreCreated();

  protected override renderScreen() {
    const { savedLists, createdLists } = this.props;
    const { activeTab } = this.state;
    if (!savedLists.loaded || !createdLists.loaded) return this.getLoader();
    return (
      <ScreenWrapper>
        <Tabs
          tabs={TABS}
          active={activeTab}
          showTabsContent={false}
          onPress={(tab) => this.setState({ activeTab: tab })}
        />
        {activeTab === SAVED ? (
          <PaginatedList
            id="saved_lists"
            paginate={savedLists}
            loadMore={this.#loadMoreSaved}
            renderItem={this.#renderList}
            seperator
            renderEmpty
            emptyMsg="No saved lists found"
          />
        ) : (
          <PaginatedList
            id="created_lists"
            paginate={createdLists}
            loadMore={this.#loadMoreCreated}
            renderItem={this.#renderList}
            seperator
            renderEmpty
            emptyMsg="No created lists found"
          />
        )}
      </ScreenWrapper>
    );
  }
}

const mapState = (state: RootState) => ({
  savedLists: selectLibraryLists(state),
  createdLists: createdLists.select(state),
});

export default connectScreen('MyLists', mapState, actions, MyListsScreen);
