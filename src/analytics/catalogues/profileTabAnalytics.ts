/*
 * Sends the events of the profile tab's sections, looking up the event name by a typed key and
 * adding the goal and a fixed tab name to each.
 */
import { goalProperties } from '../profileEvents';
import { type EventProperties, sendSegmentEvent } from '../transports';

/** Events of the sections that are reached from the learner's profile tab. */
const PROFILE_TAB_EVENTS = {
  CREDIT_SECTION_CLOSED: 'Credits - Credits Section Closed',
  CREDIT_HISTORY_VIEWED: 'Credits - History Section Viewed',
  RATING_SECTION_CLOSED: 'Ratings - Ratings Section Closed',
  RATING_LEADER_BOARD: 'Ratings - Vantor Leaderboard Viewed',
  SETTINGS_MANAGE_UPDATE: 'Settings - Manage Updates Viewed',
  HELP_AND_SUPPORT_VIEWED: 'Help & Support Viewed',
  HELP_AND_SUPPORT_BLOCK_CLICKED: 'Help & Support - Block Clicked',
  HELP_AND_SUPPORT_QUESTION_CLICKED: 'Help & Support - Question Clicked',
  HELP_AND_SUPPORT_REVIEW_SUBMITTED: 'Help & Support - Review Submitted',
  DARK_MODE_CHANGED: 'Dark Mode Selected',
} as const;

export const DARK_MODE = 'dark_mode';
export const TAB_NAME = 'Profile Tab';

export const profileTabAnalytics = {
  sendEvent(
    event: keyof typeof PROFILE_TAB_EVENTS,
    goal: Parameters<typeof goalProperties>[0],
    extra: EventProperties = {},
  ): void {
    // The order protects the fixed values: `extra` is spread first, so a `tab` in it still goes
    // out as 'Profile Tab', and goal properties replace matching ones. Keys in `extra` are not
    // mapped.
    sendSegmentEvent(PROFILE_TAB_EVENTS[event], { ...extra, ...goalProperties(goal), tab: TAB_NAME });
  },
} as const;
