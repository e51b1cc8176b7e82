/*
 * Draws the counselling sheet, with its picture, badge, title, selling points and call button, and
 * records on mounting that it was shown. It holds no state: taps and closing go straight to the
 * owner's callbacks. The sheet is open for as long as it is mounted, so the owner must render it
 * only when it is to be seen.
 */
import { qmvBsShownStore } from '@kovani/app/store/salesSheets/shownStores';
import { talkBottomSheetTimer } from '@kovani/app/store/salesSheets/talkBottomSheetTimer';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffect } from 'react';
import { Button } from '../../controls/Button';
import { Icon } from '../../icons/Icon';
import { SheetHandle } from '../../overlays/bottomSheet/SheetHandle';
import { CustomBottomSheet } from '../../overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { H1, P } from '../../primitives/texts';
import { CounsellorsPicture } from './experts';
import { LiveCounsellingBadge } from './LiveCounsellingBadge';

interface Props {
  readonly onCallPress: () => void;
  readonly onClose: () => void;
}

/**
 * Each text is also its row's React key, so no two may be equal.
 */
const POINTS = ['Clear your doubts about our subscription', 'Get personalized guidance', 'Connect instantly'];

/** The counselling sheet. Showing it stops sales sheets from opening automatically for a day. */
export function QmvBSContent({ onCallPress, onClose }: Props) {
  // Runs once per mount, not on each render, so the recorded time is that of the opening. The
  // timer is stopped as well, because it could otherwise go on running behind this sheet.
  useEffect(() => {
    talkBottomSheetTimer.stop();
    qmvBsShownStore.updateQmvBsShownTimeAsNow();
  }, []);
  // The call button doesn't close the sheet itself; that is up to `onCallPress` or the owner.
  return (
    <CustomBottomSheet
      showBottomSheet
      hideBSHeader
      isAnimationEaseOut
      shouldPlayExitAnimation
      bsOffSet={0.85}
      handleBSClose={onClose}
      transparentFill={STYLES.backdrop}
      innerWrapperStyle={STYLES.sheet}
    >
      <KvView style={STYLES.content}>
        <KvView style={STYLES.picture}>
          <CounsellorsPicture />
        </KvView>
        <SheetHandle />
        <LiveCounsellingBadge />
        <H1 text={'Speak with our expert\npreparation counsellor'} style={STYLES.title} />
        {POINTS.map((text) => (
          <KvView key={text} style={STYLES.point}>
            <Icon name="check-circle-outline" size="mid" color="success" />
            <P color="primary" text={text} />
          </KvView>
        ))}
        <KvView style={STYLES.action}>
          <Button type="fill_new" label="Connect for free" style={STYLES.button} onPress={onCallPress} />
        </KvView>
      </KvView>
    </CustomBottomSheet>
  );
}

/**
 * The picture is taken out of the layout and pinned to the lower right corner. It comes first in
 * the content, so the texts and the button are drawn over it where they overlap.
 */
const STYLES = {
  backdrop: { backgroundColor: 'rgba(0, 0, 0, 0.4)' },
  sheet: { borderTopLeftRadius: 0, borderTopRightRadius: 0 },
  content: { padding: T.SPACING_SMALL, paddingTop: T.SPACING_TINY, gap: T.SPACING_TINY },
  picture: { position: 'absolute', right: 0, bottom: 0 },
  title: {
    marginBottom: T.SPACING_TINY,
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    fontSize: T.fontSize20,
    lineHeight: scaledSize(26),
  },
  point: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  action: { alignSelf: 'flex-start', marginTop: T.SPACING_MEDIUM },
  button: { width: scaledSize(156), height: T.BUTTON_HEIGHT_DEFAULT },
} as const;
