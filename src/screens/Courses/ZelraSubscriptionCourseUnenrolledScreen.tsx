import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { CoursePage, type CoursePageState, coursePageActions, selectCoursePage } from './CoursePage';
import { isInPlan, planNote } from './planRules';

const SCREEN = 'ZelraSubscriptionCourseUnenrolledScreen';

/** The page of a course that the learner is not enrolled in. */
class UnenrolledCourseScreen extends CoursePage {
  override state: CoursePageState = {};
  protected override readonly source = 'Unenrolled Course Page';
  readonly handleEvent = eventReporter(this, SCREEN);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ZELRA_COURSE_SCREEN_LOAD);
    this.updateInternetConnectionStatus();
    this.loadIfNeeded();
    this.followCourse();
    this.openLinkedClass();
    this.props.findTopologyNode(this.props.courseGoalId);
    this.checkPendingPaymentStatus();
  }

  get #isInPlan(): boolean {
    const { data } = this.props;
    return data !== undefined && isInPlan(data, this.access);
  }

  // Items that the learner has no access to open the plans instead.

  protected override openItem(item: CourseLesson) {
    if (this.#isInPlan) super.openItem(item);
    else this.gotoExtendSubscription();
  }

  protected override openPractice(item: CourseLesson) {
    if (this.#isInPlan) super.openPractice(item);
    else this.gotoExtendSubscription();
  }

  readonly #enrol = () => {
    if (this.checkSignedIn()) this.whenUnlocked(this.uid, this.#enrolNow);
  };

  readonly #enrolNow = () => {
    const { navigation, data } = this.props;
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_ENROLL_CLICK, {
      screenName: SCREEN,
      interactionType: SCREEN_LOAD_NAMES.ENROLL_ACTION_RESOLVED,
      waitingForNetworkResponse: true,
    });
    this.setState({ isChangingEnrolment: true });
    this.whenResolved(this.changeEnrolment(true), (networkResponseTimer) => {
      const isSuccess = networkResponseTimer !== undefined;
      interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ENROLL_ACTION_RESOLVED, {
        networkResponseTimer,
        meta: { isSuccess },
      });
      if (isSuccess) {
        navigationHelper.gotoZelraCourseEnrolledScreen(navigation, data ?? this.uid, {
          refreshData: true,
          replace: true,
          isNewlyEnrolled: true,
          isTestExperienceOptimisationExpEnabled: this.isTestLook,
        });
      } else {
        this.setState({ isChangingEnrolment: false });
      }
    });
  };

  #renderHeader() {
    if (!this.props.data) return null;
    return (
      <>
        {this._renderDescription()}
        {this.#isInPlan && this.renderPlanNote()}
        <H2 text="What you will learn" style={HEADING} />
      </>
    );
  }

  #renderNextStep() {
    const { theme, data, courseGoalName } = this.props;
    if (!data) return null;
    const styles = sheets(theme);
    if (this.#isInPlan) {
      return (
        <KvView style={styles.bar}>
          <Button
            kvIcon
            size="fullWidth"
            leftIcon="add"
            iconColor="white"
            label="Enroll now"
            showLoader={this.state.isChangingEnrolment}
            disabled={this.state.isChangingEnrolment}
            onPress={this.#enrol}
          />
        </KvView>
      );
    }
    return (
      <KvView style={styles.bar}>
        <P text={planNote(data, this.access, courseGoalName)} style={styles.note} />
        <Button
          size="wrapText"
          label={this.access.plansLabel}
          onPress={this.gotoExtendSubscription}
          style={styles.plans}
        />
      </KvView>
    );
  }

  protected override renderScreen() {
    if (!this.props.data) return this.renderNoCourse();
    return (
      <ScreenWrapper style={{ backgroundColor: this.props.theme.colors.bg }}>
        {this.renderSchedule(this.#renderHeader())}
        {this.#renderNextStep()}
        {this.renderInviteCodeBS()}
      </ScreenWrapper>
    );
  }
}

const HEADING = { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_TINY };

const sheets = themedSheets((colors) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    minHeight: T.BUTTON_HEIGHT_DEFAULT + 2 * T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.bg,
  },
  note: { flex: 1 },
  plans: { paddingHorizontal: T.SPACING_SMALL },
}));

export default connectScreen(SCREEN, selectCoursePage, coursePageActions, UnenrolledCourseScreen);
