/*
 * Builds a Board straight from a slide and lays its figures over the background, with no
 * controller or player involved.
 */
import type { Slide } from '@kovani/class-player/timeline/slides';
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Board } from './Board';
import { BOARD_WIDTH, WIDE_BOARD_HEIGHT } from './geometry';
import { SketchView } from './SketchView';
import { SlideBackgroundView, useSlideLoading } from './SlideBackgroundView';

/** A slide with its finished drawing, without pointer, zoom or animation. It fills its 16:9 parent. */
export const SlidePreview = memo(function SlidePreview({ slide }: { readonly slide: Slide }) {
  // Traced once for each slide object, so a slide altered in place would keep its old drawing.
  const board = useMemo(() => new Board(slide, WIDE_BOARD_HEIGHT), [slide]);
  // While the slide's image loads, the drawing is held back so that it doesn't stand on an empty
  // slide. A slide with just a background image shows it at once.
  const loading = useSlideLoading(slide);
  return (
    <View style={styles.frame}>
      <SlideBackgroundView
        slide={slide}
        view={board.view}
        canvasRatio={BOARD_WIDTH / board.height}
        {...loading}
      />
      {!(loading.isLoadingSlide && slide.image) && (
        <SketchView figures={board.figures} height={board.height} />
      )}
    </View>
  );
});

const styles = StyleSheet.create({ frame: { ...StyleSheet.absoluteFill, overflow: 'hidden' } });
