import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchEnrolledProgrammes, fetchLiveClasses, zelraCourses } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { ZelraCourseRowCard } from '@kovani/app/ui-components/composite/cards/ZelraCourseRowCard';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

const actions = { fetchEnrolledProgrammes, fetchLiveClasses, refreshCourses: zelraCourses.refresh };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The learner's enrolled courses, including legacy purchases. */
class EnrolledZelraList extends BaseScreen<Props> {
  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ENROLLED_LIST_SCREEN_LOAD);
    // The learner may have enrolled in a course since the list was last open.
    this.props.refreshCourses('enrolledProgrammes');
    this.props.fetchLiveClasses();
  }

  readonly #loadMore = () => this.props.fetchEnrolledProgrammes(true);

  readonly #open = (course: Programme) =>
    navigationHelper.gotoZelraSalesCourseV1(this.props.navigation, course);

  readonly #renderCourse = (course: Programme) => (
    <ZelraCourseRowCard course={course} onPress={this.#open} style={STYLES.course} />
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
          loadMore={this.#loadMore}
          renderEmpty
          emptyMsg="No courses found..."
        />
      </ScreenWrapper>
    );
  }
}

const renderNote = () => (
  <KvView style={STYLES.note}>
    <Icon kvIcon name="info" size="small" color="secondary" />
    <P text="Zelra courses that were previously purchased can be accessed from here." style={STYLES.text} />
  </KvView>
);

const STYLES = {
  note: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL },
  text: { flex: 1 },
  course: { paddingHorizontal: T.SPACING_SMALL },
} as const;

const mapState = (state: RootState) => ({
  enrolledProgrammes: zelraCourses.select(state, 'enrolledProgrammes'),
});

export default connectScreen('EnrolledZelraList', mapState, actions, EnrolledZelraList);
