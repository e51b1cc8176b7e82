/*
 * Connects the educator card to the store. It compares the username of the store's user with the
 * educator's and, if they match, withholds the follow callback, which removes the button from the
 * card.
 */
import type User from '@kovani/app/models/User';
import { followersText } from '@kovani/app/models/UserProfile';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectUser } from '@kovani/app/store/slices/user';
import type { StyleProp, ViewStyle } from 'react-native';
import { DetailedEducatorCard } from './DetailedEducatorCard';

interface Props {
  readonly educator: User;
  readonly onProfilePress: (username: string) => void;
  readonly onFollow: (educator: User) => void;
  readonly onCoursesPress?: (educator: User) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** An educator search result with a follower count. Educators can't follow themselves. */
export function EducatorResult({ educator, onFollow, ...card }: Props) {
  // The selector returns a boolean instead of the user, so changes to other fields of the user
  // leave its result unchanged.
  const isMySelf = useRootSelector((state) => selectUser(state)?.username === educator.username);
  return (
    <DetailedEducatorCard
      user={educator}
      subText={followersText(educator.followerCount)}
      onFollowButtonPress={isMySelf ? undefined : onFollow}
      {...card}
    />
  );
}
