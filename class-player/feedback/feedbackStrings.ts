/*
 * Builds the wording of the feedback footer, form and final screen from three optional flags. The
 * flags first select a noun for the thing and one for the person, which the texts then share, so a
 * new kind of subject needs a change in one place.
 */
import type { FeedbackTypes } from '@kovani/class-player/constants/codes';
import { settings } from '@kovani/platform/settings';

/**
 * The union of the values in `FeedbackTypes`, not of its keys, so it follows that constant.
 */
export type FeedbackType = (typeof FeedbackTypes)[keyof typeof FeedbackTypes];

export interface FeedbackSubject {
  readonly isDoubtBrowse?: boolean;
  readonly isK12Goal?: boolean;
  readonly isQMVForSales?: boolean;
}

/** The texts of the feedback footer and screen, for a solution, a counselling call or a mentoring session. */
export function getFeedbackStrings({ isDoubtBrowse, isK12Goal, isQMVForSales }: FeedbackSubject) {
  const thing = isDoubtBrowse ? 'solution' : 'session';
  // The sales flag wins over the K12 flag: with both set the person is a 'counsellor', with
  // neither a 'mentor'.
  const person = isQMVForSales ? 'counsellor' : isK12Goal ? 'teacher' : 'mentor';
  return {
    FEEDBACK_FOOTER: {
      TITLE: `Was this ${thing} helpful?`,
      POSITIVE_BUTTON: 'Helpful',
      NEGATIVE_BUTTON: 'Not helpful',
      DESCRIPTION: isDoubtBrowse
        ? 'Your feedback helps us improve our solutions.'
        : `Your feedback helps us and your ${person} improve.`,
    },
    FEEDBACK_SCREEN: {
      TITLE: 'Share your feedback',
      POSITIVE_PROMPT: 'What did you like?',
      NEGATIVE_PROMPT: 'What went wrong?',
      TEXT_BOX_PLACEHOLDER: 'Tell us more (optional)',
      TEXT_BOX_PLACEHOLDER_FOR_NEGATIVE_FEEDBACK: `What could your ${person} have done better?`,
      MAIL_REPORT_TEXT: 'To report inappropriate behaviour, write to',
      MAIL_ID_LEGAL: settings.legalEmail,
      SUBMIT_BUTTON: 'Submit',
      DONE_BUTTON: 'Done',
      SEND_FAILED: 'Your feedback could not be sent. Please try again.',
    },
    FEEDBACK_FINAL_SCREEN: {
      TITLE_POSITIVE: 'Thank you!',
      TITLE_NEGATIVE: 'Thanks for telling us',
      DESCRIPTION_POSITIVE: `We’re glad that this ${thing} helped you.`,
      DESCRIPTION_NEGATIVE: `We’ll use your feedback to make the next ${thing} better.`,
    },
  };
}
