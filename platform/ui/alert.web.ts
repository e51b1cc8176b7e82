/*
 * Shows an alert as a `dialog` element built by hand and appended to the body, outside React. A
 * click on a button and the Escape key both end in `choose`, which takes the alert down before it
 * runs the button's handler. Each call has its own dialog and key listener.
 */
import type { AlertButton } from '../types';
import { CLOSE, dismissButton } from './alertButtons';
import { TAP_GUARD_TIME } from './TapGuard';

/** The page's colour scheme selects light or dark. */
const COLORS = {
  ground: 'light-dark(#ffffff, #262b33)',
  text: 'light-dark(#1f2937, #f3f4f6)',
  button: 'light-dark(#1d4ed8, #93b4ff)',
  danger: 'light-dark(#c81e1e, #ff9b9b)',
};

/**
 * Shows a system alert, with a single close button by default. The back key triggers the dismiss button, if
 * there is one.
 */
export function showAlert(title: string, message = '', buttons: readonly AlertButton[] = []): void {
  const dialog = element('dialog', {
    boxSizing: 'border-box',
    width: 'min(80%, 320px)',
    padding: '20px 20px 8px',
    border: 'none',
    outline: 'none',
    borderRadius: '12px',
    boxShadow: '0 0 0 100vmax rgba(0, 0, 0, 0.5)',
    font: '15px/21px sans-serif',
    background: COLORS.ground,
    color: COLORS.text,
  });
  dialog.setAttribute('role', 'alertdialog');
  dialog.setAttribute('aria-label', title);
  dialog.tabIndex = -1;

  const choose = (button: AlertButton) => {
    // The `true` has to match the one given when adding, or the listener would stay. Cleaning up
    // first lets the handler open another alert.
    document.removeEventListener('keydown', onKey, true);
    dialog.close();
    dialog.remove();
    button.onPress?.();
  };
  /** Runs before the page's other listeners, so that the dialog gets the back key. */
  const onKey = (event: KeyboardEvent) => {
    // A dialog that was taken out of the page in another way leaves its listener behind, which
    // then ignores the key.
    if (event.key !== 'Escape' || !dialog.isConnected) return;
    event.stopImmediatePropagation();
    // Keeps the browser from closing the dialog itself, which would bypass `choose`. With several
    // buttons and no cancel style, the key does nothing.
    event.preventDefault();
    const way = dismissButton(buttons);
    if (way) choose(way);
  };

  const row = element('div', {
    display: 'flex',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    marginTop: '12px',
    pointerEvents: 'none',
  });
  // The buttons inherit `none` from the row, so early taps miss them, while the keyboard still
  // works.
  setTimeout(() => {
    row.style.pointerEvents = '';
  }, TAP_GUARD_TIME);
  for (const button of buttons.length > 0 ? buttons : [CLOSE]) {
    const choice = element('button', BUTTON_STYLE, button.text);
    if (button.style === 'destructive') choice.style.color = COLORS.danger;
    choice.addEventListener('click', () => choose(button));
    row.append(choice);
  }
  dialog.append(
    element('div', { fontWeight: '600', fontSize: '18px' }, title),
    element('div', { marginTop: '8px', whiteSpace: 'pre-line' }, message),
    row,
  );
  document.body.append(dialog);
  document.addEventListener('keydown', onKey, true);
  // `showModal` throws unless the dialog is in the document. It may focus a button, so the focus
  // then moves to the dialog itself.
  dialog.showModal();
  dialog.focus();
}

const BUTTON_STYLE = {
  minHeight: '44px',
  padding: '0 12px',
  border: 'none',
  background: 'none',
  font: 'inherit',
  fontWeight: '600',
  cursor: 'pointer',
  color: COLORS.button,
};

function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  style: Partial<CSSStyleDeclaration>,
  text = '',
): HTMLElementTagNameMap[Tag] {
  const made = document.createElement(tag);
  // Set as text, so markup in a title or message shows literally.
  made.textContent = text;
  Object.assign(made.style, style);
  return made;
}
