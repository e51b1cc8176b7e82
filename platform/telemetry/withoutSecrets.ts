const SECRET_NAME = /token|jwt|password|passwd|secret|authorization|cookie|otp$|^otp|api[_-]?key/i;

/**
 * The queries of URLs and of paths (a signed one opens a file for anybody), the headers that sign a request, bearer
 * tokens, signed tokens, secret-looking keys in serialised objects, e-mail addresses and phone numbers. An object that
 * was serialised twice has backslashes before its quotes.
 */
const SECRET_TEXTS: readonly (readonly [RegExp, string])[] = [
  [/(?<![\w+.-])([a-z][\w+.-]*:\/\/[^\s?#"'<>]*)[?#][^\s"'<>]*/gi, '$1'],
  [/(?<=[\w/])[?#][\w.%-]+=[^\s"'<>]*/g, ''],
  [/((?:authorization|cookie)\\*["']?\s*[=:]\s*\\*["']?)[^"'\\\r\n]+/gi, '$1[removed]'],
  [/\b(bearer)\s+[^\s"',;]+/gi, '$1 [removed]'],
  [/\beyJ[\w-]+(?:\.[\w-]*)+/g, '[removed]'],
  [
    /(\b\w*(?:token|jwt|passwd|password|secret|otp|api[_-]?key)\\*["']?\s*[=:]\s*\\*["']?)[^&\s"',;}\\]+/gi,
    '$1[removed]',
  ],
  [/(?<![\w+.-])[\w+.-]+(?:@|%40)[\w-]+(?:\.[\w-]+)+/g, '[e-mail]'],
  // Times have other first digits or more of them, and ids have letters.
  [/(?<![\w+.-])(?:\+\d{10,13}|(?:\+\d{1,3}[ -]?)?[6-9]\d{9})(?!\w|\.\d)/g, '[phone]'],
];

const MAX_DEPTH = 5;
const MAX_TEXT_LENGTH = 2000;
const MAX_ENTRIES = 50;

/** Returns a depth-limited copy without tokens and contact details, safe to log or send as a diagnostic. */
export function withoutSecrets(value: unknown, depth = 0): unknown {
  if (typeof value === 'string') return cleanText(value);
  if (typeof value === 'function' || typeof value === 'symbol') return undefined;
  if (typeof value !== 'object' || value === null) return value;
  if (value instanceof Error) return cleanText(String(value));
  if (depth === MAX_DEPTH) return '[…]';
  if (Array.isArray(value)) {
    return value.slice(0, MAX_ENTRIES).map((entry) => withoutSecrets(entry, depth + 1));
  }
  const entries = Object.entries(value).slice(0, MAX_ENTRIES);
  return Object.fromEntries(
    entries.map(([name, entry]) => [
      name,
      SECRET_NAME.test(name) ? '[removed]' : withoutSecrets(entry, depth + 1),
    ]),
  );
}

export function cleanText(text: string): string {
  return SECRET_TEXTS.reduce(
    (cleaned, [pattern, replacement]) => cleaned.replace(pattern, replacement),
    text.slice(0, MAX_TEXT_LENGTH),
  );
}
