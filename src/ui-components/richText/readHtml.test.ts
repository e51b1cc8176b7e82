import { expect, it } from 'vitest';
import type { Block, Inline, Word } from './blockTypes';
import { readHtml } from './readHtml';

function outlineText(inline: Inline): string {
  if (inline.kind === 'picture') return `[${inline.latex ? 'formula' : 'picture'} ${inline.url}]`;
  const { script, link, ...marks } = inline.marks;
  const names = [
    ...Object.entries(marks).flatMap(([name, isOn]) => (isOn ? name : [])),
    ...(script ? [`${script.raise > 0 ? 'above' : 'below'} ${script.size.toFixed(2)}`] : []),
    ...(link ? [link] : []),
  ];
  return names.length > 0 ? `{${names.join(', ')}: ${inline.text}}` : inline.text;
}

const outlineWord = ({ parts, equation }: Word): string =>
  equation?.map(outlineWord).join(' ') ??
  parts
    .map((part) => (part.kind === 'picture' ? outlineText(part) : part.runs.map(outlineText).join('')))
    .join('+');

function outlineBlock(block: Block): string {
  switch (block.kind) {
    case 'paragraph':
      return (block.align ? `${block.align}> ` : '') + block.runs.map(outlineText).join('');
    case 'pictured':
      return block.lines.map(({ words }) => words.map(outlineWord).join(' ')).join('\n');
    case 'list':
      return block.items.map(({ marker, blocks }) => `${marker} (${outline(blocks)})`).join(' ');
    case 'quote':
      return `“${outline(block.blocks)}”`;
    case 'table':
      return block.html;
    case 'rule':
      return '—';
  }
}

/** The visible content on one line, with blocks separated by " | ". */
const outline = (blocks: readonly Block[]): string => blocks.map(outlineBlock).join(' | ');

it.each([
  // Text formatting.
  ['H<sub>2</sub>O, x<sup><i>2</i></sup>', 'H{below 0.70: 2}O, x{italic, above 0.70: 2}'],
  ['2<sup>x<sup>2</sup></sup>', '2{above 0.70: x}{above 0.49: 2}'],
  ['<b>a <em>b</em></b> <u>c</u> <s>d</s>', '{bold: a }{bold, italic: b} {underline: c} {struck: d}'],
  ['<span style="font-weight: 700; color: red; background-color: #fff">a</span>', '{bold: a}'],
  ['<font color="red">क्ष</font>&nbsp;&amp;&#8377;', 'क्ष\u00a0&₹'],
  ['a↵ b&crarr;', 'a b'],
  // Lines and paragraphs.
  ['  <p> a\n b </p>\n<p>&nbsp;</p> <div>c<br> d<br><br>e<br></div>', 'a b | c\nd | e'],
  ['<p style="text-align:center">a</p><hr><blockquote>b</blockquote>', 'center> a | — | “b”'],
  ['<pre>if (a)\n  b</pre>', '{code: if (a)\n  b}'],
  ['one&nbsp;two&nbsp;three&nbsp;four 5&nbsp;kg', 'one two three four 5\u00a0kg'],
  ['is <u>&nbsp;&nbsp;&nbsp;</u>', 'is {underline: \u00a0\u00a0\u00a0}'],
  // Lists.
  ['<ol><li>a<li><p>b<li>c</ol>d', '1) (a) 2) (b) 3) (c) | d'],
  [
    '<ol type="a" start="3"><li>x</li></ol><ol style="list-style-type: upper-roman"><li>y</ol>',
    'c) (x) | I) (y)',
  ],
  ['<ul><li>a</li><ol><li>b</li></ol><li>c</li></ul>', '● (a | 1) (b)) ● (c)'],
  // Images.
  ['<p>Find <img src="//a.b/f.png" data-latex="x">, then', 'Find [formula https://a.b/f.png]+, then'],
  ['<img src="file:///x.png" alt="a map">', 'a map'],
  ['<img data-latex="\\frac{1}{v}">', '\\frac{1}{v}'],
  // Links.
  ['<a href="https://a.b/c">x</a><a href="javascript:alert(1)">y</a>', '{https://a.b/c: x}y'],
  // A script stays with its letters in a line from the right.
  ['گیس CO<sub>2</sub> ہے', 'right> گیس CO{below 0.70: 2}\u200e ہے'],
  // The sign stands left of its number, and the power right of it.
  ['(جواب) −12 cm', 'right> (جواب) \u200e−12 cm'],
  ['جواب 10<sup>−3</sup> ہے', 'right> جواب \u200e10{above 0.70: −3}\u200e ہے'],
  ['تاریخ 28/12/2026', 'right> تاریخ \u200e28/12/2026'],
  ['نقطہ (5, −3)، −2x کا', 'right> نقطہ \u2066(5, \u200e−3)\u2069،\u200f \u200e−2x کا'],
  ['حل (x+1)<sup>2</sup>', 'right> حل \u200e\u2066(x+1)\u2069{above 0.70: 2}\u200e'],
  // Hidden content.
  ['a<script>alert("<b>")</script><style>p{}</style><span style="display:none">b</span><!-- c -->', 'a'],
  ['', ''],
])('reads %j', (html, seen) => {
  expect(outline(readHtml(html))).toBe(seen);
});

