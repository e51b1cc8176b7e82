import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import type User from '@kovani/app/models/User';
import type { UnknownRecord } from '@kovani/platform/read';
import type { ByKey } from '../../sliceTools';
import type { LaunchProperties } from './launchProperties';

export interface GoalPreference {
  readonly pref_type: number;
  readonly uid?: string;
  readonly description: string;
}

/** The learner's permissions in a goal. */
export interface AccessControl {
  readonly check_cash_payment_status: boolean;
  readonly tesk_sub_exists: boolean;
  /** Absent until the server has said so: the host's record may lack it. */
  readonly is_first_contest?: boolean;
  readonly has_attempted_contest: boolean;
  /** Absent if the goal has no platform lock. */
  readonly is_platform_unlocked?: boolean;
  /** Absent until it is known, like `is_first_contest`. */
  readonly onboarding_pref_list?: readonly GoalPreference[];
}

export interface PreferenceQuestion {
  readonly pref_type: number;
  readonly description: string;
  readonly options: readonly { readonly uid: string; readonly description: string }[];
}

export interface TalkStatus {
  /** 0 shows the talk-to-us sheet. */
  readonly state?: number;
  readonly is_repeat_user: boolean;
  readonly alternate_phone_text: string;
  /** Seconds on one screen before the sheet opens. */
  readonly time_to_show: number;
}

export interface TalkQuestion {
  readonly uid: string;
  readonly content: string;
  readonly question_category?: number;
  readonly question_type?: number;
  readonly credit: number;
  readonly options: readonly { readonly uid: string; readonly content: string }[];
}

/** Whether a goal's sales-lead sheet is due, and its counselling time-out in seconds. */
interface SalesLead {
  readonly isDue: boolean;
  readonly timeout?: number;
}

export interface ExperimentThreshold {
  readonly date_joined?: number;
  readonly date_joined_dev?: number;
}

/** UI flags shared between screens. */
export const displayFlags = [
  'isStreakSetupCalled',
  'isDeepLinkOpen',
  'isDarkModeOptionVisible',
  'isFreshDeskFaqVisible',
  'isDarkModeCardHidden',
  'isReportModalVisible',
  /** The sheet about the limit of free special classes is due. */
  'limitingLiveClass',
] as const;

export type DisplayState = Readonly<Record<(typeof displayFlags)[number], boolean>>;

export interface UserState extends DisplayState {
  readonly auth: LaunchProperties;
  /** The newest profile that is known, from the server or the host. */
  readonly data: User | null;
  /** The server's record that `data` was built from. */
  readonly profile: UnknownRecord;
  /** The profile that was known when a request for it began; undefined if none is under way. */
  readonly userAtRequest: User | null | undefined;
  readonly currentGoal: CurrentGoal | null;
  /** The current goal and the earlier ones, which open pages may still belong to. */
  readonly goals: ByKey<CurrentGoal>;
  readonly accessControl: ByKey<AccessControl>;
  readonly experiments: ByKey<string>;
  readonly experimentsUserId: ByKey<string>;
  /** The user that `experiments` belongs to. */
  readonly globalExpUserId: string;
  readonly isExpCMSTime: ByKey<ExperimentThreshold>;
  readonly talk: ByKey<TalkStatus>;
  readonly talkQuestions: ByKey<readonly TalkQuestion[]>;
  readonly talkError: string;
  readonly verifyPhoneError: string;
  readonly ttkAnswerSubmitError: string;
  readonly salesLeads: ByKey<SalesLead>;
  readonly onboardingPreferences: ByKey<readonly PreferenceQuestion[]>;
  readonly onboardingPreferencesUpdationError: ByKey<{ readonly message: string }>;
  readonly specialClassLimit: ByKey<UnknownRecord>;
  /** Incremented to make the schedule page reload. */
  readonly scheduleVersion: number;
}
