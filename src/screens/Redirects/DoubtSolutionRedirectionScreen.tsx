import { leaveForHost } from '@kovani/app/navigation/leaveRedirect';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { UserRootState } from '@kovani/app/store/slices/user';
import { activity } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';
import { readJsonParam } from './readJsonParam';

const readParams = paramsReader('DoubtSolutionRedirectionScreen', {
  lesson: readJsonParam,
  ds_event_data: readJsonParam,
});

type Props = ConnectedProps<typeof mapState>;

/** The sources where learners view their own doubt's solution and can rate it. */
const OWN_DOUBTS = ['ask_a_doubt', 'class_doubt'];

/** Plays the video that solves a doubt. */
class DoubtSolutionRedirectionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    const params = readParams(this.props.navigation);
    const lesson = params.lesson;
    const eventData = params.ds_event_data;
    const videoUrl = readText(lesson?.solutionVideoUrl);
    if (!lesson || !eventData || !videoUrl) return this.giveUp();

    const goalUid = this.props.currentGoal?.uid ?? '';
    const isOwnDoubt = OWN_DOUBTS.includes(readText(eventData.lpss));
    const leave = () => leaveForHost(this.props.navigation);
    const finish = (feedback: unknown) => {
      if (!feedback) return;
      activity.setDoubtFeedbackCallback?.(feedback, goalUid);
      leave();
    };
    return navigationHelper.goToDoubtSolutionVideo(this.props.navigation, videoUrl, {
      replace: true,
      questionImageUrl: readText(lesson.doubtImageUrl),
      goalId: goalUid,
      onBackPress: leave,
      isDoubtBrowse: !isOwnDoubt,
      lessonData: lesson,
      dbEventData: eventData,
      goToScreen: isOwnDoubt ? finish : undefined,
    });
  }
}

const mapState = (state: UserRootState, { navigation }: ScreenProps) => ({
  currentGoal: selectPageGoal(state, navigation),
});

export default connectScreen(
  'DoubtSolutionRedirectionScreen',
  mapState,
  null,
  DoubtSolutionRedirectionScreen,
);
