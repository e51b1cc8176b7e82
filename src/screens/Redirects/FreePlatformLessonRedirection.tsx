import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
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
