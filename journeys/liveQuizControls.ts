import { createService, fixtures, type SampleService } from '../sample/service';
import { runQuizCommand } from '../sample/service/world/live/commands';
import { liveServerOf } from '../sample/service/world/live/rooms';
import type { Learner } from './learner';
import { openApp } from './openApp';

/** No section ends by itself, however slow the machine is. */
const SECTION_SECONDS = 600;

export const quizHome = `/live-quiz/goal/${fixtures.goal.uid}`;

/** The controls of one quiz of a service. Nothing happens in it until the test moves it on. */
export function quizControls(service: SampleService = createService(), code = 'ABC123') {
  const run = (command: string, details: object = {}) =>
    runQuizCommand(service.world, { command, code, ...details });
  run('pace', { seconds: SECTION_SECONDS });
  run('startIn', { seconds: SECTION_SECONDS });
  return {
    service,
    run,
    /** Opens the quiz's link, and chooses English. */
    async joinByLink(launch: Parameters<typeof openApp>[0] = {}) {
      const { learner } = await openApp({ url: `${quizHome}/${code}`, ...launch }, service);
      await learner.tap('English');
      return learner;
    },
    /** Moves the server on while these phones are in the background. */
    async skipTo(to: string, ...learners: readonly Learner[]) {
      run('skip', { to });
      for (const learner of learners) await learner.leaveAndReturn();
    },
  };
}

/** Chooses the right option of the open question, and returns its letter. */
export async function chooseRight(learner: Learner, service: SampleService, code = 'ABC123') {
  const room = liveServerOf(service.world).find(code);
  const question = room?.questions[room.current.questionIndex];
  const index = question?.answers.findIndex(({ uid }) => question.correct.includes(uid)) ?? -1;
  await learner.page.getByRole('radio').nth(index).click();
  return 'ABCD'[index];
}

export const isScreenAwake = ({ page }: Learner) =>
  page.evaluate(
    () => window.sampleHost.calls.findLast(({ name }) => name === 'LiveQuiz.keepScreenActive')?.args[0],
  );
