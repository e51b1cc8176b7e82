/** What screens set themselves with `setParams`, mostly for their headers. Any route can have these. */
export interface HeaderParams {
  title?: string;
  icon?: string;
  goBack?: () => void;
  onMenuClick?: () => void;
  showPulsatingDot?: boolean;
  getCurrentGoal?: () => unknown;
  goToSearch?: () => void;
  onShare?: () => void;
  share?: () => void;
  tabBarBadge?: string | number;
  gotoInfoScreen?: () => void;
  showRightButton?: boolean;
  rightButtonAction?: () => void;

  // Choices made on the screen
  activeTab?: number;
  attemptType?: number;
  goalUid?: string;
  sectionId?: string;
  sectionUid?: string;
  selectedMilestoneIndex?: number;
  selectedVantorGoalUid?: string;
  selectionTitle?: string;
  sessionId?: string;
  topicId?: string;
  topicUid?: string;

  // Goals, courses and the library
  isSearch?: boolean;
  showBackButton?: boolean;
  showDoneButton?: boolean;
  onPressDone?: () => void;
  onPressNext?: () => void;
  headerDisabled?: boolean;
  goToActivity?: () => void;
  goToSettings?: () => void;
  openProfile?: () => void;
  isCreditsDisabled?: boolean;
  gotoFaqScreen?: () => void;

  // Tests, practice, quizzes and contests
  finishQuiz?: () => void;
  showFinishQuiz?: boolean;
  onAttempPress?: () => void;
  onSectionPress?: () => void;
  onClose?: () => void;
  showSkipUploadBs?: () => void;
  enable?: boolean;
  submitClick?: () => void;
  onShareClick?: () => void;
  onDownloadClick?: () => void;
  showPdf?: boolean;
  isSubjective?: boolean;
  isHeaderRightVisible?: boolean;
  onSettingsPress?: () => void;
  selectedLanguage?: string;
  onLanguageClick?: () => void;
  openContestBS?: () => void;

  // Posts and dedications
  content?: string;
  goBackModal?: () => void;
  checkValidPost?: () => boolean;
  submitDisabled?: boolean;
  onSendHandler?: () => void;

  // Profiles
  educatorName?: string;
  isMySelf?: boolean;
  isFollowing?: boolean;
  isEducator?: boolean;
  isExEducator?: boolean;
  isPlatformEducator?: boolean;
  hideShareProfile?: boolean;
  shareProfile?: () => void;
  gotoReportScreen?: () => void;
  follow?: () => void;
  unFollow?: () => void;
  onEditProfile?: () => void;
}
