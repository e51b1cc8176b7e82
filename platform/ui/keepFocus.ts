/** Props that stop a press from blurring a text input. Native needs none. */
export const keepFocus = {};
