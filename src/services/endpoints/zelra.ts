import { path } from './path';

/** Course list filters as the server expects them: an option's id, or a list of ids. */
type CourseFilterValues = Readonly<Record<string, string | number | readonly (string | number)[]>>;

interface HomeFeedOptions {
  readonly recommendations?: boolean;
  readonly batchLanguage?: boolean;
  readonly guidedFeature?: boolean;
  readonly educatorCardVariation?: string;
}

const withRecommendations = (url: string, wanted: boolean) =>
  wanted ? `${url}&send_recommendation_feed=1` : url;

const goalParameter = (goalFilter: string) => (goalFilter === 'all' ? '' : goalFilter);

// Lists for every goal

export const liveProgrammesPath = (goalFilter: string) =>
  path`v1/kzelra/live_programmes_v3/upcoming_v2/?goal=${goalParameter(goalFilter)}&limit=8&strict_sc=0`;
export const specialClassesPath = (goalFilter: string) =>
  path`v1/kzelra/live_programmes_v3/upcoming_v2/?goal=${goalParameter(goalFilter)}&limit=8&strict_sc=1`;
export const closingSoonCoursesPath = () => 'v1/kzelra/live_programmes_v3/closing_soon/';
export const recentlyLaunchedCoursesPath = () => 'v1/kzelra/live_programmes_v3/recently_launched/';
export const recentlyVisitedCoursesPath = () => 'v1/kzelra/live_programmes_v3/recently_viewed/';
export const enrolledProgrammesPath = () => 'v1/kzelra/live_programmes_v3/enrolled';
export const enrolledClassesPath = () => 'v1/kzelra/enrolled_classes';
export const subscriptionWatchHistoryPath = () => 'v1/kzelra/subscription/watch_history/';

// Lists of a goal

export const goalHomeFeedPath = (goalUid: string, options: HomeFeedOptions = {}) => {
  const variation = options.educatorCardVariation;
  return [
    path`v1/kzelra/subscription/home/?goal_uid=${goalUid}&v=8`,
    options.recommendations && '&send_recommendation_feed=1',
    options.batchLanguage && '&batch_language=1',
    options.guidedFeature && '&is_ab_guided_feature=true',
    '&send_fixed_blocks=true',
    (variation === 'Test1' || variation === 'Test2') &&
      path`&exp=educator_card_reorder_new&variation=${variation}`,
  ]
    .filter(Boolean)
    .join('');
};
export const goalSpecialClassHomePath = (goalUid: string, trendingClasses = false) =>
  path`v1/kzelra/special_class/home/?v=8&goal_uid=${goalUid}&is_tazo_trending_classes_exp=${trendingClasses}`;
export const enrolledCoursesPath = (goalUid: string, status: string, recommendations = false) => {
  const state = ['ongoing', 'completed', 'upcoming'].includes(status) ? status : 'all';
  return withRecommendations(
    path`v1/kzelra/subscription/enrolled_courses/?goal_uid=${goalUid}&${state}=true`,
    recommendations,
  );
};
export const filteredEnrolledCoursesPath = (
  goalUid: string,
  filters: CourseFilterValues,
  recommendations = false,
) =>
  withRecommendations(
    path`v1/kzelra/subscription/enrolled_courses/?goal_uid=${goalUid}&v=2&filters=${JSON.stringify(filters)}`,
    recommendations,
  );
export const continueWatchingPath = (goalUid: string, recommendations = false) =>
  withRecommendations(path`v1/kzelra/subscription/continue_watching/?goal_uid=${goalUid}`, recommendations);
export const recentlyStartedPath = (goalUid: string, recommendations = false) =>
  withRecommendations(path`v1/kzelra/subscription/recently_started/?goal_uid=${goalUid}`, recommendations);
export const goalSpecialClassesPath = (goalUid: string, recommendations = false) =>
  withRecommendations(path`v1/kzelra/subscription/special_class/?goal_uid=${goalUid}`, recommendations);
export const previouslyPurchasedPath = (goalUid: string) =>
  path`v1/kzelra/subscription/previously_purchased/?goal_uid=${goalUid}`;
export const featuredEducatorsPath = (goalUid: string) =>
  path`v1/kzelra/subscription/featured_educators/?goal_uid=${goalUid}`;
export const testSeriesPath = (goalUid: string, filter: string | number) =>
  path`v1/kzelra/subscription/test_series/?goal_uid=${goalUid}&filter=${filter}`;

