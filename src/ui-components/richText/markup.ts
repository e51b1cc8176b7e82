type Values = Readonly<Record<string, string | undefined>>;

/** A tag as it stands in the markup; `style` holds the declarations of its attribute by their names. */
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

/** A web address as it can be opened from anywhere; nothing for a script, a file or anything else. */
export function webAddress(address = ''): string | undefined {
  const whole = address.trim().replace(/^\/\//, 'https://');
  return /^https?:\/\/[^/]/i.test(whole) ? whole : undefined;
}

/** Pictures come from the web or stand in the text itself. */
export function pictureAddress(address = ''): string | undefined {
  const isData = /^\s*data:image\/[\w.+-]+[;,]/i.test(address);
  return isData ? address.trim() : webAddress(address);
}
