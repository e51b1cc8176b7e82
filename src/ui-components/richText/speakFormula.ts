import {
  type Accent,
  type Fraction,
  type Part,
  type Parts,
  type Root,
  roleOf,
  type Scripted,
  type Sign,
} from './formula';

/** The kinds of groups around a part. Within one, each of its kind has an end, so that nobody takes one end for another. */
type Around = readonly string[];

const endOf = (kind: string) => `, end of ${kind}, `;

/** A group has an audible end, but for a simple one: "1 over x + 1, end of fraction" and "1 over x". */
function speakGroup(parts: Parts, kind: string, around: Around, isSimple: boolean): string {
  if (isSimple) return speakParts(parts, around) + (around.includes(kind) ? endOf(kind) : '');
  return speakParts(parts, [...around, kind]) + endOf(kind);
}

const isQuantity = (part: Part | undefined) => /^(number|letter|word)$/.test(roleOf(part) ?? '');

const isSign = ([part, ...others]: Parts): boolean =>
  part?.kind === 'sign' && isQuantity(part) && others.length === 0;

const numberIn = (parts: Parts = []): string | undefined => {
  const [part, ...others] = parts;
  return part?.kind === 'sign' && part.role === 'number' && others.length === 0 ? part.said : undefined;
};

/** Whether it is one sign, or one with a number, such as "x₁". */
const isName = (parts: Parts): boolean => {
  const [part, ...others] = parts;
  if (part?.kind !== 'scripted') return isSign(parts);
  return isQuantity(part) && !part.above && numberIn(part.below) !== undefined && others.length === 0;
};

/** The depth of brackets after each part. */
function depthsOf(parts: Parts): readonly number[] {
  let depth = 0;
  return parts.map((part) => {
    const role = roleOf(part);
    if (role === 'open') depth += 1;
    if (role === 'close') depth -= 1;
    return depth;
  });
}

/** Where the fraction of a product begins makes no difference: a(b/c) is ab/c. */
function isProduct(parts: Parts): boolean {
  const depths = depthsOf(parts);
  return parts.every(
    (part, index) =>
      Number(depths[index]) > 0 || !/^(operator|function|range|text)$/.test(roleOf(part) ?? ''),
  );
}

/** Whether nobody could take its end for that of something larger: one part, or all in brackets. */
const isWhole = (parts: Parts) =>
  parts.length === 1 || (roleOf(parts[0]) === 'open' && depthsOf(parts).indexOf(0) === parts.length - 1);

const isDifferential = ([first, ...others]: Parts) => {
  const sign = first?.kind === 'scripted' ? first.base : first;
  return sign?.kind === 'sign' && /^(d|partial)$/.test(sign.said) && others.length < 2;
};

function speakFraction({ top, bottom }: Fraction, around: Around, isBase = false): string {
  const inside = [...around, 'fraction'];
  if (isDifferential(top) && isDifferential(bottom) && bottom.length === 2 && !isBase)
    return `${speakParts(top, inside)} by ${speakParts(bottom, inside)}`;
  const isClosed = isBase || around.includes('fraction');
  const start = isClosed || !isProduct(top) ? 'the fraction ' : '';
  const end = isClosed || !isWhole(bottom) ? endOf('fraction') : '';
  return `${start}${speakParts(top, inside)} over ${speakParts(bottom, inside)}${end}`;
}

function speakRoot({ degree, inside }: Root, around: Around, isBase = false): string {
  const number = numberIn(degree);
  const name =
    degree.length === 0 || number === '2'
      ? 'root'
      : number === '3'
        ? 'cube root of'
        : isSign(degree)
          ? `${speakParts(degree, around).trim()}th root of`
          : `root with degree ${speakParts(degree, [...around, 'degree'])}${endOf('degree')} of`;
  const isSimple = !isBase && (isName(inside) || (inside.length === 1 && inside[0]?.kind === 'root'));
  return `${name} ${speakGroup(inside, 'root', around, isSimple)}`;
}

function speakAccent({ name, inside }: Accent, around: Around): string {
  const isSimple = isName(inside);
  if (name === 'vector') return `vector ${speakGroup(inside, name, around, isSimple)}`;
  return isSimple
    ? `${speakParts(inside, around)} ${name}`
    : `${name} on ${speakGroup(inside, name, around, false)}`;
}

const POWERS = new Map([
  ['2', 'squared'],
  ['3', 'cubed'],
]);

function speakPower(power: Parts, around: Around, isOfFunction: boolean): string {
  const known = POWERS.get(numberIn(power) ?? '');
  if (known) return known;
  const last = power.at(-1);
  // An ion's charge.
  if (last?.kind === 'sign' && /^[+−]$/.test(last.said) && power.length < 3)
    return `${speakParts(power.slice(0, -1), around)} ${last.said === '+' ? 'plus' : 'minus'}`;
  const isSigned = power[0]?.kind === 'sign' && /^[+−]$/.test(power[0].said);
  const amount = isSigned ? power.slice(1) : power;
  if (isOfFunction && isSigned && numberIn(amount) === '1') return 'inverse';
  const isSimple = amount.length === 1 && isQuantity(amount[0]);
  return `to the power of ${speakGroup(power, 'power', around, isSimple)}`;
}

/** A number needs no word: "H 2 O". */
const speakIndex = (index: Parts, around: Around) =>
  numberIn(index) ?? `sub ${speakGroup(index, 'index', around, isSign(index))}`;

