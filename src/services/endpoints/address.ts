type AddressValue = string | number | boolean | null | undefined;

/**
 * Builds a server path from a template; every inserted value is encoded, so that no value can add a
 * parameter or a path segment of its own: path`v1/goals/${goalUid}/?filter=${filter}`.
 */
export function path(parts: TemplateStringsArray, ...values: readonly AddressValue[]): string {
  return parts.reduce((address, part, index) => address + encode(values[index - 1]) + part);
}

function encode(value: AddressValue): string {
  return encodeURIComponent(value ?? '');
}

/** A further parameter of the query, left out when it has no value. */
export const optional = (name: string, value: AddressValue) => (value ? path`&${name}=${value}` : '');
