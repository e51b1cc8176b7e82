/** What an area gets whose press must not take the focus from a text field. On a phone no press does. */
export const keepFocus = {};
