import { Subject } from 'rxjs';
import type { Notice } from '../notices';
import type { FingerprintTexts } from '../fingerprint';

/** A dialog of the phone itself, above everything of the app. */
export function panel(label: string, css: string): HTMLDialogElement {
  const dialog = document.createElement('dialog');
  dialog.setAttribute('aria-label', label);
  dialog.style.cssText = `box-sizing:border-box;border:0;font:16px/1.5 system-ui,sans-serif;color:#223;${css}`;
  dialog.addEventListener('close', () => dialog.remove());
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

/** Asks the person; gives what stands in the fields in the end, or null when the answer is no. */
export function ask(title: string, lines: string[], yes: string, no?: string, fields: Record<string, string> = {}): Promise<string[] | null> {
  const dialog = panel(title, 'width:min(360px,calc(100vw - 32px));padding:24px;border-radius:20px;');
  const heading = document.createElement('h2');
  heading.style.cssText = 'margin:0 0 8px;font:600 20px/1.3 system-ui,sans-serif;';
  heading.textContent = title;
  const texts = lines.filter(Boolean).map((line) => Object.assign(document.createElement('p'), { textContent: line }));
  const inputs = Object.entries(fields).map(([name, value]) => {
    const input = Object.assign(document.createElement('input'), { value });
    input.style.cssText = 'display:block;box-sizing:border-box;width:100%;height:48px;padding:0 12px;border:1px solid #9ab;border-radius:10px;font:inherit;';
    const label = document.createElement('label');
    label.style.cssText = 'display:block;margin-block-start:12px;';
    label.append(name, input);
    return { label, input };
  });
  const row = document.createElement('div');
  row.style.cssText = 'display:flex;justify-content:end;gap:12px;margin-block-start:24px;';
  return new Promise((resolve) => {
    dialog.addEventListener('close', () => resolve(dialog.returnValue === 'yes' ? inputs.map(({ input }) => input.value.trim()) : null));
    if (no) row.append(button(no, () => dialog.close(), 'background:#e6eef3;color:#223;'));
    row.append(button(yes, () => dialog.close('yes')));
    dialog.append(heading, ...texts, ...inputs.map(({ label }) => label), row);
    dialog.showModal();
  });
}

/** The app is left: the phone's dark screen, from which it can be opened again. */
export function exitApp(): void {
  const screen = panel('Vantu est fermée', 'width:100vw;height:100dvh;max-width:none;max-height:none;background:#111;');
  screen.addEventListener('cancel', (event) => event.preventDefault());
  screen.append(button('Rouvrir Vantu', () => location.assign('/'), 'position:absolute;inset:0;margin:auto;width:max-content;height:48px;'));
  screen.showModal();
}

const banners = new Map<number, HTMLElement>();

function banner(id: number, title: string, text: string, tap?: () => void): void {
  banners.get(id)?.remove();
  const element = document.createElement('div');
  element.setAttribute('role', 'status');
  element.popover = 'manual';
  element.style.cssText = `box-sizing:border-box;inset:8px 0 auto;margin:0 auto;width:min(380px,calc(100vw - 16px));padding:12px 16px;border:0;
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
  banner(0, 'Téléphone simulé', text);
}

export const noticeTaps = new Subject<number>();

export function showNotice({ id, title, text, sound }: Notice): boolean {
  const tap = () => noticeTaps.next(id);
  if (document.hidden && 'Notification' in window && Notification.permission === 'granted') {
    new Notification(title, { body: text, tag: String(id) }).onclick = () => {
      window.focus();
      tap();
    };
  } else {
    banner(id, title, text, tap);
  }
  if (sound) new Audio(sound).play().catch(() => undefined);
  return true;
}

export async function call(number: string): Promise<void> {
  await ask('Appel en cours', [number], 'Raccrocher');
}

export async function touchReader({ title, subtitle, description, cancel }: FingerprintTexts): Promise<boolean> {
  return (await ask(title, [subtitle, description], 'Poser le doigt', cancel)) !== null;
}

export const overlayGranted = () => localStorage.getItem('simulated-phone.overlay') === 'granted';

export async function requestOverlay(): Promise<boolean> {
  if (overlayGranted()) return true;
  const answer = await ask('Superposition', ['Autoriser Vantu à s’afficher par-dessus les autres applications ?'], 'Autoriser', 'Refuser');
  if (answer) localStorage.setItem('simulated-phone.overlay', 'granted');
  return answer !== null;
}

export async function showLocationSettings(): Promise<void> {
  await ask('Réglages : localisation', ['Autorisez la position pour cette page dans les réglages de votre navigateur.'], 'Terminé');
}
