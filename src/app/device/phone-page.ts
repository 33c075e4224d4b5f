import { InAppBrowser, ToolBarType } from '@capgo/inappbrowser';
import type { PageEvents, PageOptions } from './page-browser';

/** Opens a page in the phone's in-app browser; gives back the way to close it. */
export async function showPage(
  address: string,
  { title, hidden, fresh, bars = true }: PageOptions,
  events: PageEvents,
): Promise<() => void> {
  if (fresh) await Promise.all([InAppBrowser.clearCache(), InAppBrowser.clearAllCookies()]);
  // The plug-in tells of all its pages; the first events can come before the page's id is known.
  const page: { id?: string } = {};
  let current = address;
  const ours = (event: { id?: string }) => !page.id || !event.id || event.id === page.id;
  const loaded = (event: { id?: string }) => ours(event) && events.loaded(current);
  const handles = await Promise.all([
    InAppBrowser.addListener('urlChangeEvent', (event) => {
      if (ours(event)) current = event.url;
    }),
    InAppBrowser.addListener('browserPageLoaded', loaded),
    InAppBrowser.addListener('pageLoadError', loaded),
    InAppBrowser.addListener('customSchemeIntercepted', (event) => ours(event) && events.loaded(event.url)),
    InAppBrowser.addListener('closeEvent', (event) => {
      if (!ours(event)) return;
      handles.forEach((handle) => void handle.remove());
      events.closed();
    }),
  ]);
  const { id } = await InAppBrowser.openWebView({
    url: address,
    title: title ?? '',
    visibleTitle: !!title,
    hidden,
    toolbarType: bars ? ToolBarType.NAVIGATION : ToolBarType.COMPACT,
    toolbarColor: '#ffffff',
    toolbarTextColor: '#0096D6',
    disableGoBackOnNativeApplication: false,
    // Else the foot of the page lies under the phone's own keys.
    enabledSafeBottomMargin: true,
  });
  page.id = id;
  return () => void InAppBrowser.close({ id });
}
