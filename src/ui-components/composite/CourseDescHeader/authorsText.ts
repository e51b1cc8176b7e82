const LONGEST = 32;

/** Two names, or as many of the first three as fit in a line, and how many more there are. */
export function authorsText(names: readonly string[]): string {
  const [first = '', ...others] = names;
  if (others.length === 1) return `${first} and ${others[0]}`;
  let text = first;
  let named = 1;
  for (const name of others.slice(0, 2)) {
    if (text.length + name.length > LONGEST) continue;
    text += `, ${name}`;
    named += 1;
  }
  return names.length > named ? `${text} and ${names.length - named} more` : text;
}
