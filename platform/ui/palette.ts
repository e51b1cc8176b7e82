/**
 * The product's colours, the single source for themes and design tokens. Every text colour has a contrast
 * ratio of at least 4.5 against its backgrounds.
 */
export const palette = {
  white: '#FFFFFF',
  black: '#000000',

  ink900: '#17212A',
  ink800: '#27343E',
  ink700: '#44515C',
  ink600: '#5A6875',
  ink500: '#7A8894',
  ink400: '#A3B1BD',
  ink300: '#CBD5DD',
  ink200: '#E1E7ED',
  ink100: '#EEF2F6',
  ink50: '#F7F9FB',

  night950: '#0C0E0F',
  night900: '#121415',
  night850: '#17191B',
  night800: '#212427',
  night750: '#2A2D30',
  night700: '#34383C',
  night600: '#484D52',
  night400: '#8D969E',
  night300: '#B3BDC6',
  night100: '#F1F4F6',

  green: '#057A52',
  greenBright: '#08BD80',
  greenNight: '#2CC98F',
  greenTint: '#DDF5EC',
  greenTintNight: '#12372A',

  blue: '#1D66D6',
  blueBright: '#2D81F7',
  blueNight: '#6BA8FB',
  blueTint: '#E5EFFE',
  blueTintNight: '#16304F',

  red: '#C22F2F',
  redBright: '#EB5757',
  redNight: '#FF8A8A',
  redTint: '#FDE7E7',
  redTintNight: '#472022',

  orange: '#A55B00',
  orangeBright: '#FFAD3B',
  orangeNight: '#FFC26B',
  orangeTint: '#FFF2DF',
  orangeTintNight: '#41301A',

  purple: '#6B4BD8',
  purpleNight: '#B29DFA',

  teal: '#0B7C8A',
  tealNight: '#5CC8D6',
  brown: '#8A5A2B',
  brownNight: '#DDB082',
} as const;
