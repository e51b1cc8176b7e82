/*
 * Turns a recording's description or a known URL into the video source held in the class state.
 * Opening picks a stream or a plain file, fills the list of qualities and installs the function
 * that later switches between them. The chosen picture file and the optional sound file are kept
 * side by side, and one publishing step decides which of them plays. That step runs after each
 * choice and whenever the video is turned on or off, which is why `start` must set up its watcher.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import {
  replayEvents,
  replayMetrics,
  replayProperties,
} from '@kovani/class-player/analytics/names/replayNames';
import { segmentEventProperties, sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { REPLAY_VIDEO_QUALITY } from '@kovani/class-player/constants/codes';
import {
  type BufferConfig,
  REPLAY_VIDEO_DEFAULT_BUFFER_CONFIG,
} from '@kovani/class-player/constants/videoPresets';
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isLowLatencyClass } from '@kovani/class-player/session/classKind';
import { getState } from '@kovani/class-player/storage/persistentState';
import { setIsVideoEnabled, setIsVideoLoaded } from '@kovani/class-player/store/slices/video';
import { encodePathSegment } from '@kovani/platform/network/encodeUrl';
import type { RecordingMeta } from './recordingMeta';

const PROGRESS_INTERVAL = 50;
const AUTO = 'auto';

interface VideoOptions {
  /** The recording's folder on the media server. */
  readonly lessonId: string;
  /**
   * A request, not a promise: an earlier stream failure, or a recording without a playlist, still
   * leads to a plain file.
   */
  readonly shouldUseHls?: boolean;
  /**
   * Makes the WebM file take the place of the ordinary video file. A low-latency class ignores
   * this when it falls back.
   */
  readonly isMp4Disabled?: boolean;
  /** The quality to start with, such as "auto" or "480p". */
  readonly videoQuality?: string;
  readonly bufferConfig?: BufferConfig;
}

type Reason = 'Init' | 'SwitchToMp4' | 'SwitchToHls';

const mediaUrl = (path: string) => `${BaseUrlUtil.getURLs().MEDIA_URL}/${path}`;

/** Chooses which of a recording's files the video plays: by quality, or the sound alone. */
export class RecordedVideo {
  readonly #session: ClassSession;
  #options: VideoOptions = { lessonId: '' };
  /**
   * The picture file stays here while the sound file plays, so turning the video on again needs no
   * new choice.
   */
  #video: { readonly uri: string; readonly type: 'HLS' | 'MP4' | 'WEBM' } | undefined;
  #audioUrl: string | undefined;

  constructor(session: ClassSession) {
    this.#session = session;
  }

