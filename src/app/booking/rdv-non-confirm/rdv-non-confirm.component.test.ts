import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../../testing/test-app';
import type { BookingDraft } from '../../records/booking-draft';
import { BookingDrafts } from '../booking-draft.service';
import { LanguageService } from '../../core/language.service';
import { RdvNonConfirmComponent } from './rdv-non-confirm.component';

const draft: BookingDraft = { doctor: { id: '4', name: 'Salma', speciality: 'Cardiologue', img: '', no_app_time: '1' }, date: '05-03-2024', time: '00:00', verif: 1 };

it('shows an unfinished booking, opens its form on the same day and drops it', async () => {
  vi.stubGlobal('fetch', () => Promise.resolve({ json: () => Promise.resolve({ 'rdv-non-confirme': { titre: 'Attention' } }) }));
  const app = new TestApp();
  await TestBed.inject(LanguageService).use('fr');
  const drafts = TestBed.inject(BookingDrafts);
  await drafts.write(draft);
  const fixture = TestBed.createComponent(RdvNonConfirmComponent);
  const [host, change] = [{ goToDetais: vi.fn() }, vi.fn()];
  fixture.componentRef.setInput('RdvNonConfirm', draft);
  fixture.componentRef.setInput('parent', host);
  fixture.componentInstance.Change.subscribe(change);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  expect([page.textContent?.includes('05/03/2024'), page.textContent?.includes('00:00')]).toEqual([true, false]);

  const [confirm, cancel] = page.querySelectorAll('ion-button');
  confirm?.click();
  await settled();
  expect(app.panels).toEqual([{ date: new Date(2024, 2, 5), time: '00:00', doctor: draft.doctor, type: 0, parent: host }]);
  cancel?.click();
  await fixture.whenStable();
  await settled();
  expect([change.mock.calls, drafts.current(), page.textContent]).toEqual([[[null]], null, '']);
});