const formula = '<img src="https://a.b/f.png" data-latex="k">';

it.each([
  // Each word is a view, so the line has to run from the right, and words in English keep their order.
  [
    `شرح مستقل ${formula} کی اکائی rate constant 5 ہے۔`,
    'right',
    [true],
    'شرح|مستقل|[]|کی|اکائی|‏rate constant 5|ہے۔',
  ],
  [`اگر 1 − ${formula} = ${formula}، تو`, 'right', [true], 'اگر|1 − [] = []|،\u200f|تو'],
  [`The word کتاب خانہ (2) means ${formula}`, undefined, [false], 'The|word|‎کتاب خانہ (2)|means|[]'],
  [`حل:<br>v = ${formula}<br>${formula}`, 'right', [true, false, true], 'حل:|v|=|[]|[]'],
  // Without Urdu, a line can break between any two words.
  [`Find 2 + 3${formula} − 1`, undefined, [false], 'Find|2|+|3+[]|−|1'],
  [`क्षेत्रफल ${formula} m² है`, undefined, [false], 'क्षेत्रफल|[]|m²|है'],
])('orders the words of %s', (html, align, directions, words) => {
  const [block] = readHtml(html);
  if (block?.kind !== 'pictured') throw new Error('No picture');
  expect(block.align).toBe(align);
  expect(block.lines.map(({ isRightToLeft }) => isRightToLeft)).toEqual(directions);
  expect(
    block.lines
      .flatMap((line) => line.words.map((word) => outlineWord(word).replace(/\[.*?\]/g, '[]')))
      .join('|'),
  ).toBe(words);
});

it('keeps only the text formatting of a table', () => {
  const html =
    '<table width="900" onload="x()" style="color:red;text-align:center"><tr><td colspan="2" style="width:500px">1 &lt; 2' +
    '<script>x()</script><td><img src="https://a.b/c.png?a=1&b=&quot;" onerror="x()" width="40"><a href="data:x">y</a>' +
    '<table><tr><td><iframe src="https://a.b">z</iframe>inner</table></table>after';
  expect(outline(readHtml(html))).toBe(
    '<table style="text-align:center"><tr><td colspan="2">1 &lt; 2</td>' +
      '<td><img src="https://a.b/c.png?a=1&amp;b=&quot;" width="40"><a>y</a>' +
      '<table><tr><td>inner</td></tr></table></td></tr></table> | after',
  );
});

const LONG = 200_000;

it.each([
  ['open tags', '<b><div>'],
  ['open tables', '<table><tr><td>'],
  ['open lists', '<ul><li>'],
  ['angle brackets', '<'],
  ['brackets in attributes', '<a b="<'],
  ['words around pictures', '<img src="https://a.b/c">word '],
  ['spaces', '&nbsp;'],
  ['breaks', 'a<br>'],
])('parses 200 KB of %s quickly', (_, part) => {
  const started = performance.now();
  readHtml(part.repeat(LONG / part.length));
  expect(performance.now() - started).toBeLessThan(3000);
});

it('keeps parsing when tags are nested too deeply', () => {
  expect(outline(readHtml(`${'<i>'.repeat(5000)}a <b>b</b>`))).toBe('a b');
});
