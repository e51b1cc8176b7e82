import { updateReadPath, updatesPath } from '@kovani/app/services/endpoints/notifications';
import {
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import type { PlainAction } from '../requestAction';
import {
  failureOf,
  getRequest,
  type Handler,
  postRequest,
  reducerOf,
  requestFamilies,
  requestOf,
  successOf,
} from '../sliceTools';

const requests = requestFamilies('updates', ['FETCH_UPDATES', 'MARK_NOTIFICATION_READ']);

/**
 * Loads a page of notifications; omit the token for the first. "Free" means general notifications, as opposed
 * to those of the learner's plan.
 */
export const fetchUpdates = (pageToken: string | null = null, free = false) =>
  getRequest(requests.FETCH_UPDATES, updatesPath(pageToken, free), { isFirstPage: !pageToken, free });

export const markNotificationRead = (nid: string, free = false) =>
  postRequest(requests.MARK_NOTIFICATION_READ, updateReadPath(nid, free), undefined, { nid, free });

export interface NotificationRecord extends UnknownRecord {
  readonly nid: string;
  readonly type: string;
  /** Read time in milliseconds; undefined while unread. */
  readonly rat?: number;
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
    rat: readOptionalNumber(notification.rat) || undefined,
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

export interface UpdatesBucket {
  readonly notifications: readonly NotificationRecord[];
  readonly isFetching: boolean;
  readonly next_page_token: string | null;
  readonly isEndReached: boolean;
  /** The latest page request; responses to earlier ones are ignored. */
  readonly requestId?: unknown;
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

const inBucket =
  (change: (bucket: UpdatesBucket, action: PlainAction) => UpdatesBucket): Handler<UpdatesState> =>
  (state, action) => {
    const name = action.free ? 'free' : 'zelra';
    const bucket = change(state[name], action);
    return bucket === state[name] ? state : { ...state, [name]: bucket };
  };

/** A referral row has no text of its own. */
const hasContent = ({ section, body: { nc } }: NotificationRecord) =>
  nc.title !== '' || nc.body !== '' || section === 'referral';

function withPage(bucket: UpdatesBucket, { result, isFirstPage }: PlainAction): UpdatesBucket {
  const page = readRecord(result);
  const held = isFirstPage ? [] : bucket.notifications;
  const token = readOptionalText(page.next_page_token) ?? null;
  return {
    notifications: [...held, ...readRecords(page.notifications).map(readNotification).filter(hasContent)],
    isFetching: false,
    next_page_token: token,
    isEndReached: token === null,
  };
}

export const updatesReducer = reducerOf<UpdatesState>(
  { zelra: emptyBucket, free: emptyBucket },
  {
    [requestOf(requests.FETCH_UPDATES)]: inBucket((bucket, { requestId }) => ({
      ...bucket,
      isFetching: true,
      requestId,
    })),
    [successOf(requests.FETCH_UPDATES)]: inBucket((bucket, action) =>
      action.requestId === bucket.requestId ? withPage(bucket, action) : bucket,
    ),
    [failureOf(requests.FETCH_UPDATES)]: inBucket((bucket, { requestId }) =>
      requestId === bucket.requestId ? { ...bucket, isFetching: false } : bucket,
    ),
    [successOf(requests.MARK_NOTIFICATION_READ)]: inBucket((bucket, { nid, arrivedAt }) => ({
      ...bucket,
      notifications: bucket.notifications.map((notification) =>
        notification.nid === nid ? { ...notification, rat: readOptionalNumber(arrivedAt) } : notification,
      ),
    })),
  },
);

/** The notifications of the learner's plan, or the general ones. */
export const selectUpdates = ({ updates }: { readonly updates: UpdatesState }, free: boolean) =>
  free ? updates.free : updates.zelra;
