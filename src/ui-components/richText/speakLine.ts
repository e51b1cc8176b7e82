import type { Inline, Script } from './blockTypes';

/** Marks for the layout only. */
const INVISIBLE = /[\u200e\u200f\u2060]/g;

const BLANK = ' blank ';

/** Follows an index, whose base can also have a power: "v₀²". */
const AFTER_INDEX = '\u2060 ';

function speakScript(text: string, { raise }: Script, before: string): string {
  const script = text.trim();
  const hasBase = /[^\s(]$/.test(before) || before.endsWith(AFTER_INDEX);
  if (raise < 0) return hasBase ? ` ${script}${AFTER_INDEX}` : ` ${script} `;
  if (/^(st|nd|rd|th)$/i.test(script)) return script;
  if (/^[o°∘]$/.test(script)) return '°';
  const isCharge = /^\d*[+−-]$/.test(script);
  return hasBase && !isCharge ? ` to the power of ${script} ` : ` ${script} `;
}

/**
 * What a screen reader says for a line whose text lacks what the eye sees: Android reads scripts and pictures apart from
 * the text around them. Undefined if the text alone says it.
 */
export function speakLine(inlines: readonly Inline[]): string | undefined {
  let spoken = '';
  let isPlain = true;
  for (const inline of inlines) {
    if (inline.kind === 'picture') {
      spoken += ` ${inline.alt || (inline.isFormula ? 'formula' : 'picture')} `;
      isPlain = false;
      continue;
    }
    const { text, marks } = inline;
    const isBlank = marks.underline && text.trim() === '';
    const said = marks.script
      ? speakScript(text, marks.script, spoken)
      : isBlank
        ? BLANK
        : text.replace(/_{2,}/g, BLANK);
    if (said !== text) isPlain = false;
    spoken += said;
  }
  if (isPlain) return undefined;
  return spoken
    .replace(INVISIBLE, '')
    .replace(/\s+/g, ' ')
    .replace(/ (?=[.,;:!?)।۔،])/g, '')
    .trim();
}
