import { expect, it } from 'vitest';
import { readHtml } from './readHtml';

const formula = (latex: string) => `<img src="https://a.b/f.png" data-latex="${latex}" alt="${latex}">`;

function speak(html: string): string | undefined {
  const [block] = readHtml(html);
  return block && 'spoken' in block ? block.spoken : undefined;
}

it.each([
  // A group of more than one sign has an end.
  ['\\frac{1}{x+1}', '1 over x + 1, end of fraction'],
  ['\\frac{1}{x}+1', '1 over x + 1'],
  ['\\frac{a}{\\frac{b}{c}}', 'a over the fraction b over c, end of fraction'],
  ['\\frac{\\frac{a}{b}}{c}', 'the fraction a over b, end of fraction, over c'],
  ['\\left(\\frac{a}{b}\\right)^2', 'open bracket a over b close bracket squared'],
  ['\\frac{a+b}{c}', 'the fraction a + b over c'],
  ['\\sqrt{2gh}', 'root 2 g h, end of root'],
  ['\\sqrt2gh', 'root 2 g h'],
  ['e^{2x} + e^2x', 'e to the power of 2 x, end of power, + e squared x'],
  ['a_{n+1} + a_n+1', 'a sub n + 1, end of index, + a sub n + 1'],
  ['\\overline{AB} + A\\bar{B}', 'bar on A B, end of bar, + A B bar'],
  // Simple ones are short.
  ['\\frac{mv^2}{r}', 'm v squared over r'],
  ['\\frac12mv^2 = \\text{kinetic energy}', '1 over 2 m v squared = kinetic energy'],
  ['\\lim_{x \\rightarrow 0} \\frac{\\sin 3x}{x}', 'the limit as x goes to 0 of the fraction sin 3 x over x'],
  ['\\int_0^1 x, \\sum_{i=1}^n i', 'the integral from 0 to 1 of x, the sum from i = 1 to n of i'],
  ['\\frac{dy}{dx} + f(x)', 'd y by d x + f of x'],
  ['\\mathrm{SO_4^{2-}} + {}^{14}C + ^nC_r', 'S O 4 2 minus + 14 C + n C r'],
  ['|z|^2 = \\int x', 'vertical bar z vertical bar squared = the integral of x'],
  ['\\mathrm{1s^2 2s^2}, \\angle 1, \\text{₹}5', '1 s squared, 2 s squared, angle 1, ₹ 5'],
  // A number stays one number, and apart from the next.
  ['.25 + 10,000 + 10^{-3}', '0.25 + 10,000 + 10 to the power of −3'],
  ['2\\frac{1}{3} + x\\frac{1}{2}', '2 and 1 over 3 + x times 1 over 2'],
  // Words that could be mixed up.
  ['a \\geq 1, a > 1', 'a is at least 1, a > 1'],
  ['a \\leq 1, a \\ne 1', 'a is at most 1, a is not equal to 1'],
  ['\\vec r \\cdot \\vec F, \\vec r \\times m\\vec v', 'vector r dot vector F, vector r cross m vector v'],
  ['2 \\cdot 3 \\times x', '2 times 3 times x'],
  ['30^\\circ, 30^0, 2^0, f \\circ g', '30°, 30°, 2 to the power of 0, f composed with g'],
  ['\\frac{GMm}{r^2}, MV = 5~\\text{m}', 'G capital M m over r squared, capital M V = 5 m'],
  ['E_{cell}^\\circ - E^\\circ_{cell}', 'E sub cell° − E° sub cell'],
  ['\\omega, \\Omega, 5 k\\Omega', 'omega, capital omega, 5 k ohms'],
  ['f&#39;(x), \\sin^{-1}x, n!', 'f prime of x, sin inverse x, n factorial'],
  ['A \\cup B, A \\cap B', 'A union B, A intersection B'],
  ['\\pm 1, \\mp 1', 'plus or minus 1, minus or plus 1'],
  ['\\log_{10} x, \\log 10x', 'log base 10 of x, log 10 x'],
  // What isn't known stays as it is written.
  ['\\oiint x', '\\oiint x'],
  ['\\frac{1}{', '\\frac{1}{'],
])('says the formula %s', (latex, spoken) => {
  expect(speak(`If ${formula(latex)} then`)).toBe(
    `If ${spoken}${/end of \w+$/.test(spoken) ? ',' : ''} then`,
  );
});

