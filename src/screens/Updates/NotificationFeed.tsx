import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import {
  fetchUpdates,
  markNotificationRead,
  type NotificationRecord,
  selectUpdates,
  type UpdatesBucket,
  updateFirstPage,
  updatesListId,
} from '@kovani/app/store/slices/updates';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import type { BoundActionCreators } from '@kovani/app/store/storeHelpers';
import { PaginatedList, type PaginatedListProps } from '@kovani/app/ui-components/lists/PaginatedList';
import { RecyclingList } from '@kovani/app/ui-components/lists/RecyclingList';
import type { ReactNode } from 'react';
import { NotificationItem } from './NotificationItem';
import { groupTitle } from './notificationLook';
import { openNotification } from './openNotification';

const actions = { fetchUpdates, updateFirstPage, markNotificationRead };
export const feedActions = { ...actions, ...streakActions };

/** Free notifications are the general ones; the others belong to the learner's plan. */
export const selectFeed = (state: RootState, isFree: boolean) => ({
  user: selectUser(state),
  currentGoal: selectCurrentGoal(state),
  updates: selectUpdates(state, isFree),
});

interface FeedProps extends BaseScreenProps, BoundActionCreators<typeof actions> {
  readonly updates: UpdatesBucket;
  readonly currentGoal: CurrentGoal | null;
}

interface FeedState extends BaseScreenState {
  /** The host app has an update ready. */
  readonly showSnackBar: boolean;
}

/**
 * The base class of notification lists: keeps them current, marks opened items as read and opens their URLs.
 */
export abstract class NotificationFeed<Props extends FeedProps = FeedProps> extends BaseScreen<
  Props,
  FeedState
> {
  override state: FeedState = { showSnackBar: false };

  protected abstract readonly isFree: boolean;

  /** Shows the stored rows while the first page is requested again, now and whenever the learner returns. */
  protected loadLatest() {
    const update = () => this.props.updateFirstPage(this.isFree);
    const { notifications, isFetching } = this.props.updates;
    if (notifications.length > 0) update();
    else if (!isFetching) this.props.fetchUpdates(null, this.isFree);
    this.keepCurrent(update);
  }

  protected readonly loadMore = () => {
    const { updates } = this.props;
    if (updates.isFetching || updates.isEndReached) return;
    this.props.fetchUpdates(updates.next_page_token, this.isFree);
  };

  protected readonly onRefresh = () => {
    this.refresh(() => this.props.fetchUpdates(null, this.isFree));
  };

  /** Notifications with a mark-as-read request in flight. */
  readonly #pendingReadUids = new Set<string>();

  async #markRead(nid: string) {
    if (this.#pendingReadUids.has(nid)) return;
    this.#pendingReadUids.add(nid);
    await this.props.markNotificationRead(nid, this.isFree);
    this.#pendingReadUids.delete(nid);
  }

  readonly #handlePress = (notification: NotificationRecord) => {
    if (!notification.rat) this.#markRead(notification.nid);
    const { navigation, currentGoal } = this.props;
    if (notification.det.url) openNotification(navigation, notification, currentGoal);
  };

  protected renderNotification(notification: NotificationRecord, index: number): ReactNode {
    return (
      <NotificationItem
        item={notification}
        index={index}
        groupTitle={groupTitle(this.props.updates.notifications, index)}
        handleNotificationOnPress={this.#handlePress}
      />
    );
  }

  readonly #renderRow = (notification: NotificationRecord, index: number) =>
    this.renderNotification(notification, index);

  protected renderList(props?: PaginatedListProps<NotificationRecord>) {
    const { notifications, isEndReached, next_page_token: next, ...updates } = this.props.updates;
    const pageCount = Number(next !== null || isEndReached);
    const pages = { ...updates, id: updatesListId(this.isFree), results: notifications, next, pageCount };
    return (
      <PaginatedList
        paginate={pages}
        keyProperty="nid"
        loadMore={this.loadMore}
        listView={RecyclingList}
        renderItem={this.#renderRow}
        refreshing={this.status === 'refreshing'}
        onRefresh={this.onRefresh}
        {...props}
      />
    );
  }
}
