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
    rightleftharpoons: 'in equilibrium with',
    int: 'the integral of',
    sum: 'the sum of',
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
    text: ['', ''],
    mathrm: ['', ''],
    mathbf: ['', ''],
  }),
);

const TOKENS = /\\[a-z]+|\\.|\d+(?:\.\d+)?|\S/gi;

class UnknownForm extends Error {}

/** Says a formula in words, such as "1 over v". One with uncommon forms stays as it is written. */
export function speakFormula(latex: string): string {
  const tokens = latex.match(TOKENS) ?? [];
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
    if (token === '_') return sayNext();
    if (token === '^') {
      const power = sayNext();
      return /^(degrees|prime)$/.test(power) ? power : `to the power of ${power}`;
    }
    if (token === '-') return '−';
    if (!token.startsWith('\\')) return token;
    const command = token.slice(1);
    if (/^[dt]?frac$/.test(command)) return `${sayNext()} over ${sayNext()}`;
    if (command === 'lim') return tokens[at] === '_' ? `the limit as ${sayNext()} of` : 'the limit of';
    const around = AROUND.get(command);
    if (around && tokens[at] !== '[') return [around[0], sayNext(), around[1]].filter(Boolean).join(' ');
    const word = WORDS.get(command) ?? (NAMES.test(command) ? command : undefined);
    if (word !== undefined) return word;
    if (/^[,;:! ]$/.test(command)) return '';
    if (/^[{}%&#$]$/.test(command)) return command;
    throw new UnknownForm();
  }

  try {
    return sayUntil(undefined);
  } catch (error) {
    if (error instanceof UnknownForm) return latex;
    throw error;
  }
}
