import type { IonContent } from '@ionic/angular/ion-content';
import type { IonHeader } from '@ionic/angular/ion-header';

/** A page's scrolling region: `#content` on its `ion-content`, or an element that tells of its scrolling in the same way. */
export type ScrollArea = IonContent | HTMLElement;

/** The framework's wrappers keep their element to themselves, and only the element emits the scroll events. */
export function elementOf(piece: IonContent | IonHeader | HTMLElement): HTMLElement {
  return piece instanceof HTMLElement ? piece : (piece as IonContent)['el'];
}

/** Returns the way to stop listening. */
export function onScroll<T>(
  area: ScrollArea,
  event: 'ionScrollStart' | 'ionScroll' | 'ionScrollEnd',
  handle: (detail: T) => void,
): () => void {
  const element = elementOf(area);
  const listener = (scroll: Event) => handle((scroll as CustomEvent<T>).detail);
  element.addEventListener(event, listener);
  return () => element.removeEventListener(event, listener);
}

/** An `ion-content`, or an element that stands in for one. */
export const scrollAreas = 'ion-content, .ion-content-scroll-host';

/** What scrolls around an element. */
export async function scrollerOf(element: Element): Promise<HTMLElement | null> {
  const area = element.closest<HTMLElement>(scrollAreas);
  return area && 'getScrollElement' in area ? (area as HTMLIonContentElement).getScrollElement() : area;
}

/** Scrolls back to the first row of a list whose beginning has left the view. What is pinned above it is its `scroll-margin-block-start`. */
export async function toFirstRow(list: HTMLElement): Promise<void> {
  const scroller = await scrollerOf(list);
  if (!scroller) return;
  const pinned = parseFloat(getComputedStyle(list).scrollMarginBlockStart) || 0;
  const hidden = scroller.getBoundingClientRect().top + pinned - list.getBoundingClientRect().top;
  if (hidden > 0) scroller.scrollTop -= hidden;
}
