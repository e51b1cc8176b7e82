import { updateReadPath, updatesPath } from '@kovani/app/services/endpoints/notifications';
import {
  readOptionalText,
  readRecord,
  readText,
  requireRecords,
  type UnknownRecord,
} from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';
import { joinFirstPage } from '../lists/firstPage';
import { isBeingRead } from '../lists/listReaders';
import { showNewerRows } from '../lists/pagedList';
import { reducerOf } from '../sliceTools';
import { quietly } from '../storeHelpers';

export interface NotificationRecord extends UnknownRecord {
  readonly nid: string;
  readonly type: string;
  /** Empty while unread; afterwards mostly the time when it was read. */
  readonly rat?: unknown;
  /** "new" for notifications listed under that heading. */
  readonly section: string;
  /** The age, formatted for display. */
  readonly created_at: string;
  /** Both strings are HTML. */
  readonly body: { readonly nc: { readonly title: string; readonly body: string } };
  readonly det: NotificationDetails;
}

interface NotificationDetails extends UnknownRecord {
  /** Opened on tap. */
  readonly url: string;
  readonly state: string;
  readonly educator_avatar: string;
  readonly user_avatar: string;
  readonly image: string;
  readonly badge: string;
  readonly primary_button: { readonly text: string };
}

export function readNotification(notification: UnknownRecord): NotificationRecord {
  const texts = readRecord(readRecord(notification.body).nc);
  const det = readRecord(notification.det);
  return {
    ...notification,
    nid: readText(notification.nid),
    type: readText(notification.type),
    section: readText(notification.section),
    created_at: readText(notification.created_at),
    body: { nc: { title: readText(texts.title), body: readText(texts.body) } },
    det: {
      ...det,
      url: readText(det.url),
      state: readText(det.state),
      educator_avatar: readText(det.educator_avatar),
      user_avatar: readText(det.user_avatar),
      image: readText(det.image),
      badge: readText(det.badge),
      primary_button: { text: readText(readRecord(det.primary_button).text) },
    },
  };
}

/** A referral row has no text of its own. */
const hasContent = ({ section, body: { nc } }: NotificationRecord) =>
  nc.title !== '' || nc.body !== '' || section === 'referral';

interface PageParams {
  /** Null for the first page. */
  readonly pageToken: string | null;
  readonly free: boolean;
  /** The stored rows stay meanwhile, and after a failure. */
  readonly isUpdate?: boolean;
}

interface NotificationPage {
  readonly notifications: readonly NotificationRecord[];
  readonly next_page_token: string | null;
  /** Somebody was reading the list when the page arrived, and wasn't waiting for it. */
  readonly keepsPlace?: boolean;
}

/** Identifies the list for `showNewerRows`. */
export const updatesListId = (free: boolean) => (free ? 'updates free' : 'updates zelra');

const loadPage = defineRequest('updates/FETCH_UPDATES', {
  url: ({ pageToken, free }: PageParams) => updatesPath(pageToken, free),
  latest: ({ free }) => String(free),
  read(response, { free, isUpdate = false }, _servedAt, isRepeat): NotificationPage {
    const { notifications, next_page_token } = readRecord(response);
    return {
      notifications: requireRecords(notifications).map(readNotification).filter(hasContent),
      next_page_token: readOptionalText(next_page_token) ?? null,
      keepsPlace: (isUpdate || isRepeat) && isBeingRead(updatesListId(free)),
    };
  },
});

/**
 * Loads a page of notifications; omit the token for the first. "Free" means general notifications, as opposed
 * to those of the learner's plan.
 */
export const fetchUpdates = (pageToken: string | null = null, free = false) => loadPage({ pageToken, free });

/** Quietly asks for what is new. */
export const updateFirstPage = (free = false) => quietly(loadPage({ pageToken: null, free, isUpdate: true }));

