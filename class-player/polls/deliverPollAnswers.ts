import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { deliverToRoom } from '@kovani/class-player/session/deliverToRoom';
import { socketReplyPoll } from '@kovani/class-player/socket/socketActions';
import { confirmPollAnswer } from '@kovani/class-player/store/slices/poll';

export function deliverPollAnswers(session: ClassSession): void {
  const { dispatch } = session.store;
  deliverToRoom(session, {
    select: ({ poll }) => poll.unsentAnswers,
    send: (answer) => dispatch(socketReplyPoll(answer)),
    // The room says nothing about an answer that came too late.
    onLost: ({ pollId }) => dispatch(confirmPollAnswer(pollId)),
  });
}
