/*
 * Pauses the class and lets the learner page through its slides, either one by one or from a strip
 * of thumbnails. Browsing changes only local state; the session's position moves when the view
 * closes. The place and the playing state found at opening are kept, so that closing can tell
 * whether another slide was chosen and whether to resume. A replaced timeline refreshes the list.
 */
import { SlidePreview } from '@kovani/class-player/canvas/SlidePreview';
import { sendMixpanelPlayerControlEvent } from '@kovani/class-player/controls/playbackOptions';
import { AspectRatioBox } from '@kovani/class-player/kit/AspectRatioBox';
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ModalBackdrop } from '@kovani/class-player/kit/ModalBackdrop';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { Slide } from '@kovani/class-player/timeline/slides';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Beginning } from '@kovani/platform/ui/Beginning';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useEffect, useState } from 'react';
import { Animated, FlatList, StyleSheet, View } from 'react-native';
import { SlideThumbnail, THUMBNAIL_STEP } from './SlideThumbnail';

/**
 * Black at about half opacity, behind the round buttons.
 */
const SHADE = '#00000080';
/** Far enough to be out of sight. */
const STRIP_TRAVEL = 142;

/** The slides as the educator counts them: without the timeline's own board, unless the class used it. */
const browsableSlides = (slides: readonly Slide[]) =>
  slides.filter(({ startTime, isStartingBoard }) => startTime !== null || !isStartingBoard);

/**
 * Browses the class's slides while the video is paused. Closing it on another slide moves the class there,
 * unless the educator skipped that slide.
 */
