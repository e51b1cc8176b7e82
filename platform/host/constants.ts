type HostConstantName =
  // The build and its servers
  | 'buildType'
  | 'bundleId'
  | 'versionName'
  | 'versionCode'
  | 'liveQuizHostUrl'
  /** Test builds can override some servers; the four URLs below apply only with this flag. */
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

/** Constants set by the host at startup. */
export type HostConstants = Readonly<Partial<Record<HostConstantName, unknown>>>;
