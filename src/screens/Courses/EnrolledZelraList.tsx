import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { zelraCourses, zelraLiveClasses } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ZelraCourseRowCard } from '@kovani/app/ui-components/composite/cards/ZelraCourseRowCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { LoadingCourses, PurchaseNote } from './enrolledListParts';

const actions = {
  loadMore: zelraCourses.loadMore,
  /** For the schedule; this page doesn't show them. */
  fetchLiveClasses: () => quietly(zelraLiveClasses.load()),
  updateCourses: zelraCourses.update,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The learner's enrolled courses, including legacy purchases. */
class EnrolledZelraList extends BaseScreen<Props> {
  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ENROLLED_LIST_SCREEN_LOAD);
    // The learner may have enrolled in a course since the list was last open.
    this.loadAndKeepCurrent(() => this.props.updateCourses('enrolledProgrammes'));
    this.props.fetchLiveClasses();
    // For the header's search.
    this.props.navigation.setParams({ getCurrentGoal: () => this.props.currentGoal });
  }

  readonly #loadMore = () => this.props.loadMore('enrolledProgrammes');

  readonly #open = (course: Programme) =>
    navigationHelper.gotoZelraSalesCourseV1(this.props.navigation, course);

  readonly #renderCourse = (course: Programme) => (
    <ZelraCourseRowCard course={course} onPress={this.#open} style={COURSE} />
  );

  protected override renderScreen() {
    return (
      <ScreenWrapper style={{ backgroundColor: this.props.theme.colors.bg }}>
        <PaginatedList
          id="zelra_programme_courses_enrolled"
          paginate={this.props.enrolledProgrammes}
          header
          renderHeader={renderNote}
          renderItem={this.#renderCourse}
          renderLoader={renderLoader}
          loadMore={this.#loadMore}
          renderEmpty
          emptyMsg="No courses found..."
        />
      </ScreenWrapper>
    );
  }
}

const renderNote = () => <PurchaseNote />;
const renderLoader = () => <LoadingCourses />;

const COURSE = { paddingHorizontal: T.SPACING_SMALL };

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  currentGoal: selectPageGoal(state, navigation),
  enrolledProgrammes: zelraCourses.select(state, 'enrolledProgrammes'),
});

export default connectScreen('EnrolledZelraList', mapState, actions, EnrolledZelraList);
