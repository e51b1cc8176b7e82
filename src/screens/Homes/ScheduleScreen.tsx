/*
 * Lists the live and coming classes of the current goal under day headings, with links on top, and
 * opens the lesson of a tapped class. The store holds one list for all goals; scheduleRows narrows
 * it to the current one, and the rows are cached between renders. The base class times the first
 * request and the refreshes, and this screen adds a reload when the schedule's version changes.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import { zelraLiveClasses } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { LiveClassCard } from '@kovani/app/ui-components/composite/LiveClassCard/LiveClassCard';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { HomeTabScreen, selectHomeTab } from './HomeTabScreen';
import { ScheduleLinks } from './ScheduleLinks';
import { headingOf, type ScheduleRow, scheduleRows } from './scheduleRows';

const actions = {
  ...streakActions,
  loadClasses: zelraLiveClasses.load,
  loadMore: zelraLiveClasses.loadMore,
  updateClasses: zelraLiveClasses.update,
  refreshClasses: zelraLiveClasses.refresh,
};

const mapState = (state: RootState) => ({
  ...selectHomeTab(state),
  scheduleVersion: state.user.scheduleVersion,
  classes: zelraLiveClasses.select(state),
});

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The subscriber's first tab: the live and coming classes of the enrolled courses. */
class ScheduleScreen extends HomeTabScreen<Props> {
  protected override readonly offlineView = { showZelraDownloads: true };

  #cache?: { readonly classes: unknown; readonly goalUid: string; readonly rows: readonly ScheduleRow[] };

  /**
   * The super call must stay: the base class handles goal changes, reconnection and a failed
   * launch request there.
   */
  override componentDidUpdate(previous: Readonly<Props>, before: typeof this.state) {
    super.componentDidUpdate(previous, before);
    if (previous.scheduleVersion !== this.props.scheduleVersion) this.updatePage();
  }

  protected override get list() {
    return this.props.classes;
  }

  /**
   * No goal is passed, unlike on the browse tab, since the request covers all goals and the
   * filtering happens in scheduleRows.
   */
  protected override loadList() {
    return this.props.loadClasses();
  }

  protected override update() {
    return this.props.updateClasses();
  }

  protected override reload() {
    return this.props.refreshClasses();
  }

  readonly #loadMore = () => this.props.loadMore();

  /**
   * Builds the rows again when the results array or the goal has changed. Other renders, such as
   * those for the refreshing state, get the same array back.
   */
  get #rows() {
    const { goalUid } = this;
    const classes = this.props.classes.results;
    // The results are compared by identity, so this relies on the store putting a new array in
    // place when classes change. The goal counts too, because the same classes give other rows for
    // another goal.
    if (this.#cache?.classes !== classes || this.#cache.goalUid !== goalUid) {
      this.#cache = { classes, goalUid, rows: scheduleRows(classes, goalUid) };
    }
    return this.#cache.rows;
  }

  /**
   * A class without a programme is opened with an empty course uid.
   */
  #open({ item, properties }: ScheduleRow) {
    const lesson = {
      type: 'post',
      lpss: 'Schedule',
      properties,
      is_course_enrolled: true,
      is_saved: item.isSaved,
    };
    // It may be over when the learner comes back.
    this.updateOnReturn();
    const { navigation } = this.props;
    navigationHelper.goToZelraLesson(navigation, lesson, item.programme?.uid ?? '', this.goalUid, {
      throughSubscription: true,
    });
  }

  readonly #renderLinks = () => <ScheduleLinks navigation={this.props.navigation} />;

  readonly #renderClass = (row: ScheduleRow) => (
    <>
      <DayHeading row={row} />
      <LiveClassCard showCourse liveClass={row.item} onPress={() => this.#open(row)} />
    </>
  );

  readonly #renderEmpty = () => (
    <EmptyStateCard
      iconName="schedule"
      title="No classes coming up"
      subTitle="Enroll in a course from the syllabus, and its classes will show up here"
      action={{ label: 'Go to syllabus', onPress: () => this.props.navigation.navigate('SyllabusHome') }}
    />
  );

  /**
   * The list pages through the classes of all goals but draws the filtered rows, so both are
   * passed. The empty card waits for the first load, as otherwise it would show while classes are
   * still on their way.
   */
  protected override renderList() {
    const { classes } = this.props;
    return (
      <PaginatedList
        paginate={classes}
        rows={this.#rows}
        header
        renderHeader={this.#renderLinks}
        renderItem={this.#renderClass}
        loadMore={this.#loadMore}
        renderEmpty={classes.loaded}
        renderCustomEmptyView={this.#renderEmpty}
        {...this.pull}
      />
    );
  }
}

/**
 * A component of its own, because a hook can't be called from the list's render callback.
 */
function DayHeading({ row }: { readonly row: ScheduleRow }) {
  // The heading depends on the clock, so a function is handed over and not a finished text: a
  // class at 23:30 is under 'Today' at 23:29 and under 'Live now' at 23:31.
  const heading = useTimed(() => headingOf(row));
  return heading ? <H2 text={heading} style={HEADING} /> : null;
}

const HEADING = { paddingHorizontal: T.SPACING_SMALL, paddingTop: T.SPACING_SMALL };

export default connectScreen('Schedule', mapState, actions, ScheduleScreen);
