import { Parser } from 'htmlparser2';

/** Converts HTML to plain text. */
export function plainText(html: string): string {
  const texts: string[] = [];
  const parser = new Parser({
    onopentagname: (name) => void (BREAKS.has(name) && texts.push(' ')),
    ontext: (text) => void texts.push(text),
  });
  parser.end(html);
  return texts.join('').replace(/\s+/g, ' ').trim();
}

const BREAKS = new Set(['br', 'div', 'li', 'p', 'td', 'th']);
