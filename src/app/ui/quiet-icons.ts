import { IonIcon } from 'ionicons/components/ion-icon.js';

interface IconPrototype { el: HTMLElement; componentWillLoad(): void }

/** An icon without a name of its own is decoration: a screen reader would call it "image". */
export function quietIcons(): void {
  const icon = IonIcon.prototype as unknown as IconPrototype;
  const load = icon.componentWillLoad;
  icon.componentWillLoad = function (this: IconPrototype) {
    if (!this.el.hasAttribute('aria-label')) this.el.ariaHidden = 'true';
    load.call(this);
  };
}
