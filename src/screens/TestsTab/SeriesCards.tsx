import { testSeriesAnalytics } from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
import { CLICK_EVENT_NAMES, type ClickName } from '@kovani/app/analytics/clickNames';
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { type LoadName, SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Programme from '@kovani/app/models/course/Programme';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import { openPlans } from '@kovani/app/screen-frame/openPlans';
import { raiseSuccess } from '@kovani/app/store/slices/error';
import { selectCurrentGoal, selectLaunchProperties, selectUser } from '@kovani/app/store/slices/user';
import * as zelra from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { GetSubscriptionCard } from '@kovani/app/ui-components/composite/cards/GetSubscriptionCard';
import { FreeUserAttributionBS } from '@kovani/app/ui-components/composite/sheets/FreeUserAttributionBS';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { courseFilters } from '@kovani/app/utils/constants';
import { TestSeriesCard } from './TestSeriesCard';

export const filterValue = (index: number) => courseFilters[index]?.value ?? 0;

export const selectSeriesProps = (state: RootState, goalUid: string, selectedFilterIndex: number) => ({
  goalUid,
  selectedFilterIndex,
  testSeriesList: zelra.testSeriesList.select(state, goalUid, filterValue(selectedFilterIndex)),
  testsCount: zelra.selectGoalInfo(state, goalUid)?.tests_count ?? 0,
  pendingPayment: zelra.selectPendingPayment(state, goalUid),
  currentGoal: selectCurrentGoal(state),
  user: selectUser(state),
  auth: selectLaunchProperties(state),
});

export const seriesActions = {
  getTestSeriesList: zelra.getTestSeriesList,
  enrollZelraCourseInSubscription: zelra.enrollZelraCourseInSubscription,
  raiseSuccess,
  handleEvent,
};

export interface SeriesState {
  /** The series that the learner is asked about leaving. */
  readonly leaving?: Programme;
  /** The series whose enrolment waits for an invite code. */
  readonly unlocking?: Programme;
}

interface SeriesScreen {
  readonly props: ConnectedProps<() => ReturnType<typeof selectSeriesProps>, typeof seriesActions>;
  readonly state: SeriesState;
  setState(changes: SeriesState): void;
}

interface Options {
  readonly screenName: string;
  /** Where a purchase began, for analytics. */
  readonly source: string;
  readonly goalName: () => string;
  /** The cards lead straight into tests, and can't be used to leave a series. */
  readonly isLinkMode: () => boolean;
  /** Full-width cards have the save icon in link mode too. */
  readonly keepsSaveIcon?: boolean;
}

/** The invite sheet's type for a test series. */
const SERIES_OBJECT = 3;

/** The cards of a goal's test series and what they do. The tab and the full list each own one. */
export class SeriesCards {
  readonly handleEvent;
  readonly #pendingUids = new Set<string>();

  constructor(
    private readonly screen: SeriesScreen,
    private readonly options: Options,
  ) {
    this.handleEvent = eventReporter(screen, options.screenName);
  }

  get access() {
    const { user, goalUid, pendingPayment } = this.screen.props;
    const access = goalAccess(user, goalUid, pendingPayment);
    return { ...access, needsPlan: !access.hasPlan || access.isExpired };
  }

  track(click: ClickName, interactionType: LoadName, waitingForNetworkResponse = false) {
    interactionTimer.trackActionEvent(click, {
      screenName: this.options.screenName,
      interactionType,
      waitingForNetworkResponse,
    });
  }

  /** Leaves for the host's own test pages, for goals that have them. */
  handOver() {
    if (this.access.hasPlan) navigationHelper.gotoGtpTestsHomeScreen();
    else navigationHelper.gotoGtpLandingScreen(this.screen.props.goalUid);
  }

  readonly #gotoZelraTestSeriesScreen = (series: Programme) => {
    const { navigation, currentGoal } = this.screen.props;
    this.track(CLICK_EVENT_NAMES.ON_ZELRA_TEST_SERIES_CLICK, SCREEN_LOAD_NAMES.ZELRA_COURSE_SCREEN_LOAD);
    testSeriesAnalytics.sendTestSeriesViewed(currentGoal?.uid, currentGoal?.name, series);
    navigationHelper.gotoTestSeriesPage(navigation, series.uid, false, this.options.isLinkMode());
  };

  readonly #onPressEnroll = (series: Programme) => {
    if (!series.uid || this.#pendingUids.has(series.uid)) return;
    if (!series.isEnrolled) {
      const isLocked = this.screen.props.user?.platform_unlock?.is_platform_unlocked === false;
      if (isLocked) this.screen.setState({ unlocking: series });
      else this.#enrol(series);
    } else if (this.options.isLinkMode()) this.#openLiveTest(series);
    else this.#toggleUnEnrollModal(series);
  };

  #toggleUnEnrollModal(leaving: Programme | undefined) {
    this.screen.setState({ leaving });
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.UNENROLL_MODEL_TOGGLE_RESOLVED, {
      meta: { isVisible: Boolean(leaving) },
    });
  }

  #openLiveTest({ isLiveNow, nextSession }: Programme) {
    const { navigation } = this.screen.props;
    const testUid = nextSession?.properties.uid;
    if (isLiveNow && testUid && navigation.isFocused())
      navigationHelper.goToTestSeriesInstructionsScreen(navigation, testUid);
  }

  async #request({ uid }: Programme, enroll: boolean): Promise<boolean> {
    this.#pendingUids.add(uid);
    const response = await this.screen.props.enrollZelraCourseInSubscription(uid, enroll);
    this.#pendingUids.delete(uid);
    return response !== undefined;
  }

  async #enrol(series: Programme) {
    const { currentGoal, goalUid, raiseSuccess } = this.screen.props;
    this.track(CLICK_EVENT_NAMES.ON_ENROLL_CLICK, SCREEN_LOAD_NAMES.ENROLL_UNENROLL_MARKER_RESOLVED);
    if (!(await this.#request(series, true))) return;
    testSeriesAnalytics.sendTestSeriesEnrolled(currentGoal?.uid, currentGoal?.name, series);
    if (goalUid !== currentGoal?.uid) {
      raiseSuccess(
        zelra.getEnrolledMessageForGoalMismatch(true, this.access.isLight, this.options.goalName()),
      );
    }
    if (this.options.isLinkMode()) this.#openLiveTest(series);
  }

  async #confirmUnEnroll(series: Programme) {
    const { currentGoal } = this.screen.props;
    this.track(CLICK_EVENT_NAMES.CONFIRM_UNENROLL_CLICK, SCREEN_LOAD_NAMES.ENROLL_UNENROLL_MARKER_RESOLVED);
    this.#toggleUnEnrollModal(undefined);
    if (await this.#request(series, false))
      testSeriesAnalytics.sendTestSeriesUnenrolled(currentGoal?.uid, currentGoal?.name, series);
  }

  readonly #gotoZelraSubscriptionPricing = () => {
    const { navigation, user, goalUid } = this.screen.props;
    this.track(
      CLICK_EVENT_NAMES.ON_GET_SUBSCRIPTION_CLICK,
      SCREEN_LOAD_NAMES.SUBSCRIPTION_PRICING_LANDING_SCREEN_LOAD,
    );
    openPlans(navigation, user, {
      goal: { uid: goalUid, name: this.options.goalName() },
      source: this.options.source,
    });
  };

  renderCard(series: Programme, index: number, isInRow = false) {
    const { user, goalUid, currentGoal } = this.screen.props;
    const { needsPlan, isLight } = this.access;
    return (
      <TestSeriesCard
        key={series.uid}
        data={series}
        isSubscribed={
          series.forSorvex ? user?.sorvexSubscriptions[goalUid]?.hasExpired === false : !needsPlan
        }
        isTeskUser={isLight}
        isTestExperienceOptimisationExpEnabled={
          this.options.isLinkMode() && (isInRow || !this.options.keepsSaveIcon)
        }
        currentGoal={currentGoal}
        listItemNumber={index + 1}
        screenName={this.options.screenName}
        onPress={this.#gotoZelraTestSeriesScreen}
        onPressEnroll={this.#onPressEnroll}
        style={isInRow ? IN_ROW : IN_LIST}
      />
    );
  }

  renderOffer() {
    const { testsCount, goalUid, auth } = this.screen.props;
    const name = this.options.goalName();
    return (
      <GetSubscriptionCard
        label="Access more than"
        title={`${testsCount > 0 ? `${testsCount}+` : 'More'} Tests`}
        subtitle={name && `for ${name}`}
        isSubscriptionExpired={this.access.isExpired}
        isPendingPayment={this.access.isPaymentDue || Boolean(auth.pending_payment)}
        goalUid={goalUid}
        onActionPress={this.#gotoZelraSubscriptionPricing}
        handleEvent={this.handleEvent}
        style={OFFER}
      />
    );
  }

  renderDialogs() {
    const { leaving, unlocking } = this.screen.state;
    return (
      <>
        {leaving && (
          <ConfirmModal
            headerMessage="Are you sure you want to unenroll?"
            buttonText="Unenroll"
            actionConfirmation={() => this.#confirmUnEnroll(leaving)}
            setModalVisible={() => this.#toggleUnEnrollModal(undefined)}
          />
        )}
        {unlocking && (
          <FreeUserAttributionBS
            type={SERIES_OBJECT}
            uid={unlocking.uid}
            goalId={this.screen.props.goalUid}
            onClose={() => this.screen.setState({ unlocking: undefined })}
            callback={() => this.#enrol(unlocking)}
          />
        )}
      </>
    );
  }
}

const IN_LIST = { marginHorizontal: T.SPACING_SMALL, marginVertical: T.SPACING_TINY };
const IN_ROW = { width: 0.75 * T.SCREEN_WIDTH };
const OFFER = { margin: T.SPACING_SMALL };
