/*
 * Keeps the doubts of one class room: scripted ones that come due as class time passes, and those
 * that learners or the controls add. Each doubt carries its own times of asking and solving, and
 * questionRecord turns it into the wire record for a given moment, so the same list serves the
 * live room and the recording. Commands and controls change the shared list and then broadcast
 * what changed, while onTime announces what the script brings. A learner who loads the list gets
 * it page by page, newest first.
 */
import { QUESTION_MODAL } from '@kovani/class-player/store/models/doubt';
import { readNumber, readText } from '@kovani/platform/read';
import { DOUBTS } from '../lesson/chatLines';
import { LESSON_SECONDS, slideUid } from '../lesson/outline';
import type { RoomFeature, Sender } from './ChatRoom';
import { classmateSender } from './senders';

/** The educator solves a doubt with this many upvotes, this long after it was asked. */
const SOLVED_FROM_UPVOTES = 9;
/**
 * Added to the asking time. A doubt asked at 100 s with 9 upvotes is solved at 190,000 ms; with 8
 * it stays open until a control solves it.
 */
const SOLVED_AFTER_MS = 90_000;
const ONLY_SOLVED = 2;

interface Doubt {
  readonly number: number;
  /** Class time in milliseconds. */
  readonly askedAt: number;
  /**
   * Class time in milliseconds, or Infinity while no solution is planned, so that comparing it
   * with the current time is enough to tell whether the doubt is solved.
   */
  solvedAt: number;
  readonly sender: Sender;
  readonly text: string;
  readonly image?: string;
  readonly slideUid: string;
  readonly upvotes: number;
  /**
   * Uids of those who voted in this room. They count on top of the fixed `upvotes`, and the set
   * keeps a repeated vote from counting twice.
   */
  readonly voters: Set<string>;
}

/** A longer class repeats the lesson, but nobody asks the same twice. */
const scriptedDoubts = (): Doubt[] =>
  DOUBTS.map(({ at, asker, slide, upvotes, text }, index) => ({
    number: index + 1,
    askedAt: at * 1000,
    solvedAt: upvotes >= SOLVED_FROM_UPVOTES ? at * 1000 + SOLVED_AFTER_MS : Infinity,
    sender: classmateSender(asker),
    text,
    slideUid: slideUid(slide),
    upvotes,
    voters: new Set<string>(),
  }));

/**
 * Votes and solutions name a doubt by this id, while a skip names it by the question id below; the
 * two are not interchangeable.
 */
const messageId = ({ number }: Doubt) => `MSG-Q${number}`;
const questionId = ({ number }: Doubt) => `Q${number}`;

/**
 * Shows the doubt as it stands at `time`. The content is JSON inside JSON, so a reader has to
 * parse `question` and then its `text`. The score is the asking time plus a fraction from the
 * number, which orders doubts of the same millisecond: doubt 3 asked at 120 s scores 120000.003.
 */
function questionRecord(doubt: Doubt, time: number, viewer = '') {
  const { number, sender, text, image, voters } = doubt;
  const content = { question_id: questionId(doubt), description: text, links: image ? [image] : [] };
  const isSolved = doubt.solvedAt <= time;
  return {
    id: number,
    question: JSON.stringify({ id: messageId(doubt), sender, text: JSON.stringify(content) }),
    is_voted: voters.has(viewer),
    is_solved: isSolved,
    ...(isSolved && { slide_uid: doubt.slideUid }),
    vote_count: doubt.upvotes + voters.size,
    score: doubt.askedAt + number / 1000,
  };
}

/** Newest first. */
const questionRecords = (doubts: readonly Doubt[], time: number, viewer?: string) =>
  doubts
    .filter(({ askedAt }) => askedAt <= time)
    .map((doubt) => questionRecord(doubt, time, viewer))
    .sort((one, other) => other.score - one.score);

/** What the replay chat service holds of a recorded class. */
export const recordedQuestions = () => questionRecords(scriptedDoubts(), LESSON_SECONDS * 1000);

/** Moderation signs the text, so that the room can refuse a doubt that wasn't checked. */
export const moderationToken = (uid: string, text: string) => `checked-${uid}-${text.length}`;

