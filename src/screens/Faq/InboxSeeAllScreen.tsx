import type { SupportTicket } from '@kovani/app/models/support';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchTickets, ticketList } from '@kovani/app/store/slices/freshdesk';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { EmptyHelpList, SEPARATOR, SupportTicketRow } from './helpRows';
import { inLightTheme } from './inLightTheme';

const actions = { fetchTickets, loadMore: ticketList.loadMore };
const mapState = (state: RootState) => ({ tickets: ticketList.select(state) });

const renderTicket = (ticket: SupportTicket) => <SupportTicketRow ticket={ticket} />;
const renderEmpty = () => (
  <EmptyHelpList image="empty_tickets_light" text="There aren’t any issues raised yet" />
);

/** All of the learner's support tickets. */
class InboxSeeAllScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  protected override onScreenMount() {
    this.load(() => this.props.fetchTickets());
  }

  protected override renderScreen() {
    if (this.status === 'loading') return this.getLoader();
    const { theme, tickets } = this.props;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <PaginatedList
          id="chat_inbox"
          paginate={tickets}
          keyProperty="id"
          renderItem={renderTicket}
          loadMore={() => this.props.loadMore()}
          seperator
          seperatorStyle={SEPARATOR}
          refreshing={this.status === 'refreshing'}
          onRefresh={() => this.refresh(() => this.props.fetchTickets())}
          renderEmpty
          renderCustomEmptyView={renderEmpty}
        />
      </ScreenWrapper>
    );
  }
}

export default inLightTheme(connectScreen('InboxSeeAllScreen', mapState, actions, InboxSeeAllScreen));
