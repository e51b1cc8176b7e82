/*
 * Plays a video with react-native-video, loaded on first use, and turns its events into the
 * simpler callbacks of the props. The tracks it reports and the size of the laid-out view go to
 * `fittingVariant`, whose bitrate caps the quality unless `maxBitRate` is given. Bandwidth updates
 * tell which variant is playing, and the progress reports carry it along.
 */
import { lazy, Suspense, useImperativeHandle, useMemo, useRef, useState } from 'react';
import type { SelectedVideoTrack, VideoRef, ViewType } from 'react-native-video';
import { fittingVariant } from './fittingVariant';
import type { Variant, VideoPlayerProps } from './videoProps';

const Video = lazy(() => import('react-native-video'));

/** Unlike a surface, a texture can be clipped to a circle, faded and captured. */
const TEXTURE: ViewType = 0;

const FILL = { width: '100%', height: '100%' } as const;

/**
 * While the library loads, nothing shows and `ref` stays unset, since the boundary holds back
 * `LoadedPlayer` as a whole.
 */
export function VideoPlayer(props: VideoPlayerProps) {
  return (
    <Suspense>
      <LoadedPlayer {...props} />
    </Suspense>
  );
}

function LoadedPlayer({ ref, uri, isHls, bufferConfig, selectedHeight, ...props }: VideoPlayerProps) {
  const video = useRef<VideoRef>(null);
  const [variants, setVariants] = useState<readonly (Variant & { readonly trackId?: string })[]>([]);
  const [frame, setFrame] = useState({ width: 0, height: 0 });
  // A ref, since a change of variant needs no render; the next progress report reads it.
  const playing = useRef<Variant>({});
  useImperativeHandle(ref, () => ({ seek: (seconds) => video.current?.seek(seconds) }), []);
  // Keeps one object between renders, so that the library gets a new source only when these
  // change. `bufferConfig` is compared by identity, so the caller must keep it stable.
  const source = useMemo(
    () => ({ uri, bufferConfig, ...(isHls && { type: 'm3u8' }) }),
    [uri, isHls, bufferConfig],
  );
  // The library's enums would load it with this file.
  const track = { type: selectedHeight ? 'resolution' : 'auto', value: selectedHeight } as SelectedVideoTrack;
  return (
    <Video
      ref={video}
      source={source}
      style={FILL}
      viewType={TEXTURE}
      shutterColor="transparent"
      // `keepScreenOn` decides for the whole app.
      preventsDisplaySleepDuringVideoPlayback={false}
      selectedVideoTrack={track}
      paused={props.paused}
      muted={props.muted}
      rate={props.rate}
      resizeMode={props.resizeMode}
      maxBitRate={props.maxBitRate ?? fittingVariant(variants, frame, props.resizeMode)?.bitrate}
      progressUpdateInterval={props.progressUpdateInterval}
      onLoad={({ duration, naturalSize: { width, height } }) => props.onLoad({ duration, width, height })}
      onLayout={({ nativeEvent: { layout } }) => setFrame(layout)}
      reportBandwidth={isHls}
      onVideoTracks={({ videoTracks }) => setVariants(videoTracks)}
      onBandwidthUpdate={({ trackId }) => {
        // An unknown track empties this, so progress doesn't carry the size of an earlier one.
        playing.current = variants.find((variant) => variant.trackId === trackId) ?? {};
      }}
      onProgress={(progress) => props.onProgress({ ...playing.current, ...progress })}
      onBuffer={({ isBuffering }) => props.onBuffer(isBuffering)}
      onEnd={props.onEnd}
      onAudioFocusChanged={({ hasAudioFocus }) => props.onAudioFocusChange?.(hasAudioFocus)}
      onError={({ error: { errorString = 'The video could not be played', errorStackTrace = '' } }) => {
        // "Response code: 404" in the trace adds 404 to the message.
        const status = /Response code: (\d+)/.exec(errorStackTrace)?.[1];
        props.onError(status ? `${errorString} ${status}` : errorString);
      }}
    />
  );
}
