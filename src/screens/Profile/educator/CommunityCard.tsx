/*
 * Renders the card that leads from an educator's profile to a goal community, and a sheet
 * confirming that the learner has joined one. A press gathers the uids of the educator's
 * communities, the shared goals, the page goal and the level goal, and lets `communityToOpen`
 * choose among them. With a uid the app navigates; without one, local state opens a sheet asking
 * the learner to add the goal. The card and the joined sheet both read shared goals through the
 * same hook.
 */
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectCommunityGoals } from '@kovani/app/store/slices/profile';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { InfoBottomSheetCard } from '@kovani/app/ui-components/overlays/InfoBottomSheetCard';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { inserted } from '@kovani/platform/text/direction';
import { useState } from 'react';
import { shallowEqual } from 'react-redux';
import { communityToOpen, getLearnerEducatorCommunitiesGoalsIntersection } from './communities';

const IMAGE = 'profile/community.png';

/**
 * `shallowEqual` compares the two lists entry by entry, so a newly built array holding the same
 * goal objects does not cause another render.
 */
function useSharedGoals(educatorUid: string) {
  const pageGoalUid = usePageGoal()?.uid;
  return useRootSelector(
    (state) => getLearnerEducatorCommunitiesGoalsIntersection(state, educatorUid, pageGoalUid),
    shallowEqual,
  );
}

/** Leads to the educator's community, which is a screen of the host app. */
export function CommunityCard({ data }: { readonly data: UserProfile }) {
  const styles = sheets(useKvTheme());
  const communities = useRootSelector((state) => selectCommunityGoals(state, data.uid));
  const currentGoal = usePageGoal()?.uid;
  const shared = useSharedGoals(data.uid);
  const [isGoalMissing, setGoalMissing] = useState(false);
  // This exit has to stay below the hooks: React needs the same hooks in the same order on each
  // render, and the list of communities can go from empty to filled while the card is mounted.
  if (communities.length === 0) return null;

  function handleCommunityCardPress() {
    const goalUid = communityToOpen({
      communities: communities.map(({ uid }) => uid),
      shared: shared.map(({ uid }) => uid),
      currentGoal,
      levelGoal: data.levelGoal.uid,
    });
    // An empty or undefined uid never reaches the navigation; it opens the sheet instead, which
    // stays until `onClose` resets the flag.
    if (goalUid) navigationHelper.navigateToGoalCommunity(goalUid);
    else setGoalMissing(true);
  }

  return (
    <>
      <KvTouchable onPress={handleCommunityCardPress} style={styles.card}>
        <KvImage source={{ uri: getImageUrl(IMAGE) }} resizeMode="contain" style={styles.image} />
        <KvView style={styles.texts}>
          <P bold color="primary" text="Educator community" />
          <Span text={`Direct updates from ${inserted(data.firstName)}`} />
        </KvView>
        <Icon kvIcon name="chevron-right" color="heading" />
      </KvTouchable>
      {isGoalMissing && (
        <Sheet
          title="Add the goal to join"
          subTitle={`You need to add ${data.levelGoal.name} as your goal to access their community`}
          onClose={() => setGoalMissing(false)}
        />
      )}
    </>
  );
}

interface SheetProps {
  readonly title: string;
  readonly subTitle: string;
  readonly onClose: () => void;
}

/**
 * The button and the card's own closing both run the same `onClose`, so a caller has one place in
 * which to drop the sheet.
 */
const Sheet = (props: SheetProps) => (
  <InfoBottomSheetCard
    {...props}
    iconUrl={getImageUrl(IMAGE)}
    startButton={{ type: 'primary', text: 'Got it', onPress: props.onClose }}
  />
);

/** Tells a new follower what the educator's community offers. */
export function CommunitySheet({
  educatorUid,
  onClose,
}: Pick<SheetProps, 'onClose'> & { readonly educatorUid: string }) {
  // No shared goals give an empty string, which is falsy, so the subtitle is then the bare offer.
  // Two goals named A and B give the offer followed by "of A, B".
  const goals = useSharedGoals(educatorUid)
    .map(({ name }) => name)
    .join(', ');
  const offer =
    'You can now access learning material, tips & updates from the educator for your preparations';
  return (
    <Sheet
      title="You’ve joined the community"
      subTitle={goals ? `${offer} of ${goals}` : offer}
      onClose={onClose}
    />
  );
}

const sheets = themedSheets((colors) => ({
  card: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    marginTop: T.SPACING_TINY,
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  image: { width: T.SPACING_XLARGE, height: T.SPACING_XLARGE },
  texts: { flex: 1 },
}));
