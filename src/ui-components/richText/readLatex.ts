import { addScript, type Part, type Parts, roleOf, type Sign, sign } from './formula';
import { hasScripts, splitScripts, type WrittenPart } from './writtenScripts';

/** Commands that are said by another word than their name, by their role. */
const WORDS = new Map(
  Object.entries({
    letter: {
      varepsilon: 'epsilon',
      vartheta: 'theta',
      varphi: 'phi',
      // The large ones are far more common.
      Delta: 'delta',
      delta: 'small delta',
      infty: 'infinity',
      partial: 'partial',
      nabla: 'del',
      hbar: 'h bar',
      ell: 'l',
      emptyset: 'the empty set',
      degree: '°',
    },
    word: { prime: 'prime', angle: 'angle', triangle: 'triangle' },
    operator: {
      pm: 'plus or minus',
      mp: 'minus or plus',
      div: 'divided by',
      le: 'is at most',
      leq: 'is at most',
      leqslant: 'is at most',
      ge: 'is at least',
      geq: 'is at least',
      geqslant: 'is at least',
      lt: 'is less than',
      gt: 'is greater than',
      ll: 'is much less than',
      gg: 'is much greater than',
      ne: 'is not equal to',
      neq: 'is not equal to',
      approx: 'is about',
      equiv: 'is equivalent to',
      cong: 'is congruent to',
      propto: 'is proportional to',
      parallel: 'is parallel to',
      perp: 'is perpendicular to',
      to: 'goes to',
      rightarrow: 'goes to',
      longrightarrow: 'goes to',
      Rightarrow: 'so',
      Leftrightarrow: 'if and only if',
      rightleftharpoons: 'in equilibrium with',
      therefore: 'therefore',
      in: 'is in',
      notin: 'is not in',
      subset: 'is a proper subset of',
      subseteq: 'is a subset of',
      cup: 'union',
      cap: 'intersection',
      wedge: 'and',
      land: 'and',
      vee: 'or',
      lor: 'or',
      circ: '∘',
      ldots: 'and so on',
      cdots: 'and so on',
      dots: 'and so on',
      mid: 'vertical bar',
    },
    product: { times: 'cross', cdot: 'dot' },
    range: {
      int: 'the integral',
      oint: 'the closed integral',
      sum: 'the sum',
      prod: 'the product',
      lim: 'the limit',
    },
  }).flatMap(([role, words]) =>
    Object.entries(words).map(([command, said]) => [command, sign(said, role as Sign['role'])] as const),
  ),
);

const GREEK =
  /^(alpha|beta|gamma|epsilon|zeta|eta|theta|iota|kappa|lambda|mu|nu|xi|pi|rho|sigma|tau|upsilon|phi|chi|psi|omega)$/i;

const FUNCTIONS = /^(arc)?(sin|cos|tan|cot|sec|csc)h?$|^(log|ln|exp|max|min|det|gcd)$/;

/** Commands that only concern the look. */
const SILENT = /^(left|right|q?quad|displaystyle|limits|[bB]igg?[lr]?|[,;:! ])$/;

const ACCENTS = new Map([
  ['vec', 'vector'],
  ['overrightarrow', 'vector'],
  ['hat', 'hat'],
  ['widehat', 'hat'],
  ['bar', 'bar'],
  ['overline', 'bar'],
  ['dot', 'dot'],
  ['ddot', 'double dot'],
  ['tilde', 'tilde'],
]);

const SIGNS = new Map([
  ...['-', '–', '‐'].map((dash) => [dash, sign('−', 'operator')] as const),
  ...["'", '’', '′'].map((mark) => [mark, sign('prime', 'word')] as const),
  ...["''", '″'].map((marks) => [marks, sign('double prime', 'word')] as const),
  ['!', sign('factorial', 'word')],
  ['|', sign('vertical bar', 'operator')],
  ['→', sign('goes to', 'operator')],
  ['×', sign('cross', 'product')],
  ['·', sign('dot', 'product')],
  ['(', sign('open bracket', 'open')],
  [')', sign('close bracket', 'close')],
  ['[', sign('open square bracket', 'open')],
  [']', sign('close square bracket', 'close')],
  ['{', sign('open brace', 'open')],
  ['}', sign('close brace', 'close')],
]);

/** Upright letters are words or units, and belong together. */
const UPRIGHT = /\\(?:text|textbf|textit|mathrm|mathbf|operatorname)\s*\{([^{}\\^_$]*)\}/;

/** "1,00,000" is one number. */
const NUMBER = /\d{1,3}(?:(?:\{?,\}?\d{2,3})*\{?,\}?\d{3}(?!\d))(?:\.\d+)?|\d+(?:\.\d+)?|\.\d+/;

/** Other scripts than Latin and Greek write whole words. */
const LETTERS = /(?:(?![a-zA-Z\u0370-\u03ff])\p{L}\p{M}*)+/u;

const TOKENS = new RegExp(
  `${UPRIGHT.source}|\\\\[a-zA-Z]+|\\\\.|${NUMBER.source}|${LETTERS.source}|''|\\S`,
  'gu',
);

function readSign(token: string): Sign {
  const known = SIGNS.get(token);
  if (known) return known;
  if (/^\.?\d/.test(token)) return sign(token.replace(/[{}]/g, '').replace(/^\./, '0.'), 'number');
  return sign(token, /^\p{L}$/u.test(token) ? 'letter' : /^\p{L}/u.test(token) ? 'word' : 'operator');
}

/** Reads the signs of a text without commands. */
export const readSigns = (text: string): Parts => (text.match(TOKENS) ?? []).map(readSign);

