/** Browsers move focus on mousedown unless the default is prevented. */
export const keepFocus = { onMouseDown: (event: Event) => event.preventDefault() };
