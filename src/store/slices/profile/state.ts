import type User from '@kovani/app/models/User';
import type { UnknownRecord } from '@kovani/platform/read';
import type { ByKey } from '../../sliceTools';
import type { ReportReason } from './reports';

/** Profile responses, keyed by username. */
export interface ResponsesByUsername {
  readonly statistics: ByKey<UnknownRecord>;
  /** `educator_profile_tabs_order` has the tabs. */
  readonly educatorProfileTabs: ByKey<UnknownRecord>;
  /** `goals`, `banner`, `batches`, `specialclasses` and `batch_groups` of an educator. */
  readonly zelraCourses: ByKey<UnknownRecord>;
  /** `data` lists topic groups. */
  readonly educatorSyllabus: ByKey<UnknownRecord>;
  /** An educator's practice sets: `id` and `name` of the goal, and `dpp`. */
  readonly dpp: ByKey<UnknownRecord>;
  /** `knowledge_hats`, `milestones` and `streaks`. */
  readonly learnerAchievements: ByKey<UnknownRecord>;
  /** `achieved` lists the milestones. */
  readonly learnerMilestoneStatistics: ByKey<UnknownRecord>;
}

export interface ProfileState extends ResponsesByUsername {
  /** Downloads by type, each with its course or lesson in `object`; null after a reset. */
  readonly downloads: ByKey<readonly UnknownRecord[] | null>;

  // People, by username
  readonly users: ByKey<User>;
  readonly overview: ByKey<UnknownRecord>;
  /** A request for `users` is in flight. */
  readonly loading: boolean;
  /** The educator's current live class, if any. */
  readonly educatorLiveClass: ByKey<readonly UnknownRecord[]>;
  readonly similarEducators: ByKey<readonly UnknownRecord[]>;
  /** The error response of a failed follow. */
  readonly followActionError: (UnknownRecord & { readonly isEducator: boolean }) | null;
  /** By the educator's uid. */
  readonly relatedCommunitiesInfo: ByKey<UnknownRecord>;
  /** Report reasons for the most recently requested content type. */
  readonly reportOptions: ByKey<readonly ReportReason[]>;

  // Loaded by `details.ts`
  readonly messagingStats: ByKey<UnknownRecord>;
  readonly educatorRanks: ByKey<UnknownRecord>;
  readonly educatorMilestoneStatistics: ByKey<UnknownRecord>;
  /** An educator's courses in the topic or goal that was requested last. */
  readonly courses: ByKey<UnknownRecord>;
  readonly leaderboardGoals: readonly UnknownRecord[] | null;
  readonly dlpLessons: readonly UnknownRecord[] | null;

  // The signed-in learner
  readonly milestones: readonly UnknownRecord[] | null;
  readonly nextMilestone: UnknownRecord | null;
  /** "open" while the milestone that was just reached is shown. */
  readonly milestoneModalState: string;
  /** Why a dedication was refused, by milestone. */
  readonly multipleDedicateErrorState: ByKey<string>;
  readonly progress: {
    readonly watchtime?: UnknownRecord;
    readonly polls?: UnknownRecord;
    readonly questions?: UnknownRecord;
  };
  readonly dailyTaskHistory: UnknownRecord | null;
  readonly gamificationUserStats: UnknownRecord | null;
  /** By goal. */
  readonly myRank: ByKey<UnknownRecord>;
  readonly selectedLeaderboardGoal: UnknownRecord | null;
}

export const initialState: ProfileState = {
  statistics: {},
  educatorProfileTabs: {},
  zelraCourses: {},
  educatorSyllabus: {},
  dpp: {},
  learnerAchievements: {},
  learnerMilestoneStatistics: {},
  downloads: {},
  users: {},
  overview: {},
  loading: false,
  educatorLiveClass: {},
  similarEducators: {},
  followActionError: null,
  relatedCommunitiesInfo: {},
  reportOptions: {},
  messagingStats: {},
  educatorRanks: {},
  educatorMilestoneStatistics: {},
  courses: {},
  leaderboardGoals: null,
  dlpLessons: null,
  milestones: null,
  nextMilestone: null,
  milestoneModalState: '',
  multipleDedicateErrorState: {},
  progress: {},
  dailyTaskHistory: null,
  gamificationUserStats: null,
  myRank: {},
  selectedLeaderboardGoal: null,
};

export interface ProfileRootState {
  readonly profile: ProfileState;
}
