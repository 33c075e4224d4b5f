import { bannerAddress } from './banner-page';

it.each([
  ['https://partner.tn/jeu?a=1', true],
  ['http://partner.tn/jeu', false],
  ['https://partner.tn.evil.example/jeu', false],
  ['https://partner.tn@evil.example/', false],
  ['https://partner.tn:8443/', false],
  ['javascript:alert(1)', false],
  ['/jeu', false],
  ['', false],
])('a banner at «%s» is shown: %s', (url, shown) => expect(!!bannerAddress(url, 'partner.tn', 'https://localhost')).toBe(shown));

it('the sandbox may show its own banner without https', () => {
  expect(bannerAddress('http://localhost:4200/outside/banner', 'localhost:4200', 'http://localhost:4200')).not.toBeNull();
});
