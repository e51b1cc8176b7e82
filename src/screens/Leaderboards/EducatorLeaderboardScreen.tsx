/*
 * Ranks the educators of a goal, for one subject at a time where the goal has subjects. The goal's
 * topology node has to be in the store first, because it holds the subjects to choose from; the
 * ranking is requested after that. The chosen subject isn't kept in the component: choosing one
 * changes the route's topicId, mapState derives the subject from it, and componentDidUpdate then
 * loads the first page. #loadPage is the single way to request the ranking, for first and further
 * pages alike.
 */
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { educatorFollowReport } from '@kovani/app/analytics/profileEvents';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { setFollowing } from '@kovani/app/store/slices/profile';
import {
  educatorLeaderboard,
  getTopologyNodeSelf,
  type RankedEducator,
  selectTopologyNode,
} from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { EducatorCard } from '@kovani/app/ui-components/composite/cards/EducatorCard';
import { ChoiceSheet } from '@kovani/app/ui-components/composite/sheets/ChoiceSheet';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { readText } from '@kovani/platform/read';
import { figureText, minutesText, subjectChipText } from './educatorTexts';
import { HeaderBar } from './leaderCards';

/**
 * Used for the first page and the later ones alike.
 */
const PAGE_SIZE = 25;

const readParams = paramsReader('EducatorLeaderboard', {
  goalId: required(readText),
  goalName: readText,
  topicId: readText,
});

