interface Icon { el: HTMLElement; componentWillLoad(): void }

/**
 * An icon without a name of its own is decoration: a screen reader would call it "image".
 * The libraries bring more than one class for icons; the browser knows the one in use.
 */
export async function quietIcons(): Promise<void> {
  const icon = (await customElements.whenDefined('ion-icon')).prototype as unknown as Icon;
  const load = icon.componentWillLoad;
  icon.componentWillLoad = function (this: Icon) {
    if (!this.el.hasAttribute('aria-label')) this.el.ariaHidden = 'true';
    load.call(this);
  };
}
