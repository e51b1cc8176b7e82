/** Letters that are raised or lowered themselves, as in "10⁻³" and "H₂O". */
const SCRIPTS = /([²³¹⁰ⁱ⁴-ⁿʰ-ʸˡ-ˣᴬ-ᵛ]+|[₀-ₜᵢ-ᵥ]+)/;

const LOWERED = /[₀-ₜᵢ-ᵥ]/;

export const hasScripts = (text: string): boolean => SCRIPTS.test(text);

export interface WrittenPart {
  readonly text: string;
  readonly place?: 'above' | 'below';
}

/** Splits a text at such letters, and turns them into ordinary ones. */
export const splitScripts = (text: string): readonly WrittenPart[] =>
  text
    .split(SCRIPTS)
    .map((part, index) =>
      index % 2 === 0
        ? { text: part }
        : {
            text: part.normalize('NFKC'),
            place: LOWERED.test(part) ? ('below' as const) : ('above' as const),
          },
    )
    .filter((part) => part.text);
