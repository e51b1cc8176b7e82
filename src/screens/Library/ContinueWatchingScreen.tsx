import { eventReporter } from '@kovani/app/analytics/handleEvent';
import type Course from '@kovani/app/models/course/Course';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { refreshLibrary } from '@kovani/app/store/slices/profile';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { onHostEvent } from '@kovani/platform/host';
import { ContinueWatchingFeed, feedActions, mapFeedState } from './ContinueWatchingFeed';

const actions = { ...feedActions, refreshLibrary };

type Props = ConnectedProps<typeof mapFeedState, typeof actions>;

/** All courses that the learner has started. */
class ContinueWatchingScreen extends ContinueWatchingFeed<Props> {
  protected override readonly handleEvent = eventReporter(this, 'ContinueWatching');

  /** A course was saved or unsaved while the screen was open. */
  #hasSaved = false;

  protected override onScreenMount() {
    const { navigation } = this.props;
    navigation.setParams({ goToActivity: () => navigationHelper.gotoActivityScreen(navigation) });
    this.addSubscriptions(onHostEvent('onCourseSave', () => this.#onSaved()));
    this.props.resetContinueWatching();
    this.props.getContinueWatchingCourses();
    this.props.fetchDownloadedContent(T.STORY_TYPE_COURSE);
  }

  protected override onScreenUnmount() {
    if (this.#hasSaved) this.props.refreshLibrary(T.STORY_TYPE_COURSE);
  }

  #onSaved() {
    this.#hasSaved = true;
  }

  protected override saveCourse(course: Course) {
    this.#onSaved();
    super.saveCourse(course);
  }

  protected override renderScreen() {
    return <ScreenWrapper>{this.renderCourses()}</ScreenWrapper>;
  }
}

export default connectScreen('ContinueWatching', mapFeedState, actions, ContinueWatchingScreen);
