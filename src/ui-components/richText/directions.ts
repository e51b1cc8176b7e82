import { hasLetter, hasRightToLeft, isRightToLeft, RIGHT_TO_LEFT } from '@kovani/platform/text/direction';
import type { Inline, Marks, TextRun } from './blockTypes';
import { textOf } from './speakLine';

/** Letters and punctuation of scripts from the right. Their digits run from the left. */
const FROM_RIGHT = /[\u0590-\u065f\u066d-\u06ef\u06fa-\u08ff\ufb1d-\ufdff\ufe70-\ufefc]/;

/** Signs that connect what stands on their two sides. */
const CONNECTING =
  /(?![%‰′″_])[\p{P}+<=>~±×÷\u2190-\u21ff\u2208-\u220d\u2212-\u2219\u2229\u222a\u2236-\u22ff]/u;

/** Stands for a picture or a raised letter. */
const OBJECT = '\ufffc';

/** As in "2, 4, 6, ..." and "x + 2 = ؟". */
const MISSING_PART = /(?<=[,=+−×÷-] ?)(?:\.{3,}|[…?؟])/g;

const sketchSign = (sign: string): string => {
  if (FROM_RIGHT.test(sign)) return /\p{P}/u.test(sign) ? '\n' : 'ا';
  if (/[\s\p{Cf}]/u.test(sign)) return ' ';
  return CONNECTING.test(sign) ? sign : 'x';
};

/**
 * Replaces each letter by its kind: "ا" runs from the right, "x" from the left. Brackets go with what they hold: "x" around
 * mathematics, "\r" around words from the right.
 */
function sketch(text: string): string {
  const kinds: string[] = [];
  const open: { readonly at: number; readonly fromRight: number }[] = [];
  let fromRight = 0;
  for (const sign of text.replace(MISSING_PART, (signs) => OBJECT.repeat(signs.length))) {
    let kind = sketchSign(sign);
    if (kind === 'ا' || kind === '\n') fromRight += 1;
    if (/[([{]/.test(sign)) {
      open.push({ at: kinds.length, fromRight });
      kind = ':';
    } else if (/[)\]}]/.test(sign)) {
      const start = open.pop();
      kind = !start ? ':' : start.fromRight === fromRight ? 'x' : '\r';
      if (start) kinds[start.at] = kind;
    }
    for (let unit = 0; unit < sign.length; unit += 1) kinds.push(kind);
  }
  return kinds.join('');
}

/**
 * In a line from the right, all between two of its own words is one piece, with the signs that are written to it. What
 * connects it to those words belongs to the line, as in "کووڈ-19".
 */
const PIECES_FROM_LEFT = /(?:(?<!\S)[^\sاx=:,;?]+)?x(?:[^\r\nا]*x)?(?:[^\sاx=.,:;?]+(?=[\s=.,:;?]|$))?/g;

const PIECES_FROM_RIGHT = /ا(?:[^x\r]*(?:[ا\n]|\r[^x\r]*\r))*/g;

/** Whether a line runs from the right: its first letter does, or most of its letters, as in "x + 2 = 5 کا حل". */
export function runsFromRight(text: string): boolean {
  if (!hasRightToLeft(text) || isRightToLeft(text)) return hasRightToLeft(text);
  const letters = text.match(/\p{L}/gu) ?? [];
  return letters.filter(hasRightToLeft).length * 2 > letters.length;
}

interface Stretch {
  /** It runs against the direction of its line. */
  readonly isOpposite: boolean;
  readonly inlines: readonly Inline[];
}

/** Raised letters are views, as pictures are. */
const sketchedText = (inline: Inline): string =>
  inline.kind === 'picture' ? OBJECT : inline.marks.script ? OBJECT.repeat(inline.text.length) : inline.text;

