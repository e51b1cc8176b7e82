/*
 * Lists the special classes of one goal, with a button to the goal's plans below the list. The
 * goal comes from the route params, and the list, the button and the detail page are all given it
 * from there. This screen requests the classes on mount and on a pull, while SpecialClassList
 * selects them from the store and loads further pages.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { specialClassesData } from '@kovani/app/store/slices/zelra';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { readText } from '@kovani/platform/read';
import { PlansButton } from './PlansButton';
import { SpecialClassList } from './SpecialClassList';

/** The goal's uid and name. */
const readParams = paramsReader('BookClassLanding', { uid: required(readText), slug: readText });

const actions = { updateClasses: specialClassesData.update, refreshClasses: specialClassesData.refresh };

/** The special classes of a goal whose classes are booked. */
class BookClassLandingScreen extends BaseScreen<ConnectedProps<null, typeof actions>> {
  readonly #goal = readParams(this.props.navigation);

  protected override onScreenMount() {
    this.loadAndKeepCurrent(() => this.props.updateClasses(this.#goal.uid));
  }

  /**
   * Only the uid of the pressed class is passed on, along with the goal; the class object itself
   * stays behind.
   */
  readonly #open = ({ uid: courseUid }: Programme) => {
    const { uid, slug } = this.#goal;
    navigationHelper.gotoBookClassDetailScreen(this.props.navigation, courseUid, { uid, name: slug });
  };

  /**
   * There is no loading or failure branch: the list stays mounted whatever the status, and the
   * status only decides whether it shows as refreshing.
   */
  protected override renderScreen() {
    const { theme, navigation } = this.props;
    // PlansButton needs a name for the goal, and the slug is the one that the route carries.
    const { uid, slug: name } = this.#goal;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <SpecialClassList
          navigation={navigation}
          goalUid={uid}
          onPress={this.#open}
          refreshing={this.status === 'refreshing'}
          onRefresh={() => this.refresh(() => this.props.refreshClasses(uid))}
        />
        <PlansButton navigation={navigation} goal={{ uid, name }} source="Book Class" />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('BookClassLanding', null, actions, BookClassLandingScreen);
