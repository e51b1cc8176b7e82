/*
 * Shows the posts of the channel named in the route. The screen only supplies the channel uid and
 * a set of story actions, and ChannelStoryList does the rest. Mounting also reports a screen load
 * event to the interaction timer.
 */
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { ChannelStoryList } from '@kovani/app/components/stories/ChannelStoryList';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { readText } from '@kovani/platform/read';

/**
 * The channel is required here, whereas the post editor reads the same param without that demand.
 */
const readParams = paramsReader('EducatorFeed', { channelId: required(readText) });
const actions = { createStoryActions };
const mapState = (state: RootState) => ({ user: selectUser(state) });

/** All posts of an educator. */
class EducatorFeed extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * Created once per screen instance, so the list gets the same object at every render.
   */
  readonly #storyActions = this.props.createStoryActions({
    navigation: this.props.navigation,
    source: 'EducatorFeed',
    // Wrapped in an arrow function so that the method keeps its this when the actions call it.
    checkSignedIn: () => this.checkSignedIn(),
  });

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.EDUCATOR_FEED_SCREEN_LOAD);
  }

  protected override renderScreen() {
    const { channelId } = readParams(this.props.navigation);
    return (
      <ScreenWrapper>
        <ChannelStoryList channelUid={channelId} actions={this.#storyActions} emptyMsg="No posts yet" />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('EducatorFeed', mapState, actions, EducatorFeed);
