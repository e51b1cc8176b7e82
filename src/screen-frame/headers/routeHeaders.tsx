/*
 * Builds the header options of a route from its name and its navigation parameters. `routeHeader`
 * looks the name up in one record merged from five tables, runs the entry it finds and lays the
 * result over a light header type. Entries read titles and flags while the options are built, so a
 * changed parameter shows once the options are built again. Presses work the other way round: an
 * entry mostly knows just the name of a callback parameter and hands it to `callParam` at the
 * press. A screen therefore has to store its values and callbacks under exactly the names used
 * here.
 */
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { callParam } from '@kovani/app/navigation/callParam';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { RouteName } from '@kovani/app/navigation/routeNames';
import type { Navigation, NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { EVENT_REFRESH_SUBJECTIVE_DATA, eventBus } from '@kovani/app/services/eventBus';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { LanguageDropdownTrigger } from '@kovani/app/ui-components/controls/LanguageDropdownTrigger';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { activity } from '@kovani/platform/host';
import { readOptionalText, readPath, readText } from '@kovani/platform/read';
import type { ComponentProps } from 'react';
import { AvatarWithProgress } from './AvatarWithProgress';
import { HeaderIcon } from './HeaderIcon';
import { HomeHeaderBar } from './HomeHeaderBar';
import { PostSendButton } from './PostSendButton';
import { ProfileHeader } from './ProfileHeader';

type HeaderOptions = (navigation: Navigation) => NavigationOptions;

/**
 * `||` rather than `??` lets the fallback replace an empty text as well as a missing one, so a
 * cleared title still shows the default.
 */
const text = (navigation: Navigation, name: string, fallback = '') =>
  readText(navigation.getParam(name)) || fallback;

/**
 * Tests for truth, not for presence: a parameter of `false`, 0 or '' counts as unset, while a
 * stored callback counts as set. `CreatePost` relies on the latter.
 */
const isSet = (navigation: Navigation, name: string) => Boolean(navigation.getParam(name));

/**
 * Leaves out the two props that `icon` fills in itself, so that an entry can vary the look but not
 * the name or the press.
 */
type Look = Omit<ComponentProps<typeof HeaderIcon>, 'iconName' | 'onPress'>;

/**
 * `callback` is the name of a parameter, not a function. `look` is spread first, so the icon name
 * and the press handler given here win over it.
 */
const icon = (navigation: Navigation, iconName: string, callback: string, look?: Look) => (
  <HeaderIcon {...look} iconName={iconName} onPress={() => callParam(navigation, callback)} />
);

/**
 * The press handler is attached for all three types. With 'disabled', what a press does is thus up
 * to `Button`.
 */
const button = (
  navigation: Navigation,
  label: string,
  callback: string,
  type: 'hollow' | 'fill' | 'disabled',
) => <Button size="small" type={type} label={label} onPress={() => callParam(navigation, callback)} />;

/** What a callback in the parameters answers. */
function answerOf(navigation: Navigation, name: string): unknown {
  // The callback is looked up when the answer is needed, not when the header is built.
  const ask = navigation.getParam(name);
  // A missing or non-function parameter answers `undefined` instead of throwing, so callers must
  // cope with having no answer.
  return typeof ask === 'function' ? ask() : undefined;
}

/** Leads to the search of the goal that the screen speaks of. */
function openSearch(navigation: Navigation, source: string, type: string) {
  // The goal is asked for at the press, so a goal that the screen switched to after the header was
  // drawn is the one used.
  const uid = readText(readPath(answerOf(navigation, 'getCurrentGoal'), 'uid'));
  navigationHelper.gotoZelraSearch(navigation, source, type, { uid });
}

/**
 * Borrows the parameter list of `openSearch`, so the compiler checks its callers against that
 * function: navigation, then source, then type.
 */
const searchIcon = (...search: Parameters<typeof openSearch>) => (
  <HeaderIcon iconName="search" iconColor="heading" onPress={() => openSearch(...search)} />
);

/** The bar of a home's tab, which the tab's screen steers by `onMenuClick` and `getCurrentGoal`. */
const homeTabHeader =
  (
    title: string,
    screenName: string,
    getSecondaryIcon?: (navigation: Navigation) => ComponentProps<typeof HomeHeaderBar>['secondaryIcon'],
  ): HeaderOptions =>
  (navigation) => ({
    header: (
      <HomeHeaderBar
        showAvatar
        heading={text(navigation, 'title', title)}
        navigation={navigation}
        screenRoute={navigation.state.routeName}
        showPulsatingDot={isSet(navigation, 'showPulsatingDot')}
        onMenuClick={() => callParam(navigation, 'onMenuClick')}
        onSearchClick={() => {
          // The action is tracked before `openSearch` starts the navigation, and it names the load
          // of the search screen as the interaction.
          interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_SEARCH_CLICK, {
            screenName,
            interactionType: SCREEN_LOAD_NAMES.ZELRA_SEARCH_SCREEN_LOAD,
            waitingForNetworkResponse: true,
          });
          // `screenName` serves twice, as the screen in the tracked event and as the source of the
          // search, so changing it affects both.
          openSearch(navigation, screenName, 'global');
        }}
        secondaryIcon={getSecondaryIcon?.(navigation)}
      />
    ),
  });

