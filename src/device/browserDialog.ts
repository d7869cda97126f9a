/*
 * Asks a question in a modal dialog element and settles a promise with the choice: true for the
 * yes button or a submitted form, false for the no button. Buttons, form and Escape end in
 * `answer`, which takes the key listeners and the dialog away before it resolves. Without an
 * input, clicks on the buttons first pass a guard that holds back hasty ones.
 */
import { noteAnswer, startReading } from '@/device/unread';

type Dialog = {
  title: string;
  message?: string;
  input?: HTMLInputElement;
  yes: string;
  /**
   * Without it there is a single button, and Escape answers true.
   */
  no?: string;
  destructive?: boolean;
};

/**
 * The browser's stand-in for the phone's own dialogs. A modal dialog of the page lies above everything the
 * app draws, open sheets included, and keeps the keyboard to itself.
 */
export function browserDialog({ title, message, input, yes, no, destructive }: Dialog): Promise<boolean> {
  const dialog = element('dialog', STYLES.dialog);
  dialog.setAttribute('role', input ? 'dialog' : 'alertdialog');
  dialog.setAttribute('aria-label', title);
  const form = element('form', STYLES.form);
  form.append(element('strong', STYLES.title, title));
  if (message) form.append(element('span', STYLES.message, message));
  if (input) form.append(input);
  const buttons = element('div', STYLES.buttons);
  form.append(buttons);
  dialog.append(form);
  document.body.append(dialog);

  return new Promise(resolve => {
    const answer = (confirmed: boolean) => {
      window.removeEventListener('keydown', onEscape, true);
      window.removeEventListener('keyup', onEscape, true);
      dialog.close();
      dialog.remove();
      resolve(confirmed);
    };
    // The sheet below would close with the same key if it heard of it.
    const onEscape = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return;
      // Closed by the browser itself, the dialog would bypass `answer` and leave the promise
      // pending.
      event.preventDefault();
      event.stopPropagation();
      // Waits for the release: answering on the press would remove the listeners, and the keyup
      // would reach the sheet. `!no` is true for a notice without a refusal and false for a real
      // question.
      if (event.type === 'keyup') answer(!no);
    };
    window.addEventListener('keydown', onEscape, true);
    window.addEventListener('keyup', onEscape, true);

    if (no) {
      const refuse = element('button', STYLES.button, no);
      // A button in a form submits it by default, which would count as yes.
      refuse.type = 'button';
      refuse.onclick = () => answer(false);
      buttons.append(refuse);
    }
    buttons.append(element('button', destructive ? STYLES.destructive : STYLES.button, yes));
    const isRead = startReading();
    const holdBack = (event: MouseEvent) => {
      // A mouse is quick to hit what it aims at; the browser counts its double clicks.
      const isFinger = (event as PointerEvent).pointerType === 'touch';
      // A key press counts 0 clicks and a first click 1, so both pass; the second of a double
      // click counts 2 and is held back. A touch also waits until `isRead` says so.
      if (event.detail < 2 && (!isFinger || isRead())) return noteAnswer(event);
      // Keeps the yes button from submitting; stopping the event in the capture phase keeps it
      // from the no button's handler.
      event.preventDefault();
      event.stopPropagation();
    };
    // What is picked changes nothing by itself.
    if (!input) buttons.addEventListener('click', holdBack, true);
    form.onsubmit = event => {
      event.preventDefault();
      answer(true);
    };
    dialog.showModal();
  });
}

type Style = Partial<CSSStyleDeclaration>;

const BUTTON: Style = {
  font: 'inherit',
  fontWeight: '600',
  padding: '10px 14px',
  border: '0',
  borderRadius: '10px',
  background: 'none',
  cursor: 'pointer',
};
const STYLES = {
  dialog: {
    boxSizing: 'border-box',
    width: 'min(340px, calc(100vw - 48px))',
    padding: '22px 24px 12px',
    border: '0',
    borderRadius: '20px',
    font: '15px/21px -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif',
    color: 'light-dark(#14211B, #EEF2EE)',
    background: 'light-dark(#FFFFFF, #1E2A24)',
    // Dims the page around it.
    boxShadow: '0 0 0 100vmax rgba(0, 0, 0, 0.32)',
  },
  form: { display: 'flex', flexDirection: 'column', gap: '10px', margin: '0' },
  title: { fontSize: '18px', lineHeight: '24px', fontWeight: '600' },
  message: { whiteSpace: 'pre-line', color: 'light-dark(#55625B, #A9B5AE)' },
  buttons: { display: 'flex', justifyContent: 'flex-end', gap: '4px', margin: '8px -14px 0 0' },
  button: { ...BUTTON, color: 'light-dark(#1F5A45, #6FC794)' },
  destructive: { ...BUTTON, color: 'light-dark(#BF3318, #F0866F)' },
} satisfies Record<string, Style>;

function element<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, style: Style, text = '') {
  const made = document.createElement(tag);
  Object.assign(made.style, style);
  made.textContent = text;
  return made;
}
