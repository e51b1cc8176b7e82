import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { sendReferAndEarnClick } from '@kovani/app/analytics/referralEvents';
import { subscriptionStart } from '@kovani/app/models/learnerGoals';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { EVENT_BUS_CHECK_FOR_VERIFICATION, eventBus } from '@kovani/app/services/eventBus';
import { referralBannerHelper } from '@kovani/app/services/referralBannerHelper';
import { checkUserReferralStatus } from '@kovani/app/services/storedState';
import type { NotificationRecord } from '@kovani/app/store/slices/updates';
import { getReferralDetail, getZelraGoals, setShouldShowReferralBlock } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { LearnerReferralBlock } from '@kovani/app/ui-components/composite/LearnerReferralBlock';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T, withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { activity, onHostEvent } from '@kovani/platform/host';
import { readNumber, readOptionalText, readRecord } from '@kovani/platform/read';
import { type FeedProps, feedActions, NotificationFeed, selectFeed } from './NotificationFeed';

const actions = { getZelraGoals, setShouldShowReferralBlock, getReferralDetail };

interface Props extends FeedProps, BoundActionCreators<typeof actions> {
  readonly userFullData: RootState['user'];
  readonly hasSubscriptionGoals: boolean;
  /** Null until it is decided. */
  readonly shouldShowReferralBlock: boolean | null;
}

/** The tab with the notifications of the learner's plan, and at times an invitation to refer friends. */
class UpdatesScreen extends NotificationFeed<Props> {
  protected override readonly isFree = false;

  protected override onScreenMount() {
    const { navigation, hasSubscriptionGoals } = this.props;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ZELRA_UPDATES_SCREEN_LOAD);
    this.updateInternetConnectionStatus();
    this.loadMore();
    this.offerDrawer();
    if (!hasSubscriptionGoals) this.props.getZelraGoals();
    if (this.#goalUid) this.addSubscriptions(onHostEvent('onRefreshTriggered', this.refresh));
    navigation.setParams({ getCurrentGoal: () => this.props.currentGoal ?? { uid: this.#goalUid } });
    this.addSubscriptions(
      eventBus.subscribe(EVENT_BUS_CHECK_FOR_VERIFICATION, () => this.checkForVerification()),
      onHostEvent('onUpdateDownloaded', () => this.setState({ showSnackBar: true })),
    );
    activity.isUpdateReadyTobeInstalled?.((showSnackBar) => this.setState({ showSnackBar }));
    this.#decideOnReferralBlock();
    this.#checkReferrals();
  }

  /** Of the current goal, or of the one with which the app was started. */
  get #goalUid(): string | undefined {
    const { currentGoal, userFullData } = this.props;
    return currentGoal?.uid || readOptionalText(userFullData.auth.user_default_goal_id);
  }

  // The invitation to refer friends

  async #decideOnReferralBlock() {
    const { user, currentGoal, shouldShowReferralBlock } = this.props;
    if (shouldShowReferralBlock !== null) return;
    const start = subscriptionStart(user, currentGoal?.uid ?? '');
    this.props.setShouldShowReferralBlock(await referralBannerHelper.shouldShowReferralBanner(start));
  }

  async #checkReferrals() {
    const answer = await this.props.getReferralDetail();
    const count = readNumber(readRecord(answer?.result).referral_counts, -1);
    if (count >= 0) checkUserReferralStatus(count);
  }

  get #isReferralDue(): boolean {
    const { user, currentGoal, shouldShowReferralBlock } = this.props;
    if (!shouldShowReferralBlock || !user || !currentGoal?.uid) return false;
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
        this.props.setShouldShowReferralBlock(false);
        referralBannerHelper.hideBannerFor7Days();
      }}
      containerStyles={BANNER}
    />
  );

  /** The server, too, can place the invitation, in between the notifications. */
  protected override renderNotification(notification: NotificationRecord, index: number) {
    if (notification.section !== 'referral') return super.renderNotification(notification, index);
    return this.#isReferralDue && this.#renderReferralBlock();
  }

  override render() {
    const { isOffline, showSnackBar, verifyMobile } = this.state;
    if (isOffline) return this.getOfflineView(this.props.navigation, { showZelraDownloads: true });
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

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators({ ...feedActions, ...actions }, dispatch, 'Updates'),
  'Updates',
)(withKvTheme(UpdatesScreen));