  start(): void {
    this.#session.watch(
      ({ video }) => video.isVideoEnabled,
      () => this.#publish(),
    );
  }

  get isHls(): boolean {
    // Tells the type of the chosen picture file, even while the sound file is the one playing.
    return this.#video?.type === 'HLS';
  }

  get preferredQuality(): string | undefined {
    return this.#options.videoQuality;
  }

  /** Plays a file whose URL is known, such as a download. */
  play(uri: string, audioUrl?: string): void {
    this.#audioUrl = audioUrl;
    // The type comes from the ending alone, so a URL with anything after ".webm" is treated as
    // MP4.
    this.#video = { uri, type: uri.endsWith('.webm') ? 'WEBM' : 'MP4' };
    this.#publish();
  }

  /** Plays the best file that the meta file offers. Returns false if it offers none. */
  open(meta: RecordingMeta, options: VideoOptions): boolean {
    const { streams, state } = this.#session;
    const isLowLatency = isLowLatencyClass(state);
    const { playlist, playlistWithAudio, videoFile, webmFile, audioFile } = meta;
    const file = options.isMp4Disabled ? webmFile : videoFile;
    // A past failure rules out the stream only where something can replace it. A low-latency class
    // can fall back to the default file name, while others need a file named in the meta.
    const isHlsBroken = getState('HAS_HLS_FAILED') === true && (isLowLatency || file !== undefined);
    // Each kind of class prefers a different playlist, and takes the other one if its own is
    // absent.
    const preferred = isLowLatency ? (playlist ?? playlistWithAudio) : (playlistWithAudio ?? playlist);
    const stream = options.shouldUseHls && !isHlsBroken ? preferred : undefined;
    // Must be set before any file URL is built, because `#fileUrl` takes the recording's folder
    // from it.
    this.#options = options;
    this.#audioUrl = audioFile && this.#fileUrl(audioFile);
    // Fills the lists of stream and MP4 formats that the choice below and both open methods read.
    streams.parseVideoQualities(meta.raw, stream);

    if (stream && streams.supportedHlsFormats.length > 0) this.#openHls();
    else if (isLowLatency) this.#openMp4('Init');
    else if (file && options.isMp4Disabled) this.#show('Init', 'default', this.#fileUrl(file), 'WEBM');
    else if (file) this.#openMp4('Init', file);
    return this.#video !== undefined;
  }

  switchToMp4(): void {
    this.#openMp4('SwitchToMp4');
  }

  /** For a class held at a centre, off and on are its low and high quality. */
  toggle(): void {
    const { store, state, update } = this.#session;
    // Only the state is changed here; the watcher from `start` then publishes the matching file.
    const isEnabled = !state.video.isVideoEnabled;
    const quality = isEnabled ? REPLAY_VIDEO_QUALITY.HIGH : REPLAY_VIDEO_QUALITY.LOW;
    const isCentreClass = state.screen.offlineVideoQuality !== null;
    if (isCentreClass) update({ offlineVideoQuality: quality, isChatVisible: false });
    store.dispatch(setIsVideoEnabled(isEnabled));
    EventSender.sendData(replayMetrics.VIDEO_TOGGLE, { videoState: quality });
    const properties = {
      [replayProperties.VIDEO_QUALITY]: quality,
      [replayProperties.IS_OFFLINE_CLASS]: isCentreClass,
      [segmentEventProperties.IS_OFFLINE]: isCentreClass,
    };
    SegmentEventManager.sendEvent(replayEvents.VIDEO_QUALITY_UPDATE, properties, [
      sourceTypes.REPLAY,
      sourceTypes.RECORDED_CONTENT,
    ]);
  }

  #openHls(): void {
    const { streams } = this.#session;
    const formats = streams.supportedHlsFormats;
    const show = (reason: Reason, quality: string) => {
      // A quality without a path is reported, and the last format in the list plays in its place.
      const path = formats.find(({ resolution }) => resolution === quality)?.cloud_path;
      if (!path) EventSender.sendData(replayMetrics.HLS_VIDEO_URL_EMPTY, { preferredResolution: quality });
      this.#show(reason, quality, mediaUrl(path ?? formats.at(-1)?.cloud_path ?? ''), 'HLS');
    };
    const wanted = this.#options.videoQuality?.toLowerCase();
    // Case is ignored when matching, but the format's own spelling is passed on, since `show`
    // compares exactly.
    const index = formats.findIndex(({ resolution }) => resolution.toLowerCase() === wanted);
    // Without a match the last format is marked as selected and "auto" is played. With three
    // formats and an unlisted "1080p", the index is -1, so entry 2 is marked.
    streams.setStreamsFromHls(index < 0 ? formats.length - 1 : index);
    // Replaced on each opening, so a later choice of quality is looked up in the list that is
    // currently offered.
    streams.switchStream = ({ quality }) => show('SwitchToHls', quality);
    show('Init', formats[index]?.resolution ?? AUTO);
  }

  #openMp4(reason: Reason, defaultFile = 'output.mp4'): void {
    const { streams } = this.#session;
    // Entries without a file can't be played, and "auto" has no meaning for separate files.
    const formats = streams.supportedMp4Formats.filter(({ resolution, file }) => file && resolution !== AUTO);
    const show = (why: Reason, quality = 'default') => {
      // If a quality is listed twice, the last entry's file wins. The name "default", or one that
      // isn't listed, gives the default file.
      const file = formats.findLast(({ resolution }) => resolution === quality)?.file;
      this.#show(why, quality, this.#fileUrl(file ?? defaultFile), 'MP4');
    };
    const wanted = formats.findIndex(({ resolution }) => resolution === this.#options.videoQuality);
    // Without the wanted quality the second entry is taken, or the only one: three formats give 1,
    // one gives 0. An empty list gives -1, which finds no resolution and so leads to the default
    // file.
    const index = wanted < 0 ? Math.min(1, formats.length - 1) : wanted;
    streams.setMp4VideoStreams(formats, index);
    streams.switchStream = ({ quality }) => show('SwitchToMp4', quality);
    show(reason, formats[index]?.resolution);
  }

  #fileUrl(file: string): string {
    return mediaUrl(`lesson-raw/${encodePathSegment(this.#options.lessonId)}/${file}`);
  }

  #show(reason: Reason, quality: string, uri: string, type: 'HLS' | 'MP4' | 'WEBM'): void {
    // The query may hold a signature that grants access to the video.
    EventSender.sendData(replayMetrics.VIDEO_URL_SET, { reason, quality, url: uri.split('?')[0] });
    this.#video = { uri, type };
    this.#publish();
  }

  /** Without a sound file, the video goes on playing with its picture hidden. */
  #publish(): void {
    const { state, store, update } = this.#session;
    const audio = this.#audioUrl && ({ uri: this.#audioUrl, type: 'MP4' } as const);
    // The sound file is used only when the video is off and such a file exists. Before any file
    // has been chosen there is nothing to publish.
    const file = this.#video && ((!state.video.isVideoEnabled && audio) || this.#video);
    const current = state.screen.videoSource;
    // Publishing the same address again would mark the video as not loaded, though no new load
    // need follow to undo that.
    if (!file || (current && 'uri' in current && current.uri === file.uri)) return;
    const { bufferConfig = REPLAY_VIDEO_DEFAULT_BUFFER_CONFIG } = this.#options;
    // Cleared before the source changes, so that progress reports from the old file are ignored
    // until the new one has loaded.
    store.dispatch(setIsVideoLoaded(false));
    update({ videoSource: { ...file, bufferConfig, progressUpdateInterval: PROGRESS_INTERVAL } });
  }
}