export const doubtsFeature: RoomFeature = (room) => {
  const { classroom } = room;
  let doubts = scriptedDoubts();
  let isEnabled = true;
  const announce = (action: string, payload?: unknown, sender?: Sender) =>
    room.broadcast({ type: 'QNA', action, payload, sender });
  // The record is taken at the moment of asking, so a doubt with a later solution is still
  // announced as unsolved.
  const announceAsked = (doubt: Doubt) =>
    announce('ASK_QUESTION', { full_response: questionRecord(doubt, doubt.askedAt) }, doubt.sender);
  const announceSolved = (doubt: Doubt) => announce('ANSWER_QUESTION', { question_id: messageId(doubt) });
  // The doubt that the controls act on, or undefined if none has been asked yet. Scripted doubts
  // of the future are already in the list and must be left out. The sort works on the filtered
  // copy, so the shared list keeps its order.
  const newest = () =>
    doubts
      .filter(({ askedAt }) => askedAt <= classroom.elapsed)
      .sort((a, b) => a.askedAt - b.askedAt)
      .at(-1);

  function ask(sender: Sender, text: string, image?: string) {
    // One above the highest number rather than the length, because skipping removes doubts: with 1
    // to 5 and 3 skipped, the length would give 5 again, but this gives 6.
    const number = Math.max(0, ...doubts.map((doubt) => doubt.number)) + 1;
    // The asker counts as the first voter, so a new doubt starts with one vote.
    const voters = new Set([sender.uid]);
    const askedAt = classroom.elapsed;
    const doubt = {
      number,
      askedAt,
      solvedAt: Infinity,
      sender,
      text,
      image,
      slideUid: '',
      upvotes: 0,
      voters,
    };
    doubts.push(doubt);
    announceAsked(doubt);
  }

  // An id that matches no doubt is ignored. Taking a vote back removes just the sender's own, so
  // the count can't fall below the scripted upvotes.
  function vote(action: string, sender: Sender, id: unknown) {
    const doubt = doubts.find((one) => messageId(one) === id);
    if (!doubt) return;
    if (action === 'UPVOTE_QUESTION') doubt.voters.add(sender.uid);
    else doubt.voters.delete(sender.uid);
    announce(action, questionRecord(doubt, classroom.elapsed), sender);
  }

  return {
    onJoin: (member) =>
      member.send({ type: 'CLASS_CONFIGURATION', payload: { questionsEnabled: isEnabled } }),
    // The span excludes `from` and includes `to`, so spans that follow each other announce a
    // moment once: a doubt of 5000 belongs to 4000–5000, not to 5000–6000.
    onTime(from, to) {
      for (const doubt of doubts) {
        // Only scripted doubts have a slide; the others were announced when they were asked.
        if (!doubt.slideUid) continue;
        if (doubt.askedAt > from && doubt.askedAt <= to) announceAsked(doubt);
        if (doubt.solvedAt > from && doubt.solvedAt <= to) announceSolved(doubt);
      }
    },
    commands: {
      GET_QUESTIONS(member, { from_score, filter_case }) {
        // A negative score asks for the first page. After that the client passes the last score it
        // has, and the strict comparison below keeps that doubt from being sent again.
        const below = readNumber(from_score) < 0 ? Infinity : readNumber(from_score);
        const all =
          filter_case === ONLY_SOLVED
            ? recordedQuestions().filter(({ is_solved }) => is_solved)
            : questionRecords(doubts, classroom.elapsed, member.sender.uid);
        const page = all.filter(({ score }) => score < below).slice(0, QUESTION_MODAL.DOUBTS_LIST_LIMIT);
        // An empty page is sent as null, not as an empty list.
        member.send({ type: 'QNA', action: 'GET_QUESTIONS', payload: page.length > 0 ? page : null });
      },
      // The token is worked out again from the sender's uid and the text, so one made for another
      // learner doesn't match. The refusal goes to the sender alone and is the same when doubts
      // are switched off.
      ASK_QUESTION(member, args) {
        const text = readText(args.text);
        if (isEnabled && args.token === moderationToken(member.sender.uid, text)) {
          ask(member.sender, text, readText(args.image_link));
        } else {
          member.sendFrame({ type: 'INFO', error: 'The doubt was not accepted' });
        }
      },
      UPVOTE_QUESTION: ({ sender }, args) => vote('UPVOTE_QUESTION', sender, args.question_id),
      DOWNVOTE_QUESTION: ({ sender }, args) => vote('DOWNVOTE_QUESTION', sender, args.question_id),
    },
    controls: {
      askDoubt: ({ text }) => ask(classmateSender(7), readText(text, 'Is cytokinesis a part of mitosis?')),
      solveDoubt() {
        const doubt = newest();
        if (!doubt) return;
        // Replaces the scripted time, so that records made from now on show the doubt as solved.
        doubt.solvedAt = classroom.elapsed;
        announceSolved(doubt);
      },
      skipDoubt() {
        const doubt = newest();
        // If nothing has been asked yet, `doubt` is undefined, the filter keeps the whole list and
        // nothing is announced.
        doubts = doubts.filter((other) => other !== doubt);
        if (doubt) announce('SKIP_QUESTION', { id: questionId(doubt) });
      },
      switchDoubts({ on }) {
        // Anything but true switches doubts off. The flag blocks the learners' command, but not
        // the askDoubt control.
        isEnabled = on === true;
        announce(isEnabled ? 'ENABLE_QUESTION' : 'DISABLE_QUESTION');
      },
    },
  };
};
