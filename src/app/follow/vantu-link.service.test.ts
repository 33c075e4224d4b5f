import { TestBed } from '@angular/core/testing';
import { patient, settled, TestApp } from '../../testing/test-app';
import { DeviceStore } from '../device/store';
import { EndpointService } from '../core/endpoint.service';
import { StoreService } from '../core/store.service';
import { VantuLinkService } from './vantu-link.service';

describe('VantuLinkService', () => {
  let app: TestApp;
  let follows: VantuLinkService;
  let device: DeviceStore;

  beforeEach(async () => {
    app = new TestApp();
    device = TestBed.inject(DeviceStore);
    await device.set('lang', 'fr');
    await app.signedIn(patient);
    await TestBed.inject(EndpointService).checkToken(true);
    follows = TestBed.inject(VantuLinkService);
    app.opened.length = 0;
  });

  async function answer(endpoint: string, reply: object): Promise<void> {
    await settled();
    app.requests(endpoint)[0]!.flush(reply);
    await settled();
  }

  it('presents itself at the first follow, and later says in short that a doctor was added', async () => {
    void follows.addFavoris('4', 'app');
    await answer('patientFollows/', { response: 'success' });
    await answer('doctorDetails/', { id: '4', name: 'Dr Ben Salah', phones: ['71000000'], imgx2: 'https://x/thumb/a.jpg' });
    expect(app.panels).toEqual([expect.objectContaining({
      direction: 'ltr', followedDoctor: expect.objectContaining({ id_doctor: '4', firstname: 'Dr Ben Salah', phone: '71000000', photo: 'a.jpg' }),
    })]);
    void follows.addFavoris('5', 'app');
    await answer('patientFollows/', { response: 'success' });
    expect(app.panels.at(-1)).toMatchObject({ kind: 'added' });
    expect(TestBed.inject(StoreService).favoris.value).toEqual({ doctor: '5', favoris: true });
  });

  it('stays where it is when a scanned doctor is already followed, and leads home with a new one', async () => {
    const close = vi.fn();
    follows.scanFrom = { close };
    void follows.addFavoris('4');
    await answer('patientFollows/', { exist: true });
    expect(app.panels.at(-1)).toMatchObject({ kind: 'known' });
    expect(app.opened).toEqual([]);
    void follows.addFavoris('5');
    await answer('patientFollows/', { response: 'success' });
    expect(app.opened[0]?.path).toBe('/user-dashbord');
    expect(close).toHaveBeenCalledOnce();
  });

  it('forgets the first doctor when he is no longer followed, and only him', async () => {
    await device.set('Premium-follower', { id_doctor: '4' });
    for (const [id, first] of [['5', { id_doctor: '4' }], ['4', null]] as const) {
      void follows.removeFavoris(id);
      await answer('patientFollows/', {});
      expect(await device.get('Premium-follower')).toEqual(first);
    }
  });
});
