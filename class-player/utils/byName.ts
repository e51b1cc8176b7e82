/** A table in which every name is its own value: `byName('OPEN').OPEN` is "OPEN". */
export function byName<Name extends string>(...names: readonly Name[]): { readonly [Own in Name]: Own } {
  return Object.fromEntries(names.map((name) => [name, name])) as { readonly [Own in Name]: Own };
}

/** A table in which every value is its name in lower case. */
export function inLowerCase<Name extends string>(
  ...names: readonly Name[]
): { readonly [Own in Name]: Lowercase<Own> } {
  return Object.fromEntries(names.map((name) => [name, name.toLowerCase()])) as {
    readonly [Own in Name]: Lowercase<Own>;
  };
}
