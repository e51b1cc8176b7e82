/*
 * Thanks the learner for starting a free trial and leads on to the goal's home page. Everything
 * shown comes from the navigation parameters, and the screen needs nothing from the store. The
 * button replaces this page through `replaceWithHostScreen`, with `switchHome` for the goal as the
 * step to run.
 */
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { switchHome } from '@kovani/app/navigation/operations/links';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, P } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import { replaceWithHostScreen } from './common/paymentSteps';

/**
 * `goalId` is the one required parameter, because the button can't switch to a home page without
 * it. `renderScreen` copes with a missing name or duration.
 */
const readParams = paramsReader('FreeTrialThankYou', {
  goalId: required(readText),
  goalName: readText,
  /** "7 days" */
  subscriptionDuration: readText,
  lastPrimarySourceSection: readText,
});

/** Thanks a learner who has started a goal's free trial. */
class FreeTrialThankYou extends BaseScreen {
  /**
   * Must stay above `screenData`: class fields are set in order, and reading a private field
   * before it is set throws a TypeError.
   */
  readonly #params = readParams(this.props.navigation);
  protected override readonly offlineView = false;
  protected override screenData = {
    [KEYS.LAST_PRIMARY_SOURCE_SECTION]: this.#params.lastPrimarySourceSection,
  };

  readonly #openHome = () => {
    const { navigation } = this.props;
    replaceWithHostScreen(navigation, () => switchHome(navigation, this.#params.goalId));
  };

  protected override renderScreen() {
    const { goalName, subscriptionDuration } = this.#params;
    return (
      <ScreenWrapper style={{ backgroundColor: this.props.theme.colors.bg }}>
        <KvScrollView contentContainerStyle={STYLES.page}>
          <Picture name="celebration" />
          <H1 isPageTitle text="Thank you!" />
          {goalName ? <H2 text={goalName} style={STYLES.centred} /> : null}
          <P
            text={subscriptionDuration ? `Your free trial: ${subscriptionDuration}` : 'Your free trial'}
            style={STYLES.centred}
          />
        </KvScrollView>
        <SubmitBar isComplete label="Start learning" onPress={this.#openHome} />
      </ScreenWrapper>
    );
  }
}

/**
 * `flexGrow` stretches the content to at least the height of the view, so that a short page is
 * centred vertically while a longer one still scrolls.
 */
const STYLES = {
  page: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_MEDIUM,
  },
  centred: { textAlign: 'center' },
} as const;

export default connectScreen('FreeTrialThankYou', null, null, FreeTrialThankYou);
