/** The address when it is a page that may open: over https, or of the app's own origin in a browser. Never a script. Servers still name some of their pages without encryption. */
export function webAddress(url: string, ownOrigin: boolean): string | null {
  try {
    const address = new URL(url, ownOrigin ? location.href : undefined);
    if (ownOrigin && address.origin === location.origin) return address.href;
    if (address.protocol === 'http:') address.protocol = 'https:';
    return address.protocol === 'https:' ? address.href : null;
  } catch {
    return null;
  }
}

/** Hands an address to the browser: a page opens in a new tab, a telephone number in what the computer calls with, and what has a name is kept as a file. */
export function openLink(href: string, target = '_blank', download?: string): void {
  const link = document.createElement('a');
  Object.assign(link, { href, target, rel: 'noopener noreferrer', ...(download && { download }) });
  link.click();
}
