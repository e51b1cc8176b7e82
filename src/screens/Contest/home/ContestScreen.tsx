/*
 * Runs the contest home of one goal, from its requests to the sheet for choosing a class. Actions
 * bring data into the store, mapState hands it back as props, and the header and the paginated
 * list of past contests are drawn from those. The first load and a pull to refresh share one
 * content request, while updates in place ask for the parts separately and leave the page
 * standing. The screen's own state adds just one flag, for a class sheet opened by hand; a missing
 * class opens the sheet without it.
 */
import { EVENT_VANTOR_LEARN_MORE, vantorAnalytics } from '@kovani/app/analytics/catalogues/vantorAnalytics';
import { ClassPreferenceSheet } from '@kovani/app/components/contest/ClassPreferenceSheet';
import { NextContest } from '@kovani/app/components/contest/NextContest';
import { UpcomingContestSkeleton } from '@kovani/app/components/contest/UpcomingContestCard';
import { useContestEnd } from '@kovani/app/components/contest/useContestEnd';
import type { PastContest, UpcomingContest } from '@kovani/app/models/contest/contest';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import * as contest from '@kovani/app/store/slices/contest';
import {
  chooseContestClass,
  selectChosenClass,
  selectClassQuestion,
  selectContestSegmentProps,
} from '@kovani/app/store/slices/contestLearner';
import { getCurrentEpoch } from '@kovani/app/store/slices/liveQuiz';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import {
  fetchGeneralOnboardingPreferences,
  selectAccessControl,
  selectUser,
  shareAccessControl,
} from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { withTimeLimit } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import { pastContests } from '../lists';
import { BackArrow, ContestHomePlaceholder, ContestPageHeader } from './ContestPageHeader';
import { MyRatingSection } from './MyRatingSection';
import { PastContestCard } from './PastContestCard';

/**
 * Bounds the wait for the rating, the settings and the past contests in #fetchContent, not the
 * request for the upcoming contest.
 */
const TIME_LIMIT = 3000;

const readParams = paramsReader('ContestScreen', { goalUid: required(readText) });

/**
 * The past contests have three entries: the content request and a change of class use `refresh`,
 * updates in place use `load`, and the list asks for further pages with `loadMore`.
 */
const actions = {
  chooseContestClass,
  fetchClassQuestion: (goalUid: string) => quietly(fetchGeneralOnboardingPreferences(goalUid)),
  findTopologyNode,
  getCurrentEpoch,
  shareAccessControl,
  fetchUpcomingContest: contest.fetchUpcomingContest,
  fetchMyContestRating: contest.fetchMyContestRating,
  fetchCmsContestDetails: contest.fetchCmsContestDetails,
  fetchCmsContestRatings: contest.fetchCmsContestRatings,
  setContestGoalUid: contest.setContestGoalUid,
  fetchPastContests: pastContests.refresh,
  updatePastContests: pastContests.load,
  fetchMorePastContests: pastContests.loadMore,
};

/**
 * Everything is selected by the goal in the params, except the user. An `upcoming` of undefined
 * means that nothing is known yet, which the code keeps apart from another empty value for a
 * contest known not to exist; both the mount and the header rely on that difference.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const { goalUid } = readParams(navigation);
  return {
    ...selectContestSegmentProps(state, goalUid),
    user: selectUser(state),
    accessControl: selectAccessControl(state, goalUid),
    chosenClass: selectChosenClass(state, goalUid),
    classQuestion: selectClassQuestion(state, goalUid),
    upcoming: contest.selectUpcomingContest(state, goalUid),
    isUpcomingContestLoading: contest.selectIsUpcomingContestLoading(state, goalUid),
    past: pastContests.select(state, goalUid),
    myRating: contest.selectMyRating(state, goalUid),
    texts: contest.selectContestTexts(state, goalUid),
    levels: contest.selectRatingLevels(state, goalUid)?.levels,
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /**
   * Missing at first, which reads as closed.
   */
  readonly isChoosingClass?: boolean;
}

/**
 * The navigation object is needed only to be passed on to the contest card.
 */
interface UpcomingProps extends ScreenProps {
  readonly contest: UpcomingContest;
  /** Requests what is offered now. */
  readonly onOutdated: () => void;
}

/**
 * The title and the card vanish together once the contest is over. The callback goes both to the
 * hook that watches the end and to the card, so either can ask for a replacement. Keying the card
 * by the contest's uid makes React mount a new one for the next contest instead of carrying over
 * the old card's state.
 */
function UpcomingSection({ contest, navigation, onOutdated }: UpcomingProps) {
  const isOver = useContestEnd(contest, onOutdated);
  if (isOver) return null;
  return (
    <>
      <H2 text="Upcoming Vantor" style={TITLE} />
      <NextContest
        key={contest.uid}
        page="home"
        contest={contest}
        navigation={navigation}
        onOutdated={onOutdated}
      />
    </>
  );
}

/** A goal's contest home: the next contest, the learner's rating and the past contests. */
class ContestScreen extends BaseScreen<Props, State> {
  override state: State = {};

