/*
 * Decides which buttons a handout gets, with their text and state, from the kind of its details
 * and from what the learner has done. Expiry is checked first, then the kinds are tried in turn. A
 * static handout falls through to the end and takes its buttons from its own CTA settings. Nothing
 * is stored or sent here: `action` merely names what a press stands for.
 */
import {
  getVisibleCta,
  type HandoutCta,
  type HandoutRecord,
  hasHandoutExpired,
  isBatchHandoutModel,
  isCompeteHandoutModel,
  isVantorHandoutModel,
  UserActivity,
} from '@kovani/class-player/store/models/handout';
import { HANDOUTS } from './handoutTexts';

/** Where a handout is shown. The texts go to analytics. */
export enum HandoutVariant {
  BOTTOMSHEET = 'Bottom Sheet',
  HANDOUTS_TAB = 'Handout Tab',
}

export interface HandoutButton {
  readonly action: 'enrol' | 'showInterest' | 'openLink';
  readonly text: string;
  /** The learner can still act. */
  readonly shouldShowPositiveAction: boolean;
  readonly hasTick: boolean;
  readonly isLoading: boolean;
}

interface Buttons {
  readonly primary?: HandoutButton;
  readonly secondary?: HandoutButton;
}

/** An expired handout has no buttons. */
export function getHandoutButtons(handout: HandoutRecord, variant: HandoutVariant): Buttons {
  const { details, isLoading } = handout;
  if (hasHandoutExpired(handout)) return {};
  const only = (action: HandoutButton['action'], isDone: boolean, active: string, done: string): Buttons => ({
    primary: {
      action,
      text: isDone ? done : active,
      shouldShowPositiveAction: !isDone,
      hasTick: isDone,
      isLoading,
    },
  });

  // Must come before the plain batch check below, which would offer a subscriber mere interest.
  // Enrolment alone counts here: an interested subscriber who hasn't enrolled still sees `Enrol`.
  if (isVantorHandoutModel(details) || (isBatchHandoutModel(details) && details.hasSubscriptionForBatch)) {
    return only('enrol', details.isEnrolled, HANDOUTS.ENROLL, HANDOUTS.ENROLLED);
  }
  if (isBatchHandoutModel(details)) {
    return variant === HandoutVariant.BOTTOMSHEET
      ? only('showInterest', details.isInterested, HANDOUTS.REMIND_LATER, HANDOUTS.REMIND_USER)
      : only('showInterest', details.isInterested, HANDOUTS.I_AM_INTERESTED, HANDOUTS.INTERESTED);
  }
  if (isCompeteHandoutModel(details)) {
    const { isInterested, activeText, inactiveText } = details;
    return only(
      'showInterest',
      isInterested,
      activeText || HANDOUTS.I_AM_INTERESTED,
      inactiveText || HANDOUTS.INTERESTED,
    );
  }

  // Without a visible CTA there are no buttons, even if their texts are set.
  const visible = getVisibleCta(details);
  if (!visible) return {};
  const { primary, secondary } = details.ctaInfo;
  // Showing interest uses up a CTA of type INTEREST; one of another type keeps its active text
  // afterwards.
  const stateOf = ({ type }: HandoutCta) => ({
    shouldShowPositiveAction: type !== UserActivity.INTEREST || !details.isInterested,
    hasTick: visible.isActionPerformed,
    isLoading: isLoading && primary?.type === UserActivity.IS_LINK_PRESENT,
  });
  return {
    primary: primary && {
      action: 'showInterest',
      text: stateOf(primary).shouldShowPositiveAction ? primary.activeText : primary.inactiveText,
      ...stateOf(primary),
    },
    secondary: secondary && { action: 'openLink', text: secondary.activeText, ...stateOf(secondary) },
  };
}
