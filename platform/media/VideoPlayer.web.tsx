/*
 * Plays a video in the browser's own element, with hls.js for HLS where it is supported. The load
 * effect sets the source; `stream`, set once the manifest is read, starts the effects that choose
 * the quality, while `isLoaded`, set by the metadata, starts those for speed, playing and
 * progress. If the browser refuses sound, `awaitsTap` mutes the video and a click brings the sound
 * back.
 */
import type Hls from 'hls.js';
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { useEffectEvent } from '../useEffectEvent';
import { fittingVariant } from './fittingVariant';
import type { VideoPlayerProps } from './videoProps';

export function VideoPlayer(props: VideoPlayerProps) {
  const { ref, uri, isHls, paused, rate, progressUpdateInterval, maxBitRate, selectedHeight } = props;
  const video = useRef<HTMLVideoElement>(null);
  const [stream, setStream] = useState<Hls>();
  const [isLoaded, setLoaded] = useState(false);
  // A browser plays sound only after the first tap on the page; until then the video runs muted.
  const [awaitsTap, setAwaitsTap] = useState(false);

  useImperativeHandle(
    ref,
    () => ({
      seek(seconds) {
        // Assigning NaN or Infinity to `currentTime` throws.
        if (video.current && Number.isFinite(seconds)) video.current.currentTime = seconds;
      },
    }),
    [],
  );

  const fail = useEffectEvent((message: string) => props.onError(message));
  // Caps only the automatic choice. With levels of 400, 800 and 1600 kbit/s, a `highest` of 1000
  // kbit/s gives index 1, and one of 300 falls back to index 0. Without it the size of the element
  // decides.
  const limitQuality = useEffectEvent((hls: Hls, highest: number | undefined = maxBitRate) => {
    const { levels, autoLevelCapping: previous } = hls;
    const { clientWidth: width = 0, clientHeight: height = 0 } = video.current ?? {};
    // Sorted from the lowest bitrate.
    const limit = highest
      ? (levels.findLast(({ bitrate }) => bitrate <= highest) ?? levels[0])
      : fittingVariant(levels, { width, height }, props.resizeMode);
    // -1 lifts the cap, as while the element has no size yet. `indexOf` works because
    // `fittingVariant` returns one of the levels itself, not a copy.
    hls.autoLevelCapping = limit ? levels.indexOf(limit) : -1;
    // A picture that grew would stay blurred for as long as was loaded ahead.
    const isRaised = previous >= 0 && previous < hls.autoLevelCapping;
    // Assigning -1 stays automatic but drops what is loaded ahead, so the sharper level shows
    // soon.
    if (isRaised && hls.autoLevelEnabled) hls.nextLevel = -1;
  });
  const maxBufferLength = (props.bufferConfig?.maxBufferMs ?? 30_000) / 1000;
  useEffect(() => {
    const element = video.current;
    if (!element) return undefined;
    let hls: Hls | undefined;
    let isGone = false;
    async function load(target: HTMLVideoElement) {
      const Library = isHls ? (await import('hls.js')).default : undefined;
      // The component may have gone during the import; a player made now would never be destroyed.
      if (isGone) return;
      if (!Library?.isSupported()) {
        target.src = uri;
        return;
      }
      // hls.js may load beyond `maxBufferLength` up to `maxMaxBufferLength`, so both get the same
      // value.
      hls = new Library({ maxBufferLength, maxMaxBufferLength: maxBufferLength, backBufferLength: 60 });
      hls.on(
        Library.Events.ERROR,
        (_, { fatal, details, response }) =>
          fatal && fail(response?.code ? `${details} ${response.code}` : details),
      );
      hls.on(Library.Events.MANIFEST_PARSED, () => {
        if (hls) limitQuality(hls);
        setStream(hls);
      });
      hls.loadSource(uri);
      hls.attachMedia(target);
    }
    load(element).catch((error) => isGone || fail(String(error)));
    return () => {
      isGone = true;
      hls?.destroy();
      // Without this, a removed element goes on downloading.
      element.removeAttribute('src');
      element.load();
    };
  }, [uri, isHls, maxBufferLength]);

  useEffect(() => {
    if (!stream) return;
    limitQuality(stream, maxBitRate);
    // No match gives -1, which is automatic. Assigning `nextLevel` drops loaded video, hence only
    // on a change.
    const level = stream.levels.findIndex(({ height }) => height === selectedHeight);
    if (level !== stream.manualLevel) stream.nextLevel = level;
  }, [stream, maxBitRate, selectedHeight]);

  useEffect(() => {
    if (!stream || !video.current) return undefined;
    const observer = new ResizeObserver(() => limitQuality(stream));
    observer.observe(video.current);
    return () => observer.disconnect();
  }, [stream]);

  useEffect(() => {
    if (video.current && isLoaded) video.current.playbackRate = rate;
  }, [rate, isLoaded]);

  useEffect(() => {
    const element = video.current;
    if (!element || paused || !isLoaded) return undefined;
    // At the end, play() would start over; a phone's player stays there until it seeks.
    const play = () => {
      if (element.ended) return;
      // Refused sound sets `awaitsTap`, which mutes the video and reruns this effect to play
      // again. Other rejections, such as from a pause() during the start, are ignored.
      element.play().catch((error) => error?.name === 'NotAllowedError' && setAwaitsTap(true));
    };
    const allowSound = () => setAwaitsTap(false);
    play();
    element.addEventListener('seeked', play);
    // Capturing, so a handler that stops the click can't hide it.
    if (awaitsTap) document.addEventListener('click', allowSound, true);
    return () => {
      element.removeEventListener('seeked', play);
      document.removeEventListener('click', allowSound, true);
      element.pause();
    };
  }, [paused, isLoaded, awaitsTap]);

  // `timeupdate` fires only about four times a second, too seldom for the drawing to follow.
  const reportProgress = useEffectEvent((progress: { currentTime: number; seekableDuration: number }) => {
    // Without hls.js, or while `currentLevel` is -1, the progress carries no size or bitrate.
    const { width, height, bitrate } = stream?.levels[stream.currentLevel] ?? {};
    props.onProgress({ ...progress, width, height, bitrate });
  });
  useEffect(() => {
    const element = video.current;
    if (!element || paused || !isLoaded) return undefined;
    // Below any real time, so that 0 is reported too.
    let reported = -1;
    const timer = setInterval(() => {
      const { currentTime, seeking } = element;
      // During a seek `currentTime` already shows the target, before the picture does.
      if (seeking || currentTime === reported) return;
      reported = currentTime;
      reportProgress({ currentTime, seekableDuration: durationOf(element) });
    }, progressUpdateInterval);
    return () => clearInterval(timer);
  }, [paused, isLoaded, progressUpdateInterval]);

  return (
    <video
      ref={video}
      playsInline
      preload="auto"
      crossOrigin="anonymous"
      muted={props.muted || awaitsTap}
      style={{ position: 'absolute', width: '100%', height: '100%', objectFit: props.resizeMode }}
      onLoadedMetadata={({ currentTarget: element }) => {
        setLoaded(true);
        props.onLoad({
          duration: durationOf(element),
          width: element.videoWidth,
          height: element.videoHeight,
        });
      }}
      onWaiting={() => props.onBuffer(true)}
      onCanPlay={() => props.onBuffer(false)}
      onEnded={() => props.onEnd()}
      onError={({ currentTarget: { error } }) =>
        props.onError(error?.message || 'The video could not be played')
      }
    />
  );
}

/**
 * A live stream's duration is Infinity and an unloaded one's NaN; then the end of the last
 * seekable range counts, say 95 for 0 to 95, or 0 if there is none.
 */
function durationOf({ duration, seekable }: HTMLVideoElement): number {
  if (Number.isFinite(duration)) return duration;
  return seekable.length > 0 ? seekable.end(seekable.length - 1) : 0;
}
