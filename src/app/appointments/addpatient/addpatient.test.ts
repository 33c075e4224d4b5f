import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import countries from '../../../assets/data/country.json';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import type { PatientRecord } from '../../records/agenda';
import { AddpatientComponent } from './addpatient.component';

async function open(inputs: { Searchtext?: string; patient?: PatientRecord }, has_telemed = 1, pays_doc = 'tn') {
  TestBed.configureTestingModule({
    providers: [{ provide: Session, useValue: { medecinData: signal({ has_telemed, pays_doc }) } }, { provide: PopUps, useValue: {} }],
  });
  const fixture = TestBed.createComponent(AddpatientComponent);
  for (const [name, value] of Object.entries({ countries, ...inputs })) fixture.componentRef.setInput(name, value);
  const handed: unknown[] = [];
  fixture.componentInstance.patientChange.subscribe(({ patient }) => handed.push(patient));
  await fixture.whenStable();
  const form = fixture.componentInstance['form'];
  return { fixture, panel: fixture.componentInstance, form, handed };
}

it('an early Enter leaves the button usable once the name is there', async () => {
  const { panel, form, handed } = await open({ Searchtext: ' 20123456 ' });
  panel['OnSubmit']();
  form.name().value.set('Zohra');
  panel['OnSubmit']();
  panel['OnSubmit']();
  expect(handed).toEqual([{ name: 'Zohra', email: '', code: '', phones: [{ pays: 'tn', phoneNum: '20123456' }], phone: '20123456', country: 'tn', id: '998' }]);
});

it.each([
  ['tn', '2012345', 1, false], ['tn', '201234567', 1, false], ['tn', '20123456', 1, true], ['ma', '0650123456', 1, true], ['dz', '551234567', 1, true], ['dz', '0551234567', 1, false],
  ['fr', '1234567', 1, false], ['fr', '123456789012', 1, true], ['tn', '+216 20123456', 1, false], ['tn', '20 123 456', 1, true], ['tn', '', 1, true], ['tn', '', 0, false],
])('of a number in %s, %j is (with teleconsultations: %i) good: %s', async (pays, phoneNum, telemed, good) => {
  const { panel, form } = await open({ Searchtext: 'Zohra' }, telemed);
  panel['setNumber'](0, { pays });
  panel['typeNumber'](0, phoneNum);
  expect(form().valid()).toBe(good);
});

it('corrects a patient under his own id and country', async () => {
  const { panel, handed } = await open({ patient: { id: '7', name: ' Ali ', phone: '0650123456', country: 'MA' } });
  panel['addItemNumber']();
  panel['addItemNumber']();
  panel['OnSubmit']();
  expect(handed).toEqual([expect.objectContaining({ id: '7', name: 'Ali', country: 'ma', phones: [{ pays: 'ma', phoneNum: '0650123456' }, { pays: 'tn', phoneNum: '' }] })]);
});
