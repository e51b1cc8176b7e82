import { withPlainDigits } from '@kovani/platform/text/digits';
import type { Inline, Picture, Script } from './blockTypes';
import { addScript, type Part, type Parts, type Sign, sign } from './formula';
import { ABOVE, BELOW } from './marks';
import { readLatex, readSigns, readWord } from './readLatex';
import { speakParts } from './speakFormula';
import { hasScripts, splitScripts } from './writtenScripts';

/** Marks for the layout only. */
const INVISIBLE = /[\u200e\u200f\u2060]/g;

const BLANK = ' blank ';

/** What can need other words than those that are written: primes, blanks, and brackets around a calculation. */
const SILENT = /[′″]|__|[a-z]['’]+\(|√\(|\(.{0,80}[+−×÷·/–-]/i;

const isBlank = (inline: Inline) =>
  inline.kind === 'text' && Boolean(inline.marks.underline) && inline.text.trim() === '';

const isPlain = (inline: Inline) =>
  inline.kind === 'text' &&
  !inline.marks.script &&
  (inline.marks.code || (!SILENT.test(inline.text) && !hasScripts(inline.text) && !isBlank(inline)));

/** A script's own place among those around it, from the outermost. */
const placesOf = (script: Script | undefined): readonly Script[] =>
  script ? [...placesOf(script.around), script] : [];

const scriptAt = (inline: Inline | undefined, depth: number) =>
  inline?.kind === 'text' ? placesOf(inline.marks.script)[depth] : undefined;

function splitWrittenScripts(inline: Inline): readonly Inline[] {
  if (inline.kind === 'picture' || inline.marks.script || !hasScripts(inline.text)) return [inline];
  return splitScripts(inline.text).map(({ text, place }) => {
    const script = place && (place === 'above' ? ABOVE : BELOW);
    return { ...inline, text, marks: { ...inline.marks, ...script } };
  });
}

const text = (said: string): Sign => sign(said, 'text');

const isText = (part: Part | undefined): part is Sign => part?.kind === 'sign' && part.role === 'text';

function readPicture({ alt, latex }: Picture): Parts {
  // Formula editors repeat the code as the description.
  if (latex && (!alt || alt === latex)) return readLatex(latex) ?? [text(` ${latex} `)];
  return [text(` ${alt || (latex === undefined ? 'picture' : 'formula')} `)];
}

const readText = (written: string): Parts =>
  written
    .replace(/_{2,}/g, BLANK)
    .replace(/(?<!\d ?)(″|′′)/g, ' double prime ')
    .replace(/(?<!\d ?)′/g, ' prime ')
    .replace(/(?<!\p{L})([a-z])(['’]+)(?=\()/giu, (_, name, marks) =>
      marks.length > 1 ? `${name} double prime ` : `${name} prime `,
    )
    .split(/([()\]|])/)
    .filter(Boolean)
    .map(text);

/** Takes the last word or number out of the text, to be given a power or an index. `next` is what follows these. */
function separateBase(parts: Part[], next: string) {
  const last = parts.at(-1);
  if (!isText(last)) return;
  if (/^[)\]|]$/.test(last.said)) {
    parts[parts.length - 1] = sign(last.said, 'close');
    return;
  }
  const isApart = /^\p{L}/u.test(next);
  if (last.said === ' ' && parts.length > 1 && !isApart) {
    parts.pop();
    return separateBase(parts, next);
  }
  const [whole = '', word = '', space] =
    /(\p{Nd}[\p{Nd}.,]*|(?:\p{L}+\/)?[\p{L}\p{M}]+|[∫∑])( ?)$/u.exec(last.said.slice(-40)) ?? [];
  // In "of ¹⁴C", it belongs to what follows.
  if (!word || (space && isApart && !/\d$/.test(word))) return;
  const before = last.said.slice(0, -whole.length);
  parts.splice(-1, 1, ...(before ? [text(before)] : []), readWord(withPlainDigits(word)));
}

function readInline(inline: Inline, depth: number): Parts {
  if (inline.kind === 'picture') return readPicture(inline);
  if (depth > 0) return readSigns(withPlainDigits(inline.text));
  if (inline.marks.code) return [text(inline.text)];
  return isBlank(inline) ? [text(BLANK)] : readText(inline.text);
}

