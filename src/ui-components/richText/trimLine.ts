import type { Inline, TextRun } from './blockTypes';

const UNBREAKABLE = /\u00a0+/;

/**
 * Keeps non-breaking spaces between two or three words, as in "5 kg". Pasted text can have only non-breaking
 * spaces, and would overflow the line.
 */
function allowLineBreaks(text: string): string {
  if (!UNBREAKABLE.test(text)) return text;
  return text
    .split(' ')
    .map((words) => {
      const parts = words.split(UNBREAKABLE);
      return parts.length > 3 ? parts.join(' ') : words;
    })
    .join(' ');
}

/** Underlined spaces are a fill-in-the-blank gap. */
const trimmedText = ({ text, marks }: TextRun) => (marks.underline ? text : text.trimEnd());

/** Trims invisible content from a paragraph's inlines; empty if nothing visible remains. */
export function trimLine(line: readonly Inline[]): readonly Inline[] {
  const last = line.findLastIndex((inline) => inline.kind === 'picture' || trimmedText(inline) !== '');
  return line.slice(0, last + 1).map((inline, index) => {
    if (inline.kind === 'picture') return inline;
    return { ...inline, text: allowLineBreaks(index === last ? trimmedText(inline) : inline.text) };
  });
}
