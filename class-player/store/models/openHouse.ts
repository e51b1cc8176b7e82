import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import { byName } from '@kovani/class-player/utils/byName';
import { readNumber, readRecords, readText } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** `COMPLETED`: the room is over for this user, whoever ended it. */
export const OpenHouseSessionState = byName('NOT_STARTED', 'COMPLETED');

export const OpenHouseJanusClientState = byName(
  'CONNECTING',
  'WAITING_FOR_EDUCATOR',
  'CONNECTED',
  'DISCONNECTED',
);

export type SessionState = keyof typeof OpenHouseSessionState | keyof typeof OpenHouseJanusClientState;

export const JanusRoles = { PUBLISHER: 'publisher', LISTENER: 'listener' } as const;

/** Below `LIVE` the room has not started; from `ENDED` on it is over. */
export const RoomState = { LIVE: 10, ENDED: 20 } as const;

export interface Person {
  readonly uid: string;
  readonly name: string;
  readonly avatar: string;
}

export interface RoomEducator extends Person {
  readonly feed: number;
}

export interface SessionMember extends Person {
  /** The joining time, by which the server pages. */
  readonly score: number;
}

export interface StageParticipant extends Person {
  /** The feed. */
  readonly id: number;
  readonly talking: boolean;
  readonly muted: boolean;
}

/** By uid, in joining order. */
export type SessionMembers = ReadonlyMap<string, SessionMember>;

/** By feed, in joining order. */
export type StageParticipants = ReadonlyMap<number, StageParticipant>;

/** What the premium edition offers. */
export interface Benefits {
  readonly header_text: string;
  readonly features: readonly string[];
}

export const readEducators = (list: unknown): readonly RoomEducator[] =>
  readRecords(list).map((entry) => ({
    name: `${readText(optional(entry).firstName ?? entry.first_name)} ${readText(optional(entry).lastName ?? entry.last_name)}`,
    feed: readNumber(entry.id),
    avatar: readText(entry.avatar),
    uid: readText(entry.uid),
  }));

const isSame = (one: SessionMember, other: SessionMember) =>
  one.name === other.name && one.avatar === other.avatar && one.score === other.score;

/** Operations that change nothing return the map that they were given. */
export const SessionMemberUtil = {
  getMaxMembersInState: (): number =>
    2 * RemoteConstants.OPENHOUSE.GRID_AUDIENCE_SECTON_MAX_SIZE || Number.POSITIVE_INFINITY,

  /** A full map takes no newcomers, but still updates those it holds. */
  addSessionMembers(
    map: SessionMembers,
    members: readonly SessionMember[],
    replace: boolean,
    limit: number,
  ): SessionMembers {
    let changed = replace && map.size > 0 ? new Map<string, SessionMember>() : undefined;
    for (const member of members) {
      const current = changed ?? map;
      const held = current.get(member.uid);
      if (held ? isSame(held, member) : current.size >= limit) continue;
      changed ??= new Map(map);
      changed.set(member.uid, member);
    }
    return changed ?? map;
  },

  removeSessionMembers(map: SessionMembers, members: readonly Pick<SessionMember, 'uid'>[]): SessionMembers {
    if (!members.some(({ uid }) => map.has(uid))) return map;
    const rest = new Map(map);
    for (const { uid } of members) rest.delete(uid);
    return rest;
  },
};
