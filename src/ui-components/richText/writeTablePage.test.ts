import { expect, it } from 'vitest';
import type { Look } from './look';
import { writeTablePage } from './writeTablePage';

const look: Look = {
  text: { fontSize: 18, lineHeight: 24, color: '#111111' },
  markerColor: '#111111',
  linkColor: '#1111ff',
  lineColor: '#cccccc',
  codeBackground: '#eeeeee',
  pictureLimit: 296,
};

it.each([
  [undefined, `td{font-family:averta;text-align:start;font-size:18px;}@font-face{font-family:averta;`],
  [{ 'text-align': 'center', padding: 0 }, `td{text-align:center;padding:0;font-size:18px;}\n`],
])('styles the cells of a table with the style %j', (tableStyle, rules) => {
  expect(writeTablePage('<table></table>', { ...look, tableStyle })).toContain(rules);
});
