/** A browser moves the focus to what the pointer goes down on, unless that is told to leave it. */
export const keepFocus = { onMouseDown: (event: Event) => event.preventDefault() };
