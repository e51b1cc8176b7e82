/*
 * Offers a call about the current goal's subscription if the store's talk status for that goal is
 * SHOW, and otherwise renders nothing. It gathers goal, talk status, questions and user from the
 * store, passes finished texts and the credit total to the content component, and sends analytics
 * for display, tap and closing.
 */
import { ANALYTICS_EVENT_NAMES as EVENTS } from '@kovani/app/analytics/eventNames';
import { talkEventProperties } from '@kovani/app/analytics/talkEvents';
import { sendSegmentEvent } from '@kovani/app/analytics/transports';
import { TALK_TO_KOVANI_CONSTANTS } from '@kovani/app/store/salesSheets/talkConstants';
import {
  selectCurrentGoal,
  selectTalkQuestions,
  selectTalkStatus,
  selectUser,
  type UserRootState,
} from '@kovani/app/store/slices/user';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { useRef } from 'react';
import { useSelector } from 'react-redux';
import { useKvTheme } from '../../primitives/KvPrimitives';
import { TalkToKovaniBSContent } from './TalkToKovaniBSContent';

interface Props {
  readonly onCallPress: () => void;
  readonly onClose: () => void;
}

/** Offers a learner without a subscription a call from the sales team. */
export function TalkToKovaniBS({ onCallPress, onClose }: Props) {
  const goal = useSelector(selectCurrentGoal);
  const goalUid = goal?.uid ?? '';
  const talk = useSelector((state: UserRootState) => selectTalkStatus(state, goalUid));
  // May be missing, which counts as no questions: the total is then 0. Credits of 5 and 10 give
  // 15.
  const questions = useSelector((state: UserRootState) => selectTalkQuestions(state, goalUid));
  const user = useSelector(selectUser);
  const { dark } = useKvTheme();
  // Names of the events already sent. A ref outlasts renders without causing one; a new mount
  // starts empty.
  const sent = useRef(new Set<string>());

  // Comes after the hooks, which must run on each render; that is why they also cope without a
  // goal.
  if (!goal || talk?.state !== TALK_TO_KOVANI_CONSTANTS.TalkState.SHOW) return null;

  const send = (name: string) => sendSegmentEvent(name, talkEventProperties(goal, user, talk));
  // For events that count once per mount, even if the content mounts or closes again.
  const sendOnce = (name: string) => {
    if (!sent.current.has(name)) send(name);
    sent.current.add(name);
  };
  return (
    <TalkToKovaniBSContent
      title={`Need help with\n${goal.name} Subscription?`}
      subtitle="Talk to our experts who will guide you with all you need to crack it"
      imageUrl={formatUtils.getImageUrl(dark ? 'ttk-stars-v3-dark.png' : 'ttk/ttk-stars-v3.png')}
      totalCredits={(questions ?? []).reduce((sum, { credit }) => sum + credit, 0)}
      onContentMount={() => sendOnce(EVENTS.TTK_BS_DISPLAYED)}
      onCallPress={() => {
        // Sent on each tap, unlike display and closing, and before the owner's callback, which may
        // remove the sheet.
        send(EVENTS.TTK_BS_CONTACT_CLICKED);
        onCallPress();
      }}
      onClose={() => {
        sendOnce(EVENTS.TTK_BS_CLOSED);
        onClose();
      }}
    />
  );
}
