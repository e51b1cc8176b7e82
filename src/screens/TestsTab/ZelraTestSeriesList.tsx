import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { isGTPGoal } from '@kovani/app/models/learnerGoals';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import {
  fetchGoalInfo,
  testSeriesList,
  updateTestsListingScreenSelectedFilterIndex,
} from '@kovani/app/store/slices/zelra';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { EmptyNote } from '@kovani/app/ui-components/status/EmptyNote';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { readFlag, readText } from '@kovani/platform/read';
import { openHostTests } from './openHostTests';
import { PlansOffer } from './PlansOffer';
import { SeriesCard } from './SeriesCard';
import { FilterRow, filterValue, TestsPlaceholder } from './tabParts';
import { seriesCards, type TabSection } from './tabSections';

const SCREEN = 'ZelraTestSeriesList';

const readParams = paramsReader(['ZelraTestSeriesList', 'ZelraTestSeriesListTestsTab'], {
  goalId: readText,
  isTestExperienceOptimisationExpEnabled: readFlag,
});

const actions = {
  handleEvent,
  loadList: testSeriesList.load,
  loadMore: testSeriesList.loadMore,
  updateList: testSeriesList.update,
  refreshList: testSeriesList.refresh,
  fetchGoalInfo,
  findTopologyNode,
  selectFilter: updateTestsListingScreenSelectedFilterIndex,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const goalUid = readParams(navigation).goalId || (selectPageGoal(state, navigation)?.uid ?? '');
  const selectedFilterIndex = entryOf(state.zelra.testsListingScreenSelectedFilterIndex, goalUid) ?? 0;
  return {
    goalUid,
    goal: selectTopologyNode(state, goalUid),
    selectedFilterIndex,
    list: testSeriesList.select(state, goalUid, filterValue(selectedFilterIndex)),
    hasPlan: goalAccess(selectUser(state), goalUid).hasPlan,
  };
}

/** All test series of a goal. */
class ZelraTestSeriesList extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly handleEvent = eventReporter(this, SCREEN);

  protected override onScreenMount() {
    const { navigation, goalUid, hasPlan } = this.props;
    if (isGTPGoal(goalUid)) {
      openHostTests(goalUid, hasPlan);
      return this.goBack();
    }
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TEST_SERIES_SEE_ALL_SCREEN_LOAD);
    this.#selectFilter(0);
    this.keepCurrent(() => this.props.updateList(goalUid, filterValue(this.props.selectedFilterIndex)));
    this.props.fetchGoalInfo(goalUid);
    this.props.findTopologyNode(goalUid);
    navigation.setParams({ getCurrentGoal: () => this.props.goal ?? { uid: goalUid } });
  }

  readonly #selectFilter = (index: number) => {
    const { goalUid } = this.props;
    this.props.selectFilter({ goalUid, index });
    this.props.loadList(goalUid, filterValue(index));
  };

  readonly #renderRow = (row: TabSection, index: number) => {
    const { navigation, goalUid, goal } = this.props;
    const shared = { navigation, goal: { uid: goalUid, name: goal?.name ?? '' }, screenName: SCREEN };
    return row.type === 'TEST_SERIES_CARD' ? (
      <SeriesCard
        {...shared}
        series={row.data}
        index={index}
        isLinkMode={readParams(navigation).isTestExperienceOptimisationExpEnabled}
      />
    ) : (
      <PlansOffer {...shared} source="Test Series List Screen" eventRedirection={this.handleEvent} />
    );
  };

  #renderList() {
    const { goalUid, list, selectedFilterIndex, hasPlan } = this.props;
    const filter = filterValue(selectedFilterIndex);
    if (list.pageCount === 0) {
      return list.failed ? (
        <FailureView text={list.reason} onRetry={() => this.#selectFilter(selectedFilterIndex)} />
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
        paginate={{ ...list, results: seriesCards(list.results, !hasPlan) }}
        keyProperty="uid"
        renderItem={this.#renderRow}
        loadMore={() => this.props.loadMore(goalUid, filter)}
        refreshing={this.status === 'refreshing'}
        onRefresh={() => this.refresh(() => this.props.refreshList(goalUid, filter))}
      />
    );
  }

  protected override renderScreen() {
    return (
      <ScreenWrapper bottombar={this.props.navigation.state.routeName === 'ZelraTestSeriesListTestsTab'}>
        <FilterRow selectedIndex={this.props.selectedFilterIndex} onSelect={this.#selectFilter} />
        {this.#renderList()}
      </ScreenWrapper>
    );
  }
}

export default connectScreen(SCREEN, mapState, actions, ZelraTestSeriesList);
