import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { ANALYTICS_EVENT_NAMES as NAMES } from '@kovani/app/analytics/eventNames';
import { SEGMENT_PROPERTY_KEYS as SEG } from '@kovani/app/analytics/propertyKeys';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import type { RootState } from '@kovani/app/store/store';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, P } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';

const FEATURES = [
  ['play-circle', 'Review and comprehensive video lessons'],
  ['thunder', 'Extensive practice questions'],
  ['notes', 'Mock tests & detailed assessments'],
] as const;

const readParams = paramsReader('SubscriptionBSScreen', { goalUid: readText });
const actions = { findTopologyNode };
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  goalDetails: selectTopologyNode(state, readParams(navigation).goalUid),
});

/** A sheet that says what a goal's subscription includes. */
class SubscriptionBSScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly #goalUid = readParams(this.props.navigation).goalUid;
  #isReported = false;

  protected override onScreenMount() {
    if (this.#goalUid) this.props.findTopologyNode(this.#goalUid);
    this.#report();
  }

  override componentDidUpdate() {
    this.#report();
  }

  #report() {
    const { goalDetails: goal } = this.props;
    if (this.#isReported || !goal?.name) return;
    this.#isReported = true;
    analyticsSender.sendSegmentEvent(NAMES.CHECKOUT_BENEFITS_BS_DISPLAYED, {
      [SEG.GOAL_ID_SEG]: goal.uid,
      [SEG.GOAL_NAME_SEG]: goal.name,
    });
  }

  readonly #handleSubscriptionPress = () =>
    navigationHelper.gotoZelraSubscriptionPricingReplace(this.props.navigation, this.#goalUid);

  protected override renderScreen() {
    const { goalDetails, theme } = this.props;
    const footer = (
      <ButtonRow style={styles.footer}>
        <Button
          size="fullWidth"
          type="hollow"
          themeColor={theme.colors.heading}
          label="Maybe later"
          onPress={this._goBack}
        />
        <Button size="fullWidth" label="View plans" onPress={this.#handleSubscriptionPress} />
      </ButtonRow>
    );
    return (
      <CustomBottomSheet showBottomSheet hideBSHeader handleBSClose={this._goBack} footer={footer}>
        <Benefits goalName={goalDetails?.name ?? ''} />
      </CustomBottomSheet>
    );
  }
}

const Benefits = ({ goalName }: { readonly goalName: string }) => (
  <KvView style={styles.body}>
    <KvView style={styles.row}>
      <KvView style={styles.texts}>
        <H2 text={`${goalName || 'Kovani'} subscription`} />
        <P text={'Get subscription to access\nall features'} />
      </KvView>
      <Picture name="liveClass" size={T.ICON_SIZE_GINORMOUS} />
    </KvView>
    <Divider />
    <H3 text="Kovani subscription includes" />
    {FEATURES.map(([icon, text]) => (
      <KvView key={icon} style={styles.row}>
        <Icon kvIcon name={icon} color="success" />
        <P bold color="primary" text={text} style={styles.texts} />
      </KvView>
    ))}
  </KvView>
);

const styles = {
  body: { padding: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  footer: { margin: T.SPACING_SMALL },
} as const;

export default connectScreen('SubscriptionBSScreen', mapState, actions, SubscriptionBSScreen);
