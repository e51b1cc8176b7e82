/*
 * Connects two sheets drawn by the host, the dislike form and the list of questions, to the
 * class's store. Each collects its properties once when it mounts and then waits for `onChange`,
 * whose `action` says how the sheet ended. Closing hides the sheet, resets the orientation and
 * normally resumes the clip. The exception is a dislike that failed to send: its text and choices
 * are stored, the retry sheet is shown and the clip stays paused.
 */
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import {
  setFeedbackInfo,
  setIsNegativeFeedbackBSVisible,
  setIsQuestionsListBSVisible,
  setIsRetryBsVisible,
  setSolutionFeedback,
} from '@kovani/class-player/store/slices/doubtsPlayer';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { activity } from '@kovani/platform/host';
import { HostSheet } from '@kovani/platform/host/HostSheet';
import { CLOSE_BOTTOMSHEET, type HostSheetProps } from '@kovani/platform/host/hostSheetProps';
import { readFlag, readOptionalNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import { useState } from 'react';
import { resumeClip } from './clipSwitching';
import { sendFeedbackEvent } from './doubtAnalytics';
import { isDoubtBrowse } from './doubtPlayerActions';
import { isCuratedDoubtFlow } from './solutions';

/** A back key that gets past the host's sheet closes the sheet, not the class beneath it. */
function ModalHostSheet(props: HostSheetProps) {
  // Goes through the same `onChange` as the host's own close, so both ways of closing share one
  // clean-up.
  useBackKey(() => props.onChange({ action: CLOSE_BOTTOMSHEET }));
  return <HostSheet {...props} />;
}

function negativeFeedbackProperties(state: ClassState): UnknownRecord {
  const {
    lessonData,
    feedbackExtraText,
    doubtBrowseFeedbackData: form,
    aadFeedbackData,
  } = state.doubtsPlayer;
  // `extraText` carries the comment of a failed attempt, so the learner doesn't have to type it
  // again on a retry.
  const shared = { isDoubtBrowse: isDoubtBrowse(state), extraText: feedbackExtraText };
  if (shared.isDoubtBrowse) {
    return {
      ...shared,
      feedbackOptions: form?.options ?? [],
      objectUid: form?.uid ?? '',
      object_id: readText(lessonData.solutionId),
      choiceId: form?.negativeChoiceId ?? 0,
    };
  }
  // An asked doubt's choices come in one list, so the positive ones are removed before the dislike
  // form is shown.
  return {
    ...shared,
    feedbackOptions: aadFeedbackData?.filter(({ is_positive }) => !readFlag(is_positive)) ?? [],
    solution_uid: readText(lessonData.uid),
    doubt_uid: readText(lessonData.doubtId),
    goal_uid: readText(lessonData.goalUid),
  };
}

/** The host draws the sheet and sends the feedback. */
export function NegativeFeedbackBottomSheet() {
  const session = useClass();
  const { dispatch, getState } = session.store;
  // A snapshot from mounting: later store changes don't reach the host while the learner is
  // filling in the form. A retry mounts the sheet anew and so picks up the stored comment.
  const [properties] = useState(() => negativeFeedbackProperties(getState()));

  function onChange({ action, extraText, indices }: UnknownRecord) {
    // The host's values are untyped and may be absent, so they are read as text before use.
    const [comment, choices] = [readText(extraText), readText(indices)];
    dispatch(setIsNegativeFeedbackBSVisible(false));
    activity.setOrientation?.(false);
    if (action === 'FEEDBACK_SUBMIT_FAILED') {
      // Stored before the retry sheet appears, and returning here skips the clearing and resuming
      // below.
      dispatch(setFeedbackInfo(comment, choices));
      dispatch(setIsRetryBsVisible(true));
      return;
    }
    dispatch(setFeedbackInfo());
    resumeClip(session);
    // Any other action is a plain close: the draft is gone and the clip resumed, but no feedback
    // is recorded or reported.
    if (action !== 'FEEDBACK_SUBMITTED') return;
    // No lesson id is passed, unlike for a like, since the sheet concerns the clip that is
    // current.
    dispatch(setSolutionFeedback(false));
    sendFeedbackEvent(getState(), false, 'SUBMIT', { choices, comment });
  }

  return <ModalHostSheet name="NegativeFeedbackBSManager" properties={properties} onChange={onChange} />;
}

function questionsListProperties({ doubtsPlayer }: ClassState): UnknownRecord {
  const { doubtSolutions, exerciseTitle, lessonId } = doubtsPlayer;
  const { doubtType, subjectName, exerciseName } = doubtsPlayer.lessonData;
  // The subtitle is the subject for a curated book and the exercise's name otherwise. Before the
  // solutions have loaded the list is empty rather than missing.
  return {
    questions: (doubtSolutions ?? []).map(({ lessonUid, lessonData }) => ({
      title: readText(lessonData.title),
      duration: readText(lessonData.solutionDuration),
      languageCode: 1,
      isWatched: readFlag(lessonData.isWatched),
      lessonUid,
    })),
    exerciseTitle,
    exerciseSubtitle: readText(isCuratedDoubtFlow(doubtType) ? subjectName : exerciseName),
    lessonId,
    subjectName: readText(subjectName),
  };
}

export function QuestionsListBottomSheet({
  changeSolution,
}: {
  readonly changeSolution: (index: number) => void;
}) {
  const session = useClass();
  const { store } = session;
  const [properties] = useState(() => questionsListProperties(store.getState()));

  function onChange({ action, index }: UnknownRecord) {
    resumeClip(session);
    activity.setOrientation?.(false);
    store.dispatch(setIsQuestionsListBSVisible(false));
    // Comes last, because a switch of clips may dispose this session. An unreadable index becomes
    // -1, which matches no solution.
    if (action === 'CHANGE_SOLUTION') changeSolution(readOptionalNumber(index) ?? -1);
  }

  return <ModalHostSheet name="QuestionsListBSManager" properties={properties} onChange={onChange} />;
}
