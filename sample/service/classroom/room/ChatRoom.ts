import type { Stop } from '@kovani/class-player/utils/Listeners';
import type { UnknownRecord } from '@kovani/platform/read';
import type { Classroom } from '../Classroom';

/** Who sent a message, as the room describes its members. */
export interface Sender {
  readonly uid: string;
  readonly name: string;
  readonly image?: string;
  readonly is_subscribed?: boolean;
  readonly is_sorvex?: boolean;
  readonly persona?: string;
  readonly persona_type?: string;
}

/** A DATA frame's content. The payload is encoded into `text`; other fields go out as they are. */
export interface RoomMessage extends UnknownRecord {
  readonly type: string;
  readonly action?: string;
  readonly payload?: unknown;
  readonly sender?: Sender;
}

/** A subscribed connection. */
export interface Member {
  readonly sender: Sender;
  readonly joinedAt: number;
  send(message: RoomMessage): void;
  /** For frames other than DATA. */
  sendFrame(frame: UnknownRecord): void;
  close(code?: number): void;
}

/** One subject of the room, such as polls. It is made once for each room and keeps its state in its closure. */
export type RoomFeature = (room: ChatRoom) => {
  /** Handlers of the learners' commands, by command name. */
  readonly commands?: Readonly<Record<string, (member: Member, args: UnknownRecord) => void>>;
  /** What the educator can be told to do with `POST /__class`. */
  readonly controls?: Readonly<Record<string, (details: UnknownRecord) => unknown>>;
  /** The class time in (from, to] has passed. Called only while somebody is in the room. */
  onTime?(from: number, to: number): void;
  onJoin?(member: Member): void;
  /** `isLost`: the connection broke, and the member may come back. */
  onLeave?(member: Member, isLost: boolean): void;
  /** The educator ended the class. */
  onEnd?(): void;
};

export const encodeMessage = ({ payload, ...fields }: RoomMessage): string =>
  JSON.stringify({ ...fields, ...(payload !== undefined && { text: JSON.stringify(payload) }) });

/** The chat room of one class. */
export class ChatRoom {
  readonly members = new Set<Member>();
  /** The learners' commands in the order of arrival, for tests to look at. */
  readonly received: { readonly uid: string; readonly command: string; readonly args: UnknownRecord }[] = [];
  readonly controls: NonNullable<ReturnType<RoomFeature>['controls']>;
  readonly #features: readonly ReturnType<RoomFeature>[];
  #stopFollowing?: Stop;

  constructor(
    readonly classroom: Classroom,
    features: readonly RoomFeature[],
  ) {
    this.#features = features.map((create) => create(this));
    this.controls = Object.assign({}, ...this.#features.map(({ controls }) => controls));
    classroom.onEnd.add(() => {
      for (const feature of this.#features) feature.onEnd?.();
    });
    classroom.onCut.add(() => {
      for (const member of [...this.members]) member.close();
    });
  }

  broadcast(message: RoomMessage): void {
    for (const member of this.members) member.send(message);
  }

  join(member: Member): void {
    this.members.add(member);
    this.#stopFollowing ??= this.classroom.follow((from, to) => {
      for (const feature of this.#features) feature.onTime?.(from, to);
    });
    for (const feature of this.#features) feature.onJoin?.(member);
  }

  leave(member: Member, isLost = false): void {
    if (!this.members.delete(member)) return;
    for (const feature of this.#features) feature.onLeave?.(member, isLost);
    if (this.members.size > 0) return;
    this.#stopFollowing?.();
    this.#stopFollowing = undefined;
  }

  run(member: Member, command: string, args: UnknownRecord): void {
    this.received.push({ uid: member.sender.uid, command, args });
    const feature = this.#features.find(({ commands = {} }) => Object.hasOwn(commands, command));
    if (feature) feature.commands?.[command]?.(member, args);
    else member.sendFrame({ type: 'INFO', error: `There is no command "${command}"` });
  }
}
