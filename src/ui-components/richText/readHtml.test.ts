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

const outlineWord = ({ parts }: Word): string =>
  parts
    .map((part) => {
      if (part.kind === 'phrase') return `<${part.words.map(outlineWord).join(' ')}>`;
      return part.kind === 'picture' ? outlineText(part) : part.runs.map(outlineText).join('');
    })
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
  // Hidden content.
  ['a<script>alert("<b>")</script><style>p{}</style><span style="display:none">b</span><!-- c -->', 'a'],
  ['', ''],
])('reads %j', (html, seen) => {
  expect(outline(readHtml(html))).toBe(seen);
});

/** Shows what is isolated from the direction of its line. */
const showIsolates = (text: string) =>
  text
    .replaceAll('\u2066', '⟨')
    .replaceAll('\u2067', '⟪')
    .replaceAll('\u2069', '⟩')
    .replaceAll('\u200f', '→');

it.each([
  'مساوات ⟨(x + 2)(x − 3) = 0⟩ کے حل',
  'نقطہ ⟨(5, −3)⟩، وقفہ ⟨[−1, 1)⟩ اور ⟨(−∞, 5]⟩ پر',
  'اعداد ⟨−2⟩، ⟨+3⟩؛ ⟨1⟩،⟨2⟩',
  'تاریخ ⟨28/12/2026⟩، وقت ⟨10:30 AM⟩، نسبت ⟨3 : 4⟩ اور کسر ⟨3/4⟩.',
  'اگر ⟨f(x) = |x| + 2 (x > 0)⟩ ہو تو ⟨f′(0) = ؟⟩',
  'مقام ⟨____ + 5 = 8⟩ میں، ⟨∫ x dx⟩ کی قدر، ⟨5!⟩ اور ⟨۳٫۵ + ۲⟩',
  'سلسلہ ⟨2, 4, 6, ...⟩ اور ⟨1 + 3 + …⟩ میں ⟨3, 6, ?⟩ کیا ہے ؟ ⟨5⟩',
  // What connects mathematics to a word belongs to the line.
  'کووڈ-⟨19⟩ کی ⟨5⟩-سالہ رفتار = ⟨5 m/s⟩',
  'سوال (⟨x + 2⟩ کے لیے): ⟨DNA⟩، ⟨rate constant⟩ (جواب) ⟨−12 cm⟩',
  // A script is a view, which has to stay with its letters.
  'گیس ⟨H{below 0.70: 2}SO{below 0.70: 4}⟩ کی ⟨(x+1){above 0.70: 2}⟩، ⟨10{above 0.70: −3}⟩',
  // The direction is that of most letters.
  '→⟨x + 2 = 5⟩ کا حل ⟨(5, −3)⟩ ہے',
  'The word ⟪کتاب خانہ⟩ (5, −3) means ⟪خانہ؟⟩',
  'سوال ⟨1⟩\nv = 5 (m/s)',
  '⟨7 − 3 = ؟⟩',
])('runs mathematics from the left in %s', (line) => {
  const html = line
    .replaceAll(/[⟨⟪⟩→]/g, '')
    .replaceAll(/\{below 0.70: (.*?)\}/g, '<sub>$1</sub>')
    .replaceAll(/\{above 0.70: (.*?)\}/g, '<sup>$1</sup>')
    .replace('\n', '<br>');
  expect(showIsolates(outline(readHtml(html))).replace('right> ', '')).toBe(line);
});

it('runs mathematics from the left in table cells, too', () => {
  const cells = '<tr><td>نقطہ (5, <b>−3)</b>، 2<sup>3</sup><br>x = 2 کا<td>(5, −3)';
  expect(showIsolates(outline(readHtml(`<table>${cells}</table>`)))).toBe(
    '<table><tr><td>نقطہ ⟨(5, <b>−3)⟩</b>، ⟨2<sup>3⟩</sup><br>→⟨x = 2⟩ کا</td><td>(5, −3)</td></tr></table>',
  );
});

it('leaves out the invisible signs for screen readers', () => {
  const [line] = readHtml('نقطہ (5, −3) پر');
  expect(line).toMatchObject({ spoken: 'نقطہ (5, −3) پر' });
});

const formula = '<img src="https://a.b/f.png" data-latex="k">';

it.each([
  // Each word is a view, so the line has to run from the right, and words in English keep their order.
  [
    `شرح مستقل ${formula} کی اکائی rate constant 5 ہے۔`,
    'right',
    [true],
    'شرح|مستقل|[]|کی|اکائی|rate constant 5|ہے۔',
  ],
  [
    `نقطہ (5, 3)، اور 1 − ${formula} = ${formula}، تو`,
    'right',
    [true],
    'نقطہ|(5, 3)+\u200f،|اور|<1 − [] = []>+\u200f،|تو',
  ],
  [`The word کتاب خانہ (2) means ${formula}`, undefined, [false], 'The|word|کتاب خانہ|(2)|means|[]'],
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
  ['Urdu with brackets', 'کا (x + '],
  ['Urdu with signs', 'کا−+ '],
  ['Urdu in English', 'aa aaaa کا ('],
])('parses 200 KB of %s quickly', (_, part) => {
  const started = performance.now();
  readHtml(part.repeat(LONG / part.length));
  expect(performance.now() - started).toBeLessThan(3000);
});

it('keeps parsing when tags are nested too deeply', () => {
  expect(outline(readHtml(`${'<i>'.repeat(5000)}a <b>b</b>`))).toBe('a b');
});
