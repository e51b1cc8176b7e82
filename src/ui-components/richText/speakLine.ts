import type { Inline } from './blockTypes';
import { ABOVE, BELOW } from './marks';
import { speakLatex } from './speakLatex';
import { addScript, SEPARATOR } from './speakScript';
import { hasScripts, splitScripts } from './writtenScripts';

/** Marks for the layout only. */
const INVISIBLE = /[\u200e\u200f\u2060\u2063\u2066\u2069]/g;

/** A gap to be filled. */
const BLANK = /_{2,}/g;

/** Nobody could follow a longer formula by ear. */
const MAX_LATEX = 1000;

export const textOf = (line: readonly Inline[]): string =>
  line.map((inline) => (inline.kind === 'text' ? inline.text : '')).join('');

const depthOf = (inline: Inline | undefined): number => {
  let depth = 0;
  let script = inline?.kind === 'text' ? inline.marks.script : undefined;
  for (; script; script = script.around) depth += 1;
  return depth;
};

function scriptAt(inline: Inline | undefined, depth: number) {
  let script = inline?.kind === 'text' ? inline.marks.script : undefined;
  for (let above = depthOf(inline) - depth - 1; above > 0; above -= 1) script = script?.around;
  return depthOf(inline) > depth ? script : undefined;
}

function splitWrittenScripts(inline: Inline): readonly Inline[] {
  if (inline.kind === 'picture' || inline.marks.script || !hasScripts(inline.text)) return [inline];
  return splitScripts(inline.text).map(({ text, place }) => ({
    ...inline,
    text,
    marks: { ...inline.marks, ...(place && (place === 'above' ? ABOVE : BELOW)) },
  }));
}

/** Whether it parts a fraction that is written with scripts, as in "12 ¹/₂". */
const isSlash = (inline: Inline | undefined, bottom: Inline | undefined = inline) =>
  inline?.kind === 'text' && /^[/⁄]$/.test(inline.text) && (bottom === inline || depthOf(bottom) > 0);

function speakInlines(inlines: readonly Inline[], depth = 0): string {
  let spoken = '';
  for (let at = 0; at < inlines.length; ) {
    const inline = inlines[at] as Inline;
    const script = scriptAt(inline, depth);
    // The number in "of ¹⁴C" is no power of "of".
    const last = inlines[at - 1];
    if (last?.kind === 'text' && /[\p{L}\p{M},]\s+$/u.test(last.text.slice(-9))) spoken += SEPARATOR;
    if (script) {
      const start = at;
      while (scriptAt(inlines[at], depth)?.raise === script.raise) at += 1;
      const place = script.raise > (script.around?.raise ?? 0) ? 'above' : 'below';
      const inside = speakInlines(inlines.slice(start, at), depth + 1).trim();
      const isPart = place === 'above' ? isSlash(inlines[at], inlines[at + 1]) : isSlash(inlines[start - 1]);
      spoken = isPart ? `${spoken} ${inside} ` : addScript(spoken, place, inside);
      continue;
    }
    if (inline.kind === 'text')
      spoken +=
        inline.text.trim() === '' && inline.marks.underline
          ? ' blank '
          : inline.marks.code
            ? inline.text
            : (depth > 0 ? inline.text.replaceAll('-', '−') : inline.text).replace(BLANK, ' blank ');
    else if (inline.latex && inline.latex.length < MAX_LATEX && (!inline.alt || inline.alt === inline.latex))
      spoken = `${speakLatex(inline.latex, `${spoken} `)} `;
    else spoken += ` ${inline.alt || 'picture'} `;
    at += 1;
  }
  return spoken;
}

const tidy = (spoken: string) =>
  spoken
    .replace(INVISIBLE, '')
    .replace(/\s+/g, ' ')
    .replace(/ (?=[,;:!?)।۔،]|\.(?!\d))|(?<=end of [a-z]+),(?=\s*(,|$))/g, '')
    .trim();

const isBlank = (inline: Inline) => inline.kind === 'text' && inline.text.trim() === '';

/** Links don't count: all of them are. */
const isUnderlined = (inline: Inline) =>
  inline.kind === 'text' && inline.marks.underline === true && !inline.marks.link && !isBlank(inline);

/** Says which words are underlined, since questions ask for them. */
function nameUnderlined(line: readonly Inline[]): readonly Inline[] {
  if (line.every((inline) => isUnderlined(inline) || isBlank(inline))) return line;
  return line.map((inline) => {
    if (inline.kind === 'picture' || inline.marks.script || !isUnderlined(inline)) return inline;
    const text = inline.text.trim();
    return { ...inline, text: ` underlined ${text}${/\s/.test(text) ? ', end of underline,' : ''} ` };
  });
}

/** Most lines are, so this keeps long lists quick. */
const isPlain = (inline: Inline) =>
  inline.kind === 'text' &&
  !inline.marks.script &&
  !inline.marks.underline &&
  !inline.text.includes('__') &&
  !hasScripts(inline.text);

/** What a screen reader says for a line. Undefined if its text alone says it: Android reads scripts apart from it. */
export function speakLine(line: readonly Inline[]): string | undefined {
  if (line.every(isPlain)) return undefined;
  const spoken = tidy(speakInlines(nameUnderlined(line).flatMap(splitWrittenScripts)));
  const isText = line.every((inline) => inline.kind === 'text' && !inline.marks.script);
  return isText && spoken === tidy(textOf(line)) ? undefined : spoken;
}
