import Programme from '@kovani/app/models/course/Programme';
import * as api from '@kovani/app/services/endpoints/zelra';
import { readRecord, readText, requireRecords } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';
import { reducerOf, requireRows } from '../../sliceTools';

export interface SubscriptionLanguage {
  readonly code: string;
  /** In the language itself, such as "हिन्दी". */
  readonly name: string;
}

export const subscriptionOnboardingLanguages = defineRequest('zelra/LOAD_SUBSCRIPTION_LANGUAGES', {
  url: (goalUid: string) => api.subscriptionLanguagesPath(goalUid),
  read: (response): readonly SubscriptionLanguage[] =>
    requireRows(response).map(({ code, display_name, name }) => ({
      code: readText(code),
      name: readText(display_name) || readText(name),
    })),
});

const setLanguage = defineRequest('zelra/SET_SUBSCRIPTION_LANGUAGE', {
  url: () => api.subscriptionSetLanguagePath(),
  body: (choice: { readonly language: string; readonly goal_uid: string }) => choice,
  confirm: 'unnecessary',
});
export const subscriptionSetLanguage = (language: string | number, goalUid: string) =>
  setLanguage({ language: String(language), goal_uid: goalUid });

const fetchCourses = defineRequest('zelra/LOAD_ONBOARDING_COURSES', {
  url: ({ goalUid, isFreeTrial }: { goalUid: string; isFreeTrial: boolean }) =>
    api.onboardingCoursesPath(goalUid, isFreeTrial),
  read: (response) => Programme.listFrom(requireRows(response)),
});
export const subscriptionOnboardingCourses = (goalUid: string, isFreeTrial: boolean) =>
  fetchCourses({ goalUid, isFreeTrial });

export interface RecommendedCourses {
  readonly courses: readonly Programme[];
  readonly extras: {
    readonly goal_name: string;
    readonly language_code: string;
    readonly language_name: string;
  };
}

const fetchRecommendedCourses = defineRequest('zelra/LOAD_RECOMMENDED_COURSES', {
  url: ({ goalUid, source }: { goalUid: string; source: string }) =>
    api.recommendedCoursesPath(goalUid, source),
  read(response): RecommendedCourses {
    const { data, goal_name, language_code, language_name } = readRecord(response);
    return {
      courses: Programme.listFrom(requireRecords(data)),
      extras: {
        goal_name: readText(goal_name),
        language_code: readText(language_code),
        language_name: readText(language_name),
      },
    };
  },
});
export const subscriptionOnboardingRecommendedCourses = (goalUid: string, source: string) =>
  fetchRecommendedCourses({ goalUid, source });

interface OnboardingState {
  readonly loadingSubscriptionLanguages: boolean;
  readonly subscriptionLanguages: readonly SubscriptionLanguage[];
  readonly updatingLanguage: boolean;
  readonly selectedZelraLanguage: string;
  /** The goal that `selectedZelraLanguage` was chosen for. */
  readonly selectedLanguageGoalUid: string;
  readonly loadingOnboardingCourses: boolean;
  readonly onboardingCourses: readonly Programme[];
  readonly onboardingExtras: Partial<RecommendedCourses['extras']>;
}

export const onboardingReducer = reducerOf<OnboardingState>(
  {
    loadingSubscriptionLanguages: false,
    subscriptionLanguages: [],
    updatingLanguage: false,
    selectedZelraLanguage: '',
    selectedLanguageGoalUid: '',
    loadingOnboardingCourses: false,
    onboardingCourses: [],
    onboardingExtras: {},
  },
  {
    ...subscriptionOnboardingLanguages.on({
      request: (state) => ({ ...state, loadingSubscriptionLanguages: true }),
      success: (state, _goalUid, subscriptionLanguages) => ({
        ...state,
        loadingSubscriptionLanguages: false,
        subscriptionLanguages,
      }),
      failure: (state) => ({ ...state, loadingSubscriptionLanguages: false }),
    }),
    ...setLanguage.on({
      request: (state) => ({ ...state, updatingLanguage: true }),
      success: (state, { language, goal_uid }) => ({
        ...state,
        updatingLanguage: false,
        selectedZelraLanguage: language,
        selectedLanguageGoalUid: goal_uid,
      }),
      failure: (state) => ({ ...state, updatingLanguage: false }),
    }),
    ...fetchCourses.on({
      request: (state) => ({ ...state, loadingOnboardingCourses: true }),
      success: (state, _params, onboardingCourses) => ({
        ...state,
        loadingOnboardingCourses: false,
        onboardingCourses,
      }),
      failure: (state) => ({ ...state, loadingOnboardingCourses: false }),
    }),
    ...fetchRecommendedCourses.on({
      request: (state) => ({ ...state, loadingOnboardingCourses: true }),
      success: (state, _params, { courses, extras }) => ({
        ...state,
        loadingOnboardingCourses: false,
        onboardingCourses: courses,
        onboardingExtras: extras,
      }),
      failure: (state) => ({ ...state, loadingOnboardingCourses: false }),
    }),
  },
);
