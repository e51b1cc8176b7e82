/*
 * Declares the shape and the starting value of the flat zelra state. Its type joins the loading
 * flags, the choices shared between screens, the reserved fields and the data loaded from
 * requests. Loaded data is largely kept in maps keyed by course, test, goal or plan uid, and the
 * groups below are arranged by that key. `ZelraRootState` places the whole under `zelra`, where
 * the selectors expect it.
 */
import type Programme from '@kovani/app/models/course/Programme';
import type { BundleAddOnDetails } from '@kovani/app/models/subscription/BundleAddOnDetails';
import type { PendingPaymentStatus } from '@kovani/app/models/subscription/PendingPaymentStatus';
import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import type { UnknownRecord } from '@kovani/platform/read';
import type { ByKey } from '../../sliceTools';
import type { CourseLessons } from './lessons';
import type { FeedbackForm, GoalPricing } from './records';

/**
 * One array shared by many fields, so it must never be mutated: a push would show up in all of
 * them. `readonly` guards against this at compile time only.
 */
const NO_ROWS: readonly unknown[] = [];
/**
 * Shared in the same way as `NO_ROWS`, and so under the same rule.
 */
const NO_ENTRIES: UnknownRecord = {};

/** Fields that keep their initial value: nothing in this app writes them. */
const reservedFields = {
  liveProgrammes: NO_ROWS,
  enrolledProgrammes: NO_ROWS,
  followedProgrammes: NO_ROWS,
  featuredProgrammes: NO_ROWS,
  filters: null,
  rawData: NO_ENTRIES,
  faqs: NO_ENTRIES,
  educatorReviews: NO_ENTRIES,
  educatorDetailsWithFeedback: NO_ENTRIES,
  similarCourses: NO_ENTRIES,
  enrolling: false,
  order: null,
  countries: NO_ROWS,
  loadingCountries: false,
  zelraBonusCredit: 0,
  savedCards: null,
  paymentMethods: null,
  paymentMethodsMetaData: null,
  useJuspay: true,
  emiPlans: null,
  goalGroups: NO_ENTRIES,
  goalCourses: NO_ENTRIES,
  specialClasses: NO_ROWS,
  zelraDownloadedCourses: NO_ROWS,
  zelraUsers: NO_ENTRIES,
  loadingProfile: false,
  subscriptionStats: NO_ENTRIES,
  subscriptionOverview: NO_ENTRIES,
  scheduledClasses: NO_ROWS,
  loadingSchedule: false,
  purchaseSubscriptionResponse: NO_ENTRIES,
  zelraSubscriptionFeedbackGivenIds: NO_ROWS,
  grantTrialLoading: false,
  renewalCouponData: NO_ENTRIES,
  feedbackPageInfo: null,
  liveSpecialClasses: NO_ENTRIES,
  specialDwnldCourses: NO_ROWS,
  feedback: NO_ENTRIES,
  batchDetails: NO_ENTRIES,
  batchTopicGroup: NO_ENTRIES,
  batchTopicDetails: NO_ENTRIES,
  batchTestSeriesList: NO_ENTRIES,
  batchCoursesLessonsList: NO_ENTRIES,
  updatingBatchEnrollStatus: false,
  updatingBatchEnrollOrUnenrrollStatus: false,
  topologyChildren: NO_ENTRIES,
  validateReferralAll: NO_ENTRIES,
  scheduleCount: NO_ENTRIES,
  selectedEMIData: { status: 'incomplete' },
  selectedWalletData: null,
  partInstallmentsData: NO_ENTRIES,
  deferredLiveClassCarouselClickItem: null,
  deferredSpecialClassLessonItem: null,
  extraBlockInfo: NO_ENTRIES,
  feedbackGoalWise: NO_ENTRIES,
  zelraGoalPricingDataSave: NO_ENTRIES,
  phonePeStatus: { loaded: false },
  upiSuffix: NO_ENTRIES,
  upiSuffixRaw: NO_ENTRIES,
  shownCashPaymentThankYouScreen: NO_ENTRIES,
  liveClassInfo: NO_ENTRIES,
  netbankingError: NO_ENTRIES,
  cardError: NO_ENTRIES,
  walletError: NO_ENTRIES,
  partPaymentDataNoReferral: NO_ENTRIES,
};

/**
 * The named fields are known to be text, while other keys of the record stay unknown. This matches
 * what `recordWith(readText, ...)` returns.
 */
type Texts<Name extends string> = UnknownRecord & Readonly<Record<Name, string>>;

