import { TestBed } from '@angular/core/testing';
import { doctor, patient, TestApp } from '../../../testing/test-app';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { LanguageService } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { StoreService } from '../../core/store.service';
import { RdvPreviewComponent } from './rdv-preview.component';

it.each([
  [patient, '/user-agenda'],
  [doctor, '/doctor-dash'],
])('leads %o, who signs in from the appointment of a text message, to %s', async (identity, path) => {
  const texts = { popover_cancel: {}, conseil: {}, google: 'Google', facebook: 'Facebook' };
  vi.stubGlobal('fetch', () => Promise.resolve({ json: () => Promise.resolve({ 'rdv-preview': texts }) }));
  const close = vi.fn(() => Promise.resolve());
  const GoogleLogin = async () => {
    await app.signedIn(identity);
    return TestBed.inject(Session).checkToken(true);
  };
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }, { provide: ThirdPartyApiService, useValue: { GoogleLogin } }]);
  await TestBed.inject(LanguageService).use('fr');
  // The link has chosen the screen.
  TestBed.inject(StoreService).Routing.next(true);
  const fixture = TestBed.createComponent(RdvPreviewComponent);
  fixture.componentRef.setInput('rdv', { id_appointment: '1', date_time: '23-12-2026 09:00' });
  await fixture.whenStable();
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.includes('Google'))!.click();
  await vi.waitFor(() => expect([app.opened.at(-1)?.path, close.mock.calls.length]).toEqual([path, 1]));
});
