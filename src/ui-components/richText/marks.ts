import type { Marks, Script } from './blockTypes';
import { type Tag, toWebUrl } from './markup';

const BOLD: Marks = { bold: true };
const ITALIC: Marks = { italic: true };
const UNDERLINE: Marks = { underline: true };
const STRUCK: Marks = { struck: true };
const CODE: Marks = { code: true };
const TITLE: Marks = { bold: true, title: true };
export const ABOVE: Marks = { script: { size: 0.7, raise: 0.4 } };
export const BELOW: Marks = { script: { size: 0.7, raise: -0.2 } };

const BY_TAG = new Map(
  Object.entries({
    b: BOLD,
    strong: BOLD,
    dt: BOLD,
    i: ITALIC,
    em: ITALIC,
    cite: ITALIC,
    dfn: ITALIC,
    var: ITALIC,
    u: UNDERLINE,
    ins: UNDERLINE,
    s: STRUCK,
    strike: STRUCK,
    del: STRUCK,
    code: CODE,
    kbd: CODE,
    pre: CODE,
    samp: CODE,
    tt: CODE,
    h1: TITLE,
    h2: TITLE,
    h3: BOLD,
    h4: BOLD,
    h5: BOLD,
    h6: BOLD,
    sup: ABOVE,
    sub: BELOW,
  }),
);

/** Some editors write formatting as inline styles. Colours, fonts and sizes are left to the theme. */
function marksOfStyle(style: Tag['style']): Marks {
  const weight = style['font-weight'] ?? '';
  const line = `${style['text-decoration']} ${style['text-decoration-line']}`;
  const place = style['vertical-align'];
  return {
    ...(/^(bold|[6-9]00)/.test(weight) && BOLD),
    ...(/^(normal|400)/.test(weight) && { bold: false }),
    ...(style['font-style'] === 'italic' && ITALIC),
    ...(line.includes('underline') && UNDERLINE),
    ...(line.includes('line-through') && STRUCK),
    ...(place === 'super' && ABOVE),
    ...(place === 'sub' && BELOW),
  };
}

/** The formatting inside a tag, given the inherited formatting. */
export function marksInside({ name, attributes, style }: Tag, around: Marks): Marks {
  const link = name === 'a' ? toWebUrl(attributes.href) : undefined;
  const ofTag = BY_TAG.get(name);
  if (!ofTag && !link && !attributes.style) return around;
  const own: Marks = { ...ofTag, ...marksOfStyle(style), ...(link && { link }) };
  return { ...around, ...own, script: own.script ? nestScript(around.script, own.script) : around.script };
}

/** Nested superscripts get smaller and higher, down to a minimum readable size. */
function nestScript(around: Script | undefined, script: Script): Script {
  if (!around) return script;
  if (around.size < 0.5) return around;
  return { size: around.size * script.size, raise: around.raise + around.size * script.raise, around };
}
