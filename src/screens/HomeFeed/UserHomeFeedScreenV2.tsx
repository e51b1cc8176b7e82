import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { feedActions, selectFeed } from './feedState';
import { HomeFeedScreen } from './HomeFeedScreen';

/** The feed without a library row, for homes that have a library tab. */
class UserHomeFeedScreenV2 extends HomeFeedScreen {
  protected override readonly hasLibraryRow = false;
  protected override readonly hasSpaceBelowEducators = true;
}

export default connectScreen('UserHomeFeedV2', selectFeed, feedActions, UserHomeFeedScreenV2);
