import { connectFeed } from './feedState';
import { HomeFeedScreen } from './HomeFeedScreen';

/** The feed with a way to the library above it. */
class UserHomeFeedScreen extends HomeFeedScreen {
  protected override readonly hasLibraryRow = true;
  protected override readonly hasSpaceBelowEducators = false;
}

export default connectFeed(UserHomeFeedScreen, 'UserHomeFeed');
