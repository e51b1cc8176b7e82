import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { SEGMENT_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import { sendSegmentEvent } from '@kovani/app/analytics/transports';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_BOT_SCREEN_OPEN, eventBus } from '@kovani/app/services/eventBus';
import * as desk from '@kovani/app/store/slices/freshdesk';
import { selectUser } from '@kovani/app/store/slices/user';
import { getUserPurchasedItems } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { RefreshControl } from '@kovani/platform/ui/refreshControl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Fragment } from 'react';
import { AssistanceCard, FaqCategoryCard, ReportIssueCard } from './helpCards';
import { selectHelpGoalUid } from './helpGoal';
import { ArticleRow, SEPARATOR, SupportTicketRow } from './helpRows';
import { inLightTheme } from './inLightTheme';

const SCREEN = 'FaqScreen';
const TICKETS_SHOWN = 3;

const actions = {
  handleEvent,
  getUserPurchasedItems,
  fetchAllSolutionCategories: desk.fetchAllSolutionCategories,
  fetchCenterLocation: desk.fetchCenterLocation,
  fetchTickets: desk.fetchTickets,
  updateTickets: desk.ticketList.update,
  getFeaturedQuestions: desk.getFeaturedQuestions,
  supportChatInfo: desk.supportChatInfo,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const goalUid = selectHelpGoalUid(state, navigation);
  return {
    goalUid,
    user: selectUser(state),
    currentGoal: selectPageGoal(state, navigation),
    tickets: desk.ticketList.select(state).results,
    ...desk.selectHelpHome(state, goalUid),
  };
}

