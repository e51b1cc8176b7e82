/*
 * Loads and draws a topology node: its top courses, child topics, lists and the courses of each
 * topic. On mount the node and its sections are requested side by side, and the results come back
 * as props through selectNode. The loader stays until isLoaded finds every needed part, after
 * which the topic courses form a paged list and the other sections its header. Subclasses decide
 * through the abstract members what is loaded, which sections exist and how they are titled.
 * Refresh, the retry of missing blocks and a failed first page all share onRefresh.
 */
import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import type Course from '@kovani/app/models/course/Course';
import type CourseList from '@kovani/app/models/course/CourseList';
import type TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { BaseScreenProps, BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  findTopologyNode,
  getTopologyNodeSelf,
  SORT_POPULAR,
  selectTopologyNode,
  type TopicWithCourses,
  topologyNodeChildren,
  topologyNodeChildrenCourses,
  topologyNodeCourses,
  topologyNodeLists,
} from '@kovani/app/store/slices/topology';
import { selectUser, selectVariation } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { type BoundActionCreators, quietly } from '@kovani/app/store/storeHelpers';
import { FeedListCard } from '@kovani/app/ui-components/composite/cards/FeedListCard';
import { GoalCourseCard } from '@kovani/app/ui-components/composite/cards/GoalCourseCard';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { CardStrip } from '@kovani/app/ui-components/lists/CardStrip';
import { MissingBlocks } from '@kovani/app/ui-components/lists/ListEnds';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Fragment, type ReactNode } from 'react';
import { CoursesScreen } from './CoursesScreen';
import { courseActions, type Loading, loadLists, loadTopicCourses, loadTopics } from './courseActions';
import { type Section, sectionsFor } from './sections';
import { TopicList } from './TopicList';

/** Resolves to the cached node if it can't be reloaded. */
const reloadNode =
  (uid: string): Thunk<Promise<TopologyNodeDetails | undefined>, RootState> =>
  async (dispatch, getState) =>
    (await dispatch(quietly(getTopologyNodeSelf(uid))))?.data ?? selectTopologyNode(getState(), uid);

/**
 * Subclasses connect with these actions and with selectNode below; the methods of NodeScreen rely
 * on both being present in the props.
 */
export const nodeActions = {
  ...courseActions,
  findTopologyNode,
  reloadNode,
  loadTopics,
  loadTopicCourses,
  loadLists,
};

/**
 * The uid is passed through as a prop, so the methods below needn't know under which navigation
 * param a subclass receives it.
 */
export const selectNode = (state: RootState, uid: string) => ({
  uid,
  user: selectUser(state),
  node: selectTopologyNode(state, uid),
  courses: topologyNodeCourses.select(state, uid),
  topics: topologyNodeChildren.select(state, uid),
  topicCourses: topologyNodeChildrenCourses.select(state, uid),
  lists: topologyNodeLists.select(state, uid),
  listsVariation: selectVariation(state, EXPERIMENT_KEYS.LISTS_IN_TOPOLOGY),
});

type NodeScreenProps = BaseScreenProps &
  BoundActionCreators<typeof nodeActions> &
  ReturnType<typeof selectNode>;

export interface NodeScreenState extends BaseScreenState {
  readonly showAllTopics: boolean;
}

/**
 * Starts with the topics collapsed, which also leaves scrollToTop switched on in renderPage.
 */
export const INITIAL_STATE: NodeScreenState = { showAllTopics: false };

/** The base class of the goal and topic screens: top courses, child topics and their courses. */
export abstract class NodeScreen<
  Props extends NodeScreenProps = NodeScreenProps,
  State extends NodeScreenState = NodeScreenState,
