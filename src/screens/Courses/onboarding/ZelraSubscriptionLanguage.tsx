/*
 * Lets a learner choose the language of a goal's courses, and saves it through the store's action
 * and in local storage. The choice shown comes from this visit's press, the store or an earlier
 * run's storage, in that order. The request goes first, and only a response leads to the storage
 * write and to leaving the screen. One class serves two routes, and the route's name decides the
 * button's label and the next destination.
 */
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { GOAL_LANGUAGES, storage } from '@kovani/app/services/storage';
import { selectUser } from '@kovani/app/store/slices/user';
import { subscriptionOnboardingLanguages, subscriptionSetLanguage } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { CheckBox } from '@kovani/app/ui-components/controls/CheckBox';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { parseJson, readOptionalText, readRecord, readText } from '@kovani/platform/read';
import { openGoalHome } from './openGoalHome';

/**
 * goalId is required because the requests, the store check and the storage entry all depend on it.
 */
const readParams = paramsReader(['ZelraSubscriptionLanguageSelection', 'ZelraSubscriptionAccountLanguage'], {
  goalId: required(readText),
});

const actions = { subscriptionOnboardingLanguages, subscriptionSetLanguage };

const mapState = (state: RootState, { navigation }: ScreenProps) => {
  const { selectedLanguageGoalUid, selectedZelraLanguage, subscriptionLanguages, updatingLanguage } =
    state.zelra;
  // The store holds one selected language together with the goal that it belongs to. If 'en' was
  // chosen for goal A and this screen opens for goal B, the check fails and savedLanguage is
  // undefined, so A's choice doesn't leak into B.
  const isOfGoal = selectedLanguageGoalUid === readParams(navigation).goalId;
  return {
    user: selectUser(state),
    languages: subscriptionLanguages,
    savedLanguage: isOfGoal ? selectedZelraLanguage : undefined,
    isSaving: updatingLanguage,
  };
};

interface State extends BaseScreenState {
  readonly chosen?: string;
  /** From an earlier run of the app; the server doesn't say what it has saved. */
  readonly stored?: string;
}

/** Asks for the language of a goal's courses: after a purchase, or later from the account. */
class ZelraSubscriptionLanguage extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  readonly #goalUid = readParams(this.props.navigation).goalId;
  readonly #isInAccount = this.props.navigation.state.routeName === 'ZelraSubscriptionAccountLanguage';

  protected override onScreenMount() {
    this.#load();
    // Runs alongside the load, not after it. The order in which they finish doesn't matter,
    // because the #chosen getter checks the stored code against the current languages on each
    // render.
    this.whenResolved(storage.get(GOAL_LANGUAGES), (languages) =>
      this.setState({ stored: readOptionalText(readRecord(parseJson(languages))[this.#goalUid]) }),
    );
  }

  readonly #load = () => this.load(() => this.props.subscriptionOnboardingLanguages(this.#goalUid));

  readonly #choose = (chosen: string) => this.setState({ chosen });

  /**
   * Takes the first source that is set, then accepts it only if the goal offers that language.
   * With 'en' stored but only 'hi' and 'ta' offered, the result is undefined: nothing is ticked
   * and the submit bar is incomplete. A saved code that isn't offered doesn't fall through to the
   * stored one.
   */
  get #chosen() {
    const { languages, savedLanguage } = this.props;
    const code = this.state.chosen ?? savedLanguage ?? this.state.stored;
    return languages.some((language) => language.code === code) ? code : undefined;
  }

  readonly #save = () => {
    const code = this.#chosen;
    // Ignores a press without a valid choice, and a further press while the store reports a save
    // under way.
    if (!code || this.props.isSaving) return;
    this.whenResolved(this.props.subscriptionSetLanguage(code, this.#goalUid), (response) => {
      // An empty response counts as not saved: storage stays as it was and the screen stays open,
      // so the learner can press again.
      if (!response) return;
      // Merges into what is stored at that moment, so other goals keep their languages: {"a":"en"}
      // with goal b and code 'hi' becomes {"a":"en","b":"hi"}.
      storage.change(GOAL_LANGUAGES, (languages) =>
        JSON.stringify({ ...readRecord(parseJson(languages)), [this.#goalUid]: code }),
      );
      // From the account the learner returns to where they came from; after a purchase there is a
      // goal home to go on to.
      if (this.#isInAccount) this.goBack();
      else openGoalHome(this.props.navigation, this.props.user, this.#goalUid);
    });
  };

  protected override renderScreen() {
    if (this.status === 'failed') return this.getFailureView(this.#load);
    // Waits for the status rather than for a filled list, since an empty list is a valid answer
    // with its own message. The store's languages also carry no goal here, so they aren't shown
    // before this goal's load is done.
    if (this.status !== 'loaded') return this.getLoader();
    const { languages, isSaving } = this.props;
    const chosen = this.#chosen;
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={PAGE}>
          {languages.length > 0 ? (
            <H2 text="In which language do you want to learn?" />
          ) : (
            <EmptyMessage text="This goal's courses come in one language" />
          )}
          {languages.map(({ code, name }) => (
            <CheckBox
              key={code}
              kvIcon
              icon={code === chosen ? 'check-circle' : 'check-circle-outline'}
              label={name}
              option={code}
              selected={code === chosen}
              onPress={this.#choose}
            />
          ))}
        </KvScrollView>
        <SubmitBar
          label={this.#isInAccount ? 'Save' : 'Continue'}
          isComplete={chosen !== undefined}
          isSending={isSaving}
          onPress={this.#save}
        />
      </ScreenWrapper>
    );
  }
}

const PAGE = { flexGrow: 1, gap: T.SPACING_TINY, padding: T.SPACING_SMALL };

export default connectScreen('ZelraSubscriptionLanguage', mapState, actions, ZelraSubscriptionLanguage);
