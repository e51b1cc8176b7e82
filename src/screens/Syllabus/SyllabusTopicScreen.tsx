/*
 * Lists one subject's concepts, or moves straight on to the concept's own screen when there is
 * only one. The uid in the route params selects the subject in the store and is also what the
 * requests send. After the mount and each update, `#show` looks at the stored subject and acts
 * once per new object, either setting the title or navigating. Loading and refreshing both go
 * through `makeInitialCalls`, and `wasRefreshed` keeps a page without topics from being replaced
 * after a refresh.
 */
import { SyllabusEvents } from '@kovani/app/analytics/catalogues/syllabusAnalytics';
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import type { BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  fetchSyllabusTopics,
  type SyllabusConcept,
  selectSyllabusTopics,
  selectTopicGroups,
  type TopicGroupChildren,
} from '@kovani/app/store/slices/syllabus';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import { ConceptCard } from './ConceptCard';
import { PILL_ROOM } from './FloatingPill';
import { ListWithContents } from './ListWithContents';
import { SyllabusBottom } from './ServerPicture';
import { SubscriptionTouchPoint } from './SubscriptionTouchPoint';
import { SyllabusPage } from './SyllabusPage';
import { SyllabusScreen, selectSyllabusLearner, syllabusActions } from './SyllabusScreen';
import { onlyConceptIn, type SyllabusRow, syllabusRows, topicsIn } from './syllabusRows';
import { TopicMenu } from './TopicMenu';
import { TopicTitle } from './TopicTitle';

/**
 * Both `mapState` and the requests read the uid through this, so the subject shown is the subject
 * fetched.
 */
const readParams = paramsReader('SyllabusTopicScreen', { uid: required(readText) });

const SCREEN = 'SyllabusTopicScreen';

const actions = {
  ...syllabusActions,
  fetchSyllabusTopics,
  // Used when the subject is already stored and by `keepCurrent`; a pull to refresh uses the plain
  // action.
  updateTopics: (uid: string) => quietly(fetchSyllabusTopics(uid)),
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /** Once shown, the page stays even if a refresh leaves only one concept. */
  readonly wasRefreshed: boolean;
}

/** A subject's concepts, usually grouped by topic. */
class SyllabusTopicScreen extends SyllabusScreen<Props, State> {
  protected override readonly offlineView = false;

  override state: State = { wasRefreshed: false };

  protected override readonly names = { screen: SCREEN, source: 'Syllabus Topic Screen' };
  readonly handleEvent = eventReporter(this, SCREEN);

  /**
   * The subject `#show` handled last, compared by reference: a response that yields a new object
   * is handled again, even with equal contents.
   */
  #shown?: TopicGroupChildren;

  protected override onScreenMount() {
    // May be the name from the list of groups, which gives the header a title while the subject
    // itself is still loading.
    this.props.navigation.setParams({ title: this.props.title });
    this.checkPendingPaymentStatus();
    this.#show();
    // `#show` has already navigated to the concept in this case, so requesting and updating this
    // subject would serve nothing.
    if (this.#onlyConcept) return;
    this.makeInitialCalls(false);
    this.keepCurrent(() => {
      // Set before the request, so that the response is already judged as a refresh by
      // `#onlyConcept`.
      this.setState({ wasRefreshed: true });
      return this.props.updateTopics(readParams(this.props.navigation).uid);
    });
  }

  /**
   * Setting params in `#show` can cause another update; its check against `#shown` stops that from
   * repeating.
   */
  override componentDidUpdate() {
    this.#show();
  }

  readonly makeInitialCalls = (isRefresh: boolean) => {
    const { fetchSyllabusTopics, updateTopics, topic, navigation } = this.props;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.SYLLABUS_TOPIC_SCREEN_LOAD);
    // A stored subject is updated quietly on a first load. Without one, or on a pull to refresh,
    // the plain action runs.
    const fetch = topic && !isRefresh ? updateTopics : fetchSyllabusTopics;
    const send = () => fetch(readParams(navigation).uid);
    if (isRefresh) {
      this.setState({ wasRefreshed: true });
      this.refresh(send);
    } else {
      this.load(send);
    }
  };

  readonly #load = () => this.makeInitialCalls(false);
  readonly #refresh = () => this.makeInitialCalls(true);

  /** Applies the response: sets the title, or replaces the page if there is only one concept. */
  #show() {
    const { topic, navigation } = this.props;
    if (!topic || topic === this.#shown) return;
    // Recorded before navigating or setting params, so an update caused by either finds the
    // subject handled.
    this.#shown = topic;
    const concept = this.#onlyConcept;
    if (concept) navigationHelper.goToSyllabusTopicDetailsScreen(navigation, concept.uid, true);
    else navigation.setParams({ title: topic.name });
  }

