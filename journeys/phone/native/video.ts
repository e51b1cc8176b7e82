/*
 * Simulates a video player without decoding anything. `load` works out how long a source lasts,
 * and `playVideo` moves a position along that length on a timer, firing the view's events as it
 * goes. Each mounted view registers a player in `phone.players` under its tag, through which the
 * seek command reaches it. The returned function undoes that registration and stops the timer.
 */
import type { Behaviour } from './NativeView';
import { type Phone, requireNumbers } from './Phone';

interface Source {
  readonly uri: string;
}

/** Below react-native-video, beside the view. */
export const createVideoManager = ({ players }: Phone) => ({
  async seekCmd(tag: number, seconds: number, tolerance: number) {
    requireNumbers(tag, seconds, tolerance);
    players.get(tag)?.seek(seconds);
  },
});

interface Video {
  readonly seconds: number;
  /** A live video still grows. */
  readonly isLive: boolean;
}

/**
 * Finds the length of a source. A playlist that names others is followed through its first
 * variant, resolved against its own address, until one with segments is reached.
 */
async function load(phone: Phone, url: string): Promise<Video> {
  // A sound of the bundle is a resource of the app.
  if (!/^https?:/.test(url)) return { seconds: 2, isLive: false };
  const response = await phone.fetch(new Request(url));
  if (!response.ok) throw new Error(`Response code: ${response.status}`);
  if (!url.includes('.m3u8')) return { seconds: 600, isLive: false };
  const playlist = await response.text();
  const variant = /^[^#\n].*\.m3u8.*$/m.exec(playlist)?.[0];
  if (variant) return load(phone, new URL(variant, url).href);
  // Segment lengths add up to the duration: `#EXTINF:4`, `#EXTINF:4` and `#EXTINF:2.5` give 10.5
  // seconds. Without an end marker the list counts as live.
  const lengths = [...playlist.matchAll(/#EXTINF:([\d.]+)/g)].map(([, length]) => Number(length));
  const seconds = lengths.reduce((sum, length) => sum + length, 0);
  return { seconds, isLive: !playlist.includes('#EXT-X-ENDLIST') };
}

const STEP = 0.25;

/** The view RCTVideo: it plays what it can load, and reports four times a second. */
export const playVideo: Behaviour = ({ tag, props, fire }, phone) => {
  let uri: string | undefined;
  let video: Video | undefined;
  let position = 0;
  let duration = 0;

  async function open(wanted: string) {
    uri = wanted;
    video = undefined;
    fire('topVideoLoadStart');
    try {
      const loaded = await load(phone, wanted);
      // The source may have changed, or the view gone, during the load; a late result must not
      // replace the newer one.
      if (uri !== wanted) return;
      video = loaded;
      duration = loaded.seconds;
      // A live stream starts close to its end.
      position = loaded.isLive ? Math.max(0, duration - 6) : 0;
      const naturalSize = { width: 480, height: 270, orientation: 'landscape' };
      const tracks = { videoTracks: [], audioTracks: [], textTracks: [] };
      fire('topVideoLoad', { duration, currentTime: position, naturalSize, ...tracks });
      fire('topReadyForDisplay');
    } catch (problem) {
      if (uri !== wanted) return;
      const error = { errorString: 'ExoPlaybackException: ERROR_CODE_IO', errorStackTrace: String(problem) };
      fire('topVideoError', { error });
    }
  }

  // One tick. It also notices a changed source, since `props()` is read anew each time.
  function progress() {
    const { paused, repeat, src } = props();
    const wanted = (src as Source).uri;
    // `open` sets `uri` and clears `video` before its first wait, so the next tick doesn't open
    // the same source again.
    if (wanted !== uri) void open(wanted);
    if (!video) return;
    // Grows even while paused, so a paused viewer falls further behind the live end.
    if (video.isLive) duration += STEP;
    // A finished video rests here and doesn't fire its end event again, unless a seek moves it
    // back.
    if (paused || position === duration) return;
    position = Math.min(position + STEP, duration);
    const playableDuration = Math.min(position + 10, duration);
    fire('topVideoProgress', { currentTime: position, playableDuration, seekableDuration: duration });
    if (position < duration) return;
    fire('topVideoEnd');
    if (repeat) position = 0;
  }

  phone.players.set(tag, {
    position: () => position,
    keepsScreenOn() {
      const { paused, preventsDisplaySleepDuringVideoPlayback: isKept = true } = props();
      return isKept === true && !paused && position < duration;
    },
    seek(seconds) {
      // Seeking to 700 in a video of 600 seconds lands on 600; the event reports both numbers.
      position = Math.min(seconds, duration);
      fire('topVideoSeek', { currentTime: position, seekTime: seconds });
    },
  });
  progress();
  const timer = setInterval(progress, 1000 * STEP);
  return () => {
    // Makes a load that is still running drop its result.
    uri = undefined;
    phone.players.delete(tag);
    clearInterval(timer);
  };
};
