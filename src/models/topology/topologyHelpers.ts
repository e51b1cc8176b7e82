import { readNumber, readRecord, readRecords } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** The levels of the syllabus tree, from the top down. */
export const CATEGORY = 'category';
export const OBJECTIVE = 'objective';
export const TOPIC = 'topic';
export const CONCEPT = 'concept';
export const GROUP = 'group';

const LEVEL_NAMES = new Map([
  [5, CATEGORY],
  [10, OBJECTIVE],
  [15, TOPIC],
  [20, CONCEPT],
  [30, GROUP],
]);

export const getLevelName = (level: unknown): string | null => LEVEL_NAMES.get(readNumber(level)) ?? null;

/** The learner's onboarding status for a goal. */
export const ONBOARDING_STATUS_NEW = 1;
export const ONBOARDING_STATUS_INCOMPLETE = 5;
export const ONBOARDING_STATUS_COMPLETE = 10;

export function getOnboardingStatus(code: unknown): string {
  switch (code) {
    case ONBOARDING_STATUS_INCOMPLETE:
      return 'Incomplete';
    case ONBOARDING_STATUS_COMPLETE:
      return 'Completed';
    default:
      return 'New';
  }
}

/** Whether a raw goal record is for general learning rather than an exam. */
export const isNonTestPrepGoal = (node: unknown): boolean =>
  readRecords(optional(readRecord(node)).tags).some((tag) => tag.name === 'NON_TEST_PREP');

interface TreeNode<Parent> {
  readonly level?: number;
  readonly parent: Parent | null;
}

/** The nearest ancestor that is a goal; never the node itself. */
export function getParentGoal<Node extends TreeNode<Node>>({ parent }: Node): Node | null {
  return parent && getLevelName(parent.level) !== OBJECTIVE ? getParentGoal(parent) : parent;
}
