/*
 * Runs the queue of raised hands in a class room. A hand goes from pending to approved and leaves
 * the map when it is lowered, rejected or completed, and each step is broadcast. A learner's own
 * request also gets an entry in `invitations`, which onTime turns into an approval once the wait
 * is over; the controls can approve or end a hand at any time. Both maps are keyed by uid and must
 * be cleared together.
 */
import { RaiseHandSocketStates } from '@kovani/class-player/store/models/raiseHand';
import type { UnknownRecord } from '@kovani/platform/read';
import { streamDataChanges } from '../gateway/mediaData';
import type { RoomFeature, Sender } from './ChatRoom';
import { classmateSender } from './senders';

/** How long the educator lets a learner wait, in class time. */
const INVITE_AFTER_MS = 20_000;

const REASONS = [
  { reason_type: 1, description: 'Please explain the last topic again', is_selectable: true },
  { reason_type: 2, description: 'I have a question', is_selectable: true },
  { reason_type: 3, description: 'About my doubt', is_selectable: false },
];

interface Hand {
  readonly request_id: number;
  readonly uid: string;
  readonly name: string;
  readonly image?: string;
  readonly reason_type?: unknown;
  readonly context_id?: unknown;
  state: RaiseHandSocketStates;
}

export const handsFeature: RoomFeature = (room) => {
  // One hand for each uid: raising again replaces the earlier hand and gives it a new request id.
  const hands = new Map<string, Hand>();
  /** When the educator invites each waiting learner. */
  const invitations = new Map<string, number>();
  // Raised before use, so the first request gets 701.
  let lastRequestId = 700;
  let isEnabled = true;
  let lastMessageId = 0;

  const announce = (action: string, payload?: unknown) =>
    room.broadcast({ type: 'RAISE_A_HAND', id: `hands-${++lastMessageId}`, action, payload });

  /** What follows a request names its learner, but not the request. */
  const announceChange = (action: string, { request_id: _, ...hand }: Hand, fields: UnknownRecord = {}) =>
    announce(action, { ...hand, ...fields });

  // Adds no invitation, so a hand raised by the setup or a control stays pending until a control
  // approves or ends it.
  function raise({ uid, name, image }: Sender, { reason_type, context_id }: UnknownRecord = {}) {
    const hand = {
      request_id: ++lastRequestId,
      uid,
      name,
      image,
      reason_type,
      context_id,
      state: RaiseHandSocketStates.PENDING,
    };
    hands.set(uid, hand);
    announce('RAISE_HAND_REQUEST', hand);
  }

  function approve(hand: Hand | undefined) {
    if (!hand) return;
    // Without this, each later onTime would approve and announce the same hand again.
    invitations.delete(hand.uid);
    hand.state = RaiseHandSocketStates.APPROVED;
    announceChange('APPROVE_RAISED_HAND', hand);
    return hand;
  }

  /** The end of a call carries its time, from which a cooldown counts. */
  function end(action: string, hand: Hand | undefined) {
    if (!hand) return;
    hands.delete(hand.uid);
    invitations.delete(hand.uid);
    // The hand is out of the map by now, but the object still holds its last state. A hand that
    // ends while pending had no call and gets no end time.
    const wasApproved = hand.state === RaiseHandSocketStates.APPROVED;
    announceChange(
      action,
      hand,
      wasApproved ? { end_time: new Date(room.classroom.now()).toISOString() } : undefined,
    );
  }

  // The request id has to match the learner's current hand, so a late command for an earlier
  // request can't end a newer one.
  const ownHand = ({ uid }: Sender, { request_id }: UnknownRecord) =>
    hands.get(uid)?.request_id === request_id ? hands.get(uid) : undefined;

  /** The hand of `uid` or `request_id`; the newest if neither is given. */
  const named = ({ uid, request_id }: UnknownRecord) =>
    [...hands.values()].findLast(
      (hand) => (uid ?? hand.uid) === hand.uid && (request_id ?? hand.request_id) === hand.request_id,
    );

  // The two cover different looks: classmate 3 has a name and a picture, while 11 is a guest with
  // a blank name and no picture. They become requests 701 and 702.
  for (const index of [3, 11]) raise(classmateSender(index));

  return {
    onJoin(member) {
      member.send({ type: 'RAISE_A_HAND', action: 'RAH_CONTEXT_MAP', payload: REASONS });
    },
    onTime(_, to) {
      // Looks at `to` alone, so an invitation that came due during a jump in time is still sent.
      // Approving deletes the current entry, which a Map allows while it is being iterated.
      for (const [uid, time] of invitations) if (time <= to) approve(hands.get(uid));
    },
    commands: {
      GET_RAISED_HANDS: (member) =>
        member.send({ type: 'RAISE_A_HAND', action: 'GET_RAISED_HANDS', payload: [...hands.values()] }),
      RAISE_HAND_REQUEST({ sender }, args) {
        if (!isEnabled) return;
        raise(sender, args);
        // In class time: a hand raised at 60,000 ms is invited at the first onTime that reaches
        // 80,000.
        invitations.set(sender.uid, room.classroom.elapsed + INVITE_AFTER_MS);
      },
      LOWER_RAISED_HAND: ({ sender }, args) => end('LOWER_RAISED_HAND', ownHand(sender, args)),
      COMPLETE_RAISED_HAND: ({ sender }, args) => end('COMPLETE_RAISED_HAND', ownHand(sender, args)),
      ACCEPT_CALL_REQUEST(member, args) {
        // A fitting acceptance gets no answer here. The error is for a wrong request id, a hand
        // that isn't approved yet or a missing feed id.
        if (ownHand(member.sender, args)?.state !== RaiseHandSocketStates.APPROVED || !args.feed_id) {
          member.sendFrame({ type: 'INFO', error: 'There is no such invitation' });
        }
      },
    },
    controls: {
      // The counter serves as the classmate's index, so each call picks the next one: 702 at
      // first, then 703.
      raiseHand: () => raise(classmateSender(lastRequestId)),
      approveHand: (details) => approve(named(details)),
      rejectHand: (details) => end('REJECT_RAISED_HAND', named(details)),
      completeHand: (details) => end('COMPLETE_RAISED_HAND', named(details)),
      completeAllHands() {
        // One bulk message stands for all hands, so no end time is sent for the single ones.
        hands.clear();
        invitations.clear();
        announce('BULK_COMPLETE_RAH');
      },
      nudge: () => room.broadcast({ type: 'PROMPT', action: 'RAH_LEARNER_NUDGE' }),
      switchRaiseHand({ on }) {
        isEnabled = on === true;
        // Who joins later learns it from the stream data; the room announces only changes.
        const changes = streamDataChanges(room.classroom);
        // Spreads the earlier fields first, so that other changes to the stream data survive.
        changes.fields = { ...changes.fields, is_raise_hand_enabled: isEnabled };
        room.broadcast({ type: 'CLASS_CONFIGURATION', payload: { raiseHandEnabled: isEnabled } });
      },
    },
  };
};