/** Splits a line where its direction changes. */
export function splitDirections(line: readonly Inline[], isFromRight: boolean): readonly Stretch[] {
  const pieces = sketch(line.map(sketchedText).join('')).matchAll(
    isFromRight ? PIECES_FROM_LEFT : PIECES_FROM_RIGHT,
  );
  const edges = [...pieces].flatMap(({ index, 0: { length } }) => [index, index + length]);
  const stretches: { isOpposite: boolean; inlines: Inline[] }[] = [{ isOpposite: false, inlines: [] }];
  let passed = 0;
  let at = 0;
  for (const inline of line) {
    const start = at;
    const end = start + sketchedText(inline).length;
    while (at < end) {
      for (; edges[passed] === at; passed += 1) stretches.push({ isOpposite: passed % 2 === 0, inlines: [] });
      const next = Math.min(edges[passed] ?? end, end);
      stretches
        .at(-1)
        ?.inlines.push(
          inline.kind === 'picture'
            ? inline
            : { ...inline, text: inline.text.slice(at - start, next - start) },
        );
      at = next;
    }
  }
  return stretches.filter(({ inlines }) => inlines.length > 0);
}

/** Splits inlines at line breaks. */
export function splitLines(inlines: readonly Inline[]): readonly (readonly Inline[])[] {
  const lines: Inline[][] = [[]];
  for (const inline of inlines) {
    if (inline.kind === 'picture') lines.at(-1)?.push(inline);
    else
      inline.text.split('\n').forEach((text, index) => {
        if (index > 0) lines.push([]);
        if (text) lines.at(-1)?.push({ ...inline, text });
      });
  }
  return lines;
}

const ISOLATE_FROM_LEFT = '\u2066';
const ISOLATE_FROM_RIGHT = '\u2067';
const END_OF_ISOLATE = '\u2069';

interface Marked {
  readonly inline: Inline;
  /** Invisible signs. */
  readonly before: string;
  readonly after: string;
}

/** Isolates what runs against the direction of its line, since a text view would mix the signs of both. */
export function markDirections(line: readonly Inline[]): readonly Marked[] {
  const text = textOf(line);
  if (!hasRightToLeft(text)) return line.map((inline) => ({ inline, before: '', after: '' }));
  const isFromRight = runsFromRight(text);
  const isMathematics = !hasLetter(text);
  const isolate = isFromRight || isMathematics ? ISOLATE_FROM_LEFT : ISOLATE_FROM_RIGHT;
  const start = isFromRight && !isRightToLeft(text) ? RIGHT_TO_LEFT : '';
  // Alone, "7 − 3 = ؟" would run from the right because of its question mark.
  const stretches = isMathematics
    ? [{ isOpposite: true, inlines: line }]
    : splitDirections(line, isFromRight);
  return stretches.flatMap(({ isOpposite, inlines }, place) =>
    inlines.map((inline, index) => ({
      inline,
      before: (place + index === 0 ? start : '') + (isOpposite && index === 0 ? isolate : ''),
      after: isOpposite && index === inlines.length - 1 ? END_OF_ISOLATE : '',
    })),
  );
}

const UNMARKED: Marks = {};

/** The runs of a text view, with the invisible signs. */
export function isolateDirections(runs: readonly TextRun[]): readonly TextRun[] {
  const isolated: TextRun[] = [];
  const add = (text: string, marks: Marks) => {
    const last = isolated.at(-1);
    if (last?.marks === marks) isolated[isolated.length - 1] = { ...last, text: last.text + text };
    else if (text) isolated.push({ kind: 'text', key: isolated.length, text, marks });
  };
  splitLines(runs).forEach((line, index) => {
    if (index > 0) add('\n', isolated.at(-1)?.marks.script ? UNMARKED : (isolated.at(-1)?.marks ?? UNMARKED));
    for (const { inline, before, after } of markDirections(line)) {
      if (inline.kind === 'picture') continue;
      const beside = inline.marks.script ? UNMARKED : inline.marks;
      add(before, beside);
      add(inline.text, inline.marks);
      add(after, beside);
    }
  });
  return isolated;
}
