/*
 * Builds the property groups that profile events are put together from, and the complete argument
 * list for a press on the follow button. That list is in the order uiKey, dataKey, actionType,
 * extra data, which is the order that the callback of `eventReporter` takes. A missing goal or
 * source becomes the default value, while a person's fields pass unchanged.
 */
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { PROFILE_UI_KEYS } from './profileUiKeys';
import { SEGMENT_PROPERTY_KEYS as KEYS } from './propertyKeys';

type Goal = { readonly uid?: string; readonly name?: string } | null | undefined;

interface Person {
  readonly uid: string | false;
  readonly username: string | null;
}

/**
 * `||` replaces an empty uid or name too, not just a missing one.
 */
export const goalProperties = (goal: Goal) => ({
  [KEYS.GOAL_ID_SEG]: goal?.uid || DEFAULT_EVENT_VALUE,
  [KEYS.GOAL_NAME_SEG]: goal?.name || DEFAULT_EVENT_VALUE,
});

export const educatorProperties = ({ uid, username }: Person) => ({
  [KEYS.EDUCATOR_UID_SEG]: uid,
  [KEYS.EDUCATOR_USERNAME_SEG]: username,
});

export const learnerProperties = ({ uid, username }: Person) => ({
  [KEYS.PROFILE_UID]: uid,
  [KEYS.PROFILE_USERNAME]: username,
});

export const sourceProperty = (source = '') => ({
  [KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG]: source || DEFAULT_EVENT_VALUE,
});

/** The arguments with which a screen reports a press on an educator's follow button. */
export const educatorFollowReport = (educator: Person & { readonly isFollowing: boolean }, goal: Goal) =>
  [
    educator.isFollowing ? PROFILE_UI_KEYS.EDUCATOR_UNFOLLOWED : PROFILE_UI_KEYS.EDUCATOR_FOLLOWED,
    '-',
    'onclick',
    {
      ...educatorProperties(educator),
      ...(!educator.isFollowing && sourceProperty()),
      ...goalProperties(goal),
    },
  ] as const;
