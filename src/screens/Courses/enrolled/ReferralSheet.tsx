import { useDispatch, useSelector } from 'react-redux';
import { ANALYTICS_EVENT_NAMES as NAMES } from '../../../analytics/eventNames';
import { ANALYTICS_PROPERTY_KEYS } from '../../../analytics/propertyKeys';
import { sendReferAndEarnClick, sendReferralSegmentEvent } from '../../../analytics/referralEvents';
import { openInHost } from '../../../navigation/operations/opens';
import type { Dispatch } from '../../../store/requestAction';
import { setShouldShowReferralPopup } from '../../../store/slices/zelra';
import type { RootState } from '../../../store/store';
import { CustomBottomSheet } from '../../../ui-components/CustomBottomSheet';
import { LearnerReferralBlock } from '../../../ui-components/composite/LearnerReferralBlock';
import { THEME_CONSTANTS as T } from '../../../ui-components/KvPrimitives';

const { LPSS_REFER_N_EARN_BS } = ANALYTICS_PROPERTY_KEYS;

/** Invites the learner to refer friends, at the moments that the store has marked for it. */
export function ReferralSheet() {
  const dispatch = useDispatch<Dispatch>();
  const isDue = useSelector(({ zelra }: RootState) => zelra.shouldShowReferralPopUp);
  const user = useSelector((state: RootState) => state.user);
  if (!isDue) return null;

  const close = () => dispatch(setShouldShowReferralPopup(false));
  const sendImpression = () => {
    for (const name of [NAMES.SEGMENT_REFER_IMPRESSION, NAMES.SEGMENT_REFER_BS_DISPLAYED]) {
      sendReferralSegmentEvent(name, user, user.currentGoal, LPSS_REFER_N_EARN_BS);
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
        currentGoal={user.currentGoal}
        lpss={LPSS_REFER_N_EARN_BS}
        sendImpressionEvent={sendImpression}
        onPress={() => {
          close();
          openInHost('gotoReferralScreen');
          sendReferAndEarnClick(user.data, user.currentGoal, LPSS_REFER_N_EARN_BS);
        }}
        containerStyles={STYLES.card}
      />
    </CustomBottomSheet>
  );
}

const STYLES = {
  backdrop: { backgroundColor: 'rgba(60,72,82,0.8)' },
  sheet: { minHeight: 0, backgroundColor: 'transparent' },
  card: { margin: T.SPACING_SMALL },
} as const;
