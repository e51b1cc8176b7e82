import { readText } from '@kovani/platform/read';
import { navigationHelper } from '../../navigation/navigationHelper';
import { withKvTheme } from '../../ui-components/KvPrimitives';
import { RedirectScreen } from './RedirectScreen';

/** Opens a free lesson in the host app, which has the screen for it. */
class FreePlatformLessonRedirection extends RedirectScreen {
  protected override async redirect() {
    const lessonUid = readText(this.props.navigation.getParam('lessonUid'));
    if (!lessonUid) return this.giveUp('Malformed link. Please check the link');
    navigationHelper.gotoLessonWithUid(lessonUid);
    return false;
  }
}

export default withKvTheme(FreePlatformLessonRedirection);
