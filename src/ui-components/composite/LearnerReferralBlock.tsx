/*
 * Renders a referral invitation with a link, a gift picture and an optional close button, in a
 * normal or a compact drawer size. Mounting records the display with `referralBannerHelper`
 * according to the variant flags and calls the caller's impression callback. Presses on the link
 * or the close button go first to the caller's handler and then to the referral analytics,
 * together with the user, goal and section.
 */
import { ANALYTICS_EVENT_NAMES as NAMES } from '@kovani/app/analytics/eventNames';
import { sendReferralSegmentEvent } from '@kovani/app/analytics/referralEvents';
import { referralBannerHelper, type SubscriptionHolder } from '@kovani/app/services/referralBannerHelper';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffect } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { DashedLine } from '../layout/DashedLine';
import { Picture } from '../pictures/Picture';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { H2, Span } from '../primitives/texts';

interface Props {
  readonly onPress?: () => void;
  readonly isCloseButtonVisible?: boolean;
  readonly onBottomSheetClose?: () => void;
  /** A banner above a list rather than a bottom sheet; each has its own frequency limit. */
  readonly isBanner?: boolean;
  /**
   * Records the pop-up as shown on mount. It is independent of `isBanner`: with both flags set,
   * both are recorded.
   */
  readonly isBs?: boolean;
  /** Compact variant for the drawer. */
  readonly isDrawerNav?: boolean;
  readonly sendImpressionEvent?: () => void;
  readonly userFullData: SubscriptionHolder<unknown>;
  /**
   * May be null, in which case null is passed on to the analytics event.
   */
  readonly currentGoal: { readonly uid: string; readonly name: string } | null;
  /** The app section that led here, for analytics. */
  readonly lpss?: string;
  readonly containerStyles?: StyleProp<ViewStyle>;
}

/** Invites the learner to refer friends. */
export function LearnerReferralBlock(props: Props) {
  const { isBanner, isBs, isDrawerNav, sendImpressionEvent, userFullData, currentGoal, lpss } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);

  // biome-ignore lint/correctness/useExhaustiveDependencies: counts one impression, on mount.
  useEffect(() => {
    // The empty dependency list means that a flag turning true after mount records nothing until
    // the block is mounted again.
    if (isBanner) referralBannerHelper.markReferralBannerAsShown();
    if (isBs) referralBannerHelper.markReferralPopUpAsShown();
    sendImpressionEvent?.();
  }, []);

  // Recreated on each render, so a press reports the goal and `lpss` of the latest render, not
  // those from mount.
  const report = (event: string) => sendReferralSegmentEvent(event, userFullData, currentGoal, lpss);
  // One choice sets the text size of both the message and the link, so the two stay matched in the
  // drawer.
  const Text = isDrawerNav ? Span : H2;
  return (
    <KvView style={[styles.card, props.containerStyles]}>
      <KvView style={styles.texts}>
        <Text
          text="Earn free subscription weeks by getting your friends to subscribe on Kovani"
          style={styles.text}
        />
        <KvTouchable
          hitSlop={T.SPACING_XSMALL}
          onPress={() => {
            // The handler is optional; the click is reported with or without it.
            props.onPress?.();
            report(NAMES.SEGMENT_REFER_CLICKED);
          }}
          style={styles.link}
        >
          <Text text="Refer & earn" style={styles.linkText} />
          <DashedLine dashColor={theme.colors.success} style={styles.underline} />
        </KvTouchable>
      </KvView>
      <Picture name="gift" size={scaledSize(isDrawerNav ? 80 : 108)} />
      {props.isCloseButtonVisible && (
        <KvTouchable
          accessibilityLabel="Close"
          hitSlop={T.SPACING_XSMALL}
          onPress={() => {
            // Closing is left to the caller: the block has no visibility state and stays on screen
            // until its parent removes it.
            props.onBottomSheetClose?.();
            report(NAMES.SEGMENT_REFER_CARD_CLOSED);
          }}
          style={styles.close}
        >
          <Icon kvIcon name="close-circle-outline" />
        </KvTouchable>
      )}
    </KvView>
  );
}

/**
 * `link` aligns to the start so that it is as wide as its text, which is also the width that the
 * absolutely placed underline spans. `close` is absolute too, so showing it doesn't shift the text
 * or the picture.
 */
const sheets = themedSheets((colors) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.lightGreenV1,
  },
  texts: { flex: 1, marginRight: T.SPACING_TINY },
  text: { color: colors.heading },
  link: { alignSelf: 'flex-start', marginTop: T.SPACING_XSMALL },
  underline: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  linkText: { color: colors.success },
  close: { position: 'absolute', top: T.SPACING_TINY, right: T.SPACING_TINY },
}));
