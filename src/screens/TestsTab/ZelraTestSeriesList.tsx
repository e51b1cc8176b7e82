import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { isGTPGoal } from '@kovani/app/models/learnerGoals';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import { fetchGoalInfo, updateTestsListingScreenSelectedFilterIndex } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { EmptyNote } from '@kovani/app/ui-components/status/EmptyNote';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { readFlag, readText } from '@kovani/platform/read';
import { filterValue, SeriesCards, type SeriesState, selectSeriesProps, seriesActions } from './SeriesCards';
import { FilterRow, TestsPlaceholder } from './tabParts';
import { seriesCards, type TabSection } from './tabSections';

const SCREEN = 'ZelraTestSeriesList';

const readParams = paramsReader({ goalId: readText, isTestExperienceOptimisationExpEnabled: readFlag });

const actions = {
  ...seriesActions,
  fetchGoalInfo,
  findTopologyNode,
  selectFilter: updateTestsListingScreenSelectedFilterIndex,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const goalUid = readParams(navigation).goalId || (selectCurrentGoal(state)?.uid ?? '');
  return {
    ...selectSeriesProps(state, goalUid, state.zelra.testsListingScreenSelectedFilterIndex),
    goal: selectTopologyNode(state, goalUid),
  };
}

type State = BaseScreenState & SeriesState;

/** All test series of a goal. */
class ZelraTestSeriesList extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  readonly #cards: SeriesCards = new SeriesCards(this, {
    screenName: SCREEN,
    source: 'Test Series List Screen',
    goalName: () => this.props.goal?.name ?? '',
    isLinkMode: () => readParams(this.props.navigation).isTestExperienceOptimisationExpEnabled,
  });

  protected override onScreenMount() {
    const { navigation, goalUid } = this.props;
    if (isGTPGoal(goalUid)) {
      this.#cards.handOver();
      return this.goBack();
    }
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TEST_SERIES_SEE_ALL_SCREEN_LOAD);
    this.#selectFilter(0);
    this.props.fetchGoalInfo(goalUid);
    this.props.findTopologyNode(goalUid);
    navigation.setParams({ getCurrentGoal: () => this.props.goal ?? { uid: goalUid } });
  }

  #fetch(isFromStart: boolean, filterIndex = this.props.selectedFilterIndex) {
    return this.props.getTestSeriesList(this.props.goalUid, filterValue(filterIndex), true, isFromStart);
  }

  readonly #selectFilter = (index: number) => {
    this.props.selectFilter(index);
    this.load(this.#fetch(true, index));
  };

  readonly #renderRow = (row: TabSection, index: number) =>
    row.type === 'TEST_SERIES_CARD' ? this.#cards.renderCard(row.data, index) : this.#cards.renderOffer();

  #renderList() {
    const { testSeriesList: list, selectedFilterIndex } = this.props;
    if (list.pageCount === 0) {
      return this.status === 'failed' ? (
        <FailureView onRetry={() => this.#selectFilter(selectedFilterIndex)} />
      ) : (
        <TestsPlaceholder />
      );
    }
    if (list.results.length === 0) {
      const hint = selectedFilterIndex > 0 ? ' Try changing the filters.' : '';
      return <EmptyNote picture="emptyList" text={`No test series available at this moment.${hint}`} />;
    }
    return (
      <PaginatedList
        id={String(selectedFilterIndex)}
        paginate={{
          ...list,
          results: seriesCards(list.results, this.#cards.access.needsPlan, false),
        }}
        keyProperty="uid"
        renderItem={this.#renderRow}
        loadMore={() => this.#fetch(false)}
        refreshing={this.status === 'refreshing'}
        onRefresh={() => this.refresh(this.#fetch(true))}
      />
    );
  }

  protected override renderScreen() {
    return (
      <ScreenWrapper bottombar={this.props.navigation.state.routeName === 'ZelraTestSeriesListTestsTab'}>
        <FilterRow selectedIndex={this.props.selectedFilterIndex} onSelect={this.#selectFilter} />
        {this.#renderList()}
        {this.#cards.renderDialogs()}
      </ScreenWrapper>
    );
  }
}

export default connectScreen(SCREEN, mapState, actions, ZelraTestSeriesList);
