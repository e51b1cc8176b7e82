import { connectFeed } from './feedState';
import { HomeFeedScreen } from './HomeFeedScreen';

/** The feed in a home whose library is only a tab. */
class UserHomeFeedScreenV2 extends HomeFeedScreen {
  protected override readonly hasLibraryRow = false;
  protected override readonly hasSpaceBelowEducators = true;
}

export default connectFeed(UserHomeFeedScreenV2, 'UserHomeFeedV2');