it.each<readonly [html: string, spoken: string | undefined]>([
  ['x<sup>n+1</sup> or x<sup>n</sup>+1', 'x to the power of n + 1, end of power, or x to the power of n +1'],
  ['2<sup>x<sup>2</sup></sup>, a<sub>n</sub>', '2 to the power of x squared, a sub n'],
  ['10 <sup>3</sup> of <sup>14</sup>C', '10 cubed of 14 C'],
  [`${formula('\\frac{a}{b}')}<sup>2</sup>`, 'the fraction a over b, end of fraction, squared'],
  ['H<sub>2</sub>S and SO<sub>4</sub><sup>2−</sup>', 'H 2 S and SO 4 2 minus'],
  ['CH <sub>4</sub> in Class 10<sup>th</sup>', 'CH 4 in Class 10th'],
  ['१०<sup>३</sup> m<sup> </sup>and H<sub>२</sub>O', '10 cubed m and H 2 O'],
  ['12 <sup>1</sup>/<sub>2</sub> % of V<sub>out</sub>', '12 1 / 2 % of V sub out'],
  ['-5<sup>o</sup>C or 4<sup>0</sup>C', '-5°C or 4°C'],
  [`Which unit?${formula('{}')}`, 'Which unit?'],
  ['O<sub>2</sub><sup>-</sup>, <sup>n</sup>C<sub>r</sub>', 'O 2 minus, n C r'],
  ['v<sub>0</sub><sup>2</sup> of <sup>14</sup><sub>6</sub>C', 'v 0 squared of 6 14 C'],
  ['|x|<sup>2</sup> at 9.8 m/s<sup>2</sup>, 25<sup>o</sup>C', '|x | squared at 9.8 m/s squared, 25°C'],
  ['∫<sub>0</sub><sup>1</sup> √(2gh)', 'the integral from 0 to 1 of √ open bracket 2gh close bracket'],
  ['the 5<sup>th</sup> at 90<sup>o</sup> or 30<sup>0</sup>', 'the 5th at 90° or 30°'],
  ['f′(x) = 10⁻³ H₂O', 'f prime (x) = 10 to the power of −3 H 2 O'],
  ['(a + b)<sup>2</sup> of (CO<sub>2</sub>)', 'open bracket a + b close bracket squared of (CO 2)'],
  ['1/(x + 1)', '1/ open bracket x + 1 close bracket'],
  ['She <u>&nbsp;&nbsp;</u> to ____.', 'She blank to blank.'],
  ['حل: گیس CO<sub>2</sub> ہے۔', 'حل: گیس CO 2 ہے۔'],
  ['plain <b>text</b> (see 2–3)', undefined],
  ['<pre>return f(n - 1) + __x;</pre>', undefined],
  ['5′ 10″ (A–P, B–Q) for JEE (Main + Advanced)', undefined],
  [
    `<table><tr><th>List <b>I</b><th>List II<tr><td>10<sup>3</sup><td><tr><td><p>x<sub>2</sub></p><p>m</p><td>${formula('\\frac{1}{v}')}</table>`,
    'List I, List II. 10 cubed, empty. x 2 m, 1 over v',
  ],
  ['<table>Note<tr><td>1</table>', 'Note. 1'],
])('says the line %s', (html, spoken) => {
  expect(speak(html)).toBe(spoken);
});

/** A formula in LaTeX, and its value, which tells whether two of them differ. */
interface Formula {
  readonly latex: string;
  readonly value: number;
}

/** Random formulas, which are always the same ones. */
class Formulas {
  private state = 1;

  private next(choices: number): number {
    this.state = (this.state * 48271) % 2147483647;
    return this.state % choices;
  }

  private letter(): Formula {
    const [latex = '', value = 0] =
      (
        [
          ['x', 1.234],
          ['y', 1.718],
          ['n', 0.577],
        ] as const
      )[this.next(3)] ?? [];
    return { latex, value };
  }

  private factor(depth: number): Formula {
    const letter = this.letter();
    if (depth === 0) return letter;
    const inside = this.any(depth - 1);
    const other = this.any(depth - 1);
    const index = {
      latex: `${letter.latex}_{${inside.latex}}`,
      value: 1.5 + Math.sin(letter.value * 12.9898 + inside.value * 78.233),
    };
    const brackets = { latex: `(${inside.latex})`, value: inside.value };
    const root = { latex: `\\sqrt{${inside.latex}}`, value: Math.sqrt(inside.value) };
    const base = [letter, index, brackets, root][this.next(4)] ?? letter;
    const power = { latex: `${base.latex}^{${other.latex}}`, value: base.value ** other.value };
    const fraction = { latex: `\\frac{${inside.latex}}{${other.latex}}`, value: inside.value / other.value };
    return [letter, index, brackets, root, power, fraction][this.next(6)] ?? letter;
  }

  any(depth: number): Formula {
    const first = this.factor(depth);
    const second = this.factor(depth);
    const number = this.next(2) + 2;
    const product = { latex: first.latex + second.latex, value: first.value * second.value };
    const sum = { latex: `${first.latex}+${second.latex}`, value: first.value + second.value };
    const multiple = { latex: number + first.latex, value: number * first.value };
    const single = { latex: String(number), value: number };
    return [first, first, product, sum, multiple, single][this.next(6)] ?? first;
  }
}

/** Powers and indices, which HTML has, too. Deeper ones look alike there. */
const toHtml = (latex: string) =>
  [1, 2].reduce(
    (html) =>
      html.replace(/([_^])\{([^{}]*)\}/g, (_, mark, script) =>
        mark === '^' ? `<sup>${script}</sup>` : `<sub>${script}</sub>`,
      ),
    latex,
  );

/** Screen readers turn signs into words, but pass over brackets and commas, and spell "xy" like "x y". */
const toSound = (spoken: string) =>
  spoken
    .replace(/[(),]/g, '')
    .replace(/\+/g, ' + ')
    .replace(/(?<=\b[nxy]+) (?=[nxy]+\b)/g, '')
    .replace(/\s+/g, ' ')
    .trim();

it('never says two formulas alike that differ', () => {
  const formulas = new Formulas();
  const heard = new Map<string, Formula>();
  const said = new Set<string>();
  const alike: string[] = [];
  for (let count = 0; count < 40_000; count += 1) {
    const { latex, value } = formulas.any(1 + (count % 3));
    // Among short ones, more are similar.
    if (latex.length > 20 || said.has(latex)) continue;
    said.add(latex);
    const html = toHtml(latex);
    for (const written of /[\\{]/.test(html) ? [formula(latex)] : [formula(latex), html]) {
      const sound = toSound(speak(written) ?? written);
      const other = heard.get(sound);
      if (!other) heard.set(sound, { latex: written, value });
      else if (Math.abs(other.value / value - 1) > 1e-9)
        alike.push(`${other.latex} and ${written}: ${sound}`);
    }
  }
  expect(alike).toEqual([]);
  expect(heard.size).toBeGreaterThan(5000);
});
