/*
 * Shows the current slide with the educator's drawing over it, as a CanvasController reports them.
 * The component and its two layers each subscribe to the snapshots they need, so a growing stroke
 * needn't render the slide again. Layout flows the other way: the measured size gives the board
 * height for the controller, the ratio for the background and the distance for panning. Once the
 * events are complete and the slide has loaded, the start-up metrics are sent.
 */
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { PlayerEventTracker } from '@kovani/class-player/analytics/PlayerEventTracker';
import { NATIVE_ID } from '@kovani/class-player/constants/codes';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { setCanvasDropZones } from '@kovani/class-player/store/slices/learnerNotes';
import type { TimelinePlayer } from '@kovani/class-player/timeline/TimelinePlayer';
import { isLayoutDimensionSame } from '@kovani/class-player/utils/isLayoutDimensionSame';
import { memo, useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { Dimensions, type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { CanvasController } from './CanvasController';
import { isDataProcessed, sendStartUpMetrics } from './canvasMetrics';
import { BOARD_WIDTH, WIDE_BOARD_HEIGHT } from './geometry';
import { PointerView, SketchView } from './SketchView';
import { SlideBackgroundView, useSlideLoading } from './SlideBackgroundView';

export const CANVAS_TEST_IDS = { drawing: 'class-drawing', stroke: 'class-stroke' } as const;

interface LayerProps {
  readonly controller: CanvasController;
  readonly height: number;
}

function DrawingLayer({ controller, height }: LayerProps) {
  // The methods are passed without their object, so they must work unbound. getFigures also has to
  // return the same array until the drawing changes, or React would keep rendering.
  const figures = useSyncExternalStore(controller.subscribe, controller.getFigures);
  return <SketchView figures={figures} height={height} testID={CANVAS_TEST_IDS.drawing} />;
}

/** A separate SVG, because Android repaints a whole SVG at each change. */
function StrokeLayer({ controller, height }: LayerProps) {
  // The pointer's zoom is read from getView during the render. The parent subscribes to the view,
  // so a change of zoom renders this layer too.
  const { figures, pointer } = useSyncExternalStore(controller.subscribe, controller.getTopLayer);
  return (
    <SketchView figures={figures} height={height} testID={CANVAS_TEST_IDS.stroke}>
      {pointer && (
        <PointerView pointer={pointer} height={height} canvasScale={controller.getView().canvasScale} />
      )}
    </SketchView>
  );
}

interface Props {
  readonly player: TimelinePlayer;
  readonly tracker?: PlayerEventTracker;
  readonly liveClassClickSource?: unknown;
}

/** The active slide, the educator's drawing and the pointer. It fills its parent. */
export const SlideCanvas = memo(function SlideCanvas({ player, tracker, liveClassClickSource }: Props) {
  // A controller serves one player; another player brings a new controller, which the effects
  // below start and resize in turn.
  const controller = useMemo(() => new CanvasController(player, WIDE_BOARD_HEIGHT), [player]);
  const slide = useSyncExternalStore(controller.subscribe, controller.getSlide);
  const view = useSyncExternalStore(controller.subscribe, controller.getView);
  const isReplay = player.kind !== 'live';
  // The value comes from a timing profile, not from the controller, whose notifications merely
  // serve as occasions to read it again.
  const isProcessed = useSyncExternalStore(controller.subscribe, () => isDataProcessed(isReplay));
  const isScreenShared = useClassSelector(({ screen }) => screen.isScreenShared);
  const { isLoadingSlide, onLoad } = useSlideLoading(slide);
  // Stands in until the first layout, so that the ratio is valid from the first render.
  const [size, setSize] = useState({ width: BOARD_WIDTH, height: WIDE_BOARD_HEIGHT });
  const hasReported = useRef(false);
  // A canvas of 1000 by 563 has a ratio of 1.776, which is within 0.02 of 16:9 and so gets the
  // standard height.
  const ratio = size.width / size.height;
  // Measured sizes are rounded, so a 16:9 canvas would otherwise be traced again at every resize.
  const height = Math.abs(ratio - 16 / 9) < 0.02 ? WIDE_BOARD_HEIGHT : Math.round(BOARD_WIDTH / ratio);

  // What start returns becomes the effect's cleanup. Effects run in the order written, so the
  // controller is started before it gets its size.
  useEffect(() => controller.start(), [controller]);
  useEffect(() => controller.resize(height), [controller, height]);
  useEffect(() => {
    // The ref is never reset, so a mounted canvas reports once, even if the slide or the player
    // changes later.
    if (hasReported.current || !isProcessed || isLoadingSlide) return;
    hasReported.current = true;
    sendStartUpMetrics({
      isReplay,
      clickSource: liveClassClickSource,
      imageUrl: slide?.image ?? null,
      activeSlide: slide ? player.timeline.slidesList.indexOf(slide) : null,
    });
  }, [isProcessed, isReplay, isLoadingSlide, slide, player, liveClassClickSource]);

  function measure({ nativeEvent: { layout } }: LayoutChangeEvent) {
    // Takes the canvas to be centred in the window: a window 800 high and a canvas 450 high give
    // 175. This replaces the layout's own y, which is relative to the parent.
    const y = (Dimensions.get('window').height - layout.height) / 2;
    player.store.dispatch(setCanvasDropZones({ ...layout, y }));
    const isSame =
      isLayoutDimensionSame(layout.width, size.width) && isLayoutDimensionSame(layout.height, size.height);
    // A size of zero would spoil the ratio and the board height, so the last usable size stays.
    if (!isSame && layout.width > 0 && layout.height > 0)
      setSize({ width: layout.width, height: layout.height });
  }

  // Translations are fractions of the canvas, so 0.25 on a width of 800 moves it by 200. They
  // stand before the scale, which keeps the zoom from multiplying them. No zoom applies while the
  // slide is loading.
  const zoom = !isLoadingSlide && {
    transform: [
      { translateX: view.translationX * size.width },
      { translateY: view.translationY * size.height },
      { scale: view.canvasScale },
    ],
  };
  return (
    <View
      nativeID={NATIVE_ID.SKETCH_CANVAS}
      collapsable={false}
      style={[styles.frame, isScreenShared && styles.hidden]}
      onLayout={measure}
    >
      <View style={[StyleSheet.absoluteFill, zoom]}>
        {slide && (
          <SlideBackgroundView
            slide={slide}
            view={view}
            canvasRatio={ratio}
            isLoadingSlide={isLoadingSlide}
            player={player}
            onLoad={onLoad}
            onError={() => tracker?.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: 'onImageError' })}
          />
        )}
        <View style={[StyleSheet.absoluteFill, isLoadingSlide && Boolean(slide?.image) && styles.hidden]}>
          <DrawingLayer controller={controller} height={height} />
          <StrokeLayer controller={controller} height={height} />
        </View>
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  frame: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  hidden: { opacity: 0 },
});