> extends CoursesScreen<Props, State> {
  /** The source in search analytics. */
  protected abstract readonly source: string;
  /**
   * Subclass fields get their values only after the field initialisers of this class have run, so
   * read them in methods and callbacks, not in an initialiser here.
   */
  protected abstract readonly coursesHeading: { readonly icon: KvGlyph; readonly text: string };
  protected abstract readonly canDownload: boolean;
  protected abstract getTopicsTitle(): string;
  /** Whether the page shows a lists section. */
  protected abstract hasLists(node?: TopologyNodeDetails): boolean;
  /** Where a list isn't saved like other items. */
  protected readonly saveList?: (list: CourseList) => void;
  /** Loads the page's data for the node. */
  protected abstract loadSections(
    how: Loading,
    node: Promise<TopologyNodeDetails | undefined>,
  ): Promise<unknown>;

  /** Fixed at mount, so that a late experiment variation doesn't change the layout. */
  protected readonly listsVariation = this.props.listsVariation;

  /**
   * Overrides should call this first step through super, since it both publishes the search
   * handler and starts the loading.
   */
  protected override onScreenMount() {
    analyticsSender.updateSourceMeta(this.props.uid);
    this.props.navigation.setParams({ goToSearch: this.openSearch });
    this.#fetchDataForTheScreen();
  }

  // Loading

  readonly #fetchDataForTheScreen = () => {
    const { uid, findTopologyNode, reloadNode } = this.props;
    // Read before anything is sent, because the first request may itself put the node into the
    // store and make the question meaningless.
    const isCached = this.props.node !== undefined;
    // Does nothing without a node, so a lookup that finds none leaves the current title alone.
    const show = (found?: TopologyNodeDetails) => found && this.showNode(found);
    // The sections get the pending node and start without waiting for it. Only the node's promise
    // is returned, so load follows the node alone; whether the sections have arrived is checked
    // separately in isLoaded.
    const send = () => {
      const node = findTopologyNode(uid);
      this.loadSections('load', node);
      return node;
    };
    this.load(send, show);
    // A cached node can be shown right away but may be out of date, so it is also reloaded in the
    // background and its title set again. An uncached node skips this second request.
    if (isCached) this.whenResolved(reloadNode(uid), show);
  };

  protected showNode({ name }: TopologyNodeDetails) {
    this.props.navigation.setParams({ title: name });
  }

  /**
   * Starts all requests before waiting for any of them. Without lists the second entry is false,
   * which Promise.all passes through as an already settled value. A subclass whose hasLists looks
   * at the node must pass it in.
   */
  protected loadParts(how: Loading, node?: TopologyNodeDetails): Promise<unknown> {
    const { uid, loadTopics, loadLists, loadCourses, loadTopicCourses } = this.props;
    const topics = loadTopics(uid, how);
    const lists = this.hasLists(node) && loadLists(uid, how);
    return Promise.all([topics, lists, loadCourses(uid, SORT_POPULAR, how), loadTopicCourses(uid, how)]);
  }

  protected isLoaded(node: TopologyNodeDetails): boolean {
    const { courses, topics, topicCourses, lists } = this.props;
    // The list only requests more pages if it is mounted with its first rows.
    const hasRows = topicCourses.results.length > 0 || (topicCourses.loaded && !topicCourses.isFetching);
    // Lists count only where the page shows them; otherwise they are never requested and the
    // loader would stay for good. The topic rows pass in two cases: some have arrived, or the list
    // is loaded, empty and no longer fetching. For example, 0 rows with loaded true and isFetching
    // true still means waiting.
    return courses.loaded && topics.loaded && hasRows && (lists.loaded || !this.hasLists(node));
  }

  protected readonly onRefresh = () => {
    // One promise serves twice: the sections may wait for it, and the refresh resolves to its node
    // once they are done. As reloadNode falls back to the cached node, a failed reload still gives
    // the sections a node to work with.
    const node = this.props.reloadNode(this.props.uid);
    this.refresh(() => this.loadSections('refresh', node).then(() => node));
  };

  /** Loads the next page, or retries everything if the first page failed. */
  readonly #loadNext = () => {
    // With a pageCount of 2 the third page is requested. With 0 there is nothing to continue from,
    // and the other sections may have failed too, so the whole page is refreshed.
    if (this.props.topicCourses.pageCount > 0) this.props.loadTopicCourses(this.props.uid, 'loadMore');
    else this.onRefresh();
  };

  // Navigation

  protected readonly openSearch = () => {
    analyticsSender.sendSearchTapEvent(this.source);
    navigationHelper.goToNewSearchScreen(this.props.navigation.goalUid ?? '');
  };

  protected readonly openTopic = ({ uid, relativeLink }: Pick<TopologyNodeDetails, 'uid' | 'relativeLink'>) =>
    void navigationHelper.gotoNewTopic(this.props.navigation, uid, relativeLink);

  readonly #openAllCourses = () =>
    navigationHelper.gotoGoalRecommendedCourses(this.props.navigation, this.props.uid);

  readonly #openList = ({ uid }: CourseList) =>
    void navigationHelper.gotoList(this.props.navigation, uid, { topologyListsUID: this.props.uid });

  /**
   * Unlike the other handlers, this one reads the node at the time of the tap, because its name
   * becomes part of the next screen's title.
   */
  readonly #openAllLists = () => {
    const { navigation, uid, node } = this.props;
    navigationHelper.gotoLists(navigation, uid, `${node?.name} Lists`);
  };

  /**
   * Derived from the previous state, so two quick taps open and close the topics again even when
   * React handles them together.
   */
  readonly #toggleTopics = () => this.setState(({ showAllTopics }) => ({ showAllTopics: !showAllTopics }));

  // Rendering

  protected override renderScreen() {
    // Tested before the node, so a failure is shown even when a cached node is available.
    if (this.status === 'failed') return this.getFailureView(this.#fetchDataForTheScreen);
    const { node } = this.props;
    // A found node isn't enough: the header and the first rows appear together, once the parts it
    // needs are there.
    if (!node || !this.isLoaded(node)) return this.getLoader();
    return <ScreenWrapper>{this.renderPage(node)}</ScreenWrapper>;
  }

  /**
   * The empty view is allowed only when there are no top courses, since "No courses yet" below a
   * strip of courses would contradict it. Scrolling to the top is switched off while all topics
   * are shown, as the header is then much longer.
   */
  protected renderPage(_node: TopologyNodeDetails): ReactNode {
    return (
      <PaginatedList
        id="goal_courses"
        paginate={this.props.topicCourses}
        loadMore={this.#loadNext}
        header
        renderHeader={this.#renderHeader}
        renderItem={this.#renderTopic}
        renderEmpty={this.props.courses.results.length === 0}
        renderCustomEmptyView={this.#renderEmpty}
        initialNumToRender={2}
        scrollToTop={!this.state.showAllTopics}
        scrollToOffset={T.FEED_THUMBNAIL_HEIGHT}
        refreshing={this.status === 'refreshing'}
        onRefresh={this.onRefresh}
        refreshColor={T.COLOR_PULL_REFERSH_TINT_COLOR}
      />
    );
  }

  readonly #renderEmpty = () => (
    <EmptyStateCard
      iconName="courses"
      title="No courses yet"
      subTitle={`Free courses on ${this.props.node?.name} will appear here`}
      action={{ label: 'Find courses', onPress: this.openSearch }}
    />
  );

  protected getSections(): readonly Section[] {
    const { node, lists } = this.props;
    // Lists need both the subclass's consent and at least one result, so an empty response leaves
    // no heading without cards.
    return sectionsFor(this.listsVariation, this.hasLists(node) && lists.results.length > 0);
  }

  /**
   * The section name is the React key, so getSections must not return the same section twice.
   */
  readonly #renderHeader = () => (
    <>
      {this.getSections().map((section) => (
        <Fragment key={section}>{this.renderSection(section)}</Fragment>
      ))}
      {this.#renderMissing()}
    </>
  );

  #renderMissing(): ReactNode {
    const { courses, topics, topicCourses, lists } = this.props;
    // Looks for a first request that failed with no page to show; a failed later page doesn't
    // count. If courses and lists both failed, the reason of courses is given, being earlier in
    // the array, and a single retry reloads everything.
    const missing = [courses, topics, topicCourses, lists].find(
      ({ failed, pageCount }) => failed === 'first' && pageCount === 0,
    );
    // The list of topics says so itself.
    if (!missing || (topicCourses.failed && topicCourses.results.length === 0)) return null;
    return <MissingBlocks reason={missing.reason} onRetry={this.onRefresh} />;
  }

  /**
   * Every section without its own case falls to the topics, so a subclass that adds a section has
   * to handle it before calling super.
   */
  protected renderSection(section: Section): ReactNode {
    const { courses, topics, lists } = this.props;
    switch (section) {
      // The heading depends on the same condition as the strip, so both disappear when there are
      // no courses. With 8 courses the strip shows 5, and the rest are reached through onSeeAll.
      case 'courses':
        return (
          courses.results.length > 0 && (
            <>
              <SectionHeading {...this.coursesHeading} onSeeAll={this.#openAllCourses} />
              <CardStrip rows={courses.results.slice(0, MAX_CARDS)} renderCard={this.#renderCourse} />
            </>
          )
        );
      case 'lists':
        return (
          <>
            <SectionHeading icon="list" text="Lists" onSeeAll={this.#openAllLists} />
            <CardStrip rows={lists.results.slice(0, MAX_CARDS)} renderCard={this.#renderList} />
          </>
        );
      default:
        return (
          <TopicList
            title={this.getTopicsTitle()}
            topics={topics.results}
            isOpen={this.state.showAllTopics}
            onToggle={this.#toggleTopics}
            onPress={this.openTopic}
          />
        );
    }
  }

  /**
   * The strip takes the topic's courses uncut, so its length is whatever the store holds, while
   * courseCount gives the number in the heading.
   */
  readonly #renderTopic = (topic: TopicWithCourses) => (
    <>
      <SectionHeading text={topic.name} count={topic.courseCount} onSeeAll={() => this.openTopic(topic)} />
      <CardStrip rows={topic.courses} renderCard={this.#renderCourse} />
    </>
  );

  /**
   * Private names belong to their class, so this doesn't replace the #renderCourse of
   * CoursesScreen, which renderCourses there goes on using.
   */
  readonly #renderCourse = (course: Course) => (
    <GoalCourseCard
      course={course}
      style={COURSE_CARD}
      showDownloadButton={this.canDownload}
      onPress={this.openCourse}
    />
  );

  /**
   * Where a subclass defines no saveList, the card receives undefined and handles the bookmark by
   * itself.
   */
  readonly #renderList = (list: CourseList) => (
    <FeedListCard list={list} style={LIST_CARD} onPress={this.#openList} onBookmarkPress={this.saveList} />
  );
}

/** The number of cards shown before "See all". */
const MAX_CARDS = 5;

const COURSE_CARD = { width: T.GOAL_COURSE_CARD_THUMBNAIL_WIDTH + 16, minHeight: scaledSize(272) };
const LIST_CARD = { width: T.GOAL_COURSE_CARD_THUMBNAIL_WIDTH, marginHorizontal: T.SPACING_TINY };
