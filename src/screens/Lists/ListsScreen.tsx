import { readRecord, readText } from '@kovani/platform/read';
import { EXPERIMENT_KEYS } from '../../analytics/experimentKeys';
import { interactionTimer } from '../../analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '../../analytics/loadNames';
import type CourseList from '../../models/CourseList';
import { courseListOf } from '../../models/modelOf';
import { navigationHelper } from '../../navigation/navigationHelper';
import type { ScreenProps } from '../../navigation/types';
import { BaseScreen, type BaseScreenProps } from '../../screen-frame/BaseScreen';
import { EVENT_BUS_LIST_SAVE, eventBus } from '../../services/eventBus';
import { selectList } from '../../store/paginatorState';
import { bookmarkEducatorListItem, getEducatorLists } from '../../store/slices/profile';
import { bookmarkTopologyListItem, getTopologyNodeLists } from '../../store/slices/topology';
import { selectLaunchProperties, selectUser } from '../../store/slices/user';
import { toggleBookmarkItem } from '../../store/slices/userFeed';
import { entryOf } from '../../store/sliceTools';
import type { RootState } from '../../store/store';
import { type BoundActionCreators, custombindActionCreators, customConnect } from '../../store/storeHelpers';
import { THEME_CONSTANTS as T, withKvTheme } from '../../ui-components/KvPrimitives';
import { PaginatedList } from '../../ui-components/PaginatedList';
import { ScreenWrapper } from '../../ui-components/ScreenWrapper';
import { getAppropriateParams } from '../../utils/getAppropriateParams';
import { ListItemCard } from './ListItemCard';

/** Whose lists are shown: those of a topic or goal, or those of an educator. */
interface Owner {
  readonly isTopology: boolean;
  readonly topicId: string;
  readonly educatorUid: string;
  readonly educatorUsername: string;
}

function ownerIn({ navigation }: ScreenProps): Owner {
  const params = readRecord(getAppropriateParams({ navigation }));
  const topicId = readText(params.topicId);
  return {
    isTopology: params.isTopology === undefined ? topicId !== '' : params.isTopology === true,
    topicId,
    educatorUid: readText(params.educatorUid),
    educatorUsername: readText(params.educatorUsername),
  };
}

const selectLists = (state: RootState, { isTopology, topicId, educatorUsername }: Owner) =>
  isTopology
    ? selectList(state, 'topologyNodeLists', topicId)
    : selectList(state, 'educatorLists', educatorUsername);

const getLists = ({ isTopology, topicId, educatorUid, educatorUsername }: Owner, loadMore = false) =>
  isTopology
    ? getTopologyNodeLists(topicId, loadMore)
    : getEducatorLists(educatorUid, educatorUsername, loadMore);

/** The list is saved now or not; without a value its mark turns. */
const markList = ({ isTopology, topicId, educatorUsername }: Owner, uid: string, isSaved?: boolean) =>
  isTopology
    ? bookmarkTopologyListItem(topicId, uid, isSaved)
    : bookmarkEducatorListItem(educatorUsername, uid, isSaved);

const actions = { getLists, markList, toggleBookmarkItem };

type Props = BaseScreenProps & ReturnType<typeof mapState> & BoundActionCreators<typeof actions>;

/** All lists of a topic, a goal or an educator. */
class ListsScreen extends BaseScreen<Props> {
  readonly #owner = ownerIn(this.props);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.LISTS_SCREEN_LOAD);
    this.until(
      eventBus.subscribe(EVENT_BUS_LIST_SAVE, (uid, isSaved) => {
        if (uid) this.props.markList(this.#owner, uid, isSaved);
      }),
    );
    this.props.getLists(this.#owner);
  }

  readonly #loadMore = () => this.props.getLists(this.#owner, true);

  readonly #open = ({ uid }: CourseList) => {
    const { isTopology, topicId, educatorUsername } = this.#owner;
    navigationHelper.gotoList(
      this.props.navigation,
      uid,
      isTopology ? topicId : '',
      isTopology ? '' : educatorUsername,
    );
  };

  readonly #save = (list: CourseList) => {
    const { goalUid } = this.props;
    if (this.checkSignedIn() && goalUid) {
      this.props.toggleBookmarkItem(list, T.STORY_TYPE_LIST, goalUid, markList(this.#owner, list.uid));
    }
  };

  readonly #renderList = (record: unknown) => (
    <ListItemCard
      list={courseListOf(record)}
      showBookmarkIcon={this.props.variation !== EXPERIMENT_KEYS.CONTROL_VARIATION}
      onPress={this.#open}
      onBookmarkPress={this.#save}
    />
  );

  override render() {
    if (this.state?.isOffline) return this.getOfflineView();
    return (
      <ScreenWrapper>
        <PaginatedList
          paginate={this.props.lists}
          loadMore={this.#loadMore}
          renderItem={this.#renderList}
          seperator
          renderEmpty
          emptyMsg="No lists found"
        />
        {this.state?.showLoginModal && this._renderLoginModal()}
      </ScreenWrapper>
    );
  }
}

const mapState = (state: RootState, props: ScreenProps) => ({
  user: selectUser(state),
  goalUid: selectLaunchProperties(state).user_default_goal_id,
  lists: selectLists(state, ownerIn(props)),
  variation:
    entryOf(state.user.experiments, EXPERIMENT_KEYS.LISTS_IN_TOPOLOGY) ?? EXPERIMENT_KEYS.TEST2_VARIATION,
});

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(actions, dispatch, 'Lists'),
  'Lists',
)(withKvTheme(ListsScreen));
