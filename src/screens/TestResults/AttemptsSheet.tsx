/*
 * Lists the attempts at a test, numbered from the oldest, and opens the results of the chosen one.
 * The title helper and the sheet number the sessions from the same reversed list, so 'Attempt 2'
 * means the same session in both. Each also copes with a current session that the quiz does not
 * list.
 */
import { shownDate } from '@kovani/app/components/testReports/TestSeriesResultsHeader';
import type { PreviousSession, Quiz } from '@kovani/app/models/quiz/Quiz';
import { marksText, outOfText } from '@kovani/app/models/quiz/testReport';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { ChoiceSheet } from '@kovani/app/ui-components/composite/sheets/ChoiceSheet';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

/**
 * Reversing works in place, so a copy is taken first to leave the quiz's own array unchanged. The
 * result is oldest first only if the sessions arrive newest first.
 */
export const oldestFirst = (quiz: Quiz) => [...quiz.previousSessions].reverse();

/** An attempt that has just ended may not be listed yet. */
export function attemptTitle(quiz: Quiz, sessionUid: string): string {
  // A session that is not found gives -1, which becomes 0 and leads to the general title. For
  // sessions C, B, A, the reversed list has B at index 1, hence 'Attempt 2'.
  const number = oldestFirst(quiz).findIndex(({ uid }) => uid === sessionUid) + 1;
  return number > 0 ? `Attempt ${number}` : 'My attempts';
}

export const startOf = (quiz: Quiz, sessionUid: string) =>
  quiz.previousSessions.find(({ uid }) => uid === sessionUid)?.start_time;

/**
 * Parts that are missing are filtered out before joining, so no stray bullet remains. Comparing
 * the score with undefined keeps a score of 0 visible.
 */
function detailOf({ score, total_marks, start_time }: PreviousSession) {
  const date = shownDate({ currentSessionStartDate: start_time });
  return [
    score !== undefined && marksText(score) + outOfText(total_marks),
    date && `${date.day} ${date.year} at ${date.time}`,
  ]
    .filter(Boolean)
    .join(' • ');
}

interface Props {
  readonly navigation: Navigation;
  readonly quiz: Quiz;
  readonly sessionUid: string;
  /** The older report is on screen, and serves every attempt without a newer one. */
  readonly isOlderReport?: boolean;
  readonly onClose: () => void;
}

/** Lists the attempts and opens the results of the chosen one. */
export function AttemptsSheet({ navigation, quiz, sessionUid, isOlderReport, onClose }: Props) {
  // The order of the checks matters: an attempt with is_es_analytics opens the new results even
  // while the older report is on screen.
  function open({ uid, quiz_uid, is_es_analytics }: PreviousSession) {
    if (is_es_analytics) navigationHelper.gotoNewTestResultsScreen(navigation, quiz_uid, uid, true);
    else if (isOlderReport || quiz.collection.programme.programme_type === T.TEST)
      navigationHelper.gotoTestResultsScreen(navigation, quiz_uid, uid, true);
    else navigationHelper.gotoQuizResultOldScreen(navigation, quiz_uid, { sessionId: uid, replace: true });
  }
  const choices = oldestFirst(quiz).map((session, index) => ({
    session,
    title: `Attempt ${index + 1}`,
    detail: detailOf(session),
    isChosen: session.uid === sessionUid,
  }));
  const isListed = choices.some(({ isChosen }) => isChosen);
  // Stands for the current attempt while it is not listed. It has no session, so choosing it opens
  // nothing.
  const unlisted = { session: undefined, title: 'This attempt', detail: '', isChosen: true };
  return (
    <ChoiceSheet
      title="My attempts"
      choices={isListed ? choices : [...choices, unlisted]}
      onChoose={({ session, isChosen }) => session && !isChosen && open(session)}
      onClose={onClose}
    />
  );
}
