/*
 * Shows the ranking of one test in tabs, live and overall. The outer screen reads the route's
 * parameters and hands them on to each tab; the page inside a tab reads them back from its own
 * navigation, derives the rank type from the tab's route name and selects its list from the store.
 * Objective tests with enough results get a podium above the rows, while subjective ones show
 * every leader as a row.
 */
import { scoreParts, TestLeaderboardCard } from '@kovani/app/components/testReports/TestLeaderboardCard';
import type { TestLeaderboardEntry } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { Navigation, ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { openUserProfile } from '@kovani/app/store/slices/leaderboardActions';
import { selectUserTestRank } from '@kovani/app/store/slices/quiz';
import { quizNewLeaderboard } from '@kovani/app/store/slices/quiz/lists';
import type { RootState } from '@kovani/app/store/store';
import { LeaderboardTabBar } from '@kovani/app/ui-components/composite/leaderboard/LeaderboardTabBar';
import { PODIUM_SIZE, Podium, TopLeaderCard } from '@kovani/app/ui-components/composite/leaderboard/Podium';
import { type TopTabBarProps, TopTabs } from '@kovani/app/ui-components/controls/TopTabs';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { readFlag, readText } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';

/**
 * The page inside a tab goes through this same reader, so a tab's parameters must carry quizId as
 * well.
 */
const readParams = paramsReader(['TestLeaderboardScreen', 'TestLeaderboardScreenV2'], {
  quizId: required(readText),
  isLive: readFlag,
  isGTP: readFlag,
  showRankNA: readFlag,
});
/**
 * The outer screen works this flag out from its route name and puts it among the tab's parameters,
 * from where the page reads it.
 */
const readKind = screenParamsReader({ isSubjective: readFlag });
const actions = {
  refresh: quizNewLeaderboard.refresh,
  loadMore: quizNewLeaderboard.loadMore,
  openUserProfile,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId, showRankNA } = readParams(navigation);
  const { isSubjective } = readKind(navigation);
  // The tab's route name chooses the ranking: 'Live' asks for type 1 and any other name for type
  // 0. A renamed live tab would therefore show the overall ranking.
  const rankType = navigation.state.routeName === 'Live' ? 1 : 0;
  return {
    quizId,
    rankType,
    isSubjective,
    showRankNA,
    list: quizNewLeaderboard.select(state, quizId, rankType, isSubjective),
    own: selectUserTestRank(state, quizId, rankType),
  };
}

/** The live or the overall ranking, with the learner's own rank pinned below. */
class RankingPage extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * These three values identify one list, in the order that select, refresh and loadMore take
   * them. They are fixed when the page is constructed, so a mounted page keeps asking for the same
   * ranking.
   */
  readonly #query = [this.props.quizId, this.props.rankType, this.props.isSubjective] as const;

  protected override onScreenMount() {
    this.load(() => this.props.refresh(...this.#query));
  }

  /**
   * The title ends with a space, and the test for this screen matches it with that space.
   */
  readonly #openSolution = ({ fullName, pdfUrl }: TestLeaderboardEntry) =>
    navigationHelper.gotToSubjectiveViewPdfScreen(
      this.props.navigation,
      `${inserted(fullName)}'s Solution `,
      pdfUrl,
    );

  /**
   * The podium calls this for each place it draws, which keeps the tap and the store action in
   * this page. Being an arrow function, it can be passed on without losing its instance.
   */
  readonly #renderPlace = (leader: TestLeaderboardEntry, rankIndex: number) => {
    const { marks, time } = scoreParts(leader);
    return (
      <TopLeaderCard
        leader={leader}
        rankIndex={rankIndex}
        onPress={() => this.props.openUserProfile(leader.username)}
      >
        <Span text={marks} />
        {time ? <Span text={time} /> : null}
      </TopLeaderCard>
    );
  };

  /**
   * The learner's own row is marked in subjective lists only. Their rank may not be there, hence
   * the optional access.
   */
  readonly #renderRow = (leader: TestLeaderboardEntry) => {
    const { isSubjective, own } = this.props;
    return (
      <TestLeaderboardCard
        leader={leader}
        newDesign={isSubjective}
        isMyRank={isSubjective && leader.uid === own?.uid}
        onCardClick={this.#openSolution}
      />
    );
  };

  protected override renderScreen() {
    const { list, own, rankType, isSubjective, showRankNA } = this.props;
    // This one condition decides both the header and where the rows begin, so no leader is shown
    // twice or dropped. If PODIUM_SIZE is 3, ten results give three places and seven rows, whereas
    // two results give no podium and two rows.
    const hasPodium = !isSubjective && list.results.length >= PODIUM_SIZE;
    return (
      <>
        <PaginatedList
          id={`leaderboard_list_${rankType}`}
          paginate={list}
          rows={hasPodium ? list.results.slice(PODIUM_SIZE) : list.results}
          extraData={own}
          header={hasPodium}
          renderHeader={() => <Podium leaders={list.results} renderPlace={this.#renderPlace} />}
          renderItem={this.#renderRow}
          loadMore={() => this.props.loadMore(...this.#query)}
          refreshing={this.status === 'refreshing'}
          onRefresh={() => this.refresh(() => this.props.refresh(...this.#query))}
        />
        {own && (
          <TestLeaderboardCard
            isMyRank
            showAsFooter
            hideBottomBorder
            leader={own}
            newDesign={isSubjective}
            showRankNA={showRankNA}
          />
        )}
      </>
    );
  }
}

/**
 * Connected once, at module level. Doing it during a render would make a new component type each
 * time, and React would remount the page and lose its state.
 */
const Ranking = connectScreen('TestLeaderboardPage', mapState, actions, RankingPage);
const renderPage = (navigation: Navigation) => <Ranking navigation={navigation} />;
const renderSegments = (bar: TopTabBarProps) => <LeaderboardTabBar {...bar} />;
/**
 * Used for objective tests; the subjective tabs show the bare route name as their title.
 */
const TITLES = { Live: 'Live test ranking', Overall: 'Overall ranking' };

/** Serves objective tests and, as `TestLeaderboardScreenV2`, those answered on paper. */
class TestLeaderboardScreen extends BaseScreen<ConnectedProps<null>> {
  protected override renderScreen() {
    const { navigation } = this.props;
    const { quizId, isLive, isGTP, showRankNA } = readParams(navigation);
    // Both routes load this same component, so the route name is what tells the two kinds of test
    // apart.
    const isSubjective = navigation.state.routeName === 'TestLeaderboardScreenV2';
    // With isGTP the live tab does not exist, which is why the initial tab below falls back to
    // 'Overall' even if isLive is set.
    const names = isGTP ? (['Overall'] as const) : (['Live', 'Overall'] as const);
    return (
      <ScreenWrapper>
        <TopTabs
          navigation={navigation}
          initialRouteName={isLive && !isGTP ? 'Live' : 'Overall'}
          renderTabBar={isSubjective ? renderSegments : undefined}
          pages={names.map((routeName) => ({
            routeName,
            params: { quizId, isSubjective, showRankNA, title: isSubjective ? routeName : TITLES[routeName] },
            render: renderPage,
          }))}
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('TestLeaderboardScreen', null, null, TestLeaderboardScreen);
