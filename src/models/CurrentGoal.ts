import { readFlag, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { isNonTestPrepGoal } from './topology/topologyHelpers';

/** The goal that the learner is preparing for now. */
export interface CurrentGoal {
  readonly uid: string;
  readonly name: string;
  readonly icon: string;
  readonly zelraIcon: string;
  readonly relativeLink: string;
  readonly isSubscribed: boolean;
  readonly isFreeBlocked: boolean;
  readonly isPracticeAvailable: boolean;
  readonly isHostQuizAvailable: boolean;
  readonly isZelraAvailable: boolean;
  readonly isSorvexAvailable: boolean;
  readonly isCentreAvailable: boolean;
  /** Null while we only have the host app's goal record, which lacks this field. */
  readonly isNonTestPrep: boolean | null;
  readonly isContestFeatureEnabled: boolean;
  readonly isBookClassFeatureAvailable: boolean;
  readonly hasEnrolledInCourses: boolean;
  readonly isTestV2Enabled: boolean;
  readonly isRecordedGoal: boolean;
  readonly isGtpGoal: boolean;
}

/** Builds the goal from the launch properties. */
export function currentGoalFromHost(value: unknown, isSubscribed: boolean): CurrentGoal {
  const goal = readRecord(value);
  return {
    uid: readText(goal.uid),
    name: readText(goal.name),
    icon: readText(goal.icon),
    zelraIcon: readText(goal.zelraIconUrl),
    relativeLink: readText(goal.relativeLink),
    isSubscribed,
    isFreeBlocked: readFlag(goal.isFreeBlocked),
    isPracticeAvailable: readFlag(goal.isPracticeAvailable),
    isHostQuizAvailable: readFlag(goal.isHostQuizAvailable),
    isZelraAvailable: readFlag(goal.isZelraAvailable),
    isSorvexAvailable: readFlag(goal.isSorvexAvailable),
    isCentreAvailable: readFlag(goal.isCentreAvailable),
    isNonTestPrep: null,
    isContestFeatureEnabled: readFlag(goal.isContestFeatureEnabled),
    isBookClassFeatureAvailable: readFlag(goal.isBookClassFeatureAvailable),
    hasEnrolledInCourses: readFlag(goal.hasEnrolledInCourses),
    isTestV2Enabled: readFlag(goal.isTestV2Enabled),
    isRecordedGoal: readFlag(goal.isRecordedGoal),
    isGtpGoal: readFlag(goal.isGtpGoal),
  };
}

/** Builds the goal from the server's syllabus node. */
export function currentGoalFromNode(value: unknown, isSubscribed: boolean): CurrentGoal {
  const node = readRecord(value);
  return {
    uid: readText(node.uid),
    name: readText(node.name),
    icon: readText(node.icon),
    zelraIcon: readText(node.zelra_icon_url),
    relativeLink: readText(node.relative_link),
    isSubscribed,
    isFreeBlocked: readFlag(node.is_free_unavailable),
    isPracticeAvailable: readFlag(node.is_practice_session),
    isHostQuizAvailable: readFlag(node.is_host_quiz_available),
    isZelraAvailable: readFlag(node.is_zelra_available),
    isSorvexAvailable: readFlag(node.is_sorvex_available),
    isCentreAvailable: readFlag(node.is_centre_available),
    isNonTestPrep: isNonTestPrepGoal(node),
    isContestFeatureEnabled: readFlag(node.is_contest_feature_enabled),
    isBookClassFeatureAvailable: readFlag(node.is_book_class_feature_available),
    hasEnrolledInCourses: hasEnrolled(node),
    isTestV2Enabled: readFlag(node.is_test_v2_enabled),
    isRecordedGoal: readFlag(node.is_recorded_goal),
    isGtpGoal: readFlag(node.is_gtp_goal),
  };
}

function hasEnrolled(node: UnknownRecord): boolean {
  if (!node.enrolled_status) return true;
  const enrolled = readRecord(node.enrolled_status);
  return Boolean(enrolled.courses || enrolled.batches);
}
