/*
 * Turns the store's state into the tiles of the stage, the raised hands and the audience, and
 * grades how soon a change has to show. One function decides where a learner's own tile belongs,
 * and the list builders follow it so that the user doesn't appear in two sections. All of this is
 * computed from the given state without changing it. Reuse and grading compare by reference, so
 * the store must replace a changed map or array and not alter it in place.
 */
import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import type { Person, StageParticipant } from '@kovani/class-player/store/models/openHouse';
import { RaiseHandMapUtil, type RaiseHandModel } from '@kovani/class-player/store/models/raiseHand';
import type { OpenHouseRoot } from '@kovani/class-player/store/openHouseState';
import { byName } from '@kovani/class-player/utils/byName';
import { getEducatorsOnStage, hasLearnerAcceptedCall, isOnStage } from './selectors';

export const OpenHouseMemberTypes = byName('STAGE', 'RAISE_HAND', 'AUDIENCE');

export type MemberType = keyof typeof OpenHouseMemberTypes;

/** One tile. It holds only plain values, so that an unchanged tile isn't rendered again. */
export interface SectionMemberData extends Person {
  readonly type: MemberType;
  readonly isSelf: boolean;
  readonly requestId?: RaiseHandModel['requestId'];
  /** The hand has been invited. */
  readonly approved?: boolean;

  // On the stage
  readonly feed?: number;
  /**
   * The role of this member, not of the viewer.
   */
  readonly avatarRole?: 'educator' | 'learner';
  readonly talking?: boolean;
  readonly muted?: boolean;
  /** Not yet heard on the stage. */
  readonly connecting?: boolean;
}

type Tiles = readonly SectionMemberData[];

export type SectionListData = Readonly<Record<MemberType, Tiles>>;

/** Where a learner's own tile belongs; an educator's is always among the educators. */
function ownPlace(root: OpenHouseRoot): MemberType | undefined {
  // Approval alone doesn't move the tile. An invited learner stays among the raised hands until
  // the call is accepted or the learner is on the stage.
  const { isHandApproved, isHandRaised } = root.raiseHand;
  if (root.openHouse.isEducator) return undefined;
  if (isHandApproved && (hasLearnerAcceptedCall(root) || isOnStage(root))) return 'STAGE';
  return isHandRaised ? 'RAISE_HAND' : 'AUDIENCE';
}

function educatorTiles({ openHouse }: OpenHouseRoot): Tiles {
  const { educators, stageParticipants, isEducator, isMuted, sessionState } = openHouse;
  const tiles = educators.map(({ uid, name, avatar, feed }): SectionMemberData => {
    // No participant for an educator's feed means that the educator isn't heard yet, and the tile
    // shows as connecting. The user's own tile also waits for the media session and takes its mute
    // state from the local setting.
    const participant = stageParticipants.get(feed);
    const isSelf = uid === openHouse.uid;
    return {
      type: 'STAGE',
      avatarRole: 'educator',
      uid,
      name: name.trim() || 'Educator',
      avatar,
      feed,
      isSelf,
      talking: participant?.talking ?? false,
      muted: isSelf ? isMuted : (participant?.muted ?? false),
      connecting: !participant || (isSelf && sessionState !== 'CONNECTED'),
    };
  });
  // An educator sees the own tile first, even while it connects, and then the other educators who
  // are present. A learner sees absent educators only if none is present: with e1 on the stage and
  // e2 away just e1 is listed, with both away both are shown as waiting.
  const present = tiles.filter(({ connecting, isSelf }) => !connecting && !isSelf);
  if (isEducator) return [...tiles.filter(({ isSelf }) => isSelf), ...present];
  return present.length > 0 ? present : tiles;
}

function learnerTiles(root: OpenHouseRoot): Tiles {
  const { openHouse, raiseHand } = root;
  const { raisedHands } = raiseHand;
  // The request id falls back to 0 when the uid has no raised hand, so it is a number on each
  // learner's stage tile.
  const toTile = ({ id, uid, name, avatar, talking, muted }: StageParticipant): SectionMemberData => ({
    type: 'STAGE',
    avatarRole: 'learner',
    uid,
    name: name || 'Learner',
    avatar,
    feed: id,
    requestId: RaiseHandMapUtil.getRequestIdFromUid(raisedHands, uid) ?? 0,
    isSelf: uid === openHouse.uid,
    talking,
    muted,
    connecting: false,
  });
  // Being on the stage isn't enough for another learner: the hand must be approved or in a call.
  // Someone without such a hand is left out here and stays in the audience.
  const others = [...openHouse.stageParticipants.values()]
    .filter(({ id, uid }) => uid !== openHouse.uid && !openHouse.educators.some(({ feed }) => feed === id))
    .filter(
      ({ uid }) =>
        RaiseHandMapUtil.isHandApproved(raisedHands, uid) || RaiseHandMapUtil.isInCall(raisedHands, uid),
    )
    .map(toTile);
  if (ownPlace(root) !== 'STAGE') return others;
  // The own tile is built from the user's own data, because it already belongs here once the call
  // is accepted, before a participant exists. It shows as connecting until that participant is
  // there and the session is connected.
  const { feed, uid, name, avatar, isMuted, sessionState } = openHouse;
  const own = openHouse.stageParticipants.get(feed);
  const tile = toTile({ id: feed, uid, name, avatar, talking: own?.talking ?? false, muted: isMuted });
  return [{ ...tile, connecting: !own || sessionState !== 'CONNECTED' }, ...others];
}

