/*
 * Gives learners a past in live quizzes and lists the world's ended rooms. A listing seeds first:
 * a learner with history is entered into four rooms, opened on the shared live server with past
 * start times, and gets ready-made marks there. The list is then read from that same server, so it
 * can also hold ended rooms of other origin.
 */
import { DAY } from '../clock';
import { findGoal, GOAL_UIDS } from '../goals';
import type { World } from '../index';
import type { LearnerState } from '../learnerState';
import { drawQuestions } from '../questions';
import { choices } from '../random';
import type { LiveRoom } from './LiveRoom';
import { USUAL_TIMING } from './plans';
import { liveServerOf } from './rooms';

const PAST_QUIZZES = [
  ['Hostel B versus hostel C', 'Physics'],
  ['कोशिका विज्ञान: परीक्षा से पहले की आख़िरी दोहराई, सभी महत्वपूर्ण प्रश्नों के साथ', 'Biology'],
  ['Daily rapid fire', 'Chemistry'],
  ['Ten minutes before dinner', 'Physics'],
] as const;

/**
 * A state is noted here before its rooms are opened, so repeated listings add no duplicates. One
 * without history is not noted and can still be seeded later.
 */
const seeded = new WeakSet<LearnerState>();

/** A learner who has had a plan has played some quizzes, and hosted the first of them. */
function seed(world: World, state: LearnerState) {
  const { learner } = state;
  const goal = findGoal(GOAL_UIDS.medical);
  if (seeded.has(state) || !goal || !state.hasHistory) return;
  seeded.add(state);
  const server = liveServerOf(world);
  PAST_QUIZZES.forEach(([title, topic], index) => {
    const code = `P${learner.uid.slice(-2)}X0${index}`;
    const chosen = choices(code);
    // The starts lie 1.3, 4.3, 7.3 and 10.3 days before the server's now.
    const room = server.open({
      uid: `LQZ${code}`,
      code,
      title,
      topic,
      goal,
      rounds: [drawQuestions(code, 5, [1], topic, true)],
      timing: USUAL_TIMING,
      crowd: chosen.integer(4, 40),
      host: index === 0 ? learner : undefined,
      startsAt: server.now() - (index * 3 + 1.3) * DAY,
    });
    const { marks } = room.join(state);
    for (const { uid, correct } of room.questions.slice(chosen.integer(0, 1))) {
      const isCorrect = chosen.likely(0.7);
      marks.set(uid, {
        answer: correct,
        isCorrect,
        xp: isCorrect ? chosen.integer(62, 115) : -24,
        credits: isCorrect ? 3 : 0,
      });
    }
  });
}

/** The ended quizzes that a learner may have had a part in, the latest first. */
export function endedQuizzes(world: World, state: LearnerState): readonly LiveRoom[] {
  // Seeding must precede the read. The filter makes a new array, so sorting it leaves the server's
  // own order, on which `find` relies for the latest room.
  seed(world, state);
  return liveServerOf(world)
    .rooms.filter((room) => room.hasEnded && !room.plan.isContest)
    .sort((one, other) => other.startsAt - one.startsAt);
}
