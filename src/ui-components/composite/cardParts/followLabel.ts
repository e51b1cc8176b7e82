import type User from '@kovani/app/models/User';

/** The label of a card's follow button. While the educator is live, the button opens the class. */
export const followLabel = ({ isFollowing }: Pick<User, 'isFollowing'>, isLive = false) =>
  isLive ? 'Watch' : isFollowing ? 'Following' : 'Follow';
