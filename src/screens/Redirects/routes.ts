import type { FeatureRoutes, ScreenRoute } from '@kovani/app/navigation/types';

/** A route that shows a spinner until it is replaced. */
const redirect = (
  load: ScreenRoute['load'],
  path?: ScreenRoute['path'],
  linkParams?: ScreenRoute['linkParams'],
): ScreenRoute => ({ load, path, linkParams, navigationOptions: { header: null } });

export const redirectRoutes: FeatureRoutes = {
  ClassDeeplinkRedirectionScreen: redirect(() => import('./ClassDeeplinkRedirectionScreen'), 'class/:uid', [
    'liveClassMetaData',
  ]),
  DoubtSolutionRedirectionScreen: redirect(
    () => import('./DoubtSolutionRedirectionScreen'),
    'doubt-solution',
    ['lesson', 'ds_event_data'],
  ),
  LiveMentoringSessionScreen: redirect(() => import('./LiveMentoringSessionScreen'), 'live-mentoring', [
    'session',
    'is_free_trial',
    'lm_event_data',
    'should_reinit',
  ]),
  SpecialClassRedirectionScreen: redirect(
    () => import('./SpecialClassRedirectionScreen'),
    'special-classes',
    ['goalId'],
  ),
  SpecialClassDetailsLanding: redirect(() => import('./SpecialClassDetailsLanding')),
  FreePlatformLessonRedirection: redirect(() => import('./FreePlatformLessonRedirection'), 'free-lesson', [
    'lessonUid',
  ]),
  TestSeriesRedirectionScreen: redirect(() => import('./TestSeriesRedirectionScreen'), 'test/:quizId', [
    'meta',
    'isScholarship',
    'goalUid',
  ]),
  VantorRedirectionScreen: redirect(
    () => import('./VantorRedirectionScreen'),
    'contest/:goalUid/:contestUid',
    ['languageCode'],
  ),
};
