/*
 * Holds up the closing of a class while its feedback form is shown. The close interceptor returns
 * true to stop the close and show the sheet, or false to let it go on. Leaving the sheet closes
 * the class a second time with skipFeedback set, which the interceptor lets through.
 */
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import { readFlag } from '@kovani/platform/read';
import { useEffect, useState } from 'react';
import { ClassFeedbackSheet } from './ClassFeedbackSheet';

/**
 * The sheet is mounted hidden along with the class, so its forms can be there before the learner
 * leaves.
 */
const PREFETCH_SECONDS = 30;

/** Delays closing the class to show its feedback sheet, if the host app doesn't ask for feedback itself. */
export function ClassFeedback() {
  const session = useClass();
  const { classData, screen } = session.state;
  const notesCount = useClassSelector(({ learnerNotes }) => learnerNotes.learnerNotes.length);
  const [show, setShow] = useState(false);
  useEffect(
    () =>
      session.interceptClose(({ skipFeedback }) => {
        // Read at the moment of closing, so a session type that arrived after the effect ran still
        // counts.
        const { sessionType } = session.state.classData;
        const isPlainClass = sessionType === 'LIVE_CLASS' || sessionType === 'REPLAY_CLASS';
        if (skipFeedback || !isPlainClass || !session.isFeedbackDue) return false;
        // The form covers the class until it closes.
        session.onPlayPauseChange(false);
        setShow(true);
        return true;
      }).remove,
    [session],
  );
  // Without skipFeedback, the interceptor could catch this close too and keep the learner in the
  // class.
  const leave = () => session.close({ skipFeedback: true });
  return (
    <ClassFeedbackSheet
      show={show}
      classId={classData.lessonId ?? ''}
      isReplay={classData.isReplay}
      isSuccessfulWatch={session.isSuccessfulWatch}
      hasClassEnded={screen.isRecordedVideoEnded || screen.classState === ClassStates.ENDED}
      isSpecial={readFlag(classData.lessonData.is_special)}
      isZelraUser={classData.isZelraUser}
      learnerNotesCount={notesCount}
      dataFetchDelay={PREFETCH_SECONDS}
      goBack={leave}
      goToSubscriptionScreen={() => (session.props.goToSubscriptionScreen ?? leave)()}
    />
  );
}
