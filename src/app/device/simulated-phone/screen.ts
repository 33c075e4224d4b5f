/*
 * Draws what the simulated phone itself shows above the app: modal dialogs and passing banners, in
 * plain DOM. A question is built on `panel`, and its buttons close it with a text that the dialog
 * keeps as `returnValue`; the promise given to the caller reads that text when the close event
 * comes. Notices and the phone's own messages share the `banners` map, through which a later call
 * can replace or remove them by number. Taps on notices go out through `noticeTaps`.
 */
import { Subject } from 'rxjs';
import type { FingerprintTexts } from '../fingerprint';
import type { Notice } from '../notices';

/** A dialog of the phone itself, above everything of the app. */
export function panel(label: string, css: string): HTMLDialogElement {
  const dialog = document.createElement('dialog');
  dialog.setAttribute('aria-label', label);
  dialog.style.cssText = `box-sizing:border-box;border:0;font:16px/1.5 system-ui,sans-serif;color:#223;${css}`;
  // A closed dialog leaves the document, so each one serves for a single showing. Its
  // `returnValue` can still be read by close listeners added later.
  dialog.addEventListener('close', () => dialog.remove());
  // Escape closes this dialog alone: the app's own panels listen for it too.
  dialog.addEventListener('keydown', (event) => event.stopPropagation());
  document.body.append(dialog);
  return dialog;
}

export function button(text: string, press: () => void, css = ''): HTMLButtonElement {
  const element = document.createElement('button');
  element.type = 'button';
  element.textContent = text;
  element.style.cssText = `min-height:48px;padding:0 20px;border:0;border-radius:24px;background:#0077b0;color:#fff;font:inherit;cursor:pointer;${css}`;
  element.addEventListener('click', press);
  return element;
}

function question(title: string, lines: string[] = []): HTMLDialogElement {
  const dialog = panel(title, 'width:min(360px,calc(100vw - 32px));padding:24px;border-radius:20px;');
  const heading = document.createElement('h2');
  heading.style.cssText = 'margin:0 0 8px;font:600 20px/1.3 system-ui,sans-serif;';
  heading.textContent = title;
  // Empty texts get no paragraph, so callers can pass optional ones as they are.
  dialog.append(heading, ...lines.filter(Boolean).map((line) => Object.assign(document.createElement('p'), { textContent: line })));
  return dialog;
}

function row(...buttons: HTMLElement[]): HTMLElement {
  const element = document.createElement('div');
  element.style.cssText = 'display:flex;justify-content:end;gap:12px;margin-block-start:24px;';
  element.append(...buttons);
  return element;
}

const quiet = 'background:#e6eef3;color:#223;';

/** Asks the person; true when the answer is yes. */
export function ask(title: string, lines: string[], yes: string, no?: string): Promise<boolean> {
  const dialog = question(title, lines);
  // Without `no` there is a single button, which suits a mere announcement.
  dialog.append(
    row(
      ...(no ? [button(no, () => dialog.close(), quiet)] : []),
      button(yes, () => dialog.close('yes')),
    ),
  );
  dialog.showModal();
  // Escape and the `no` button close without a value, which leaves `returnValue` empty and gives
  // false.
  return new Promise((resolve) => dialog.addEventListener('close', () => resolve(dialog.returnValue === 'yes')));
}

/** The number of the choice that the person makes, or -1. */
export function choose(title: string, choices: string[]): Promise<number> {
  const dialog = question(title);
  const list = choices.map((choice, index) =>
    button(
      choice,
      () => dialog.close(String(index)),
      `${quiet}display:block;width:100%;margin-block-start:12px;padding:10px 20px;text-align:start;`,
    ),
  );
  dialog.append(...list, row(button('Annuler', () => dialog.close(), quiet)));
  dialog.showModal();
  // The index travels as text. The first choice gives "0", which is truthy and becomes 0; a
  // dismissal leaves "", which falls back to -1.
  return new Promise((resolve) => dialog.addEventListener('close', () => resolve(Number(dialog.returnValue || -1))));
}

/** What a QR code in front of the camera would hold; "" when the person gives up. */
export function scanCode(prompt: string): Promise<string> {
  const dialog = question(prompt);
  const form = document.createElement('form');
  const label = document.createElement('label');
  const field = document.createElement('input');
  field.style.cssText =
    'box-sizing:border-box;display:block;width:100%;min-height:48px;margin-block-start:8px;padding:0 12px;border:1px solid #8698a5;border-radius:10px;font:inherit;';
  label.append('Contenu du code', field);
  // The click itself does nothing: the form's submit listener does the work, so that Enter in the
  // field counts too.
  const scan = button('Scanner', () => undefined);
  scan.type = 'submit';
  form.append(
    label,
    row(
      button('Annuler', () => dialog.close(), quiet),
      scan,
    ),
  );
  form.addEventListener('submit', (event) => {
    // Submitting would otherwise load another page and end the app.
    event.preventDefault();
    // An empty field gives "", the same answer as giving up.
    dialog.close(field.value);
  });
  dialog.append(form);
  dialog.showModal();
  return new Promise((resolve) => dialog.addEventListener('close', () => resolve(dialog.returnValue)));
}

