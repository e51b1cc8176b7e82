/*
 * Gives the goal one read-only shape, whichever source it came from. The host builder pulls its
 * fields out of an untyped value through the platform readers, while the node builder takes an
 * already typed syllabus node and mostly copies or renames its fields. Neither source decides the
 * subscription: both builders take isSubscribed from their caller. The builders share no state,
 * and each call returns a new object.
 */
import { readFlag, readOptionalFlag, readRecord, readText } from '@kovani/platform/read';
import type TopologyNodeDetails from './topology/TopologyNodeDetails';

/** The goal that the learner is preparing for now. */
export interface CurrentGoal {
  readonly uid: string;
  readonly name: string;
  readonly icon: string;
  /**
   * Comes from zelraIconUrl in the host's record and from zelraIcon on a node.
   */
  readonly zelraIcon: string;
  readonly relativeLink: string;
  readonly isSubscribed: boolean;
  /**
   * The node calls this isFreeUnavailable; the value is taken over without negation.
   */
  readonly isFreeBlocked: boolean;
  /**
   * On a node only a strict true counts, so an undefined value there becomes false.
   */
  readonly isPracticeAvailable: boolean;
  /**
   * Undefined means that the source gave no answer; it stays distinct from false, so don't fold
   * the two together.
   */
  readonly isHostQuizAvailable: boolean | undefined;
  readonly isZelraAvailable: boolean;
  readonly isSorvexAvailable: boolean;
  readonly isCentreAvailable: boolean;
  /** Null while we only have the host app's goal record, which lacks this field. */
  readonly isNonTestPrep: boolean | null;
  readonly isContestFeatureEnabled: boolean;
  /**
   * The node's name for this is isBookClassAvailable.
   */
  readonly isBookClassFeatureAvailable: boolean;
  readonly hasEnrolledInCourses: boolean;
  readonly isTestV2Enabled: boolean;
  readonly isRecordedGoal: boolean;
  readonly isGtpGoal: boolean;
}

/** Builds the goal from the launch properties. */
export function currentGoalFromHost(value: unknown, isSubscribed: boolean): CurrentGoal {
  // The launch value is untyped, so it is narrowed to a record before its fields are read.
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
    isHostQuizAvailable: readOptionalFlag(goal.isHostQuizAvailable),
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
export const currentGoalFromNode = (node: TopologyNodeDetails, isSubscribed: boolean): CurrentGoal => ({
  uid: node.uid,
  name: node.name,
  icon: node.icon,
  zelraIcon: node.zelraIcon,
  relativeLink: node.relativeLink,
  isSubscribed,
  isFreeBlocked: node.isFreeUnavailable,
  isPracticeAvailable: node.isPracticeAvailable === true,
  isHostQuizAvailable: node.isHostQuizAvailable,
  isZelraAvailable: node.isZelraAvailable,
  isSorvexAvailable: node.isSorvexAvailable,
  isCentreAvailable: node.isCentreAvailable,
  isNonTestPrep: node.isNonTestPrep,
  isContestFeatureEnabled: node.isContestFeatureEnabled,
  isBookClassFeatureAvailable: node.isBookClassAvailable,
  hasEnrolledInCourses: node.hasEnrolledInCourses,
  isTestV2Enabled: node.isTestV2Enabled,
  isRecordedGoal: node.isRecordedGoal,
  isGtpGoal: node.isGtpGoal,
});
