import { palette as p } from '@kovani/platform/ui/palette';

export const THEME = { LIGHT: 'light', DARK: 'dark' } as const;

/** The player's colours as [light, dark]. */
const COLORS = {
  // Backgrounds, from the bottom layer up
  BODY_BG: [p.ink50, p.night850],
  BG_MAIN: [p.white, '#202022'],
  BG_LIGHT: [p.ink100, p.night750],
  BASE_0: [p.ink50, '#242526'],
  BASE_1: [p.white, '#2A2B2D'],
  BASE_2: [p.ink700, p.night700],
  INVERSE_BASE_FILL: [p.ink800, '#F8F8F8'],
  CHAT_EDUCATOR: [p.blueTint, p.blueTintNight],

  // Lines
  BORDER: [p.ink200, p.night700],
  BORDER_SECONDARY: [p.ink300, p.night600],
  DIVIDER: ['#F0F4F7', '#2C2C2E'],
  NEW_DIVIDER: [p.ink200, '#424244'],

  // Texts
  TEXT_PRIMARY: [p.ink800, p.night100],
  TEXT_SECONDARY: [p.ink700, p.night300],
  TEXT_TERTIARY: [p.ink600, p.night400],
  NEW_TEXT_PRIMARY: ['#3C4852', '#F4F4F3'],
  NEW_TEXT_SECONDARY: [p.ink600, p.night300],
  NEW_TEXT_TERTIARY: [p.ink600, p.night400],

  // Pressed buttons
  PRIMARY_BTN_TAP: [p.ink900, p.ink300],
  INVERSE_PRIMARY_BTN_TAP: [p.ink600, p.ink200],
  GREEN_BTN_TAP: ['#046343', '#23A878'],
  DANGER_OUTLINE_BTN_TAP: [p.redTint, p.redTintNight],
  NEW_RED: [p.red, p.red],

  // Accents
  GREEN: [p.green, p.greenNight],
  RED: [p.redBright, p.redBright],
  /** RED as the colour of a text, which has to be darker or lighter. */
  RED_TEXT: [p.red, p.redNight],
  ORANGE: [p.orange, p.orangeNight],
  /** Text on ORANGE. */
  ORANGE_1: [p.orangeTint, p.orangeTintNight],
  BLUE: [p.blue, p.blueNight],

  // Notes by their category
  BOOKMARK: [p.blueBright, p.blueBright],
  BOOKMARK_FADED: [p.blueTint, p.blueTintNight],
  IMPORTANT: [p.orangeBright, p.orangeBright],
  IMPORTANT_FADED: [p.orangeTint, p.orangeTintNight],
  DOUBT: [p.red, '#F67474'],
  DOUBT_FADED: [p.redTint, p.redTintNight],
  SCREENSHOT: [p.blueBright, p.blueBright],
  SCREENSHOT_FADED: [p.blueTint, p.blueTintNight],

  // Handouts by their kind
  HANDOUT_VANTOR_DARK: [p.purple, p.purpleNight],
  HANDOUT_BATCH_DARK: [p.blue, p.blueNight],
  HANDOUT_COMPETE_DARK: [p.orange, p.orangeNight],

  WHITE: [p.white, p.white],
  BLACK: ['#202022', '#202022'],
  TRANSPARENT: ['#00000000', '#00000000'],
} as const;

type PlayerColors = Readonly<Record<keyof typeof COLORS, string>>;

export interface PlayerTheme extends PlayerColors {
  readonly TYPE: (typeof THEME)[keyof typeof THEME];
  /** The same colours, for components that take only a colour table. */
  readonly DS: PlayerColors;
}

function colorsOf(side: 0 | 1): PlayerColors {
  const names = Object.keys(COLORS) as (keyof PlayerColors)[];
  return Object.fromEntries(names.map((name) => [name, COLORS[name][side]])) as PlayerColors;
}

const themeOf = (TYPE: PlayerTheme['TYPE'], colors: PlayerColors): PlayerTheme => ({
  ...colors,
  TYPE,
  DS: colors,
});

const lightColors = colorsOf(0);

export const LightMode = themeOf(THEME.LIGHT, lightColors);

export const DarkMode = themeOf(THEME.DARK, colorsOf(1));

export const LiveMentoringFeedbackLightTheme = themeOf(THEME.LIGHT, {
  ...lightColors,
  TEXT_PRIMARY: '#3C4852',
  TEXT_SECONDARY: '#7A8B94',
  TEXT_TERTIARY: '#627984',
});
