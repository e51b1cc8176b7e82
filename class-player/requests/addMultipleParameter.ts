type Parameters = Readonly<Record<string, string | number | boolean>>;

/** The address with these query parameters; they replace those of the same names. */
export function addMultipleParameter(address: string, parameters: Parameters): string {
  const [place = '', query = ''] = address.split(/\?(.*)/s);
  const added = new Map(
    Object.entries(parameters).map(([name, value]) => [encodeURIComponent(name), encodeURIComponent(value)]),
  );
  const kept = query.split('&').filter((pair) => pair && !added.has(pair.split('=', 1)[0] ?? ''));
  return `${place}?${[...kept, ...[...added].map((pair) => pair.join('='))].join('&')}`;
}
