/**
 * Headers of routes whose screens aren't built yet. When you add such a route, move its header from here to the
 * feature's `navigationOptions` (see screens/Goals/headers.tsx); a test fails until you do. Add nothing here.
 */

import { callParam } from '@kovani/app/navigation/callParam';
import type { RouteName } from '@kovani/app/navigation/routeNames';
import type {
  Navigation,
  NavigationOptions,
  OptionsContext,
  OptionsSource,
} from '@kovani/app/navigation/types';
import { EVENT_REFRESH_SUBJECTIVE_DATA, eventBus } from '@kovani/app/services/eventBus';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { LanguageDropdownTrigger } from '@kovani/app/ui-components/controls/LanguageDropdownTrigger';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvImage,
  KvTouchable,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { activity } from '@kovani/platform/host';
import { readOptionalText, readText } from '@kovani/platform/read';
import { HeaderIcon } from './HeaderIcon';
import { paramIcon, searchIcon } from './headerButtons';
import { PostSendButton } from './PostSendButton';
import { ProfileHeader } from './ProfileHeader';

type HeaderOptions = (navigation: Navigation) => NavigationOptions;

const text = (navigation: Navigation, name: string, fallback = '') =>
  readText(navigation.state.params[name]) || fallback;

const isSet = (navigation: Navigation, name: string) => Boolean(navigation.state.params[name]);

const button = (
  navigation: Navigation,
  label: string,
  callback: string,
  type: 'hollow' | 'fill' | 'disabled',
) => <Button size="small" type={type} label={label} onPress={() => callParam(navigation, callback)} />;

const testResults: HeaderOptions = (navigation) => ({
  headerType: 'light',
  isHeaderElevated: true,
  title: 'Results',
  headerLeft: paramIcon(navigation, 'arrow-back', 'onBackPress', {
    testId: 'test_result_screen_back_button',
  }),
  headerRight: (
    <KvTouchable
      testId="test_result_screen_attempts_dropdown"
      style={styles.attempts}
      onPress={() => callParam(navigation, 'onAttempPress')}
    >
      <P bold color="primary" text={text(navigation, 'selectionTitle')} />
      <Icon kvIcon name="arrow-drop-down" color="heading" />
    </KvTouchable>
  ),
});

const topicCourses: Readonly<Partial<Record<string, string>>> = {
  upcoming: 'Upcoming Courses',
  completed: 'Completed Courses',
};

const courseHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  ZelraTopicTopology: (navigation) => ({
    title: text(navigation, 'title', 'Courses'),
    headerRight: searchIcon(navigation, 'Zelra Topic Topology', 'topic'),
  }),
  ZelraTopicCourses: (navigation) => ({
    title: text(navigation, 'title', 'Topic'),
    headerRight: searchIcon(navigation, 'Zelra Topic', 'topic'),
  }),
  ZelraTopicCourseList: (navigation) => {
    const kind = topicCourses[text(navigation, 'type')] ?? 'Ongoing Courses';
    const topic = text(navigation, 'title');
    return { title: topic ? `${topic} - ${kind}` : kind };
  },
  ZelraSubscriptionOnboarding: (navigation) => ({
    title: '',
    headerRight: isSet(navigation, 'showDoneButton') && button(navigation, 'Done', 'onPressDone', 'hollow'),
  }),
  ZelraOnboardingRecommendation: (navigation) => ({
    headerType: 'dark',
    headerLeft:
      isSet(navigation, 'showBackButton') && paramIcon(navigation, 'arrow-back', 'goBack', { theme: 'dark' }),
    headerRight: isSet(navigation, 'showDoneButton') && button(navigation, 'Done', 'onPressNext', 'fill'),
  }),
};

const testHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  NewTestResults: testResults,
  ScholarshipTestResultScreen: testResults,
  QuizAttempt: (navigation) => ({
    title: text(navigation, 'title', 'Quiz'),
    headerRight: isSet(navigation, 'showFinishQuiz') && (
      <KvTouchable style={styles.attempts} onPress={() => callParam(navigation, 'finishQuiz')}>
        <H3 text="Finish Quiz" style={{ color: T.COLOR_SUCCESS }} />
      </KvTouchable>
    ),
  }),
  PracticeTab: (navigation) => ({
    title: 'Practice',
    headerRight:
      isSet(navigation, 'showRightButton') && paramIcon(navigation, 'language', 'rightButtonAction'),
  }),
  PracticeStreak: (navigation) => ({
    title: 'Practice streak',
    isHeaderElevated: true,
    headerRight:
      isSet(navigation, 'isHeaderRightVisible') && paramIcon(navigation, 'settings', 'onSettingsPress'),
  }),
  QuizGamificationSummaryScreen: (navigation) => ({
    headerType: 'quiz',
    title: (
      <LanguageDropdownTrigger
        title={text(navigation, 'quizTitle')}
        languageTitle={text(navigation, 'selectedLanguage')}
        onLanguageClick={() => callParam(navigation, 'onLanguageClick')}
      />
    ),
  }),
  ContestResultsScreen: (navigation) => ({
    headerType: 'contestBlue',
    title: text(navigation, 'quizTitle'),
    headerLeft: paramIcon(navigation, 'arrow-back', 'handleBackPress', { theme: 'dark' }),
    headerRight: paramIcon(navigation, 'share', 'onShare', { theme: 'dark' }),
  }),
  ContestWaitingScreen: (navigation) => ({
    headerType: 'quiz',
    title: text(navigation, 'quizTitle'),
    headerRight: (
      <KvTouchable
        aria-label="About the contest"
        style={styles.attempts}
        onPress={() => callParam(navigation, 'openContestBS')}
      >
        <KvImage source={{ uri: readOptionalText(navigation.state.params.icon) }} style={styles.picture} />
      </KvTouchable>
    ),
  }),
};

const uploadHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  SubjectiveTestSolutionScreen: (navigation) => ({
    title: text(navigation, 'title', 'Solution'),
    headerLeft: paramIcon(navigation, 'arrow-back', 'goBack', {
      testId: 'sub_test_solution_screen_back_button',
    }),
    headerRight: isSet(navigation, 'showPdf') && paramIcon(navigation, 'download', 'onDownloadClick'),
  }),
  SubjectiveResultScreen: (navigation) => ({
    title: '',
    headerLeft: paramIcon(navigation, 'arrow-back', 'goBack', {
      testId: 'sub_test_result_screen_back_button',
    }),
    headerRight: paramIcon(navigation, 'share', 'onShareClick', {
      testId: 'sub_test_result_screen_share_button',
    }),
  }),
  TestUploadScreen: (navigation) => ({
    title: '',
    headerLeft: (
      <HeaderIcon
        iconName="close"
        testId="sub_test_answer_upload_screen_back_button"
        onPress={() => {
          eventBus.publish(EVENT_REFRESH_SUBJECTIVE_DATA, text(navigation, 'quizId'));
          activity.updateTestDetailsScreen?.();
          callParam(navigation, 'goBack');
        }}
      />
    ),
    headerRight: (
      <OverflowMenu
        icon="more-vert"
        labels={["I don't want to upload"]}
        testId="sub_test_answer_upload_screen_dropdown"
        onPress={() => callParam(navigation, 'showSkipUploadBs')}
      />
    ),
  }),
  UploadImageScreen: (navigation) => ({
    title: 'My Answers',
    headerLeft: paramIcon(navigation, 'close', 'goBack'),
    headerRight: button(
      navigation,
      'Submit',
      'submitClick',
      isSet(navigation, 'enable') ? 'fill' : 'disabled',
    ),
  }),
};

const accountHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  CreatePost: (navigation) => ({
    title: text(navigation, 'title', 'Create Post'),
    headerLeft: paramIcon(
      navigation,
      'arrow-back',
      isSet(navigation, 'goBackModal') ? 'goBackModal' : 'goBack',
    ),
    headerRight: (
      <PostSendButton
        black
        channelId={text(navigation, 'channelId')}
        navigation={navigation}
        checkValidPost={() => {
          const { checkValidPost } = navigation.state.params;
          return typeof checkValidPost === 'function' && Boolean(checkValidPost());
        }}
        content={text(navigation, 'content') === 'poll' ? 'poll' : 'post'}
      />
    ),
  }),
  PhoneUpdateScreen: (navigation) => ({
    title: text(navigation, 'screenTitle', 'PhoneUpdate'),
    isHeaderElevated: true,
    headerRight: paramIcon(navigation, 'help-outline', 'gotoFaqScreen'),
  }),
  CreditsHistory: (navigation) => ({
    title: 'Credit History',
    headerRight: !isSet(navigation, 'isCreditsDisabled') && paramIcon(navigation, 'info', 'gotoInfoScreen'),
  }),
  WriteDedication: (navigation) => ({
    title: text(navigation, 'title', 'Write Dedication'),
    headerRight: (
      <HeaderIcon
        iconName="send"
        onPress={() => isSet(navigation, 'submitDisabled') || callParam(navigation, 'onSendHandler')}
      />
    ),
  }),
};

/** Each of them also gets `headerType: 'light'` unless it names another. */
export const pendingHeaders: Readonly<Partial<Record<RouteName, OptionsSource>>> = {
  ...Object.fromEntries(
    Object.entries({ ...courseHeaders, ...testHeaders, ...uploadHeaders, ...accountHeaders }).map(
      ([name, options]) => [
        name,
        ({ navigation }: OptionsContext): NavigationOptions => ({
          headerType: 'light',
          ...options(navigation),
        }),
      ],
    ),
  ),
  Profile: ProfileHeader.navigationOptions,
};

const styles = {
  attempts: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: T.BUTTON_HEIGHT_DEFAULT,
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_SMALL,
  },
  picture: { width: T.ICON_SIZE_SMALL, height: T.ICON_SIZE_SMALL },
} as const;
