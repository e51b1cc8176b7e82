/*
 * Stacks the replay's covers and mounts them according to flags in the session's store. Later
 * siblings are drawn over earlier ones, so the feedback screen comes last and lies above the
 * footer whose answer opens it.
 */
import { LiveMentoringFeedback } from '@kovani/class-player/feedback/LiveMentoringFeedback';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { readText } from '@kovani/platform/read';
import { onDoubtFeedbackSubmitted } from '../doubtFeedback';
import { DoubtFeedbackFooter } from './DoubtFeedbackFooter';
import { DoubtQuestionView } from './DoubtQuestionView';
import { SlideView } from './SlideView';

/** The views that cover a replay's class area and controls. */
export function ReplayCovers() {
  const showSlideView = useClassSelector(({ screen }) => screen.showSlideView);
  const isFeedbackFooterOpen = useClassSelector(({ screen }) => screen.isFeedbackFooterOpen);
  return (
    <>
      <DoubtQuestionView />
      {showSlideView && <SlideView />}
      {isFeedbackFooterOpen && <DoubtFeedbackFooter />}
      <DoubtBrowseFeedback />
    </>
  );
}

function DoubtBrowseFeedback() {
  const { props, update, close } = useClass();
  const feedbackType = useClassSelector(({ screen }) => screen.doubtBrowseFeedbackType);
  // The type doubles as the open flag: nothing shows until it is set. DoubtFeedbackFooter sets it,
  // and the feedback screen can change it through setShowFeedbackScreen, so no second flag has to
  // be kept in step.
  if (!feedbackType) return null;
  return (
    <LiveMentoringFeedback
      isDoubtBrowse
      objectUid={readText(props.lessonData.solutionId)}
      feedbackType={feedbackType}
      setShowFeedbackScreen={(next) =>
        update({ doubtBrowseFeedbackType: next.isOpen ? next.feedbackType : '' })
      }
      sendFeedbackEvent={onDoubtFeedbackSubmitted}
      closeApp={(skipFeedback) => close({ skipFeedback })}
    />
  );
}
