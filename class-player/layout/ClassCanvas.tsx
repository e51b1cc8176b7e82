import { SlideCanvas } from '@kovani/class-player/canvas/SlideCanvas';
import { NATIVE_ID } from '@kovani/class-player/constants/codes';
import { AspectRatioBox } from '@kovani/class-player/kit/AspectRatioBox';
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { StreamView } from '@kovani/platform/media/StreamView';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

/** The board, as large as the class area allows: drawn from events, or received as a video stream. */
export const ClassCanvas = memo(function ClassCanvas({ isPortrait }: { readonly isPortrait: boolean }) {
  const { player, tracker, props } = useClass();
  const isStreaming = useClassSelector(({ screen }) => screen.isCanvasStreaming);
  const streamUrl = useClassSelector(({ screen }) => screen.canvasStreamUrl);
  // Until the class has loaded the board is blank and white, which would glare behind a dialog.
  const isBlank = useClassSelector(({ screen }) => screen.showRetry && !screen.hasClassLoaded);
  const [{ width, height }, onLayout] = useSize();
  return (
    <View style={[STYLES.area, isBlank && STYLES.hidden]} onLayout={onLayout}>
      <AspectRatioBox
        currentAspectRatio={height > 0 ? width / height : 0}
        requiredAspectRatio={isPortrait ? 9 / 16 : 16 / 9}
      >
        {isStreaming ? (
          streamUrl && (
            <View nativeID={NATIVE_ID.CANVAS_VIDEO} collapsable={false} style={StyleSheet.absoluteFill}>
              <StreamView streamUrl={streamUrl} objectFit="contain" style={StyleSheet.absoluteFill} />
            </View>
          )
        ) : (
          <SlideCanvas player={player} tracker={tracker} liveClassClickSource={props.liveClassClickSource} />
        )}
      </AspectRatioBox>
    </View>
  );
});

const STYLES = StyleSheet.create({
  area: { flex: 1, justifyContent: 'center', overflow: 'hidden' },
  hidden: { opacity: 0 },
});
