/*
 * Shows the topology node named by the topicId parameter, building on the loading and layout of
 * NodeScreen. mapState picks the node and its lists from the store, and loadSections waits for the
 * node because its level decides what to request. A concept then gets one sortable list of
 * courses, while other nodes get a page of sections. Loading, isLoaded, hasLists and getSections
 * all consult #hasTopCourses, so they agree on whether the page has top courses. The chosen order
 * is component state, but the courses of each order live in the store.
 */
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import type TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import { CONCEPT, getLevelName, OBJECTIVE, TOPIC } from '@kovani/app/models/topology/topologyHelpers';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { SORT_LATEST, SORT_POPULAR, topologyNodeCourses } from '@kovani/app/store/slices/topology';
import { selectVariation } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { readText } from '@kovani/platform/read';
import type { ReactNode } from 'react';
import { ConceptHeader } from './ConceptHeader';
import type { Loading } from './courseActions';
import { INITIAL_STATE, NodeScreen, type NodeScreenState, nodeActions, selectNode } from './NodeScreen';
import { SortDialog } from './SortDialog';
import type { Section } from './sections';
import { TopCourses } from './TopCourses';

const readParams = paramsReader('NewTopic', { topicId: required(readText) });

/** The sort order of the top courses carousel, shown for a goal's direct children. */
const SORT_TOP = 'highest-svs';

/**
 * The position of an entry matters, since the state and the dialog both refer to it by index. The
 * first entry is selected at first, so it has to be the order that loadSections requests for a
 * concept.
 */
const SORT_OPTIONS = [
  { label: 'Trending', sort: SORT_POPULAR },
  { label: 'New', sort: SORT_LATEST },
] as const;

const isConcept = ({ level }: TopologyNodeDetails) => getLevelName(level) === CONCEPT;
/**
 * Tests the level of the parent, not of the node, so a grandchild of a goal doesn't count. The
 * node is optional because getSections and hasLists may be asked before there is one.
 */
const isBelowGoal = (node?: TopologyNodeDetails) => getLevelName(node?.parent?.level) === OBJECTIVE;

type Props = ConnectedProps<typeof mapState, typeof nodeActions>;

interface State extends NodeScreenState {
  /** The index of the selected sort option. */
  readonly selectedOptionRank: number;
  readonly showChooseModal: boolean;
}

/** The page of a subject, topic or concept. */
class TopicScreen extends NodeScreen<Props, State> {
  override state: State = { ...INITIAL_STATE, selectedOptionRank: 0, showChooseModal: false };

  protected override readonly source = 'Topic Screen';
  protected override readonly coursesHeading = { icon: 'trending-up', text: 'Trending' } as const;
  protected override readonly canDownload = true;
  /**
   * Read once, when the screen is created. A variation that reaches the store later can't change
   * the sections of an open page or make isLoaded wait for courses that were never requested.
   */
  readonly #topCoursesVariation = this.props.topCoursesVariation;

  /**
   * The header learns about the node through these parameters. The icon follows isSearch and the
   * action is chosen by the same flag, so they can't disagree: a concept gets the sort dialog,
   * other nodes get search. The button appears only now because the level is unknown until the
   * node is there.
   */
  protected override showNode(node: TopologyNodeDetails) {
    const isSearch = !isConcept(node);
    this.props.navigation.setParams({
      title: node.name,
      isSearch,
      showRightButton: true,
      rightButtonAction: isSearch ? this.openSearch : this.#openSortDialog,
    });
  }

  /**
   * Without a node there is no level to choose a branch by, so nothing is requested. The returned
   * promise covers what the page needs to count as loaded.
   */
  protected override async loadSections(how: Loading, request: Promise<TopologyNodeDetails | undefined>) {
    const node = await request;
    if (!node) return;
    const { uid, loadTopics, loadCourses } = this.props;
    if (isConcept(node)) {
      // Not awaited, because the topics only fill the concept's header. This matches isLoaded,
      // which looks at the courses alone for a concept.
      loadTopics(uid, how);
      await loadCourses(uid, SORT_POPULAR, how);
    } else {
      // The request starts before loadParts, so both run side by side. Where top courses don't
      // apply the value is false, which Promise.all accepts as already settled.
      const topCourses = this.#hasTopCourses(node) && loadCourses(uid, SORT_TOP, how);
      await Promise.all([this.loadParts(how, node), topCourses]);
    }
  }

