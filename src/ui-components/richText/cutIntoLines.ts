import { hasLetter, isRightToLeft, LEFT_TO_RIGHT, RIGHT_TO_LEFT } from '@kovani/platform/text/direction';
import type { Inline, Letters, Line, Picture } from './blockTypes';

/** Paragraphs up to this many characters are laid out word by word. */
const MAX_CHARACTERS = 4000;

const SEPARATORS = /([ \n])/;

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

type WordKind = 'own' | 'foreign' | 'number' | 'sign' | 'picture';

/** `foreign` words run against the line's direction. */
function kindOf(word: readonly Inline[], isRtl: boolean): WordKind {
  if (word.some(({ kind }) => kind === 'picture')) return 'picture';
  const text = word.map(textOf).join('');
  if (hasLetter(text)) return isRightToLeft(text) === isRtl ? 'own' : 'foreign';
  return /\d/.test(text) ? 'number' : 'sign';
}

/**
 * Joins words such as "DNA replication" in an Urdu line. The line lays its words out in its own direction, so the text
 * view has to order these. The mark at their start keeps the line's direction for punctuation.
 */
function joinForeignWords(words: readonly (readonly Inline[])[], isRtl: boolean) {
  const joined: (readonly Inline[])[] = [];
  let next = 0;
  while (next < words.length) {
    const first = next;
    let end = first + 1;
    if (kindOf(words[first] ?? [], isRtl) === 'foreign') {
      for (let at = end; at < words.length; at += 1) {
        const kind = kindOf(words[at] ?? [], isRtl);
        if (kind === 'own' || kind === 'picture') break;
        if (kind !== 'sign') end = at + 1;
      }
      joined.push(joinWords(words.slice(first, end), isRtl ? RIGHT_TO_LEFT : LEFT_TO_RIGHT));
    } else joined.push(words[first] ?? []);
    next = end;
  }
  return joined;
}

function joinWords(words: readonly (readonly Inline[])[], start: string): readonly Inline[] {
  const phrase: Inline[] = [];
  words.forEach((word, index) => {
    word.forEach((inline, place) => {
      const last = phrase.at(-1);
      const text = (place > 0 ? '' : index > 0 ? ' ' : start) + textOf(inline);
      if (last?.kind === 'text' && last.key === inline.key)
        phrase[phrase.length - 1] = { ...last, text: last.text + text };
      else phrase.push({ ...inline, text } as Inline);
    });
  });
  return phrase;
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
    const words = joinForeignWords(splitAt(' ', line), isLineRtl);
    return {
      key,
      isRightToLeft: isLineRtl,
      words: words.map((word, key) => ({ key, parts: mergeTextRuns(word) })),
    };
  });
}
