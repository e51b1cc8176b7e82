import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { testSeriesAnalytics } from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
import { CLICK_EVENT_NAMES as CLICKS, type ClickName } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES as LOADS, type LoadName } from '@kovani/app/analytics/loadNames';
import { ANALYTICS_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import type Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { Navigation } from '@kovani/app/navigation/types';
import { useActions } from '@kovani/app/store/hooks';
import { getUpdatesSeenDetails } from '@kovani/app/store/slices/courseUpdates';
import { selectUser } from '@kovani/app/store/slices/user';
import type { FeedbackForm } from '@kovani/app/store/slices/zelra';
import { getUamAccessStatus, selectCourseFeedback } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { type BoundActionCreators, customConnect } from '@kovani/app/store/storeHelpers';
import { Portal } from '@kovani/app/ui-components/layout/Portal';
import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useLateAnswers } from '@kovani/app/ui-components/status/useLateAnswers';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { showToast } from '@kovani/platform/ui/toast';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useState } from 'react';
import { CourseActionsSheet } from '../CourseActionsSheet';
import { loadRating } from '../courseForm';
import { CourseActionBar } from './CourseActionBar';
import { RatingSheet } from './RatingSheet';

const actions = { getUamAccessStatus, getUpdatesSeenDetails, loadRating };

interface OwnProps {
  readonly course: Programme;
  readonly navigation: Navigation;
  readonly screenName: string;
  readonly onPressDetails: () => void;
  readonly onPressUnenroll: () => void;
  readonly eventRedirection: EventRedirection;
}

/** The learner's star rating; 0 if unrated. */
const ownRating = (form?: FeedbackForm) =>
  Number(form?.choices.find(({ latest_feedback }) => latest_feedback.is_selected)?.description) || 0;

const mapState = (state: RootState, { course, navigation }: OwnProps) => ({
  user: selectUser(state),
  currentGoal: selectPageGoal(state, navigation),
  rating: ownRating(selectCourseFeedback(state, course.uid)),
});

type Props = OwnProps & ReturnType<typeof mapState>;

/** Course actions: updates, rate, share and unenrol. */
function CourseMenuView(props: Props) {
  const { course, navigation, screenName, user, currentGoal, rating, eventRedirection } = props;
  const { uid, isTestSeries } = course;
  const [openSheet, setOpenSheet] = useState<'rating' | 'more'>();
  const openFeedbackBottomSheet = () => setOpenSheet('rating');
  const openMoreCourseActions = () => setOpenSheet('more');
  const closeSheet = () => setOpenSheet(undefined);
  const { loadRating, ...requests } = useActions(actions, screenName);
  const { uamAccessState, showRedDot, markRead } = useUpdates(course, requests);
  const hasStoreSubscription = user?.isOfflineCentreLearner(course.goalUid);
  const hasUpdates = hasStoreSubscription ? false : uamAccessState;

  useEffect(() => void loadRating(uid, isTestSeries), [uid, isTestSeries, loadRating]);

  const track = (click: ClickName, interactionType: LoadName) =>
    interactionTimer.trackActionEvent(click, { screenName, interactionType });

  function gotoCourseUpdates() {
    track(CLICKS.ON_COURSE_UPADTES_CLICK, LOADS.COURSE_UPDATES_SCREEN_LOAD);
    markRead();
    courseAnalytics.sendCourseUpdates(currentGoal?.uid, currentGoal?.name, course);
    navigationHelper.gotoCourseUpdatesScreen(navigation, uid);
  }

  function gotoFeedback(stars: number) {
    closeSheet();
    navigationHelper.gotoZelraCourseFeedbackScreen(navigation, uid, stars);
  }

  function redirectToScreen() {
    if (DateTimeUtils.getTimeLeft(course.startsAt) > 0) {
      const what = isTestSeries ? 'test series' : 'zelra course';
      showToast(`Review can only be submitted after the ${what} has started`);
    } else if (rating === 0) {
      track(CLICKS.ON_REVIEW_CLICK, LOADS.REVIEW_BS_TOGGLE);
      openFeedbackBottomSheet();
    } else gotoFeedback(rating);
  }

  function shareCourseDetails() {
    const { permalink, name, description } = course;
    const source = ANALYTICS_PROPERTY_KEYS.SOURCE_ZELRA_COURSE;
    openInHost('share', 'Zelra Course', uid, source, permalink, name, description);
    if (isTestSeries) testSeriesAnalytics.sendTestSeriesShared(currentGoal?.uid, currentGoal?.name, course);
  }

  const leaveSheet = (next: () => void) => () => {
    closeSheet();
    next();
  };
  return (
    <>
      <CourseActionBar
        isTestSeries={isTestSeries}
        hasUpdates={hasUpdates}
        showRedDot={showRedDot}
        rating={rating}
        onPressStats={() => navigationHelper.gotoTestSeriesStats(navigation, uid)}
        onPressUpdates={gotoCourseUpdates}
        onPressReview={redirectToScreen}
        onPressShare={shareCourseDetails}
        onPressMore={openMoreCourseActions}
        dataKey={course.dataKey}
        eventRedirection={eventRedirection}
      />
      <Portal>
        {openSheet === 'rating' && (
          <RatingSheet
            isTestSeries={isTestSeries}
            rating={rating}
            onRate={gotoFeedback}
            onClose={closeSheet}
          />
        )}
        {openSheet === 'more' && (
          <CourseActionsSheet
            showModal
            isCourse
            toggleActionMenuModal={closeSheet}
            showDetails={leaveSheet(props.onPressDetails)}
            unenrollFromCourse={leaveSheet(props.onPressUnenroll)}
            screenName={screenName}
            user={user}
            goalUid={course.goalUid}
            data={course}
            dataKey={course.dataKey}
            eventRedirection={eventRedirection}
          />
        )}
      </Portal>
    </>
  );
}

/** Loads whether the learner may see the course's updates, and whether any are new. */
function useUpdates(
  { uid, isTestSeries, channel }: Programme,
  requests: Omit<BoundActionCreators<typeof actions>, 'loadRating'>,
) {
  const channelUid = isTestSeries ? undefined : channel?.uid;
  const [uamAccessState, setUamAccessState] = useState<boolean>();
  const [showRedDot, setShowRedDot] = useState(channelUid ? undefined : false);
  const ask = useEffectEvent(async () => {
    const seen = channelUid && requests.getUpdatesSeenDetails(channelUid);
    const access = await requests.getUamAccessStatus('Programme:View', 'Programme', uid);
    setUamAccessState(access?.data);
    if (seen) setShowRedDot((await seen)?.data);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another course has other updates
  useEffect(() => void ask(), [uid, channelUid]);
  const isKnown = uamAccessState !== undefined && showRedDot !== undefined;
  useLateAnswers(isKnown ? undefined : ask);
  return { uamAccessState, showRedDot: showRedDot === true, markRead: () => setShowRedDot(false) };
}

export const CourseMenu = customConnect(mapState)(CourseMenuView);