/** Filters a topic's courses by state; omit it for all. */
type TopicCourseState = 'upcoming' | 'ongoing' | 'completed';
const TOPIC_COURSE_STATES = { upcoming: 1, ongoing: 2, completed: 3 };

export const topicCoursesPath = (topicUid: string, state?: TopicCourseState, recommendations = false) =>
  withRecommendations(
    path`v1/kzelra/subscription/courses/?topic_topic_groups=${topicUid}` +
      (state ? path`&course_state=${TOPIC_COURSE_STATES[state]}` : ''),
    recommendations,
  );

// One course

export const courseDetailsPath = (courseUid: string, goalUid = '') =>
  path`v1/kzelra/programmes/${courseUid}/details/` + (goalUid ? path`?goal_uid=${goalUid}` : '');
/** All items of a course at once. */
export const allCourseItemsPath = (courseUid: string) =>
  path`v1/kzelra/programmes/${courseUid}/items/?paginate=false`;
export const courseItemsPath = (courseUid: string) => path`v1/kzelra/programmes/${courseUid}/items/`;
/** POST with `enroll`: enrols in a course or leaves it. */
export const courseEnrolmentPath = (courseUid: string) => path`v2/kzelra/programmes/${courseUid}/save/`;
/** DELETE: takes the course out of the learner's planner. */
export const coursePlannerPath = (courseUid: string) => path`v1/kzelra/programmes/${courseUid}/planner/`;
export const testSeriesSummaryPath = (courseUid: string) =>
  path`v1/kzelra/programmes/${courseUid}/test_series_summary/`;
export const accessStatusPath = (permission: string, objectType: string, objectUid: string) =>
  path`v1/uam/access_status/?permission=${permission}&object_type=${objectType}&object_uid=${objectUid}`;

// One class

export const classPath = (lessonUid: string) => path`v1/kzelra/classes/${lessonUid}/`;
export const liveClassPath = (lessonUid: string, sourceScreen = '') =>
  path`v1/kzelra/classes/${lessonUid}/live/?source=${sourceScreen}`;
export const classVersionPath = (lessonUid: string, canvasVersion: string | number) =>
  path`v1/kzelra/classes/${lessonUid}/version_check/?canvas_version=${canvasVersion}`;

// Goals, topics and onboarding

export const subscriptionGoalsPath = () => 'v2/kzelra/subscription/goals/';
export const goalInfoPath = (goalUid: string) =>
  path`v1/kzelra/subscription/goal_meta_info/?goal_uid=${goalUid}`;
export const suggestedPracticePath = (goalUid: string, language = '') =>
  path`v1/quizzes/practice_session/suggested_topics/?goal_uid=${goalUid}` +
  (language ? path`&language=${language}` : '');
export const savedTestLanguagesPath = (goalUid: string) =>
  path`v1/quizzes/saved_languages/?goal_uid=${goalUid}`;
export const subscriptionLanguagesPath = (goalUid: string) =>
  path`v1/kzelra/subscription/languages/?goal_uid=${goalUid}`;
/** POST with `language` and `goal_uid`. */
export const goalLanguagePath = () => 'v1/user/me/set_goal_language/';
/** POST with `language` and `goal_uid`. */
export const subscriptionSetLanguagePath = () => 'v1/kzelra/subscription/set_language/';
export const onboardingCoursesPath = (goalUid: string, freeTrial: boolean) =>
  path`v1/kzelra/subscription/onboarding_courses/?goal_uid=${goalUid}&is_free_trial=${freeTrial}`;
export const recommendedCoursesPath = (goalUid: string, source: string) =>
  path`v1/kzelra/subscription/recommended_courses/?goal_uid=${goalUid}&source=${source}`;
export const subscriptionFaqPath = (goalUid: string) =>
  path`v1/kzelra/subscription_faqs/learn_more/?goal_uid=${goalUid}`;

// Feedback forms: GET the form, POST the answer under the form's uid

export const testFeedbackPath = (testUid: string) => path`v1/feedback/test_experience/?object_uid=${testUid}`;
export const testSolutionFeedbackPath = () => 'v1/feedback/test_question_solution/';
export const testQuestionFeedbackPath = () => 'v1/feedback/test_question/';
export const courseFeedbackPath = (courseUid: string) =>
  path`v1/feedback/course_experience/?object_uid=${courseUid}`;
export const testSeriesFeedbackPath = (courseUid: string) =>
  path`v1/feedback/test_series_experience/?object_uid=${courseUid}`;
export const feedbackAnswerPath = (formUid: string) => path`v1/feedback/${formUid}/response/`;
