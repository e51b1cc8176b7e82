import type { ProfileKind } from '@kovani/app/models/UserProfile';
import { EducatorProfileTabs as TABS } from '../constants';

export interface ProfileTab {
  readonly type: string;
  readonly header: string;
  readonly isDefault?: boolean;
}

interface TabContents {
  readonly hasCourses: boolean;
  readonly hasFreeClasses: boolean;
  readonly hasTopics: boolean;
}

export const BATCH_GROUPS = 'batch_groups';

const PLATFORM_TABS: readonly ProfileTab[] = [
  { type: BATCH_GROUPS, header: 'Batches' },
  { type: TABS.FREE_COURSES, header: 'Demo classes' },
  { type: TABS.ABOUT, header: 'About' },
];

export function visibleTabs(kind: ProfileKind, order: readonly ProfileTab[], contents: TabContents) {
  if (kind === 'platformEducator') return PLATFORM_TABS;
  return order.filter(({ type, header }) => {
    if (type === TABS.ZELRA) return contents.hasCourses;
    if (type === TABS.FREE_COURSES) return contents.hasFreeClasses;
    if (type === TABS.TOPICS) return contents.hasTopics;
    // The server may know tabs that this version can't fill.
    if (type !== TABS.ABOUT && type !== TABS.PRACTICE) return false;
    return !(kind === 'exEducator' && header === 'About');
  });
}

/** The server's default tab counts only when no tab is hidden for lack of content. */
export function initialTab(
  tabs: readonly ProfileTab[],
  { hasCourses, hasFreeClasses, hasTopics }: TabContents,
) {
  const preferred = hasCourses && hasFreeClasses && hasTopics ? tabs.find((tab) => tab.isDefault) : undefined;
  return preferred ?? tabs[0];
}

/** Goal blocks that the learner's plans cover, and the others. A subscriber doesn't see blocks without a goal. */
export function splitGoalBlocks<Block extends { readonly goalUid?: string }>(
  blocks: readonly Block[],
  subscribedGoals: readonly string[],
) {
  if (subscribedGoals.length === 0) return { subscribed: [], others: blocks };
  return {
    subscribed: blocks.filter(({ goalUid }) => goalUid && subscribedGoals.includes(goalUid)),
    others: blocks.filter(({ goalUid }) => goalUid && !subscribedGoals.includes(goalUid)),
  };
}
