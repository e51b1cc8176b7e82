import { readNumber, readRecord, readRecords } from '@kovani/platform/read';

/** What a place in the syllabus tree is, from the top down. */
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

/** How far a learner has come with a goal's first questions. */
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

/** A goal of learning for its own sake, without an exam at the end; asked of the server's record. */
export const isNonTestPrepGoal = (node: unknown): boolean =>
  readRecords(readRecord(node).tags).some((tag) => tag.name === 'NON_TEST_PREP');

interface Place<Parent> {
  readonly level?: number;
  readonly parent: Parent | null;
}

/** The goal above a place in the syllabus; never the place itself. */
export function getParentGoal<Node extends Place<Node>>({ parent }: Node): Node | null {
  return parent && getLevelName(parent.level) !== OBJECTIVE ? getParentGoal(parent) : parent;
}
