import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { PopUp } from '../../core/pop-ups.service';
import { WayIn } from '../../core/way-in.service';
import { UserRdvSucessComponent } from './user-rdv-sucess.component';

it('leaves no log-in screen beneath a patient who signed in with another account, also after a link', async () => {
  const app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: {} },
      { provide: ThirdPartyApiService, useValue: { GoogleLogin: () => Promise.resolve(true) } },
    ],
  );
  TestBed.inject(WayIn).Routing.set(true);
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/new-login');
  const screen = await show(UserRdvSucessComponent, { doctor: { id: '4', name: 'Salma' }, id: '900', activeTabIndex: 0 });
  expect(screen.element.textContent).toContain('Connectez-vous');
  await screen.tap('Continuez avec Google');
  expect(screen.element.textContent).toContain('Contactez votre médecin');
  expect(app.opened.map(({ path }) => path)).toEqual(['/user-dashbord']);
});
