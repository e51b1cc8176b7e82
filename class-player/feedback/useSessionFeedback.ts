/*
 * Loads a feedback form and posts the learner's answer to it. The effect requests the form for the
 * current options URL and keeps the promise in a ref. Submitting waits on that same promise, so an
 * answer given before the form arrives doesn't start a second request. The step goes from editing
 * to sending, then to sent or failed, and the analytics callback runs only after a successful
 * post.
 */
import { segmentEventDefaults } from '@kovani/class-player/analytics/names/segmentNames';
import { FeedbackTypes } from '@kovani/class-player/constants/codes';
import { addMultipleParameter } from '@kovani/class-player/requests/addMultipleParameter';
import {
  type FeedbackForm,
  type FeedbackReason,
  fetchFeedbackForm,
  postFeedback,
} from '@kovani/class-player/requests/feedbackService';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { useEffect, useRef, useState } from 'react';
import type { FeedbackSubject, FeedbackType } from './feedbackStrings';

export interface SessionFeedbackProps extends FeedbackSubject {
  /** The mentoring session or the solution. */
  readonly objectUid: string;
  readonly feedbackType: FeedbackType;
  readonly sendFeedbackEvent: (kind: 'Liked' | 'Disliked', reasons: string, comment: string) => void;
}

/**
 * The doubt-browse flag wins: isQMVForSales has an effect only when isDoubtBrowse is falsy. The
 * object's uid goes into the query, so another object means another URL and makes the hook's
 * effect run again.
 */
function optionsUrl({ isDoubtBrowse, isQMVForSales, objectUid }: SessionFeedbackProps): string {
  const mentoring = isQMVForSales ? 'QMV_FOR_SALES' : 'LIVE_MENTORING_FEEDBACK_OPTIONS_URL';
  const url = getUrl(isDoubtBrowse ? 'DOUBT_BROWSE_FEEDBACK_OPTIONS_URL' : mentoring);
  return addMultipleParameter(url, { object_uid: objectUid });
}

/** Loads the session's feedback form and sends the answer. */
export function useSessionFeedback(props: SessionFeedbackProps) {
  const url = optionsUrl(props);
  const request = useRef<Promise<FeedbackForm | undefined>>(undefined);
  const [loaded, setLoaded] = useState<{ readonly form?: FeedbackForm }>();
  const [step, setStep] = useState<'editing' | 'sending' | 'failed' | 'sent'>('editing');
  useEffect(() => {
    const own = fetchFeedbackForm(url);
    request.current = own;
    // A reply counts only while its request is the latest, so a slow form for an earlier URL can't
    // replace a newer one. A request that resolves to undefined still sets the wrapper object,
    // which ends isLoading with no form.
    own.then((form) => request.current === own && setLoaded({ form }));
  }, [url]);

  async function submit(reasons: readonly FeedbackReason[], comment: string) {
    dismissKeyboard();
    setStep('sending');
    // The answer goes to the form's own URL, so a form that didn't load is asked for again.
    const form = (await request.current) ?? (await fetchFeedbackForm(url));
    const isLiked = props.feedbackType === FeedbackTypes.POSITIVE;
    const isSent =
      form && (await postFeedback(form, { objectId: props.objectUid, isLiked, reasons, comment }));
    setStep(isSent ? 'sent' : 'failed');
    if (!isSent) return;
    // Reasons named A and B are sent as "A,B"; with no reasons the join is empty and NA takes its
    // place.
    const names = reasons.map(({ name }) => name).join(',') || segmentEventDefaults.NA;
    props.sendFeedbackEvent(isLiked ? 'Liked' : 'Disliked', names, comment.trim());
  }

  return { form: loaded?.form, isLoading: !loaded, step, submit };
}
