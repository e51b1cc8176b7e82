/*
 * Shows the stories of the signed-in user's channel whose state is `scheduled`. The store supplies
 * the user, `createStoryActions` supplies the handlers behind the cards, and `ChannelStoryList`
 * receives both together with the filter.
 */
import { ChannelStoryList } from '@kovani/app/components/stories/ChannelStoryList';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';

const actions = { createStoryActions };
const mapState = (state: RootState) => ({ user: selectUser(state) });

/** The educator's own posts that go out later. */
class ScheduledPosts extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * As a field initialiser this runs once per screen instance, so the list gets the same actions
   * object at every render.
   */
  readonly #storyActions = this.props.createStoryActions({
    navigation: this.props.navigation,
    source: 'Scheduled Posts',
    // The arrow function keeps `this` bound to the screen when the actions call it later, detached
    // from the class.
    checkSignedIn: () => this.checkSignedIn(),
  });

  protected override renderScreen() {
    return (
      <ScreenWrapper>
        <ChannelStoryList
          channelUid={this.props.user?.channelUid ?? ''}
          filterType="state"
          filterValue="scheduled"
          actions={this.#storyActions}
          emptyMsg="No scheduled posts"
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('ScheduledPosts', mapState, actions, ScheduledPosts);
