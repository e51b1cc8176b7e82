import { custombindActionCreators, customConnect } from '../../store/storeHelpers';
import { withKvTheme } from '../../ui-components/KvPrimitives';
import { feedActions, selectFeed } from './feedState';
import { HomeFeedScreen } from './HomeFeedScreen';

/** The feed in a home whose library is only a tab. */
class UserHomeFeedScreenV2 extends HomeFeedScreen {
  protected override readonly hasLibraryRow = false;
  protected override readonly hasSpaceBelowEducators = true;
}

export default customConnect(
  selectFeed,
  (dispatch) => custombindActionCreators(feedActions, dispatch, 'UserHomeFeedV2'),
  'UserHomeFeedV2',
)(withKvTheme(UserHomeFeedScreenV2));
