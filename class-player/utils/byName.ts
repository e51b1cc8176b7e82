/** Builds a string enum: `byName('OPEN').OPEN` is "OPEN". */
export function byName<Name extends string>(...names: readonly Name[]): { readonly [Own in Name]: Own } {
  return Object.fromEntries(names.map((name) => [name, name])) as { readonly [Own in Name]: Own };
}

/** Like `byName`, with lower-case values. */
export function inLowerCase<Name extends string>(
  ...names: readonly Name[]
): { readonly [Own in Name]: Lowercase<Own> } {
  return Object.fromEntries(names.map((name) => [name, name.toLowerCase()])) as {
    readonly [Own in Name]: Lowercase<Own>;
  };
}
