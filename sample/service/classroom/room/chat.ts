/*
 * Runs the chat of a lesson: it takes members' texts, answers history and participant requests,
 * and lets the educator's controls speak, pin, block and switch the chat. What is said goes
 * through the class's log before it is broadcast, so live messages and history share ids and
 * times. Scripted lines come from the same log as class time passes. Other broadcasts, such as
 * pins and reactions, skip the log and don't appear in history.
 */
import { readFlag, readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import type { Member, RoomFeature, Sender } from './ChatRoom';
import { chatLogOf, toRoomMessage } from './chatLog';
import { classmateSender, educatorSender } from './senders';

const CLASSMATES_WATCHING = 211;
/**
 * Smaller than the number watching, so the list is only a sample and its length doesn't match
 * `total_live_count`.
 */
const CLASSMATES_LISTED = 12;
/** What the room masks in a learner's text. */
const RUDE = /\b(idiot|shut up|stupid)\b/gi;
const SUGGESTIONS = ['Yes', 'No', 'Clear!', 'जी हाँ', 'Please repeat'];

const toParticipant = ({ uid, name, image }: Sender, joined_at: number) => ({ uid, name, image, joined_at });

/** Texts, reactions, history, who is there, and the educator's moderation. */
export const chatFeature: RoomFeature = (room) => {
  const { classroom } = room;
  const log = chatLogOf(classroom);
  // Kept by uid for as long as the room's feature lives, so a blocked learner who reconnects stays
  // silent.
  const blocked = new Set<string>();
  // Real members are added to the invented ones: three connections give 214.
  const count = () => CLASSMATES_WATCHING + room.members.size;
  const say = (sender: Sender, payload: UnknownRecord) =>
    room.broadcast(toRoomMessage(log.add(sender, payload)));
  const speakerOf = ({ educator, classmate }: UnknownRecord) =>
    readFlag(educator) ? educatorSender(classroom) : classmateSender(readNumber(classmate));
  const announce = (action: string, { sender, joinedAt }: Member) =>
    room.broadcast({ type: 'PARTICIPANTS', action, payload: toParticipant(sender, joinedAt) });

  return {
    commands: {
      MESSAGE({ sender }, args) {
        if (blocked.has(sender.uid)) return;
        // The mask has the length of the match, so "shut up" becomes seven asterisks. Case is
        // ignored, but only whole words match: "idiots" goes through as it is.
        const text = readText(args.text).replace(RUDE, (word) => '*'.repeat(word.length));
        // The order of the spreads matters: the command's own `type` replaces 'message', and the
        // masked text replaces the raw one. An empty text adds no field, so a message without
        // words, such as a picture, isn't given one.
        say(sender, { type: 'message', ...args, ...(text && { text }) });
      },
      QUERY_HISTORY: (member, { time, time_direction, limit }) =>
        member.send({
          type: 'HISTORY',
          payload: log.query(readNumber(time), time_direction, readNumber(limit)),
        }),
      PARTICIPANTS_COUNT: (member) =>
        member.send({ type: 'PARTICIPANTS_COUNT', payload: { total_live_count: count() } }),
      GET_PARTICIPANTS(member) {
        // Invented classmates get times from a minute before this member joined, one millisecond
        // apart, so they are listed as earlier arrivals.
        const participants = [
          ...Array.from({ length: CLASSMATES_LISTED }, (_, index) =>
            toParticipant(classmateSender(index), member.joinedAt - 60_000 + index),
          ),
          ...[...room.members].map(({ sender, joinedAt }) => toParticipant(sender, joinedAt)),
        ];
        member.send({
          type: 'PARTICIPANTS',
          action: 'GET_PARTICIPANTS',
          payload: { total_live_count: count(), participants },
        });
      },
      BROADCAST_TYPE: ({ sender }, payload) => room.broadcast({ type: 'BROADCAST_TYPE', sender, payload }),
    },
    controls: {
      say: (details) => say(speakerOf(details), { type: 'message', text: readText(details.text) }),
      react: (details) =>
        say(speakerOf(details), { type: 'message', url: `emoji:${readText(details.name, 'claps')}` }),
      pin: ({ text }) =>
        room.broadcast({ type: 'PIN_MESSAGE', sender: educatorSender(classroom), payload: { text } }),
      switchChat: ({ on }) =>
        room.broadcast({ type: 'ROOM', action: readFlag(on) ? 'ENABLE_CHAT' : 'DISABLE_CHAT' }),
      configure: ({ settings }) =>
        room.broadcast({ type: 'CLASS_CONFIGURATION', payload: readRecord(settings) }),
      block({ uid }) {
        blocked.add(readText(uid));
        // The log is cleaned before the frames go out, so history asked for in response no longer
        // has the blocked learner's messages.
        log.removeAllOf(readText(uid));
        for (const type of ['BLOCKED', 'DELETE']) room.broadcast({ type, payload: { uid } });
      },
      kick() {
        for (const member of room.members) member.sendFrame({ type: 'KICKED' });
      },
    },
    onTime(from, to) {
      // These lines aren't added to the log, which works them out again for history; adding them
      // would show each one twice.
      for (const entry of log.scripted(from, to)) room.broadcast(toRoomMessage(entry));
    },
    onJoin(member) {
      member.sendFrame({ type: 'AUTOSUGGEST', text: JSON.stringify(SUGGESTIONS.map((txt) => ({ txt }))) });
      announce('PARTICIPANT_JOINED', member);
    },
    onLeave: (member) => announce('PARTICIPANT_LEFT', member),
    onEnd: () => room.broadcast({ type: 'CLASS_FINISH' }),
  };
};
