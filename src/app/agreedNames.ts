/**
 * Names of the app's agreed interface that the app itself doesn't use. They stay because code outside this repository
 * may be written against them. Any other export that only tests or the sample use, or nobody, fails `npm run check`,
 * unless `@internal` marks it as meant for them.
 */
export {
  CHECKOUT_CHANGE_DURATION,
  CHECKOUT_PAYMENT_FAILED,
  CHECKOUT_PAYMENT_PENDING,
  CHECKOUT_PAYMENT_SUCCESSFUL,
  CHECKOUT_PIP_SUCCESSFUL,
  END_DATE_COMMON,
  ENTITY_TITLE,
  ENTITY_TYPE,
  ENTITY_UID,
  START_DATE_COMMON,
} from '@kovani/app/analytics/catalogues/checkoutAnalytics';
export {
  SEE_ALL_BATCHES,
  SEE_ALL_TRIAL_CLASS,
} from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
export {
  PRACTICE_DONE,
  PRACTICE_FEEDBACK_SUBMITTED,
  PRACTICE_INCORRECT_QUESTION_SESSION_END,
  PRACTICE_LATER,
  PRACTICE_MORE_CLICKED,
  PRACTICE_NOW,
  PRACTICE_QUESTION_REVIEW_REASON_SUBMIT,
  PRACTICE_QUESTION_REVIEW_SUBMIT,
  PRACTICE_QUESTION_SKIP_REASON,
  PRACTICE_SECTION_CLICKED,
  PRACTICE_SUMMARY_VIEWED,
  PRACTICE_USER_ENDED,
} from '@kovani/app/analytics/catalogues/practiceAnalytics';
export { DARK_MODE } from '@kovani/app/analytics/catalogues/profileTabAnalytics';
export { LIVE_QUIZ_CLICKED, NA_VALUE } from '@kovani/app/analytics/catalogues/quizAnalytics';
export {
  EVENT_SCHOLARSHIP_TEST_PREFERENCE,
  NA_VALUE as TEST_NA_VALUE,
} from '@kovani/app/analytics/catalogues/testAnalytics';
export {
  TEST_SERIES_COMPLETED_TEST_NAME_CLICKED,
  TEST_SERIES_UPDATES,
  TEST_SERIES_UPDATES_FILE_DOWNLOAD,
} from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
export { EVENT_VANTOR_PAST_CLICKED } from '@kovani/app/analytics/catalogues/vantorAnalytics';
export { VIDEO_TYPE_YOUTUBE } from '@kovani/app/models/course/Lesson';
export { default as RecommendedEducators } from '@kovani/app/models/feed/RecommendedEducators';
export * from '@kovani/app/models/practice/questionFacts';
export { EVALUATION_STATE_DONE, UPLOAD_STATUS_DECLINED } from '@kovani/app/models/quiz/subjective';
export {
  CardInputPlaceholders,
  CREDIT_CARD_ERROR_TYPE,
  CREDIT_CARD_RES_TYPE,
  DEBIT_CARD_ERROR_TYPE,
  DEBIT_CARD_RES_TYPE,
  GOOGLE_PAY,
  getJuspayFormData,
  PAYTM,
  PaymentMethodType,
  PHONEPE,
  paymentMethodHelper,
  WALLET_PAYMENT_TYPE,
} from '@kovani/app/models/subscription/paymentMethods';
export {
  getBundlePlansText,
  getGoalName,
  getWalletsSubHeading,
  isLocalAndApiPaymentDataSame,
} from '@kovani/app/models/subscription/subscriptionTexts';
export { WARNING_STATE } from '@kovani/app/models/subscription/subscriptionTypes';
export { default as NamedRef } from '@kovani/app/models/topology/NamedRef';
export { ONBOARDING_STATUS_NEW } from '@kovani/app/models/topology/topologyHelpers';
export { BASE_URL, REDIRECTION_BASE_URL } from '@kovani/app/navigation/navigationHelper';
export {
  newHeight,
  popularHeight,
  SHADOW_HEIGHT,
} from '@kovani/app/screens/Payment/planSelection/classic/geometry';
export { getOneMonthPriceWithReferral } from '@kovani/app/screens/Payment/planSelection/codePrices';
export { getFullEventResponse } from '@kovani/app/services/appContext';
export { getSubscriptionDeeplinkPath } from '@kovani/app/services/endpoints/checkout';
export { getEducatorUrlForGoal, getListsUrlForGoal } from '@kovani/app/services/endpoints/topology';
export {
  EVENT_BUS_COURSE_UNENROLL,
  EVENT_BUS_FOLLOW_USER_PROFILE_SCREEN,
  EVENT_BUS_REFRESH_COURSE_PAGE_LESSONS,
  EVENT_BUS_REFRESH_QUIZ,
  EVENT_BUS_REFRESH_SAVED_STATS,
  EVENT_BUS_SHOW_CALLBACK_BOTTOMSHEET,
  EVENT_BUS_UPDATE_LESSONS_DOWNLOAD_STATES,
  EVENT_BUS_UPDATE_SIMILAR_EDUCATORS,
  EVENT_LIVE_CLASS_BACK,
  EVENT_REFRESH_BOOKING_CONFIRMATION_BS,
  EVENT_SET_ACCESS_CONTROL,
} from '@kovani/app/services/eventBus';
export { DEFAULT_SKYRAIL_URL } from '@kovani/app/services/servers';
export {
  CONTEST_INTRO_MODAL_SHOWN,
  HAS_REDIRECTED_TO_PLAYSTORE,
  IS_FEATURE_BATCH_CARAOUSEL_ANIM_SHOWN,
  IS_RATING_BANNER_ACTION_PRESSED,
  IS_SIGNUP_WALL_AT_APP_START,
  LAST_PART_PAYMENT_DATA,
} from '@kovani/app/services/storage';
export { clearStorageKey, getFeatureState, setFeatureState } from '@kovani/app/services/storedState';
export {
  getDownloadedCoursesObject,
  getDownloadedLessonsObject,
  lessonDownloadItemUpdate,
  mergeLocalDownloadCourseWithApiModel,
  mergeLocalDownloadLessonWithApiModel,
} from '@kovani/app/store/downloadedItems';
export * from '@kovani/app/store/markActions';
export { getStreakHistory } from '@kovani/app/store/slices/creditStreak';
export { getTopologyCategories } from '@kovani/app/store/slices/explore';
export { createLearnerSupportTicket } from '@kovani/app/store/slices/feedback';
export { getAllArticlesInCategory, resetTickets } from '@kovani/app/store/slices/freshdesk';
export {
  FEED_TYPE_FOLLOWED_USERS_EDUCATORS_TO_FOLLOW,
  FEED_TYPE_POPULARS_COURSES_GOAL,
  FEED_TYPE_RECENT_COURSES,
  getDynamicListFeed,
  getHomeFeed,
} from '@kovani/app/store/slices/homeFeed';
export {
  getListCourses,
  getListEducators,
  resetListCoursesData,
  updateListDetail,
} from '@kovani/app/store/slices/lists';
export {
  getNotifications,
  markNotificationsAsRead,
  resetNotifications,
} from '@kovani/app/store/slices/notifications';
export { resetPracticeSet } from '@kovani/app/store/slices/practiceSet';
export {
  updateLessonDownloadStatus,
  updateLessonDownloadStatusInDownloads,
} from '@kovani/app/store/slices/profile';
export {
  getEducatorLists,
  updateProfileBatchCourseEnrollments,
  updateProfileZelraCourseEnrollments,
} from '@kovani/app/store/slices/profile/educators';
export { markAppRatingShown } from '@kovani/app/store/slices/profile/learners';
export {
  getContinueWatchingCourses,
  getLibrary,
  resetContinueWatching,
  resetLibrary,
  updateContinueWatchingDownloadStatus,
  updateDownloadState,
  updateRemoveItemFromLibrary,
} from '@kovani/app/store/slices/profile/library';
export {
  getCreatedList,
  getSavedLists,
  resetCreatedList,
  resetSavedList,
  updateCourseExistsInList,
} from '@kovani/app/store/slices/profile/ownLists';
export { submitPlagiarism } from '@kovani/app/store/slices/profile/reports';
export { fetchAllSavedItems } from '@kovani/app/store/slices/save';
export { getAutoCompleteData } from '@kovani/app/store/slices/search';
export { getSubscriptionFeaturesSorvexFail } from '@kovani/app/store/slices/sorvex';
export { getChannelStories } from '@kovani/app/store/slices/stories';
export { fetchResultData } from '@kovani/app/store/slices/subjectiveTest';
export { getCompletedCourses, getMoreCourses } from '@kovani/app/store/slices/syllabus/courses';
export { SYLLABUS_TOPIC_MAX_LENGTH, SyllabusLevels } from '@kovani/app/store/slices/syllabus/topics';
export {
  getGoalwiseEducatorLeaderboard,
  getTopologyNodeChildren,
  getTopologyNodeChildrenCourses,
  getTopologyNodeCourses,
  getTopologyNodeLists,
  resetGoalwiseEducatorLeaderboard,
  resetTopologyNodeChildrenCoursesData,
  resetTopologyNodeCoursesData,
  resetTopologyNodeLists,
  updateLessonDownloadStatusInTopologyNodeChildrenCourses,
  updateLessonDownloadStatusInTopologyNodeCourses,
} from '@kovani/app/store/slices/topology';
export {
  getCompletedCourses as getCompletedCoursesOfUserLists,
  getCreditLogs,
  getWatchHistory as getWatchHistoryOfUserLists,
  resetCompletedCourses,
  resetWatchHistory,
  updateCompletedCoursesDownloadStatus,
  updateLessonDownloadStatus as updateLessonDownloadStatusInLists,
  updateWatchHistoryDownloadStatus,
} from '@kovani/app/store/slices/user/lists';
export {
  resetDeferredUrl,
  resetRedirectToGuestWelcome,
  setSortAndFilterTipAsShown,
  setupExperiment,
  setupOptimizelyExperiment,
  updateReportVisibilityModal,
} from '@kovani/app/store/slices/user/sessionActions';
export { addTalkRequest } from '@kovani/app/store/slices/user/talkActions';
export { setGoalFeedLanguage } from '@kovani/app/store/slices/userFeed/actions';
export {
  bookmarkItem,
  bookmarkItemWithoutGoal,
  deleteBookmarkItem,
  deleteBookmarkItemWithoutGoal,
} from '@kovani/app/store/slices/userFeed/bookmarks';
export { getUserFeed, resetUserFeed } from '@kovani/app/store/slices/userFeed/lists';
export { fetchLessonsV3 } from '@kovani/app/store/slices/zelra/courses';
export { selectCourseItems } from '@kovani/app/store/slices/zelra/downloads';
export {
  updateEnrollStatusList,
  updateEnrollStatusLocalAndRemoveConflicts,
  updateEnrollStatusTestSeriesListLocal,
} from '@kovani/app/store/slices/zelra/enrolment';
export { getZelraGoalHomeFeed } from '@kovani/app/store/slices/zelra/homeFeed';
export {
  fetchClosingSoonCourses,
  fetchEnrolledProgrammes,
  fetchLiveClasses,
  fetchLiveProgrammes,
  fetchRecentlyLaunchedCourses,
  fetchRecentlyVisitedCourses,
  fetchSpecialClassData,
  fetchSpecialClasses,
  getEnrolledCourses,
  getEnrolledCoursesV2,
  getFeatredEducatorsList,
  getGoalContinueWatchingZelraCourses,
  getGoalRecentlyStartedCourses,
  getGoalSpecialClassZelraCourses,
  getPreviouslyPurchasedZelraCourses,
  getTestSeriesList,
  getTopicAllZelraCourses,
  getTopicCompletedZelraCourses,
  getTopicOngoingZelraCourses,
  getTopicUpcomingZelraCourses,
  getWatchHistory,
} from '@kovani/app/store/slices/zelra/lists';
export { enrollOrderJuspay, fetchPaymentMethodsV3 } from '@kovani/app/store/slices/zelra/payments';
export { RESERVED_TYPES } from '@kovani/app/store/slices/zelra/reserved';
export {
  getZelraSearchFeed,
  getZelraSearchResults,
  getZelraSearchSeeAllResults,
  updateRecentSearch,
} from '@kovani/app/store/slices/zelraSearch';
export {
  custombindActionCreators,
  customDispatchAction,
  getInfiniteListDispatchAction,
  getSequentialDispatchActions,
} from '@kovani/app/store/storeHelpers';
export { SorvexIntro } from '@kovani/app/ui-components/controls/SorvexIntro';
export { KvIcon } from '@kovani/app/ui-components/icons/Icon';
export { IconTextBar } from '@kovani/app/ui-components/labels/IconTextBar';
export { TopicTag } from '@kovani/app/ui-components/labels/TopicTag';
export {
  getStyles,
  KvTouchableWithoutFeedback,
  themeStyleChooser,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
export { UpdateProgressView } from '@kovani/app/ui-components/status/UpdateProgressView';
export { DEFAULT_ERROR_STRING } from '@kovani/app/utils/constants';
export {
  formatDateMonthOnlyShortString,
  formatDateString,
  formatTimeString,
  isNew,
} from '@kovani/app/utils/dateTexts';
export {
  debounce,
  getDisplayName,
  getLiveNowCount,
  getTotalCorrect,
  isEmpty,
  isKeyEmpty,
  isRedirectionAllowedForUrl,
  paisaToRupee,
} from '@kovani/app/utils/generalUtils';
export { getAppropriateParams } from '@kovani/app/utils/getAppropriateParams';
