import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag, readText } from '@kovani/platform/read';
import { LibraryItems } from './LibraryItems';

const readParams = paramsReader(['Content', 'ZelraDownloads'], {
  showOnlyDownloads: readFlag,
  showZelraOnlyDownloads: readFlag,
  type: readText,
});

/** One library section: courses, lessons or downloads. Works offline. */
class LibraryContentScreen extends BaseScreen {
  protected override readonly offlineView = false;

  protected override renderScreen() {
    const { navigation } = this.props;
    const isAboutLessons = readParams(navigation).type === T.LESSONS;
    return (
      <ScreenWrapper>
        <LibraryItems
          navigation={navigation}
          type={isAboutLessons ? T.STORY_TYPE_LESSON : T.STORY_TYPE_COURSE}
          showOnlyDownloads={readParams(navigation).showOnlyDownloads || this.state?.isOffline === true}
          showZelraOnlyDownloads={readParams(navigation).showZelraOnlyDownloads}
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('LibraryContentScreen', null, null, LibraryContentScreen);