function readInlines(inlines: readonly Inline[], depth = 0): Part[] {
  const parts: Part[] = [];
  let at = 0;
  while (at < inlines.length) {
    const inline = inlines[at] as Inline;
    const script = scriptAt(inline, depth);
    const start = at;
    do at += 1;
    while (script && scriptAt(inlines[at], depth)?.raise === script.raise);
    if (script) {
      // In "of ²³⁸₉₂U", the letter comes after both.
      const next = inlines[scriptAt(inlines[at], depth) ? at + 1 : at];
      const after = next?.kind === 'text' ? next.text : '';
      // In "5 ¹/₂", the number before it is none of the fraction's.
      const isFraction = /^[/⁄]$/.test(after) && scriptAt(inlines[at + 1], depth);
      if (depth === 0 && !isFraction) separateBase(parts, after);
      const place = script.raise > (script.around?.raise ?? 0) ? 'above' : 'below';
      addScript(parts, place, readInlines(inlines.slice(start, at), depth + 1));
    } else {
      const last = parts.at(-1);
      if (inline.kind === 'picture' && isText(last) && /\d$/.test(last.said)) separateBase(parts, '');
      for (const part of readInline(inline, depth)) parts.push(part);
    }
  }
  return parts;
}

const isBracket = (part: Part | undefined, bracket: string): boolean =>
  part?.kind === 'scripted' ? isBracket(part.base, bracket) : part?.kind === 'sign' && part.said === bracket;

const CALCULATION = /[\p{L}\d)] ?[+−×÷·] ?[\p{L}\d(−√]/u;

/** Between two numbers, a dash can be a range, and after a capital, as in "(A–P)", it can join a pair. */
const DIFFERENCE = /[\p{Ll})] ?[-–] ?[\p{L}\d(]|\d ?[-–] ?[\p{L}(]/u;

const saidBy = (part: Part | undefined) => (isText(part) ? part.said : '');

/** Whether brackets hold a calculation, and not a remark or a unit. */
function isCalculation(parts: Parts, before: Part | undefined, after: Part | undefined): boolean {
  const written = parts.map((part) => (isText(part) ? part.said : '1')).join('');
  const isFactor = /[\d/√]$|(?<!\p{L})\p{L}$/u.test(saidBy(before)) || saidBy(after).startsWith('/');
  if (/[\p{L}\p{M}]{4}/u.test(written) && !isFactor) return false;
  if (CALCULATION.test(written)) return true;
  if (saidBy(before).endsWith('√')) return /.\p{L}/u.test(written);
  if (/[\p{L}\p{M}]{2}/u.test(written)) return false;
  return DIFFERENCE.test(written) || (isFactor && /\/|\p{Lu} ?[-–]/u.test(written));
}

/** Brackets with more than this hold a text. */
const MAX_PARTS = 100;

/** Screen readers pass over brackets, which makes no difference to a text but all to a formula. */
function nameBrackets(parts: Part[]) {
  const opened: number[] = [];
  parts.forEach((part, index) => {
    if (isBracket(part, '(')) opened.push(index);
    const start = isBracket(part, ')') ? opened.pop() : undefined;
    if (start === undefined || index - start > MAX_PARTS) return;
    if (
      part.kind === 'sign' &&
      !isCalculation(parts.slice(start + 1, index), parts[start - 1], parts[index + 1])
    )
      return;
    const end = sign('close bracket', 'close');
    parts[start] = sign('open bracket', 'open');
    parts[index] = part.kind === 'scripted' ? { ...part, base: end } : end;
  });
}

/** A zero for the degree sign, as in "4⁰C", shows by the unit after it. From 11 on, `addScript` knows it without one. */
const ZERO_FOR_DEGREES = /(?<=\d) to the power of 0(?= ?C\b)/g;

const tidy = (spoken: string) =>
  spoken
    .replace(INVISIBLE, '')
    .trim()
    .replace(/\s+/g, ' ')
    .replace(ZERO_FOR_DEGREES, '°')
    .replace(/(?<=\() | (?=[.,;:!?)।۔،°])|(?<=\d ?°) (?=[CF]\b)/g, '')
    .replace(/,(?=[.,;:!?)।۔،]|$)/g, '');

/**
 * What a screen reader says for a line whose text lacks what the eye sees: Android reads scripts and pictures apart from
 * the text around them. Undefined if the text alone says it.
 */
export function speakLine(line: readonly Inline[]): string | undefined {
  if (line.every(isPlain)) return undefined;
  const parts = readInlines(line.flatMap(splitWrittenScripts));
  nameBrackets(parts);
  const spoken = tidy(speakParts(parts));
  const isOneText = line.every((inline) => inline.kind === 'text' && !inline.marks.script);
  return isOneText && spoken === tidy(textOf(line)) ? undefined : spoken;
}

export const textOf = (line: readonly Inline[]): string =>
  line.map((inline) => (inline.kind === 'text' ? inline.text : '')).join('');