/** Fields that are true while their request runs. */
export interface RunningRequests {
  /**
   * Follows the `LOAD` request.
   */
  readonly loading: boolean;
  readonly loadingLessons: boolean;
  /**
   * Shared by `LOAD_ONBOARDING_COURSES` and `LOAD_RECOMMENDED_COURSES`; whichever of them ends
   * sets it to false.
   */
  readonly loadingOnboardingCourses: boolean;
  readonly loadingSubscriptionLanguages: boolean;
  readonly updatingLanguage: boolean;
  readonly updatingEnrollStatus: boolean;
  readonly updatingPlannerRemovalStatus: boolean;
  readonly partPaymentStatusLoading: boolean;
  /**
   * Optional because the initial state leaves it out, so test it for truthiness rather than
   * comparing it with false.
   */
  readonly isLoadingGoalPricing?: boolean;
}

/** Selections shared between screens. */
export interface Choices {
  /**
   * Starts at 0, as does the next field, so the first filter is selected by default.
   */
  readonly testsTabSelectedFilterIndex: number;
  readonly testsListingScreenSelectedFilterIndex: number;
  /** This field and the next are null until decided. */
  readonly shouldShowReferralBlock: boolean | null;
  /**
   * Null and false differ here: a plain falsy check would treat "undecided" as "no".
   */
  readonly shouldShowReferralPopUp: boolean | null;
  /** The plan and code kept across login; otherwise empty. */
  readonly referralData: { readonly referral?: string; readonly pricing?: SubscriptionPlan };
  readonly userPaymentSelection: UnknownRecord;
}

/**
 * The reserved fields take their types from their initial values, so one that starts as null has
 * the type null and can't be given anything else without a wider type.
 */
export interface ZelraState extends RunningRequests, Choices, Readonly<typeof reservedFields> {
  /** The error message of this slice's last failed request. */
  readonly error: string;
  /**
   * Left out of the initial state, so readers must handle undefined.
   */
  readonly selectedZelraGoalUid?: string;

  // By course
  readonly data: ByKey<Programme>;
  readonly lessons: ByKey<CourseLessons>;
  /**
   * One message for the whole slice, whereas `lessonsStatus` is kept by course.
   */
  readonly loadingLessonsError: string;
  /** Several course pages can be open at once, so each follows its own request. */
  readonly lessonsStatus: ByKey<'loading' | 'loaded' | 'failed'>;
  /** Download entries, each with its lesson in `object`. */
  readonly downloadedLessonsForCourse: ByKey<readonly UnknownRecord[]>;
  readonly downloadedCourseInfo: ByKey<UnknownRecord>;
  readonly testSeriesSummary: ByKey<UnknownRecord>;
  /**
   * `selectCourseFeedback` looks here first and then in the next map, so a uid present in both
   * yields this form.
   */
  readonly zelraCourseFeedbackData: ByKey<FeedbackForm>;
  readonly zelraTestSeriesFeedbackData: ByKey<FeedbackForm>;

  // By class or test
  readonly classInfo: ByKey<UnknownRecord>;
  readonly zelraTestFeedbackData: ByKey<FeedbackForm>;
  /**
   * A single form rather than a map by test, and absent at the start, as is the next field.
   */
  readonly zelraTestSolutionFeedbackData?: FeedbackForm;
  readonly zelraTestQuestionFeedbackData?: FeedbackForm;

  // By goal
  readonly goalInfo: ByKey<UnknownRecord & { readonly tests_count: number }>;
  /**
   * Each entry wraps its list in `results`, so readers need one step more than with a plain array.
   */
  readonly practiceSugesstions: ByKey<{ readonly results: readonly UnknownRecord[] }>;
  /**
   * One entry holds the loaded plans and both selections. Writers must merge into it, or storing
   * one part would drop the others.
   */
  readonly zelraGoalPricingData: ByKey<GoalPricing>;
  /** By goal, then by plan. */
  readonly zelraGoalPricingDataMapping: ByKey<ByKey<SubscriptionPlan>>;
  readonly pendingPaymentStatus: ByKey<PendingPaymentStatus>;
  /** The plan whose cash payment blocks the goal's purchase. The next field is the same for part payments. */
  readonly clashDataPayAsCash: ByKey<string>;
  /**
   * Kept by goal, with the uid of the blocking plan as the value. That uid then serves as the key
   * in `partPaymentStatus`.
   */
  readonly clashDataPayInParts: ByKey<string>;