  get #onlyConcept(): SyllabusConcept | undefined {
    const { topic } = this.props;
    // After a refresh, a subject without topics counts as having no only concept, whatever its
    // number of concepts. One with topics is still judged by `onlyConceptIn`.
    if (!topic || (this.state.wasRefreshed && topicsIn(topic).length === 0)) return undefined;
    return onlyConceptIn(topic);
  }

  readonly onConceptPress = ({ uid, title }: SyllabusConcept) => {
    const { currentGoal, navigation } = this.props;
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_TOPIC_CLICK, {
      screenName: SCREEN,
      interactionType: SCREEN_LOAD_NAMES.SYLLABUS_TOPIC_DETAILS_SCREEN_LOAD,
    });
    SyllabusEvents.sendSyllabusCardClicked(currentGoal, uid, 'Topic', title);
    this.updateOnReturn();
    navigationHelper.goToSyllabusTopicDetailsScreen(navigation, uid);
  };

  protected override renderScreen() {
    const { topic } = this.props;
    if (!topic) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    // Keeps the loader up while `#show` moves on to the concept, so the list doesn't flash by.
    if (this.#onlyConcept) return this.getLoader();

    return (
      <SyllabusPage>
        <ListWithContents
          content={topic}
          toRows={syllabusRows}
          renderItem={this.#renderRow}
          extraData={this.access.hasFullPlan}
          initialNumToRender={10}
          refreshing={this.status === 'refreshing'}
          onRefresh={this.#refresh}
          renderEmpty
          renderCustomEmptyView={renderNothing}
          renderEnd={this.#renderEnd}
          contentContainerStyle={[styles.page, topicsIn(topic).length === 0 && styles.untitled]}
          ListFooterComponentStyle={styles.end}
          pill={topicsIn(topic).length > 1 ? { icon: 'topic', label: 'Topics' } : undefined}
          renderContents={(menu) => (
            <TopicMenu {...menu} topics={topicsIn(topic)} eventRedirection={this.handleEvent} />
          )}
        />
        {this.renderFAB()}
      </SyllabusPage>
    );
  }

  /**
   * The reference to this function stays the same, so a change of plan reaches the rows through
   * the list's `extraData`, which carries `hasFullPlan`.
   */
  readonly #renderRow = (row: SyllabusRow) => {
    if (row.kind === 'title') return <TopicTitle text={row.topic.title} color={row.topic.color} />;
    return (
      <ConceptCard
        concept={row.concept}
        isFirst={row.isFirst}
        isLast={row.isLast}
        isSubscribed={this.access.hasFullPlan}
        onPress={this.onConceptPress}
        eventRedirection={this.handleEvent}
      />
    );
  };

  /**
   * The margin depends on the same test as the pill: with two topics the pill is shown and the
   * touch point keeps `PILL_ROOM` free below it; with one topic neither happens.
   */
  readonly #renderEnd = () => {
    if (this.access.hasPlan) return <SyllabusBottom />;
    const { topic } = this.props;
    // The defaults cover a missing subject. Children with 2, 0 and 3 upcoming courses give a count
    // of 5, and without a name the "in ..." part is left out.
    const { children = [], name } = topic ?? {};
    return (
      <SubscriptionTouchPoint
        style={topic && topicsIn(topic).length > 1 && styles.abovePill}
        courseCount={children.reduce((sum, { upcoming_this_month }) => sum + upcoming_this_month, 0)}
        after={['starting this month', ...(name ? [`in ${name}`] : [])]}
      >
        {this.renderPlansButton()}
      </SubscriptionTouchPoint>
    );
  };
}

const renderNothing = () => (
  <KvView style={styles.empty}>
    <Picture name="syllabus" />
    <H2 text="No topics yet" />
  </KvView>
);

/**
 * `page` and `end` both grow, so the footer sits at the bottom of a short list. `untitled` adds
 * the space above the first row that a `TopicTitle` would otherwise bring.
 */
const styles = {
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: T.SPACING_TINY },
  page: { flexGrow: 1 },
  untitled: { paddingTop: T.SPACING_SMALL },
  abovePill: { marginBottom: PILL_ROOM },
  end: { flexGrow: 1, justifyContent: 'flex-end', paddingTop: T.SPACING_SMALL },
} as const;

const mapState = (state: RootState, { navigation }: ScreenProps) => {
  const learner = selectSyllabusLearner(state);
  const uid = readParams(navigation).uid;
  const topic = selectSyllabusTopics(state, uid);
  const groups = selectTopicGroups(state, learner.currentGoal?.uid ?? '');
  // The subject's own name wins; until it is stored, the group with the same uid supplies one. If
  // neither is there, the title is undefined.
  return { ...learner, topic, title: topic?.name ?? groups?.find((group) => group.uid === uid)?.name };
};

export default connectScreen(SCREEN, mapState, actions, SyllabusTopicScreen);
