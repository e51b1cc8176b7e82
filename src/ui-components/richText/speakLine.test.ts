import { expect, it } from 'vitest';
import { readHtml } from './readHtml';

const formula = (latex: string) => `<img src="https://a.b/f.png" data-latex="${latex}" alt="${latex}">`;

function speak(html: string): string | undefined {
  const [block] = readHtml(html);
  return block && 'spoken' in block ? block.spoken : undefined;
}

it.each([
  // A group of several signs has an end.
  ['y = \\frac{1}{x+1}', 'y = the fraction 1 over x +1, end of fraction'],
  [
    '\\left(\\frac{a}{b}\\right)^2 + e^{2x}',
    'open bracket a over b close bracket squared +e to the power of 2x, end of power',
  ],
  ['T = 2\\pi\\sqrt{\\frac{l}{g}}', 'T =2 pi root the fraction l over g, end of fraction, end of root'],
  [
    '\\frac{-b \\pm \\sqrt{b^2-4ac}}{2a}',
    'the fraction −b ± root b squared −4a c, end of root, over 2a, end of fraction',
  ],
  ['F = \\frac{GMm}{r^2}', 'F = the fraction G capital M m over r squared, end of fraction'],
  ['\\vec F = q\\vec v \\times \\vec B', 'vector F =q vector v × vector B'],
  ['\\omega = 2\\pi f, R = 5 k\\Omega', 'omega =2 pi f, R =5k capital Omega'],
  [
    '\\lim_{x \\to 0} \\frac{\\sin 3x}{x}',
    'the limit from x to 0, end of limit, the fraction sin 3x over x, end of fraction',
  ],
  [
    '\\int_0^1 x\\,dx, \\sum_{i=1}^n i',
    'the integral from 0 to 1 x d x, the sum from i =1, end of limit, to n i',
  ],
  [
    '\\frac{d^2y}{dx^2} + f(x)',
    'the fraction d squared y over d x squared, end of fraction, +f open bracket x close bracket',
  ],
  ['\\log_{10} x, \\log 10x', 'log sub 10 x, log 10x'],
  [
    'x \\in [0, 1) \\cup \\{2\\}',
    'x in open square bracket 0, 1 close bracket union open brace 2 close brace',
  ],
  ['|z|^2 = a^2 + b^2', 'vertical bar z vertical bar squared =a squared +b squared'],
  ['\\mathrm{SO_4^{2-}} + {}^{14}_{6}C', 'S O sub 4 superscript 2− + superscript 14 sub 6 C'],
  [
    '\\text{Fe}^{3+} + 3OH^- \\rightarrow \\text{Fe}(OH)_3',
    'Fe superscript 3+ +3O H superscript − arrow Fe open bracket O H close bracket sub 3',
  ],
  ['2\\frac{1}{3} + \\frac12', '2 1 over 3 + 1 over 2'],
  ['30^\\circ, 5\\,^{\\circ}C, f \\circ g', '30°, 5°C, f circ g'],
  ['10^{-3}, .25', '10 to the power of −3, .25'],
  ['\\text{Profit \\%} = 5', 'Profit % =5'],
  ['\\text{int} = 2\\text{cup}', 'int =2 cup'],
  ['\\frac{n!}{r!}', 'the fraction n factorial over r factorial, end of fraction'],
  ['\\begin{vmatrix} a & b \\\\ c & d \\end{vmatrix}', 'determinant a b, next row, c d end of determinant'],
  ['a_{n+1} = a_n + 1', 'a sub n +1, end of index, =a sub n +1'],
  ['\\frac{1}{', 'the fraction 1 over, end of fraction'],
])('says the formula %s', (latex, spoken) => {
  expect(speak(`of ${formula(latex)}`)).toBe(`of ${spoken}`);
});

