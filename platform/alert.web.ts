/*
 * Builds a modal dialog from plain DOM elements and takes over the keyboard while it is open. A
 * click or Escape ends in choose, which takes the dialog down before it runs the button's action.
 */
import type { AlertButton } from './types';

export type { AlertButton } from './types';

const CLOSE: AlertButton = { text: 'OK' };

const COLORS = {
  light: { ground: '#ffffff', text: '#1f2937', button: '#1d4ed8' },
  dark: { ground: '#262b33', text: '#f3f4f6', button: '#93b4ff' },
};

/**
 * Numbers the dialogs, so that two open at once don't share the ids that their labels refer to.
 */
let dialogs = 0;

/** The system's dialog. Without buttons it has one that closes it. */
export function showAlert(title: string, message = '', buttons: readonly AlertButton[] = []): void {
  const choices = buttons.length ? buttons : [CLOSE];
  const colors = matchMedia('(prefers-color-scheme: dark)').matches ? COLORS.dark : COLORS.light;
  const focusedBefore = document.activeElement;
  const id = `alert-${dialogs++}`;

  const backdrop = box('div', {
    position: 'fixed',
    inset: '0',
    zIndex: '10000',
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    background: 'rgba(0, 0, 0, 0.5)',
  });
  const dialog = box('div', {
    width: 'min(80%, 320px)',
    padding: '20px 20px 8px',
    borderRadius: '12px',
    font: '15px/21px sans-serif',
    background: colors.ground,
    color: colors.text,
  });
  dialog.setAttribute('role', 'alertdialog');
  dialog.setAttribute('aria-modal', 'true');
  dialog.setAttribute('aria-labelledby', `${id}-title`);
  dialog.setAttribute('aria-describedby', `${id}-message`);

  const heading = box('div', { fontWeight: '600', fontSize: '18px' }, title);
  heading.id = `${id}-title`;
  const body = box('div', { marginTop: '8px', whiteSpace: 'pre-line' }, message);
  body.id = `${id}-message`;
  const row = box('div', {
    display: 'flex',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    marginTop: '12px',
  });

  // The action comes last: it may open another dialog, which then finds this one gone and the
  // focus back where it was.
  const choose = (button: AlertButton) => {
    document.removeEventListener('keydown', onKey, true);
    backdrop.remove();
    if (focusedBefore instanceof HTMLElement) focusedBefore.focus();
    button.onPress?.();
  };
  const elements = choices.map((button) => {
    const element = box('button', {
      minHeight: '44px',
      padding: '0 12px',
      border: 'none',
      background: 'none',
      font: 'inherit',
      fontWeight: '600',
      cursor: 'pointer',
      color: button.style === 'destructive' ? '#dc2626' : colors.button,
    });
    element.textContent = button.text;
    element.addEventListener('click', () => choose(button));
    return element;
  });

  /** Heard before everything else on the page, which the open dialog keeps from the keyboard. */
  const onKey = (event: KeyboardEvent) => {
    if (event.key === 'Escape') {
      event.stopImmediatePropagation();
      event.preventDefault();
      // Escape picks a lone button, or else the one styled 'cancel'. With several buttons and no
      // cancel the dialog stays open, and the key is still swallowed.
      const way = choices.length === 1 ? choices[0] : choices.find((button) => button.style === 'cancel');
      if (way) choose(way);
    } else if (event.key === 'Tab') {
      event.preventDefault();
      const at = elements.findIndex((element) => element.matches(':focus'));
      const step = event.shiftKey ? -1 : 1;
      // Wraps around at both ends. With three buttons, Tab on the last gives (2 + 1 + 3) % 3 = 0,
      // and Shift+Tab on the first gives (0 - 1 + 3) % 3 = 2.
      elements[(at + step + elements.length) % elements.length]?.focus();
    }
  };

  row.append(...elements);
  dialog.append(heading, body, row);
  backdrop.append(dialog);
  document.body.append(backdrop);
  document.addEventListener('keydown', onKey, true);
  // Works only once the dialog is in the document, because a detached element can't take the
  // focus.
  elements.at(-1)?.focus();
}

function box(tag: string, style: Partial<CSSStyleDeclaration>, text = ''): HTMLElement {
  const element = document.createElement(tag);
  element.textContent = text;
  // Styles are set in the order written, so fontWeight has to follow font, which resets it.
  Object.assign(element.style, style);
  return element;
}
