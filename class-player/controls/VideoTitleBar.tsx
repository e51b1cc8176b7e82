/*
 * Draws the row at the top of the controls: a button to leave, the title, and whatever options the
 * class offers at the moment. One selector turns the state into a flat set of values, with most
 * decisions taken by the shared control rules, and the row only checks these. Presses go to the
 * session, except for speed and quality, which go to the parent because it shows the pickers. A
 * live HLS class also gets a running time and a badge at the live edge.
 */
import { useNow } from '@kovani/class-player/kit/hooks/useNow';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isDoubtClip, isRewound } from '@kovani/class-player/session/classKind';
import { downloadPDF, isPDFAvailable } from '@kovani/class-player/session/slidesPdf';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { getFormattedTime } from '@kovani/class-player/utils/texts';
import { readNumber, readText } from '@kovani/platform/read';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { type ReactNode, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { CloseIcon, HandoutsTabIcon, SlideViewIcon } from './controlIcons';
import { canSwitchVideo, hasTitleBarOptions, isVideoShown, shouldShowSlideViewOption } from './controlRules';
import { VideoOptionChip } from './pickers';
import { qualityLabel, sendMixpanelPlayerControlEvent, speedLabel } from './playbackOptions';

/**
 * The result is compared field by field with `shallowEqual`, so each field should be a plain
 * value: an object built here would differ on each call and redraw the row.
 */
const select = (state: ClassState) => {
  // `started_at` is in seconds and `classStartTime` in milliseconds, hence the division:
  // 1700000000000 becomes 1700000000. A start of 0 counts as unknown, so `||` moves on to the
  // second source, and with neither the result is 0.
  const { classData, screen } = state;
  // An absent flag counts as no doubt mode. For the video switch, an absent `isCameraFlowEnabled`
  // counts as enabled, since only an explicit false rules the switch out.
  const { isDoubtMode = false } = classData;
  return {
    isDoubtClip: isDoubtClip(state),
    title: readText(classData.lessonData.title),
    // A class that began after the learner had entered has no start in its lesson.
    startedAt: readNumber(classData.lessonData.started_at) || (screen.classStartTime ?? 0) / 1000,
    speed: screen.playbackSpeed,
    videoEnabled: isVideoShown(state),
    // At high quality a centre's class has no settings panel, so it is switched here, back and forth.
    showVideoSwitch:
      canSwitchVideo(state) &&
      (isDoubtMode
        ? !isDoubtClip(state)
        : screen.offlineVideoQuality !== null && screen.isCameraFlowEnabled !== false),
    showOptions: hasTitleBarOptions(state),
    showLiveDetails: classData.isLive && screen.isHlsClass,
    isAtLiveEdge: !isRewound(state),
    canShowDoubt: isDoubtMode && !classData.isContest,
    showSlideView: shouldShowSlideViewOption(state),
    showPdf: !isDoubtMode && !screen.isPromotionalClass && isPDFAvailable(classData),
  };
};

interface Props {
  /** Replaces the lesson's title. */
  readonly title?: string;
  /**
   * Has an effect only in doubt mode outside a contest, as `canShowDoubt` must hold too.
   */
  readonly showDoubtQuestionBtn: boolean;
  readonly onSpeedControlPressed: () => void;
  readonly onVideoQualityOptionsPressed: () => void;
}

/**
 * `open` gathers the two picker callbacks. A `title` that is an empty string still replaces the
 * lesson's, because `??` falls back only on undefined or null.
 */
export function VideoTitleBar({ title, showDoubtQuestionBtn, ...open }: Props) {
  const session = useClass();
  const { WHITE, DIVIDER, BASE_1 } = usePlayerTheme();
  const bar = useClassSelector(select, shallowEqual);
  // Can be missing, and then the quality chip is left out, while the speed chip stays.
  const stream = session.streams.getSelectedStream();

  // Both fields change in one update, so the slides don't appear with the controls still over
  // them.
  function onShowSlideView() {
    sendMixpanelPlayerControlEvent(session, 'SLIDE_MODE');
    session.update({ showSlideView: true, showVideoControls: false });
  }

  // Pauses first, so that the recording doesn't run on while the learner reads the question.
  function onShowDoubtQuestion() {
    session.pauseVideo();
    session.update({ showDoubtQuestion: true });
  }

  // `close` is wrapped in an arrow function to keep the press event from arriving as its argument.
  return (
    <View style={STYLES.bar}>
      <BarButton label="Leave class" testID="video_controls_back_btn" onPress={() => session.close()}>
        {bar.isDoubtClip ? (
          <CloseIcon size={24} color={WHITE} />
        ) : (
          <KvIcon name="arrow-back" size={20} color={WHITE} />
        )}
      </BarButton>
      <View style={STYLES.title}>
        <ThemedText
          weight="semibold"
          size={16}
          color="WHITE"
          numberOfLines={1}
          testID="video_controls_title_text"
        >
          {title ?? bar.title}
        </ThemedText>
      </View>
      {bar.showVideoSwitch && (
        <BarButton
          label={bar.videoEnabled ? 'Turn video off' : 'Turn video on'}
          onPress={session.toggleVideo}
        >
          <KvIcon name={bar.videoEnabled ? 'camera-on' : 'camera-off'} size={24} color={WHITE} />
        </BarButton>
      )}
      {bar.showOptions && (
        <VideoOptionChip
          text={speedLabel(bar.speed)}
          size={12}
          selected
          onPress={open.onSpeedControlPressed}
        />
      )}
      {bar.showOptions && bar.videoEnabled && stream && (
        <VideoOptionChip
          text={qualityLabel(stream)}
          size={12}
          selected
          onPress={open.onVideoQualityOptionsPressed}
        />
      )}
      {bar.showLiveDetails && <LiveDetails startedAt={bar.startedAt} isAtLiveEdge={bar.isAtLiveEdge} />}
      {bar.canShowDoubt && showDoubtQuestionBtn && (
        <Pressable
          role="button"
          onPress={onShowDoubtQuestion}
          style={[STYLES.doubt, { borderColor: DIVIDER, backgroundColor: BASE_1 }]}
        >
          <ThemedText weight="bold" color="NEW_TEXT_PRIMARY">
            {VIEW_DOUBT_BUTTON_TEXT}
          </ThemedText>
        </Pressable>
      )}
      {bar.showPdf && (
        <BarButton label="Slides as PDF" onPress={() => downloadPDF(session.state.classData)}>
          <HandoutsTabIcon size={24} color={WHITE} />
        </BarButton>
      )}
      {bar.showSlideView && (
        <BarButton label="Slides" testID="video_controls_slides_btn" onPress={onShowSlideView}>
          <SlideViewIcon size={24} color={WHITE} />
        </BarButton>
      )}
    </View>
  );
}

/**
 * Stands below the component that uses it, which works because it is read only while rendering,
 * after the whole module has run. The same goes for `STYLES`.
 */
const VIEW_DOUBT_BUTTON_TEXT = 'View doubt';

interface ButtonProps {
  readonly label: string;
  readonly testID?: string;
  readonly onPress: () => void;
  readonly children: ReactNode;
}

/**
 * `hitSlop` widens the 32 by 32 button by 8 on each side, so it takes touches on 48 by 48 while
 * the icons stay close together.
 */
function BarButton({ label, ...button }: ButtonProps) {
  return <Pressable {...button} role="button" aria-label={label} hitSlop={8} style={STYLES.button} />;
}

/** `startedAt` is in seconds since the epoch; 0 if unknown. */
function LiveDetails({
  startedAt,
  isAtLiveEdge,
}: {
  readonly startedAt: number;
  readonly isAtLiveEdge: boolean;
}) {
  // The running time follows the player's clock instead of reading the device's directly. With
  // `now` at 1700000090000 and a start of 1700000000, 90 seconds have passed; a clock that is
  // still before the start shows 0 instead of a negative time.
  const { player } = useClass();
  const { BLACK } = usePlayerTheme();
  // The memo hands `useNow` the same clock object on each render and makes a new one only for
  // another player.
  const now = useNow(useMemo(() => ({ now: () => player.time }), [player]));
  return (
    <View style={STYLES.details}>
      {startedAt > 0 && (
        <ThemedText
          weight="bold"
          color="WHITE"
          centered
          style={[STYLES.badge, STYLES.time, { backgroundColor: `${BLACK}80` }]}
        >
          {getFormattedTime(Math.max(0, now / 1000 - startedAt))}
        </ThemedText>
      )}
      {isAtLiveEdge && <LiveBadge />}
    </View>
  );
}

/**
 * Shown without a time beside it if the start is unknown.
 */
function LiveBadge() {
  const { RED } = usePlayerTheme();
  return (
    <ThemedText weight="bold" color="WHITE" style={[STYLES.badge, { backgroundColor: RED }]}>
      LIVE
    </ThemedText>
  );
}

/**
 * `title` takes the width that the buttons leave, which pushes the options to the right edge, and
 * lets touches through. The minimum width of `time` keeps the badge beside it from moving as short
 * times change.
 */
const STYLES = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 8, margin: 12, pointerEvents: 'box-none' },
  button: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1, pointerEvents: 'none' },
  doubt: { minHeight: 32, paddingHorizontal: 28, justifyContent: 'center', borderWidth: 1, borderRadius: 4 },
  details: { flexDirection: 'row', borderRadius: 4, overflow: 'hidden' },
  badge: { paddingVertical: 3, paddingHorizontal: 6 },
  time: { minWidth: 64 },
});