/**
 * Shared by two result routes. Back calls `onBackPress` here instead of the usual `goBack`, so
 * both screens have to supply that name.
 */
const testResults: HeaderOptions = (navigation) => ({
  headerType: 'light',
  isHeaderElevated: true,
  title: 'Results',
  headerLeft: icon(navigation, 'arrow-back', 'onBackPress', { testId: 'test_result_screen_back_button' }),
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

/**
 * Holds the kinds that differ from the default. `Partial` makes a lookup possibly undefined, which
 * forces the reader to name a fallback.
 */
const topicCourses: Readonly<Partial<Record<string, string>>> = {
  upcoming: 'Upcoming Courses',
  completed: 'Completed Courses',
};

/**
 * Values of the `type` parameter for which `EnrolledZelraList` offers a search. The same value is
 * passed on as the type of that search.
 */
const searchableLists = new Set(['crash_courses', 'upcoming', 'continue_watching', 'test_series']);

/**
 * Keys are checked against `RouteName`, so a misspelt route does not compile; `Partial` allows
 * routes without an entry.
 */
const courseHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  // `showCross` changes the icon alone; the cross and the arrow both call `goBack`.
  RevampedNewGoal: (navigation) => ({
    headerLeft: (
      <KvView style={styles.row}>
        {icon(navigation, isSet(navigation, 'showCross') ? 'close' : 'arrow-back', 'goBack')}
        <KvImage source={{ uri: readOptionalText(navigation.getParam('icon')) }} style={styles.picture} />
      </KvView>
    ),
    headerRight: icon(navigation, 'search', 'goToSearch'),
  }),
  SyllabusTopicGroup: homeTabHeader('Syllabus', 'SyllabusTopicGroupScreen'),
  // An empty entry is not the same as none: `routeHeader` still adds the light header type for it,
  // whereas a route without an entry gets empty options.
  SyllabusTopicScreen: () => ({}),
  SyllabusTopicDetails: () => ({}),
  // Without `showRightButton`, `headerRight` is `false`, which React renders as nothing.
  // `isSearch` picks the icon, but the press calls `rightButtonAction` either way.
  NewTopic: (navigation) => ({
    headerRight:
      isSet(navigation, 'showRightButton') &&
      icon(navigation, isSet(navigation, 'isSearch') ? 'search' : 'filter-list', 'rightButtonAction'),
  }),
  ZelraTopicTopology: (navigation) => ({
    title: text(navigation, 'title', 'Courses'),
    headerRight: searchIcon(navigation, 'Zelra Topic Topology', 'topic'),
  }),
  ZelraTopicCourses: (navigation) => ({
    title: text(navigation, 'title', 'Topic'),
    headerRight: searchIcon(navigation, 'Zelra Topic', 'topic'),
  }),
  ZelraTopicCourseList: (navigation) => {
    // A missing or unlisted type falls back to the ongoing courses.
    const kind = topicCourses[text(navigation, 'type')] ?? 'Ongoing Courses';
    const topic = text(navigation, 'title');
    // With the title 'Algebra' and the type 'completed' this gives 'Algebra - Completed Courses';
    // without a title, just 'Completed Courses', with no stray dash.
    return { title: topic ? `${topic} - ${kind}` : kind };
  },
  EnrolledZelraList: (navigation) => {
    // The title is also the source given to the search, so a different title changes what is
    // reported there.
    const title = text(navigation, 'title', 'Courses');
    const type = text(navigation, 'type');
    return { title, headerRight: searchableLists.has(type) && searchIcon(navigation, title, type) };
  },
  ZelraTestSeriesList: (navigation) => ({
    title: 'Test Series',
    headerRight: searchIcon(navigation, 'Test Series List', 'test_series'),
  }),
  ZelraSubscriptionOnboarding: (navigation) => ({
    title: '',
    headerRight: isSet(navigation, 'showDoneButton') && button(navigation, 'Done', 'onPressDone', 'hollow'),
  }),
  // Names its own header type, which replaces the light default, and passes the dark theme to the
  // arrow to match. The 'Done' button calls `onPressNext` here, not `onPressDone`.
  ZelraOnboardingRecommendation: (navigation) => ({
    headerType: 'dark',
    headerLeft:
      isSet(navigation, 'showBackButton') && icon(navigation, 'arrow-back', 'goBack', { theme: 'dark' }),
    headerRight: isSet(navigation, 'showDoneButton') && button(navigation, 'Done', 'onPressNext', 'fill'),
  }),
};

const testHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  NewTestResults: testResults,
  ScholarshipTestResultScreen: testResults,
  TestSeriesInstructions: (navigation) => ({
    headerType: 'newIntro',
    title: '',
    headerRight: icon(navigation, 'share', 'onShare', { theme: 'themeless_light' }),
  }),
  // The screen decides when the quiz can be finished by setting `showFinishQuiz`; until then the
  // right side stays empty.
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
    headerRight: isSet(navigation, 'showRightButton') && icon(navigation, 'language', 'rightButtonAction'),
  }),
  PracticeStreak: (navigation) => ({
    title: 'Practice streak',
    isHeaderElevated: true,
    headerRight: isSet(navigation, 'isHeaderRightVisible') && icon(navigation, 'settings', 'onSettingsPress'),
  }),
  // The title is an element instead of a text, so that the language can be changed from it.
  // `ContestWaitingScreen` gives the same header type a plain text, so that type has to take both.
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
  // Back goes through `handleBackPress`, which this screen has to supply in place of `goBack`.
  ContestResultsScreen: (navigation) => ({
    headerType: 'contestBlue',
    title: text(navigation, 'quizTitle'),
    headerLeft: icon(navigation, 'arrow-back', 'handleBackPress', { theme: 'dark' }),
    headerRight: icon(navigation, 'share', 'onShare', { theme: 'dark' }),
  }),
  // The picture carries no text, so the label is what a screen reader has to announce for the
  // button.
  ContestWaitingScreen: (navigation) => ({
    headerType: 'quiz',
    title: text(navigation, 'quizTitle'),
    headerRight: (
      <KvTouchable
        aria-label="About the contest"
        style={styles.attempts}
        onPress={() => callParam(navigation, 'openContestBS')}
      >
        <KvImage source={{ uri: readOptionalText(navigation.getParam('icon')) }} style={styles.picture} />
      </KvTouchable>
    ),
  }),
};

const uploadHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  SubjectiveTestSolutionScreen: (navigation) => ({
    title: text(navigation, 'title', 'Solution'),
    headerLeft: icon(navigation, 'arrow-back', 'goBack', { testId: 'sub_test_solution_screen_back_button' }),
    headerRight: isSet(navigation, 'showPdf') && icon(navigation, 'download', 'onDownloadClick'),
  }),
  SubjectiveResultScreen: (navigation) => ({
    title: '',
    headerLeft: icon(navigation, 'arrow-back', 'goBack', { testId: 'sub_test_result_screen_back_button' }),
    headerRight: icon(navigation, 'share', 'onShareClick', { testId: 'sub_test_result_screen_share_button' }),
  }),
  TestUploadScreen: (navigation) => ({
    title: '',
    headerLeft: (
      <HeaderIcon
        iconName="close"
        testId="sub_test_answer_upload_screen_back_button"
        onPress={() => {
          // Tells the subscribers which quiz to refresh, before the screen is asked to close.
          eventBus.publish(EVENT_REFRESH_SUBJECTIVE_DATA, text(navigation, 'quizId'));
          // The host need not provide this method; the optional call then skips it and the
          // remaining step still runs.
          activity.updateTestDetailsScreen?.();
          // Comes last, so that both notifications are out before the screen's own `goBack` runs.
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
  // `enable` is read while the options are built, so the screen has to update the parameter for
  // 'Submit' to change its look.
  UploadImageScreen: (navigation) => ({
    title: 'My Answers',
    headerLeft: icon(navigation, 'close', 'goBack'),
    headerRight: button(
      navigation,
      'Submit',
      'submitClick',
      isSet(navigation, 'enable') ? 'fill' : 'disabled',
    ),
  }),
};

const accountHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  // A `goBackModal` callback, if present, takes the place of `goBack`. A missing `checkValidPost`
  // counts as an invalid post, since no answer becomes `false`, and any `content` other than
  // 'poll' is treated as a post.
  CreatePost: (navigation) => ({
    title: text(navigation, 'title', 'Create Post'),
    headerLeft: icon(navigation, 'arrow-back', isSet(navigation, 'goBackModal') ? 'goBackModal' : 'goBack'),
    headerRight: (
      <PostSendButton
        black
        channelId={text(navigation, 'channelId')}
        navigation={navigation}
        checkValidPost={() => Boolean(answerOf(navigation, 'checkValidPost'))}
        content={text(navigation, 'content') === 'poll' ? 'poll' : 'post'}
      />
    ),
  }),
  // The title comes from `screenTitle`, not from `title` as in most entries.
  PhoneUpdateScreen: (navigation) => ({
    title: text(navigation, 'screenTitle', 'PhoneUpdate'),
    isHeaderElevated: true,
    headerRight: icon(navigation, 'help-outline', 'gotoFaqScreen'),
  }),
  // The flag works in reverse: the info icon shows unless `isCreditsDisabled` is set, so leaving
  // the parameter out keeps it.
  CreditsHistory: (navigation) => ({
    title: 'Credit History',
    headerRight: !isSet(navigation, 'isCreditsDisabled') && icon(navigation, 'info', 'gotoInfoScreen'),
  }),
  // `submitDisabled` is checked at the press, and `||` then skips the callback. The icon itself
  // looks the same in both cases.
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

const updateHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  Updates: homeTabHeader('Updates', 'Updates', (navigation) => ({
    name: 'settings',
    // Navigates directly, so the tab's screen needs no callback for its settings icon, unlike
    // `Notification` below, which calls `goToSettings`.
    onPress: () => navigationHelper.gotoNotificationPreferenceList(navigation),
  })),
  Notification: (navigation) => ({
    title: 'Notifications',
    isHeaderElevated: true,
    headerRight: (
      <>
        {icon(navigation, 'settings', 'goToSettings')}
        <KvTouchable
          accessibilityLabel="Your profile"
          style={styles.avatar}
          onPress={() => callParam(navigation, 'openProfile')}
        >
          <AvatarWithProgress screenRoute={navigation.state.routeName} />
        </KvTouchable>
      </>
    ),
  }),
  NotificationPreferenceList: () => ({ title: 'Notification preferences', isHeaderElevated: true }),
  // Sets no title, which leaves that option to whoever merges these options.
  NotificationPreferenceDetail: () => ({ isHeaderElevated: true }),
};

/**
 * The tables are merged with the later one winning if a route stood in two. Keys widen to
 * `string`, so a lookup with any route name type-checks and may give `undefined`.
 */
const headers: Readonly<Partial<Record<string, HeaderOptions>>> = {
  ...courseHeaders,
  ...testHeaders,
  ...uploadHeaders,
  ...accountHeaders,
  ...updateHeaders,
};

/**
 * The header of a route whose screen steers it by parameters. Those that show no more than a title and the
 * arrow, which calls the parameter `goBack`, need no entry.
 */
export function routeHeader(context: OptionsContext): NavigationOptions {
  const { navigation } = context;
  const { routeName } = navigation.state;
  // Handled before the lookup because `ProfileHeader` takes the whole context, while the entries
  // get the navigation alone.
  if (routeName === 'Profile') return ProfileHeader.navigationOptions(context);
  const options = headers[routeName];
  // The entry is spread last so that its own header type wins: `ContestResultsScreen` ends up with
  // 'contestBlue', `CreatePost` with 'light'. A route without an entry gets no header type at all
  // from here.
  return options ? { headerType: 'light', ...options(navigation) } : {};
}

/**
 * Declared after its users, which works because they read it when a header is built, after the
 * module has loaded. An entry that read it at load time would throw. `as const` keeps values such
 * as 'row' as literal types.
 */
const styles = {
  row: { flexDirection: 'row', alignItems: 'center' },
  attempts: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: T.BUTTON_HEIGHT_DEFAULT,
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_SMALL,
  },
  picture: { width: T.ICON_SIZE_SMALL, height: T.ICON_SIZE_SMALL },
  avatar: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
} as const;
