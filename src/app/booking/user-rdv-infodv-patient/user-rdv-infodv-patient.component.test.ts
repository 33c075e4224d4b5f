/*
 * Drives the booking form through its real template and services, from typing to the request for a
 * code and the panel that follows. A stubbed panel handle and text message reader stand in for the
 * device, and the tests answer the HTTP requests by hand. The usual path is open(), which builds
 * the app and a first form, then type() and a submit, with rest() after each step that starts
 * asynchronous work. Calling choose() again puts a new form into the same app, which shows what
 * outlives a form.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { speakFrench } from '../../../testing/screen';
import { broken, formOf, openedPanel, patient, settled, TestApp } from '../../../testing/test-app';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { DeviceStore } from '../../device/store';
import { TextMessages } from '../../device/text-messages';
import type { SessionIdentity } from '../../records/session';
import { BookingCode } from '../booking-code.service';
import { UserRdvInfodvPatientComponent } from './user-rdv-infodv-patient.component';

const countries = [
  { code: 'tn', length: 8, dial_code: '+216', exemple: '20 123 456' },
  { code: 'ma', length: 10, dial_code: '+212', exemple: '0650 123456' },
];

/**
 * Both are replaced as a test goes on: open() sets the app, and each choose() sets a new fixture.
 */
let app: TestApp;
let fixture: ComponentFixture<UserRdvInfodvPatientComponent>;
/**
 * A function and not a constant, since choose() may have put another fixture in place; the helpers
 * below look their elements up afresh for the same reason.
 */
const page = () => fixture.nativeElement as HTMLElement;
const submit = () => page().querySelector<HTMLElement & { disabled: boolean }>('ion-button[type=submit]')!;
const field = (name: 'name' | 'tel-national' | 'email') => page().querySelector<HTMLInputElement>(`input[autocomplete=${name}]`)!;

async function type(name: Parameters<typeof field>[0], text: string): Promise<void> {
  field(name).value = text;
  field(name).dispatchEvent(new Event('input'));
  await fixture.whenStable();
}

/**
 * Waits for the app's pending work first and then for the fixture, so that what the first has
 * changed is also rendered.
 */
async function rest(): Promise<void> {
  await settled();
  await fixture.whenStable();
}

/**
 * The order matters: the language and the stored country must be there, and the patient signed in,
 * before the form is created, because it looks at them as it starts. The country list can be
 * answered only afterwards, once it has been asked for.
 */
async function open(pays: string | null, identity?: SessionIdentity): Promise<void> {
  app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close: vi.fn(() => Promise.resolve()) } },
      { provide: TextMessages, useValue: { appHash: () => Promise.resolve('a+b+c'), next: () => new Subject<string>() } },
    ],
  );
  await speakFrench();
  await TestBed.inject(DeviceStore).set('pays', pays);
  if (identity) await app.signIn(identity);
  await choose('09:30');
  app.requests('country_dispo.json')[0]?.flush(countries);
  await rest();
}

/**
 * Creates a form as if the person had picked this time. The inputs are required, so they are set
 * before the first detectChanges() runs ngOnInit. Services are those of the current app, so
 * whatever they hold passes from one form to the next.
 */
async function choose(time: string): Promise<void> {
  fixture = TestBed.createComponent(UserRdvInfodvPatientComponent);
  fixture.componentRef.setInput('date', new Date(2026, 1, 5, 14));
  fixture.componentRef.setInput('time', time);
  fixture.componentRef.setInput('doctor', { id: '4', name: 'Salma', speciality: 'Cardiologue' });
  fixture.detectChanges();
  await rest();
}

// The typed name and number live in a service and so reach the second form. Signing in and out in
// between must empty them, or the next person on the same phone would see them.
it('keeps what a visitor has written for another time, and nothing for whoever comes after a patient', async () => {
  await open('tn');
  await type('name', 'Awa');
  await type('tel-national', '20123456');
  await choose('10:00');
  const shown = () => [field('name').value, field('tel-national').value];
  expect(shown()).toEqual(['Awa', '20123456']);
  await app.signIn(patient);
  await TestBed.inject(Session).logout();
  await choose('10:00');
  expect(shown()).toEqual(['', '']);
});

// Neither case has a country that hides the choice: 'sn' is none of the three listed in the
// component, and null means that nothing is stored.
it.each(['sn', null])('asks for the whole phone number again after a look at the e-mail field, in the country %s', async (pays) => {
  await open(pays);
  const choice = page().querySelector('ion-checkbox')!;
  // The first change turns to the e-mail address, the second back to the phone. The number's rule
  // has to apply again afterwards.
  choice.dispatchEvent(new CustomEvent('ionChange'));
  await rest();
  expect(field('email')).toBeTruthy();
  choice.dispatchEvent(new CustomEvent('ionChange'));
  await rest();
  await type('name', 'Awa');
  await type('tel-national', '123');
  expect(submit().disabled).toBe(true);
  // Nine digits, one more than the eight of this country. The field must keep them as typed and
  // the form must refuse them, rather than cut the number to a valid one that belongs to somebody
  // else.
  await type('tel-national', '20 123 4567');
  expect({ phone: field('tel-national').value, disabled: submit().disabled }).toEqual({ phone: '20 123 4567', disabled: true });
  await type('tel-national', '20 123 456');
  expect({ phone: field('tel-national').value, disabled: submit().disabled }).toEqual({ phone: '20 123 456', disabled: false });
});

