/** Servers send one id as a number here and as text there. */
export const isSameId = (one: string | number | undefined, other: string | number | undefined): boolean =>
  String(one) === String(other);
