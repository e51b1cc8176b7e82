/*
 * Shows the educator's video: a stream view for a WebRTC source, a file player for the other
 * kinds, or a placeholder. The source, mode and connection state come from the store. The file
 * player takes its play, mute and speed settings from there too, and reports loading, progress and
 * errors to the binding. Its first sign of a picture also goes up through onReady, which uncovers
 * the video.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { NATIVE_ID, STATE } from '@kovani/class-player/constants/codes';
import { type VideoMode, VideoModes } from '@kovani/class-player/constants/videoModes';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import type { VideoSource } from '@kovani/class-player/store/slices/screen';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { GreenScreen } from '@kovani/platform/media/GreenScreen';
import { StreamView } from '@kovani/platform/media/StreamView';
import { VideoPlayer } from '@kovani/platform/media/VideoPlayer';
import type { VideoPlayerHandle } from '@kovani/platform/media/videoProps';
import { memo, useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import type { VideoBinding } from './videoBinding';
import { selectShownVideoMode } from './videoModes';

const TEST_IDS: Readonly<Record<VideoMode, string>> = {
  RECTANGLE: 'rectangle_video',
  CIRCLE: 'round_video',
  CHROMA: 'green_screen_video',
  FULL_SCREEN: 'full_screen_video',
};

const keys = new WeakMap<VideoSource, number>();
let lastKey = 0;

/** Each source object gets a player of its own, even if its URL is the same. */
function keyOf(source: VideoSource): number {
  // The key follows the object, not its contents: a copy of a source with equal fields gets a new
  // number and so remounts the player.
  if (!keys.has(source)) keys.set(source, ++lastKey);
  return keys.get(source) ?? 0;
}

/** Picks the player for the source, and shows a placeholder until there is a picture. */
export const EducatorVideoPlayer = memo(function EducatorVideoPlayer({
  binding,
}: {
  readonly binding: VideoBinding;
}) {
  const source = useClassSelector(({ screen }) => screen.videoSource);
  const videoMode = useClassSelector(selectShownVideoMode);
  // Without the educator or the connection, the stream is black.
  const isStreamDown = useClassSelector(
    ({ screen: { connectionState } }) =>
      connectionState === STATE.WAITING_FOR_EDUCATOR || connectionState === STATE.CONNECTING,
  );
  // Holds the source and not a flag, so a new source counts as not ready at once, with no reset.
  const [readySource, setReadySource] = useState<VideoSource>();
  const isChroma = videoMode === VideoModes.CHROMA;
  // False without a source, as null differs from the initial undefined, and for a WebRTC source,
  // which never sets the state; the placeholder may then stay drawn under the stream.
  const isVideoReady = source === readySource;
  // Cover crops the picture to fill the round frame, where contain could leave bars.
  const fit = videoMode === VideoModes.CIRCLE ? 'cover' : 'contain';
  // The player stays mounted while it is hidden, because it has to load before it can report that
  // it is ready. Chroma mode has no black ground and no placeholder, which would cover the board
  // behind the educator.
  return (
    <View
      accessibilityLabel="Educator Video"
      testID={TEST_IDS[videoMode]}
      nativeID={NATIVE_ID.RN_VIDEO}
      collapsable={false}
      style={[STYLES.root, source && !isChroma && STYLES.black]}
    >
      {!isVideoReady && !isChroma && videoMode !== VideoModes.FULLSCREEN && <VideoPlaceholderImage />}
      {source && (
        <View
          key={keyOf(source)}
          style={[
            StyleSheet.absoluteFill,
            (source.type === 'WEBRTC' ? isStreamDown : !isVideoReady) && STYLES.hidden,
          ]}
        >
          <GreenScreen isOn={isChroma}>
            {source.type === 'WEBRTC' ? (
              <StreamView streamUrl={source.streamUrl} objectFit={fit} zOrder={1} style={STYLES.fill} />
            ) : (
              <VideoFilePlayer
                source={source}
                binding={binding}
                resizeMode={fit}
                onReady={isVideoReady ? undefined : () => setReadySource(source)}
              />
            )}
          </GreenScreen>
        </View>
      )}
    </View>
  );
});

