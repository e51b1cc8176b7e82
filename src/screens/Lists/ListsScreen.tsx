/*
 * Shows the course lists of one owner, either a topology node or an educator, as a paginated list
 * of cards. The owner is worked out from the navigation params and decides which store slice is
 * read, which one is loaded and what the opened list is told about where it came from. Loading
 * starts on mounting, and further pages are asked for by the list itself through the same action.
 */
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type CourseList from '@kovani/app/models/course/CourseList';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { educatorLists, selectEducatorLists } from '@kovani/app/store/slices/profile';
import { topologyNodeLists } from '@kovani/app/store/slices/topology';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { readFlag, readText } from '@kovani/platform/read';
import { ListItemCard } from './ListItemCard';

const readParams = paramsReader('Lists', {
  topicId: readText,
  // Keeps a missing param apart from a false one, which ownerIn needs to know when it may decide
  // by the topicId.
  isTopology: (value) => (value === undefined ? undefined : readFlag(value)),
  educatorUid: readText,
  educatorUsername: readText,
});

/** Whose lists are shown: those of a topic or goal, or those of an educator. */
interface Owner {
  readonly isTopology: boolean;
  readonly topicId: string;
  /**
   * Used for loading only, while the store entry is found by educatorUsername.
   */
  readonly educatorUid: string;
  readonly educatorUsername: string;
}

/**
 * An explicit isTopology wins. Without it, a non-empty topicId means a topology node and an empty
 * one an educator, so a link with only a topicId works.
 */
function ownerIn({ navigation }: ScreenProps): Owner {
  const { topicId, isTopology, educatorUid, educatorUsername } = readParams(navigation);
  return {
    isTopology: isTopology ?? topicId !== '',
    topicId,
    educatorUid,
    educatorUsername,
  };
}

/**
 * Has to branch as loadLists does, or the page would load one owner's lists and read another's.
 */
const selectLists = (state: RootState, { isTopology, topicId, educatorUsername }: Owner) =>
  isTopology ? topologyNodeLists.select(state, topicId) : selectEducatorLists(state, educatorUsername);

/**
 * One action covers the first page and later ones, so the choice of slice is made in one place for
 * both.
 */
const loadLists = (how: 'load' | 'loadMore', owner: Owner) =>
  owner.isTopology
    ? topologyNodeLists[how](owner.topicId)
    : educatorLists[how](owner.educatorUid, owner.educatorUsername);

const actions = { loadLists };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** All lists of a topic, a goal or an educator. */
class ListsScreen extends BaseScreen<Props> {
  /**
   * Worked out once for loading and opening. The mapState function can't reach this field and
   * derives the owner again from the same params.
   */
  readonly #owner = ownerIn(this.props);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.LISTS_SCREEN_LOAD);
    this.props.loadLists('load', this.#owner);
  }

  readonly #loadMore = () => this.props.loadLists('loadMore', this.#owner);

  readonly #open = ({ uid }: CourseList) => {
    const { isTopology, topicId, educatorUsername } = this.#owner;
    // Only the side that applies is passed on, so the list page gets either a node's uid or an
    // educator's username.
    const owner = isTopology ? { topologyListsUID: topicId } : { educatorUsername };
    navigationHelper.gotoList(this.props.navigation, uid, owner);
  };

  /**
   * The save icon is asked for in every variation but the control one.
   */
  readonly #renderList = (list: CourseList) => (
    <ListItemCard
      list={list}
      showBookmarkIcon={this.props.variation !== EXPERIMENT_KEYS.CONTROL_VARIATION}
      onPress={this.#open}
    />
  );

  protected override renderScreen() {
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
      </ScreenWrapper>
    );
  }
}

/**
 * A learner without an entry for this experiment is given the TEST2 variation and not the control
 * one.
 */
const mapState = (state: RootState, props: ScreenProps) => ({
  lists: selectLists(state, ownerIn(props)),
  variation:
    entryOf(state.user.experiments, EXPERIMENT_KEYS.LISTS_IN_TOPOLOGY) ?? EXPERIMENT_KEYS.TEST2_VARIATION,
});

export default connectScreen('Lists', mapState, actions, ListsScreen);
