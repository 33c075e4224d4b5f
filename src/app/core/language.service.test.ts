import { TestBed } from '@angular/core/testing';
import { LanguageService } from './language.service';

it('tells a record in the current language, as far as it has a text in it', async () => {
  vi.stubGlobal('fetch', () => Promise.resolve({ json: () => Promise.resolve({}) }));
  const language = TestBed.inject(LanguageService);
  const doctor = { name: 'Salma', name_ar: 'سلمى', speciality: 'Cardiologue', speciality_ar: '', location: 'Rue 1', address_ar: 'نهج 1', bio: null };
  const told = () => [language.local(doctor, 'name'), language.local(doctor, 'speciality'), language.local(doctor, 'location', 'address_ar'), language.local(doctor, 'bio'), language.local(null, 'name' as never)];
  expect(told()).toEqual(['Salma', 'Cardiologue', 'Rue 1', '', '']);
  await language.use('ar');
  expect(told()).toEqual(['سلمى', 'Cardiologue', 'نهج 1', '', '']);
  await language.use('fr');
});
