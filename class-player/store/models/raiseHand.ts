import { byName } from '@kovani/class-player/utils/byName';
import { readName } from '@kovani/class-player/utils/people';
import {
  parseJson,
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { checkFields, optional } from '@kovani/platform/requiredFields';

export const RaiseHandStates = byName('PENDING', 'APPROVED', 'ACCEPTED_CALL', 'IN_CALL', 'MUTED');

export type RaiseHandState = keyof typeof RaiseHandStates;

/** A request's state on the socket. */
export enum RaiseHandSocketStates {
  PENDING = 1,
  APPROVED = 2,
  REJECTED = 3,
  COMPLETED = 4,
  DECLINED = 5,
  MISSED = 6,
}

/** The learner's subscription. */
export enum UserType {
  FREE = 1,
  ZELRA = 2,
  SORVEX = 3,
}

type FeedId = string | number;

export interface RaiseHandReason {
  readonly type: string | number;
  readonly description: string;
  readonly isSelectable: boolean;
}

/** How long a request or an invitation is valid, in milliseconds. */
export const REQUEST_EXPIRY_TIME = 30_000;

export interface SenderModel {
  readonly uid: string;
  readonly name: string;
  readonly image: string;
  readonly isSubscribed: boolean;
  readonly isEducator: boolean;
}

function readSender(value: unknown, educatorId?: string): SenderModel {
  const sender = readRecord(value);
  const uid = readText(sender.uid);
  return {
    uid,
    name: readName(sender.name),
    image: readText(sender.image),
    isSubscribed: readFlag(sender.is_subscribed),
    isEducator: uid === educatorId,
  };
}

export interface RaiseHandModel {
  /** The action of the message that the hand was read from. */
  readonly action: string;
  readonly createdAt: Date;
  readonly expiry: Date;
  readonly sender: SenderModel;
  /** 0 when the payload names no request. */
  readonly requestId: string | number;
  readonly uid: string;
  readonly name: string;
  readonly firstName: string;
  readonly image: string;
  readonly state: RaiseHandState;
  readonly isSelf: boolean;
  readonly feedId: FeedId | null;
  readonly userType: number;
  readonly reasonType: string | number | null;
  /** The `intId` of the doubt that the request is about, or 0. */
  readonly contextId: number;
}

/** By uid, in display order. */
export type RaisedHands = ReadonlyMap<string, RaiseHandModel>;

/** Ids go back to the server in the type that it sent. */
const readId = (value: unknown) => (typeof value === 'number' || typeof value === 'string' ? value : null);

/** Adds the keys of a JSON text to a record; undefined if the text is there but isn't JSON. */
function withJson(record: UnknownRecord, text: unknown): UnknownRecord | undefined {
  if (!text) return record;
  const parsed = typeof text === 'string' ? parseJson(text) : text;
  return parsed === undefined ? undefined : { ...record, ...readRecord(parsed) };
}

/** Undefined if the payload's `config` isn't JSON. */
function readRaisedHand(payload: UnknownRecord, ownUserId = ''): RaiseHandModel | undefined {
  const extras = optional(payload);
  checkFields('raised hand', payload, (hand) => readRaisedHand(hand, ownUserId));
  const config = withJson({}, extras.config);
  if (!config) return undefined;
  const sender = readSender(extras.sender);
  const uid = readText(payload.uid) || sender.uid;
  const name = readName(extras.name) || sender.name;
  const createdAt = new Date(readId(extras.created_at) || Date.now());
  return {
    action: readText(extras.action),
    createdAt,
    expiry: new Date(createdAt.getTime() + REQUEST_EXPIRY_TIME),
    sender,
    requestId: readId(extras.request_id) || readId(payload.id) || 0,
    uid,
    name,
    firstName: name.split(' ', 1)[0] || 'Guest',
    image: readText(extras.image) || sender.image,
    state: extras.state === RaiseHandSocketStates.APPROVED ? 'APPROVED' : 'PENDING',
    isSelf: uid !== '' && uid === ownUserId,
    feedId: readId(config.feedId),
    userType: readOptionalNumber(extras.user_type) ?? UserType.ZELRA,
    reasonType: readId(extras.reason_type),
    contextId: readNumber(extras.context_id),
  };
}

export const readRaiseHandReasons = (list: unknown): readonly RaiseHandReason[] =>
  readRecords(list).map((reason) => ({
    type: readId(reason.reason_type) ?? '',
    description: readText(reason.description),
    isSelectable: readFlag(reason.is_selectable),
  }));

/** The reason that can't be picked from the list is the one for a raise about a doubt. */
export const getRAHReasonForDoubt = (reasons: readonly RaiseHandReason[] | null) =>
  reasons?.find((reason) => !reason.isSelectable);

export const isCallActive = (state?: RaiseHandState | null): boolean =>
  state === 'ACCEPTED_CALL' || state === 'IN_CALL' || state === 'MUTED';

const byUid = (hands: Iterable<RaiseHandModel>): RaisedHands =>
  new Map(Array.from(hands, (hand) => [hand.uid, hand]));

const withState =
  (state: RaiseHandState) =>
  (map: RaisedHands, uid: string | undefined): RaisedHands => {
    const hand = uid === undefined ? undefined : map.get(uid);
    return hand && hand.state !== state ? new Map(map).set(hand.uid, { ...hand, state }) : map;
  };

const isSorvexUser = (hand: RaiseHandModel) => hand.userType === UserType.SORVEX;

/** Operations that change nothing return the map that they were given. */
export const RaiseHandMapUtil = {
  /** The keys of the message's `text` win over its own. Undefined for a message that can't be read. */
  getRaiseHandObject(message: UnknownRecord, ownUserId?: string): RaiseHandModel | undefined {
    const payload = withJson(message, message.text);
    return payload && readRaisedHand(payload, ownUserId);
  },

  getRaisedHandsArray: (payloads: unknown, ownUserId?: string): readonly RaiseHandModel[] =>
    readRecords(payloads).flatMap((payload) => readRaisedHand(payload, ownUserId) ?? []),

  getRaisedHandsMap: (payloads: unknown, ownUserId?: string): RaisedHands =>
    byUid(RaiseHandMapUtil.getRaisedHandsArray(payloads, ownUserId)),

  getRaiseHandObjectFromUserId: (map: RaisedHands, uid: string) => map.get(uid) ?? null,

  getLearnerRaisedHandObject: (hands: Iterable<RaiseHandModel>) =>
    [...hands].find((hand) => hand.requestId && hand.isSelf),

  removeSelfRaiseHandFromArray: (hands: readonly RaiseHandModel[]) =>
    hands.filter((hand) => hand.requestId && !hand.isSelf),

  addRaiseHand: (map: RaisedHands, hands: readonly RaiseHandModel[], replace = false): RaisedHands =>
    byUid(replace ? hands : [...map.values(), ...hands]),

  /** Premium learners first, each group in arrival order. */
  addRaiseHandPrioritizingSorvex(map: RaisedHands, hands: readonly RaiseHandModel[], replace = false) {
    const all = replace ? hands : [...map.values(), ...hands];
    return byUid([...all.filter(isSorvexUser), ...all.filter((hand) => !isSorvexUser(hand))]);
  },

  removeRaiseHand(map: RaisedHands, hands: readonly Pick<RaiseHandModel, 'uid'>[]): RaisedHands {
    const rest = new Map(map);
    for (const { uid } of hands) rest.delete(uid);
    return rest.size === map.size ? map : rest;
  },

  approveRaiseHand: withState('APPROVED'),
  setAcceptedCall: withState('ACCEPTED_CALL'),
  setInCall: withState('IN_CALL'),
  setIsMuted: withState('MUTED'),

  getRaiseHandsArrayFromMap: (map: RaisedHands): readonly RaiseHandModel[] => [...map.values()],

  /** Of several hands with this request, the first; with `uids`, the last of those learners. */
  getRaiseHandObjectFromRequestId(map: RaisedHands, requestId: unknown, uids: readonly string[] = []) {
    const isAsked = (hand: RaiseHandModel | undefined) => hand?.requestId === requestId;
    const found =
      uids.length > 0 ? uids.map((uid) => map.get(uid)).findLast(isAsked) : [...map.values()].find(isAsked);
    return found ?? null;
  },

  getRequestIdFromUid: (map: RaisedHands, uid: string) => map.get(uid)?.requestId ?? null,

  hasLearnerRaisedHand: (map: RaisedHands, uid: string): boolean => map.has(uid),

  isHandApproved: (map: RaisedHands, uid: string): boolean => map.get(uid)?.state === 'APPROVED',

  isInCall: (map: RaisedHands, uid: string): boolean => isCallActive(map.get(uid)?.state),
};

type Hands = readonly RaiseHandModel[];

const withoutOwner = (list: Hands, hand: RaiseHandModel): Hands => list.filter(({ uid }) => uid !== hand.uid);

const withFirstIn =
  (state: RaiseHandState) =>
  (list: Hands): Hands =>
    list.map((hand, index) => (index === 0 ? { ...hand, state } : hand));

/** The same operations on a plain list, in which the learner who may speak comes first. */
export const RaiseHandUtil = {
  getRaiseHandObject: RaiseHandMapUtil.getRaiseHandObject,
  getRaisedHandsArray: RaiseHandMapUtil.getRaisedHandsArray,
  getLearnerRaisedHand: RaiseHandMapUtil.getLearnerRaisedHandObject,
  addRaisedHand: (list: Hands, hand: RaiseHandModel): Hands => [...list, hand],
  addRaisedHands: (list: Hands, hands: Hands): Hands => [...list, ...hands],
  approveRaiseHand: (list: Hands, hand: RaiseHandModel): Hands => [hand, ...withoutOwner(list, hand)],
  removeRaisedHand: withoutOwner,
  getPendingRaisedHands: (list: Hands): Hands => list.filter(({ state }) => state === 'PENDING'),
  getApprovedRaisedHand: (list: Hands) => list.find(({ state }) => state === 'APPROVED'),
  setLearnerInCall: withFirstIn('IN_CALL'),
  setLearnerMuted: withFirstIn('MUTED'),

  /** Request ids come as numbers or as texts. */
  areSameHands: (one?: RaiseHandModel | null, other?: RaiseHandModel | null): boolean =>
    Boolean(one?.requestId) && String(one?.requestId) === String(other?.requestId),
};

const PUBLISHER_ROLE = 2;

/** The mentor's entry in a mentoring room; empty if there is none. */
export const getPublisherData = (sessionData: UnknownRecord): UnknownRecord =>
  readRecords(sessionData.room_users).find((user) => readNumber(user.role) === PUBLISHER_ROLE) ?? {};

/** The feed on which the learner speaks in a raise-hand call. */
export function getLearnerFeed(sessionData: UnknownRecord): FeedId | null {
  const feed = readRecord(sessionData.my_feed);
  return feed.user_type === 'learner_raise_hand' ? readId(feed.feed_id) : null;
}

/** The first feed that isn't the learner's own. */
export const getListenFeedLiveMentoring = (allFeeds: readonly FeedId[] | undefined, ownFeed: unknown) =>
  allFeeds?.find((feed) => String(feed) !== String(ownFeed)) ?? null;
