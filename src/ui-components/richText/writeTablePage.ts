import { settings } from '@kovani/platform/settings';
import type { Look, TableStyle } from './look';

/** The page's size and the positions of its pressable elements. */
export interface TableMeasures {
  readonly width: number;
  readonly height: number;
  readonly spots: readonly Spot[];
}

export interface Spot {
  readonly left: number;
  readonly top: number;
  readonly width: number;
  readonly height: number;
  readonly picture?: string;
  readonly link?: string;
}

export interface TablePageProps {
  readonly html: string;
  readonly onMeasure: (measures: TableMeasures) => void;
}

/** Cell CSS: left-aligned text of the surrounding size, unless the caller overrides it. */
function cellRules(own: TableStyle | undefined, size: string): string {
  const font = own ?? { 'font-family': 'averta' };
  const cells = {
    ...font,
    'text-align': font['text-align'] ?? 'start',
    'font-size': font['font-size'] ?? size,
  };
  const declarations = Object.entries(cells).map(([name, value]) => `${name}:${value};`);
  const face = own ? '' : `@font-face{font-family:averta;src:url("${settings.textFont}")}`;
  return `td{${declarations.join('')}}${face}`;
}

/** An HTML page for one table. Its content security policy blocks scripts, frames, forms and requests. */
export function writeTablePage(table: string, look: Look): string {
  const { text, lineColor, linkColor, pictureFilter = 'none', pictureLimit, tableStyle } = look;
  const size = `${text.fontSize}px`;
  return `<!doctype html>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; img-src http: https: data:; font-src http: https:; style-src 'unsafe-inline'">
<style>
  body { margin: 0; color: ${String(text.color)}; font: ${size}/1.5 averta, sans-serif; -webkit-text-size-adjust: none; }
  body > div { width: fit-content; min-width: 100%; }
  table { border-collapse: collapse; }
  td, th { border: 1px solid ${lineColor}; min-width: 4em; padding: 6px 8px; text-align: start; unicode-bidi: plaintext; vertical-align: top; }
  p, ul, ol { margin: 0; }
  p, li { unicode-bidi: plaintext; }
  ul, ol { padding-left: 1.5em; }
  sup, sub { line-height: 0; }
  img { max-width: ${pictureLimit}px; height: auto; vertical-align: middle; filter: ${pictureFilter}; }
  [data-link] { color: ${linkColor}; text-decoration: underline; }
  ${cellRules(tableStyle, size)}
</style>
<div dir="auto">${table}</div>`;
}
