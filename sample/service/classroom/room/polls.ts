/*
 * Runs the polls of a class room and ranks those who answer. Polls open through the lesson's
 * timetable or a control, collect answers while they are open, and stay in the list after closing
 * because the class leaderboard counts them all. At most one is open at a time, since opening
 * closes the one before. Times are class time, and followLesson, called on each onTime and before
 * the active poll is shown, keeps the open poll in step with it.
 */
import { readNumber, type UnknownRecord } from '@kovani/platform/read';
import { LESSON_SECONDS, POLL } from '../lesson/outline';
import type { Member, RoomFeature, Sender } from './ChatRoom';
import { classmateSender } from './senders';

const LESSON_MS = LESSON_SECONDS * 1000;
const RIVALS = 14;

interface Answer {
  readonly sender: Sender;
  readonly choice: number;
  readonly seconds: number;
}

interface Poll {
  readonly id: number;
  /** In class time. */
  readonly openedAt: number;
  /**
   * Total length, which a control can extend while the poll is open.
   */
  seconds: number;
  isOpen: boolean;
  /**
   * By uid, one answer a person. The classmates' answers are in place from the moment the poll
   * opens.
   */
  readonly answers: Map<string, Answer>;
}

/**
 * Choices count from 1, so the right label is at POLL.answer − 1.
 */
const isRight = ({ choice }: Answer) => choice === POLL.answer;

const person = ({ uid, name, image }: Sender) => ({ uid, name, image_url: image });

/** The classmates who compete; each misses a poll now and then. */
const rivalAnswers = (pollId: number): [string, Answer][] =>
  Array.from({ length: RIVALS }, (_, index) => {
    const sender = classmateSender(index);
    // The miss moves on with the poll: in poll 1 classmates 4 and 9 are wrong, in poll 2 it is 3,
    // 8 and 13.
    const choice = (index + pollId) % 5 === 0 ? POLL.answer - 1 : POLL.answer;
    // Times run from 3.25 to 14.04 seconds. As 5 and 14 share no factor, the remainders differ for
    // all 14 classmates and no two tie. In poll 1, classmate 0 takes 4.08 s and classmate 1 takes
    // 8.23 s.
    return [sender.uid, { sender, choice, seconds: 3.25 + ((index * 5 + pollId) % RIVALS) * 0.83 }];
  });

