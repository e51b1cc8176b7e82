/*
 * Loads the recommended courses for a goal and shows them with enrol buttons, under a line with
 * the goal and the language. On mount the screen first puts its finish handler into the route
 * parameters, where the header's button finds it, and then starts the load. The response is kept
 * in component state, and a failed load shows a view that can run the same load again.
 */
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectUser } from '@kovani/app/store/slices/user';
import {
  type RecommendedCourses,
  subscriptionOnboardingRecommendedCourses,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { readText } from '@kovani/platform/read';
import { CourseChoices } from './CourseChoices';
import { openGoalHome } from './openGoalHome';

/**
 * goalId is required because both the request and the way out depend on it; source is only passed
 * on with the request.
 */
const readParams = paramsReader('ZelraOnboardingRecommendation', {
  goalId: required(readText),
  source: readText,
});

const actions = { subscriptionOnboardingRecommendedCourses };

const mapState = (state: RootState) => ({ user: selectUser(state) });

interface State extends BaseScreenState {
  readonly recommended?: RecommendedCourses;
}

/** Courses that suit a new subscriber's goal and language. */
class ZelraOnboardingRecommendation extends BaseScreen<
  ConnectedProps<typeof mapState, typeof actions>,
  State
> {
  override state: State = {};
  readonly #params = readParams(this.props.navigation);

  protected override onScreenMount() {
    const { navigation } = this.props;
    // The header is built outside this component, so it learns of its buttons and the handler
    // through route parameters. recommendationHeader shows neither button until these flags are
    // set.
    navigation.setParams({
      showBackButton: true,
      showDoneButton: true,
      onPressNext: this.#finish,
    });
    this.#load();
  }

  /**
   * An arrow field, so that `this` stays bound when the failure view gets it as its retry
   * callback.
   */
  readonly #load = () => {
    const { goalId, source } = this.#params;
    const send = () => this.props.subscriptionOnboardingRecommendedCourses(goalId, source);
    this.load(send, ({ data: recommended }) => this.setState({ recommended }));
  };

  readonly #finish = () => openGoalHome(this.props.navigation, this.props.user, this.#params.goalId);

  protected override renderScreen() {
    const { recommended } = this.state;
    if (this.status === 'failed') return this.getFailureView(this.#load);
    // Tests the data rather than the status, which also narrows the type for the lines below.
    if (!recommended) return this.getLoader();
    const { goal_name, language_name } = recommended.extras;
    return (
      <CourseChoices
        hasButtons
        navigation={this.props.navigation}
        title="Recommended courses"
        text={[goal_name, language_name].filter(Boolean).join(' • ')}
        courses={recommended.courses}
        emptyMsg="There are no recommendations for you yet"
      />
    );
  }
}

export default connectScreen(
  'ZelraOnboardingRecommendation',
  mapState,
  actions,
  ZelraOnboardingRecommendation,
);
