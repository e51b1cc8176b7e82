/*
 * Fills in the home tab for a goal's special classes. HomeTabScreen provides the goal's uid and
 * the pull props, and this class supplies the two requests, `update` and `reload`, and the list to
 * draw.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import { specialClassesData } from '@kovani/app/store/slices/zelra';
import { HomeTabScreen, selectHomeTab } from '../HomeTabScreen';
import { SpecialClassList } from './SpecialClassList';

/**
 * The spread comes first, so the two class actions would win over a streak action of the same
 * name.
 */
const actions = {
  ...streakActions,
  updateClasses: specialClassesData.update,
  refreshClasses: specialClassesData.refresh,
};

/** The home of a goal's special classes. */
class SpecialClassesScreen extends HomeTabScreen<ConnectedProps<typeof selectHomeTab, typeof actions>> {
  protected override update() {
    return this.props.updateClasses(this.goalUid);
  }

  protected override reload() {
    return this.props.refreshClasses(this.goalUid);
  }

  /**
   * Passes the whole class on, unlike the booking page's list, which passes only its uid.
   */
  readonly #open = (specialClass: Programme) =>
    navigationHelper.gotoSpecialClassDetailsLandingScreen(this.props.navigation, specialClass);

  protected override renderList() {
    // `pull` has to bring both `refreshing` and `onRefresh`, which the list requires.
    const { navigation } = this.props;
    return (
      <SpecialClassList navigation={navigation} goalUid={this.goalUid} onPress={this.#open} {...this.pull} />
    );
  }
}

export default connectScreen('SpecialClasses', selectHomeTab, actions, SpecialClassesScreen);
