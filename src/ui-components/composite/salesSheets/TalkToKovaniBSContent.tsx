/*
 * Draws a bottom sheet that offers the learner a call, with a picture and two texts above a footer
 * that names the credits to earn. Mounting it has side effects: it stops a timer, records the time
 * of showing in a store and then tells the parent. The sheet holds no state, so presses go
 * straight to the parent's callbacks and it stays up until the parent stops rendering it.
 */
import { talkBsShownStore } from '@kovani/app/store/salesSheets/shownStores';
import { talkBottomSheetTimer } from '@kovani/app/store/salesSheets/talkBottomSheetTimer';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { windowSize } from '@kovani/platform/device/device';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect } from 'react';
import { Button } from '../../controls/Button';
import { Icon } from '../../icons/Icon';
import { CustomBottomSheet } from '../../overlays/CustomBottomSheet';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { H1, P } from '../../primitives/texts';

interface Props {
  readonly title: string;
  readonly subtitle: string;
  /**
   * While this is undefined the picture's space is still reserved, because its size comes from the
   * window and not from the image.
   */
  readonly imageUrl: string | undefined;
  /** Credits earned for answering all questions about the call. */
  readonly totalCredits: number;
  readonly onContentMount: () => void;
  readonly onCallPress: () => void;
  readonly onClose: () => void;
}

/** The talk-to-us sheet. Showing it stops sales sheets from opening automatically for a day. */
export function TalkToKovaniBSContent(props: Props) {
  const { title, subtitle, imageUrl, totalCredits, onCallPress, onClose } = props;
  const { colors } = useKvTheme();
  // Leaves 40 scaled units free on both sides. The picture's height follows from this width, so a
  // width of 300 gives a height of 126.
  const width = windowSize().width - 2 * scaledSize(40);
  // Lets the mount effect call the prop with an empty dependency list, so a new callback from the
  // parent doesn't run the effect again.
  const reportMount = useEffectEvent(props.onContentMount);
  useEffect(() => {
    // These calls belong to the mount alone. On every render they would keep moving the recorded
    // time forward and report the same showing repeatedly.
    talkBottomSheetTimer.stop();
    talkBsShownStore.updateBsShownTimeAsNow();
    reportMount();
  }, []);

  const footer = (
    <KvView style={STYLES.footer}>
      <KvView style={STYLES.credits}>
        <KvImage source={{ uri: formatUtils.getImageUrl('ttk/credits-v2.png') }} style={STYLES.coin} />
        <P text="Set up the call and earn" />
        <P bold text={formatUtils.pluralize(totalCredits, 'credit')} style={{ color: colors.black }} />
      </KvView>
      <KvView style={STYLES.button}>
        <Button size="fullWidth" label="Contact me" onPress={onCallPress} />
      </KvView>
    </KvView>
  );
  return (
    <CustomBottomSheet showBottomSheet hideBSHeader handleBSClose={onClose} footer={footer}>
      <KvView style={STYLES.content}>
        <KvTouchable accessibilityLabel="Close" style={STYLES.close} onPress={onClose}>
          <Icon kvIcon name="close" size="document_save" color="primary" />
        </KvTouchable>
        <KvImage source={{ uri: imageUrl }} style={{ width, height: 0.42 * width }} />
        <H1 text={title} style={STYLES.title} />
        <P color="primary" text={subtitle} style={STYLES.subtitle} />
      </KvView>
    </CustomBottomSheet>
  );
}

/**
 * The negative right margin of `close` cancels the horizontal padding of `content`, which puts the
 * button at the sheet's edge, so change the two together.
 */
const STYLES = {
  content: { alignItems: 'center', paddingHorizontal: T.SPACING_MEDIUM, paddingBottom: T.SPACING_LARGE },
  close: {
    alignSelf: 'flex-end',
    marginRight: -T.SPACING_MEDIUM,
    padding: T.SPACING_XSMALL,
  },
  title: {
    marginTop: T.SPACING_MEDIUM,
    fontSize: T.CREDIT_TEXT_SIZE,
    lineHeight: T.CREDIT_TEXT_LINE_HEIGHT,
    textAlign: 'center',
  },
  subtitle: { marginTop: T.SPACING_TINY, textAlign: 'center' },
  footer: { paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_SMALL },
  credits: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_MINIMUM,
    marginBottom: T.SPACING_XSMALL,
  },
  coin: { width: T.ICON_SIZE_SMALL, height: T.ICON_SIZE_SMALL },
  button: { height: scaledSize(50) },
} as const;