const markRead = defineRequest('updates/MARK_NOTIFICATION_READ', {
  url: ({ nid, free }: { readonly nid: string; readonly free: boolean }) => updateReadPath(nid, free),
  method: 'post',
  confirm: 'unnecessary',
  /** The response is empty; the notification was read at this time. */
  read: () => Date.now(),
  quiet: true,
});

export const markNotificationRead = (nid: string, free = false) => markRead({ nid, free });

export interface UpdatesBucket {
  readonly notifications: readonly NotificationRecord[];
  readonly isFetching: boolean;
  /** The page whose request failed last, until it is requested again. */
  readonly failed?: 'first' | 'next';
  /** Why it failed. */
  readonly reason?: string;
  readonly next_page_token: string | null;
  readonly isEndReached: boolean;
  /** What the list held when its first page was last requested. */
  readonly atRequest?: readonly NotificationRecord[];
  /** A newer first page that would move the rows under the reader. */
  readonly newer?: NotificationPage & { readonly heldWith: readonly NotificationRecord[] };
}

interface UpdatesState {
  readonly zelra: UpdatesBucket;
  readonly free: UpdatesBucket;
}

const emptyBucket: UpdatesBucket = {
  notifications: [],
  isFetching: false,
  next_page_token: null,
  isEndReached: false,
};

function changeBucket(
  state: UpdatesState,
  free: boolean,
  change: (bucket: UpdatesBucket) => Partial<UpdatesBucket>,
): UpdatesState {
  const name = free ? 'free' : 'zelra';
  return { ...state, [name]: { ...state[name], ...change(state[name]) } };
}

function withFirstPage(bucket: UpdatesBucket, page: NotificationPage) {
  const { rows, newer, isReplaced } = joinFirstPage(bucket.notifications, page.notifications, {
    before: bucket.atRequest,
    keepsPlace: page.keepsPlace,
    isWhole: page.next_page_token === null,
  });
  return {
    notifications: rows,
    newer: newer && { ...page, notifications: newer, keepsPlace: false, heldWith: rows },
    atRequest: undefined,
    ...(isReplaced && endOf(page)),
  };
}

const endOf = ({ next_page_token }: NotificationPage) => ({
  next_page_token,
  isEndReached: next_page_token === null,
});

export const updatesReducer = reducerOf<UpdatesState>(
  { zelra: emptyBucket, free: emptyBucket },
  {
    ...loadPage.on({
      request: (state, { pageToken, free, isUpdate }) =>
        changeBucket(state, free, ({ notifications }) => ({
          ...(!pageToken && { atRequest: notifications }),
          ...(!isUpdate && { isFetching: true, failed: undefined }),
        })),
      success: (state, { pageToken, free }, page) =>
        changeBucket(state, free, (bucket) => ({
          isFetching: false,
          ...(pageToken
            ? { notifications: [...bucket.notifications, ...page.notifications], ...endOf(page) }
            : withFirstPage(bucket, page)),
        })),
      failure: (state, { pageToken, free, isUpdate }, { message: reason }) =>
        changeBucket(state, free, () => ({
          isFetching: false,
          ...(!isUpdate && { failed: pageToken ? 'next' : 'first', reason }),
        })),
    }),
    ...showNewerRows.on((state, id) => {
      const free = id === updatesListId(true);
      const { newer } = free ? state.free : state.zelra;
      if (!newer || id !== updatesListId(free)) return state;
      return changeBucket(state, free, (bucket) =>
        withFirstPage({ ...bucket, atRequest: newer.heldWith }, newer),
      );
    }),
    ...markRead.on({
      success: (state, { nid, free }, rat) =>
        changeBucket(state, free, ({ notifications }) => ({
          notifications: notifications.map((each) => (each.nid === nid ? { ...each, rat } : each)),
        })),
    }),
  },
);

/** The notifications of the learner's plan, or the general ones. */
export const selectUpdates = ({ updates }: { readonly updates: UpdatesState }, free: boolean) =>
  free ? updates.free : updates.zelra;
