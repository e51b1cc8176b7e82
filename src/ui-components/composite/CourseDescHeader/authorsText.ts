import { inserted } from '@kovani/platform/text/direction';

const MAX_LENGTH = 32;

/** Two names, or as many of the first three as fit on a line, plus the count of the rest. */
export function authorsText(names: readonly string[]): string {
  const [first = '', ...others] = names.map(inserted);
  if (others.length === 1) return `${first} and ${others[0]}`;
  let text = first;
  let named = 1;
  for (const name of others.slice(0, 2)) {
    if (text.length + name.length > MAX_LENGTH) continue;
    text += `, ${name}`;
    named += 1;
  }
  return names.length > named ? `${text} and ${names.length - named} more` : text;
}
