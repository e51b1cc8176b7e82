/*
 * Finds the value for a `central_state` path of the host's event schema. The screen's props are
 * asked first; if they have no value, the start of the path is looked up in a table that gives its
 * place in the store or the props, keys in braces are filled in, and the rest of the path is read
 * from there. Each step along a path also tries other spellings and places for the field, so the
 * table needs no entries for those. A path that can't be resolved gives undefined. Nothing is
 * cached, so each call sees the props and store it is given.
 */
import { getEventReponseForDataKey } from '@kovani/app/services/appContext';
import { readPath, readRecord, readText } from '@kovani/platform/read';

/**
 * Where the host's event schema finds a name of `central_state` that isn't among the screen's props: a path in
 * the store or in the screen's `props`. Braces name the prop or route parameter that holds a key. The schema
 * is written outside this app, so the names on the left can't change.
 */
const sources: Readonly<Record<string, string | readonly string[]>> = {
  // The learner
  auth: 'user.auth',
  user: 'user.data',
  userData: 'user.data',
  userFullData: 'user',
  accessControl: 'user.accessControl.{goalUid}',
  onboardingPreferences: 'user.onboardingPreferences.{goalUid}',
  talk: 'user.talk.{goalUid}',
  topicLevelFilteringExp: 'user.experiments.topic_filter_educator_profile',
  referralCodeExpVariation: 'user.experiments.referral_code_copy',
  referralCodeExpUid: 'user.experimentsUserId.referral_code_copy',
  latestStreak: 'creditStreak.latestStreak',
  streakStatus: 'creditStreak.streakStatus',
  streakLastUpdated: 'creditStreak.streakLastUpdated',
  streakDataLoading: 'creditStreak.streakDataLoading',
  streakHistory: 'props.streaks',
  'notifications.unseen': 'paginator.notifications.notifications.extra',
  notifications: 'paginator.notifications.notifications',
  currentRoute: 'nav.currentRoute',
  nav: 'nav',

  // The goal
  currentGoal: 'user.currentGoal',
  currentGoalUid: 'user.currentGoal.uid',
  selectedZelraGoalUid: 'user.currentGoal.uid',
  isSorvexAvailable: 'user.currentGoal.isSorvexAvailable',
  goalDetails: 'topology.topologyNodeSelf.{goalUid}',
  goalInfo: 'zelra.goalInfo.{goalUid}',
  userFeed: 'paginator.userFeed',
  channels: 'userFeed.channels',

  // Plans and payments
  data: 'zelra.zelraGoalPricingData.{goalUid}',
  zelraGoalPricingDataMapping: 'zelra.zelraGoalPricingDataMapping.{goalUid}',
  isLoading: 'zelra.isLoadingGoalPricing',
  error: 'zelra.error',
  validateReferralAllError: 'zelra.validateReferralAllError',
  bundleAddOnData: 'zelra.bundleAddOnData',
  bundleAddOnDataWithReferral: 'zelra.bundleAddOnDataReferral',
  useJuspay: 'zelra.useJuspay',
  goalData: 'topology.topologyNodeSelf.{goalUid}',
  priceHikeData: 'priceHike',
  sorvexData: 'user.data.sorvexSubscriptions.{goalUid}',
  pendingPaymentStatus: 'zelra.pendingPaymentStatus.{goalUid}',
  cashReceiptData: 'zelra.cashReceiptData',
  clashPayAsCashUid: 'zelra.clashDataPayAsCash.{goalUid}',
  shouldShowReferralPopUp: 'zelra.shouldShowReferralPopUp',

  // Tests, live quizzes and contests
  quizDetails: 'quiz.quizzes.{quizId}',
  isLive: 'quiz.sessionDetails.{sessionUid}.isLive',
  userTestRank: ['quiz.userTestRank.{quizId}_1', 'quiz.userTestRank.{quizId}_0'],
  quizLeaderboardLive:
    'paginator.quizNewLeaderboard.v2/quizzes/quiz/{quizId}/get_quiz_leaderboard/?is_live=1&limit=10',
  quizLeaderboardOverall:
    'paginator.quizNewLeaderboard.v2/quizzes/quiz/{quizId}/get_quiz_leaderboard/?is_live=0&limit=10',
  quizFilter: 'quiz.quizFilter.{sessionUid}',
  quizResults: 'paginator.newTestResults',
  testFeedbackData: 'zelra.zelraTestFeedbackData',
  feedbackData: 'zelra.zelraTestSolutionFeedbackData',
  nextQuizDetails: 'liveQuiz.nextQuizDetails.{goalUid}',
  isNextQuizDetailsLoading: 'liveQuiz.nextQuizDetailsLoading',
  timeDiffServer: 'liveQuiz.timeDiffServer',
  joinQuizErrorMessage: 'liveQuiz.error.message',
  upcomingContest: 'contest.upcoming.{goalUid}',
  isUpcomingContestLoading: 'contest.upcomingLoading.{goalUid}',
  'contestEnrollError.message': 'contest.contestEnrollError',
  myRating: 'contest.myRating.{goalUid}_30',
  cmsContestDetails: 'contest.cmsContestDetails.{goalUid}',
  cmsContestRatings: 'contest.cmsContestRatings.{goalUid}',
  contestAttemptedGoals: 'contest.contestAttemptedGoals',

  // Practice
  languages: 'practiceSet.topics.practiceLanguageResponse.{goalUid}.available_languages',
  userLanguagePreference: 'practiceSet.topics.practiceLanguageResponse.{goalUid}.preference',
  incorrectAttemptTopologies: 'practiceSet.topics.incorrectAttemptTopologies.{topicId}',
  activeSessionInGoal: 'practiceSet.session.activeSessionInGoal.{goalUid}',
  practiceSugesstions: 'zelra.practiceSugesstions.{goalUid}',
  hint: 'props.question.hint',
  questionIndex: 'props.answered',
  noOfQuestions: 'props.count',
  totalQuestionCount: 'props.count',
  previousSelectedOption: 'props.lastSelection',
  questionInfo: 'practiceSet.gtpFreePractice.info',
  freePracticeQuestions: 'practiceSet.gtpFreePractice.info.questions_data',
  correctAnswersCount: 'practiceSet.gtpFreePractice.correctAnswersCount',

  // Profiles
  isEducator: 'props.data.is_educator',
  isExEducator: 'props.data.is_ex_educator',
  isPlatformEducator: 'props.data.is_platform_educator',
  isVelgarEducator: 'props.data.is_velgar_educator',
  channelDetails: 'props.data.channels.0',
  channelStories: 'paginator.channelStories.v1/feed/channels/{data.channelUid}/stories/',
  courses: 'paginator.educatorCoursesAndFilters.profile {username}',
  filters: [
    'props.courses.extra.filters',
    'paginator.educatorCoursesAndFilters.profile {username}.extra.filters',
  ],
  filtersApplied: [
    'props.courses.extra.filtersApplied',
    'paginator.educatorCoursesAndFilters.profile {username}.extra.filtersApplied',
  ],
  freeCourses: 'paginator.educatorCourses.v1/educators/{username}/recent_courses/',
  lists: 'paginator.educatorLists.{username}',
  zelraCourses: 'profile.zelraCourses.{username}',
  educatorProfileTabs: 'profile.educatorProfileTabs.{username}',
  educatorLiveClass: 'profile.educatorLiveClass.{username}',
  educatorSyllabus: 'profile.educatorSyllabus.{username}',
  educatorDppCards: 'profile.dpp.{username}',
  similarEducators: 'profile.similarEducators.{username}',
  leaderboardRankGoalData: 'topology.topologyNodeSelf.{data.leaderboardGoalUid}',
  learnerCourses: 'paginator.learnerCourses.v1/user/{username}/learner_courses/',
  learnerZelraCourses: 'paginator.learnerZelraCourses.v1/user/{username}/learner_zelra_courses/',
  learnerAchievements: 'profile.learnerAchievements.{username}',
  learnerMilestones: 'profile.learnerMilestoneStatistics.{username}',
  milestones: 'profile.milestones',
  nextMilestone: 'profile.nextMilestone',
  milestoneModalState: 'profile.milestoneModalState',
  multipleDedicateErrorState: 'profile.multipleDedicateErrorState',
  progress: 'profile.progress',
  dailyTaskHistory: 'profile.dailyTaskHistory',
  gamificationUserStats: 'profile.gamificationUserStats',
  selectedLeaderboardGoal: 'profile.selectedLeaderboardGoal',
  relatedCommunitiesInfo: 'profile.relatedCommunitiesInfo',
  followActionError: 'profile.followActionError',
  profile: 'profile',
  myRank: 'profile.myRank.{goalUid}',
  leaderboard:
    'paginator.minutesLeaderboard.v1/gamification/leaderboard/?goal_uid={goalUid}&days=30&limit=3.results',
  levelsConfig: 'levels.levelsConfig',

  // Library and help
  library: 'paginator.library',
  createdLists: 'paginator.createdLists',
  downloadedCourses: 'profile.downloads.4',
  categoryList: 'freshdesk.categoryList.{goalUid}',
  supportChatInfo: 'freshdesk.supportChatInfo',
};

