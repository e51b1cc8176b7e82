import { interactionTimer } from '../../analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '../../analytics/loadNames';
import { programmeOf } from '../../models/modelOf';
import type Programme from '../../models/Programme';
import { navigationHelper } from '../../navigation/navigationHelper';
import { BaseScreen, type BaseScreenProps } from '../../screen-frame/BaseScreen';
import type { PaginatedListState } from '../../store/paginatedLists';
import { selectList } from '../../store/paginatorState';
import { selectUser } from '../../store/slices/user';
import { fetchEnrolledProgrammes, fetchLiveClasses } from '../../store/slices/zelra';
import type { RootState } from '../../store/store';
import { type BoundActionCreators, custombindActionCreators, customConnect } from '../../store/storeHelpers';
import { ZelraCourseRowCard } from '../../ui-components/composite/ZelraCourseRowCard';
import { Icon } from '../../ui-components/icons/Icon';
import { KvView, THEME_CONSTANTS as T, withKvTheme } from '../../ui-components/KvPrimitives';
import { PaginatedList } from '../../ui-components/PaginatedList';
import { ScreenWrapper } from '../../ui-components/ScreenWrapper';
import { P } from '../../ui-components/texts';

const actions = { fetchEnrolledProgrammes, fetchLiveClasses };

interface Props extends BaseScreenProps, BoundActionCreators<typeof actions> {
  readonly enrolledProgrammes: PaginatedListState;
}

/** The courses that the learner takes, those bought in earlier times among them. */
class EnrolledZelraList extends BaseScreen<Props> {
  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ENROLLED_LIST_SCREEN_LOAD);
    // The learner may have taken a course since the list was last open.
    this.props.fetchEnrolledProgrammes(true, true);
    this.props.fetchLiveClasses(false);
  }

  readonly #loadMore = () => this.props.fetchEnrolledProgrammes(true);

  readonly #open = (course: Programme) =>
    navigationHelper.gotoZelraSalesCourseV1(this.props.navigation, course);

  readonly #renderCourse = (row: unknown) => (
    <ZelraCourseRowCard course={programmeOf(row)} onPress={this.#open} style={STYLES.course} />
  );

  override render() {
    if (this.state?.isOffline) return this.getOfflineView();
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
  user: selectUser(state),
  enrolledProgrammes: selectList(state, 'zelraCourses', 'enrolledProgrammes'),
});

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(actions, dispatch, 'EnrolledZelraList'),
  'EnrolledZelraList',
)(withKvTheme(EnrolledZelraList));
