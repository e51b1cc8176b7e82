/*
 * Shows one class and leads the learner through booking it and later watching it. On mount #fetch
 * requests the course and its lessons, and mapState picks the course, its first 'post' lesson and
 * the page's goal from the store. One button drives the rest: #press checks sign-in and the
 * platform lock, then #proceed opens the player or hands over to #book. The button's label in
 * NextStep and the branch in #proceed both come from getClassState, so the two must keep passing
 * it the same inputs.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { announceEnrolment } from '@kovani/app/screen-frame/announceEnrolment';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { TALK_TO_KOVANI_CONSTANTS } from '@kovani/app/store/salesSheets/talkConstants';
import { fetchTalkQuestions, selectTalkStatus, selectUser } from '@kovani/app/store/slices/user';
import {
  enrollZelraCourseInSubscription,
  fetchLessonsWithoutPagination,
  fetchProgrammeDetails,
  selectCourse,
  selectLessons,
} from '@kovani/app/store/slices/zelra';
import { classForPlayer } from '@kovani/app/store/slices/zelra/classForPlayer';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { CourseDescHeader } from '@kovani/app/ui-components/composite/CourseDescHeader/CourseDescHeader';
import { CoursePicture } from '@kovani/app/ui-components/composite/cardParts/CoursePicture';
import { FreeUserAttributionBS } from '@kovani/app/ui-components/composite/sheets/FreeUserAttributionBS';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import { getClassState } from './getClassState';
import { PlansButton } from './PlansButton';

/** The invite-code sheet's object type for a class. */
const CLASS = 1;

/** `uid` is the goal's. */
const readParams = paramsReader('BookClassDetailScreen', { courseUid: required(readText), uid: readText });

const actions = {
  fetchProgrammeDetails,
  fetchLessonsWithoutPagination,
  enrollZelraCourseInSubscription,
  fetchTalkQuestions: (goalUid: string) => quietly(fetchTalkQuestions(goalUid)),
};

