/*
 * Builds a linked piece of the syllabus tree from one nested server record. The base constructor
 * reads the shared fields, then this one reads the rest and calls itself for the parent and the
 * children, as deep as the record goes. The links come from separate nested records: a child's
 * `parent` is whatever its own record holds, not the node that lists it. Some fields are derived
 * rather than copied, such as the display name, the enrolment flag and the leaderboard filters.
 */
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalFlag,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import TopologyNode from './TopologyNode';
import { isNonTestPrepGoal } from './topologyHelpers';

interface LeaderboardSubject {
  readonly uid: string;
  readonly name: string;
}

/**
 * Picks out two fields, so that whatever else the record holds doesn't travel with the model.
 */
const readSubject = ({ uid, name }: UnknownRecord): LeaderboardSubject => ({
  uid: readText(uid),
  name: readText(name),
});

/** A syllabus node with its contents and, for a goal, its offerings. */
export default class TopologyNodeDetails extends TopologyNode {
  readonly parentId: string;
  readonly rank: number | undefined;
  readonly slug: string;
  /** Empty if missing; `displayName` then falls back to the name. */
  readonly short_name: string;
  readonly displayName: string;
  readonly description: string;
  readonly isPinned: boolean;
  readonly pinnedCount: number;
  readonly educatorCount: number;
  readonly listCount: number;
  readonly hasCourse: boolean;

  /**
   * Null at the top of the chain, which is where `getParentGoal` gives up.
   */
  readonly parent: TopologyNodeDetails | null;
  readonly children: readonly TopologyNodeDetails[];
  /** Holds raw records where the server sends no names. */
  readonly childrenNames: readonly unknown[] | null;

  /** Availability of the main edition, the premium edition and study centres. */
  readonly isZelraAvailable: boolean;
  readonly isSorvexAvailable: boolean;
  readonly isCentreAvailable: boolean;
  readonly isFreeUnavailable: boolean;
  /**
   * This flag and the next can be undefined, unlike the plain ones around them, so a caller has to
   * decide what a missing answer means.
   */
  readonly isPracticeAvailable: boolean | undefined;
  readonly isHostQuizAvailable: boolean | undefined;
  readonly isContestFeatureEnabled: boolean;
  readonly isBookClassAvailable: boolean;
  readonly isTestV2Enabled: boolean;
  readonly isRecordedGoal: boolean;
  readonly isK12Goal: boolean;
  /** A goal with a test flow of its own. */
  readonly isGtpGoal: boolean;
  readonly isNonTestPrep: boolean;
  readonly externalAppsAvailable: boolean;
  readonly showQMVAwarenessChanges: boolean;
  readonly isGoalOnboardingAvailable: boolean;
  /**
   * `getOnboardingStatus` names 5 and 10 and turns anything else, undefined included, into 'New'.
   */
  readonly userOnboardingStatus: number | undefined;
  /** The learner is enrolled in courses of the goal, or the server doesn't say. */
  readonly hasEnrolledInCourses: boolean;
  readonly zelraIcon: string;
  readonly isLeaderdboardMetaInfoAvailable: boolean;
  /** The subjects by which each leaderboard can be filtered. */
  readonly leaderboardFilters: Readonly<Record<string, readonly LeaderboardSubject[] | undefined>>;
  readonly leaderboardScreenMetaInfo: { readonly heading: string };

  constructor(value?: unknown) {
    super(value);
    // Read again because the base constructor keeps no reference to the record.
    const required = readRecord(value);
    const json = optional(required);
    this.parentId = readText(json.parent_uid);
    this.rank = readOptionalNumber(json.rank);
    this.slug = readText(json.slug);
    this.short_name = readText(json.short_name);
    // `name` comes from the base constructor, so this has to run after `super`.
    this.displayName = this.short_name || this.name;
    this.description = readText(json.description);
    this.isPinned = readFlag(json.is_pinned);
    this.pinnedCount = readNumber(json.pinned_count);
    this.educatorCount = readNumber(json.educators_count);
    this.listCount = readNumber(json.lists_count);
    this.hasCourse = readFlag(json.has_course);

    // The check ends the recursion. Without it, a record with no parent would build an empty node,
    // whose own missing parent would build another, and so on without end.
    this.parent = isRecord(json.parent) ? new TopologyNodeDetails(json.parent) : null;
    // Calls the overriding `listFrom`, so the children are detailed nodes that bring their own
    // children.
    this.children = TopologyNodeDetails.listFrom(json.children);
    // The first of the two that is an array wins, so an empty `children_names` still beats a
    // filled `children`. If neither is an array, the result is null.
    this.childrenNames = [json.children_names, json.children].find(Array.isArray) ?? null;

    this.isZelraAvailable = readFlag(json.is_zelra_available);
    this.isSorvexAvailable = readFlag(json.is_sorvex_available);
    this.isCentreAvailable = readFlag(json.is_centre_available);
    this.isFreeUnavailable = readFlag(json.is_free_unavailable);
    this.isPracticeAvailable = readOptionalFlag(json.is_practice_session);
    this.isHostQuizAvailable = readOptionalFlag(json.is_host_quiz_available);
    this.isContestFeatureEnabled = readFlag(json.is_contest_feature_enabled);
    this.isBookClassAvailable = readFlag(json.is_book_class_feature_available);
    this.isTestV2Enabled = readFlag(json.is_test_v2_enabled);
    this.isRecordedGoal = readFlag(json.is_recorded_goal);
    this.isK12Goal = readFlag(json.is_k12_goal);
    this.isGtpGoal = readFlag(json.is_gtp_goal);
    // Takes the whole record because the helper looks up the `tags` itself; one matching tag is
    // enough.
    this.isNonTestPrep = isNonTestPrepGoal(required);
    this.externalAppsAvailable = readFlag(json.external_apps_available);
    this.showQMVAwarenessChanges = readFlag(json.show_qmv_awareness_changes);
    this.isGoalOnboardingAvailable = readFlag(json.is_goal_onboarding_available);
    this.userOnboardingStatus = readOptionalNumber(json.user_onboarding_status);
    const enrolled = readRecord(json.enrolled_status);
    // A missing status gives true, but an empty one gives false. With a status, `{ courses: 0,
    // batches: 2 }` gives true and `{ courses: 0, batches: 0 }` gives false.
    this.hasEnrolledInCourses = !json.enrolled_status || Boolean(enrolled.courses || enrolled.batches);
    this.zelraIcon = readText(json.zelra_icon_url);
    this.isLeaderdboardMetaInfoAvailable = readFlag(json.is_leaderdboard_meta_info_available);
    // Keeps the board names as keys and reduces each entry to its topic groups: `{ weekly: {
    // topic_groups: [{ uid: 'A', name: 'Algebra' }] } }` becomes `{ weekly: [{ uid: 'A', name:
    // 'Algebra' }] }`.
    this.leaderboardFilters = Object.fromEntries(
      Object.entries(readRecord(json.leaderboard_filters)).map(([board, filters]) => [
        board,
        readRecords(readRecord(filters).topic_groups).map(readSubject),
      ]),
    );
    this.leaderboardScreenMetaInfo = {
      heading: readText(readRecord(json.leaderboard_screen_meta_info).heading),
    };
  }

  /**
   * The inherited version would build plain nodes, without parent or children.
   */
  static override listFrom(value: unknown): TopologyNodeDetails[] {
    return readRecords(value).map((json) => new TopologyNodeDetails(json));
  }
}
