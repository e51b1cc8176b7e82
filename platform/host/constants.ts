type HostConstantName =
  // The build and its servers
  | 'buildType'
  | 'bundleId'
  | 'versionName'
  | 'versionCode'
  | 'liveQuizHostUrl'
  /** Test builds may point some servers elsewhere; the four addresses below count only with this flag. */
  | 'allowChangingUrl'
  | 'changedUrlTest'
  | 'changeExpGammaUrlTest'
  | 'changedWebPaymentUrlTest'
  | 'skyrailChangedUrlTest'
  /** JSON text: the goals on which learners may ask doubts. */
  | 'doubtABEnabledGoalUids'
  // The phone
  | 'systemVersion'
  | 'deviceModel'
  | 'density'
  | 'hasNavBar'
  | 'hasHardwareMenu'
  | 'softMenuHeightInPixels'
  | 'isJ7';

/** Values that the host fixes when the app starts. */
export type HostConstants = Readonly<Partial<Record<HostConstantName, unknown>>>;
