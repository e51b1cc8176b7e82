/**
 * The host's device events, with what the app does on each. Any field may be missing; fields that hold JSON are
 * strings.
 */
export interface HostEvents {
  /** Opens the URL. */
  onUrlChange: { readonly url?: string };
  /** Has no effect yet. */
  onPipVideo: { readonly pipOn?: boolean };
  /** Reloads what differs for guests. */
  onLoginOrSignUp: NoPayload;
  /** Takes over the profile (JSON). Closes all screens if it is another learner's. */
  onPrivateUserUpdated: { readonly user_me?: string };
  /** Takes over the followed goals (JSON). */
  onFollowedGoalsFetch: { readonly followed_objective?: string };
  /** Reports to analytics that a class's slides were downloaded, with or without the drawings. */
  onPdfDownload: { readonly has_annotation?: boolean };
  /** Schedules a sales sheet. The payload is the JSON itself, as in the launch property `ttk_qmv_data`. */
  on_ttk_qmv_data_change: unknown;

  /** Shows the state of a download: 1 running, 2 complete, 3 queued, 4 being cancelled, 5 failed, 6 none. */
  onLessonDownloadStateChange: {
    readonly courseUid?: string;
    readonly lessonUid?: string;
    readonly previousDownloadState?: number;
    readonly currentDownloadState?: number;
    /** Percent; not sent with every event. */
    readonly downloadProgress?: number;
  };
  /** Toggles the saved mark of a course. */
  onCourseSave: { readonly courseSavedUID?: string };
  /** Toggles the saved mark of a lesson. */
  onLessonSave: { readonly lessonSavedUID?: string };
  /** Offers to install an update of the host app. */
  onUpdateDownloaded: NoPayload;
  /** Reloads the open home, course, tests tab or notifications. */
  onRefreshTriggered: NoPayload;
  /** Loads more of the feed. */
  loadNextPage: NoPayload;
  /** Offers to show new posts in the feed. */
  feedUpdated: NoPayload;
  /** Reloads practice data, for example after practice in a host screen. */
  refresh_practice_screen: NoPayload;
  /** Reloads the practice reminder. */
  refresh_practice_screen_reminder: NoPayload;

  /** Closes the class player. */
  goBackEvent: NoPayload;
  /** Stops the video that plays in the feed. */
  onFullScreenToggle: unknown;
  /** Reports a class's pen strokes to analytics, for debugging. */
  CanvasEvent: { readonly eventName?: string; readonly [field: string]: unknown };
  /** Ignored on Android. */
  WiredHeadset: { readonly isPlugged?: boolean };
  /** Ignored on Android. */
  onAudioFocusChange: { readonly eventCode?: number };

  // Open houses
  /** Changes the colours: "light" or "dark", or a record with `theme` or `is_dark_mode_on`. */
  UpdateTheme: unknown;
  /** Leaves the room. The screen stays until the host closes it. */
  LeaveSession: NoPayload;
  /** Returns a speaking learner to the audience. */
  LeaveStage: NoPayload;
  /** Silences the room. */
  MuteIncomingStream: NoPayload;
  UnmuteIncomingStream: NoPayload;
  /** Shows the room again after it was minimised. */
  Maximize: NoPayload;
  /** Reports that the time given to `OpenHouseModule.startTimer` is up. */
  OpenHouseTimer: { readonly id?: number };
}

export type HostEventName = keyof HostEvents;

type NoPayload = Readonly<Record<string, never>>;
