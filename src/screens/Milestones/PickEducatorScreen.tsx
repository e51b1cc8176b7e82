import type User from '@kovani/app/models/User';
import { followersText } from '@kovani/app/models/UserProfile';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { favouriteEducatorsList } from '@kovani/app/store/slices/educatorsList';
import type { RootState } from '@kovani/app/store/store';
import { EducatorCard } from '@kovani/app/ui-components/composite/cards/EducatorCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { parseJson, readPath, readText } from '@kovani/platform/read';

const readParams = paramsReader('PickEducator', {
  id: required(readText),
  image: readText,
  hatdata: parseJson,
});

const actions = {
  getFavouriteEducators: favouriteEducatorsList.refresh,
  loadMore: favouriteEducatorsList.loadMore,
};
const mapState = (state: RootState) => ({ educators: favouriteEducatorsList.select(state) });

/** The first step of a dedication: to whom. */
class PickEducatorScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  protected override onScreenMount() {
    this.props.getFavouriteEducators();
  }

  readonly #pick = (username: User['username'], uid: User['uid']) => {
    const { navigation } = this.props;
    const { id, image, hatdata } = readParams(navigation);
    const picture = /^https?:\/\//.test(image) ? image : getImageUrl(`thumbnail/learner_milestone/${image}`);
    if (username)
      openRoute(navigation, 'WriteDedication', {
        uid: uid || '',
        username,
        id,
        image: picture,
        hatName: readText(readPath(hatdata, 'hatName')),
      });
  };

  readonly #renderEducator = (user: User) => (
    <EducatorCard
      user={user}
      type="small"
      showFollow={false}
      subText={followersText(user.followerCount)}
      onProfilePress={this.#pick}
    />
  );

  protected override renderScreen() {
    const { educators, loadMore } = this.props;
    return (
      <ScreenWrapper>
        <PaginatedList
          id="followers_list"
          seperator
          paginate={educators}
          renderItem={this.#renderEducator}
          loadMore={() => loadMore()}
          renderEmpty={educators.loaded}
          emptyMsg="No followers found"
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('PickEducator', mapState, actions, PickEducatorScreen);
