import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { ANALYTICS_EVENT_NAMES as EVENTS } from '@kovani/app/analytics/eventNames';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { callParam } from '@kovani/app/navigation/callParam';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectUser, setLimitingLiveClass, type UserRootState } from '@kovani/app/store/slices/user';
import { type ClassPlayer, type ClassResult, Main } from '@kovani/class-player';
import { lockToLandscape, lockToPortrait } from '@kovani/platform/device/orientation';
import { activity, onHostEvent } from '@kovani/platform/host';
import { readFlag, readText } from '@kovani/platform/read';
import { createRef } from 'react';
import { toClassProps } from './toClassProps';
import { WatchLimitSheet } from './WatchLimitSheet';

const readParams = paramsReader({ shouldReinitLayer: readFlag });

const actions = { setLimitingLiveClass };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** Hosts the class player. */
class LiveScreen extends BaseScreen<Props> {
  protected override readonly offlineView = false;

  readonly #player = createRef<ClassPlayer>();
  readonly #class = toClassProps(
    this.props.navigation.state.params,
    this.props.user ?? null,
    this.props.theme.dark,
  );

  protected override onScreenMount() {
    const { navigation } = this.props;
    const { isLiveMentoring, isDoubtMode, goalId, chatId } = this.#class;
    this.addSubscriptions(onHostEvent('goBackEvent', () => this.#player.current?.close()));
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
    }
  }

  protected override onScreenUnmount() {
    this.props.setLimitingLiveClass(false);
  }

  /** Replaces the class with the plans screen. */
  readonly #openPlans = () => {
    const { goalId = '' } = this.#class;
    navigationHelper.gotoZelraSubscriptionPricingReplace(this.props.navigation, goalId);
  };

  readonly #leave = (result: ClassResult) => {
    const { navigation } = this.props;
    analyticsSender.sendScreenClose(navigation);
    if (result.origin === 'ASK_A_DOUBT') {
      activity.setDoubtFeedbackAndDetailScreenCallBacks?.(readText(result.action), readText(result.feedback));
    }
    this.#openNext(readText(result.navUrl), readFlag(result.isNativeDeeplink));
    callParam(navigation, 'goToScreen', result);
    callParam(navigation, 'onBackPress');
  };

  /** Opens the URL that follows a class, in this layer or in the host. */
  #openNext(address: string, isNative: boolean) {
    const { navigation } = this.props;
    if (address && !isNative && navigationHelper.replaceScreenBasedOnUrl(navigation, address)) return;
    if (address) activity.gotoScreen?.(address);
    if (readParams(navigation).shouldReinitLayer) {
      const { goalId = '', isZelraUser } = this.#class;
      navigationHelper.gotoNavigationResetScreen(navigation, goalId, isZelraUser);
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
          goToSubscriptionScreen={this.#openPlans}
        />
        {this.props.limitingLiveClass && (
          <WatchLimitSheet onPlansPress={this.#openPlans} onLeave={() => this.#player.current?.close()} />
        )}
      </>
    );
  }
}

const mapState = (state: UserRootState) => ({
  user: selectUser(state),
  limitingLiveClass: state.user.limitingLiveClass,
});

export default connectScreen('LiveClass', mapState, actions, LiveScreen);
