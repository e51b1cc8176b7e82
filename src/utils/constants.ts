/** Filter chips for test lists; requests send the chip's value, not its index. */
export const courseFilters = [
  { value: 0, label: 'All' },
  { value: 2, label: 'Upcoming' },
  { value: 1, label: 'Ongoing' },
  { value: 3, label: 'Completed' },
] as const;

/** `CLASS` is the `pref_type` of the learner's class among a goal's onboarding preferences. */
export const OnboardingPreference = { CLASS: 1, DEFAULT_ONBOARDING_INDEX: 0 } as const;

/** How a learner entered a contest, as the analytics report it. */
export const ContestEnrollmentType = {
  CREDITS: 'Credits',
  CODE: 'Code',
  SUBSCRIPTION: 'Subscription',
} as const;

/** Counselling sheet timeout in seconds, used when the host app provides none. */
export const QMV_DEFAULT_TIMEOUT = 120;

export const DEFAULT_ERROR_STRING = 'Something went wrong.';

/** Placeholder for a missing analytics property. */
export const DEFAULT_EVENT_VALUE = 'NA';