  // By goal, or by the blocking plan
  readonly cashReceiptData: ByKey<UnknownRecord & { readonly has_ongoing_cash_payment: boolean }>;
  /**
   * Use `selectPartPaymentStatus` rather than indexing by goal directly, since it picks the
   * blocking plan's uid when there is one.
   */
  readonly partPaymentStatus: ByKey<UnknownRecord & { readonly is_active_part_set: boolean }>;

  // By plan
  readonly bundleAddOnData: ByKey<BundleAddOnDetails>;
  /**
   * Kept apart from `bundleAddOnData`, so that the plain add-ons stay available after a code has
   * been applied.
   */
  readonly bundleAddOnDataReferral: ByKey<BundleAddOnDetails>;

  /**
   * Empty means no error. A failed request for discounted add-ons fills it; the next such request
   * or the clear action empties it.
   */
  readonly validateReferralError: string;
  /**
   * Null means no error. Unlike the field above, it keeps the status beside the message, if the
   * error had one.
   */
  readonly validateReferralAllError: { readonly status?: number; readonly message: string } | null;
  /**
   * Partial because it starts as an empty object; both texts are there once the default referral
   * has loaded.
   */
  readonly defaultReferralData: Partial<Texts<'referral_code' | 'discount_percent'>>;
  /**
   * A success replaces all three members, while a failure or a clear changes `errorMessage` alone.
   * The data and phone number of the last success therefore survive a failed check.
   */
  readonly emiEligibility: {
    /**
     * Stored as received, without a reader, so narrow it before use.
     */
    readonly data: unknown;
    /**
     * The number that `data` belongs to; compare it before reusing the result for another phone.
     */
    readonly userPhoneNo: string | null;
    readonly errorMessage: string | null;
  };
  /** The home feed that the host app prefetches at launch. */
  readonly baseOpen: { readonly goalId: string | null; readonly isOpen: boolean };

  /**
   * Null at the start, so check it before reading `goals`.
   */
  readonly zelraGoals: { readonly goals: readonly UnknownRecord[] } | null;
  readonly states: readonly Texts<'name' | 'code'>[];
  readonly subscriptionFAQs: readonly Texts<'question' | 'answer'>[];
  readonly subscriptionLanguages: readonly Texts<'code'>[];
  /**
   * An empty text at the start stands for no selection.
   */
  readonly selectedZelraLanguage: string;
  readonly onboardingCourses: readonly UnknownRecord[];
  /**
   * Starts empty, so each of the three texts may be missing.
   */
  readonly onboardingExtras: Partial<Texts<'goal_name' | 'language_code' | 'language_name'>>;
}

/**
 * The annotation makes the compiler reject a required field that is left out. The optional ones
 * are absent on purpose: the selected goal, the solution and question forms, and the pricing flag.
 */
export const initialState: ZelraState = {
  ...reservedFields,
  loading: false,
  loadingLessons: false,
  loadingOnboardingCourses: false,
  loadingSubscriptionLanguages: false,
  updatingLanguage: false,
  updatingEnrollStatus: false,
  updatingPlannerRemovalStatus: false,
  partPaymentStatusLoading: false,
  testsTabSelectedFilterIndex: 0,
  testsListingScreenSelectedFilterIndex: 0,
  shouldShowReferralBlock: null,
  shouldShowReferralPopUp: null,
  referralData: {},
  userPaymentSelection: {},
  error: '',
  data: {},
  lessons: {},
  loadingLessonsError: '',
  lessonsStatus: {},
  downloadedLessonsForCourse: {},
  downloadedCourseInfo: {},
  testSeriesSummary: {},
  zelraCourseFeedbackData: {},
  zelraTestSeriesFeedbackData: {},
  classInfo: {},
  zelraTestFeedbackData: {},
  goalInfo: {},
  practiceSugesstions: {},
  zelraGoalPricingData: {},
  zelraGoalPricingDataMapping: {},
  pendingPaymentStatus: {},
  clashDataPayAsCash: {},
  clashDataPayInParts: {},
  cashReceiptData: {},
  partPaymentStatus: {},
  bundleAddOnData: {},
  bundleAddOnDataReferral: {},
  validateReferralError: '',
  validateReferralAllError: null,
  defaultReferralData: {},
  emiEligibility: { data: null, userPhoneNo: null, errorMessage: null },
  baseOpen: { goalId: null, isOpen: false },
  zelraGoals: null,
  states: [],
  subscriptionFAQs: [],
  subscriptionLanguages: [],
  selectedZelraLanguage: '',
  onboardingCourses: [],
  onboardingExtras: {},
};

/**
 * Names just the part that the selectors need, so a store with further slices can be passed as it
 * is.
 */
export interface ZelraRootState {
  readonly zelra: ZelraState;
}
