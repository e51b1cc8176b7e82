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

/** Splits inlines into lines at explicit breaks, and lines into words. */
export function cutIntoLines(inlines: readonly Inline[]): readonly Line[] {
  const signs = inlines.reduce((sum, inline) => sum + (inline.kind === 'text' ? inline.text.length : 1), 0);
  if (signs > MAX_CHARACTERS) {
    const stretches = mergeTextRuns(inlines).map((part, key) => ({ key, parts: [part] }));
    return [{ key: 0, words: stretches }];
  }
  const pieces = inlines.flatMap((inline): readonly Inline[] => {
    if (inline.kind === 'picture') return [inline];
    const texts = inline.text.split(SEPARATORS).filter(Boolean);
    return texts.map((text) => ({ ...inline, text }));
  });
  return splitAt('\n', pieces).map((line, key) => ({
    key,
    words: splitAt(' ', line).map((word, key) => ({ key, parts: mergeTextRuns(word) })),
  }));
}