it.each<readonly [html: string, spoken: string | undefined]>([
  ['x<sup>n+1</sup> or x<sup>n</sup>+1', 'x to the power of n+1, end of power, or x to the power of n +1'],
  ['2<sup>x<sup>2</sup></sup>, a<sub>n</sub>', '2 to the power of x squared, end of power, a sub n'],
  ['10 <sup>3</sup> of <sup>14</sup>C', '10 cubed of superscript 14 C'],
  [`${formula('\\frac{a}{b}')}<sup>2</sup>`, 'a over b squared'],
  ['H<sub>2</sub>S and SO<sub>4</sub><sup>2−</sup>', 'H sub 2 S and SO sub 4 superscript 2−'],
  ['CH <sub>4</sub> in Class 10<sup>th</sup>', 'CH sub 4 in Class 10th'],
  ['१०<sup>३</sup> m<sup> </sup>and H<sub>२</sub>O', '१० to the power of ३ m and H sub २ O'],
  ['12 <sup>1</sup>/<sub>2</sub> % of V<sub>out</sub>', '12 1 / 2 % of V sub out'],
  ['-5<sup>o</sup>C or 4<sup>0</sup>C', '-5°C or 4 superscript 0 C'],
  [`Which unit?${formula('{}')}`, 'Which unit?'],
  ['O<sub>2</sub><sup>-</sup>, <sup>n</sup>C<sub>r</sub>', 'O sub 2 superscript −, superscript n C sub r'],
  ['v<sub>0</sub><sup>2</sup> of <sup>14</sup><sub>6</sub>C', 'v sub 0 squared of superscript 14 sub 6 C'],
  ['|x|<sup>2</sup> at 9.8 m/s<sup>2</sup>, 25<sup>o</sup>C', '|x| squared at 9.8 m/s squared, 25°C'],
  ['∫<sub>0</sub><sup>1</sup> √(2gh)', '∫ from 0 to 1 √(2gh)'],
  ['the 5<sup>th</sup> at 90<sup>o</sup> or 30<sup>0</sup>', 'the 5th at 90° or 30 superscript 0'],
  ['f′(x) = 10⁻³ H₂O', 'f′(x) = 10 to the power of −3 H sub 2 O'],
  ['(a + b)<sup>2</sup> of (CO<sub>2</sub>)', 'open bracket a + b close bracket squared of (CO sub 2)'],
  ['1/(x + 1)', undefined],
  ['She <u>&nbsp;&nbsp;</u> to ____.', 'She blank to blank.'],
  ['حل: گیس CO<sub>2</sub> ہے۔', 'حل: گیس CO sub 2 ہے۔'],
  ['plain <b>text</b> (see 2–3)', undefined],
  ['5&nbsp;kg , or more !', undefined],
  ['<pre>return f(n - 1) + __x;</pre>', undefined],
  ['5′ 10″ (A–P, B–Q) for JEE (Main + Advanced)', undefined],
  [
    `<table><tr><th>List <b>I</b><th>List II<tr><td>10<sup>3</sup><td><tr><td><p>x<sub>2</sub></p><p>m</p><td>${formula('\\frac{1}{v}')}</table>`,
    'List I, List II. 10 cubed, empty. x sub 2 m, 1 over v',
  ],
  ['<table>Note<tr><td>1</table>', 'Note. 1'],
  [
    '<table><tr><td rowspan="2">Metals<td>Iron<td>1<tr><td><ol><li>Gold<li>Tin</ol><td></table>',
    'Metals, Iron, 1. Metals, 1) Gold 2) Tin, empty',
  ],
  [
    'The <u>old man</u> was <u>un</u>able.',
    'The underlined old man, end of underline, was underlined un able.',
  ],
  ['<u>Choose the word</u> ', undefined],
  ['<a href="https://a.b"><u>Notes</u></a> on it', undefined],
])('says the line %s', (html, spoken) => {
  expect(speak(html)).toBe(spoken);
});

/** Random formulas, which are always the same ones. Two that look alike are written alike. */
class Formulas {
  private state = 1;

  private pick<Item>(items: readonly [Item, ...Item[]]): Item {
    this.state = (this.state * 48_271) % 2_147_483_647;
    return items[this.state % items.length] ?? items[0];
  }

  private factor(depth: number): string {
    const letter = this.pick(['x', 'y', 'n', '2', '\\pi ']);
    if (depth === 0) return letter;
    const [inside, other] = [this.any(depth - 1), this.any(depth - 1)];
    const base = this.pick([
      letter,
      `${letter}_{${inside}}`,
      `(${inside})`,
      `|${inside}|`,
      `\\sqrt{${inside}}`,
      '\\sin ',
    ]);
    return this.pick([
      letter,
      base,
      `${base}^{${other}}`,
      `\\frac{${inside}}{${other}}`,
      `\\sqrt[3]{${inside}}`,
      `\\vec{${inside}}`,
      `\\log_{${inside}} `,
      `\\int_{${inside}}^{${other}} `,
      `\\sum_{${inside}} `,
      `${letter}!`,
      `${letter}'`,
    ]);
  }

  any(depth: number): string {
    const factors = Array.from({ length: this.pick([1, 1, 2, 3]) }, () => this.factor(depth));
    return factors.join(this.pick(['', '', '+', '-', '=', '/', '\\times ']));
  }
}

/** Powers and indices, which HTML has, too. Deeper ones look alike there, and a text without any is read as it is. */
const toHtml = (latex: string) =>
  [1, 2].reduce(
    (html) =>
      html.replace(/([_^])\{([^{}]*)\}/g, (_, mark, script) =>
        mark === '^' ? `<sup>${script}</sup>` : `<sub>${script}</sub>`,
      ),
    latex,
  );

/** Screen readers turn signs into words, but pass over some, and spell "xy" like "x y". */
const toSound = (spoken: string) =>
  spoken
    .replace(/[(),!]/g, '')
    .replace(/-/g, '−')
    .replace(/[+−=/×]/g, ' $& ')
    .replace(/(?<=\b[nxy]+) (?=[nxy]+\b)/g, '')
    .replace(/\s+/g, ' ')
    .trim();

it('never says two formulas alike that differ', () => {
  const formulas = new Formulas();
  const heard = new Map<string, string>();
  const said = new Set<string>();
  const alike: string[] = [];
  for (let count = 0; count < 40_000; count += 1) {
    const latex = formulas.any(1 + (count % 2));
    // Among short ones, more are similar.
    if (latex.length > 25 || said.has(latex)) continue;
    said.add(latex);
    const html = toHtml(latex);
    const isPlain = /[\\{(|!]/.test(html) || !html.includes('<su');
    for (const written of isPlain ? [formula(latex)] : [formula(latex), html]) {
      const sound = toSound(speak(written) ?? written);
      const other = heard.get(sound) ?? latex;
      heard.set(sound, other);
      if (other !== latex) alike.push(`${other} and ${written}: ${sound}`);
    }
  }
  expect(alike).toEqual([]);
  expect(heard.size).toBeGreaterThan(5000);
});
