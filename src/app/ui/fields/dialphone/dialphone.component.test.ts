import { TestBed } from '@angular/core/testing';
import countries from '../../../../assets/data/country.json';
import { DataFiles } from '../../../core/data-files.service';
import { PopUp, PopUps } from '../../../core/pop-ups.service';
import { DialphoneComponent } from './dialphone.component';

async function open(code: string) {
  const close = vi.fn();
  TestBed.configureTestingModule({
    providers: [{ provide: DataFiles, useValue: { getAllCountry: () => Promise.resolve(countries) } }, { provide: PopUp, useValue: { close } }, { provide: PopUps, useValue: {} }],
  });
  // 241 rows take this browser's stand-in seconds to draw.
  TestBed.overrideComponent(DialphoneComponent, { set: { template: '', imports: [] } });
  const fixture = TestBed.createComponent(DialphoneComponent);
  fixture.componentRef.setInput('selectedCountry', { code });
  await fixture.whenStable();
  const picker = fixture.componentInstance;
  return { picker, close, codes: () => picker['list'].rows().map((country) => country.code) };
}

it('begins with the current country, then the others in their order, 15 at a time', async () => {
  const { codes } = await open('zw');
  expect(codes()).toEqual(['zw', ...countries.slice(0, 14).map(({ code }) => code)]);
});

it('finds by dial code or name, whatever the capitals, and pages afresh after the search', async () => {
  const { picker, codes } = await open('tn');
  picker['list'].more();
  picker['onSearchInputChanged']('  UNITED K ');
  expect([codes(), picker['searchedText']()]).toEqual([['gb'], 'UNITED K']);
  picker['onSearchInputChanged']('algerie');
  expect(codes()).toEqual(['dz']);
  picker['onSearchInputChanged']('+44');
  expect(codes().length).toBeGreaterThan(1);
  picker['onSearchInputChanged']('');
  expect(codes()).toHaveLength(15);
  while (picker['list'].state() === 'more') picker['list'].more();
  expect(new Set(codes()).size).toBe(countries.length);
});

it('answers with another country only', async () => {
  const { picker, close } = await open('tn');
  picker['setCoutry']('tn');
  expect(close).not.toHaveBeenCalled();
  picker['setCoutry']('fr');
  expect(close).toHaveBeenCalledWith('fr');
});
