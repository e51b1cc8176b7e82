/*
 * Shows a topic's courses in three sections, each backed by its own paginated list in the store.
 * On mount the screen requests all three, and `mapState` hands each list over under its section's
 * name, which lets the rendering look it up as `this.props[section]`. Sections load, fail and turn
 * out empty independently, so the page combines their states to choose between content,
 * placeholders, an empty message and a failure view. A section's heading opens the full list of
 * that state on another route.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { Thunk } from '@kovani/app/store/requestAction';
import { topicCourses } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { CardStrip } from '@kovani/app/ui-components/lists/CardStrip';
import { EmptyMessage, MissingBlocks } from '@kovani/app/ui-components/lists/ListEnds';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { RefreshControl } from '@kovani/platform/ui/refreshControl';
import { CourseChoiceCard } from '../CourseChoiceCard';
import { NO_TOPIC_COURSES, TOPIC_SECTIONS, type TopicSection } from './topicSections';

/**
 * Sets the order on the page, and also which failure reason is shown when several sections fail.
 */
const SECTIONS: readonly TopicSection[] = ['ongoing', 'upcoming', 'completed'];

const readParams = paramsReader('ZelraTopicTopology', { topicId: required(readText), title: readText });

/**
 * Loads a single section; `#load` calls it for each, whereas a refresh dispatches all three from
 * one thunk.
 */
const loadSection = (section: TopicSection, topicUid: string) => topicCourses[section].load(topicUid);

/** Resolves once all sections have. */
const refreshSections =
  (topicUid: string): Thunk<Promise<unknown>, RootState> =>
  (dispatch) =>
    Promise.all(SECTIONS.map((section) => dispatch(topicCourses[section].refresh(topicUid))));

const actions = { loadSection, refreshSections };

/**
 * The keys for the lists must match the names in `SECTIONS`, because the screen indexes its props
 * with them.
 */
const mapState = (state: RootState, { navigation }: ScreenProps) => {
  const { topicId } = readParams(navigation);
  return {
    currentGoal: selectPageGoal(state, navigation),
    ongoing: topicCourses.ongoing.select(state, topicId),
    upcoming: topicCourses.upcoming.select(state, topicId),
    completed: topicCourses.completed.select(state, topicId),
  };
};

/** A topic's running, coming and completed courses. */
class ZelraTopicTopology extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * Fixed when the screen is created, so loads and refreshes keep to the same topic.
   */
  readonly #topicId = readParams(this.props.navigation).topicId;

  protected override onScreenMount() {
    // The function reads the props when it is called, so it returns the current goal and not the
    // one at mount.
    this.props.navigation.setParams({ getCurrentGoal: () => this.props.currentGoal });
    this.loadAndKeepCurrent(this.#load);
  }

  /**
   * Starts the three requests together and settles as one promise. It also serves as the retry for
   * a partial and a complete failure, so a retry asks for every section again.
   */
  readonly #load = () =>
    Promise.all(SECTIONS.map((section) => this.props.loadSection(section, this.#topicId)));

  readonly #refresh = () => this.refresh(() => this.props.refreshSections(this.#topicId));

  /**
   * The key contains both topic and state, as in `topic_courses_T1_upcoming`, so the lists of two
   * states are distinct pages.
   */
  #seeAll(type: TopicSection) {
    const { topicId, title } = readParams(this.props.navigation);
    const key = `topic_courses_${topicId}_${type}`;
    openRoute(this.props.navigation, 'ZelraTopicCourseList', { key, topicId, type, title });
  }

  readonly #renderCourse = (course: Programme) => (
    <CourseChoiceCard navigation={this.props.navigation} course={course} isInRow />
  );

  /**
   * Returns nothing for a section known to be empty, a strip of cards if there are results, and
   * otherwise the heading with a placeholder card. Results already there stay visible during a
   * refetch, as they are checked before the placeholder is considered.
   */
  readonly #renderSection = (section: TopicSection) => {
    const { results, isFetching, loaded } = this.props[section];
    // An empty section that is being fetched again passes this check and gets the placeholder,
    // since courses may still arrive.
    if (results.length === 0 && loaded && !isFetching) return null;
    const heading = TOPIC_SECTIONS[section];
    return results.length > 0 ? (
      <KvView key={section}>
        <SectionHeading text={heading} onSeeAll={() => this.#seeAll(section)} />
        <CardStrip rows={results} renderCard={this.#renderCourse} />
      </KvView>
    ) : (
      <KvView key={section}>
        <SectionHeading text={heading} />
        <ZelraProgrammeCardV2 dummy style={STYLES.loading} />
      </KvView>
    );
  };

  protected override renderScreen() {
    const lists = SECTIONS.map((section) => this.props[section]);
    // A failed section that still has earlier results isn't missing, because those can be shown.
    const missing = lists.filter(({ failed, results }) => failed && results.length === 0);
    const reason = missing[0]?.reason;
    // The failure view replaces the page only when all three sections are missing. If one of them
    // has courses, the page stays and `MissingBlocks` below offers the retry.
    if (missing.length === lists.length) return this.getFailureView(this.#load, { text: reason });
    // Every section must have loaded without failing. With two empty sections and a failed one,
    // the topic may still have courses, so the empty message would be false.
    const isEmpty = lists.every(
      ({ loaded, isFetching, failed, results }) => loaded && !isFetching && !failed && results.length === 0,
    );
    const isRefreshing = this.status === 'refreshing';
    return (
      <ScreenWrapper>
        <KvScrollView
          contentContainerStyle={STYLES.page}
          refreshControl={<RefreshControl refreshing={isRefreshing} onRefresh={this.#refresh} />}
        >
          {isEmpty ? <EmptyMessage text={NO_TOPIC_COURSES} /> : SECTIONS.map(this.#renderSection)}
          {missing.length > 0 && <MissingBlocks reason={reason} onRetry={this.#load} />}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

/**
 * `flexGrow` lets the content fill the height of the scroll view even when there is little to
 * show.
 */
const STYLES = {
  page: { flexGrow: 1, paddingVertical: T.SPACING_TINY },
  loading: { marginHorizontal: T.SPACING_SMALL },
} as const;

export default connectScreen('ZelraTopicTopology', mapState, actions, ZelraTopicTopology);
