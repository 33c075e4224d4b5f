/*
 * Tests the picker of dial codes through its drawn rows, with the country data of the app and a
 * stub for the pop-up, whose close shows what was answered.
 */
import { TestBed } from '@angular/core/testing';
import countries from '../../../../assets/data/country.json';
import { show } from '../../../../testing/screen';
import { DataFiles } from '../../../core/data-files.service';
import { PopUp, PopUps } from '../../../core/pop-ups.service';
import { DialphoneComponent } from './dialphone.component';

/**
 * The pop-ups service can be an empty object, as it is asked for something only when the loading
 * fails.
 */
async function open(code: string) {
  const close = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: DataFiles, useValue: { getAllCountry: () => Promise.resolve(countries) } },
      { provide: PopUp, useValue: { close } },
      { provide: PopUps, useValue: {} },
    ],
  });
  const screen = await show(DialphoneComponent, { selectedCountry: { code } });
  return {
    close,
    search: (text: string) => screen.type('Rechercher par pays', text),
    codes: () => screen.all('ion-radio').map((row) => (row as HTMLIonRadioElement).value as string),
    // Sends the event the template listens to, with the code in detail.value, instead of tapping a
    // row.
    choose: (value: string) => screen.all('ion-radio-group')[0]!.dispatchEvent(new CustomEvent('ionChange', { detail: { value } })),
  };
}

it('begins with the current country, then the others in their order, 15 at a time', async () => {
  const { codes, search } = await open('zw');
  // The current country and the first 14 of the file make 15 rows. Zimbabwe isn't among those 14,
  // so it doesn't appear twice.
  expect(codes()).toEqual(['zw', ...countries.slice(0, 14).map(({ code }) => code)]);
  await search('Zimbabwe');
  expect(codes()).toEqual(['zw']);
});

it('finds by dial code or name, whatever the capitals and accents', async () => {
  const { codes, search } = await open('tn');
  await search('  UNITED K ');
  expect(codes()).toEqual(['gb']);
  // Typed without its accent, this finds 'Algérie'.
  await search('algerie');
  expect(codes()).toEqual(['dz']);
  // Several territories share +44, so the British row need not be the only one.
  await search('+44');
  expect(codes()).toContain('gb');
  await search('');
  expect(codes()).toHaveLength(15);
});

it('answers with another country only', async () => {
  const { choose, close } = await open('tn');
  choose('tn');
  expect(close).not.toHaveBeenCalled();
  choose('fr');
  expect(close).toHaveBeenCalledWith('fr');
});