const RANGES = new Map([
  ['∫', 'int'],
  ['∑', 'sum'],
  ['Σ', 'sum'],
  ['lim', 'lim'],
]);

/** Reads a word or a number that stands in a text. */
export const readWord = (word: string): Sign =>
  WORDS.get(RANGES.get(word) ?? '') ??
  (FUNCTIONS.test(word) ? sign(word, 'function') : sign(word, /^\d/.test(word) ? 'number' : 'letter'));

const writeScript = ({ text, place }: WrittenPart) =>
  place ? `${place === 'above' ? '^' : '_'}{${text}}` : text;

/** What has letters that are no quantities: units, chemical formulas, commands and words. */
const WORDS_OR_SYMBOLS = new RegExp(
  `${UPRIGHT.source}|\\\\mathrm.*|\\\\[a-zA-Z]+|_\\{[a-z]+\\}|[a-z]{4,}`,
  'g',
);

class UnknownForm extends Error {}

class LatexReader {
  private readonly tokens: string[];
  private readonly smallLetters: string;
  private at = 0;

  constructor(latex: string) {
    const written = hasScripts(latex) ? splitScripts(latex).map(writeScript).join('') : latex;
    this.tokens = written.match(TOKENS) ?? [];
    this.smallLetters = written.replace(WORDS_OR_SYMBOLS, '');
  }

  /** Reads up to the closing sign, or all. */
  readParts(end?: string): Part[] {
    const parts: Part[] = [];
    while (this.at < this.tokens.length && this.tokens[this.at] !== end) this.readNext(parts);
    if (end !== undefined && this.tokens[this.at++] !== end) throw new UnknownForm();
    return parts;
  }

  private readNext(parts: Part[]) {
    const token = this.tokens[this.at++] ?? '';
    if (token === '{') {
      const group = this.readParts('}');
      // "{}^{14}C" keeps the index away from what stands before it.
      parts.push(...(group.length > 0 ? group : [sign('', 'operator')]));
    } else if (token === '_') addScript(parts, 'below', this.readArgument());
    else if (token === '^') addScript(parts, 'above', this.readArgument());
    else if (token === '}' || /^[&$#]$/.test(token)) throw new UnknownForm();
    else if (token.startsWith('\\')) this.readCommand(token, parts);
    else if (token !== '~') parts.push(this.readSign(token));
  }

  private readSign(token: string): Sign {
    const isCapital = /^[A-Z]$/.test(token) && this.smallLetters.includes(token.toLowerCase());
    return { ...readSign(token), isCapital };
  }

  private readCommand(token: string, parts: Part[]) {
    const upright = UPRIGHT.exec(token)?.[1]?.replaceAll('~', ' ').trim();
    const command = token.slice(1);
    const known = WORDS.get(command);
    const accent = ACCENTS.get(command);
    if (upright !== undefined) {
      const isNumber = /^[\d.,]+$/.test(upright);
      const isVector = /^\\(text|math)bf/.test(token) && upright.length === 1;
      if (upright) parts.push({ ...(isNumber ? readSign(upright) : sign(upright, 'word')), isVector });
    } else if (SILENT.test(command)) {
      // "\left." is a bracket that isn't there.
      if (/^(left|right)$/.test(command) && this.tokens[this.at] === '.') this.at += 1;
    } else if (/^[dtc]?frac$/.test(command)) {
      parts.push({ kind: 'fraction', top: this.readArgument(), bottom: this.readArgument() });
    } else if (command === 'sqrt') {
      const hasDegree = this.tokens[this.at] === '[';
      if (hasDegree) this.at += 1;
      parts.push({
        kind: 'root',
        degree: hasDegree ? this.readParts(']') : [],
        inside: this.readArgument(),
      });
    } else if (accent) parts.push({ kind: 'accent', name: accent, inside: this.readArgument() });
    else if (/^(math(rm|bf|it|sf|cal|bb)|text(rm|bf|it)?)$/.test(command)) parts.push(...this.readArgument());
    else if (/^Omega$/.test(command))
      parts.push(sign(isMeasured(parts) ? 'ohms' : 'capital omega', 'letter'));
    else if (known) parts.push(known);
    else if (GREEK.test(command)) {
      const name = command.toLowerCase();
      parts.push(sign(name === command ? name : `capital ${name}`, 'letter'));
    } else if (FUNCTIONS.test(command)) parts.push(sign(command, 'function'));
    else if (/^[{}%&#$]$/.test(command)) parts.push(readSign(command));
    else throw new UnknownForm();
  }

  /** Without braces, an argument is a single digit: "\frac12" is a half. */
  private readArgument(): Parts {
    const token = this.tokens[this.at];
    if (token === undefined || /^[_^}]$/.test(token)) throw new UnknownForm();
    const [digit = '', ...others] = token;
    if (others.length > 0 && /\d/.test(digit)) this.tokens.splice(this.at, 1, digit, others.join(''));
    const parts: Part[] = [];
    this.readNext(parts);
    return parts;
  }
}

/** Whether a number precedes a unit, which can have a prefix: "5 kΩ". */
function isMeasured(parts: Parts): boolean {
  const last = parts.at(-1);
  const hasPrefix = last?.kind === 'sign' && /^[kMm]$/.test(last.said);
  return roleOf(hasPrefix ? parts.at(-2) : last) === 'number';
}

/** Nobody could follow a longer one by ear. */
const MAX_LENGTH = 1000;

/** Undefined for a formula with forms that are uncommon, or not closed. */
export function readLatex(latex: string): Parts | undefined {
  if (latex.length > MAX_LENGTH) return undefined;
  try {
    return new LatexReader(latex).readParts();
  } catch (error) {
    if (error instanceof UnknownForm) return undefined;
    throw error;
  }
}