/** The lesson's poll, polls on command, and the leaderboards. */
export const pollsFeature: RoomFeature = (room) => {
  const { classroom } = room;
  const polls: Poll[] = [];
  const openPoll = () => polls.find(({ isOpen }) => isOpen);
  const pollOf = (id: unknown) => polls.find((poll) => poll.id === id);
  const message = (action: string, fields: UnknownRecord = {}) => ({
    type: 'POLL',
    updated_at: new Date(classroom.world.clock.now()).toISOString(),
    payload: { action, ...fields },
  });
  // `time` is the whole length and `poll_timer` what is left, rounded up: a poll of 30 s that
  // opened 12.4 s ago has 18 left. It is zero or less once the time is over.
  const timeOf = ({ id, openedAt, seconds }: Poll) => ({
    id,
    time: seconds,
    poll_timer: Math.ceil(seconds - (classroom.elapsed - openedAt) / 1000),
  });
  const choices = POLL.labels.map((answer, order) => ({ id: order + 1, answer, order }));
  // Adds the answers in the room to the lesson's fixed counts, so the numbers don't start from
  // zero.
  const statsOf = ({ answers }: Poll) =>
    choices.map(({ id, order }) => ({
      choice_id: id,
      count: (POLL.counts[order] ?? 0) + [...answers.values()].filter(({ choice }) => choice === id).length,
    }));

  function show(member: Member, poll: Poll) {
    // Undefined until this member has answered, and then the stats are left out too. As both
    // depend on the member, the poll is sent to each one separately instead of being broadcast.
    const choice_id = poll.answers.get(member.sender.uid)?.choice;
    const fields = {
      active: true,
      answer: POLL.labels[POLL.answer - 1],
      choices,
      choice_id,
      choice_stats: choice_id && statsOf(poll),
    };
    member.send(message('OPEN_POLL', { ...timeOf(poll), ...fields }));
  }

  function open(openedAt: number, seconds: number) {
    close();
    // Polls are never removed from the list, so the length gives an id that hasn't been used.
    const id = polls.length + 1;
    const poll = { id, openedAt, seconds, isOpen: true, answers: new Map(rivalAnswers(id)) };
    polls.push(poll);
    for (const member of room.members) show(member, poll);
  }

  function close() {
    const poll = openPoll();
    if (!poll) return;
    poll.isOpen = false;
    room.broadcast(message('CLOSE_POLL', { id: poll.id }));
  }

  /** Opens the lesson's poll if the class is within its time, and closes a poll whose time is over. */
  function followLesson() {
    const { elapsed } = classroom;
    // Start of the poll in the current repetition of the lesson. If a lesson took 1000 s with its
    // poll at 300 s, a class at 1350 s would get 1,300,000 ms.
    const start = Math.floor(elapsed / LESSON_MS) * LESSON_MS + POLL.at * 1000;
    const running = openPoll();
    // Has to come before the check for a due poll, because an expired one would still count as
    // open.
    if (running && timeOf(running).poll_timer <= 0) close();
    const isDue = elapsed >= start && elapsed < start + POLL.seconds * 1000 && classroom.state === 10;
    // The search by opening time keeps a poll that a control closed early from opening again
    // within its own time. It opens at `start`, not at the current time, so a late call leaves
    // fewer seconds on the timer.
    if (isDue && !openPoll() && !polls.some(({ openedAt }) => openedAt === start)) open(start, POLL.seconds);
  }

  // Ranks by right answers, then by the time spent on those alone: of two people with two right
  // answers, 9.5 s beats 12 s. Whoever has answered no poll isn't listed.
  function classRanking() {
    const answers = polls.flatMap((poll) => [...poll.answers.values()]);
    // Keeps one sender for each uid, however many polls that person answered.
    const senders = new Map(answers.map(({ sender }) => [sender.uid, sender]));
    return [...senders.values()]
      .map((sender) => {
        const right = answers.filter((answer) => answer.sender.uid === sender.uid && isRight(answer));
        const total_time_taken = right.reduce((sum, { seconds }) => sum + seconds, 0);
        return {
          ...person(sender),
          correct_answer_count: right.length,
          total_questions: polls.length,
          total_time_taken,
        };
      })
      .sort(
        (one, other) =>
          other.correct_answer_count - one.correct_answer_count ||
          one.total_time_taken - other.total_time_taken,
      );
  }

  return {
    commands: {
      GET_ACTIVE_POLL(member) {
        // Closes an expired poll first, so that the member isn't shown one whose time is over.
        followLesson();
        const poll = openPoll();
        if (poll) show(member, poll);
      },
      GET_POLL(member, { question_id }) {
        const poll = pollOf(question_id);
        if (poll) member.send(message('GET_POLL', { id: poll.id, choices, choice_stats: statsOf(poll) }));
      },
      RESPOND_POLL({ sender }, { poll_id, choice_id }) {
        const poll = pollOf(poll_id);
        // The first answer stands. A second one, or one for a closed or unknown poll, is dropped
        // without a reply.
        if (!poll?.isOpen || poll.answers.has(sender.uid)) return;
        const seconds = (classroom.elapsed - poll.openedAt) / 1000;
        poll.answers.set(sender.uid, { sender, choice: readNumber(choice_id), seconds });
        room.broadcast(
          message('RESPOND_POLL', {
            ...person(sender),
            poll_id: String(poll_id),
            choice_id: String(choice_id),
            time_taken: seconds,
          }),
        );
      },
      POLL_LEADERBOARD_MY_RANK(member, { poll_id }) {
        const ranked = [...(pollOf(poll_id)?.answers.values() ?? [])]
          .filter(isRight)
          .sort((one, other) => one.seconds - other.seconds);
        const leader_board = ranked.map(({ sender, seconds }) => ({
          ...person(sender),
          time_taken: seconds,
        }));
        // Counts from 1 among the right answers, fastest first. A member who was wrong or didn't
        // answer gets 0, and an unknown poll gives an empty board.
        const rank = leader_board.findIndex(({ uid }) => uid === member.sender.uid) + 1;
        member.send(
          message('POLL_LEADERBOARD_MY_RANK', { poll_id: String(poll_id), leader_board, my_stats: { rank } }),
        );
      },
      CLASS_LEADERBOARD_MY_RANK(member) {
        const leader_board = classRanking();
        const own = leader_board.find(({ uid }) => uid === member.sender.uid);
        member.send(
          message('CLASS_LEADERBOARD_MY_RANK', { leader_board, my_stats: own && { ...own, rank: -1 } }),
        );
      },
    },
    controls: {
      openPoll: ({ seconds }) => open(classroom.elapsed, readNumber(seconds, POLL.seconds)),
      extendPoll({ seconds }) {
        const poll = openPoll();
        if (!poll) return;
        // Lengthens the total, so the remaining time sent next and the moment of closing both
        // move.
        poll.seconds += readNumber(seconds, 15);
        room.broadcast(message('INCREASE_TIMER', timeOf(poll)));
      },
      closePoll: close,
      shareLeaderboard: () => room.broadcast(message('SHARE_LEADER_BOARD')),
      closeLeaderboard: () => room.broadcast(message('CLOSE_LEADER_BOARD')),
    },
    onTime: followLesson,
  };
};
