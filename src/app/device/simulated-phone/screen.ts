/** What the simulated phone shows over the app, in the element that it returns; `close` takes it away. */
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

/** The app is left: the phone's dark screen, from which it can be opened again. */
export function exitApp(): void {
  const screen = panel('Vantu est fermée', 'width:100vw;height:100dvh;max-width:none;max-height:none;background:#111;');
  screen.addEventListener('cancel', (event) => event.preventDefault());
  screen.append(button('Rouvrir Vantu · فتح التطبيق', () => location.assign('/'), 'position:absolute;inset:0;margin:auto;width:max-content;height:48px;'));
  screen.showModal();
}
