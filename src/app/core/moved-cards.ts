/** The cards of lists. Who makes a new list makes them articles: others aren't guarded. */
const card = 'article, [app-conversation-card]';

/**
 * Tells since when the cards around a hit lie as they do. On a slow line an answered card goes late, and a patient leaves when he likes: the others
 * move, down too where the page is at its end, and nobody has meant the one that lies under his finger since.
 *
 * A new list surprises nobody, nor does its next part, nor what comes within a moment (`soon`) of scrolling, typing or a tap beside the cards.
 */
export function watchCards(soon: number): (hit: Element) => number {
  /** The cards of each page, when they last moved, and from which on. */
  const pages = new WeakMap<Element, { cards: Element[]; moved: number; from: number }>();
  const app = document.documentElement;
  /** When the person last did something that may bring other cards. */
  let askedAt = -soon;

  for (const act of ['mousedown', 'input', 'ionScroll'])
    addEventListener(act, ({ target }) => (askedAt = (target as Element).closest(card) ? -soon : performance.now()), true);

  new MutationObserver(() => {
    const now = performance.now();
    for (const page of app.querySelectorAll('ion-content')) {
      const { cards: before, ...last } = pages.get(page) ?? { cards: [], moved: -soon, from: 0 };
      const cards = [...page.querySelectorAll(card)];
      const changed = before.findIndex((one, place) => one !== cards[place]);
      const stay = !cards.length || changed < 0 || now - askedAt < soon;
      // Those above stay, unless the page has become shorter.
      pages.set(page, { cards, ...(stay ? last : { moved: now, from: cards.length < before.length ? 0 : changed }) });
    }
  }).observe(app, { childList: true, subtree: true });

  return (hit) => {
    const [one, page] = [hit.closest(card), pages.get(hit.closest('ion-content') ?? hit)];
    return one && page && page.cards.indexOf(one) >= page.from ? page.moved : -soon;
  };
}
