/*
 * Taps each button of the ringing screen once and checks that the pop-up closes both times, while
 * the video room is loaded for “Répondre” alone.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { PopUp } from '../../core/pop-ups.service';
import { TelemedService } from '../../live/telemed.service';
import { UserCallReserveComponent } from './user-call-reserve.component';

it.each([
  ['Refuser', 0],
  ['Répondre', 1],
])('«%s» ends the ringing, also without a record', async (name, joined) => {
  // `close` returns a promise because the component waits for it while answering. `teleconsut`
  // gives null below, which is the case without a record.
  const [close, loadJitsiMeet] = [vi.fn(() => Promise.resolve()), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: PopUp, useValue: { close } },
      { provide: TelemedService, useValue: { teleconsut: () => null, loadJitsiMeet, decline: () => undefined } },
    ],
  });
  const screen = await show(UserCallReserveComponent, { room: 'room', parent: {} });
  await screen.tap(name);
  expect(close).toHaveBeenCalledOnce();
  expect(loadJitsiMeet).toHaveBeenCalledTimes(joined);
});
