/** Views that describe themselves at run time: their properties and direct events, by their names. */
export type LegacyViews = Readonly<Record<string, { readonly properties: string; readonly events?: string }>>;

/**
 * Names are separated by whitespace, line breaks included. Events stand without their prefixes:
 * VideoLoad becomes topVideoLoad on the native side and onVideoLoad as a property.
 */
const VIEWS: LegacyViews = {
  RTCVideoView: {
    properties: 'mirror objectFit streamURL zOrder onDimensionsChange',
    events: 'DimensionsChange',
  },
  RCTVideo: {
    properties: `src resizeMode repeat selectedAudioTrack selectedTextTrack selectedVideoTrack paused muted
      enterPictureInPictureOnLeave audioOutput volume preventsDisplaySleepDuringVideoPlayback progressUpdateInterval
      reportBandwidth rate maxBitRate playInBackground disableFocus bufferingStrategy disableDisconnectError focusable
      fullscreen viewType controls subtitleStyle shutterColor showNotificationControls debug controlsStyles`,
    events: `VideoLoadStart VideoLoad VideoError VideoProgress VideoBandwidthUpdate ControlsVisibilityChange VideoSeek
      VideoEnd VideoFullscreenPlayerWillPresent VideoFullscreenPlayerDidPresent VideoFullscreenPlayerWillDismiss
      VideoFullscreenPlayerDidDismiss ReadyForDisplay VideoBuffer VideoPlaybackStateChanged VideoIdle TimedMetadata
      VideoAudioBecomingNoisy AudioFocusChanged PlaybackRateChange VolumeChange AudioTracks TextTracks
      TextTrackDataChanged VideoTracks ReceiveAdEvent PictureInPictureStatusChanged`,
  },
};

/**
 * A missing list counts as empty. The filter drops the empty text that whitespace at either end
 * would leave, which would otherwise become a property without a name.
 */
const words = (text = '') => text.split(/\s+/).filter(Boolean);

/** The globals through which React Native's script asks for such views. */
export const legacyViewGlobals = (hostViews: LegacyViews) => ({
  // A prefix is enough for a view to count as present, so RNCWebView needs no entry in either
  // table. Other names must be listed here or by the host.
  __nativeComponentRegistry__hasComponent: (name: string) =>
    name in VIEWS || name in hostViews || /^(RCT|RNC|RNS|RNPDF|Android)/.test(name),
  // With this flag, React Native's script fetches the default event types below and merges them
  // into those of each view.
  RN$LegacyInterop_UIManager_getConstants: () => ({ LazyViewManagersEnabled: true }),
  RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({
    bubblingEventTypes: {},
    directEventTypes: { topLayout: { registrationName: 'onLayout' } },
  }),
  RN$LegacyInterop_UIManager_getConstantsForViewManager(name: string) {
    // An entry in VIEWS wins over a host view of the same name. A name in neither table gets
    // onLayout as its one property, and no events of its own.
    const { properties, events } = VIEWS[name] ?? hostViews[name] ?? {};
    const names = [...words(properties), 'onLayout'];
    // RTCVideoView, for example, gets its five listed properties and onLayout, and the event
    // topDimensionsChange, registered as onDimensionsChange.
    return {
      NativeProps: Object.fromEntries(names.map((property) => [property, 'any'])),
      directEventTypes: Object.fromEntries(
        words(events).map((event) => [`top${event}`, { registrationName: `on${event}` }]),
      ),
    };
  },
});