/**
 * `is_first_contest` becomes `isFirstContest`, and `7_day_percentile` becomes `7DayPercentile`. A
 * name without underscores stays as it is.
 */
const toCamelCase = (name: string) => name.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase());

/** Reads a field by the server's name, which our models may write in camelCase or leave out. */
function readField(record: unknown, name: string): unknown {
  // The exact name goes first, and only undefined leads on to the next attempt. A field that is
  // null, false or 0 is therefore an answer and ends the search.
  const value = readPath(record, name);
  if (value !== undefined) return value;
  // Some props are only the rows of their list.
  if (name === 'results' && Array.isArray(record)) return record;
  // For a name without underscores this repeats the first read and finds nothing new.
  const parsed = readPath(record, toCamelCase(name));
  if (parsed !== undefined) return parsed;
  // The last attempt uses the record's own `dataKey` to get a response kept elsewhere, and reads
  // the name from it in the server's spelling, not in camelCase.
  return readPath(getEventReponseForDataKey(readText(readPath(record, 'dataKey'))), name);
}

/**
 * Each result is the record for the next name, so the fallbacks of `readField` apply at every
 * level and not just at the end. Once a step gives undefined, the remaining names are read from
 * undefined.
 */
const readFields = (record: unknown, names: readonly string[]) => names.reduce(readField, record);

