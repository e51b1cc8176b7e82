/*
 * Shows a learner's credit balance in a list whose rows switch between a redeem offer and the
 * transaction log. Mounting starts requests for the logs, the profile and the flag that says
 * whether credits are enabled, and the loader stays until the flag is answered. The chosen tab
 * lives in component state, while request progress is read from the base class's status. Both feed
 * the row builder, which mixes placeholder rows with real logs so that tabs, offer, spinner and
 * failure share one list.
 */
import { profileTabAnalytics } from '@kovani/app/analytics/catalogues/profileTabAnalytics';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import CreditLog from '@kovani/app/models/rewards/CreditLog';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchIsCreditsEnabled, selectIsCreditsEnabled } from '@kovani/app/store/slices/creditStreak';
import { creditLogs, me, selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { InfoCard } from '@kovani/app/ui-components/composite/cards/InfoCard';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { CreditHeader, CreditLogCard } from './creditCards';

const TABS = ['REDEEM', 'HISTORY'];
const HISTORY = 1;
/** The tab bar is the first row, after the list's header. */
const STICKY_TABS = [1];

const DEFAULT_OFFER = {
  title: 'Get up to 10% extra discount on Zelra & Sorvex Subscriptions',
  description: 'Redeem credits to avail up to 10% extra discount on any Kovani Zelra & Sorvex Subscriptions',
  imageIcon: 'zelra-discount.png',
};

/**
 * Placeholder rows carry an id because the list keys its rows by that field; they are plain
 * objects, which lets instanceof tell them from real logs.
 */
type Row = CreditLog | { readonly id: 'tabs' | 'redeem' | 'status' };
const TABS_ROW: Row = { id: 'tabs' };

const actions = {
  loadLogs: creditLogs.load,
  loadMoreLogs: creditLogs.loadMore,
  refreshLogs: creditLogs.refresh,
  updateLogs: creditLogs.update,
  /** A held answer will do, so its repetition fails quietly. */
  fetchIsCreditsEnabled: (isHeld: boolean) =>
    isHeld ? quietly(fetchIsCreditsEnabled()) : fetchIsCreditsEnabled(),
  me,
  updateProfile: () => quietly(me(true)),
};
function mapState(state: RootState, { navigation }: ScreenProps) {
  const user = selectUser(state);
  return {
    user,
    list: creditLogs.select(state, user?.username ?? ''),
    goal: selectPageGoal(state, navigation),
    isEnabled: selectIsCreditsEnabled(state),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly activeTab: number;
  readonly showLoader: boolean;
}

/** The learner's credits, how to redeem them, and the transactions. */
class CreditsHistory extends BaseScreen<Props, State> {
  override state: State = { activeTab: 0, showLoader: true };

  protected override onScreenMount() {
    const { navigation } = this.props;
    navigation.setParams({ gotoInfoScreen: () => navigationHelper.gotoInfoScreen(navigation) });
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.CREDIT_HISTORY_SCREEN_LOAD);
    this.#loadAll();
    // The profile holds the balance.
    this.props.updateProfile();
    this.keepCurrent(() => {
      this.#requestLogs(this.props.loadLogs);
      return this.props.updateProfile();
    });
  }

  /**
   * Asks for the logs and the flag side by side, and also serves as the retry of a failed list.
   * The answer may be missing, in which case the flag already held in the store decides. Dropping
   * the loader only now keeps the tabs from appearing before it is known whether they belong
   * there.
   */
  readonly #loadAll = () => {
    this.#load();
    const fetchIsEnabled = () => this.props.fetchIsCreditsEnabled(this.props.isEnabled);
    this.whenAnswered(fetchIsEnabled, (response) => {
      this.props.navigation.setParams({ isCreditsDisabled: !(response?.data ?? this.props.isEnabled) });
      this.setState({ showLoader: false });
    });
  };

  override componentDidUpdate(previous: Props) {
    const { user } = this.props;
    // A new username needs a full load, which also covers a user who arrives after mounting, when
    // the first request was skipped. The else keeps a switch of accounts from sending a second
    // request. For the same user, a balance going from 340 to 360 asks for an update.
    if (previous.user?.username !== user?.username) this.#load();
    // A changed balance means a new transaction.
    else if (user?.username && previous.user?.credits !== user.credits) this.props.updateLogs(user.username);
  }

  protected override onScreenUnmount() {
    profileTabAnalytics.sendEvent('CREDIT_SECTION_CLOSED', this.props.goal);
  }

  /**
   * Returns null without calling the store when there is no username, so it can run before the
   * user is known.
   */
  #requestLogs(request: Props['loadLogs']) {
    const username = this.props.user?.username;
    return username ? request(username) : null;
  }

  readonly #load = () => this.load(() => this.#requestLogs(this.props.loadLogs));
  readonly #loadMore = () => this.#requestLogs(this.props.loadMoreLogs);

  /**
   * Fetches the profile beside the logs, since the balance in the header comes from the user. If
   * that balance has changed, componentDidUpdate asks for the logs as well.
   */
  readonly #refresh = () => {
    const { user, me, refreshLogs } = this.props;
    me(true);
    this.refresh(() => (user?.username ? refreshLogs(user.username) : null));
  };

  readonly #selectTab = (activeTab: number) => {
    if (activeTab === HISTORY) profileTabAnalytics.sendEvent('CREDIT_HISTORY_VIEWED', this.props.goal);
    this.setState({ activeTab });
  };

  readonly #renderHeader = () => {
    const { user, navigation } = this.props;
    const invite = () => navigationHelper.gotoInvite(navigation, 'Get_Credits');
    return user && <CreditHeader credits={user.credits} onBuyPress={invite} />;
  };

  readonly #renderRow = (row: Row) => {
    const { list, theme } = this.props;
    if (row instanceof CreditLog) {
      return (
        <>
          <CreditLogCard creditLog={row} />
          <Divider />
        </>
      );
    }
    if (row.id === 'tabs') {
      return (
        <Tabs
          tabs={TABS}
          active={this.state.activeTab}
          showTabsContent={false}
          backgroundColor={theme.colors.bgV1}
          onPress={this.#selectTab}
        />
      );
    }
    if (row.id === 'redeem') {
      const { extra: offer } = list;
      // An offer counts only with both a title and a description; otherwise the default is used
      // whole. An accepted offer is spread over the default, so one without an imageIcon key keeps
      // 'zelra-discount.png'.
      const info = offer?.title && offer.description ? { ...DEFAULT_OFFER, ...offer } : DEFAULT_OFFER;
      return <InfoCard image="large" info={info} />;
    }
    if (this.status === 'failed') return <FailureView onRetry={this.#loadAll} />;
    // An empty list still being fetched gets the spinner, so the learner is not told there are 0
    // transactions before the answer is in.
    const isLoading = this.status === 'loading' || list.isFetching;
    return (
      <KvView style={STATUS}>{isLoading ? <Spinner /> : <P text="You have 0 credit transactions" />}</KvView>
    );
  };

  /**
   * Held logs win over the request status: with 3 logs and a failed reload, the history still
   * lists the 3. Without logs the history shows the status row, and so does the redeem tab until
   * loading has succeeded; after that it has no content row.
   */
  #contentRows(showsHistory: boolean): readonly Row[] {
    const { results: logs } = this.props.list;
    if (logs.length > 0) return showsHistory ? logs : [{ id: 'redeem' }];
    return showsHistory || this.status !== 'loaded' ? [{ id: 'status' }] : [];
  }

  protected override renderScreen() {
    if (this.state.showLoader) return this.getLoader();
    const { isEnabled, list } = this.props;
    const showsHistory = !isEnabled || this.state.activeTab === HISTORY;
    const rows = [...(isEnabled ? [TABS_ROW] : []), ...this.#contentRows(showsHistory)];
    // The paging fields in the store describe the logs. For placeholder rows they are replaced by
    // those of a finished single page, so the end of the offer is not taken for the end of the
    // history.
    const isPaging = showsHistory && list.results.length > 0;
    return (
      <ScreenWrapper>
        <PaginatedList<Row>
          id="credit_logs_list"
          keyProperty="id"
          paginate={{
            ...list,
            results: rows,
            ...(!isPaging && { next: null, isFetching: false, pageCount: 1 }),
          }}
          header={isEnabled}
          renderHeader={isEnabled ? this.#renderHeader : undefined}
          stickyHeaderIndices={isEnabled ? STICKY_TABS : undefined}
          extraData={this.state}
          renderItem={this.#renderRow}
          loadMore={this.#loadMore}
          refreshing={this.status === 'refreshing'}
          onRefresh={this.#refresh}
          windowSize={3}
        />
      </ScreenWrapper>
    );
  }
}

const STATUS = { alignItems: 'center', padding: T.SPACING_XLARGE } as const;

export default connectScreen('CreditsHistory', mapState, actions, CreditsHistory);
