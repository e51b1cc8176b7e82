import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import svg2ttf from 'svg2ttf';
import { traceDrawing } from './traceDrawing';

/*
 * Builds the icon font from the drawings in assets/icons. Two tools are needed only here, so they
 * aren't dependencies of the project:
 *   npm install --no-save svg2ttf@6.1.0 pathkit-wasm@1.0.0
 *   node scripts/run.mjs icons/build
 * A new drawing gets the next free code point; the others keep theirs.
 */

const DRAWINGS = 'assets/icons';
const FONT = 'assets/fonts/Kovani-Icons.ttf';
const CODES = 'assets/fonts/Kovani-Glyphs.json';
const FIRST_CODE = 0xe900;
const EM = 1024;
const DESCENT = 64;

/** Aliases of a drawing. */
const ALIASES: Readonly<Record<string, string>> = {
  'arrow-left': 'arrow-back',
  'check-circle-extended': 'check-big',
  check1: 'check',
  clock: 'time',
  'downloaded-circle-small': 'check-big',
  languages: 'language',
  messages: 'comments-alt',
  user: 'profile',
  users: 'people',
};

const codes = new Map<string, number>(Object.entries(JSON.parse(readFileSync(CODES, 'utf8'))));
let lastCode = Math.max(FIRST_CODE - 1, ...codes.values());

function codeOf(drawing: string) {
  const code = codes.get(drawing) ?? ++lastCode;
  codes.set(drawing, code);
  return code;
}

const drawings = readdirSync(DRAWINGS)
  .filter((file) => file.endsWith('.svg'))
  .map((file) => basename(file, '.svg'))
  .sort();

const glyphs = drawings.map((name) => {
  const outline = traceDrawing(readFileSync(`${DRAWINGS}/${name}.svg`, 'utf8'), EM, DESCENT);
  return `<glyph glyph-name="${name}" unicode="&#${codeOf(name)};" d="${outline}"/>`;
});

const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="Kovani-Icons" horiz-adv-x="${EM}">
<font-face font-family="Kovani-Icons" units-per-em="${EM}" ascent="${EM - DESCENT}" descent="${-DESCENT}"/>
<missing-glyph horiz-adv-x="${EM}"/>
${glyphs.join('\n')}
</font></defs></svg>`;

const { buffer } = svg2ttf(font, {
  copyright: 'Tabler Icons, Copyright (c) 2020-2026 Paweł Kuna, and drawings of our own. MIT licence.',
  description: 'Icons of the Kovani learner app',
  url: 'https://tabler.io/icons',
  ts: 0,
});
writeFileSync(FONT, buffer);

const names = [...drawings, ...Object.keys(ALIASES)].sort();
const codesByName = Object.fromEntries(names.map((name) => [name, codeOf(ALIASES[name] ?? name)]));
writeFileSync(CODES, `${JSON.stringify(codesByName, null, 2)}\n`);

process.stdout.write(`${FONT}: ${drawings.length} drawings, ${names.length} names, ${buffer.length} bytes\n`);
