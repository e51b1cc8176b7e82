import { lessonDownloadAnalytics } from '@kovani/app/analytics/catalogues/coursePageAnalytics';
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { referralBannerHelper } from '@kovani/app/services/referralBannerHelper';
import { changeSavedContent, ENTITY_TYPE_LESSON, ENTITY_TYPE_TEST } from '@kovani/app/store/slices/save';
import {
  fetchIsClassVersionSupportedAction,
  getDownloadedLessonsForCourse,
  isNextStep,
  readDownloadedCourse,
  setShouldShowReferralPopup,
  updateZelraLessonDownloadStatus,
} from '@kovani/app/store/slices/zelra';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import type { SaveItem } from '@kovani/app/ui-components/composite/ZelraCourseItemCard/ZelraCourseItemCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { downloadHelper, onHostEvent } from '@kovani/platform/host';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { readList, readOptionalNumber, readText } from '@kovani/platform/read';
import { CoursePage, type CoursePageState, coursePageActions, selectCoursePage } from './CoursePage';
import { DownloadProgressFooter } from './DownloadProgressFooter';
import { CourseMenu } from './enrolled/CourseMenu';
import { CoursePlanner } from './enrolled/CoursePlanner';
import { downloadClass, openSlides } from './enrolled/lessonDownloads';
import { ReferralSheet } from './enrolled/ReferralSheet';
import { ResumeCard } from './enrolled/ResumeCard';
import type { CheckClassVersion, DownloadOption } from './schedule/downloadChoices';
import { LessonActionsSheet, type PdfOption } from './schedule/LessonActionsSheet';

const SCREEN = 'ZelraSubscriptionCourseScreen';

const actions = {
  ...coursePageActions,
  changeSavedContent,
  fetchIsClassVersionSupportedAction,
  getDownloadedLessonsForCourse,
  isNextStep,
  readDownloadedCourse,
  setShouldShowReferralPopup,
  updateZelraLessonDownloadStatus,
};

type Props = ConnectedProps<typeof selectCoursePage, typeof actions>;

interface State extends CoursePageState {
  /** The class whose actions sheet is open. */
  readonly currentLesson?: CourseLesson;
}

/** Server codes: a course (programme type) that is completed (state) has to be planned. */
const COURSE_TYPE = 1;
const COMPLETED = 20;

/** The page of a course or test series that the learner is enrolled in. */
class EnrolledCourseScreen extends CoursePage<Props, State> {
  override state: State = {};
  protected override readonly isForEnrolled = true;
  protected override readonly source = 'Enrolled Course Page';
  readonly handleEvent = eventReporter(this, SCREEN);

