import type { TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { MenuController } from '@ionic/angular/menu-controller';
import { giveFile } from '../../../testing/screen';
import { broken, doctor, formOf, openedPanel, settled, TestApp } from '../../../testing/test-app';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { Uploads } from '../../core/uploads.service';
import type { DoctorProfileRecord } from '../../records/doctor-profile';
import { NewProfilPage } from './new-profil.page';

const record: DoctorProfileRecord = {
  id_doctor: '4', type: 'Dr', firstname: 'Salma', lastname: 'Ben Youssef', pays_doc: 'tn', has_telemed: 1, duration: '30', duration_telemed: 20,
  price_telemed: 50, price_telemed_euro: 40, rib: null, speciality: { id_speciality: '7', title: 'Cardiologue' }, photos: [],
  location: { state: { id_location: '1' }, city: { id_location: '11' } }, opening: [],
  acts: [{ id: '5', name: 'ECG', active: 1 }, { id: '6', name: 'Holter', active: 1 }],
  substitutes: [{ name: 'Ali Mansour', name_ar: 'علي', start_date: '2027-01-04', end_date: '2027-01-08' }],
};

async function open(answer: unknown = [record]) {
  const toast = vi.fn(() => Promise.resolve());
  const ask = vi.fn(() => Promise.resolve(false));
  const modal = () => openedPanel(undefined);
  const pictures = vi.fn((_: readonly string[], _options: { remove: (photo: string) => Promise<boolean> }) => openedPanel(undefined));
  const app = new TestApp([], [
    { provide: PopUps, useValue: { toast, ask, modal, pictures, popover: modal } }, { provide: MenuController, useValue: { close: () => Promise.resolve() } },
  ]);
  await app.signedIn(doctor);
  const auth = TestBed.inject(Session);
  auth.medecin.set({ data: doctor });
  auth.authenticationState.next(true);
  const fixture = TestBed.createComponent(NewProfilPage);
  const screen = fixture.nativeElement as HTMLElement;
  fixture.detectChanges();
  /** The requests of this kind that wait for an answer. */
  const sent = async (endpoint: string, action?: string) => {
    await settled();
    const all = waiting.splice(0).concat(['doctorInfos/', 'locations/', 'getmotifs/', 'motifConfig/'].flatMap((one) => app.requests(one)));
    const wanted = (one: TestRequest) => one.request.url.endsWith(endpoint) && (!action || formOf(one)['action'] === action);
    waiting.push(...all.filter((one) => !wanted(one)));
    return all.filter(wanted);
  };
  const waiting: TestRequest[] = [];
  const answered = async (request: TestRequest | undefined, body: unknown) => {
    if (body === 500) request!.flush('', broken);
    else request!.flush(body as object);
    await settled();
  };
  const view = async (body: unknown) => answered((await sent('doctorInfos/', 'view'))[0], body);
  await view(answer);
  const find = (selector: string, text: string) => [...screen.querySelectorAll<HTMLElement>(selector)].find((one) => (one.ariaLabel ?? one.textContent).includes(text));
  return {
    auth, screen, toast, ask, pictures, sent, answered, view, find,
    tab: async (name: string) => { find('app-tabs button', name)!.click(); await settled(); },
    type: async (label: string, text: string) => {
      const input = find('app-text-field', label)!.querySelector('input')!;
      input.value = text;
      input.dispatchEvent(new Event('input'));
      await settled();
    },
    /** Moves a switch, or chooses in a list. */
    change: async (selector: string, text: string, detail: object) => {
      find(selector, text)!.dispatchEvent(new CustomEvent('ionChange', { detail }));
      await settled();
    },
    save: async () => {
      screen.querySelector<HTMLElement>('app-floating-button')!.click();
      return (await sent('doctorInfos/', 'edit')).map(formOf);
    },
    again: () => fixture.debugElement.query(By.css('app-load-failed')).triggerEventHandler('again'),
  };
}

it('edits nothing until the record is there', async () => {
  const { again, find, screen, view } = await open(500);
  const controls = () => screen.querySelectorAll('input, textarea, ion-toggle, ion-select, app-floating-button').length;
  expect(controls()).toBe(0);
  again();
  await view([]);
  expect(controls()).toBe(0);
  again();
  await view([record]);
  expect(find('app-text-field', 'Nom')!.querySelector('input')!.value).toBe('Ben Youssef');
});

it('saves on whichever tab all that was changed, and again what the server refused', async () => {
  const { answered, screen, sent, tab, type } = await open();
  const button = () => screen.querySelector<HTMLElement>('app-floating-button');
  expect(button()).toBeNull();
  await type('Nom', 'Ben Ali');
  await tab('Téléconsultation');
  await tab('Honoraires');
  await type('Honoraires (TND)', '70');
  await tab('Actes');
  button()!.click();
  const [refused] = await sent('doctorInfos/', 'edit');
  expect(JSON.parse(formOf(refused!)['edit']!)).toMatchObject({ lastName: 'Ben Ali', i_gouvernorat: '1', i_delegation: '11' });
  expect(formOf(refused!)).toMatchObject({ price_telemed: '70', price_telemed_euro: '40', homevisit: 'null' });
  expect(formOf(refused!)).not.toHaveProperty('acts');
  await answered(refused, 500);
  expect(screen.textContent).not.toContain('Profil modifié');
  screen.querySelector<HTMLElement>('app-floating-button')!.click();
  const [again] = await sent('doctorInfos/', 'edit');
  expect(formOf(again!)).toHaveProperty('edit');
  await answered(again, { response: 'success' });
  expect(screen.textContent).toContain('Profil modifié avec succès...');
  expect(button()).toBeNull();
});

it('leads to the field without which it saves nothing, and asks who leaves meanwhile', async () => {
  const { ask, find, save, screen, tab, type } = await open();
  await type('Prénom', ' ');
  await tab('Actes');
  expect(await save()).toEqual([]);
  expect(find('app-tabs [aria-selected=true]', '')!.textContent.trim()).toBe('Compte');
  expect(find('app-text-field', 'Prénom')!.textContent).toEqual(expect.stringContaining('Champ obligatoire'));
  screen.querySelector<HTMLElement>('ion-header ion-button')!.click();
  expect(ask).toHaveBeenCalledTimes(1);
  await type('Prénom', 'Salma');
  await type('Mobile 1', '98 123 456 / 22');
  expect(JSON.parse((await save())[0]!['edit']!)).toMatchObject({ firstName: 'Salma', mobile: '98 123 456  22 / ' });
});

it('keeps a switched act through the arrival of a new one, and sends no empty one', async () => {
  const { answered, change, find, save, sent, tab, type, view } = await open();
  await tab('Actes');
  await change('ion-toggle', 'ECG', { checked: false });
  await type('Nouveau acte', '  ');
  find('form', '')!.dispatchEvent(new Event('submit'));
  await type('Nouveau acte', 'ecg ');
  find('form', '')!.dispatchEvent(new Event('submit'));
  expect(await sent('doctorInfos/', 'edit')).toEqual([]);
  await type('Nouveau acte', 'Doppler');
  find('form', '')!.dispatchEvent(new Event('submit'));
  const [added] = await sent('doctorInfos/', 'edit');
  expect(formOf(added!)).toMatchObject({ newact: 'Doppler', speciality: '7' });
  await answered(added, { response: 'success' });
  await view([{ ...record, acts: [...record.acts!, { id: '9', name: 'Doppler', active: 1 }] }]);
  expect(JSON.parse((await save())[0]!['acts']!).map(({ active }: { active: number }) => active)).toEqual([0, 1, 1]);
});

it('takes a substitute away only when the server has', async () => {
  const { answered, find, sent, toast } = await open();
  const card = () => find('article', 'Ali Mansour');
  for (const [reply, there, toasts] of [[{ error: 'x' }, true, 0], [{ response: 'success' }, false, 1]] as const) {
    [...card()!.querySelectorAll('ion-button')].at(-1)!.click();
    const [request] = await sent('doctorInfos/', 'edit');
    expect(formOf(request!)['substitutes']).toBe('[]');
    expect(toast).not.toHaveBeenCalled();
    await answered(request, reply);
    expect({ there: !!card(), toasts: toast.mock.calls.length }).toEqual({ there, toasts });
  }
});

it('saves a teleconsultation’s own length, and no account where there is none', async () => {
  const { save, tab, type } = await open();
  await tab('Téléconsultation');
  await tab('Honoraires');
  await type('Honoraires (TND)', '60');
  const [sent] = await save();
  expect(sent).toMatchObject({ duration_telemed: '20', rib: '', price_telemed: '60', price_telemed_euro: '40', is_telemed: '1' });
  expect(Object.keys(sent!)).not.toEqual(expect.arrayContaining(['opening']));
});

it('offers the delegations of the governorate on show, and saves none of another', async () => {
  const { answered, change, save, screen, sent } = await open();
  for (const first of await sent('locations/')) await answered(first, [{ id_location: formOf(first)['parent'] === '0' ? '1' : '11', name: 'Tunis' }]);
  await change('ion-select', 'Gourvernorat', { value: '2' });
  await change('ion-select', 'Gourvernorat', { value: '3' });
  const requests = await sent('locations/');
  expect(requests.map((one) => formOf(one)['parent'])).toEqual(['2', '3']);
  await answered(requests[1], [{ id_location: '31', name: 'Sousse Ville' }]);
  await answered(requests[0], [{ id_location: '21', name: 'Bizerte Nord' }]);
  expect(screen.textContent).toContain('Sousse Ville');
  expect(screen.textContent).not.toContain('Bizerte Nord');
  expect(await save()).toEqual([]);
  await change('ion-select', 'Délégation', { value: '31' });
  expect(JSON.parse((await save())[0]!['edit']!)).toMatchObject({ i_gouvernorat: '3', i_delegation: '31' });
});

it('keeps the hours of a day whose number of sessions is chosen once more', async () => {
  const week = JSON.stringify({ 1: [null, null], 2: [{ start: '09:15', end: '13:00' }, null] });
  const { find, screen, tab } = await open([{ ...record, opening: { winter: week, summer: week } }]);
  await tab('Horaires');
  find('app-week-editor button', 'Unique')!.click();
  await settled();
  expect(screen.querySelector('app-floating-button')).toBeNull();
  expect(screen.textContent).toContain('09:15');
});

it('shows a photo of the practice as long as the server takes it', async () => {
  const { answered, find, screen, sent, tab } = await open();
  await tab('Cabinet');
  vi.spyOn(TestBed.inject(Uploads), 'send').mockResolvedValue('salle.jpg');
  for (const [reply, shown] of [[500, 0], [{ response: 'success' }, 1]] as const) {
    giveFile('salle.jpg', 'image/jpeg');
    find('ion-button', 'Ajouter une photo')!.click();
    const [request] = await sent('doctorInfos/', 'edit');
    expect(formOf(request!)['photocab']).toMatch(/\/uploads\/offices\/salle\.jpg$/);
    expect(screen.querySelectorAll('.strip img')).toHaveLength(1);
    await answered(request, reply);
    expect(screen.querySelectorAll('.strip img')).toHaveLength(shown);
  }
});

it('takes a photo of the practice away once the server has deleted it', async () => {
  const { answered, ask, find, pictures, screen, sent, tab } = await open([{ ...record, photos: ['a.jpg', 'b.jpg'] }]);
  ask.mockResolvedValue(true);
  await tab('Cabinet');
  find('button', 'Photo 1')!.click();
  const { remove } = pictures.mock.lastCall![1];
  for (const [reply, left] of [[500, ['a.jpg', 'b.jpg']], [{ response: 'success' }, ['b.jpg']]] as const) {
    const deleted = remove('a.jpg');
    const [request] = await sent('doctorInfos/', 'edit');
    expect(formOf(request!)['delphoto']).toBe('a.jpg');
    await answered(request, reply);
    expect(await deleted).toBe(left.length === 1);
    expect([...screen.querySelectorAll('.strip img')].map((photo) => photo.getAttribute('src'))).toEqual(left);
  }
});
