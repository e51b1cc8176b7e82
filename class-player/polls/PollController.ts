/*
 * Turns what happens in the class into events for the poll machine, keeps the poll that `stepPoll`
 * returns and carries out the effects that come with it. Live classes feed it from the socket,
 * recordings from the player's timeline, seeks and speed. All of these go through `send`, which
 * also keeps one timer for the next deadline and publishes a changed poll to the store, the
 * session and the callback. Messages about the class ranking skip the machine and go straight to
 * the store. One scope holds the subscriptions and timers, and disposing it ends them.
 */
import { chatEvents, chatProperties } from '@kovani/class-player/analytics/names/chatNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getLessonWatchDataForSegment } from '@kovani/class-player/analytics/watchData';
import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isClassOver } from '@kovani/class-player/session/classKind';
import { type ClassSocketDataMessage, readTime } from '@kovani/class-player/socket/frames';
import { listenToSocket } from '@kovani/class-player/socket/listenToSocket';
import {
  socketGetActivePoll,
  socketGetClassLeaderboardMyRand,
  socketGetPoll,
  socketGetPollLeaderboardMyRank,
} from '@kovani/class-player/socket/socketActions';
import type { ClassState } from '@kovani/class-player/store/classState';
import {
  closeGlobalLeaderBoard,
  confirmPollAnswer,
  openGlobalLeaderBoard,
  resetPollState,
  setCorrectAnswer,
  setLeaderBoardStats,
  setUnsentPollAnswer,
} from '@kovani/class-player/store/slices/poll';
import type { ClassEvent } from '@kovani/class-player/timeline/events';
import { isSameId } from '@kovani/class-player/utils/isSameId';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import { Throttle } from '@kovani/class-player/utils/Throttle';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { onSleep } from '@kovani/platform/device/onSleep';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import {
  correctChoiceOf,
  nextDeadline,
  type Poll,
  type PollEffect,
  type PollEvent,
  stepPoll,
} from './pollMachine';
import { convertPollDataEvent, randomSpread, readPollMessage } from './pollMessages';

const FRAME_MS = 16;

/**
 * Buffering counts as standing still, so a recorded poll is paused while the video loads.
 */
const isVideoRunning = ({ video }: ClassState) => video.isVideoPlaying && !video.isVideoBuffering;

/** Runs the poll machine: fed by the socket in a live class and by the timeline in a recording. */
export class PollController {
  readonly #scope = new Scope();
  /** A rejoined room can send many messages at once, which is more than React renders in one go. */
  readonly #publisher = new Throttle(FRAME_MS);
  readonly #session: ClassSession;
  /**
   * Gets undefined when no poll is left.
   */
  readonly #onChange: (poll: Poll | undefined) => void;
  readonly #isLive: boolean;
  #poll?: Poll;
  /**
   * After a reconnect, the poll that the room hasn't named as the active one yet. It responds in order, so if the shares
   * come first, the poll has ended.
   */
  #unlisted?: Poll['id'];
  /**
   * Cancels the timer for the machine's next deadline. At most one is pending.
   */
  #stopTick?: Stop;
  /**
   * Cancels the delayed request for the learner's place in the class.
   */
  #stopRankRequest?: Stop;

  constructor(session: ClassSession, onChange: (poll: Poll | undefined) => void) {
    this.#session = session;
    this.#onChange = onChange;
    this.#isLive = session.state.classData.isLive;
    const { dispatch } = session.store;
    this.#scope.add(session.scope.add(() => this.dispose()));
    // A publish still waiting in the throttle must not reach the callback after disposal.
    this.#scope.add(() => this.#publisher.cancel());
    if (this.#isLive) {
      this.#scope.add(session.watch(isClassOver, () => this.send({ type: 'classEnded' })));
      this.#scope.add(onSleep((milliseconds) => this.send({ type: 'slept', milliseconds })));
      this.#scope.add(
        listenToSocket(dispatch, {
          messages: { POLL: (message) => this.#processMessage(message) },
          // Asking for the active poll has to come before asking for the shares, since the order
          // of the responses tells whether the known poll is still open. An `open` that comes
          // first clears the mark, while shares that find it still set end the poll.
          onSubscribed: () => {
            dispatch(socketGetActivePoll());
            this.#unlisted = this.#poll?.id;
            if (this.#poll) this.#run('requestShares', this.#poll);
          },
        }),
      );
    } else {
      this.#scope.add(session.player.onEvent((event) => this.#onReceivePollData(event)));
      this.#scope.add(session.player.onSeek(() => this.send({ type: 'seek' })));
      this.#scope.add(session.watch(isVideoRunning, () => this.#followVideo()));
      // Going from speed 1 to 2 sends 1 / 2 = 0.5, because the same part of the video then passes
      // in half the time.
      this.#scope.add(
        session.watch(
          ({ screen }) => screen.playbackSpeed,
          (speed, previous) => this.send({ type: 'stretch', factor: previous / speed }),
        ),
      );
    }
  }

  dispose(): void {
    this.#scope.dispose();
  }