  /**
   * The goal is set and the updates and the blur listener are registered before the early return,
   * so they are in place on both paths. A full load is needed if the upcoming contest is unknown
   * or no page of past contests is stored; a stored empty value for the upcoming contest does not
   * force one.
   */
  protected override onScreenMount() {
    const { upcoming, past } = this.props;
    this.props.getCurrentEpoch();
    this.props.setContestGoalUid(this.props.goalUid);
    // A contest can be moved or cancelled at any time.
    this.keepCurrent(this.#update, { whileOpen: true });
    // The page that opens next may be a contest, which changes the rating.
    this.addSubscriptions(this.props.navigation.addListener('blur', () => this.updateOnReturn()));
    // Stored data shows at once, and stays until newer data has arrived.
    if (upcoming === undefined || past.pageCount === 0) return this.#load();
    // Nothing is fetched here: the null, unlike undefined, does not stand for an empty page, so
    // the stored data can show while the update runs.
    this.load(() => null);
    this.updatePage();
  }

  /**
   * A learner whose first contest is still ahead gets no rating request. A missing access record
   * does not count as a first contest, so the rating is then requested.
   */
  async #fetchRating() {
    const { goalUid, accessControl } = this.props;
    const timePeriod = contest.DEFAULT_TIME_PERIOD_RATING;
    if (!accessControl?.is_first_contest) await this.props.fetchMyContestRating({ goalUid, timePeriod });
  }

