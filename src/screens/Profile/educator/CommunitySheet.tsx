/*
 * Shows the sheet that confirms a follow, naming the goals that learner and educator have in
 * common. The names are derived from the store as one joined string, and the sheet adds them to
 * its fixed text only when that string is not empty.
 */
import { useRootSelector } from '@kovani/app/store/hooks';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import { InfoBottomSheetCard } from '@kovani/app/ui-components/overlays/InfoBottomSheetCard';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { readPath, readRecords, readText } from '@kovani/platform/read';

/** The names of the learner's goals in which the educator has a community. */
function selectSharedGoals({ profile, explore, user }: RootState, educatorUid: string): string {
  // `followedObjectives` counts only when `allFollowedGoals` is null or undefined; an empty
  // `allFollowedGoals` still wins.
  const goals = [user.currentGoal, ...(explore.allFollowedGoals ?? explore.followedObjectives ?? [])];
  const names = readRecords(entryOf(profile.relatedCommunitiesInfo, educatorUid)?.educator_communities)
    .filter((community) => goals.some((goal) => goal?.uid === readPath(community, 'goal.uid')))
    .map((community) => readText(readPath(community, 'goal.name')));
  // The set drops repeated names and keeps first-seen order: A, B, A becomes "A, B". Being a
  // string, the result compares by value between store updates.
  return [...new Set(names)].join(', ');
}

interface Props {
  readonly educatorUid: string;
  readonly onClose: () => void;
}

/** Tells a new follower what the educator's community offers. */
export function CommunitySheet({ educatorUid, onClose }: Props) {
  const goals = useRootSelector((state) => selectSharedGoals(state, educatorUid));
  const offer =
    'You can now access learning material, tips & updates from the educator for your preparations';
  return (
    <InfoBottomSheetCard
      title="You’ve joined the community"
      subTitle={goals ? `${offer} of ${goals}` : offer}
      iconUrl={getImageUrl('profile/community.png')}
      startButton={{ type: 'primary', text: 'Got it', onPress: onClose }}
      onClose={onClose}
    />
  );
}
