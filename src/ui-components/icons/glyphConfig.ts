import configuration from '../../../assets/fonts/Kovani-Icons.json';

/** The glyphs of the app's own icon font: their names and code points. */
export const glyphConfig = configuration;
