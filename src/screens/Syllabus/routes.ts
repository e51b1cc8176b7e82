/*
 * Maps the syllabus and recorded-content screen names to what navigation needs for them: a loader,
 * header options and, for some, a path or the param names listed under page. The loaders are
 * dynamic imports, so a screen's module is fetched when its load is called. The skeleton is
 * imported up front instead, so it is at hand while the subject list's own module is still
 * loading.
 */
import { SyllabusPaths } from '@kovani/app/navigation/homeTabs';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { homeTabHeader } from '@kovani/app/screen-frame/headers/homeTabHeader';
import { readText } from '@kovani/platform/read';
import { SyllabusSkeleton } from './SyllabusSkeleton';

const readParams = paramsReader('RecordedContentTopic', { topicGroupName: readText });

export const syllabusRoutes: FeatureRoutes = {
  SyllabusTopicGroup: {
    load: () => import('./SyllabusTopicGroupScreen'),
    getPlaceholder: () => SyllabusSkeleton,
    navigationOptions: homeTabHeader('SyllabusTopicGroupScreen', { headingWithoutGoal: 'Syllabus' }),
  },
  SyllabusTopicScreen: {
    load: () => import('./SyllabusTopicScreen'),
    path: SyllabusPaths.SyllabusTopicScreen,
    page: ['uid'],
    navigationOptions: { headerType: 'light' },
  },
  SyllabusTopicDetails: {
    load: () => import('./details/SyllabusTopicDetails'),
    path: SyllabusPaths.SyllabusTopicDetails,
    page: ['uid'],
    navigationOptions: { headerType: 'light' },
  },
  RecordedContentTopic: {
    load: () => import('./recorded/RecordedContentTopic'),
    page: ['topicGroupUid'],
    // A function rather than a plain object, because the title depends on the params of the route
    // being opened.
    navigationOptions: ({ navigation }) => ({
      headerType: 'light',
      title: readParams(navigation).topicGroupName,
    }),
  },
  RecordedContentConcept: {
    load: () => import('./recorded/RecordedContentConcept'),
    page: ['batchUid'],
    navigationOptions: { headerType: 'light' },
  },
};
