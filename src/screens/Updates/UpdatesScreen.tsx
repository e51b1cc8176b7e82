/*
 * Shows the notifications of the learner's plan in a tab, together with a referral prompt, a nudge
 * to verify the mobile number and a snack bar for a downloaded app update. Mounting loads the
 * feed, subscribes to events of the host and the event bus, and starts two independent referral
 * requests. The decision about the prompt lives in the store, and both the list header and the
 * rows with the referral section consult it through one getter. Subscriptions go through
 * addSubscriptions of the base class.
 */
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { sendReferAndEarnClick } from '@kovani/app/analytics/referralEvents';
import { subscriptionStart } from '@kovani/app/models/learnerGoals';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_CHECK_FOR_VERIFICATION, eventBus } from '@kovani/app/services/eventBus';
import { referralBannerHelper } from '@kovani/app/services/referralBannerHelper';
import { checkUserReferralStatus } from '@kovani/app/services/storedState';
import type { NotificationRecord } from '@kovani/app/store/slices/updates';
import { getReferralDetail, getZelraGoals, setShouldShowReferralBlock } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { LearnerReferralBlock } from '@kovani/app/ui-components/composite/LearnerReferralBlock';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { activity, onHostEvent } from '@kovani/platform/host';
import { readOptionalText } from '@kovani/platform/read';
import { feedActions, NotificationFeed, selectFeed } from './NotificationFeed';

const actions = { ...feedActions, getZelraGoals, setShouldShowReferralBlock, getReferralDetail };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The tab with the plan's notifications and an occasional referral prompt. */
class UpdatesScreen extends NotificationFeed<Props> {
  protected override readonly offlineView = { showZelraDownloads: true };

  protected override readonly isFree = false;

  protected override onScreenMount() {
    const { navigation, hasSubscriptionGoals } = this.props;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ZELRA_UPDATES_SCREEN_LOAD);
    this.updateInternetConnectionStatus();
    this.loadLatest();
    this.offerDrawer();
    this.checkRouteAndLoadStreak();
    // Goals are fetched only while the store holds null for them; an empty result already counts
    // as loaded.
    if (!hasSubscriptionGoals) this.props.getZelraGoals();
    // A refresh from the host is listened to only if a goal is known when the screen mounts.
    if (this.#goalUid) this.addSubscriptions(onHostEvent('onRefreshTriggered', this.onRefresh));
    // The function reads the props when it is called, so the header gets the goal of that moment
    // and not the one at mounting.
    navigation.setParams({ getCurrentGoal: () => this.props.currentGoal ?? { uid: this.#goalUid } });
    this.addSubscriptions(
      eventBus.subscribe(EVENT_BUS_CHECK_FOR_VERIFICATION, () => this.checkForVerification()),
      onHostEvent('onUpdateDownloaded', () => this.setState({ showSnackBar: true })),
    );
    // The event above reports a download that finishes later, while this call asks about one that
    // may be ready already. On a host without the method the optional call does nothing.
    activity.isUpdateReadyTobeInstalled?.((showSnackBar) => this.setState({ showSnackBar }));
    this.#decideOnReferralBlock();
    this.#checkReferrals();
  }

  /** The current goal's uid, or else the launch goal's. */
  get #goalUid(): string | undefined {
    // The || also passes over an empty uid, so the default goal from the user's data is used in
    // that case too.
    const { currentGoal, userFullData } = this.props;
    return currentGoal?.uid || readOptionalText(userFullData.auth.user_default_goal_id);
  }

  // Referral prompt

  async #decideOnReferralBlock() {
    const { user, currentGoal, shouldShowReferralBlock } = this.props;
    // Null means undecided. Once true or false is stored, mounting again doesn't ask the helper,
    // so a prompt that was closed stays closed as long as the store keeps that value.
    if (shouldShowReferralBlock !== null) return;
    // The props are read before the await, so the decision rests on the goal at mounting even if
    // the learner switches goals meanwhile.
    const start = subscriptionStart(user, currentGoal?.uid ?? '');
    this.props.setShouldShowReferralBlock(await referralBannerHelper.shouldShowReferralBanner(start));
  }

  async #checkReferrals() {
    const count = (await this.props.getReferralDetail())?.data;
    // A count of zero is passed on as well; only a missing response or missing data is skipped.
    if (count !== undefined) checkUserReferralStatus(count);
  }

  get #isReferralDue(): boolean {
    const { user, currentGoal, shouldShowReferralBlock } = this.props;
    // An undecided null hides the prompt just like false, so nothing appears until the helper has
    // answered.
    if (!shouldShowReferralBlock || !user || !currentGoal?.uid) return false;
    // A learner whose subscription to the current goal has expired doesn't get the prompt.
    return !user.expiredSubscriptionGoalIds.includes(currentGoal.uid);
  }

  readonly #renderReferralBlock = () => (
    <LearnerReferralBlock
      isBanner
      isCloseButtonVisible
      userFullData={this.props.userFullData}
      currentGoal={this.props.currentGoal}
      onPress={() => {
        openInHost('gotoReferralScreen');
        sendReferAndEarnClick(this.props.user, this.props.currentGoal, 'Update Tab');
      }}
      onBottomSheetClose={() => {
        // Storing false removes the prompt at once, in the header and in the rows, while the
        // helper's call concerns later decisions.
        this.props.setShouldShowReferralBlock(false);
        referralBannerHelper.hideBannerFor7Days();
      }}
      containerStyles={BANNER}
    />
  );

  /** The server can also insert the referral prompt between notifications. */
  protected override renderNotification(notification: NotificationRecord, index: number) {
    // A referral row takes its place in the list from the server but its visibility from the
    // getter, so it draws nothing when no prompt is due.
    if (notification.section !== 'referral') return super.renderNotification(notification, index);
    return this.#isReferralDue && this.#renderReferralBlock();
  }

  protected override renderScreen() {
    // The flag is also given as extraData because referral rows depend on it while the
    // notifications themselves stay the same. The nudge is left out only for undefined, so an
    // empty verifyMobile still shows it.
    const { showSnackBar, verifyMobile } = this.state;
    return (
      <ScreenWrapper>
        {verifyMobile !== undefined && this.renderVerifyNudge(verifyMobile)}
        {this.renderList({
          header: this.#isReferralDue,
          renderHeader: this.#renderReferralBlock,
          extraData: this.#isReferralDue,
        })}
        {showSnackBar && this.renderUpdateSnackBar()}
      </ScreenWrapper>
    );
  }
}

const BANNER = { margin: T.SPACING_SMALL };

const mapState = (state: RootState) => ({
  ...selectFeed(state, false),
  userFullData: state.user,
  hasSubscriptionGoals: state.zelra.zelraGoals !== null,
  shouldShowReferralBlock: state.zelra.shouldShowReferralBlock,
});

export default connectScreen('Updates', mapState, actions, UpdatesScreen);
