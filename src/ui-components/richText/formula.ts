/** A formula as a tree, whether it was written in LaTeX or HTML. */
export type Part = Sign | Fraction | Root | Scripted | Accent;

export type Parts = readonly Part[];

export interface Sign {
  readonly kind: 'sign';
  /** The sign itself, or the word for it. */
  readonly said: string;
  readonly role: Role;
  readonly isVector?: boolean;
  /** Its small letter occurs as well. */
  readonly isCapital?: boolean;
}

/**
 * - `word`: also what follows its letter, such as "prime" and "factorial"
 * - `function`: what takes all that follows, such as "sin"
 * - `range`: what can have limits, such as "the sum"
 * - `product`: "dot" and "cross", which are both "times" unless they stand between vectors
 * - `text`: what stands around formulas, which is said as it is written
 */
type Role =
  'number' | 'letter' | 'word' | 'function' | 'range' | 'operator' | 'product' | 'open' | 'close' | 'text';

export interface Fraction {
  readonly kind: 'fraction';
  readonly top: Parts;
  readonly bottom: Parts;
}

export interface Root {
  readonly kind: 'root';
  /** Empty for a square root. */
  readonly degree: Parts;
  readonly inside: Parts;
}

/** What has an index or a power. Without a base, they stand before a letter, as in ¹⁴C. */
export interface Scripted {
  readonly kind: 'scripted';
  readonly base?: Part;
  readonly below?: Parts;
  readonly above?: Parts;
}

export interface Accent {
  readonly kind: 'accent';
  readonly name: string;
  readonly inside: Parts;
}

export const sign = (said: string, role: Role): Sign => ({ kind: 'sign', said, role });

/** The role of a sign, also if it has an index or a power. */
export function roleOf(part: Part | undefined): Role | undefined {
  if (part?.kind === 'scripted') return roleOf(part.base);
  return part?.kind === 'sign' ? part.role : undefined;
}

/** What a script says if it has nothing but signs. */
const saidIn = (script: Parts) =>
  script.every((part) => part.kind === 'sign') ? script.map(({ said }) => said).join('') : '';

const takesScripts = (part: Part | undefined): part is Part =>
  part !== undefined &&
  (!['operator', 'product', 'open', 'text'].includes(roleOf(part) ?? '') ||
    (part.kind === 'sign' && part.said === 'vertical bar'));

/** Indices that are no products of letters. */
const INDEX_WORDS = /^((?=.*[aeiou])[a-z]{4,}|avg|cm|eff|eq|ext|fus|in|max|min|net|obs|out|rel|rms|sp|vap)$/i;

/** Adds an index or a power to the last part. */
export function addScript(parts: Part[], place: 'below' | 'above', script: Parts) {
  // Editors leave empty ones behind.
  if (script.length === 0) return;
  const last = parts.at(-1);
  const said = saidIn(script);
  // Angles and temperatures often have a zero for the degree sign.
  const hasZero = said === '0' && last?.kind === 'sign' && Number(last.said) > 10;
  if (place === 'above' && (hasZero || /^[°∘o]$/.test(said))) return void parts.push(sign('°', 'word'));
  if (place === 'above' && last?.kind === 'sign' && /^(st|nd|rd|th)$/.test(said)) {
    parts[parts.length - 1] = { ...last, said: last.said + said };
    return;
  }
  if (/^(prime)+$/.test(said)) return void parts.push(...script);
  const isWord = place === 'below' && INDEX_WORDS.test(said);
  const added = { [place]: isWord ? [sign(said, 'word')] : script };
  if (last?.kind === 'scripted' && !last[place]) parts[parts.length - 1] = { ...last, ...added };
  else parts.push({ kind: 'scripted', base: takesScripts(last) ? parts.pop() : undefined, ...added });
}
