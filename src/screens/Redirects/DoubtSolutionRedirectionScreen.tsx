import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import { selectCurrentGoal, type UserRootState } from '@kovani/app/store/slices/user';
import { customConnect } from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { getAppropriateParams } from '@kovani/app/utils/getAppropriateParams';
import { leaveApp } from '@kovani/platform/device/backKey';
import { activity } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';
import { readJsonParam } from './readJsonParam';

interface Props extends BaseScreenProps {
  readonly currentGoal: CurrentGoal | null;
}

/** Where learners look at the solution of a doubt of their own, and say whether it has helped. */
const OWN_DOUBTS = ['ask_a_doubt', 'class_doubt'];

/** Plays the video that solves a doubt. */
class DoubtSolutionRedirectionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    const params = getAppropriateParams(this.props) ?? {};
    const lesson = readJsonParam(params.lesson);
    const eventData = readJsonParam(params.ds_event_data);
    const videoUrl = readText(lesson?.solutionVideoUrl);
    if (!lesson || !eventData || !videoUrl) return this.giveUp();

    const goalUid = this.props.currentGoal?.uid ?? '';
    const isOwnDoubt = OWN_DOUBTS.includes(readText(eventData.lpss));
    const finish = (feedback: unknown) => {
      if (!feedback) return;
      activity.setDoubtFeedbackCallback?.(feedback, goalUid);
      leaveApp();
    };
    return navigationHelper.goToDoubtSolutionVideo(
      this.props.navigation,
      videoUrl,
      readText(lesson.doubtImageUrl),
      goalUid,
      false,
      leaveApp,
      !isOwnDoubt,
      lesson,
      eventData,
      true,
      isOwnDoubt ? finish : undefined,
    );
  }
}

export default customConnect(
  (state: UserRootState) => ({ currentGoal: selectCurrentGoal(state) }),
  null,
  'DoubtSolutionRedirectionScreen',
)(withKvTheme(DoubtSolutionRedirectionScreen));
