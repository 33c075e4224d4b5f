import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular';
import { Subject } from 'rxjs';
import type { LoginReturn } from '../records/session';
import { EndpointService } from '../core/endpoint.service';
import { FirstScreen } from '../core/first-screen.service';
import { PopUps } from '../core/pop-ups.service';
import { ThirdPartyApiService } from './third-party-api.service';
import { VantuLinkService } from '../follow/vantu-link.service';

const doctor = { data: '{"id":"7"}', index: 0 };

it.each<[string, LoginReturn | null, unknown[]]>([
  ['nothing', null, []],
  ['the teleconsultation', { from: 'user-telemed-menu', route: 'start' }, [['/user-telemedcine', { route: 'start' }]]],
  ['the menu of teleconsultations', { from: 'user-telemed-menu', room: '', route: '' }, [['/user-telemed-menu', { room: '', route: '' }]]],
  ['the scan of a doctor’s code', { from: 'user-dashbord', route: 'vantulink' }, ['scan']],
  ['a doctor to follow', { from: 'user-dashbord', route: 'deep-vantulink', doctor: '7', source: 'sms' }, ['follow 7 sms']],
  ['a question to ask', { from: 'user-question', room: '1' }, ['panel']],
  ['the questions', { from: 'user-question' }, [['/user-question', { from: 'new-login' }]]],
  ['a doctor', { from: 'user-doctor-detais', room: '{"id":"7"}' }, [['/user-doctor-detais', doctor]]],
  ['a chat', { from: 'x', doctor: '{"id":"7"}' }, [['/user-chat', { id: '7' }]]],
])('after a log-in for %s, that lies over the home', async (_, record, expected) => {
  const steps: unknown[] = [];
  const note = (step: unknown) => Promise.resolve(void steps.push(step));
  TestBed.configureTestingModule({
    providers: [
      { provide: EndpointService, useValue: { ending: new Subject() } },
      { provide: FirstScreen, useValue: { settled: Promise.resolve() } },
      { provide: NavController, useValue: { navigateRoot: note, navigateForward: (path: string, { queryParams }: { queryParams: unknown }) => note([path, queryParams]) } },
      { provide: PopUps, useValue: { modal: () => note('panel') } },
      { provide: VantuLinkService, useValue: { scan: () => note('scan'), addFavoris: (id: string, source: string) => note(`follow ${id} ${source}`) } },
    ],
  });
  const service = TestBed.inject(ThirdPartyApiService);
  service.loginFromRequired = record;
  await service.rediraction();
  expect(steps.filter((step, at) => step !== steps[at - 1])).toEqual(['/user-dashbord', ...expected]);
});
