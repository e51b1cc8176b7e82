import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { ANALYTICS_EVENT_NAMES as EVENTS } from '@kovani/app/analytics/eventNames';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { callParam } from '@kovani/app/navigation/callParam';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { registerClass } from '@kovani/app/navigation/openClass';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { Navigation } from '@kovani/app/navigation/types';
import { show } from '@kovani/app/router/actions';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { openPlans, purchaseDetails } from '@kovani/app/screen-frame/openPlans';
import { isAllowed } from '@kovani/app/store/isAllowed';
import { setNotice } from '@kovani/app/store/slices/error';
import {
  getSpecialClassConsumptionData,
  readNewestProfile,
  selectUser,
  setLimitingLiveClass,
  type UserRootState,
} from '@kovani/app/store/slices/user';
import { type ClassPlayer, type ClassResult, Main } from '@kovani/class-player';
import { lockToLandscape, lockToPortrait } from '@kovani/platform/device/orientation';
import { activity, onHostEvent } from '@kovani/platform/host';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import { createRef } from 'react';
import { requestReviewAfterFeedback } from './inAppReview';
import { PlansSheet } from './PlansSheet';
import { toClassProps } from './toClassProps';

const readParams = paramsReader('LiveClass', { shouldReinitLayer: readFlag });

const actions = {
  getSpecialClassConsumptionData,
  isAllowed,
  readNewestProfile,
  setLimitingLiveClass,
  setNotice,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /** The learner's plan doesn't cover the class. */
  readonly isRefused?: boolean;
}

/** Hosts the class player. */
class LiveScreen extends BaseScreen<Props, State> {
  override state: State = {};
  protected override readonly offlineView = false;