export function SlideView() {
  const session = useClass();
  const { BODY_BG, WHITE } = usePlayerTheme();
  const [{ width, height }, onLayout] = useSize();
  const [slides, setSlides] = useState(() => browsableSlides(session.timeline.slidesList));
  // Computed once, during the first render, before the effect below pauses the video. Read any
  // later, wasPlaying would be false and closing would not resume the class.
  const [opening] = useState(() => {
    // Not the board's slide: a low-latency recording updates that only at seeks.
    const { timeline, clock, state } = session;
    // This index belongs to the full list, not to the filtered one, hence the lookup by uid. If an
    // unused starting board stands first, full index 3 becomes index 2 here. A slide that was
    // filtered out gives -1, which is raised to 0.
    const current = timeline.slidesList[timeline.getSeekedActiveSlide(clock.time)];
    const index = slides.findIndex(({ uid }) => uid === current?.uid);
    return { index: Math.max(0, index), wasPlaying: state.video.isVideoPlaying };
  });
  const [activeSlide, setActiveSlide] = useState(opening.index);
  const [isSlideSelectionOpen, setIsSlideSelectionOpen] = useState(false);
  const strip = useSlide(isSlideSelectionOpen, 200);
  // Undefined when there are no slides. The position then reads "Slide 0 of 0", since the minimum
  // of 1 and 0 is 0.
  const slide = slides[activeSlide];
  const position = `Slide ${Math.min(activeSlide + 1, slides.length)} of ${slides.length}`;

  useEffect(() => {
    session.pauseVideo();
    const show = () => setSlides(browsableSlides(session.timeline.slidesList));
    return session.timeline.onReplace(show).remove;
  }, [session]);

  // Start times are in milliseconds and seek takes seconds, so 95000 becomes 95. A null start time
  // marks a slide that the educator skipped, which has no moment to go to. Closing on the opening
  // slide does not seek either, as that would throw the learner back to the slide's start. The
  // seek comes before playback resumes, so the class plays on from the new place.
  const onHideSlideView = () => {
    session.update({ showSlideView: false });
    const startTime = slide?.startTime ?? null;
    if (startTime !== null && activeSlide !== opening.index) session.seek(startTime / 1000);
    if (opening.wasPlaying) session.playVideo();
    else session.showVideoControls();
  };
  useBackKey(onHideSlideView);
  const openStrip = () => {
    setIsSlideSelectionOpen(true);
    sendMixpanelPlayerControlEvent(session, 'SLIDE_SELECTION_LIST');
  };
  // Only the preview changes here; the class itself moves in onHideSlideView.
  const onSlideSelected = (index: number) => {
    setActiveSlide(index);
    setIsSlideSelectionOpen(false);
  };
  // Hidden, the strip sits 142 lower. A thumbnail is 177 × 9 / 16, about 100 high, and the strip
  // lies 32 above the bottom, so it needs at least 132 to leave the screen. Recheck STRIP_TRAVEL
  // when either size changes.
  const translateY = strip.progress.interpolate({ inputRange: [0, 1], outputRange: [STRIP_TRAVEL, 0] });

  // The ratio is 1 until a height is known, which avoids dividing by zero. The strip opens one
  // thumbnail before the active slide, but no further than a full screen from the end. At a width
  // of 800, five thumbnails count as a screen: of 20 slides, slide index 10 starts the strip at 9,
  // and index 18 at 15 instead of 17. With three slides the limit is -2, raised to 0. FlatList
  // needs getItemLayout to start at an index it has not yet measured.
  return (
    <View onLayout={onLayout} style={[StyleSheet.absoluteFill, STYLES.view, { backgroundColor: BODY_BG }]}>
      <AspectRatioBox
        currentAspectRatio={height > 0 ? width / height : 1}
        backgroundColor={slide ? WHITE : BODY_BG}
      >
        {slide && (
          <Beginning label={`Slides. ${position}`} of="slides" style={StyleSheet.absoluteFill}>
            <SlidePreview key={slide.uid} slide={slide} />
          </Beginning>
        )}
      </AspectRatioBox>
      {!slide && (
        <ThemedText size={14} color="TEXT_SECONDARY" centered style={STYLES.empty}>
          This class has no slides
        </ThemedText>
      )}
      {isSlideSelectionOpen ? (
        <Pressable
          aria-label="Hide all slides"
          style={StyleSheet.absoluteFill}
          onPress={() => setIsSlideSelectionOpen(false)}
        >
          <ModalBackdrop />
        </Pressable>
      ) : (
        <View style={STYLES.controls}>
          <RoundButton icon="close" label="Close slides" onPress={onHideSlideView} />
          <View style={STYLES.row}>
            <RoundButton
              icon="chevron-left"
              label="Previous slide"
              disabled={activeSlide === 0}
              onPress={() => setActiveSlide(activeSlide - 1)}
            />
            <Pressable
              role="button"
              onPress={openStrip}
              style={[STYLES.round, STYLES.pill, { borderColor: WHITE }]}
            >
              <KvIcon name="my-goals" size={20} color={WHITE} />
              <ThemedText color="WHITE">{position}</ThemedText>
            </Pressable>
            <RoundButton
              icon="chevron-right"
              label="Next slide"
              disabled={activeSlide >= slides.length - 1}
              onPress={() => setActiveSlide(activeSlide + 1)}
            />
          </View>
        </View>
      )}
      {strip.isMounted && (
        <Animated.View style={[STYLES.strip, { transform: [{ translateY }] }]}>
          <FlatList
            horizontal
            data={slides}
            windowSize={5}
            initialNumToRender={5}
            initialScrollIndex={Math.max(
              0,
              Math.min(activeSlide - 1, slides.length - Math.ceil(width / THUMBNAIL_STEP)),
            )}
            showsHorizontalScrollIndicator={false}
            getItemLayout={(_, index) => ({ length: THUMBNAIL_STEP, offset: THUMBNAIL_STEP * index, index })}
            renderItem={({ item, index }) => (
              <SlideThumbnail
                slide={item}
                index={index}
                isSelected={index === activeSlide}
                onSlideSelected={onSlideSelected}
              />
            )}
            keyExtractor={(_, index) => String(index)}
          />
        </Animated.View>
      )}
    </View>
  );
}

interface ButtonProps {
  readonly icon: KvGlyph;
  readonly label: string;
  readonly disabled?: boolean;
  readonly onPress: () => void;
}

/**
 * The icon carries no text, so the label is what a screen reader announces. The hitSlop widens the
 * 36-point button to a touch area of 52.
 */
function RoundButton({ icon, label, disabled, onPress }: ButtonProps) {
  const { WHITE } = usePlayerTheme();
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      hitSlop={8}
      onPress={onPress}
      style={[STYLES.round, { borderColor: WHITE, opacity: disabled ? 0.4 : 1 }]}
    >
      <KvIcon name={icon} size={22} color={WHITE} />
    </Pressable>
  );
}

/**
 * A radius of 18 is half the minimum size, so an icon alone gives a circle, while the pill grows
 * sideways with its text.
 */
const STYLES = StyleSheet.create({
  view: { justifyContent: 'center', overflow: 'hidden', zIndex: 1 },
  empty: { position: 'absolute', alignSelf: 'center' },
  controls: { position: 'absolute', inset: 16, alignItems: 'flex-end', justifyContent: 'space-between' },
  row: { alignSelf: 'stretch', flexDirection: 'row', justifyContent: 'space-between' },
  round: {
    minWidth: 36,
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 18,
    backgroundColor: SHADE,
  },
  pill: { gap: 8, paddingHorizontal: 14 },
  strip: { position: 'absolute', left: 0, right: 0, bottom: 32 },
});
