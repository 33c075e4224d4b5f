/*
 * Checks that saving a patient's form tells him the outcome once in either case, but closes the
 * form just when the store has kept it.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { DeviceStore } from '../../device/store';
import { UserTelemedFormComponent } from './user-telemed-form.component';

// The second value decides whether the faked store accepts the write or rejects it.
it.each([
  ['kept', true],
  ['refused by the store', false],
])('a form that is %s', async (_, kept) => {
  const [close, toast] = [vi.fn(() => Promise.resolve()), vi.fn((_text: string) => Promise.resolve())];
  const set = vi.fn(() => (kept ? Promise.resolve() : Promise.reject(new Error('full'))));
  const stored = { lname: 'Trabelsi', fname: 'Amira', age: 0, sexe: 'women', cs: '0', rc: '', ma: '', remarque: '' };
  TestBed.configureTestingModule({
    providers: [
      { provide: PopUp, useValue: { close } },
      { provide: PopUps, useValue: { toast } },
      { provide: DeviceStore, useValue: { get: (key: string) => Promise.resolve(key === 'fiche-patient' ? stored : null), set } },
    ],
  });
  const screen = await show(UserTelemedFormComponent);
  // Arabic-Indic digits for 42, which must reach the store as a number.
  await screen.type('Age', '٤٢');
  await screen.tap('Enregistrer');
  // The fields that were not touched go back exactly as they were read.
  expect(set).toHaveBeenCalledWith('fiche-patient', { ...stored, age: 42 });
  expect({ told: toast.mock.calls.length, closed: close.mock.calls.length }).toEqual({ told: 1, closed: kept ? 1 : 0 });
});
