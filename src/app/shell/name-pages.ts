/** The window is called by the title of the page in view. */
export function namePages(): void {
  document.addEventListener('ionViewDidEnter', ({ target }) => {
    const title = (target as Element).querySelector('h1')?.innerText;
    document.title = title ? `${title} – Vantu` : 'Vantu';
  }, { capture: true });
}