/** The app is left: the phone's dark screen, from which it can be opened again. */
export function exitApp(): void {
  const screen = panel('Vantu est fermée', 'width:100vw;height:100dvh;max-width:none;max-height:none;background:#111;');
  // Escape asks to close a dialog through this event; refusing it keeps the dark screen up.
  screen.addEventListener('cancel', (event) => event.preventDefault());
  // Opening again loads the root address anew, so the app starts without anything it held in
  // memory.
  screen.append(
    button('Rouvrir Vantu', () => location.assign('/'), 'position:absolute;inset:0;margin:auto;width:max-content;height:48px;'),
  );
  screen.showModal();
}

/**
 * Notices by number, as banner elements or browser notifications; all that is asked of either is
 * `remove`. Entries stay after a notice has gone, since removing it twice does no harm.
 */
const banners = new Map<number, Pick<HTMLElement, 'remove'>>();

function banner(id: number, title: string, text: string, tap?: () => void): void {
  banners.get(id)?.remove();
  const element = document.createElement('div');
  element.setAttribute('role', 'status');
  // A popover goes to the top layer, where it also covers a modal dialog opened earlier. The
  // manual kind isn't closed by Escape or a click elsewhere, only by the timer, a tap or `remove`.
  element.popover = 'manual';
  element.style.cssText = `box-sizing:border-box;inset:72px 0 auto;margin:0 auto;width:min(380px,calc(100vw - 16px));padding:12px 16px;border:0;
    border-radius:16px;background:#fff;color:#223;box-shadow:0 4px 24px #0004;font:16px/1.4 system-ui,sans-serif;cursor:pointer;`;
  const heading = document.createElement('strong');
  heading.style.display = 'block';
  heading.textContent = title;
  element.append(heading, text);
  const timer = setTimeout(() => element.remove(), 4000);
  element.addEventListener('click', () => {
    clearTimeout(timer);
    element.remove();
    tap?.();
  });
  banners.set(id, element);
  document.body.append(element);
  element.showPopover();
}

/** What the phone, not the app, tells the person. */
export function say(text: string): void {
  // All these messages share number 0, so a new one takes the place of the last at once.
  banner(0, 'Téléphone simulé', text);
}

export const noticeTaps = new Subject<Notice['about']>();

export function showNotice({ id, title, text, sound, about }: Notice & { id: number }): boolean {
  const tap = () => noticeTaps.next(about);
  // A banner in a hidden tab would go unseen, so the browser's own notification is used there if
  // it is allowed. In every other case the banner is shown.
  if (document.hidden && 'Notification' in window && Notification.permission === 'granted') {
    // The number as tag makes the browser replace an earlier notification of the same number
    // instead of adding another.
    const notice = new Notification(title, { body: text, tag: String(id) });
    notice.onclick = () => {
      window.focus();
      tap();
    };
    banners.set(id, { remove: () => notice.close() });
  } else {
    banner(id, title, text, tap);
  }
  // Browsers may refuse sound before the person has touched the page; the notice then stays silent
  // and still counts as shown.
  if (sound) new Audio(sound).play().catch(() => undefined);
  return true;
}

export function removeNotice(id: number): void {
  banners.get(id)?.remove();
}

export function clearNotices(): void {
  for (const element of banners.values()) element.remove();
}

export async function call(number: string): Promise<void> {
  // The answer is dropped, because the button and Escape both end the call; the promise settles
  // when the dialog closes.
  await ask('Appel en cours', [number], 'Raccrocher');
}

export function touchReader({ title, subtitle, description, cancel }: FingerprintTexts): Promise<boolean> {
  // Pressing the yes button stands for a finger that is recognised; leaving the dialog in another
  // way gives false.
  return ask(title, [subtitle, description], 'Poser le doigt', cancel);
}

export const overlayGranted = () => localStorage.getItem('simulated-phone.overlay') === 'granted';

/**
 * A grant is stored and outlives a reload, so the question isn't put again. A refusal isn't
 * stored, and the next call asks once more.
 */
export async function requestOverlay(): Promise<boolean> {
  if (overlayGranted()) return true;
  const allowed = await ask('Superposition', ['Autoriser Vantu à s’afficher par-dessus les autres applications ?'], 'Autoriser', 'Refuser');
  if (allowed) localStorage.setItem('simulated-phone.overlay', 'granted');
  return allowed;
}

/**
 * A page can't open the browser's settings, so the person is told what to allow there; the promise
 * waits until the hint is closed.
 */
export async function showSettings(right: string): Promise<void> {
  await ask('Réglages', [`Autorisez ${right} pour cette page dans les réglages de votre navigateur.`], 'Terminé');
}
