/** The host's device events and their payloads. Any field may be missing. JSON strings are not parsed. */
export interface HostEvents {
  onUrlChange: { readonly url?: string };
  onPipVideo: { readonly pipOn?: boolean };
  onLoginOrSignUp: NoPayload;
  onPrivateUserUpdated: { readonly user_me?: string };
  onFollowedGoalsFetch: { readonly followed_objective?: string };
  onPdfDownload: { readonly has_annotation?: boolean };
  /** JSON text: the sales-sheet data by goal. */
  on_ttk_qmv_data_change: unknown;

  onLessonDownloadStateChange: {
    readonly courseUid?: string;
    readonly lessonUid?: string;
    readonly previousDownloadState?: number;
    readonly currentDownloadState?: number;
    /** Percent; not sent with every event. */
    readonly downloadProgress?: number;
  };
  onCourseSave: { readonly courseSavedUID?: string };
  onLessonSave: { readonly lessonSavedUID?: string };
  onUpdateDownloaded: NoPayload;
  onRefreshTriggered: NoPayload;
  loadNextPage: NoPayload;
  feedUpdated: NoPayload;
  refresh_practice_screen: NoPayload;
  refresh_practice_screen_reminder: NoPayload;

  goBackEvent: NoPayload;
  UpdateTheme: unknown;
  onFullScreenToggle: unknown;
  /** The pen strokes of a class, reported while debugging. */
  CanvasEvent: { readonly eventName?: string; readonly [field: string]: unknown };
  WiredHeadset: { readonly isPlugged?: boolean };
  /** Code 1 means that audio focus was regained. */
  onAudioFocusChange: { readonly eventCode?: number };

  LeaveSession: NoPayload;
  LeaveStage: NoPayload;
  MuteIncomingStream: NoPayload;
  UnmuteIncomingStream: NoPayload;
  Maximize: NoPayload;
  OpenHouseTimer: { readonly id?: number };
}

export type HostEventName = keyof HostEvents;

type NoPayload = Readonly<Record<string, never>>;
