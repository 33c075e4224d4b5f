import type { PageEvents, PageOptions } from '../page-browser';
import { openLink } from '../web-address';
import { button, panel } from './screen';

/** What the sandbox has beside the app. Any other address of this origin is a page of the platform's site, which lies under `/web` here. */
const outside = /^\/(web|sandbox|outside|meet)\//;

/** The in-app browser: a frame for the sandbox's pages, a new tab for others, which seldom let themselves be framed. */
export function showPage(address: string, { title, hidden, bars = true }: PageOptions, events: PageEvents): () => void {
  if (new URL(address).origin !== location.origin) {
    if (!hidden) openLink(address);
    events.loaded(address);
    events.closed();
    return events.closed;
  }
  const frame = document.createElement('iframe');
  frame.title = title ?? address;
  frame.allow = 'camera; microphone; payment';
  frame.style.cssText = 'flex:1;width:100%;border:0;background:#fff;';
  frame.addEventListener('load', () => {
    // Unreadable once the page has gone elsewhere.
    const at = frame.contentDocument?.location.href;
    // What nobody looks at is led to the site's pages as a phone knows them.
    if (at && at !== 'about:blank') events.loaded(hidden ? at.replace(`${location.origin}/web/`, `${location.origin}/`) : at);
  });
  const { pathname, search, hash } = new URL(address);
  frame.src = outside.test(pathname) ? address : `/web${pathname}${search}${hash}`;
  if (hidden) {
    frame.hidden = true;
    document.body.append(frame);
    return () => {
      frame.remove();
      events.closed();
    };
  }
  const dialog = panel(title ?? 'Page web', 'width:100vw;height:100dvh;max-width:none;max-height:none;padding:0;');
  const bar = document.createElement('header');
  bar.style.cssText = 'display:flex;align-items:center;gap:12px;min-height:56px;padding:0 8px;border-block-end:1px solid #dde6ec;';
  const text = document.createElement('span');
  text.style.cssText = 'overflow:hidden;white-space:nowrap;text-overflow:ellipsis;';
  text.textContent = title ?? (bars ? address : '');
  const close = button('✕', () => dialog.close(), 'padding:0;min-width:48px;background:none;color:#0096d6;font-size:20px;');
  close.setAttribute('aria-label', 'Fermer');
  bar.append(close, text);
  const column = document.createElement('div');
  column.style.cssText = 'display:flex;flex-direction:column;height:100%;';
  column.append(bar, frame);
  dialog.append(column);
  // The phone's back key closes the page, not what lies beneath.
  const back = (event: Event) =>
    (event as CustomEvent<{ register(priority: number, close: () => void): void }>).detail.register(130, () => dialog.close());
  document.addEventListener('ionBackButton', back);
  dialog.addEventListener('close', () => {
    document.removeEventListener('ionBackButton', back);
    events.closed();
  });
  dialog.showModal();
  return () => dialog.close();
}
