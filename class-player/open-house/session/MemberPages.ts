import type { ClassSocketClient } from '@kovani/class-player/socket/ClassSocketClient';
import { type ClassSocketDataMessage, readTime } from '@kovani/class-player/socket/frames';
import { type SessionMember, SessionMemberUtil } from '@kovani/class-player/store/models/openHouse';
import {
  addSessionMembers,
  removeSessionMembers,
  setSessionMemberCount,
} from '@kovani/class-player/store/slices/openHouse';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { readName } from '@kovani/class-player/utils/people';
import {
  isRecord,
  readList,
  readOptionalNumber,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { checkFields, optional } from '@kovani/platform/requiredFields';
import type { RoomLinks } from './roomLinks';

const PARTICIPANTS_COUNT_TO_FETCH_IN_SINGLE_CALL = 50;
/** Up to this many members are fetched without scrolling. */
const THREESHOLD_FOR_SESSION_MEMBERS = 100;
const PAGE_DELAY_MS = 750;
const POLL_MS = 7000;
/** Parsing the list of a larger room would stall a phone, so there the poll refreshes only the count. */
const MAX_POLLED_MEMBERS = 1000;
const BY_JOINING_TIME = 1;

type MemberRequest = 'page' | 'everybody' | 'count';

interface Room extends Pick<RoomLinks, 'store' | 'scope'> {
  readonly socket: Pick<ClassSocketClient, 'isSubscribed' | 'getParticipants'> | undefined;
}

const readMember = (member: UnknownRecord): SessionMember => ({
  uid: readText(member.uid),
  avatar: readText(optional(member).image),
  name: readName(member.name),
  score: readTime(member.joined_at),
});

/** Keeps the member map filled: pages, join and leave notices, and a poll that refreshes the count. */
export class MemberPages {
  /** Pending requests. Responses carry no request id, but arrive in order. */
  #requests: MemberRequest[] = [];
  #offset = 0;
  #isComplete = false;
  #stopPageTimer: Stop | undefined;
  #stopPoll: Stop | undefined;

  constructor(private readonly room: Room) {}

  onSubscribed(): void {
    this.#stopPoll?.();
    this.#stopPoll = this.room.scope.every(POLL_MS, () => this.#poll());
    this.fetchMoreParticipants();
  }

  onSocketLost(): void {
    this.#stopPoll?.();
    this.#requests = [];
    this.#offset = 0;
    this.#isComplete = false;
    this.room.store.dispatch(addSessionMembers([], true));
  }

  readonly fetchMoreParticipants = (): void => {
    if (this.#isComplete) return;
    this.#stopPageTimer ??= this.room.scope.after(PAGE_DELAY_MS, () => {
      this.#stopPageTimer = undefined;
      if (this.#isComplete || this.#requests.includes('page')) return;
      this.#sendRequest('page', PARTICIPANTS_COUNT_TO_FETCH_IN_SINGLE_CALL, this.#offset);
    });
  };

  onMessage({ action, payload }: ClassSocketDataMessage): void {
    const { dispatch } = this.room.store;
    const isNotice = action === 'PARTICIPANT_JOINED' || action === 'PARTICIPANT_LEFT';
    const request = isNotice ? undefined : this.#requests.shift();
    if (!isRecord(payload)) return;
    if (isNotice) checkFields('open house member', payload, readMember);
    if (!isNotice) this.#onResponse(payload, request);
    else if (action === 'PARTICIPANT_LEFT') dispatch(removeSessionMembers([readMember(payload)]));
    // While pages remain, a later page will include the new member.
    else if (this.#isComplete) dispatch(addSessionMembers([readMember(payload)]));
  }

  #poll(): void {
    const { sessionMemberCount = 0 } = this.room.store.getState().openHouse;
    // The notices keep a complete list complete.
    if (this.#isComplete || sessionMemberCount > MAX_POLLED_MEMBERS) this.#sendRequest('count', 1, 0);
    else this.#sendRequest('everybody', -1, -1);
  }

  #sendRequest(kind: MemberRequest, limit: number, offset: number): void {
    if (!this.room.socket?.isSubscribed) return;
    this.#requests.push(kind);
    this.room.socket.getParticipants(limit, offset, true, BY_JOINING_TIME);
  }

  #onResponse(response: UnknownRecord, request?: MemberRequest): void {
    const { store } = this.room;
    checkFields('open house members', response, ({ participants }) =>
      readRecords(participants).map(readMember),
    );
    const limit = SessionMemberUtil.getMaxMembersInState();
    const members = readRecords(readList(response.participants).slice(0, limit)).map(readMember);
    const total = readOptionalNumber(response.total_live_count);
    if (total !== undefined) store.dispatch(setSessionMemberCount(total));
    store.dispatch(addSessionMembers(members));
    const held = store.getState().openHouse.sessionMembers.size;
    // The count can include a few who aren't listed. If more are missing, the server has cut the list short.
    const isNearlyAll =
      total !== undefined && total - held < PARTICIPANTS_COUNT_TO_FETCH_IN_SINGLE_CALL && members.length > 0;
    if (held >= limit || (request === 'everybody' && isNearlyAll)) this.#isComplete = true;
    if (request !== 'page') return;
    this.#offset = members.at(-1)?.score ?? this.#offset;
    const isShort = members.length > 0 && members.length < PARTICIPANTS_COUNT_TO_FETCH_IN_SINGLE_CALL;
    if (isShort || (total !== undefined && held >= total)) this.#isComplete = true;
    if (members.length > 0 && held < THREESHOLD_FOR_SESSION_MEMBERS) this.fetchMoreParticipants();
  }
}
