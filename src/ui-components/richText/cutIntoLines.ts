import { hasLetter, hasRightToLeft, RIGHT_TO_LEFT } from '@kovani/platform/text/direction';
import type { Inline, Letters, Line, Phrase, Picture, Word } from './blockTypes';
import { runsFromRight, splitDirections, splitLines } from './directions';
import { textOf } from './speakLine';

/** Paragraphs up to this many characters are laid out word by word. */
const MAX_CHARACTERS = 4000;

type Part = Letters | Picture | Phrase;

/** Merges adjacent text runs. Their keys never equal that of a picture. */
function mergeTextRuns(inlines: readonly (Inline | Part)[]): readonly Part[] {
  const parts: Part[] = [];
  inlines.forEach((inline, index) => {
    const last = parts.at(-1);
    if (inline.kind === 'picture') parts.push(inline);
    else if (inline.kind !== 'text') parts.push({ ...inline, key: -parts.length });
    else if (last?.kind === 'letters' && inlines[index - 1]?.kind === 'text')
      parts[parts.length - 1] = { ...last, runs: [...last.runs, inline] };
    else parts.push({ kind: 'letters', key: -parts.length, runs: [inline] });
  });
  return parts;
}

/** Splits at spaces. */
function splitWords(inlines: readonly (Inline | Part)[]): readonly Word[] {
  const words: (Inline | Part)[][] = [[]];
  for (const inline of inlines) {
    if (inline.kind !== 'text') words.at(-1)?.push(inline);
    else
      inline.text.split(' ').forEach((text, index) => {
        if (index > 0) words.push([]);
        if (text) words.at(-1)?.push({ ...inline, text });
      });
  }
  return words.filter((word) => word.length > 0).map((word, key) => ({ key, parts: mergeTextRuns(word) }));
}

/** A text view keeps its words in order. Where pictures stand between them, they need a row of their own. */
const toPhrase = (inlines: readonly Inline[]): readonly Part[] =>
  inlines.some(({ kind }) => kind === 'picture') && inlines.length > 1
    ? [{ kind: 'phrase', key: 0, words: splitWords(inlines) }]
    : mergeTextRuns(inlines);

/** A view with only a bracket would show it as in a line from the left. */
const turnBrackets = (inline: Inline): Inline =>
  inline.kind === 'picture'
    ? inline
    : {
        ...inline,
        text: inline.text.replace(/[^ ]+/g, (word) => (hasLetter(word) ? word : RIGHT_TO_LEFT + word)),
      };

function layOut(line: readonly Inline[], text: string, isFromRight: boolean): readonly Word[] {
  if (!isFromRight && !hasRightToLeft(text)) return splitWords(line);
  const stretches = splitDirections(line, isFromRight);
  return splitWords(
    stretches.flatMap<Inline | Part>(({ isOpposite, inlines }) =>
      isOpposite ? toPhrase(inlines) : isFromRight ? inlines.map(turnBrackets) : inlines,
    ),
  );
}

/** Splits inlines into lines at explicit breaks, and lines into words. `isFromRight` holds for lines without letters. */
export function cutIntoLines(inlines: readonly Inline[], isFromRight: boolean): readonly Line[] {
  const signs = inlines.reduce((sum, inline) => sum + (inline.kind === 'text' ? inline.text.length : 1), 0);
  if (signs > MAX_CHARACTERS) {
    const words = mergeTextRuns(inlines).map((part, key) => ({ key, parts: [part] }));
    return [{ key: 0, isRightToLeft: isFromRight, words }];
  }
  return splitLines(inlines)
    .filter((line) => line.length > 0)
    .map((line, key) => {
      const text = textOf(line);
      const isRightToLeft = hasLetter(text) ? runsFromRight(text) : isFromRight;
      return { key, isRightToLeft, words: layOut(line, text, isRightToLeft) };
    });
}
