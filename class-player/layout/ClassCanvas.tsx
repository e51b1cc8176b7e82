import { SlideCanvas } from '@kovani/class-player/canvas/SlideCanvas';
import { AspectRatioBox } from '@kovani/class-player/kit/AspectRatioBox';
import { useSize } from '@kovani/class-player/kit/useSize';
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
  const [{ width, height }, onLayout] = useSize();
  return (
    <View style={STYLES.area} onLayout={onLayout}>
      <AspectRatioBox
        currentAspectRatio={height > 0 ? width / height : 0}
        requiredAspectRatio={isPortrait ? 9 / 16 : 16 / 9}
      >
        {isStreaming ? (
          streamUrl && (
            <StreamView streamUrl={streamUrl} objectFit="contain" style={StyleSheet.absoluteFill} />
          )
        ) : (
          <SlideCanvas player={player} tracker={tracker} liveClassClickSource={props.liveClassClickSource} />
        )}
      </AspectRatioBox>
    </View>
  );
});

const STYLES = StyleSheet.create({ area: { flex: 1, justifyContent: 'center', overflow: 'hidden' } });
