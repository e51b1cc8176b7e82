import { palette as p } from '@kovani/platform/ui/palette';

/** Every named theme colour, as [light, dark]. */
const COLORS = {
  activeColor: [p.ink800, p.night100],
  aqua: [p.teal, p.tealNight],
  bg: [p.white, p.night850],
  bgV1: [p.white, p.night850],
  bgV2: [p.ink50, p.night900],
  bgV3: [p.ink100, p.night800],
  black: [p.ink900, p.night100],
  blackAlphaHalf: ['rgba(0, 0, 0, 0.5)', 'rgba(0, 0, 0, 0.6)'],
  blackOpaqueQuater: ['rgba(0, 0, 0, 0.25)', 'rgba(0, 0, 0, 0.35)'],
  blackPure: [p.black, p.black],
  blue: [p.blue, p.blueNight],
  bluepurple: ['#4653C9', '#9DA6FF'],
  border: [p.ink200, p.night700],
  borderColor: [p.ink200, p.night700],
  borderColorV4: [p.ink300, p.night600],
  borderColorV5: [p.ink200, p.night700],
  borderColorV6: [p.ink300, p.night600],
  borderColorV7: [p.ink100, p.night750],
  brown: [p.brown, p.brownNight],
  cardBg: [p.white, p.night800],
  cardBgV1: [p.ink100, p.night750],
  cardBgV2: [p.ink50, p.night800],
  cardBgV3: [p.white, p.night750],
  cardBgV4: [p.blueTint, p.blueTintNight],
  cardBgV5: [p.orangeTint, p.orangeTintNight],
  colorBase0: [p.ink50, '#242526'],
  colorBase1: [p.white, '#2A2B2D'],
  colorBaseFill: [p.ink800, '#F8F8F8'],
  contestBlueV1: ['#3D5FE2', '#90A5FF'],
  contestPurple: ['#4B3CB4', '#2D2550'],
  creamVariant: [p.orangeTint, p.orangeTintNight],
  darkBg: [p.ink800, p.night950],
  darkBgV1: [p.ink900, p.night900],
  darkBgV2: [p.ink100, p.night800],
  darkBgV3: [p.ink50, p.night750],
  darkBgV4: [p.white, p.night900],
  darkBgV5: [p.ink200, p.night700],
  darkBgV6: [p.ink700, p.night750],
  divider: [p.ink200, p.night700],
  dividerColorNew: [p.ink200, '#424244'],
  dividerDark: [p.ink300, p.night600],
  dividerLight: [p.ink100, p.night700],
  dividerV1: [p.ink100, p.night750],
  error: [p.red, p.redNight],
  faded: [p.ink300, p.night600],
  green: [p.green, p.greenNight],
  grey: [p.ink600, p.night400],
  halfGrey: [p.ink300, p.night600],
  halfGreyVariant: [p.ink200, p.night700],
  heading: [p.ink800, p.night100],
  headingV1: [p.ink900, p.night100],
  headingV3: [p.ink700, p.night300],
  iconInactive: [p.ink600, p.night300],
  iconInactiveV1: [p.ink500, p.night400],
  inactive: [p.ink500, p.night400],
  inactiveColor: [p.ink500, p.night400],
  inactiveColorV1: [p.ink600, p.night300],
  lightBlue: [p.blueTint, p.blueTintNight],
  lightBlueV3: ['#C3DBFE', '#1E4068'],
  lightBlueV4: ['#F1F7FF', '#172637'],
  lightFailed: [p.redTint, p.redTintNight],
  lightGreen: [p.greenTint, p.greenTintNight],
  lightGreenV1: ['#F0FAF6', '#162A23'],
  liveQuizBlue: ['#2975E0', '#2259AA'],
  liveQuizBlueV1: ['#3D5FE2', '#2F48AC'],
  menuIcon: [p.ink700, p.night300],
  nudge: [p.blue, '#1C4C8E'],
  orange: [p.orangeBright, p.orangeNight],
  orangeVariant: [p.orange, p.orangeNight],
  orangeVariantV1: ['#FFD78D', '#6B4A1C'],
  purpleDark: [p.purple, p.purpleNight],
  red: [p.red, p.redNight],
  selectedFilterBg: [p.greenTint, p.greenTintNight],
  selectedFilterBorder: [p.green, p.greenNight],
  shimmer: [p.ink100, p.night600],
  skyBlue: ['#D9ECFA', '#1B3246'],
  solutionVideoBg: [p.ink100, p.night800],
  streakOngoing: ['rgba(255, 173, 59, 0.2)', 'rgba(255, 194, 107, 0.24)'],
  streakPrevious: ['rgba(154, 175, 191, 0.20)', 'rgba(179, 189, 198, 0.18)'],
  success: [p.green, p.greenNight],
  switchBg: [p.ink300, p.night600],
  teal: [p.teal, p.tealNight],
  testIntroYellowLight1: ['#FFF5DA', '#3A3220'],
  testIntroYellowLight2: ['#FFFBEF', '#2C2720'],
  textPrimary: [p.ink900, p.night100],
  textSecondary: [p.ink600, p.night300],
  textSecondaryV1: [p.ink700, p.night300],
  textSecondaryV2: [p.ink600, p.night300],
  textSecondaryV3: [p.ink700, p.night100],
  textSecondaryV4: [p.ink600, p.night300],
  textSecondaryV5: [p.ink600, p.night400],
  textSecondaryV7: [p.ink700, p.night300],
  textSecondaryV8: [p.ink700, p.night300],
  textSecondaryV9: [p.ink600, p.night300],
  textSecondaryV10: [p.ink800, p.night100],
  textSecondaryV11: [p.ink600, p.night300],
  textTertiary: [p.ink600, p.night300],
  timerBg: [p.ink100, p.night750],
  white: [p.white, p.night850],
  whiteOpaque: ['rgba(255, 255, 255, 0.8)', 'rgba(255, 255, 255, 0.8)'],
  whitePure: [p.white, p.white],
  /** Text and icons on an area filled with `success`, `error`, `blue` or another accent. */
  onAccent: [p.white, '#0B1712'],
} as const;

export type ThemeColorName = keyof typeof COLORS;

export type ThemeColors = Readonly<Record<ThemeColorName, string>>;

export interface ThemeRecord {
  readonly dark: boolean;
  readonly colors: ThemeColors;
}

function colorsOf(side: 0 | 1): ThemeColors {
  const names = Object.keys(COLORS) as ThemeColorName[];
  return Object.fromEntries(names.map((name) => [name, COLORS[name][side]])) as ThemeColors;
}

export const lightTheme: ThemeRecord = { dark: false, colors: colorsOf(0) };

export const darkTheme: ThemeRecord = { dark: true, colors: colorsOf(1) };

export const KvTheme = { lightTheme, darkTheme } as const;
