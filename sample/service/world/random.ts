/** Choices that look random and are the same in every run for the same key. */
export interface Choices {
  integer(lowest: number, highest: number): number;
  one<Item>(list: readonly Item[]): Item;
  some<Item>(list: readonly Item[], count: number): Item[];
  likely(share: number): boolean;
}

export function choices(key: string): Choices {
  let state = 0x811c9dc5;
  // Folds the key into a 32-bit seed. Math.imul keeps the low bits that a plain product would
  // round away.
  for (const letter of key) state = Math.imul(state ^ (letter.codePointAt(0) ?? 0), 0x01000193);
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    // Lies between 0 and 1 but never reaches 1, so `integer` can't exceed `highest`.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
  const integer = (lowest: number, highest: number) => lowest + Math.floor(next() * (highest - lowest + 1));
  return {
    integer,
    one(list) {
      const chosen = list[integer(0, list.length - 1)];
      // An empty list ends up here, as integer(0, -1) gives 0.
      if (chosen === undefined) throw new Error(`Nothing to choose from for ${key}`);
      return chosen;
    },
    some(list, count) {
      // Splicing a copy spares the caller's list and draws no position twice.
      const left = [...list];
      return Array.from({ length: Math.min(count, list.length) }, () =>
        left.splice(integer(0, left.length - 1), 1),
      ).flat();
    },
    likely: (share) => next() < share,
  };
}