  /**
   * Undefined is accepted, so the results of the message converters can be passed on unchecked.
   */
  send(event: PollEvent | undefined): void {
    // A room that is joined again may still have the last poll open.
    if (!event || (event.type === 'open' && isClassOver(this.#session.state))) return;
    const previous = this.#poll;
    // One reading of the clock serves both the step and the delay of the timer, so the two agree.
    const now = steadyNow();
    const { poll, effects = [] } = stepPoll(previous, event, now);
    // Stored before the effects run, because an effect can call `send` again and that call must
    // start from the new poll.
    this.#poll = poll;
    // Any event may move the deadline, so the old timer goes before a new one is set. With an
    // infinite deadline none is set.
    this.#stopTick?.();
    const due = poll ? nextDeadline(poll) : Number.POSITIVE_INFINITY;
    if (due < Number.POSITIVE_INFINITY)
      this.#stopTick = this.#scope.after(due - now, () => this.send({ type: 'tick' }));
    // Identity decides whether anything changed. `#publish` reads the poll when it runs, so a
    // delayed call hands out the latest one and skips those in between.
    if (poll !== previous) this.#publisher.run(() => this.#publish());
    if (poll) for (const effect of effects) this.#run(effect, poll);
  }

  #publish() {
    const { dispatch } = this.#session.store;
    const poll = this.#poll;
    if (poll) {
      // The store gets only the answer and the toppers, and gets them before the callback passes
      // on the whole poll, so views that read both find them in step.
      dispatch(setCorrectAnswer(poll.answer));
      dispatch(setLeaderBoardStats(poll.toppers));
    } else {
      dispatch(resetPollState());
    }
    this.#session.update({ isPollActive: poll !== undefined });
    this.#onChange(poll);
  }

  /**
   * Runs one effect for the poll of that step. Requests go out only in a live class.
   */
  #run(effect: PollEffect, poll: Poll) {
    const { store, timeline } = this.#session;
    const { id, selectedChoiceId: choiceId } = poll;
    if (effect === 'opened') this.#report(chatEvents.POLL_VIEWED);
    if (effect === 'requestShares' && this.#isLive) store.dispatch(socketGetPoll({ questionId: id }));
    if (effect === 'requestRank') {
      // A recording has no room to ask for a rank, so the poll closes at once.
      if (this.#isLive) store.dispatch(socketGetPollLeaderboardMyRank({ pollId: id }));
      else this.send({ type: 'close', id });
    }
    if (effect !== 'answered' || choiceId === undefined) return;
    this.#report(chatEvents.POLL_ANSWERED, {
      [chatProperties.IS_ANSWER_CORRECT]: poll.answer && isSameId(correctChoiceOf(poll)?.id, choiceId),
    });
    // The choice waits in the store as unsent until a message from the room shows that it has the
    // answer, and `#processMessage` then confirms it.
    if (this.#isLive) return void store.dispatch(setUnsentPollAnswer({ pollId: id, choiceId }));
    const recorded = timeline.pollChangeEventsMap.get(String(id));
    // Marks the entry on the timeline itself, which is read again when the video reaches this poll
    // another time.
    if (recorded) recorded.isAnswered = true;
    // Nobody confirms an answer in a recording, so it counts immediately.
    this.send({ type: 'counted', id });
  }

  #report(name: string, properties: UnknownRecord = {}) {
    const { lessonData, isDownloaded } = this.#session.state.classData;
    const watchData = getLessonWatchDataForSegment(lessonData, isDownloaded, this.#isLive);
    SegmentEventManager.sendEvent(name, { ...watchData, ...properties }, [
      sourceTypes.LIVE,
      sourceTypes.REPLAY,
    ]);
  }

  #processMessage({ payload, fields }: ClassSocketDataMessage) {
    const { dispatch } = this.#session.store;
    const message = readRecord(payload);
    const { action, leader_board, my_stats } = message;
    if (action === 'SHARE_LEADER_BOARD') {
      this.#stopRankRequest?.();
      // The random delay keeps the learners of a class from all asking at the same moment. A
      // repeated share replaces the pending request.
      this.#stopRankRequest = this.#scope.after(randomSpread(), () =>
        dispatch(socketGetClassLeaderboardMyRand()),
      );
    } else if (action === 'CLASS_LEADERBOARD_MY_RANK' && Array.isArray(leader_board)) {
      dismissKeyboard();
      dispatch(openGlobalLeaderBoard(leader_board, my_stats));
    } else if (action === 'CLOSE_LEADER_BOARD') {
      // Without this, a request still waiting would go out after the close, and its response would
      // open the ranking again.
      this.#stopRankRequest?.();
      dispatch(closeGlobalLeaderBoard());
    } else {
      const event = readPollMessage(
        message,
        this.#session.state.classData.userId,
        readTime(fields.updated_at),
      );
      // Either the room reports the learner's answer, or it reopens a poll with a choice already
      // in it. Both show that the answer has arrived.
      const hasAnswer =
        event?.type === 'record' || (event?.type === 'open' && event.selectedChoiceId !== undefined);
      if (hasAnswer) dispatch(confirmPollAnswer(event.id));
      this.send(event);
      if (event?.type === 'open') this.#unlisted = undefined;
      // Goes on only for shares of the poll that is still marked after a reconnect.
      if (event?.type !== 'shares' || !isSameId(event.id, this.#unlisted)) return;
      this.#unlisted = undefined;
      this.send({ type: 'ended', id: event.id, spread: randomSpread() });
    }
  }

  #followVideo() {
    this.send({ type: isVideoRunning(this.#session.state) ? 'resume' : 'pause' });
  }

  #onReceivePollData({ plugin, data: { e, data } }: ClassEvent) {
    if (plugin !== PLUGINS.Poll) return;
    const id = readText(readRecord(data).id);
    if (e === EVENTS.OPEN_POLL) {
      const { timeline, state } = this.#session;
      this.send(convertPollDataEvent(id, timeline.pollChangeEventsMap.get(id), state.screen.playbackSpeed));
      // A poll can open while the video stands still, so the machine is told the current state
      // right away and not just at the next change.
      this.#followVideo();
    }
    if (e === EVENTS.CLOSE_POLL) this.send({ type: 'close', id });
  }
}
