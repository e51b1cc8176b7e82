/*
 * Shows the courses that a subscription starts with, under a line that sums up the plan. On mount
 * the screen stores its finish handler as a route parameter for the header's button and then
 * requests the courses. The list lives in component state, and a failed load can be run again from
 * the failure view.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectUser } from '@kovani/app/store/slices/user';
import { subscriptionOnboardingCourses } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { readText } from '@kovani/platform/read';
import { CourseChoices } from './CourseChoices';
import { openGoalHome } from './openGoalHome';

/**
 * Only goalId is required. The name and duration are just displayed, while subscriptionType also
 * affects the request.
 */
const readParams = paramsReader('ZelraSubscriptionOnboarding', {
  goalId: required(readText),
  goalName: readText,
  subscriptionType: readText,
  subscriptionDuration: readText,
});

const actions = { subscriptionOnboardingCourses };

const mapState = (state: RootState) => ({ user: selectUser(state) });

interface State extends BaseScreenState {
  readonly courses: readonly Programme[];
}

/** After a purchase or the start of a trial: the courses that the learner was enrolled in. */
class ZelraSubscriptionOnboarding extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { courses: [] };
  readonly #params = readParams(this.props.navigation);

  protected override onScreenMount() {
    // These names must match what onboardingHeader uses: showDoneButton reveals its button, and
    // onPressDone is the parameter called on a press.
    this.props.navigation.setParams({ showDoneButton: true, onPressDone: this.#finish });
    this.#load();
  }

  readonly #load = () => {
    const { goalId, subscriptionType } = this.#params;
    // An exact match on the parameter's text: 'Free Trial' gives true, but 'free trial' or an
    // empty type gives false, so whoever opens this screen has to keep this spelling.
    const isTrial = subscriptionType === 'Free Trial';
    const send = () => this.props.subscriptionOnboardingCourses(goalId, isTrial);
    this.load(send, ({ data: courses }) => this.setState({ courses }));
  };

  readonly #finish = () => openGoalHome(this.props.navigation, this.props.user, this.#params.goalId);

  protected override renderScreen() {
    if (this.status === 'failed') return this.getFailureView(this.#load);
    // The list starts as an empty array, which looks the same as a response without courses.
    // Checking the status keeps the empty message from showing before the response is in.
    if (this.status !== 'loaded') return this.getLoader();
    const { goalName, subscriptionType, subscriptionDuration } = this.#params;
    // Drops empty parts before joining, so 'Maths', '' and '6 months' give 'Maths • 6 months'.
    const plan = [goalName, subscriptionType, subscriptionDuration].filter(Boolean).join(' • ');
    // Leaves hasButtons unset, because the learner is already enrolled in these courses.
    return (
      <CourseChoices
        navigation={this.props.navigation}
        title="Your first courses"
        text={plan}
        courses={this.state.courses}
        emptyMsg="You can choose your courses later"
      />
    );
  }
}

export default connectScreen('ZelraSubscriptionOnboarding', mapState, actions, ZelraSubscriptionOnboarding);
