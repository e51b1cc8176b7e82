import { amountText } from '@kovani/app/models/subscription/planPrices';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  clearPendingPaymentStatus,
  fetchPartPaymentsStatus,
  sendRefundScreenViewedCall,
  setMapPrimaryToClashUidParts,
} from '@kovani/app/store/slices/zelra';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { GradientLayer } from '@kovani/app/ui-components/layout/GradientLayer';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { activity } from '@kovani/platform/host';
import { readRecord, readText } from '@kovani/platform/read';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { AmountBanner } from '../common/AmountBanner';
import { HelpPrompt } from '../common/HelpPrompt';
import { type Refund, refundOf } from './refund';

const readParams = paramsReader('PartPaymentRefundScreen', { uid: required(readText) });
const actions = {
  fetchPartPaymentsStatus,
  setMapPrimaryToClashUidParts,
  sendRefundScreenViewedCall,
  clearPendingPaymentStatus,
};

interface State extends BaseScreenState {
  readonly refund?: Refund;
}

/** Tells the learner that an unfinished part payment is being refunded. */
class PartPaymentRefundScreen extends BaseScreen<ConnectedProps<null, typeof actions>, State> {
  override state: State = {};
  readonly #goalUid = readParams(this.props.navigation).uid;
  #isResetInitiated = false;

  protected override onScreenMount() {
    this.#load();
  }

  protected override onScreenUnmount() {
    this.props.clearPendingPaymentStatus();
    this.#resetHomeView();
  }

  readonly #load = () =>
    this.load(
      () => this.#getPartPaymentData(),
      (refund) => {
        this.setState({ refund });
        if (refund.planUid) this.props.sendRefundScreenViewedCall(refund.planUid);
      },
    );

  async #getPartPaymentData() {
    const own = await this.props.fetchPartPaymentsStatus(this.#goalUid);
    const clashUid = own?.data.clash_details?.uid;
    if (own) this.props.setMapPrimaryToClashUidParts(this.#goalUid, clashUid);
    const status = clashUid ? await this.loadPart(() => this.props.fetchPartPaymentsStatus(clashUid)) : own;
    return status && refundOf(status.data);
  }

  #resetHomeView() {
    if (this.#isResetInitiated) return;
    this.#isResetInitiated = true;
    activity.refreshPendingPaymentStatus?.();
    activity.resetPendingPayment?.();
  }

  readonly #onPressContactUs = () => {
    this.#resetHomeView();
    navigationHelper.gotoFreshDeskAIChatbot(this.props.navigation);
  };

  /** The purchase goes on with the offer and the code that it began with. */
  readonly #getSubscriptionPressed = () => {
    this.#resetHomeView();
    const { navigation } = this.props;
    const { extraEventsData, ...received } = navigation.state.openedWith;
    const options = { ...received, openedAfterRefund: true };
    navigationHelper.gotoZelraSubscriptionPricing(
      navigation,
      this.#goalUid,
      readRecord(extraEventsData),
      options,
    );
  };

  protected override renderScreen() {
    const { refund } = this.state;
    const plansBar = <SubmitBar isComplete label="View plans" onPress={this.#getSubscriptionPressed} />;
    if (!refund) {
      if (this.status !== 'failed') return this.getLoader();
      return (
        <ScreenWrapper>
          <FailureView onRetry={this.#load} />
          {plansBar}
        </ScreenWrapper>
      );
    }
    const { theme } = this.props;
    const styles = sheets(theme);
    const total = amountText(refund.total);
    const by = refund.missedDate && ` by ${refund.missedDate}`;
    return (
      <ScreenWrapper>
        <GradientLayer bottomGapLines="-15%" colors={[theme.colors.bg, theme.colors.bg]} />
        <KvScrollView contentContainerStyle={styles.page}>
          <Picture name="notes" size={scaledSize(96)} />
          <H2 text="We are sad to let you go" />
          <P
            text={`As we didn’t receive complete payment${by}, we can’t grant you the subscription`}
            style={styles.centred}
          />
          <KvView style={styles.card}>
            {refund.paidParts.map(({ number, date, amount }) => (
              <KvView key={number} style={styles.row}>
                <P text={`Paid on ${date}`} />
                <P color="primary" text={amountText(amount)} />
              </KvView>
            ))}
            <Divider />
            <KvView style={styles.row}>
              <P bold color="primary" text="Total amount paid" />
              <P bold color="primary" text={total} />
            </KvView>
            <AmountBanner
              symbol="₹"
              text={`Total amount refunded is ${total}`}
              color={theme.colors.orangeVariant}
              ground={theme.colors.creamVariant}
            />
          </KvView>
          <Span
            text="Refund has been initiated and your money will reflect in your bank account in 7 business days"
            style={styles.centred}
          />
        </KvScrollView>
        <HelpPrompt question="Need any other help? " label="Contact us" onPress={this.#onPressContactUs} />
        {plansBar}
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  page: { alignItems: 'center', padding: T.SPACING_MEDIUM, gap: T.SPACING_SMALL },
  centred: { textAlign: 'center' },
  card: {
    alignSelf: 'stretch',
    padding: T.SPACING_SMALL,
    gap: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  row: { flexDirection: 'row', justifyContent: 'space-between' },
}));

export default connectScreen('PartPaymentRefundScreen', null, actions, PartPaymentRefundScreen);
