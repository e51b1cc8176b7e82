/*
 * Runs the chat room of an open house by adding a made-up crowd to the real members. The crowd is
 * built once, when the room is made, and serves both the participant list and the check on whose
 * raised hand was approved. Hands are delegated to `handsFeature`, while approved scripted
 * speakers, mutes and kicks go to the stage shared with the audio plugins. Time drives hands and
 * reactions only in rooms without a real host.
 */
import { OPENHOUSE_REACTION } from '@kovani/class-player/constants/wire';
import { readNumber, readRecord, readText } from '@kovani/platform/read';
import { audience } from '../../world/people';
import type { Member, RoomFeature, Sender } from '../room/ChatRoom';
import { handsFeature } from '../room/hands';
import { classmateSender } from '../room/senders';
import { educatorsOf, isHost, isHosted, nameOf, OPEN_HOUSES } from './openHouses';
import { stageOf } from './Stage';

const REACTION_EVERY_MS = 6000;
const FIRST_SCRIPTED_FEED = 9000;

/** A crowd has some learners again, under new uids. */
function listener(index: number): Sender {
  // Past the end of `audience` the index is added to the uid, so that a repeated classmate still
  // counts as a separate participant.
  const sender = classmateSender(index);
  return index < audience.length ? sender : { ...sender, uid: `${sender.uid}-${index}` };
}

/** The chat room of an open house: its members, their reactions and hands, and what the educator may do. */
export const openHouseFeature: RoomFeature = (room) => {
  const { classroom } = room;
  const stage = stageOf(classroom);
  const hands = handsFeature(room);
  const isScripted = !isHosted(classroom.uid);
  // Educators come first, then the listeners. Each `joined_at` is one millisecond after the
  // previous one, starting ten minutes before the class, so the times are distinct and can serve
  // as paging offsets.
  const scripted = [
    ...(isScripted
      ? educatorsOf(classroom.uid).map((educator) => ({ uid: educator.uid, name: nameOf(educator) }))
      : []),
    ...Array.from(
      { length: classroom.uid === OPEN_HOUSES.crowded ? 5000 : isScripted ? 130 : 14 },
      (_, index) => listener(index),
    ),
  ].map((sender, index) => ({ ...sender, joined_at: classroom.startedAt - 600_000 + index }));
  const entryOf = ({ sender, joinedAt }: Member) => ({ ...sender, joined_at: joinedAt });
  const announce = (action: string, member: Member) =>
    room.broadcast({ type: 'PARTICIPANTS', action, payload: entryOf(member) });
  const react = (index: number) =>
    room.broadcast({
      type: 'BROADCAST_TYPE',
      sender: listener(index),
      payload: { action: OPENHOUSE_REACTION.TITLE, type: '100' },
    });
  // Wraps a command so that it runs for the host alone; others get an INFO frame and nothing
  // changes. In a room that isn't hosted nobody passes this check.
  const asEducator =
    <Args>(run: (args: Args) => void) =>
    (member: Member, args: Args) =>
      isHost(classroom.uid, member.sender)
        ? run(args)
        : member.sendFrame({ type: 'INFO', error: 'Only the educator may do that' });

  return {
    commands: {
      ...hands.commands,
      GET_PARTICIPANTS(member, { limit, offset }) {
        const everybody = [...scripted, ...[...room.members].map(entryOf)];
        // The offset is a join time, not a position: a page holds those who joined strictly after
        // it. A client passes the last `joined_at` it has and gets the next entries without a
        // repeat. A limit of -1 returns all of them.
        const later = everybody.filter(({ joined_at }) => joined_at > readNumber(offset));
        member.send({
          type: 'PARTICIPANTS',
          action: 'GET_PARTICIPANTS',
          payload: {
            total_live_count: everybody.length,
            participants: limit === -1 ? later : later.slice(0, readNumber(limit)),
          },
        });
      },
      BROADCAST_TYPE: ({ sender }, payload) => room.broadcast({ type: 'BROADCAST_TYPE', sender, payload }),
      APPROVE_RAISED_HAND: asEducator((args) => {
        const { uid, name, image, request_id } = readRecord(hands.controls?.approveHand?.(args));
        // A scripted listener accepts at once.
        if (!scripted.some((sender) => sender.uid === uid)) return;
        // The feed comes from the request, so request 7 speaks as feed 9007. The last two
        // arguments make the speaker unmuted and scripted, with no microphone to count.
        stage.join(
          FIRST_SCRIPTED_FEED + readNumber(request_id),
          JSON.stringify({ uid, name, avatar: readText(image) }),
          false,
          true,
        );
      }),
      REJECT_RAISED_HAND: asEducator((args) => hands.controls?.rejectHand?.(args)),
      CLASS_FINISH: asEducator(() => classroom.end()),
    },
    controls: {
      ...hands.controls,
      react: ({ classmate }) => react(readNumber(classmate)),
      muteSpeaker: ({ feed }) => stage.mute(readNumber(feed), true),
      kickSpeaker: ({ feed }) => stage.leave(readNumber(feed), 'kicked'),
    },
    onTime(from, to) {
      if (!isScripted) return;
      hands.onTime?.(from, to);
      // Compares whole six-second turns, so a step reacts once at most, however long it is. From
      // 5900 to 6100 the turn goes from 0 to 1 and listener 5 reacts; turn 3 gives 15 % 11,
      // listener 4.
      const turn = Math.floor(to / REACTION_EVERY_MS);
      if (turn > Math.floor(from / REACTION_EVERY_MS)) react((turn * 5) % 11);
    },
    onJoin: (member) => announce('PARTICIPANT_JOINED', member),
    onLeave(member, isLost) {
      // A lost connection may come back, so its raised hand is kept. Only a deliberate exit
      // completes it.
      if (!isLost) hands.controls?.completeHand?.({ uid: member.sender.uid });
      announce('PARTICIPANT_LEFT', member);
    },
    // Sent from the room's end hook and not from the command, so that the frame follows the
    // class's end event whoever caused it.
    onEnd: () => room.broadcast({ type: 'CLASS_FINISH' }),
  };
};
