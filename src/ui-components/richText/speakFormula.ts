/** Commands that are said by another word than their name. */
const WORDS = new Map(
  Object.entries({
    varepsilon: 'epsilon',
    vartheta: 'theta',
    varphi: 'phi',
    times: 'times',
    cdot: 'times',
    div: 'divided by',
    pm: 'plus or minus',
    mp: 'minus or plus',
    le: 'is at most',
    leq: 'is at most',
    ge: 'is at least',
    geq: 'is at least',
    ne: 'is not equal to',
    neq: 'is not equal to',
    approx: 'is about',
    equiv: 'is equivalent to',
    propto: 'is proportional to',
    infty: 'infinity',
    to: 'goes to',
    rightarrow: 'gives',
    longrightarrow: 'gives',
    Rightarrow: 'so',
    lt: '<',
    gt: '>',
    rightleftharpoons: 'in equilibrium with',
    circ: 'degrees',
    prime: 'prime',
    partial: 'partial',
    ldots: 'and so on',
    cdots: 'and so on',
    left: '',
    right: '',
    quad: '',
    displaystyle: '',
  }),
);

/** Commands that are said by their name. */
const NAMES =
  /^(alpha|beta|gamma|delta|epsilon|zeta|eta|theta|iota|kappa|lambda|mu|nu|xi|pi|rho|sigma|tau|upsilon|phi|chi|psi|omega|sin|cos|tan|cot|sec|csc|log|ln|max|min)$/i;

/** What is said around a command's argument. */
const AROUND = new Map<string, readonly [before: string, after: string]>(
  Object.entries({
    sqrt: ['the square root of', ''],
    vec: ['vector', ''],
    overrightarrow: ['vector', ''],
    hat: ['', 'hat'],
    bar: ['', 'bar'],
    overline: ['', 'bar'],
    textbf: ['', ''],
    text: ['', ''],
    mathrm: ['', ''],
    mathbf: ['', ''],
  }),
);

/** Commands that can have limits. */
const OVER_RANGE = new Map([
  ['int', 'the integral'],
  ['sum', 'the sum'],
]);

/** Upright letters are words or units, and belong together. */
const WORDS_IN_BRACES = /\\(?:text|textbf|mathrm|mathbf)\s*\{([^{}\\^_$]*)\}/;

const TOKENS = new RegExp(`${WORDS_IN_BRACES.source}|\\\\[a-z]+|\\\\.|\\d+(?:\\.\\d+)?|\\S`, 'gi');

class UnknownForm extends Error {}

/** Says a formula in words, such as "1 over v". One with uncommon forms stays as it is written. */
export function speakFormula(latex: string): string {
  const tokens: string[] = latex.match(TOKENS) ?? [];
  let at = 0;

  function sayUntil(end: string | undefined): string {
    const words: string[] = [];
    while (at < tokens.length && tokens[at] !== end) words.push(sayNext());
    if (end !== undefined && tokens[at++] !== end) throw new UnknownForm();
    return words.filter(Boolean).join(' ');
  }

  function sayNext(): string {
    const token = tokens[at++];
    if (token === undefined) throw new UnknownForm();
    if (token === '{') return sayUntil('}');
    if (token === '_') return sayArgument();
    if (token === '^') {
      const power = sayArgument();
      return /^(degrees|prime|(\d+ )?[+−])$/.test(power) ? power : `to the power of ${power}`;
    }
    if (token === '-') return '−';
    if (!token.startsWith('\\')) return token;
    const words = WORDS_IN_BRACES.exec(token)?.[1];
    if (words !== undefined) return words.trim();
    const command = token.slice(1);
    if (/^[dt]?frac$/.test(command)) return `${sayArgument()} over ${sayArgument()}`;
    if (command === 'lim') return tokens[at] === '_' ? `the limit as ${sayNext()} of` : 'the limit of';
    const range = OVER_RANGE.get(command);
    if (range) return `${range}${sayLimit('_', 'from')}${sayLimit('^', 'to')} of`;
    const around = AROUND.get(command);
    if (around && tokens[at] !== '[') return [around[0], sayNext(), around[1]].filter(Boolean).join(' ');
    const word = WORDS.get(command) ?? (NAMES.test(command) ? command : undefined);
    if (word !== undefined) return word;
    if (/^[,;:! ]$/.test(command)) return '';
    if (/^[{}%&#$]$/.test(command)) return command;
    throw new UnknownForm();
  }

  /** Without braces, an argument is a single digit: "\frac12" is a half. */
  function sayArgument(): string {
    const [digit = '', ...others] = tokens[at] ?? '';
    if (others.length > 0 && /\d/.test(digit)) tokens.splice(at, 1, digit, others.join(''));
    return sayNext();
  }

  function sayLimit(mark: '_' | '^', word: string): string {
    if (tokens[at] !== mark) return '';
    at += 1;
    return ` ${word} ${sayArgument()}`;
  }

  try {
    return sayUntil(undefined);
  } catch (error) {
    if (error instanceof UnknownForm) return latex;
    throw error;
  }
}
