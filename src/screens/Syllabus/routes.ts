import { readText } from '@kovani/platform/read';
import { SyllabusPaths } from '../../navigation/homeTabs';
import type { FeatureRoutes } from '../../navigation/types';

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
