/*
 * Stands in for the practice screens by sending the requests of a whole session without asking the
 * learner anything. The page's callback starts practise, which finds or creates a session, answers
 * question after question, finishes the session and then tells the app to refresh. The reminder
 * page follows the same pattern with one request.
 */
import * as api from '@kovani/app/services/endpoints/practice';
import { type PracticeAttempt, sendHostEvent } from '@kovani/platform/host';
import { readNumber, readPath, readRecord, readText } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { accessToken, type Learner } from '../service/world/learners';
import { openPage, phone } from './phoneState';

/** The host's practice pages. "Finish" sends the requests that practising there would have sent. */
export function practicePages(learner: Learner) {
  // The presence of a body chooses the method, so an empty object still makes a POST, as when
  // finishing a session.
  async function send(path: string, body?: object) {
    const response = await fetch(`${settings.apiServer}/${path}`, {
      method: body ? 'POST' : 'GET',
      body: body && JSON.stringify(body),
      headers: {
        Authorization: `Bearer ${accessToken(learner.uid)}`,
        'Content-Type': 'application/json',
        'X-Function-Name': 'practice',
      },
    });
    return readRecord(await response.json());
  }

  // The goal that the app was launched with wins over the learner's first goal. It is read at each
  // call because the launch properties change when the app is reopened.
  const goalUid = () => readText(phone.current().launch.user_default_goal_id) || (learner.goal_uids[0] ?? '');

  // An existing session is continued; otherwise a quiz gets its own session, and only then is a
  // new one made from UIDs, the topology or the goal. The number of questions is capped, so a
  // request for 50 asks for 30.
  async function sessionOf({ sessionUID, quizUID, UIDs, topologyUid, noOfQuestions }: PracticeAttempt) {
    if (sessionUID) return readText(sessionUID);
    const session = quizUID
      ? await send(api.dppSessionPath(), { quiz_uid: quizUID })
      : await send(api.practiceSessionsPath(), {
          uid: UIDs || topologyUid || goalUid(),
          no_of_questions: Math.min(30, readNumber(noOfQuestions, 10)),
          language: 1,
        });
    return readText(session.uid);
  }

  /** Chooses the first option of every question. */
  async function practise(attempt: PracticeAttempt) {
    const uid = await sessionOf(attempt);
    // Each answer's response carries the next question, and the loop ends at the first one without
    // a uid. A session that has no question left goes straight to the finish.
    for (let question = await send(api.nextQuestionPath(uid)); question.uid; ) {
      // A question without a first option that has a uid is answered with the text "4" instead.
      const attempt_list = [readText(readPath(question, 'answers.0.uid'), '4')];
      const result = await send(api.practiceAnswerPath(uid), {
        question_uid: question.uid,
        attempt_list,
        time_taken: 40,
      });
      question = readRecord(result.next_question);
    }
    await send(api.finishPracticePath(uid), {});
    // Sent after the finish request has been answered, so a refresh can read the finished session.
    sendHostEvent('refresh_practice_screen');
  }

  async function setReminder() {
    await send(api.practiceReminderPath(goalUid()), { daily_reminder_at: '19:30' });
    sendHostEvent('refresh_practice_screen_reminder');
  }

  return {
    openPracticeAttemptScreen: (attempt: PracticeAttempt) =>
      openPage({
        title: 'Practice',
        details: ['The host app asks the questions. “Finish” answers them for you.', attempt],
        callback: () => practise(attempt),
      }),
    addEditPracticeReminder: (...details: unknown[]) =>
      openPage({ title: 'Practice reminder', details, callback: setReminder }),
  };
}
