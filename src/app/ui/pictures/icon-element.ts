const look = new CSSStyleSheet();
look.replaceSync(`
  :host { display: inline-block; inline-size: 1em; block-size: 1em; contain: layout style; fill: currentColor; box-sizing: content-box !important; }
  svg { display: block; inline-size: 100%; block-size: 100%; }
  .ionicon { stroke: currentColor; }
  .ionicon-fill-none { fill: none; }
  .ionicon-stroke-width { stroke-width: 32px; }
`);

/** Each drawing is read once. */
const drawings = new Map<string, DocumentFragment>();

function drawingOf(icon: string): Node {
  let drawing = drawings.get(icon);
  if (!drawing) {
    const template = document.createElement('template');
    template.innerHTML = icon.slice(icon.indexOf('<svg'));
    drawings.set(icon, (drawing = template.content));
  }
  return drawing.cloneNode(true);
}

/** An icon that is there at once. The framework's own element, in whose place it stands in the framework's fields too, draws each one later and twice. */
class IconElement extends HTMLElement {
  private drawn = '';

  constructor() {
    super();
    this.attachShadow({ mode: 'open' }).adoptedStyleSheets = [look];
  }

  get icon(): string {
    return this.drawn;
  }

  set icon(icon: string) {
    if (icon === this.drawn) return;
    this.drawn = icon;
    this.shadowRoot?.replaceChildren(drawingOf(icon));
  }
}

customElements.define('ion-icon', IconElement);
