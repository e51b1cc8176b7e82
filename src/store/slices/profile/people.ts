import User from '@kovani/app/models/User';
import { readDedications, readUserProfile, type UserProfile } from '@kovani/app/models/UserProfile';
import { withChanges } from '@kovani/app/models/withChanges';
import * as api from '@kovani/app/services/endpoints/profiles';
import { EVENT_BUS_FOLLOW_USER, EVENT_BUS_UNFOLLOW_USER, eventBus } from '@kovani/app/services/eventBus';
import { activity } from '@kovani/platform/host';
import { readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import type { StateFromReducersMapObject } from 'redux';
import { defineAction, defineRequest } from '../../defineRequest';
import type { SuccessAction, Thunk } from '../../requestAction';
import { responsesOf } from '../../responsesOf';
import { type ByKey, entryOf, reducerOf, requireRows, withEntry } from '../../sliceTools';
import { clearError } from '../error';

// Profiles, by username

const loadOverview = defineRequest('profile/LOAD_BASIC_INFO', {
  url: ({ username, goalUid }: { username: string; goalUid: string }) =>
    api.userOverviewPath(username, goalUid),
  read: readUserProfile,
});
/** Loads a profile; `goalUid` selects which subscription applies. */
export const loadUserBasicInfo = (username: string, goalUid = '') => loadOverview({ username, goalUid });

export const loadUserInfo = defineRequest('profile/LOAD_USER_INFO', {
  url: (username: string) => api.userPath(username),
  read: readUserProfile,
});

const loadDedications = defineRequest('profile/LOAD_DEDICATIONS', {
  url: ({ userUid }: { userUid: string; username: string }) => api.dedicationsPath(userUid),
  read: (response) => readDedications(requireRows(response)),
});
/** The hats that learners dedicated to the educator. */
export const loadUserDedications = (userUid: string, username: string) =>
  loadDedications({ userUid, username });

/** Loads the person as a `User`. */
export const getProfileData = defineRequest('profile/LOAD_PROFILE', {
  url: (username: string) => api.userPath(username),
  read: (response) => new User(response),
});
export const updateAvatar = defineAction<{ username: string; avatar?: string }>('profile/UPDATE_AVATAR');

export const loadUserStatsInfo = defineRequest('profile/LOAD_STATISTICS', {
  url: (username: string) => api.userStatisticsPath(username),
  read: (response) => ({ followsCount: readNumber(readRecord(response).follows_count) }),
  quiet: true,
});

export const fetchMessagingStats = defineRequest('profile/LOAD_MESSAGING_STATS', {
  url: (username: string) => api.messagingStatsPath(username),
  read: readRecord,
});

// Following

interface Follow {
  readonly username: string;
  readonly isFollowing: boolean;
  readonly isEducator: boolean;
}

export const followUser = defineRequest('profile/FOLLOW_USER', {
  method: 'post',
  url: ({ username, isFollowing }: Follow) =>
    isFollowing ? api.followPath(username) : api.unfollowPath(username),
  confirm: 'unnecessary',
  optimistic: ({ username, isFollowing }) => ({
    subject: username,
    value: isFollowing,
    previous: !isFollowing,
    flag: 'isFollowing',
  }),
});

export const clearFollowActionError = defineAction('profile/CLEAR_FOLLOW_ACTION_ERROR');

/** Follows or unfollows a person. The host shows why an educator can't be followed. */
export const toggleFollowUser =
  (
    username: string,
    actionName: 'follow' | 'unfollow',
    isEducator = false,
  ): Thunk<Promise<SuccessAction | undefined>, Root> =>
  async (dispatch, getState, screenKey) => {
    const isFollowing = actionName === 'follow';
    const response = await dispatch({ ...followUser({ username, isFollowing, isEducator }), screenKey });
    // The host's community home shows what followed educators write.
    if (response) activity.forceUpdateCommunityHome?.();
    const refusal = getState().profile.followActionError;
    if (refusal?.isEducator && activity.showError) {
      activity.showError(readText(refusal.detail), readText(refusal.message), readText(refusal.error_code));
      dispatch(clearError());
    }
    if (refusal) dispatch(clearFollowActionError());
    return response;
  };

/** Follows or unfollows, then tells the host and the other screens. Resolves to whether it succeeded. */
export const setFollowing =
  (username: string, isFollowing: boolean, isEducator: boolean): Thunk<Promise<boolean>, Root> =>
  async (dispatch) => {
    if (!(await dispatch(toggleFollowUser(username, isFollowing ? 'follow' : 'unfollow', isEducator)))) {
      return false;
    }
    activity.sendFollowEvent?.(username, isFollowing);
    eventBus.publish(isFollowing ? EVENT_BUS_FOLLOW_USER : EVENT_BUS_UNFOLLOW_USER, username);
    return true;
  };

// State

function withProfile(profiles: ByKey<UserProfile>, requested: string, profile: UserProfile) {
  const username = profile.username || requested;
  // Not every response has the dedications.
  const { dedications } = profile.dedications.length > 0 ? profile : (entryOf(profiles, username) ?? profile);
  return withEntry(profiles, username, { ...profile, username, dedications });
}

export const peopleFields = {
  overview: reducerOf<ByKey<UserProfile>>(
    {},
    {
      ...loadOverview.on({
        success: (profiles, { username }, profile) => withProfile(profiles, username, profile),
      }),
      ...loadUserInfo.on({ success: withProfile }),
      ...loadDedications.on({
        success(profiles, { username }, dedications) {
          const profile = entryOf(profiles, username);
          return profile ? withEntry(profiles, username, { ...profile, dedications }) : profiles;
        },
      }),
    },
  ),
  users: reducerOf<ByKey<User>>(
    {},
    {
      ...getProfileData.on({ success: withEntry }),
      ...updateAvatar.on((users, { username, avatar }) => {
        const user = entryOf(users, username);
        return user && avatar ? withEntry(users, username, withChanges(user, { avatar })) : users;
      }),
    },
  ),
  /** A request for `users` is in flight. */
  loading: reducerOf<boolean>(
    false,
    getProfileData.on({ request: () => true, success: () => false, failure: () => false }),
  ),
  statistics: responsesOf(loadUserStatsInfo),
  messagingStats: responsesOf(fetchMessagingStats),
  /** The server's refusal of the last follow. */
  followActionError: reducerOf<(UnknownRecord & { readonly isEducator: boolean }) | null>(null, {
    ...followUser.on({
      request: () => null,
      failure: (error, { isFollowing, isEducator }, { status = 0, body }) =>
        isFollowing && status >= 400 && status < 500 ? { ...body, isEducator } : error,
    }),
    ...clearFollowActionError.on(() => null),
  }),
};

interface Root {
  readonly profile: StateFromReducersMapObject<typeof peopleFields>;
}

export const selectOverview = ({ profile }: Root, username: string) => entryOf(profile.overview, username);
export const selectProfileUser = ({ profile }: Root, username: string) => entryOf(profile.users, username);
