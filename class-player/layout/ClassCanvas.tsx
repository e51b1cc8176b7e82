import { SlideCanvas } from '@kovani/class-player/canvas/SlideCanvas';
import { NATIVE_ID } from '@kovani/class-player/constants/codes';
import { AspectRatioBox } from '@kovani/class-player/kit/AspectRatioBox';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { StreamView } from '@kovani/platform/media/StreamView';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

interface Props {
  readonly isPortrait: boolean;
  /** The class area's width divided by its height. */
  readonly areaRatio: number;
}

/** The board, as large as the class area allows: drawn from events, or received as a video stream. */
export const ClassCanvas = memo(function ClassCanvas({ isPortrait, areaRatio }: Props) {
  const { player, tracker, props } = useClass();
  const isStreaming = useClassSelector(({ screen }) => screen.isCanvasStreaming);
  const streamUrl = useClassSelector(({ screen }) => screen.canvasStreamUrl);
  // Until the class has loaded the board is blank and white, which would glare behind a dialog.
  const isBlank = useClassSelector(({ screen }) => screen.showRetry && !screen.hasClassLoaded);
  return (
    <View style={[STYLES.area, isBlank && STYLES.hidden]}>
      <AspectRatioBox currentAspectRatio={areaRatio} requiredAspectRatio={isPortrait ? 9 / 16 : 16 / 9}>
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
