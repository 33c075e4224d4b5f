/*
 * Drives the form as a patient would, and looks at what reaches the server and the account. Both
 * tests answer the first request with the unchanged record before they look at the second, which
 * carries the form. A save here is therefore two requests in a row, and the second is there only
 * once the first is answered.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { broken, formOf, patient, TestApp } from '../../../testing/test-app';
import { PatientAccount } from '../../core/patient-account.service';
import { Writing } from '../../core/writing.service';
import { PersonalDataComponent } from './personal-data.component';

it('what was typed and refused is not the account', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const record = { id_patient: '7', name: 'Trabelsi', lname: 'Amira', phone: '20111222' };
  // The account starts with the same record as the form, so that a refused 99 can be told from it
  // afterwards.
  TestBed.inject(PatientAccount).medecinData.set(record);
  const screen = await show(PersonalDataComponent, { patient: record });
  await screen.type('Numéro de téléphone', '99');
  await screen.tap('Modifier');
  // A log-out now would lose the data on their way.
  expect(TestBed.inject(Writing).isSending()).toBe(true);
  app.requests('patientInfo/')[0]!.flush(record);
  await screen.rest();
  // The save itself fails here. The field keeps 99 for another try, while the account still knows
  // 20111222.
  app.requests('patientInfo/')[0]!.flush('', broken);
  await screen.rest();
  expect({ typed: screen.find('Numéro de téléphone').value, known: (await TestBed.inject(PatientAccount).known())?.phone }).toEqual({
    typed: '99',
    known: '20111222',
  });
});

it('keeps a number as it is typed, and saves it without its blanks', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const record = { id_patient: '7', phone: '20111222' };
  const screen = await show(PersonalDataComponent, { patient: record });
  await screen.type('Numéro de téléphone', '22 333 444');
  expect(screen.find('Numéro de téléphone').value).toBe('22 333 444');
  await screen.tap('Modifier');
  app.requests('patientInfo/')[0]!.flush(record);
  await screen.rest();
  expect(formOf(app.requests('patientInfo/')[0]!)).toMatchObject({ phone: '22333444' });
});
