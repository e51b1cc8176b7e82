import type { Inline, TextRun } from './blockTypes';

const UNBREAKABLE = /\u00a0+/;

/**
 * Two or three words are meant to stay on one line, as in "5 kg". Texts pasted from elsewhere have only
 * unbreakable spaces, and would run over the line's end.
 */
function letBreak(text: string): string {
  if (!UNBREAKABLE.test(text)) return text;
  return text
    .split(' ')
    .map((words) => {
      const parts = words.split(UNBREAKABLE);
      return parts.length > 3 ? parts.join(' ') : words;
    })
    .join(' ');
}

/** Underlined spaces are a gap to fill in. */
const withoutEnd = ({ text, marks }: TextRun) => (marks.underline ? text : text.trimEnd());

/** A paragraph's inlines without what nobody sees; none if that is all there is. */
export function finishLine(line: readonly Inline[]): readonly Inline[] {
  const last = line.findLastIndex((inline) => inline.kind === 'picture' || withoutEnd(inline) !== '');
  return line.slice(0, last + 1).map((inline, index) => {
    if (inline.kind === 'picture') return inline;
    return { ...inline, text: letBreak(index === last ? withoutEnd(inline) : inline.text) };
  });
}
