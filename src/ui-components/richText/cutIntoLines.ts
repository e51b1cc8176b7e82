import {
  hasLetter,
  hasRightToLeft,
  isRightToLeft,
  LEFT_TO_RIGHT,
  RIGHT_TO_LEFT,
} from '@kovani/platform/text/direction';
import type { Inline, Letters, Line, Picture, TextRun, Word } from './blockTypes';

/** Paragraphs up to this many characters are laid out word by word. */
const MAX_CHARACTERS = 4000;

/** Brackets that `readHtml` isolates stay whole. */
const SEPARATORS = /(\u2066[^\u2069]*\u2069|[ \n])/;

function splitAt(separator: string, inlines: readonly Inline[]): readonly (readonly Inline[])[] {
  const parts: Inline[][] = [[]];
  for (const inline of inlines) {
    if (inline.kind === 'text' && inline.text === separator) parts.push([]);
    else parts.at(-1)?.push(inline);
  }
  return parts.filter((part) => part.length > 0);
}

/** Merges adjacent text runs. */
function mergeTextRuns(inlines: readonly Inline[]): readonly (Letters | Picture)[] {
  const parts: (Letters | Picture)[] = [];
  for (const inline of inlines) {
    const last = parts.at(-1);
    if (inline.kind === 'picture') parts.push(inline);
    else if (last?.kind === 'letters') parts[parts.length - 1] = { ...last, runs: [...last.runs, inline] };
    else parts.push({ kind: 'letters', key: inline.key, runs: [inline] });
  }
  return parts;
}

const textOf = (inline: Inline) => (inline.kind === 'text' ? inline.text : '');

type Pieces = readonly Inline[];

/** `foreign` words run against the line's direction; formulas always run from the left. */
function kindOf(word: Pieces, isRtl: boolean): 'own' | 'foreign' | 'number' | 'sign' {
  const text = word.map(textOf).join('');
  if (hasLetter(text)) return isRightToLeft(text) === isRtl ? 'own' : 'foreign';
  if (/\d/.test(text)) return 'number';
  const [picture] = word.filter(({ kind }) => kind === 'picture');
  if (!picture) return 'sign';
  return isRtl && isFormula(picture) ? 'foreign' : 'own';
}

const isFormula = (inline: Inline | undefined) => inline?.kind === 'picture' && inline.latex !== undefined;

/** In an Urdu line, the punctuation after a formula isn't part of the equation. */
const splitAfterFormula = (word: Pieces): readonly Pieces[] =>
  word.length > 1 && isFormula(word[0]) ? [word.slice(0, 1), word.slice(1)] : [word];

/**
 * A line lays its words out in its own direction. So "DNA replication" in an Urdu line becomes one word, which the text
 * view orders, and an equation becomes one with words of its own.
 */
function orderWords(words: readonly Pieces[], isRtl: boolean): readonly Omit<Word, 'key'>[] {
  const ordered: Omit<Word, 'key'>[] = [];
  let next = 0;
  while (next < words.length) {
    const first = next;
    const start = kindOf(words[first] ?? [], isRtl);
    next += 1;
    for (let at = next; at < words.length && (start === 'foreign' || start === 'number'); at += 1) {
      const kind = kindOf(words[at] ?? [], isRtl);
      if (kind === 'own') break;
      if (kind !== 'sign') next = at + 1;
    }
    const stretch = words.slice(first, next);
    if (stretch.length > 1 && stretch.flat().some(isFormula)) {
      ordered.push({ parts: [], equation: stretch.map(toWord) });
    } else if (start === 'foreign' && !stretch.flat().some(isFormula)) {
      ordered.push({ parts: mergeTextRuns(joinTexts(stretch, isRtl ? RIGHT_TO_LEFT : LEFT_TO_RIGHT)) });
    } else {
      ordered.push({ parts: mergeTextRuns(words[first] ?? []) });
      next = first + 1;
    }
  }
  return ordered;
}

const toWord = (word: Pieces, key: number): Word => ({ key, parts: mergeTextRuns(word) });

/** `mark` keeps the line's direction for the punctuation around these words. */
function joinTexts(words: readonly Pieces[], mark: string): Pieces {
  const joined: TextRun[] = [];
  words.forEach((word, index) => {
    word.forEach((inline, place) => {
      if (inline.kind !== 'text') return;
      const last = joined.at(-1);
      const text = (place > 0 ? '' : index > 0 ? ' ' : mark) + inline.text;
      if (last?.key === inline.key) joined[joined.length - 1] = { ...last, text: last.text + text };
      else joined.push({ ...inline, text });
    });
  });
  return joined;
}

function layOut(words: readonly Pieces[], text: string, isRtl: boolean): readonly Omit<Word, 'key'>[] {
  if (isRtl) return orderWords(words.flatMap(splitAfterFormula), isRtl);
  return hasRightToLeft(text) ? orderWords(words, isRtl) : words.map(toWord);
}

/** Splits inlines into lines at explicit breaks, and lines into words. `isRtl` holds for lines without letters. */
export function cutIntoLines(inlines: readonly Inline[], isRtl: boolean): readonly Line[] {
  const signs = inlines.reduce((sum, inline) => sum + (inline.kind === 'text' ? inline.text.length : 1), 0);
  if (signs > MAX_CHARACTERS) {
    const stretches = mergeTextRuns(inlines).map((part, key) => ({ key, parts: [part] }));
    return [{ key: 0, isRightToLeft: isRtl, words: stretches }];
  }
  const pieces = inlines.flatMap((inline): readonly Inline[] => {
    if (inline.kind === 'picture') return [inline];
    const texts = inline.text.split(SEPARATORS).filter(Boolean);
    return texts.map((text) => ({ ...inline, text }));
  });
  return splitAt('\n', pieces).map((line, key) => {
    const text = line.map(textOf).join('');
    const isLineRtl = hasLetter(text) ? isRightToLeft(text) : isRtl;
    const words = layOut(splitAt(' ', line), text, isLineRtl);
    return { key, isRightToLeft: isLineRtl, words: words.map((word, key) => ({ ...word, key })) };
  });
}
