import type { UnknownRecord } from '@kovani/platform/read';

interface Story {
  storyId: string;
  /** The story's place in its feed. */
  storyIndex?: number;
  doNotAutoPlay?: boolean;
  parentScreen?: string;
  focusInput?: boolean;
  hideEditOptions?: boolean;
  isNewHeaderVariation?: boolean;
  channel?: unknown;
}

interface Profile {
  username: string;
  myProfile?: boolean;
  goalId?: string;
  fromScreen?: string;
  lpss?: string;
  extraEventsData?: UnknownRecord;
}

/** Feeds, profiles and help. */
export interface ProfileParams {
  // Feeds and course updates
  StoryComments: Story;
  UpdatesStoryComments: Story;
  Replies: {
    commentId: string;
    comment: unknown;
    channel?: unknown;
    focusInput?: boolean;
    replies?: unknown;
  };
  ZelraCourseUpdates: { uid: string; filter_type?: string; filter_value?: string };
  BatchesUpdatesScreen: { uid: string };
  EducatorFeed: { channelId: string };
  CreatePost: {
    channelId: string;
    storyId?: string;
    story?: { readonly uid: string };
    editPost?: boolean;
  };

  // Profiles
  Profile: Profile;
  ZelraEducatorProfile: Profile;
  UserProfile: { username: string; myProfile?: boolean };
  ProfileCourses: {
    username: string;
    filters?: unknown;
    type?: string;
    courses?: string;
    goal?: string;
    language?: string;
    topic?: string;
  };
  LearnerCourses: { username: string; coursesType?: string };
  Followers: { username: string; type?: string };
  LeaderBoard: { goalUid?: string };
  EducatorLeaderboard: { goalId: string; goalName?: string; username?: string; topicId?: string | null };
  LearnerMilestoneScreen: { username: string };
  PickEducator: { id: string | number; image?: string; hatdata?: string };
  WriteDedication: {
    uid?: string;
    username: string;
    id: string | number;
    image?: string;
    hatName?: string;
  };
  DailyStreak: { showWeeklyStreakCard?: boolean; streakBlockType?: unknown };

  // Help
  TalkToKovani: {
    showTransition?: boolean;
    goalId?: string;
    entity_title?: string;
    entity_content_type?: string | number;
  };
  SorvexFaqScreen: { goalUid: string; sorvexType?: 'stepvale' | 'sorvex' };
  FaqArticleListScreen: { categoryId: string | number };
  FaqArticleScreen: { articleId: string | number };
  CountrySelectScreen: { countryCode?: string };
  SupportWebViewScreen: { text?: string };
}
