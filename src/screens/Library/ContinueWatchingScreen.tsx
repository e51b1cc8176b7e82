import { eventReporter } from '@kovani/app/analytics/handleEvent';
import type Course from '@kovani/app/models/Course';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T, withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { onHostEvent } from '@kovani/platform/host';
import { ContinueWatchingFeed, type FeedProps, feedActions, mapFeedState } from './ContinueWatchingFeed';
import { reloadLibrary } from './libraryActions';

const actions = { ...feedActions, reloadLibrary };

/** All courses that the learner has begun. */
class ContinueWatchingScreen extends ContinueWatchingFeed<FeedProps & BoundActionCreators<typeof actions>> {
  protected override readonly handleEvent = eventReporter(this, 'ContinueWatching');

  /** A course was saved or taken back while the screen was open. */
  #hasSaved = false;

  protected override onScreenMount() {
    const { navigation } = this.props;
    navigation.setParams({ goToActivity: () => navigationHelper.gotoActivityScreen(navigation) });
    this.addSubscriptions(
      this.props.followPhone(),
      onHostEvent('onCourseSave', () => this.#noteSave()),
    );
    this.props.resetContinueWatching();
    this.loadCourses();
    this.props.loadDownloads(T.STORY_TYPE_COURSE);
  }

  protected override onScreenUnmount() {
    if (this.#hasSaved) this.props.reloadLibrary(T.STORY_TYPE_COURSE);
  }

  #noteSave() {
    this.#hasSaved = true;
  }

  protected override saveCourse(course: Course) {
    this.#noteSave();
    super.saveCourse(course);
  }

  override render() {
    if (this.state?.isOffline) return this.getOfflineView();
    return <ScreenWrapper>{this.renderCourses()}</ScreenWrapper>;
  }
}

export default customConnect(
  mapFeedState,
  (dispatch) => custombindActionCreators(actions, dispatch, 'ContinueWatching'),
  'ContinueWatching',
)(withKvTheme(ContinueWatchingScreen));
