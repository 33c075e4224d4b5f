/** The framework takes every sheet for as high as the screen: any pull, however short, seems to have closed a lower one. */
export function measureByContent(sheet: HTMLElement): void {
  const content = sheet.shadowRoot?.querySelector('.modal-wrapper');
  if (content) sheet.getBoundingClientRect = () => content.getBoundingClientRect();
}

/** A dialog is called by its title, else as the control that has opened it, else by what it says. */
export function nameOverlay(overlay: HTMLElement, opener: Element | null): void {
  const title =
    overlay.querySelector('h1:not([inert] *), h2:not([inert] *), h3:not([inert] *)')
    ?? (opener?.matches('button, ion-button, a') ? opener : overlay.querySelector('strong, p'));
  const dialog = overlay.shadowRoot?.querySelector('[role="dialog"]') ?? overlay;
  if (title) dialog.setAttribute('aria-label', title.getAttribute('aria-label') ?? title.textContent.trim());
}

/** Uncovers the page once the last panel has closed. When several close together the framework forgets to: it would stay hidden from screen readers, and couldn't scroll. */
export function uncover(): void {
  document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
  document.body.classList.remove('backdrop-no-scroll');
}

/** Nothing lies over the pop-up: no other one, also while that comes or goes, and no list or dialog that Ionic opened by itself. A closed one that stays has its place elsewhere. */
export function onTop(overlay: HTMLElement): boolean {
  const overlays = document.querySelectorAll(':is(ion-app, body) > :is(ion-modal, ion-popover, ion-alert, ion-action-sheet)');
  return (overlays[overlays.length - 1] ?? overlay) === overlay;
}

/** What floats at the foot of the screen stays free: a message stands above it. */
export function mainButton(): HTMLElement | undefined {
  return [...document.querySelectorAll<HTMLElement>('app-floating-button button, .docked')]
    .filter((button) => button.getClientRects().length)
    .at(-1);
}
