import { contests, tookPart } from '../contests';
import type { World } from '../index';
import { learners } from '../learners';
import { choices } from '../random';
import { LiveRoom, type RoomPlan } from './LiveRoom';
import { contestPlan, quizPlan } from './plans';

/** A contest without a date is repeated until a learner has played it, unless a command moved its start. */
const canRestart = (room: LiveRoom) =>
  contests.some(({ code, begins }) => code === room.plan.code && !begins) &&
  room.startsAt === room.plan.startsAt &&
  room.hasEnded &&
  ![...room.players.values()].some(({ state }) => state);

/** Whoever took part in a past contest gave a classmate's answers, so that nobody's results change later. */
function seatLearners(world: World, room: LiveRoom): LiveRoom {
  const contest = contests.find(({ quiz_uid }) => quiz_uid === room.plan.uid);
  const best = room.standings.slice(0, 20);
  for (const learner of contest ? learners.filter((each) => tookPart(each, contest)) : []) {
    const model = choices(learner.uid + room.plan.uid).one(best).player;
    const { marks } = room.join(world.stateOf(learner), 1);
    for (const [uid, mark] of model.marks) marks.set(uid, mark);
  }
  return room;
}

/** The live-quiz server of one world. */
class LiveServer {
  /** Milliseconds that the server's clock is ahead of the world's. */
  shift = 0;
  readonly rooms: LiveRoom[] = [];
  readonly #world: World;

  constructor(world: World) {
    this.#world = world;
  }

  readonly now = () => this.#world.clock.now() + this.shift;

  open(plan: RoomPlan): LiveRoom {
    const room = new LiveRoom(plan, this.now);
    this.rooms.push(room);
    return room;
  }

  /** The latest room with this code or uid. Standing quizzes and contests open when first asked for. */
  find(codeOrUid: string): LiveRoom | undefined {
    const room = this.rooms.findLast(({ plan }) => plan.uid === codeOrUid || plan.code === codeOrUid);
    if (room && !canRestart(room)) return room;
    const plan = quizPlan(codeOrUid, 1, this.now()) ?? contestPlan(this.#world, codeOrUid);
    return plan && seatLearners(this.#world, this.open(plan));
  }

  /** Like `find`, but a standing quiz that has ended runs again. */
  findOpen(code: string): LiveRoom | undefined {
    const room = this.find(code);
    const again = room?.hasEnded && quizPlan(code, this.rooms.length + 1, this.now());
    return again ? this.open(again) : room;
  }
}

const servers = new WeakMap<World, LiveServer>();

export function liveServerOf(world: World): LiveServer {
  const server = servers.get(world) ?? new LiveServer(world);
  servers.set(world, server);
  return server;
}
