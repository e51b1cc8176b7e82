import type User from '@kovani/app/models/User';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';

/** The properties of every talk-to-us event. */
export const talkEventProperties = (
  goal: { readonly uid: string; readonly name: string } | null | undefined,
  user: User | null,
  talk: { readonly state?: number; readonly is_repeat_user: boolean },
) => ({
  [KEYS.GOAL_UID_SC]: goal?.uid,
  [KEYS.GOAL_NAME_SC]: goal?.name,
  [KEYS.REFERRAL_CODE_SC]: user?.platform_unlock?.referral_code || '-',
  [KEYS.USER_TTK_STATUS_SC]: talk.is_repeat_user ? 'repeat' : talk.state === 0 ? 'new' : '',
});
