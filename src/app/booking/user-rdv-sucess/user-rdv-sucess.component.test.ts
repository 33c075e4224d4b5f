import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { Router } from '@angular/router';
import { settled, TestApp } from '../../../testing/test-app';
import { LanguageService } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { StoreService } from '../../core/store.service';
import { SocialButtonsComponent } from '../../account/social-buttons/social-buttons.component';
import { UserRdvSucessComponent } from './user-rdv-sucess.component';

it('leaves no log-in screen beneath a patient who signed in with another account, also after a link', async () => {
  vi.stubGlobal('fetch', () => Promise.resolve({ json: () => Promise.resolve({ login: { success: 'En attente', Connect: 'Connectez-vous', contacter: 'Contactez' } }) }));
  const app = new TestApp([], [{ provide: PopUp, useValue: {} }]);
  await TestBed.inject(LanguageService).use('fr');
  TestBed.inject(StoreService).Routing.next(true);
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/new-login');
  const fixture = TestBed.createComponent(UserRdvSucessComponent);
  for (const [name, value] of Object.entries({ doctor: { id: '4', name: 'Salma' }, id: '900', activeTabIndex: 0 })) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  expect(page.textContent).toContain('Connectez-vous');
  fixture.debugElement.query(By.directive(SocialButtonsComponent)).triggerEventHandler('signedIn');
  await settled();
  await fixture.whenStable();
  expect([page.textContent?.includes('Contactez'), app.opened.map(({ path }) => path)]).toEqual([true, ['/user-dashbord']]);
});
