/*
 * Turns the host's untyped launch properties into typed ones. The two name lists drive both the
 * type and the conversion at run time, so a name added to a list is covered by both.
 */
import { readFlag, readNumber, readText, type UnknownRecord } from '@kovani/platform/read';

const TEXTS = [
  'uid',
  'username',
  'avatar',
  'base_url',
  'app_hash',
  'flowtype',
  'url',
  'deferred_url',
  'deep_link_zelra_goal',
  'user_default_goal_id',
  'user_feed_goal_id',
  'zelra_subscribed_goal_default',
  'user_me',
  'current_goal',
  'current_goal_access_control',
  'followed_objective',
  'ttk_qmv_data',
] as const;

const FLAGS = [
  'readonly',
  'is_anonymous',
  'is_educator',
  'is_dark_mode_on',
  'is_for_kovani_halvens',
  'is_new_feed',
  'is_subscribed_to_goal',
  'is_default_landing_to_zelra_exp',
  'isAiMentorEnabled',
  'on_boarding_completed',
  'pending_payment',
  'redirect_to_guest_welcome',
  'zelra_home_optimization_enabled',
  'initial_save_tip_shown',
  'initial_follow_tip_shown',
  'initial_sort_and_filter_tip_shown',
] as const;

/** All launch properties from the host app, with the known ones typed. */
export type LaunchProperties = UnknownRecord & {
  readonly [Name in (typeof TEXTS)[number]]?: string;
} & { readonly [Name in (typeof FLAGS)[number]]?: boolean } & { readonly app_start_time?: number };

export function readLaunchProperties(properties: UnknownRecord): LaunchProperties {
  // Leaves out names that are undefined or null, so that a missing flag isn't turned into a
  // definite value. This matters for partial updates, which are merged over the properties already
  // stored.
  const read = (names: readonly string[], reader: (value: unknown) => unknown) =>
    names
      .filter((name) => properties[name] !== undefined && properties[name] !== null)
      .map((name) => [name, reader(properties[name])]);
  // The converted values must follow the spread to replace the raw ones. Names in neither list
  // pass through unchanged.
  return {
    ...properties,
    ...Object.fromEntries([
      ...read(TEXTS, (value) => readText(value)),
      ...read(FLAGS, readFlag),
      ...read(['app_start_time'], (value) => readNumber(value)),
    ]),
  };
}
