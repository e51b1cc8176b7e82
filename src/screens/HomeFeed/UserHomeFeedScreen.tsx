import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { feedActions, selectFeed } from './feedState';
import { HomeFeedScreen } from './HomeFeedScreen';

/** The feed with a library row above it. */
class UserHomeFeedScreen extends HomeFeedScreen {
  protected override readonly hasLibraryRow = true;
  protected override readonly hasSpaceBelowEducators = false;
}

export default connectScreen('UserHomeFeed', selectFeed, feedActions, UserHomeFeedScreen);