  /** Without one of these, only its own part of the page is missing. */
  #fetchSettings() {
    // The requests start together. Each `??` skips its request if a value is already stored, so a
    // repeated call asks just for what is still missing, apart from the topology node, which is
    // looked up each time.
    const { props } = this;
    const { goalUid } = props;
    return Promise.all([
      // The host's record at launch doesn't tell the class.
      props.accessControl?.onboarding_pref_list ?? props.shareAccessControl(goalUid),
      props.findTopologyNode(goalUid),
      props.texts ?? props.fetchCmsContestDetails({ goalUid }),
      props.levels ?? props.fetchCmsContestRatings({ goalUid }),
      props.classQuestion ?? props.fetchClassQuestion(goalUid),
    ]);
  }

  /** Resolves to undefined if the page has nothing to show. */
  async #fetchContent() {
    // The promise is kept because it serves twice: as one of the requests under the time limit and
    // as the fallback result. Starting it without awaiting lets all the requests run side by side.
    const { goalUid } = this.props;
    const past = this.props.fetchPastContests(goalUid);
    const others = Promise.all([past, this.#fetchRating(), this.#fetchSettings()]);
    const [upcoming] = await Promise.all([
      this.props.fetchUpcomingContest(goalUid),
      // A contest may be about to start, so it doesn't wait long for the rest.
      withTimeLimit(others, TIME_LIMIT),
    ]);
    // If there is no upcoming contest, the result is that of the past contests, and this wait has
    // no time limit. So a slow list delays the page only when it is all the page could show.
    return upcoming ?? past;
  }

  /**
   * Under the status 'loading' the placeholder replaces the whole page, so this suits the first
   * load and a retry.
   */
  readonly #load = () => this.load(() => this.#fetchContent());

  /**
   * Fetches the same content as #load, but the status 'refreshing' leaves the list on screen and
   * only turns on its indicator.
   */
  readonly #refresh = () => this.refresh(() => this.#fetchContent());

  /**
   * Only the request for the upcoming contest is returned, so the caller can follow that one
   * alone. The other three run on without being awaited, and their results reach the page through
   * the store.
   */
  readonly #update = () => {
    const { goalUid } = this.props;
    this.#fetchSettings();
    this.#fetchRating();
    this.props.updatePastContests(goalUid);
    return this.props.fetchUpcomingContest(goalUid);
  };

  /**
   * As a field it is the same function on every render, so the section's hook is not given a new
   * callback each time. The wrapper also keeps any arguments from reaching updatePage.
   */
  readonly #replaceContest = () => this.updatePage();

  readonly #loadMore = () => this.props.fetchMorePastContests(this.props.goalUid);

  /**
   * The sheet's flag is cleared before the choice is saved. If the learner had no class, the sheet
   * nevertheless stays until the store holds one, because the missing class alone keeps it open.
   * The contests are requested again only after a successful save; a failed one leaves the page's
   * data as it was. The goal is read once at the start, so the later requests concern the same
   * goal as the save.
   */
  readonly #onClassPreferenceOptionSelect = (optionUid: string) => {
    const { goalUid } = this.props;
    this.setState({ isChoosingClass: false });
    this.whenResolved(this.props.chooseContestClass(goalUid, optionUid), (isSaved) => {
      if (!isSaved) return;
      this.props.fetchUpcomingContest(goalUid);
      this.props.fetchPastContests(goalUid);
    });
  };

  /**
   * The event is sent before navigating and carries the learner's contest state, level and class
   * along with the goal.
   */
  readonly #onProductLearnMorePress = () => {
    const { navigation, goalUid, goalName, vantorUserState, vantorUserLevel, vantorClass } = this.props;
    vantorAnalytics.sendSegmentEvent(
      { goalUid, goalName, vantorUserState, vantorUserLevel, vantorClass },
      EVENT_VANTOR_LEARN_MORE,
    );
    navigationHelper.gotoContestHighlightsScreen(navigation, goalUid);
  };

  readonly #onMyRatingCardPress = () =>
    navigationHelper.gotoMyContestRatingScreen(this.props.navigation, this.props.goalUid);

  /**
   * Two ids travel to the results: the quiz's uid is passed on its own, and the contest's uid goes
   * in the options. The goal is set in the store again before the results open.
   */
  readonly #onPastContestCardPress = ({ uid, name, rating, starts_at, quiz_details: quiz }: PastContest) => {
    const { navigation, goalUid } = this.props;
    this.props.setContestGoalUid(goalUid);
    navigationHelper.gotToContestResultsScreen(navigation, quiz.uid, name, {
      contestUidEvent: uid,
      goalUid,
      isPastContest: true,
      rating,
      contestStartDate: starts_at,
      contestDuration: quiz.duration,
    });
  };

  /**
   * With options 'A' and 'B' and no chosen class, the title reads 'A' and can be pressed, since 2
   * is more than 1. With one option it is plain text, and with none it reads 'Select Class'. The
   * rating needs an attempted contest, a stored rating and the levels, so it stays out until all
   * three are there.
   */
  #renderHeader() {
    const { navigation, user, accessControl, chosenClass, classQuestion, myRating, texts, levels } =
      this.props;
    const { upcoming, isUpcomingContestLoading } = this.props;
    const classes = classQuestion?.options ?? [];
    // A missing access record gives false, so the short header is shown until the record says that
    // this is the first contest.
    const isFirstContest = accessControl?.is_first_contest === true;
    return (
      <KvView>
        <ContestPageHeader
          texts={texts?.appHeader}
          selectedFilterText={(chosenClass ?? classes[0])?.description ?? 'Select Class'}
          isFull={isFirstContest}
          onHeaderTitlePress={classes.length > 1 ? () => this.setState({ isChoosingClass: true }) : undefined}
          onBackIconPress={this._goBack}
          onActionButtonPress={this.#onProductLearnMorePress}
        />
        {upcoming ? (
          <UpcomingSection contest={upcoming} navigation={navigation} onOutdated={this.#replaceContest} />
        ) : (
          // Known to be none, it is only asked for again.
          upcoming === undefined &&
          isUpcomingContestLoading && (
            <>
              <H2 text="Upcoming Vantor" style={TITLE} />
              <UpcomingContestSkeleton />
            </>
          )
        )}
        {!isFirstContest && accessControl?.has_attempted_contest && myRating && levels && (
          <MyRatingSection
            rating={myRating}
            levels={levels}
            avatar={user?.avatar}
            onPress={this.#onMyRatingCardPress}
          />
        )}
        {this.props.past.results.length > 0 && <H2 text="All Vantors" style={TITLE} />}
      </KvView>
    );
  }

  /**
   * Kept as a field so that the list receives the same function on every render.
   */
  readonly #renderPast = (data: PastContest) => (
    <PastContestCard data={data} onPress={this.#onPastContestCardPress} />
  );

  #renderContent() {
    // Loading and failure return early with their own back arrow, because the usual one belongs to
    // the header inside the list.
    const { goalUid, past, accessControl, chosenClass } = this.props;
    if (this.status === 'loading') return <ContestHomePlaceholder onBack={this._goBack} />;
    if (this.status === 'failed') {
      return (
        <>
          <BackArrow onPress={this._goBack} />
          <FailureView onRetry={this.#load} />
        </>
      );
    }
    // The page can't be used without a class, so dismissing the first choice leaves it.
    const lacksClass = accessControl?.onboarding_pref_list !== undefined && !chosenClass;
    // A class counts as lacking only once the preference record is known, so the sheet does not
    // open merely because that record has yet to arrive. Closing then goes back; with a class
    // chosen, it just clears the flag and the page stays.
    const closeSheet = lacksClass ? this._goBack : () => this.setState({ isChoosingClass: false });
    return (
      <>
        <PaginatedList
          header
          id="past_contests"
          paginate={past}
          renderHeader={() => this.#renderHeader()}
          renderItem={this.#renderPast}
          loadMore={this.#loadMore}
          refreshing={this.status === 'refreshing'}
          onRefresh={this.#refresh}
        />
        {(this.state.isChoosingClass || lacksClass) && (
          <ClassPreferenceSheet
            goalUid={goalUid}
            onSelect={this.#onClassPreferenceOptionSelect}
            onClose={closeSheet}
          />
        )}
      </>
    );
  }

  protected override renderScreen() {
    return <ScreenWrapper>{this.#renderContent()}</ScreenWrapper>;
  }
}

/**
 * The later marginTop overrides the general margin at the top only. The section titles of this
 * screen share it, so they line up.
 */
const TITLE = { margin: T.SPACING_SMALL, marginTop: T.SPACING_MEDIUM };

export default connectScreen('ContestScreen', mapState, actions, ContestScreen);
