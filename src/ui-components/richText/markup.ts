type Values = Readonly<Record<string, string | undefined>>;

/** A parsed HTML tag; `style` holds its inline CSS declarations by property name. */
export interface Tag {
  readonly name: string;
  readonly attributes: Values;
  readonly style: Values;
}

export const readTag = (name: string, attributes: Values): Tag => ({
  name,
  attributes,
  style: attributes.style ? readStyle(attributes.style) : {},
});

export function readStyle(text: string): Values {
  const declarations = text.split(';').map((declaration) => {
    const [name = '', ...value] = declaration.split(':');
    return [name.trim().toLowerCase(), value.join(':').trim().toLowerCase()];
  });
  return Object.fromEntries(declarations);
}

/** An absolute web URL; undefined for scripts, files and any other scheme. */
export function toWebUrl(url = ''): string | undefined {
  const whole = url.trim().replace(/^\/\//, 'https://');
  return /^https?:\/\/[^/]/i.test(whole) ? whole : undefined;
}

/** Image sources must be web URLs or data URIs. */
export function toImageUrl(url = ''): string | undefined {
  const isData = /^\s*data:image\/[\w.+-]+[;,]/i.test(url);
  return isData ? url.trim() : toWebUrl(url);
}