const actions = {
  loadMore: educatorLeaderboard.loadMore,
  refreshList: educatorLeaderboard.refresh,
  getTopologyNodeSelf,
  setFollowing,
  handleEvent,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { goalId, topicId } = readParams(navigation);
  const node = selectTopologyNode(state, goalId);
  // The filters count only if the node says that its leaderboard info is available. Without it
  // there are no subjects, and the header and rows fall back to watch minutes.
  const filters = node?.isLeaderdboardMetaInfoAvailable ? node.leaderboardFilters : undefined;
  const subjects = filters?.EDUCATOR_PROFILE;
  // An unknown or missing topicId falls back to the first subject. With subjects a and b, 'b'
  // gives b, while 'x' or no topicId gives a; with no subjects the result is undefined.
  const subject = subjects?.find(({ uid }) => uid === topicId) ?? subjects?.[0];
  // The ranking is selected by goalId and the subject's uid, the same pair that #loadPage sends,
  // so the list shows what was requested. Without a subject both use undefined.
  return {
    user: selectUser(state),
    currentGoal: selectPageGoal(state, navigation),
    ...{ goalId, node, subjects, subject },
    educators: educatorLeaderboard.select(state, goalId, subject?.uid),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly isChoosingSubject?: boolean;
}

/** A goal's educators by rank. */
class EducatorLeaderboardScreen extends BaseScreen<Props, State> {
  override state: State = {};

  readonly #handleEvent = eventReporter(this, 'EducatorLeaderboardScreen');

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.EDUCATOR_LEADERBOARD_SCREEN_LOAD);
    // With the node at hand the ranking can be requested at once. Otherwise only the goal is
    // loaded here, and componentDidUpdate requests the ranking when the node arrives.
    if (this.props.node) this.#loadPage(true);
    else this.#loadGoal();
  }

  override componentDidUpdate(previous: Props) {
    const { node, subject } = this.props;
    // Loads from the start when the node first appears or the subject changes. A node that arrives
    // with its first subject meets both conditions but causes one load. Other updates, such as new
    // rows or a follow, match neither; without that check each loaded page would set off another
    // load.
    if (node && (!previous.node || previous.subject?.uid !== subject?.uid)) this.#loadPage(true);
  }

  /**
   * Also the retry handler of the failure view, hence an arrow field that keeps its `this`.
   */
  readonly #loadGoal = () => this.load(() => this.props.getTopologyNodeSelf(this.props.goalId));

  #loadPage(fromStart: boolean) {
    const { goalId, subject, loadMore, refreshList } = this.props;
    // Both actions take the same arguments, so the flag only picks between them: refreshList
    // starts over and loadMore goes on from the rows already there.
    (fromStart ? refreshList : loadMore)(goalId, subject?.uid, PAGE_SIZE);
  }

  /**
   * The event goes out before the change, so it reports the state that the learner saw.
   * setFollowing then gets the opposite of that state.
   */
  readonly #onFollowPress = (educator: User) => {
    if (!educator.username || !this.checkSignedIn()) return;
    this.#handleEvent(...educatorFollowReport(educator, this.props.currentGoal));
    this.props.setFollowing(educator.username, !educator.isFollowing, educator.isEducator);
  };

  readonly #openProfile = (username: string | null) => {
    if (username) navigationHelper.gotoProfile(this.props.navigation, username);
  };

  /**
   * The learner's own row has no follow button. The line under the name switches between
   * figureText and minutesText on the same flag as the note in the header, so the two speak of the
   * same measure.
   */
  readonly #renderRow = (educator: RankedEducator) => (
    <EducatorCard
      rank={educator.rank}
      user={educator.user}
      type="small"
      isButtonTypeHollow
      truncate
      showFollow={educator.user.username !== this.props.user?.username}
      subText={(this.props.node?.isLeaderdboardMetaInfoAvailable ? figureText : minutesText)(educator)}
      onProfilePress={this.#openProfile}
      onFollowButtonPress={this.#onFollowPress}
    />
  );

  #renderHeader() {
    const { navigation, node, subjects, subject } = this.props;
    // The route's name comes first, so the title can show before the node has loaded.
    const name = readParams(navigation).goalName || node?.name || '';
    // Without a heading from the node, the note is built from its parts: 'Maths' gives "Maths  •
    // Watch mins (last 30 days)", and an empty name is filtered out so that no stray dot is left.
    // Before the node arrives there is no note.
    const note = node?.isLeaderdboardMetaInfoAvailable
      ? node.leaderboardScreenMetaInfo.heading
      : node && [name, 'Watch mins (last 30 days)'].filter(Boolean).join('  •  ');
    // The subject chip needs at least two subjects, as there is nothing to choose from with one.
    return (
      <HeaderBar onBack={this._goBack}>
        <KvView style={STYLES.titles}>
          <H3 isPageTitle text={`${name} Educators`.trim()} numberOfLines={1} />
          {note ? <Span text={note} numberOfLines={1} /> : null}
        </KvView>
        {subject && subjects && subjects.length > 1 && (
          <KvTouchable onPress={() => this.setState({ isChoosingSubject: true })} style={STYLES.chip}>
            <P bold color="primary" text={subjectChipText(subject.name)} />
            <Icon kvIcon name="keyboard-arrow-down" color="heading" />
          </KvTouchable>
        )}
      </HeaderBar>
    );
  }

  protected override renderScreen() {
    // The header is drawn in every state, so the learner can go back during a load or after a
    // failure. Without a node, any status but 'loading' shows the failure view with its retry.
    const { navigation, node, goalId, subjects, subject, educators } = this.props;
    const closeSheet = () => this.setState({ isChoosingSubject: false });
    return (
      <ScreenWrapper hideToolbar>
        {this.#renderHeader()}
        <Divider />
        {node && (
          <PaginatedList
            id={`educator_leaderboard_${subject?.uid ?? goalId}`}
            seperator
            keyProperty="user.uid"
            paginate={educators}
            renderItem={this.#renderRow}
            loadMore={() => this.#loadPage(false)}
            renderEmpty={educators.loaded}
            emptyMsg="Nobody is ranked yet"
          />
        )}
        {!node && (this.status === 'loading' ? <ScreenLoader /> : <FailureView onRetry={this.#loadGoal} />)}
        {this.state.isChoosingSubject && subjects && (
          <ChoiceSheet
            title="Subject"
            choices={subjects.map(({ uid, name }) => ({
              id: uid,
              title: name,
              isChosen: uid === subject?.uid,
            }))}
            onClose={closeSheet}
            onChoose={({ id }) => {
              // Choosing the current subject again would leave the subject unchanged and
              // componentDidUpdate would do nothing, so the list is reloaded directly. For another
              // subject the new param is enough: loading here too would request the old subject,
              // since the props haven't changed yet.
              if (id === subject?.uid) this.#loadPage(true);
              else navigation.setParams({ topicId: id });
            }}
          />
        )}
      </ScreenWrapper>
    );
  }
}

/**
 * `alignSelf: 'stretch'` makes the chip as tall as its row, which gives a larger area to press.
 */
const STYLES = {
  titles: { flex: 1, paddingRight: T.SPACING_TINY },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'stretch',
    paddingHorizontal: T.SPACING_TINY,
  },
} as const;

export default connectScreen('EducatorLeaderboard', mapState, actions, EducatorLeaderboardScreen);