  readonly #player = createRef<ClassPlayer>();
  readonly #class = toClassProps(
    this.props.navigation.state.params,
    this.props.user ?? null,
    this.props.theme.dark,
  );
  readonly #isSpecialClass = readFlag(readRecord(this.#class.lessonData).is_special);
  #freeSeconds = Number.POSITIVE_INFINITY;
  #watchedSeconds = 0;

  protected override onScreenMount() {
    const { navigation } = this.props;
    const { isLiveMentoring, isDoubtMode, goalId, chatId, isZelraUser, userId } = this.#class;
    if (this.#isSpecialClass && !isZelraUser && userId) {
      this.whenResolved(this.props.getSpecialClassConsumptionData(userId), (response) => {
        if (response) this.#freeSeconds = response.data;
      });
    }
    navigation.setBusy(true);
    nativeHelper.pauseUxCam();
    this.addSubscriptions(
      onHostEvent('goBackEvent', () => this.#player.current?.close()),
      registerClass({
        hasEnded: () => this.#player.current?.hasEnded === true,
        leaveFor: this.#leaveFor,
      }),
    );
    // Mentoring sessions and doubt solutions stay in portrait.
    if (!isLiveMentoring && !isDoubtMode) {
      this.addSubscriptions(
        navigation.addListener('focus', lockToLandscape),
        navigation.addListener('blur', lockToPortrait),
      );
    }
    analyticsSender.sendZelraEvent(EVENTS.ZELRA_CLASS_OPENED, {
      [KEYS.GOAL_UID]: goalId,
      [KEYS.LESSON_ID]: chatId,
    });
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    const { limitingLiveClass } = this.props;
    if (limitingLiveClass && !previous.limitingLiveClass) {
      this.#player.current?.pauseClassToShowWatchLimitBanner();
      this.#reportLimit(EVENTS.DAILY_LIMIT_EXHAUSTED);
      this.#reportLimit(EVENTS.DAILY_LIMIT_BLOCKER_VIEWED);
    }
  }

  protected override onScreenUnmount() {
    this.props.setLimitingLiveClass(false);
    nativeHelper.resumeUxCam();
  }

  readonly #countSecond = () => {
    if (++this.#watchedSeconds < this.#freeSeconds) return;
    this.#freeSeconds = Number.POSITIVE_INFINITY;
    const { goalId = '' } = this.#class;
    this.whenResolved(
      this.props.isAllowed((user) => goalAccess(user, goalId).hasFullPlan),
      (hasPlan) => !hasPlan && this.props.setLimitingLiveClass(true),
    );
  };

  #reportLimit(event: string) {
    const { goalId, chatId } = this.#class;
    analyticsSender.sendSegmentEvent(event, { [KEYS.GOAL_UID_SC]: goalId, [KEYS.LESSON_ID]: chatId });
  }

  readonly #choosePlansAtLimit = () => {
    this.#reportLimit(EVENTS.DAILY_LIMIT_GET_SUBSCRIPTION_CLICKED);
    this.#openPlans();
  };

  readonly #leaveAtLimit = () => {
    this.#reportLimit(EVENTS.DAILY_LIMIT_ZRN_BLOCKER_DISMISSED);
    this.#close();
  };

  readonly #close = () => this.#player.current?.close();

  /**
   * The plan may have ended since the app read the profile. With a full plan the refusal has another reason, and the
   * player's own message is enough.
   */
  readonly #explainRefusal = async () => {
    await this.props.readNewestProfile();
    const isRefused = !this.#access.hasFullPlan;
    this.setState({ isRefused });
    return isRefused;
  };

  get #access() {
    return goalAccess(this.props.user, this.#class.goalId ?? '');
  }

  get #goal() {
    const { goalId = '', lessonData } = this.#class;
    return { uid: goalId, name: readText(readRecord(lessonData).goal_name) };
  }

  /** Replaces the class with the plans screen. */
  readonly #openPlans = () => {
    const { navigation, user } = this.props;
    const goal = this.#goal;
    const details = purchaseDetails(user, goal.uid);
    openPlans(navigation, user, { goal, source: 'Live Class', details, replace: true });
  };

  /** The learner has half a minute to answer, on whatever page they are. */
  readonly #showInvitation = (message?: string) => {
    const button = { label: 'Go to class', action: show(this.props.navigation.state.visit) };
    this.props.setNotice(message ? { message, button } : undefined);
  };

  readonly #leaveFor = (open: (navigation: Navigation) => void) => {
    const { navigation } = this.props;
    const replaceBy = () => {
      analyticsSender.sendScreenClose(navigation);
      open(navigation);
    };
    navigation.show();
    if (this.#player.current) this.#player.current.close({ skipFeedback: true, replaceBy });
    else replaceBy();
  };

  readonly #leave = (result: ClassResult) => {
    const { navigation } = this.props;
    navigation.setBusy(false);
    analyticsSender.sendScreenClose(navigation);
    // A class opened by a link can be the only screen, which closes without a blur event.
    lockToPortrait();
    if (result.origin === 'ASK_A_DOUBT') {
      activity.setDoubtFeedbackAndDetailScreenCallBacks?.(readText(result.action), readText(result.feedback));
    }
    const isFeedbackDue = readFlag(result.showFeedback) && !result.navUrl;
    if (isFeedbackDue) {
      const { objectUid, chatId = '' } = this.#class;
      activity.gotoClassFeedbackScreen?.(objectUid ?? chatId, result);
    }
    // Not after a class that never played or was cut short by the limit.
    const hasEnjoyedClass =
      isFeedbackDue && this.#isSpecialClass && this.#watchedSeconds > 0 && !this.props.limitingLiveClass;
    if (hasEnjoyedClass) requestReviewAfterFeedback();
    if (hasEnjoyedClass && this.#class.goalId && !this.#access.hasPlan) this.#offerCourses();
    else this.#openNext(readText(result.navUrl), readFlag(result.isNativeDeeplink));
    callParam(navigation, 'goToScreen', result);
    callParam(navigation, 'onBackPress');
  };

  /** Replaces a free class with what a plan has on its topic. */
  #offerCourses() {
    const { chatId: lessonUid, educatorId = '' } = this.#class;
    const { uid: goalUid, name: goalName } = this.#goal;
    navigationHelper.switchToSpecialClassZelraSubscriptionNew(this.props.navigation, educatorId, {
      lessonUid,
      goalUid,
      goalName,
    });
  }

  /** Opens the URL that follows a class, in this layer or in the host. */
  #openNext(url: string, isNative: boolean) {
    const { navigation } = this.props;
    if (url && !isNative && navigationHelper.replaceScreenBasedOnUrl(navigation, url)) return;
    if (url) activity.gotoScreen?.(url);
    if (readParams(navigation).shouldReinitLayer) {
      const { goalId = '' } = this.#class;
      navigationHelper.gotoNavigationResetScreen(navigation, goalId, { isSubscribed: this.#access.hasPlan });
    } else {
      navigationHelper.handleBackListeners({ navigation });
    }
  }

  protected override renderScreen() {
    return (
      <>
        <Main
          {...this.#class}
          ref={this.#player}
          goBack={this.#leave}
          onSecondWatched={this.#countSecond}
          onAccessRefused={this.#explainRefusal}
          onUnseenInvitation={this.#showInvitation}
          goToSubscriptionScreen={this.#openPlans}
        />
        {this.props.limitingLiveClass && (
          <PlansSheet
            title="You've used up today's free minutes"
            text="Come back tomorrow, or get a plan to go on with this class now."
            onPlansPress={this.#choosePlansAtLimit}
            onLeave={this.#leaveAtLimit}
          />
        )}
        {this.state.isRefused && this.#renderRefusal()}
      </>
    );
  }

  #renderRefusal() {
    const { isExpired, hasPlan, plansLabel } = this.#access;
    const title = hasPlan ? "This class isn't part of your plan" : 'This class needs a plan';
    return (
      <PlansSheet
        title={isExpired ? 'Your plan has ended' : title}
        text={isExpired ? 'Renew it to go on with your classes.' : 'Choose a plan that includes it.'}
        label={plansLabel}
        onPlansPress={this.#openPlans}
        onLeave={this.#close}
      />
    );
  }
}

const mapState = (state: UserRootState) => ({
  user: selectUser(state),
  limitingLiveClass: state.user.limitingLiveClass,
});

export default connectScreen('LiveClass', mapState, actions, LiveScreen);
