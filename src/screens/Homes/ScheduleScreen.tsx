import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_COURSE_ENROLL, eventBus } from '@kovani/app/services/eventBus';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import { zelraLiveClasses } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { LiveClassCard } from '@kovani/app/ui-components/composite/LiveClassCard/LiveClassCard';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { HomeTabScreen, selectHomeTab } from './HomeTabScreen';
import { ScheduleLinks } from './ScheduleLinks';
import { type ScheduleRow, scheduleRows, secondsToNextClass } from './scheduleRows';

/** Seconds. Reloading at least this often moves "Tomorrow" to "Today" and drops classes that are over. */
const MAX_WAIT = 30 * 60;
/** Seconds that the server gets to mark a class as live. */
const GRACE = 5;

const actions = {
  ...streakActions,
  loadMore: zelraLiveClasses.loadMore,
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
  #cancelReload = () => {};
  /** A reload came due while another screen was in front. */
  #isStale = false;

  protected override onScreenMount() {
    super.onScreenMount();
    this.addSubscriptions(
      eventBus.subscribe(EVENT_BUS_COURSE_ENROLL, this.#reloadWhenFocused),
      this.props.navigation.addListener('focus', () => this.#isStale && this.reload()),
    );
  }

  override componentDidUpdate(previous: Readonly<Props>, before: typeof this.state) {
    super.componentDidUpdate(previous, before);
    const { scheduleVersion, classes } = this.props;
    if (previous.scheduleVersion !== scheduleVersion) this.#reloadWhenFocused();
    if (previous.classes.isFetching && !classes.isFetching) this.#planReload();
  }

  protected override reload() {
    this.#isStale = false;
    return this.props.refreshClasses();
  }

  #planReload() {
    const next = this.props.classes.failed ? Infinity : secondsToNextClass(this.#rows);
    this.#cancelReload();
    this.#cancelReload = this.after((Math.min(next, MAX_WAIT) + GRACE) * 1000, this.#reloadWhenFocused);
  }

  readonly #reloadWhenFocused = () => {
    if (this.props.navigation.isFocused() && !this.state.isOffline) this.reload();
    else this.#isStale = true;
  };

  readonly #loadMore = () => this.props.loadMore();

  get #rows() {
    const { goalUid } = this;
    const classes = this.props.classes.results;
    if (this.#cache?.classes !== classes || this.#cache.goalUid !== goalUid) {
      this.#cache = { classes, goalUid, rows: scheduleRows(classes, goalUid) };
    }
    return this.#cache.rows;
  }

  #open({ item, properties }: ScheduleRow) {
    const lesson = {
      type: 'post',
      lpss: 'Schedule',
      properties,
      isLlHLSEnabled: properties.isLlHLSEnabled,
      is_course_enrolled: true,
      is_saved: item.isSaved,
    };
    // The class may be over when the learner comes back.
    if (item.isLive) this.#isStale = true;
    const { navigation } = this.props;
    navigationHelper.goToZelraLesson(navigation, lesson, item.programme?.uid ?? '', this.goalUid, {
      throughSubscription: true,
    });
  }

  readonly #renderLinks = () => <ScheduleLinks navigation={this.props.navigation} />;

  readonly #renderClass = (row: ScheduleRow) => (
    <>
      {row.heading && <H2 text={row.heading} style={HEADING} />}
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

  protected override renderList() {
    const { classes } = this.props;
    return (
      <PaginatedList
        paginate={{ ...classes, results: this.#rows }}
        header
        renderHeader={this.#renderLinks}
        renderItem={this.#renderClass}
        loadMore={this.#loadMore}
        callNextOnEmpty
        renderEmpty={classes.loaded}
        renderCustomEmptyView={this.#renderEmpty}
        {...this.pull}
      />
    );
  }
}

const HEADING = { paddingHorizontal: T.SPACING_SMALL, paddingTop: T.SPACING_SMALL };

export default connectScreen('Schedule', mapState, actions, ScheduleScreen);
