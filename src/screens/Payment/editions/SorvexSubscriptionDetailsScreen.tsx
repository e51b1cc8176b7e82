import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { purchaseState } from '@kovani/app/models/learnerGoals';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_SORVEX_SELECTION, eventBus } from '@kovani/app/services/eventBus';
import {
  getSubscriptionHighlights,
  lookUpContent,
  premiumKindOf,
  selectSorvexHighlights,
} from '@kovani/app/store/slices/sorvex';
import { selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvImage,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, P, Title } from '@kovani/app/ui-components/primitives/texts';
import { readFlag, readText } from '@kovani/platform/read';
import { Dots } from '../common/Dots';
import { HelpPrompt } from '../common/HelpPrompt';
import { goalToBuy } from '../common/paymentGoal';

const SCREEN_NAME = 'SorvexSubscriptionDetailsScreen';
const DESCRIPTION =
  'Intensify Your Learning Curve with One on One Guidance from Top Exam Experts as Your Personal Coach!';
const UPGRADE_DESCRIPTION =
  'Take your UPSC preparation to next level with one on one guidance from your Personal Coach!';

const readParams = paramsReader('SorvexSubscriptionDetailsScreen', {
  goalUid: readText,
  openedFromPlanSelection: readFlag,
});
const actions = {
  loadHighlights: (goalUid: string) => lookUpContent(getSubscriptionHighlights, goalUid),
  handleEvent,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const goalUid = goalToBuy(state, navigation, readParams(navigation).goalUid);
  const user = selectUser(state);
  const held = user?.getSubscriptionDetailsForGoal(goalUid)?.subscription;
  const isUpgrading = held?.is_bonus === false && !user?.isSorvexAvailableInAllSubscriptionsForGoal(goalUid);
  return {
    user,
    goalUid,
    isUpgrading,
    hasUpgradeExtras: isUpgrading && !selectTopologyNode(state, goalUid)?.showQMVAwarenessChanges,
    content: selectSorvexHighlights(state, goalUid),
  };
}

/** Presents a goal's premium edition. */
class SorvexSubscriptionDetailsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly handleEvent = eventReporter(this, SCREEN_NAME);

  protected override onScreenMount() {
    this.#load();
  }

  readonly #load = () => this.load(() => this.props.loadHighlights(this.props.goalUid));

  readonly #viewPlans = () => {
    const { navigation, goalUid } = this.props;
    if (readParams(navigation).openedFromPlanSelection) {
      eventBus.publish(EVENT_BUS_SORVEX_SELECTION);
      this.goBack();
    } else navigationHelper.gotoZelraSubscriptionPricing(navigation, goalUid, {}, { sorvex: true });
  };

  protected override renderScreen() {
    const { navigation, content, goalUid, user, isUpgrading, hasUpgradeExtras } = this.props;
    if (!content) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    const kind = premiumKindOf(goalUid);
    const { highlights, upgradeHighlights } = content;
    const rows = isUpgrading && upgradeHighlights.length > 0 ? upgradeHighlights : highlights;
    return (
      <ScreenWrapper>
        <KvScrollView>
          <KvView style={styles.header}>
            <Dots />
            <KvImage source={{ uri: content.logoUrl }} resizeMode="contain" style={styles[kind]} />
          </KvView>
          <KvView style={styles.titles}>
            <H2 isPageTitle text={content.header || 'SORVEX subscription'} style={styles.centred} />
            <P
              text={isUpgrading ? content.upgradeDesc || UPGRADE_DESCRIPTION : content.desc || DESCRIPTION}
              style={styles.centred}
            />
          </KvView>
          <Divider />
          <KvView style={styles.list}>
            {hasUpgradeExtras && (
              <H3 text="Additional benefits of Sorvex Subscription" style={styles.centred} />
            )}
            {rows.map(({ logo, highlight }) => (
              <KvView key={highlight} style={styles.row}>
                <KvImage source={{ uri: logo }} resizeMode="contain" style={styles.icon} />
                <Title text={highlight} style={styles.text} />
              </KvView>
            ))}
            {hasUpgradeExtras && (
              <HelpPrompt
                question="Have more questions? "
                label="Check FAQs"
                onPress={() => navigationHelper.gotoSorvexFaqScreen(navigation, goalUid, kind)}
                uiKey="check-sorvex-upgrade-faqs"
                eventRedirection={this.handleEvent}
              />
            )}
          </KvView>
        </KvScrollView>
        <Divider />
        <ButtonRow style={styles.button}>
          <Button
            size="fullWidth"
            label="View SORVEX plans"
            onPress={this.#viewPlans}
            uiKey="get_sorvex_subscription"
            eventExtraData={{ [KEYS.PURCHASE_TYPE]: purchaseState(user, goalUid) }}
            eventRedirection={this.handleEvent}
          />
        </ButtonRow>
      </ScreenWrapper>
    );
  }
}

const styles = {
  header: { alignItems: 'center', overflow: 'hidden' },
  sorvex: { width: 132, height: 138 },
  stepvale: { width: 250, height: 150 },
  titles: { padding: T.SPACING_SMALL, gap: T.SPACING_TINY },
  centred: { textAlign: 'center' },
  list: { padding: T.SPACING_MEDIUM, gap: T.SPACING_MEDIUM },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL },
  icon: { width: 48, height: 48 },
  text: { flex: 1 },
  button: { margin: T.SPACING_SMALL },
} as const;

export default connectScreen(SCREEN_NAME, mapState, actions, SorvexSubscriptionDetailsScreen);