it('keeps no code, neither of an earlier text message nor of a talkative server', async () => {
  await open('tn');
  // Plays a code that came with an earlier text message, one character per box. Asking for a new
  // code has to set this back to null.
  TestBed.inject(BookingCode).SmsReciverCode.next([...'1111']);
  await type('name', 'Awa');
  await type('tel-national', '20123456');
  // Two submits in a row, like a double tap: the list of requests below must still hold a single
  // one.
  submit().closest('form')!.requestSubmit();
  submit().closest('form')!.requestSubmit();
  await rest();
  expect(TestBed.inject(BookingCode).SmsReciverCode.value).toBeNull();
  const sent = app.requests('addRdv/');
  // The plus signs of the hash arrive percent-encoded, so a+b+c is expected as a%2Bb%2Bc.
  expect(sent.map(formOf)).toEqual([
    expect.objectContaining({ action: 'code', sms_code: 'a%2Bb%2Bc', phone: '20123456', pays: 'tn', lang: 'fr' }),
  ]);
  // This answer gives the code away. It must not end up in the stored draft, which is why the
  // whole draft is searched for 4711 below.
  sent[0]?.flush({ response: 'success', code: '4711' });
  await rest();
  const draft = await TestBed.inject(DeviceStore).get('RdvNonConfirm');
  expect(draft).toMatchObject({ date: '05-02-2026', time: '09:30', phone: '20123456', telemed: 0, motif: null });
  // Only the draft written after the code was sent has this property; the one written when the
  // form opens lacks it.
  expect(draft).toHaveProperty('verif');
  expect(JSON.stringify(draft)).not.toContain('4711');
  expect(app.panels).toEqual([{ draft }]);
});

it('gives the button back after a failure', async () => {
  await open('tn');
  await type('name', 'Awa');
  await type('tel-national', '20123456');
  submit().closest('form')!.requestSubmit();
  await rest();
  // The form is still valid here, so it is the running request that disables the button.
  expect(submit().disabled).toBe(true);
  app.requests('addRdv/')[0]?.flush('', broken);
  await rest();
  expect({ disabled: submit().disabled, panels: app.panels.length }).toEqual({ disabled: false, panels: 0 });
});

it('opens nothing once the form was left', async () => {
  await open('tn');
  await type('name', 'Awa');
  await type('tel-national', '20123456');
  submit().closest('form')!.requestSubmit();
  await rest();
  // Called by hand, because no Ionic navigation runs here to do it. The answer comes only after
  // it.
  fixture.componentInstance.ionViewWillLeave();
  app.requests('addRdv/')[0]?.flush({ response: 'success' });
  await settled();
  expect(app.panels).toEqual([]);
  // The draft from the opening of the form is still stored, but without the mark that a code has
  // been sent.
  expect(await TestBed.inject(DeviceStore).get('RdvNonConfirm')).not.toHaveProperty('verif');
});

it('fills in the patient’s record, but never over what he typed', async () => {
  await open('tn', patient);
  // With lname null the name must be Trabelsi alone, with no space or "null" after it.
  app.requests('patientInfo/')[0]?.flush({ name: 'Trabelsi', lname: null, phone: '20111222', email: null });
  await rest();
  expect({ name: field('name').value, phone: field('tel-national').value }).toEqual({ name: 'Trabelsi', phone: '20111222' });
  await type('name', 'Ma mère');
  // Replaces the country picker with a panel that closes at once with 'ma'.
  vi.spyOn(TestBed.inject(PopUps), 'modal').mockReturnValue(openedPanel('ma') as never);
  page().querySelector<HTMLElement>('app-phone-field button')!.click();
  await rest();
  // Picking a country fills in the record again: the typed name has to survive it. The number
  // stays too, but its eight digits are too few for a country with ten, so the button is disabled.
  expect({ name: field('name').value, phone: field('tel-national').value, disabled: submit().disabled }).toEqual({
    name: 'Ma mère',
    phone: '20111222',
    disabled: true,
  });
  await type('tel-national', '0650123456');
  submit().closest('form')!.requestSubmit();
  await rest();
  const [code] = app.requests('addRdv/');
  expect(formOf(code!)['pays']).toBe('ma');
  code!.flush({ response: 'success' });
  await rest();
  expect(await TestBed.inject(DeviceStore).get('RdvNonConfirm')).toMatchObject({ phone: '0650123456', pays: 'ma' });
  // That time was taken.
  await choose('10:00');
  // The new form knows nothing of what was typed in the old one. The name stays because it is not
  // empty, although the record offers Trabelsi.
  expect(field('name').value).toBe('Ma mère');
});
