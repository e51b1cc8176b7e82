import { custombindActionCreators, customConnect } from '../../store/storeHelpers';
import { withKvTheme } from '../../ui-components/KvPrimitives';
import { feedActions, selectFeed } from './feedState';
import { HomeFeedScreen } from './HomeFeedScreen';

/** The feed with a way to the library above it. */
class UserHomeFeedScreen extends HomeFeedScreen {
  protected override readonly hasLibraryRow = true;
  protected override readonly hasSpaceBelowEducators = false;
}

export default customConnect(
  selectFeed,
  (dispatch) => custombindActionCreators(feedActions, dispatch, 'UserHomeFeed'),
  'UserHomeFeed',
)(withKvTheme(UserHomeFeedScreen));