interface FileProps {
  readonly source: Exclude<VideoSource, { readonly type: 'WEBRTC' }>;
  readonly binding: VideoBinding;
  readonly resizeMode: 'contain' | 'cover';
  /**
   * Left out once the picture shows, so later progress reports set no state.
   */
  readonly onReady?: () => void;
}

function VideoFilePlayer({ source, binding, resizeMode, onReady }: FileProps) {
  // Under the splash a recording waits, and a live class runs silently.
  const isPlaying = useClassSelector(
    ({ video, screen, classData }) =>
      video.isVideoPlaying &&
      !screen.isAwaitingEvents &&
      (classData.isLive || classData.hasSplashScreenExited),
  );
  // Until the splash has gone, the sound is off whatever isVideoMuted says.
  const isMuted = useClassSelector(
    ({ screen, classData }) => screen.isVideoMuted || !classData.hasSplashScreenExited,
  );
  const rate = useClassSelector(({ screen }) => screen.playbackSpeed);
  const height = useClassSelector(({ screen }) => screen.selectedVideoHeight);
  // A stable ref callback: a new function on each render would make React detach with null and
  // attach again each time.
  const attach = useCallback((handle: VideoPlayerHandle | null) => binding.attach(handle), [binding]);
  const { uri } = source;
  // Runs on mount and for a new URL, so a pause or a new speed sends nothing.
  useEffect(() => {
    // The query may hold a signature that grants access to the video.
    EventSender.sendData('VIDEO_PLAYER_UPDATE', { source: uri.split('?')[0], playerType: 'STANDARD' });
  }, [uri]);
  // The binding's methods are called on the binding, not passed on bare, so "this" stays right
  // inside them.
  return (
    <VideoPlayer
      ref={attach}
      uri={uri}
      isHls={source.type === 'HLS'}
      paused={!isPlaying}
      muted={isMuted}
      rate={rate}
      resizeMode={resizeMode}
      maxBitRate={source.maxBitRate}
      selectedHeight={height ?? undefined}
      bufferConfig={source.bufferConfig}
      progressUpdateInterval={source.progressUpdateInterval ?? 50}
      onLoad={(video) => {
        // A paused video reports no progress, but has its picture.
        if (!isPlaying) onReady?.();
        binding.onLoad(video);
      }}
      onProgress={(progress) => {
        // While playing, the first progress report and not the load uncovers the video.
        onReady?.();
        binding.onProgress(progress);
      }}
      onBuffer={(isBuffering) => binding.onBuffer(isBuffering)}
      onEnd={() => binding.onEnd()}
      onAudioFocusChange={(hasFocus) => binding.onAudioFocusChange?.(hasFocus)}
      onError={(message) => binding.onError(message)}
    />
  );
}

/**
 * A head and shoulders in a box of 100 by 100 units. The xMidYMax setting keeps the shoulders on
 * the lower edge of the drawing area whatever the frame's shape.
 */
function VideoPlaceholderImage() {
  const { BORDER, BORDER_SECONDARY } = usePlayerTheme();
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.placeholder, { backgroundColor: BORDER }]}>
      <Svg width="85%" height="85%" viewBox="0 0 100 100" preserveAspectRatio="xMidYMax meet">
        <Circle cx={50} cy={36} r={21} fill={BORDER_SECONDARY} />
        <Path d="M8 100c0-26 18-37 42-37s42 11 42 37z" fill={BORDER_SECONDARY} />
      </Svg>
    </View>
  );
}

const STYLES = StyleSheet.create({
  root: { flex: 1 },
  fill: { width: '100%', height: '100%' },
  black: { backgroundColor: '#000000' },
  hidden: { opacity: 0 },
  placeholder: { alignItems: 'center', justifyContent: 'flex-end' },
});
