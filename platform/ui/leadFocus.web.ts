export const focusedPlaces = (): readonly Element[] => [document.activeElement ?? document.body];

/** Whether no element has the focus, or one that is covered and about to lose it. */
export const isFocusFree = (): boolean => {
  const { activeElement, body } = document;
  return !activeElement || activeElement === body || activeElement.closest('[inert]') !== null;
};

export function leadFocus(view: unknown, yields: boolean) {
  if (view instanceof HTMLElement && !(yields && !isFocusFree())) view.focus({ preventScroll: true });
}