/** The help home: article categories, the way to the support team, recent tickets and featured questions. */
class FaqScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly #reportEvent = eventReporter(this, SCREEN);
  readonly #isFreeTrial = goalAccess(this.props.user, this.props.currentGoal?.uid ?? '').isTrial;

  get #isCentreLearner() {
    const { user, currentGoal } = this.props;
    return user?.isOfflineCentreLearner(currentGoal?.uid ?? '') === true;
  }

  protected override onScreenMount() {
    this.addSubscriptions(
      // The learner reads the messages there.
      eventBus.subscribe(EVENT_BUS_BOT_SCREEN_OPEN, () => this.updateOnReturn()),
    );
    // The support team may have answered.
    this.keepCurrent(() => {
      this.props.updateTickets();
      return this.props.supportChatInfo();
    });
    const purchases = this.props.getUserPurchasedItems();
    if (this.#isSubscriber) this.#open();
    else
      this.whenResolved(purchases, (response) => {
        // A failed check must not send a buyer in trouble to the sales page.
        const hasBoughtNothing = response?.data.length === 0;
        if (!hasBoughtNothing || this.#isSubscriber) this.#open();
        else
          navigationHelper.gotoZelraSubscriptionLearnMore(
            this.props.navigation,
            'Frequently asked questions',
            { isFaq: true, replace: true },
          );
      });
  }

  get #isSubscriber() {
    return Boolean(this.props.user?.zelraSubscriptionUids.length);
  }

  #open() {
    if (this.#isCentreLearner) this.props.fetchCenterLocation(this.props.goalUid);
    this.#load();
  }

  /** In the order of the page, so that late tickets don't push the questions down. */
  #fetch() {
    const { goalUid } = this.props;
    return [
      this.props.fetchAllSolutionCategories({ goalUid }),
      this.props.supportChatInfo(),
      this.props.fetchTickets(),
      this.props.getFeaturedQuestions({ goalUid }),
    ] as const;
  }

  readonly #load = () => this.load(() => this.#fetch()[0]);
  readonly #refresh = () => this.refresh(() => Promise.all(this.#fetch()).then(([categories]) => categories));

  readonly #chat = () => {
    const { navigation, currentGoal } = this.props;
    if (this.#isCentreLearner) {
      sendSegmentEvent('Help and Support - Report issue', {
        [SEGMENT_PROPERTY_KEYS.GOAL_ID_SEG]: currentGoal?.uid ?? '',
        [SEGMENT_PROPERTY_KEYS.GOAL_NAME_SEG]: currentGoal?.name ?? '',
        [SEGMENT_PROPERTY_KEYS.BLOCK_NAME]: 'Centres',
      });
    }
    navigationHelper.gotoFreshDeskAIChatbot(navigation);
  };

  readonly #write = () => navigationHelper.gotoWriteToUsScreen(this.props.navigation);
  readonly #seeAllTickets = () => navigationHelper.gotoInboxSeeAllScreen(this.props.navigation);
  readonly #openCategory = (id: string) =>
    navigationHelper.gotoFaqArticleListScreen(this.props.navigation, id);

  #renderGreeting() {
    return (
      <KvView style={STYLES.greeting}>
        {this.#isCentreLearner ? (
          <>
            <H1 isPageTitle text="Kovani Help" style={STYLES.white} />
            <P color="white_pure" text={this.props.centreLocation} />
          </>
        ) : (
          <>
            <P color="white_pure" text="Welcome to Kovani Help" />
            <H1 isPageTitle text="How can we help you?" style={STYLES.white} />
          </>
        )}
      </KvView>
    );
  }

  #renderCategories() {
    const { categories } = this.props;
    if (!categories) return this.status === 'failed' && <FailureView onRetry={this.#load} />;
    return (
      <KvView style={STYLES.grid}>
        {categories.map((category) => (
          <FaqCategoryCard
            key={category.id}
            category={category}
            onPress={this.#openCategory}
            uiKey="faq_category"
            eventRedirection={this.#reportEvent}
          />
        ))}
      </KvView>
    );
  }

  protected override renderScreen() {
    if (this.status === 'loading') return this.getLoader();
    const { theme, navigation, tickets, featuredQuestions = [], unreadCount } = this.props;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        {this.#renderGreeting()}
        <KvScrollView
          contentContainerStyle={STYLES.body}
          refreshControl={
            <RefreshControl refreshing={this.status === 'refreshing'} onRefresh={this.#refresh} />
          }
        >
          {this.#isCentreLearner && <ReportIssueCard onPress={this.#chat} />}
          {this.#renderCategories()}
          {!this.#isCentreLearner && (
            <AssistanceCard
              label={this.#isFreeTrial ? 'Write to us' : 'Chat with us'}
              unreadCount={unreadCount}
              onPress={this.#isFreeTrial ? this.#write : this.#chat}
            />
          )}
          {tickets.length > 0 && (
            <SectionHeading
              text="Previous issues"
              onSeeAll={tickets.length > TICKETS_SHOWN ? this.#seeAllTickets : undefined}
            />
          )}
          {tickets.slice(0, TICKETS_SHOWN).map((ticket, index) => (
            <Fragment key={ticket.id || index}>
              {index > 0 && <Divider style={SEPARATOR} />}
              <SupportTicketRow ticket={ticket} />
            </Fragment>
          ))}
          {featuredQuestions.length > 0 && <SectionHeading text="Featured questions" />}
          {featuredQuestions.map((article, index) => (
            <Fragment key={article.id}>
              {index > 0 && <Divider style={SEPARATOR} />}
              <ArticleRow
                article={article}
                navigation={navigation}
                uiKey="featured_question"
                eventRedirection={this.#reportEvent}
              />
            </Fragment>
          ))}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

const STYLES = {
  greeting: {
    gap: T.SPACING_MINIMUM,
    padding: T.SPACING_SMALL,
    paddingTop: 0,
    backgroundColor: T.COLOR_VERIFIED,
  },
  white: { color: T.COLOR_WHITE },
  body: { paddingTop: T.SPACING_TINY, paddingBottom: T.SPACING_LARGE },
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    paddingHorizontal: scaledSize(10),
    paddingVertical: T.SPACING_MINIMUM,
  },
} as const;

export default inLightTheme(connectScreen(SCREEN, mapState, actions, FaqScreen));