/**
 * The params are read here as well as in the component, because the selectors need the course's
 * uid. The course and the lesson can both be undefined, which renderScreen, #proceed and NextStep
 * allow for.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const { courseUid } = readParams(navigation);
  const user = selectUser(state);
  const currentGoal = selectPageGoal(state, navigation);
  const goalUid = currentGoal?.uid ?? '';
  // The call is offered when two things hold together: the goal's talk status is SHOW and the
  // learner has no plan for that goal. The lesson is the first one of type 'post'; lessons of
  // other types are passed over.
  return {
    user,
    currentGoal,
    offersCall:
      selectTalkStatus(state, goalUid)?.state === TALK_TO_KOVANI_CONSTANTS.TalkState.SHOW &&
      !goalAccess(user, goalUid).hasPlan,
    course: selectCourse(state, courseUid),
    lesson: selectLessons(state, courseUid)?.all?.find(({ type }) => type === 'post'),
  };
}

interface State extends BaseScreenState {
  readonly isAskingForCode?: boolean;
}

/** A special class, which is booked by enrolling in it. */
class BookClassDetailScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};

  /**
   * Field initialisers run after the base constructor, so the props are already set here.
   */
  readonly #params = readParams(this.props.navigation);

  protected override onScreenMount() {
    this.#load();
    this.keepCurrent(() => this.#fetch());
  }

  async #fetch() {
    const { courseUid, uid } = this.#params;
    // Both requests start at once, so the wait is that of the slower one: 300 ms and 500 ms take
    // about 500 ms, not 800.
    const [details, lessons] = await Promise.all([
      this.props.fetchProgrammeDetails(courseUid, uid),
      this.props.fetchLessonsWithoutPagination(courseUid),
    ]);
    // Truthy only if both answers are, so one missing answer makes the whole result falsy.
    return details && lessons;
  }

  /**
   * An arrow field keeps its `this` when getFailureView takes it as the retry handler.
   */
  readonly #load = () => this.load(() => this.#fetch());

  readonly #press = () => {
    if (!this.checkSignedIn()) return;
    // The strict comparison locks a learner only on an explicit false. A user without
    // platform_unlock gives undefined here and goes straight on to #proceed.
    const isLocked = this.props.user?.platform_unlock?.is_platform_unlocked === false;
    if (isLocked) this.setState({ isAskingForCode: true });
    else this.#proceed();
  };

  /**
   * Runs either straight from #press or later as the code sheet's callback, so it reads the props
   * at the time of the call.
   */
  readonly #proceed = () => {
    const { navigation, course, lesson } = this.props;
    if (!course) return;
    // The state is worked out again at the press, so a class that began after the label was drawn
    // opens the player. 'Watch' doesn't depend on enrolment, which is why this test comes before
    // the booking one: the other way round, a learner who hasn't booked would enrol in a running
    // class instead of watching it. An enrolled learner whose class hasn't begun matches neither
    // branch, and nothing happens.
    if (lesson && getClassState(course.isEnrolled, lesson.properties) === 'Watch') {
      const item = classForPlayer(lesson, course, course.isEnrolled, 'Book Class');
      navigationHelper.goToZelraLesson(navigation, item, course.uid, course.goalUid || this.#params.uid);
    } else if (!course.isEnrolled) {
      this.#book(course);
    }
  };

  /**
   * The enrolment is announced only after a truthy response, together with the milliseconds that
   * the request took. The course passed on is the object from before the request.
   */
  async #book(course: Programme) {
    const startedAt = Date.now();
    const response = await this.props.enrollZelraCourseInSubscription(course.uid, true);
    if (response) announceEnrolment(course, this.props.currentGoal, true, Date.now() - startedAt);
  }

  readonly #offerCall = () => {
    // The sheet adds up the credits that the questions earn.
    this.props.fetchTalkQuestions(this.props.currentGoal?.uid ?? '');
    // The request above isn't awaited, so the sheet opens at once and the questions may arrive
    // while it is showing.
    this.showTalkToKovaniBS(true);
  };

  readonly #openEducator = (username: string) =>
    navigationHelper.gotoZelraEducatorProfileScreen(this.props.navigation, username);

  protected override renderScreen() {
    const { theme, navigation, course, lesson } = this.props;
    // Failure is tested first: a failed first load leaves no course, and the next line would then
    // show the loader with no way to retry.
    if (this.status === 'failed') return this.getFailureView(this.#load);
    if (!course || this.status === 'loading') return this.getLoader();
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <KvScrollView>
          <CoursePicture uri={course.thumbnail} borderRadius={0} style={STYLES.picture} />
          <CourseDescHeader
            forSpecial
            hideLessonsCount
            showFullDescription
            data={course}
            onPressAuthorName={this.#openEducator}
          />
          {this.props.offersCall && (
            <Button type="hollow" label="Talk to our expert" onPress={this.#offerCall} style={STYLES.call} />
          )}
          <PlansButton navigation={navigation} goal={course.goal} source="Book Class" />
        </KvScrollView>
        <NextStep course={course} lesson={lesson} onPress={this.#press} />
        {this.state.isAskingForCode && (
          <FreeUserAttributionBS
            isBookableItem
            type={CLASS}
            uid={course.uid}
            goalId={this.#params.uid}
            callback={this.#proceed}
            onClose={() => this.setState({ isAskingForCode: false })}
          />
        )}
      </ScreenWrapper>
    );
  }
}

interface NextStepProps {
  readonly course: Programme;
  readonly lesson: CourseLesson | undefined;
  readonly onPress: () => void;
}

/** Turns into "Watch" when the class begins. */
function NextStep({ course, lesson, onPress }: NextStepProps) {
  // This is a function component because the hook can't run inside the screen's class. For
  // 'Booked' the bar gets isComplete as false, in line with #proceed, which does nothing in that
  // state.
  const label = useTimed(() => getClassState(course.isEnrolled, lesson?.properties));
  return (
    <>
      <P bold color="primary" text={course.courseStatusText()} style={STYLES.note} />
      {label === 'Booked' && <Span text="Come back here when the class begins." style={STYLES.note} />}
      <SubmitBar label={label} isComplete={label !== 'Booked'} onPress={onPress} />
    </>
  );
}

/**
 * The picture keeps a 16:9 shape at full width: a screen 360 wide gives a height of 202.5.
 */
const STYLES = {
  picture: { width: T.SCREEN_WIDTH, height: (9 / 16) * T.SCREEN_WIDTH, marginBottom: T.SPACING_SMALL },
  call: { margin: T.SPACING_SMALL },
  note: { textAlign: 'center' },
} as const;

export default connectScreen('BookClassDetailScreen', mapState, actions, BookClassDetailScreen);
