/*
 * Shows a referral prompt in a bottom sheet for as long as a flag in the store is set, and renders
 * nothing otherwise. Closing the sheet or pressing the prompt clears the flag, and the selector
 * then re-renders the component to null; there is no local open state. Two goals are in play: the
 * impression events carry the page's goal, while the click event carries the course's goal from
 * the props.
 */
import { ANALYTICS_EVENT_NAMES as NAMES } from '@kovani/app/analytics/eventNames';
import { ANALYTICS_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import { sendReferAndEarnClick, sendReferralSegmentEvent } from '@kovani/app/analytics/referralEvents';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { setShouldShowReferralPopup } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { LearnerReferralBlock } from '@kovani/app/ui-components/composite/LearnerReferralBlock';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useSelector } from 'react-redux';

const { LPSS_REFER_N_EARN_BS } = ANALYTICS_PROPERTY_KEYS;

interface Props {
  readonly courseGoal: { readonly uid: string; readonly name: string };
}

/** The referral prompt, shown while the store says that it is due. */
export function ReferralSheet({ courseGoal }: Props) {
  const dispatch = useRootDispatch();
  const isDue = useSelector(({ zelra }: RootState) => zelra.shouldShowReferralPopUp);
  const user = useSelector((state: RootState) => state.user);
  const goal = usePageGoal();
  // Comes after all the hooks, because React needs the same hooks to run on each render whether or
  // not the prompt is due.
  if (!isDue) return null;

  const close = () => dispatch(setShouldShowReferralPopup(false));
  // Sends the impression and the display as two separate events from one callback; the referral
  // block decides when to call it.
  const sendReferralImpressionAndDisplayEventSegment = () => {
    for (const name of [NAMES.SEGMENT_REFER_IMPRESSION, NAMES.SEGMENT_REFER_BS_DISPLAYED]) {
      sendReferralSegmentEvent(name, user, goal, LPSS_REFER_N_EARN_BS);
    }
  };
  return (
    <CustomBottomSheet
      hideBSHeader
      showBottomSheet
      handleBSClose={close}
      transparentFill={STYLES.backdrop}
      sheetStyle={STYLES.sheet}
    >
      <LearnerReferralBlock
        isBs
        isCloseButtonVisible
        userFullData={user}
        currentGoal={goal}
        lpss={LPSS_REFER_N_EARN_BS}
        sendImpressionEvent={sendReferralImpressionAndDisplayEventSegment}
        onPress={() => {
          // Clears the flag before the host's screen opens, so the sheet isn't still waiting when
          // the learner comes back.
          close();
          openInHost('gotoReferralScreen');
          sendReferAndEarnClick(user.data, courseGoal, LPSS_REFER_N_EARN_BS);
        }}
        containerStyles={STYLES.card}
      />
    </CustomBottomSheet>
  );
}

/**
 * The sheet itself is transparent, so only the card within its margins stands out against the
 * tinted backdrop.
 */
const STYLES = {
  backdrop: { backgroundColor: 'rgba(60,72,82,0.8)' },
  sheet: { minHeight: 0, backgroundColor: 'transparent' },
  card: { margin: T.SPACING_SMALL },
} as const;