/** Reads a path of the context `central_state`: in the screen's props, or else at the name's source. */
export function readCentralState(path: string, props: unknown, store: unknown): unknown {
  // A prop that has only part of the path doesn't block the table: if `currentGoal` is a prop
  // without a `name`, `currentGoal.name` is still looked up in the store.
  const own = readFields(props, path.split('.'));
  if (own !== undefined) return own;
  // The added dots make whole segments match, so `userData.uid` finds `userData` and not `user`.
  // The first match in table order wins, which is why `notifications.unseen` has to stand above
  // `notifications`.
  const name = Object.keys(sources).find((each) => `${path}.`.startsWith(`${each}.`));
  if (name === undefined) return undefined;

  // Looks for a key in the props, then in the route's parameters; an empty text counts as not
  // found. Only `goalUid` has a third place, the learner's current goal. The key may itself be a
  // path, as in `{data.channelUid}`.
  const readKey = (key: string) =>
    readText(readPath(props, key)) ||
    readText(readPath(props, `navigation.state.params.${key}`)) ||
    (key === 'goalUid' ? readText(readPath(store, 'user.currentGoal.uid')) : '');
  // With the props added beside the store's slices, a source such as `props.count` is read in the
  // same way as `user.auth`. They come last in the object, so they would win over a slice named
  // `props`.
  const root = { ...readRecord(store), props };
  // Drops as many segments as the matched name has. `goalInfo.tests_count` leaves `tests_count`,
  // while `notifications.unseen` matches in full and leaves nothing.
  const rest = path.split('.').slice(name.split('.').length);
  // `flat` lets a single source and a list of them go through the same loop. The order in a list
  // is the order of preference: `userTestRank` tries the key ending in `_1` before the one ending
  // in `_0`.
  for (const source of [sources[name] ?? []].flat()) {
    // Splits at dots except those inside braces, so `v1/feed/channels/{data.channelUid}/stories/`
    // stays one field. The pattern for the key is greedy, so a field can hold only one pair of
    // braces.
    const fields = source
      .split(/\.(?![^{]*})/)
      .map((field) => field.replace(/{(.+)}/, (_, key: string) => readKey(key)));
    // For the goal `KSCGY`, `goalInfo.tests_count` is read as `zelra`, `goalInfo`, `KSCGY`,
    // `tests_count`, and the last step also accepts `testsCount`. If this gives undefined, the
    // next source gets its turn.
    const value = readFields(root, [...fields, ...rest]);
    if (value !== undefined) return value;
  }
  // The name is known, but none of its sources holds a value at present.
  return undefined;
}
