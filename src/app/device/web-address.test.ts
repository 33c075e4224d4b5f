/*
 * Checks `webAddress` row by row: the address given, whether the app's own origin counts, and what
 * comes back, null for a refusal.
 */
import { webAddress } from './web-address';

describe('webAddress', () => {
  // A bare path needs the page's address as its base, so without it parsing throws and gives null.
  // The URL parser drops the blank and the line break, which leaves a plain `javascript:` address.
  it.each([
    ['https://vantu.tn/docteur?a=1#b', true, 'https://vantu.tn/docteur?a=1#b'],
    ['https://vantu.tn/docteur', false, 'https://vantu.tn/docteur'],
    ['/web/inscription', true, `${location.origin}/web/inscription`],
    ['/web/inscription', false, null],
    ['http://vantu.tn/charte.html', false, 'https://vantu.tn/charte.html'],
    ['javascript:alert(1)', true, null],
    [' java\nscript:alert(1)', true, null],
    ['data:text/html,<script>alert(1)</script>', true, null],
    [`blob:${location.origin}/1`, false, null],
    ['file:///etc/passwd', true, null],
    ['https://', true, null],
  ])('%j, own origin allowed: %s', (url, ownOrigin, expected) => {
    expect(webAddress(url, ownOrigin)).toBe(expected);
  });
});