  /** The uid of the opened class, if the learner had not watched it before. */
  #newClassUid?: unknown;
  /** Cleared once the planner has opened. */
  #isNewlyEnrolled = this.params.isNewlyEnrolled;

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ZELRA_COURSE_SCREEN_LOAD);
    this.updateInternetConnectionStatus();
    this.#fetchDownloadedData();
    this.loadIfNeeded();
    this.followCourse();
    this.checkPendingPaymentStatus();
    this.openLinkedClass();
    this.props.findTopologyNode(this.props.courseGoalId);
    this.addSubscriptions(
      onHostEvent('onRefreshTriggered', () => {
        this.#fetchDownloadedData();
        this.updatePage();
      }),
      onHostEvent('refresh_practice_screen', () => this.updatePage()),
      onHostEvent('onLessonDownloadStateChange', (step) => {
        const { courseUid, lessonUid = '', currentDownloadState = 0, previousDownloadState = 0 } = step;
        if (courseUid !== this.uid) return;
        if (!this.props.isNextStep(this.uid, lessonUid, previousDownloadState, currentDownloadState))
          this.#fetchDownloadedData();
        this.props.updateZelraLessonDownloadStatus(
          this.uid,
          lessonUid,
          currentDownloadState,
          previousDownloadState,
          step.downloadProgress,
        );
      }),
    );
  }

  readonly _onRefreshTriggered = () => {
    this.#fetchDownloadedData();
    this.onRefresh();
  };

  protected override async updateCourse() {
    const response = await super.updateCourse();
    this.#offerReferral();
    return response;
  }

  /** Invites a subscriber who has just finished a class to refer friends, at most once a week. */
  #offerReferral() {
    const uid = this.#newClassUid;
    this.#newClassUid = undefined;
    if (!uid || !this.access.hasFullPlan) return;
    this.whenResolved(referralBannerHelper.shouldShowReferralPopUp(), (isDue) => {
      const { lessons, navigation } = this.props;
      const isWatched = lessons?.all?.some(
        ({ properties }) => properties.uid === uid && properties.has_watched,
      );
      if (isDue && isWatched && navigation.isFocused()) this.props.setShouldShowReferralPopup(true);
    });
  }

  /** Reads the download state of the course and its lessons. */
  #fetchDownloadedData() {
    nativeHelper.getDownloadedLessonsForCourse(this.uid, (entries) =>
      this.props.getDownloadedLessonsForCourse(readList(entries), this.uid),
    );
    this.props.readDownloadedCourse(this.uid);
  }

  protected override openItem(item: CourseLesson) {
    this.updateOnReturn();
    this.#newClassUid = item.properties.has_watched ? undefined : item.properties.uid;
    super.openItem(item);
  }

  readonly #onPressResumeCard = () => {
    const { resumeQuiz, resumeClass } = this.props.data ?? {};
    if (resumeQuiz) this.openLesson({ type: 'quiz', properties: resumeQuiz });
    else if (resumeClass) this.openLesson({ type: 'post', properties: resumeClass });
  };

  protected override openPractice(item: CourseLesson) {
    this.updateOnReturn();
    this.#closeLessonActions(() => super.openPractice(item));
  }

  // Saving

  readonly addToSave: SaveItem = (...item) => this.#save(true, ...item);
  readonly removeFromList: SaveItem = (...item) => this.#save(false, ...item);

  async #save(isSaved: boolean, ...[properties, type, done]: Parameters<SaveItem>) {
    const uid = readText(properties.uid);
    const title = readText(properties.title) || readText(properties.name);
    const entityType = type === 'quiz' ? ENTITY_TYPE_TEST : ENTITY_TYPE_LESSON;
    const content = { uid, title, entityType };
    if (!(await this.props.changeSavedContent(content, isSaved, this.props.currentGoal))) return;
    done(isSaved, type);
  }

  // Class actions

  readonly showActionMenuForLesson = (currentLesson: CourseLesson) => this.setState({ currentLesson });
  readonly toggleLessonActionsMenu = () => this.#closeLessonActions();

  #closeLessonActions(next?: () => void) {
    this.setState({ currentLesson: undefined }, next);
  }

  readonly downloadLesson = (item: CourseLesson, option: DownloadOption, metaData: unknown) =>
    this.#closeLessonActions(() => downloadClass(item, this.props.data, option, metaData));

  readonly downloadPDF = (item: CourseLesson, option: PdfOption) =>
    this.#closeLessonActions(() => openSlides(item, this.props.data, option));

  readonly removeFromDownloads = (lessonUid: string) =>
    this.#closeLessonActions(() => downloadHelper.deleteDownloadedLesson?.(lessonUid, () => {}));

  readonly fetchIsClassVersionSupported: CheckClassVersion = (lessonUid, canvasVersion) =>
    this.props.fetchIsClassVersionSupportedAction(lessonUid, canvasVersion);

  readonly sendAppUpdateNudgeClickedEvent = () =>
    lessonDownloadAnalytics.sendAppUpdateNudgeClickedEvent(
      this.props.courseGoalId,
      this.props.courseGoalName,
    );

  #renderLessonActionMenu() {
    const { currentLesson } = this.state;
    if (!currentLesson) return null;
    return (
      <LessonActionsSheet
        showModal
        lesson={currentLesson}
        thumbnail={this.props.data?.thumbnail}
        toggleActionMenuModal={this.toggleLessonActionsMenu}
        handleDownloadLesson={this.downloadLesson}
        handleDownloadPDF={this.downloadPDF}
        removeFromDownloads={this.removeFromDownloads}
        startPracticeClick={this.goToPracticeScreen}
        fetchIsClassVersionSupported={this.fetchIsClassVersionSupported}
        sendAppUpdateNudgeClickedEvent={this.sendAppUpdateNudgeClickedEvent}
      />
    );
  }

  // Unenrolling

  readonly unenrollFromCourse = () => {
    const { navigation, data } = this.props;
    if (this.state.isChangingEnrolment) return;
    this.setState({ isChangingEnrolment: true });
    const request = this.changeEnrolment(false);
    this.whenResolved(request, (networkResponseTimer) => {
      const isSuccess = networkResponseTimer !== undefined;
      interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.UNENROLL_RESOLVED, {
        networkResponseTimer,
        meta: { isSuccess },
      });
      if (!isSuccess) {
        this.setState({ isChangingEnrolment: false });
        return;
      }
      navigationHelper.gotoZelraCourseUnenrolledScreen(navigation, data ?? this.uid, {
        refreshData: true,
        replace: true,
        isTestExperienceOptimisationExpEnabled: this.isTestLook,
      });
    });
  };

  // Rendering

  #renderHeader() {
    const { data, navigation, goalDetails } = this.props;
    if (!data) return null;
    const isToBePlanned = data.programmeType === COURSE_TYPE && data.state === COMPLETED;
    return (
      <>
        {this._renderDescription()}
        {this.renderPlanNote()}
        <CourseMenu
          course={data}
          navigation={navigation}
          screenName={SCREEN}
          onPressDetails={this.gotoCourseDetails}
          onPressUnenroll={this.unenrollFromCourse}
          eventRedirection={this.handleEvent}
        />
        <ResumeCard course={data} onPress={this.#onPressResumeCard} />
        <CoursePlanner
          course={data}
          opensAtOnce={this.#isNewlyEnrolled && isToBePlanned && goalDetails?.isRecordedGoal === false}
          onOpenedAtOnce={() => {
            this.#isNewlyEnrolled = false;
          }}
        />
      </>
    );
  }

  protected override renderScreen() {
    const { theme, data, lessons } = this.props;
    if (!data && !lessons) return this.renderNoCourse();
    const { hasFullPlan, isTrial, expiresAt } = this.access;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        {this.renderSchedule(this.#renderHeader(), {
          isSubscribed: true,
          zelraUser: hasFullPlan,
          highlightedWeek: readOptionalNumber(this.params.lesson_highlighted.week),
          currentGoalExpiryDate: hasFullPlan ? expiresAt : undefined,
          ifFreeTrialSubscription: isTrial,
          handleExtendSubscription: this.gotoExtendSubscription,
          lessonActionsCallback: this.showActionMenuForLesson,
          addToSave: this.addToSave,
          removeFromList: this.removeFromList,
          onRefresh: this._onRefreshTriggered,
        })}
        {data && data.downloadedCount > data.lessons_downloaded + data.lessons_failed_downloading && (
          <DownloadProgressFooter
            lessons_downloaded={data.lessons_downloaded}
            downloadedCount={data.downloadedCount}
          />
        )}
        {this.state.isChangingEnrolment && this.renderOverlayLoader()}
        {this.#renderLessonActionMenu()}
        {this.renderInviteCodeBS()}
        <ReferralSheet courseGoal={{ uid: this.props.courseGoalId, name: this.props.courseGoalName }} />
      </ScreenWrapper>
    );
  }
}

export default connectScreen(SCREEN, selectCoursePage, actions, EnrolledCourseScreen);