function speakScripted({ base, below, above }: Scripted, around: Around): string {
  if (!base) return `${speakParts(below ?? [], around)} ${speakParts(above ?? [], around)}`;
  const said = base.kind === 'sign' ? base.said : '';
  if (roleOf(base) === 'range') return speakRange(said, below, above, around);
  const isLogarithm = said === 'log' && below;
  const name =
    base.kind === 'fraction'
      ? speakFraction(base, around, true)
      : base.kind === 'root'
        ? speakRoot(base, around, true)
        : speakPart(base, around);
  return [
    name,
    below && (isLogarithm ? `base ${speakParts(below, around)}` : speakIndex(below, around)),
    above && speakPower(above, around, roleOf(base) === 'function'),
    isLogarithm && 'of',
  ]
    .filter(Boolean)
    .join(' ');
}

function speakRange(name: string, below: Parts | undefined, above: Parts | undefined, around: Around) {
  const from = name === 'the limit' ? 'as' : above || (below && !isSign(below)) ? 'from' : 'over';
  const lower = below ? `${from} ${speakParts(below, around)}` : '';
  return `${name} ${lower} ${above ? `to ${speakParts(above, around)}` : ''} of`;
}

function speakPart(part: Part, around: Around): string {
  switch (part.kind) {
    case 'sign':
      if (part.role === 'range') return speakRange(part.said, undefined, undefined, around);
      if (part.isCapital) return `capital ${part.said}`;
      return part.said === '∘' ? 'composed with' : part.said;
    case 'fraction':
      return speakFraction(part, around);
    case 'root':
      return speakRoot(part, around);
    case 'scripted':
      return speakScripted(part, around);
    case 'accent':
      return speakAccent(part, around);
  }
}

const hasVector = (part: Part | undefined): boolean => {
  if (part?.kind === 'scripted') return hasVector(part.base);
  if (part?.kind === 'fraction') return part.top.some(hasVector);
  return part?.kind === 'accent'
    ? /^(vector|hat)$/.test(part.name)
    : part?.kind === 'sign' && Boolean(part.isVector);
};

const upToOperator = (parts: Parts) => {
  const end = parts.findIndex((part) => roleOf(part) === 'operator');
  return end < 0 ? parts : parts.slice(0, end);
};

/** "Dot" and "cross" are for vectors. */
function speakProduct({ said }: Sign, before: Parts, after: Parts): string {
  const factors = [upToOperator(before.toReversed()), upToOperator(after)];
  return factors.every((parts) => parts.some(hasVector)) ? said : 'times';
}

const firstSign = (part: Part | undefined): Part | undefined => {
  if (part?.kind === 'scripted') return firstSign(part.base);
  return part?.kind === 'fraction' ? firstSign(part.top[0]) : part;
};

/** A number after a letter would sound like its index, and "2⅓" like "21 over 3". */
function speakLink(last: Part | undefined, part: Part): string {
  if (!last || roleOf(firstSign(part)) !== 'number') return '';
  if (/^(operator|product|open|function|range|text)$/.test(roleOf(last) ?? '')) return '';
  if (last.kind === 'sign' && last.role === 'word' && !/^\p{L}$|prime$/u.test(last.said)) return '';
  if (part.kind === 'fraction' && roleOf(last) === 'number' && numberIn(part.top) && numberIn(part.bottom))
    return ' and ';
  // "1s² 2s²".
  if (part.kind === 'sign' && last.kind === 'scripted' && last.above) return ', ';
  // "CO2" has lost its index.
  const isElement = last.kind === 'sign' && /^([A-Z]|\d.*)$/.test(last.said);
  return part.kind === 'sign' && isElement ? '' : ' times ';
}

const isFunction = (part: Part | undefined): boolean => {
  if (part?.kind === 'scripted') return isFunction(part.base);
  return (
    part?.kind === 'sign' && (part.role === 'function' || /^([fghFGP]|(double )?prime)$/.test(part.said))
  );
};

const saysOpen = (part: Part | undefined) => part?.kind === 'sign' && part.said === 'open bracket';
const saysClose = (part: Part | undefined) => part?.kind === 'sign' && part.said === 'close bracket';

/** Whether it is a sign without a left side, as in "−3". */
const isLeadingSign = (part: Part | undefined, last: Part | undefined) =>
  part?.kind === 'sign' &&
  (part.said === '−' || part.said === '+') &&
  (!last || /^(operator|open)$/.test(roleOf(last) ?? ''));

/** Says the parts of a formula one after the other. */
export function speakParts(parts: Parts, around: Around = []): string {
  let spoken = '';
  let isAfterSign = false;
  for (let at = 0; at < parts.length; at += 1) {
    const part = parts[at] as Part;
    const last = parts[at - 1];
    if (part.kind === 'sign' && part.role === 'text') {
      spoken += part.said;
      // Apart from its number, a hyphen isn't heard.
      isAfterSign = /(^|[\s(=])[+−–-]$/.test(part.said.slice(-2));
    } else if (part.kind === 'sign' && part.role === 'product') {
      spoken += ` ${speakProduct(part, parts.slice(0, at), parts.slice(at + 1))} `;
    } else if (
      saysOpen(part) &&
      isFunction(last) &&
      isSign(parts.slice(at + 1, at + 2)) &&
      saysClose(parts[at + 2])
    ) {
      spoken += ` of ${speakParts(parts.slice(at + 1, at + 2), around)} `;
      at += 2;
    } else if (last?.kind === 'scripted' && !last.base && part.kind === 'scripted' && part.below) {
      // "n C r".
      spoken += ` ${speakPart({ ...part, below: undefined }, around)} ${speakParts(part.below, around)} `;
    } else {
      const said = speakPart(part, around);
      spoken += isAfterSign ? said.trimStart() : `${speakLink(last, part)} ${said}`;
      isAfterSign = isLeadingSign(part, last);
      if (!isAfterSign) spoken += ' ';
    }
  }
  return spoken;
}
