import { SyllabusPaths } from '@kovani/app/navigation/homeTabs';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { readText } from '@kovani/platform/read';

export const syllabusRoutes: FeatureRoutes = {
  SyllabusTopicGroup: { load: () => import('./SyllabusTopicGroupScreen') },
  SyllabusTopicScreen: {
    load: () => import('./SyllabusTopicScreen'),
    path: SyllabusPaths.SyllabusTopicScreen,
  },
  SyllabusTopicDetails: {
    load: () => import('./details/SyllabusTopicDetails'),
    path: SyllabusPaths.SyllabusTopicDetails,
  },
  RecordedContentTopic: {
    load: () => import('./recorded/RecordedContentTopic'),
    navigationOptions: ({ navigation }) => ({
      headerType: 'light',
      title: readText(navigation.getParam('topicGroupName')),
    }),
  },
  RecordedContentConcept: {
    load: () => import('./recorded/RecordedContentConcept'),
    navigationOptions: { headerType: 'light' },
  },
};
