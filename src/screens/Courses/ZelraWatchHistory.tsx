import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { zelraWatchHistory } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { LiveClassCard } from '@kovani/app/ui-components/composite/LiveClassCard/LiveClassCard';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { onHostEvent } from '@kovani/platform/host';
import { dayHeading } from './historyDays';

const actions = {
  loadMore: zelraWatchHistory.loadMore,
  reload: zelraWatchHistory.refresh,
  update: zelraWatchHistory.update,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /** Stays set after the first refresh, so later refreshes keep the scroll position. */
  readonly scrollToTop: boolean;
}

/** The classes watched and tests attempted under the subscription, grouped by day. */
class ZelraWatchHistory extends BaseScreen<Props, State> {
  override state: State = { scrollToTop: false };

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ZELRA_WATCH_HISTORY_SCREEN_LOAD);
    this.addSubscriptions(onHostEvent('onRefreshTriggered', this.#refresh));
    // The learner may have watched something since the history was last open.
    this.loadAndKeepCurrent(() => this.props.update());
  }

  readonly #loadMore = () => this.props.loadMore();

  readonly #refresh = () => {
    this.refresh(
      () => this.props.reload(),
      () => this.setState({ scrollToTop: true }),
    );
  };

  readonly #open = (item: ProgrammeItem) => {
    const { navigation, currentGoal } = this.props;
    this.updateOnReturn();
    if (item.type !== 'Lesson') {
      navigationHelper.goToTestSeriesInstructionsScreen(navigation, item.uid);
      return;
    }
    const courseId = item.programme?.uid ?? '';
    const lesson = { type: 'post', courseId, properties: item.getLiveClassProps() };
    navigationHelper.goToZelraLesson(navigation, lesson, courseId, currentGoal?.uid ?? '', {
      throughSubscription: true,
    });
  };

  readonly #renderEntry = (entry: ProgrammeItem, index: number) => {
    const heading = dayHeading(entry, this.props.history.results[index - 1]);
    return (
      <>
        {heading && (
          <>
            <H2 text={heading} style={HEADING} />
            <Divider />
          </>
        )}
        {/* The heading's day is that of the attempt, so the class's own time would be misread. */}
        <LiveClassCard liveClass={entry} showClassScheduleTime={false} onPress={this.#open} />
      </>
    );
  };

  protected override renderScreen() {
    return (
      <ScreenWrapper>
        <PaginatedList
          id="watchHistory"
          paginate={this.props.history}
          renderItem={this.#renderEntry}
          loadMore={this.#loadMore}
          renderEmpty
          renderCustomEmptyView={renderEmptyHistory}
          overScrollMode="never"
          refreshing={this.status === 'refreshing'}
          onRefresh={this.#refresh}
          scrollToTop={this.state.scrollToTop}
        />
      </ScreenWrapper>
    );
  }
}

const renderEmptyHistory = () => (
  <KvView style={EMPTY}>
    <EmptyStateCard title="No Watch History" subTitle="Classes you have watched will show up here" />
  </KvView>
);

const HEADING = {
  paddingHorizontal: T.SPACING_SMALL,
  paddingTop: T.SPACING_MEDIUM,
  paddingBottom: T.SPACING_TINY,
};
const EMPTY = { flex: 1, justifyContent: 'center' } as const;

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  currentGoal: selectPageGoal(state, navigation),
  history: zelraWatchHistory.select(state),
});

export default connectScreen('ZelraWatchHistory', mapState, actions, ZelraWatchHistory);