/** The user's own tile leads its section, even before the server lists it. */
function withOwnTile(root: OpenHouseRoot, type: MemberType, tiles: Tiles): Tiles {
  const { uid, name, avatar, isSocketSubscribed } = root.openHouse;
  // The own tile is taken out of each list and put back only where it belongs, so an outdated
  // server list can't show the user twice.
  const others = tiles.filter(({ isSelf }) => !isSelf);
  const own =
    tiles.find(({ isSelf }) => isSelf) ?? (isSocketSubscribed && { type, uid, name, avatar, isSelf: true });
  // After a raise that the server hasn't answered, the hands lack the user but ownPlace says
  // RAISE_HAND: the tile is made up there and dropped from the audience. Without a subscribed
  // socket nothing is made up. For an educator ownPlace is undefined and matches neither list.
  return own && ownPlace(root) === type ? [own, ...others] : others;
}

/**
 * Speakers are left out by uid, because a hand can stay in the map while its owner is already on
 * the stage.
 */
function raisedHandTiles({ openHouse, raiseHand }: OpenHouseRoot): Tiles {
  const educatorUids = new Set(openHouse.educators.map(({ uid }) => uid));
  const speakerUids = new Set([...openHouse.stageParticipants.values()].map(({ uid }) => uid));
  return [...raiseHand.raisedHands.values()]
    .filter(({ uid }) => !speakerUids.has(uid) && !educatorUids.has(uid))
    .map(({ uid, name, image, requestId, isSelf, state }) => ({
      type: 'RAISE_HAND',
      uid,
      name,
      avatar: image,
      requestId,
      isSelf,
      approved: state === 'APPROVED',
    }));
}

function audienceTiles({ openHouse, raiseHand }: OpenHouseRoot): Tiles {
  const educatorUids = new Set(openHouse.educators.map(({ uid }) => uid));
  // The limit applies before the filter, so fewer tiles can remain: a limit of 50 with two
  // educators among the first 50 members gives 48. A limit of 0 becomes undefined, which makes
  // slice take everybody.
  return [...openHouse.sessionMembers.values()]
    .slice(0, RemoteConstants.OPENHOUSE.GRID_AUDIENCE_SECTON_MAX_SIZE || undefined)
    .filter(({ uid }) => !educatorUids.has(uid) && !raiseHand.raisedHands.has(uid))
    .map(({ uid, name, avatar }) => ({
      type: 'AUDIENCE',
      uid,
      name,
      avatar,
      isSelf: uid === openHouse.uid,
    }));
}

type Select = (root: OpenHouseRoot) => unknown;

/**
 * The audience is rebuilt when one of these differs. The own place is among them because raising a
 * hand moves the user's tile before the member map or the hands change. A new source for the
 * audience tiles has to be added here, or the list would go stale.
 */
const AUDIENCE_INPUTS: readonly Select[] = [
  ownPlace,
  ({ openHouse }) => openHouse.sessionMembers,
  ({ openHouse }) => openHouse.educators,
  ({ openHouse }) => openHouse.isSocketSubscribed,
  ({ raiseHand }) => raiseHand.raisedHands,
];

/**
 * The state is kept with its result, so that the next build can tell what has changed since.
 */
export interface BuiltSections {
  readonly root: OpenHouseRoot;
  readonly sections: SectionListData;
}

/** Keeps the last audience where it can: somebody always starts or stops talking, and it may hold thousands. */
export function buildSections(root: OpenHouseRoot, last?: BuiltSections): BuiltSections {
  // Without an earlier result this is undefined, and the audience is built from scratch.
  const isSameAudience = last && AUDIENCE_INPUTS.every((select) => select(last.root) === select(root));
  const sections = {
    STAGE: [...educatorTiles(root), ...learnerTiles(root)],
    RAISE_HAND: withOwnTile(root, 'RAISE_HAND', raisedHandTiles(root)),
    AUDIENCE: isSameAudience ? last.sections.AUDIENCE : withOwnTile(root, 'AUDIENCE', audienceTiles(root)),
  };
  return { root, sections };
}

/** Undefined until the server has counted the room. */
export function getAudienceMemberCount(root: OpenHouseRoot): number | undefined {
  const { sessionMemberCount } = root.openHouse;
  if (sessionMemberCount === undefined) return undefined;
  // With 12 counted, one educator on the stage and 3 hands, 8 remain. The lower bound covers a
  // count that lags behind the other two, such as 2 - 1 - 3.
  return Math.max(0, sessionMemberCount - getEducatorsOnStage(root).length - root.raiseHand.raisedHands.size);
}

/** How soon a change has to show in the sections; undefined if it doesn't concern them. */
export function urgencyOf(
  before: OpenHouseRoot,
  now: OpenHouseRoot,
): 'immediate' | 'priority' | 'regular' | undefined {
  const changed = (select: Select) => select(before) !== select(now);
  // Comes first because the user's own raised hand can change the map of hands as well, and would
  // otherwise be graded only as priority.
  if (changed(ownPlace) || changed(({ openHouse }) => openHouse.isMuted)) return 'immediate';
  // A participant who starts or stops talking arrives here as a new stage map. The session state
  // is compared only as connected or not, so a move between two other states doesn't count.
  if (
    changed(({ raiseHand }) => raiseHand.raisedHands) ||
    changed(({ openHouse }) => openHouse.educators) ||
    changed(({ openHouse }) => openHouse.stageParticipants) ||
    changed(({ openHouse }) => openHouse.sessionState === 'CONNECTED')
  ) {
    return 'priority';
  }
  return changed(({ openHouse }) => openHouse.sessionMembers) ? 'regular' : undefined;
}
