import type Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { zelraPreviouslyPurchased } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { ZelraCourseRowCard } from '@kovani/app/ui-components/composite/cards/ZelraCourseRowCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';

const readParams = paramsReader('ZelraPreviouslyPurchasedCourses', { goalId: required(readText) });

const actions = {
  loadMore: zelraPreviouslyPurchased.loadMore,
  updateCourses: zelraPreviouslyPurchased.update,
};

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  courses: zelraPreviouslyPurchased.select(state, readParams(navigation).goalId),
});

/** The courses of a goal that the learner bought before. */
class ZelraPreviouslyPurchasedCourses extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly #goalId = readParams(this.props.navigation).goalId;

  protected override onScreenMount() {
    // The learner may have bought a course since the list was last open.
    this.loadAndKeepCurrent(() => this.props.updateCourses(this.#goalId));
  }

  readonly #loadMore = () => this.props.loadMore(this.#goalId);

  readonly #open = (course: Programme) =>
    navigationHelper.gotoZelraSalesCourseV1(this.props.navigation, course);

  readonly #renderCourse = (course: Programme) => (
    <ZelraCourseRowCard course={course} onPress={this.#open} style={ROW} />
  );

  protected override renderScreen() {
    const { theme, courses } = this.props;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <PaginatedList
          id={this.#goalId}
          paginate={courses}
          renderItem={this.#renderCourse}
          loadMore={this.#loadMore}
          renderEmpty={courses.loaded}
          emptyMsg="You haven't bought courses for this goal"
        />
      </ScreenWrapper>
    );
  }
}

const ROW = { paddingHorizontal: T.SPACING_SMALL };

export default connectScreen(
  'ZelraPreviouslyPurchasedCourses',
  mapState,
  actions,
  ZelraPreviouslyPurchasedCourses,
);
