/*
 * Checks the medication sheet from its helpers up to the drawn component: which lines can narrow a
 * list, how prices are written, how favourites toggle, and what becomes of markup and links in the
 * indication. The cases share one record; those that need services build a `TestApp` before they
 * inject anything.
 */
import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../../testing/test-app';
import { Favourites } from '../../core/favourites.service';
import { PopUp } from '../../core/pop-ups.service';
import { PageBrowser } from '../../device/page-browser';
import { DeviceStore } from '../../device/store';
import type { PharmaceuticalRecord } from '../../records/pharmaceutical';
import { Medicines } from '../medicines.service';
import { priceText } from '../prices';
import { linesOf } from './fiche';
import { UserFicheMedicamentComponent } from './user-fiche-medicament.component';

/**
 * With `classid` and `Sous_Classe` null, the laboratory alone keeps a filter, and the component
 * has no sub-class to ask for.
 */
const medicine: PharmaceuticalRecord = {
  id: '12',
  name: 'Doliprim',
  labo: 'Sahel Santé',
  laboid: '3',
  class: 'ANTALGIQUES',
  classid: null,
  Sous_Classe: null,
};

it('narrows by the lines that have something to narrow to', () => {
  expect(linesOf(medicine, '').filter(({ filter }) => filter)).toEqual([
    { name: 'Laboratoire', value: 'Sahel Santé', filter: { labo: '3' } },
  ]);
});

// Without decimals the price stays as it was sent. 'NaN' passes the check for an empty string and
// is stopped by `Number.isNaN(Number(price))`.
it.each([
  ['64.275', 'tn', undefined, '64.275 TND'],
  [12.5, 'ma', 3, '12.500 DM'],
  ['7', 'dz', undefined, '7 DA'],
  ['NaN', 'tn', 3, ''],
  [null, 'tn', undefined, ''],
])('writes the price %s in %s', (price, country, decimals, text) => expect(priceText(price, country, decimals)).toBe(text));

it('keeps a favourite once, for every open sheet', async () => {
  new TestApp();
  const [favourites, store] = [TestBed.inject(Favourites), TestBed.inject(DeviceStore)];
  await store.set('medFavoris', [{ ...medicine, id: '13' }]);
  expect(favourites.has('medFavoris', medicine)).toBe(false);
  await settled();
  // The first round adds '12' behind the stored '13', the second takes it away again; the result
  // of `toggle` and `has` must agree in both.
  for (const ids of [['13', '12'], ['13']]) {
    const added = ids.includes('12');
    expect([await favourites.toggle('medFavoris', medicine), favourites.has('medFavoris', medicine)]).toEqual([added, added]);
    expect((await store.get('medFavoris'))?.map(({ id }) => id)).toEqual(ids);
  }
});

it('shows the indication without what could run, and opens its links over the app', async () => {
  const open = vi.fn();
  const find = vi.fn(() => Promise.resolve([]));
  new TestApp(
    [],
    [
      { provide: Medicines, useValue: { find } },
      { provide: PopUp, useValue: {} },
      { provide: PageBrowser, useValue: { open, allowed: (url: string) => url.startsWith('https:') } },
    ],
  );
  const fixture = TestBed.createComponent(UserFicheMedicamentComponent);
  const Indication =
    '<b>Fièvre</b><img src="x" onerror="alert(1)"><script>alert(1)</script> <a href="https://example.org/fievre"><i>plus</i></a>';
  // `allowed` refuses the address in `Notice`, so it has to appear as plain text and not as a
  // `.link`.
  fixture.componentRef.setInput('id', { ...medicine, Indication, Notice: 'javascript:alert(1)' });
  await fixture.whenStable();
  const sheet = fixture.nativeElement as HTMLElement;
  const text = sheet.querySelector('.text');
  expect(text?.innerHTML).toContain('<b>Fièvre</b>');
  expect(text?.innerHTML).not.toMatch(/onerror|script/);
  // `bubbles` carries the tap from the `<i>` up to the handler; without `cancelable`,
  // `defaultPrevented` would stay false whatever the handler did.
  const tap = new MouseEvent('click', { bubbles: true, cancelable: true });
  text?.querySelector('i')?.dispatchEvent(tap);
  expect(tap.defaultPrevented).toBe(true);
  expect(open.mock.calls).toEqual([['https://example.org/fievre']]);
  expect(sheet.querySelector('.link')).toBeNull();
  expect(sheet.textContent).toContain('javascript:alert(1)');
  // Without a sub-class there is no list of the same.
  expect(find).not.toHaveBeenCalled();
});
