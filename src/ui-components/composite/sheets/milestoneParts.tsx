/*
 * Holds small pieces around milestones: sharing one, starting a dedication, and two bits of
 * display. Sharing runs through the host in two steps, first fetching a referral link and then
 * passing it on with the message and picture.
 */
import type Milestone from '@kovani/app/models/rewards/Milestone';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { activity } from '@kovani/platform/host';
import { Icon } from '../../icons/Icon';
import { circle } from '../../primitives/circle';
import { KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { P } from '../../primitives/texts';

interface Shared {
  /** A social network; an empty string lets the host choose. */
  readonly target: string;
  readonly label?: string;
  readonly message: string;
  readonly picture: string;
}

/** Shares something that the learner has earned, with their referral link. */
export function shareAchievement(
  { target, label = 'Milestone achieved', message, picture }: Shared,
  onShared?: () => void,
) {
  // On a host without `getUserReferralLink` nothing happens and `onShared` isn't called. Otherwise
  // `onShared` runs right after the share call is made, without waiting for the learner to finish.
  activity.getUserReferralLink?.(target, 'Gamification', label, (link) => {
    activity.shareSingle?.(target, link, message, picture);
    onShared?.();
  });
}

/**
 * The picker takes these values by position, so their order matters.
 */
export const startDedication = (navigation: Navigation, { id, sharedPicture, hatName }: Milestone) =>
  navigationHelper.gotoPickEducator(navigation, undefined, id, sharedPicture, hatName);

/**
 * Adds the quotation marks itself, so pass the bare text.
 */
export const DedicationText = ({ text, centred }: { readonly text: string; readonly centred?: boolean }) => (
  <P
    color="primary"
    text={`“${text}”`}
    style={{ fontStyle: 'italic', textAlign: centred ? 'center' : 'auto' }}
  />
);

/** Marks a day on which the daily goal was reached. */
export const CheckedDay = ({
  color,
  size = T.ICON_SIZE_SMALL,
}: {
  readonly color: string;
  /**
   * Sizes below `ICON_SIZE_SMALL` get the tiny tick. The default is equal to it and so gets the
   * larger one.
   */
  readonly size?: number;
}) => (
  <KvView style={[circle(size), { backgroundColor: color, alignItems: 'center', justifyContent: 'center' }]}>
    <Icon kvIcon name="check" size={size < T.ICON_SIZE_SMALL ? 'tiny' : 'mid'} color="white_pure" />
  </KvView>
);
