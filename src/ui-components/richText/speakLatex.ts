import { addScript, closed, SEPARATOR } from './speakScript';

/** Commands whose name isn't what one says. */
const WORDS: Readonly<Record<string, string>> = {
  infty: 'infinity',
  int: 'the integral',
  oint: 'the closed integral',
  sum: 'the sum',
  prod: 'the product',
  lim: 'the limit',
  cdot: 'dot',
  times: '×',
  pm: '±',
  mp: '∓',
  div: '÷',
  le: '≤',
  leq: '≤',
  leqslant: '≤',
  ge: '≥',
  geq: '≥',
  geqslant: '≥',
  ne: '≠',
  neq: '≠',
  approx: '≈',
  to: 'to',
  rightarrow: 'arrow',
  longrightarrow: 'arrow',
  Rightarrow: 'implies',
  nabla: 'del',
  cup: 'union',
  cap: 'intersection',
  ldots: '…',
  cdots: '…',
  dots: '…',
  notin: 'not in',
  propto: 'proportional to',
  perp: 'perpendicular to',
  mid: 'vertical bar',
  hbar: 'h bar',
  vmatrix: 'determinant',
  pmatrix: 'matrix',
  bmatrix: 'matrix',
  vec: 'vector',
  overrightarrow: 'vector',
  overline: 'bar',
  widehat: 'hat',
};

/** Screen readers pass over these, which makes all the difference to a formula. */
const PASSED_OVER: Readonly<Record<string, string>> = {
  '(': 'open bracket',
  ')': 'close bracket',
  '[': 'open square bracket',
  ']': 'close square bracket',
  '\\{': 'open brace',
  '\\}': 'close brace',
  '|': 'vertical bar',
  '!': 'factorial',
};

/** Commands that only concern the look. */
const SILENT = /^(left|right|displaystyle|limits|[bB]igg?[lr]?|math[a-z]+|text[a-z]*|operatorname|ce)$/;

/** What comes after one has another base than what stands before it. */
const SPACE = /^(q?quad|[,;:! ])$/;

const ACCENT = /^(vec|overrightarrow|hat|widehat|bar|overline|dot|ddot|tilde)$/;

const TOKENS =
  /\\(?:text[a-z]*|mathrm|operatorname|begin|end)\s*\{(?:[^{}\\^_$]|\\[%&#$_])*\}|\\[a-zA-Z]+|\\.|\d[\d.,]*\d|\S/gu;

/** Says a formula after what stands before it, so that a power finds its base. */
export function speakLatex(latex: string, before = ''): string {
  const tokens: string[] = latex.match(TOKENS) ?? [];
  let at = 0;
  let depth = 0;

  /** Nobody hears which "m" is the large one. */
  const named = (token: string, name = token) =>
    token !== token.toLowerCase() && tokens.includes(token.toLowerCase()) ? ` capital ${name}` : name;

  function readArgument(): string {
    const token = tokens[at] ?? '';
    // "\frac12" is a half.
    if (/^\d\d/.test(token)) {
      tokens[at] = token.slice(1);
      return token[0] ?? '';
    }
    depth += 1;
    const spoken = readNext('').trim();
    depth -= 1;
    return spoken;
  }

  function readUntil(end: string | undefined, start = ''): string {
    let spoken = start;
    while (at < tokens.length && tokens[at] !== end) spoken = readNext(spoken);
    at += 1;
    return spoken;
  }

  function readNext(spoken: string): string {
    const token = tokens[at++] ?? '';
    if (token === '{') return `${spoken} ${readUntil('}').trim() || SEPARATOR} `;
    if (token === '^' || token === '_')
      return addScript(spoken, token === '^' ? 'above' : 'below', readArgument());
    if (token === '-') return `${spoken}−`;
    if (token === ',') return `${spoken},${SEPARATOR} `;
    if (PASSED_OVER[token]) return `${spoken} ${PASSED_OVER[token]} `;
    if (token === "'") return `${spoken.trimEnd()} prime `;
    if (!token.startsWith('\\'))
      return spoken + (/^[~}&]$/.test(token) ? ' ' : /^\p{L}/u.test(token) ? `${named(token)} ` : token);
    const [, mark, environment = ''] = /^\\(begin|end)\s*\{(.*)\}/.exec(token) ?? [];
    if (mark) return `${spoken} ${mark === 'end' ? 'end of ' : ''}${WORDS[environment] ?? environment} `;
    const upright = /\{(.*)\}/.exec(token)?.[1]?.replaceAll('\\', '');
    if (upright !== undefined) return `${spoken} ${upright} `;
    if (token === '\\\\') return `${spoken}, next row, `;
    const name = token.slice(1).replace(/^var/, '');
    if (SPACE.test(name)) return `${spoken}${SEPARATOR} `;
    if (SILENT.test(name)) return spoken;
    if (/frac$/.test(name)) {
      const [top, bottom] = [readArgument(), readArgument()];
      const isShort = depth === 0 && [top, bottom].every((each) => closed(each, '') === each);
      return `${spoken} ${isShort ? `${top} over ${bottom}` : `the fraction ${top} over ${bottom}, end of fraction,`} `;
    }
    if (name === 'sqrt') {
      let degree = '';
      if (tokens[at] === '[') {
        at += 1;
        degree = readUntil(']').trim();
      }
      return `${spoken} ${degree === '3' ? 'cube ' : degree && `${degree}th `}root ${closed(readArgument(), 'root')} `;
    }
    const word = WORDS[name] ?? named(token, name);
    return `${spoken} ${word} ${ACCENT.test(name) ? closed(readArgument(), word) : ''} `;
  }

  return readUntil(undefined, before);
}
