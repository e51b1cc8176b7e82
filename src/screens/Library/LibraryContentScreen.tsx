import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T, withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag } from '@kovani/platform/read';
import { LibraryItems } from './LibraryItems';

/** One part of the learner's library: courses, lessons, or what is on the phone. It works without a connection. */
class LibraryContentScreen extends BaseScreen {
  override render() {
    const { navigation } = this.props;
    const isAboutLessons = navigation.getParam('type') === T.LESSONS;
    return (
      <ScreenWrapper>
        <LibraryItems
          navigation={navigation}
          type={isAboutLessons ? T.STORY_TYPE_LESSON : T.STORY_TYPE_COURSE}
          showOnlyDownloads={
            readFlag(navigation.getParam('showOnlyDownloads')) || this.state?.isOffline === true
          }
          showZelraOnlyDownloads={readFlag(navigation.getParam('showZelraOnlyDownloads'))}
        />
      </ScreenWrapper>
    );
  }
}

export default withKvTheme(LibraryContentScreen);
