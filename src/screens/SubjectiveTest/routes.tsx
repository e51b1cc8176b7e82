import { callParam } from '@kovani/app/navigation/callParam';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { readText } from '@kovani/platform/read';

const UNTITLED = { title: '', headerType: 'light' } as const;

export const subjectiveTestRoutes: FeatureRoutes = {
  SubjectiveTestQuestionScreen: {
    load: () => import('./SubjectiveTestQuestionScreen'),
    navigationOptions: { header: null },
  },
  TestUploadScreen: {
    load: () => import('./upload/TestUploadScreen'),
    path: 'subjective-test/upload/:sessionUid',
    page: ['sessionUid'],
    navigationOptions: ({ navigation }) => ({
      ...UNTITLED,
      headerLeft: paramIcon(navigation, 'close', 'onClose', {
        testId: 'sub_test_answer_upload_screen_back_button',
      }),
      headerRight: (
        <OverflowMenu
          labels={["I don't want to upload"]}
          testId="sub_test_answer_upload_screen_dropdown"
          onPress={() => callParam(navigation, 'showSkipUploadBs')}
        />
      ),
    }),
  },
  UploadPdfScreen: {
    load: () => import('./upload/UploadPdfScreen'),
    page: ['sessionUid'],
    navigationOptions: UNTITLED,
  },
  UploadImageScreen: {
    load: () => import('./upload/UploadImageScreen'),
    page: ['sessionUid'],
    navigationOptions: ({ navigation }) => ({
      ...UNTITLED,
      title: 'My Answers',
      headerLeft: paramIcon(navigation, 'close', 'goBack'),
      headerRight: (
        <Button
          size="small"
          type={navigation.state.params.enable ? 'fill' : 'disabled'}
          label="Submit"
          style={{ marginRight: 16 }}
          onPress={() => callParam(navigation, 'submitClick')}
        />
      ),
    }),
  },
  SubjectiveResultSelectionScreen: {
    load: () => import('./results/SubjectiveResultSelectionScreen'),
    path: 'subjective-test/:quizId/evaluation/:sessionId',
    page: ['quizId', 'sessionId'],
    linkParams: ['slug', 'isLive', 'quizName'],
    navigationOptions: UNTITLED,
  },
  SubjectiveResultScreen: {
    load: () => import('./results/SubjectiveTestResultsScreen'),
    path: 'subjective-test/:quizId/result',
    page: ['quizId', 'sessionId'],
    linkParams: ['sessionId', 'slug'],
    navigationOptions: ({ navigation }) => ({
      ...UNTITLED,
      headerLeft: paramIcon(navigation, 'arrow-back', 'goBack', {
        testId: 'sub_test_result_screen_back_button',
      }),
      headerRight: paramIcon(navigation, 'share', 'onShareClick', {
        testId: 'sub_test_result_screen_share_button',
      }),
    }),
  },
  SubjectiveTestSolutionScreen: {
    load: () => import('./results/SubjectiveTestSolutionScreen'),
    page: ['sessionId'],
    navigationOptions: ({ navigation }) => ({
      ...UNTITLED,
      title: readText(navigation.state.params.title) || 'Solution',
      headerLeft: paramIcon(navigation, 'arrow-back', 'goBack', {
        testId: 'sub_test_solution_screen_back_button',
      }),
      headerRight:
        Boolean(navigation.state.params.showPdf) && paramIcon(navigation, 'download', 'onDownloadClick'),
    }),
  },
};
