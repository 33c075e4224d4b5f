/*
 * Fills in the patient form through the screen and compares what it hands to its parent. `open`
 * renders it with a real country list, a doctor in Tunisia and a country picker that answers with
 * Morocco. The patients handed over are collected in a list, so a test sees both their content and
 * how many there were.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import countries from '../../../assets/data/country.json';
import { show } from '../../../testing/screen';
import { openedPanel } from '../../../testing/test-app';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUps } from '../../core/pop-ups.service';
import type { PatientRecord } from '../../records/agenda';
import { AddpatientComponent } from './addpatient.component';

/**
 * With `has_telemed` at 0 a phone number becomes compulsory; the default leaves it optional.
 */
async function open(inputs: { Searchtext?: string; patient?: PatientRecord }, has_telemed = 1) {
  TestBed.configureTestingModule({
    providers: [
      { provide: DoctorAccount, useValue: { medecinData: signal({ has_telemed, pays_doc: 'tn' }) } },
      { provide: PopUps, useValue: { modal: () => openedPanel('ma') } },
    ],
  });
  const screen = await show(AddpatientComponent, { countries, ...inputs });
  const handed: unknown[] = [];
  screen.fixture.componentInstance.patientChange.subscribe(({ patient }) => handed.push(patient));
  return { screen, handed };
}

// The search text is a number in Arabic digits between invisible direction marks; it must arrive
// as '20123456'.
it('an early Enter leaves the button usable once the name is there, for one tap', async () => {
  const { screen, handed } = await open({ Searchtext: ' \u202a٢٠ ١٢٣ ٤٥٦\u202c ' });
  // Stands for Enter while the name is still empty. This try must not set the block against double
  // submits.
  screen.all('form')[0]!.dispatchEvent(new Event('submit', { cancelable: true }));
  await screen.rest();
  expect(screen.element.textContent).toContain('Ce champ est obligatoire');
  await screen.type('Nom et Prénom', 'Zohra');
  await Promise.all([screen.tap('Ajouter'), screen.tap('Ajouter')]);
  // Two taps at once yield a single patient.
  expect(handed).toEqual([
    { name: 'Zohra', email: '', code: '', phones: [{ pays: 'tn', phoneNum: '20123456' }], phone: '20123456', country: 'tn', id: '998' },
  ]);
});

it('takes a number as long as its country wants it, and none where he can be reached otherwise', async () => {
  const { screen, handed } = await open({ Searchtext: 'Zohra' }, 0);
  const button = () => screen.find('Ajouter', 'ion-footer ion-button');
  await screen.type('Numéro 1', '٢٠ ١٢٣ ٤٥٦');
  expect(button().disabled).toBe(false);
  // Picks Morocco, for which the eight digits that suited Tunisia are too few, so the button is
  // disabled until a longer number is typed.
  await screen.tap('pays du numéro');
  expect(button().disabled).toBe(true);
  await screen.type('Numéro 1', '0650 123456');
  await screen.tap('Ajouter');
  expect(handed).toEqual([expect.objectContaining({ phone: '0650123456', country: 'ma' })]);
});

it('keeps a number as it is typed, also in its middle, and needs one only where he can be reached by no other way', async () => {
  const { screen, handed } = await open({ Searchtext: '20456' }, 0);
  await screen.type('Nom et Prénom', 'Zohra');
  const box = screen.find('Numéro 1') as HTMLElement as HTMLInputElement;
  // Puts five characters behind '20', as if typed in the middle of the number.
  box.setRangeText(' ١٢٣ ', 2, 2, 'end');
  box.dispatchEvent(new Event('input'));
  await screen.rest();
  // The caret stands at 2 + 5 = 7. Rewriting the box while typing would throw it to the end.
  expect([box.value, box.selectionEnd]).toEqual(['20 ١٢٣ 456', 7]);
  await screen.tap('Ajouter un numéro');
  // The empty second row blocks the button, since a phone is needed here; removing it is enough to
  // go on.
  expect(screen.find('Ajouter', 'ion-footer ion-button').disabled).toBe(true);
  await screen.tap('Retirer ce numéro');
  await screen.tap('Ajouter');
  expect(handed).toEqual([expect.objectContaining({ phone: '20123456' })]);
});

it('corrects a patient under his own id and country', async () => {
  const { screen, handed } = await open({ patient: { id: '7', name: ' Ali ', phone: '0650123456', country: 'MA' } });
  // The second tap adds no third row. The new row takes the doctor's country, not the patient's,
  // and may stay empty because a phone is optional here.
  await Promise.all([screen.tap('Ajouter un numéro'), screen.tap('Ajouter un numéro')]);
  await screen.tap('Modifier');
  expect(handed).toEqual([
    expect.objectContaining({
      id: '7',
      name: 'Ali',
      country: 'ma',
      phones: [
        { pays: 'ma', phoneNum: '0650123456' },
        { pays: 'tn', phoneNum: '' },
      ],
    }),
  ]);
});
