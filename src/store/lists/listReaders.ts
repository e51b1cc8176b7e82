/** A view whose reader would lose their place if rows moved. */
interface ListReader {
  /** The list that it shows now. */
  readonly listId: string | undefined;
}

/** The views that are scrolled down, or that offer newer rows instead of showing them unasked. */
export const listReaders = new Set<ListReader>();

export const isBeingRead = (id: string | undefined) =>
  [...listReaders].some(({ listId }) => listId !== undefined && listId === id);
