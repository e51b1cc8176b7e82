import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';

const readParams = paramsReader('FreePlatformLessonRedirection', { lessonUid: readText });

/** Opens a free lesson in the host app, which has the screen for it. */
class FreePlatformLessonRedirection extends RedirectScreen {
  protected override async redirect() {
    const lessonUid = readParams(this.props.navigation).lessonUid;
    if (!lessonUid) return this.giveUp('Malformed link. Please check the link');
    navigationHelper.gotoLessonWithUid(lessonUid);
    return false;
  }
}

export default connectScreen('FreePlatformLessonRedirection', null, null, FreePlatformLessonRedirection);
