import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { PopUp } from '../../core/pop-ups.service';
import { Sounds } from '../../device/sounds';
import { TelemedService } from '../../live/telemed.service';
import { UserCallReserveComponent } from './user-call-reserve.component';

it.each([
  ['Refuser', 0],
  ['Répondre', 1],
])('«%s» ends the ringing, also without a record', async (name, joined) => {
  const [close, silence, loadJitsiMeet] = [vi.fn(() => Promise.resolve()), vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: PopUp, useValue: { close } },
      { provide: Sounds, useValue: { loop: () => silence } },
      { provide: TelemedService, useValue: { teleconsut: () => null, loadJitsiMeet, decline: () => undefined } },
    ],
  });
  const screen = await show(UserCallReserveComponent, { room: 'room', parent: {} });
  await screen.tap(name);
  expect(close).toHaveBeenCalledOnce();
  expect(loadJitsiMeet).toHaveBeenCalledTimes(joined);
  screen.fixture.destroy();
  expect(silence).toHaveBeenCalledOnce();
});