  protected override isLoaded(node: TopologyNodeDetails) {
    const { courses, topCourses } = this.props;
    if (isConcept(node)) return courses.loaded;
    // The second test is needed for nodes without top courses: nothing requests that list for
    // them, so waiting for it would hold up the page.
    return super.isLoaded(node) && (topCourses.loaded || !this.#hasTopCourses(node));
  }

  /**
   * The title names the level below the node: the children of a topic are concepts, those of other
   * nodes are subtopics.
   */
  protected override getTopicsTitle() {
    return getLevelName(this.props.node?.level) === TOPIC ? 'Concepts' : 'Subtopics';
  }

  #hasTopCourses(node?: TopologyNodeDetails) {
    return isBelowGoal(node) && this.#topCoursesVariation === EXPERIMENT_KEYS.TEST1_VARIATION;
  }

  /**
   * Top courses take precedence over lists. A node directly below a goal that qualifies for both
   * experiments shows its top courses and no lists.
   */
  protected override hasLists(node?: TopologyNodeDetails) {
    const isWanted = this.listsVariation !== EXPERIMENT_KEYS.CONTROL_VARIATION;
    return isWanted && isBelowGoal(node) && !this.#hasTopCourses(node);
  }

  protected override getSections(): readonly Section[] {
    // The usual courses section is left out here, since the carousel takes its place.
    return this.#hasTopCourses(this.props.node) ? ['topCourses', 'topics'] : super.getSections();
  }

  protected override renderSection(section: Section): ReactNode {
    if (section !== 'topCourses') return super.renderSection(section);
    // While the top list is empty, for instance because it is still loading, the carousel shows
    // the node's ordinary courses instead.
    const { courses, topCourses } = this.props;
    return (
      <TopCourses
        courses={topCourses.results.length > 0 ? topCourses.results : courses.results}
        onPress={this.openCourse}
        onEducatorPress={this.#openEducator}
      />
    );
  }

  readonly #openEducator = (username: string) =>
    void navigationHelper.gotoProfile(this.props.navigation, username);

  // A concept only has a sortable list of courses.

  protected override renderPage(node: TopologyNodeDetails) {
    if (!isConcept(node)) return super.renderPage(node);
    const { courses, newCourses, topics } = this.props;
    const { selectedOptionRank, showChooseModal } = this.state;
    const { label, sort } = this.#option;
    // The id contains the sort order, so the two orders count as different lists. Choosing between
    // courses and newCourses by the same sort value keeps the rows, the id and loadMore in step.
    return (
      <>
        {this.renderCourses(sort === SORT_POPULAR ? courses : newCourses, {
          id: `topic_courses_${sort}`,
          loadMore: this.#loadNextCourses,
          header: true,
          renderHeader: () => (
            <ConceptHeader
              order={label}
              topics={topics.results}
              onOrderPress={this.#openSortDialog}
              onTopicPress={this.openTopic}
            />
          ),
        })}
        <SortDialog
          isShown={showChooseModal}
          labels={SORT_OPTIONS.map((option) => option.label)}
          selected={selectedOptionRank}
          onSelect={this.#selectOrder}
          onClose={this.#closeSortDialog}
        />
      </>
    );
  }

  /**
   * Falls back to the first option for an index outside the array, so callers can rely on a label
   * and a sort.
   */
  get #option() {
    return SORT_OPTIONS[this.state.selectedOptionRank] ?? SORT_OPTIONS[0];
  }

  /**
   * Looks up the order when it is called, so the next page belongs to the list that the learner
   * sees.
   */
  readonly #loadNextCourses = () => this.props.loadCourses(this.props.uid, this.#option.sort, 'loadMore');

  readonly #openSortDialog = () => this.setState({ showChooseModal: true });
  readonly #closeSortDialog = () => this.setState({ showChooseModal: false });

  /**
   * The request waits for the setState callback because #option reads the state: called directly
   * after setState, it could still return the old order. Choosing index 1 thus requests
   * SORT_LATEST. With 'load', going back to an order whose courses are still fresh needs no new
   * request.
   */
  readonly #selectOrder = (selectedOptionRank: number) =>
    this.setState({ selectedOptionRank, showChooseModal: false }, () => {
      this.props.loadCourses(this.props.uid, this.#option.sort, 'load');
    });
}

/**
 * Each sort order is selected as a list of its own under the same uid, so loading the newest
 * courses leaves the popular ones in place.
 */
const mapState = (state: RootState, { navigation }: ScreenProps) => {
  const uid = readParams(navigation).topicId;
  return {
    ...selectNode(state, uid),
    newCourses: topologyNodeCourses.select(state, uid, SORT_LATEST),
    topCourses: topologyNodeCourses.select(state, uid, SORT_TOP),
    topCoursesVariation: selectVariation(state, EXPERIMENT_KEYS.TOP_COURSES_IN_TOPOLOGY),
  };
};

export default connectScreen('NewTopic', mapState, nodeActions, TopicScreen);
