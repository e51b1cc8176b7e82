import type User from '@kovani/app/models/User';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { StyleProp, ViewStyle } from 'react-native';
import { DetailedEducatorCard } from './DetailedEducatorCard';

interface Props {
  readonly educator: User;
  readonly onProfilePress: (username: string) => void;
  readonly onFollow: (educator: User) => void;
  readonly onCoursesPress?: (educator: User) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** An educator search result with a follower count. */
export const EducatorResult = ({ educator, onFollow, ...card }: Props) => (
  <DetailedEducatorCard
    user={educator}
    subText={formatUtils.pluralize(educator.followerCount || 0, 'Follower')}
    onFollowButtonPress={onFollow}
    {...card}
  />
);
