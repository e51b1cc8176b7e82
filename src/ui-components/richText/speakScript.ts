/** What nobody could take for more than one sign, such as "n", "−3" and "max". */
const isSingle = (spoken: string) => /^[+−-]?(\p{Nd}[\p{Nd}.,]*|\p{L}\p{M}*|\p{L}{3,})$/u.test(spoken);

/** A group of several signs has an audible end. */
export const closed = (spoken: string, kind: string): string =>
  isSingle(spoken) ? spoken : `${spoken}, end of ${kind},`;

/** Invisible, and no base for a power. */
export const SEPARATOR = '\u2063';

const RANGE = /(integral|sum|product|limit|[∫∑Σ])( from (\S+|.*, end of limit,))?$/;

/** Screen readers pass over brackets, but the power of a group needs to have one. */
function nameBrackets(base: string): string {
  let depth = 0;
  for (let at = base.length - 1; at >= 0; at -= 1) {
    if (base[at] === ')') depth += 1;
    if (base[at] === '(') depth -= 1;
    if (depth === 0) return `${base.slice(0, at)} open bracket ${base.slice(at + 1, -1)} close bracket`;
  }
  return base;
}

/** Raised signs that aren't powers, and powers with a name. */
const NAMES: Readonly<Record<string, string>> = {
  '2': ' squared ',
  '3': ' cubed ',
  o: '°',
  '°': '°',
  '∘': '°',
  circ: '°',
  st: 'st ',
  nd: 'nd ',
  rd: 'rd ',
  th: 'th ',
};

/** A charge, as in "2+". Many write "30⁰" for degrees, so a zero is only called raised. */
const NO_POWER = /[+−-]$|^0$/;

/** Adds a power or an index to what has been said. */
export function addScript(spoken: string, place: 'above' | 'below', inside: string): string {
  if (!inside) return `${spoken} `;
  const end = spoken.trimEnd();
  const base = end.endsWith(')') ? nameBrackets(end) : end;
  if (RANGE.test(base)) return `${base} ${place === 'above' ? 'to' : 'from'} ${closed(inside, 'limit')} `;
  if (place === 'below') return `${base} sub ${closed(inside, 'index')} `;
  const name = NAMES[inside];
  const hasBase = /[\p{L}\p{M}\p{Nd})\]|,°]$/u.test(base);
  if (name !== '°' && (!hasBase || NO_POWER.test(inside))) return `${base} superscript ${inside} `;
  return base + (name ?? ` to the power of ${closed(inside, 'power')} `);
}
