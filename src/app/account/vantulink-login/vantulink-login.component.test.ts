/*
 * Plays a follow link through the sign-in panel with a fake log-in, a fake follow and a fake panel
 * to close. The first follow fails and the second works, which shows what a repeated tap does.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import { CountryService } from '../../core/country.service';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { VantuLinkService } from '../../follow/vantu-link.service';
import { ThirdPartyApiService } from '../third-party-api.service';
import { VantulinkLoginComponent } from './vantulink-login.component';

it('follows after the log-in, and after a failure again without a second one', async () => {
  const close = vi.fn(() => Promise.resolve());
  // The fake also marks the session as logged in, since the second tap is expected to find that
  // state and skip the log-in.
  const GoogleLogin = vi.fn(() => {
    TestBed.inject(Session).authenticationState.next(true);
    return Promise.resolve(true);
  });
  const followLink = vi.fn().mockResolvedValueOnce(false).mockResolvedValue(true);
  new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close } },
      { provide: ThirdPartyApiService, useValue: { GoogleLogin } },
      { provide: VantuLinkService, useValue: { followLink } },
    ],
  );
  const link = { doctor: '4', src: 'qr', id: 'tc91' };
  const screen = await show(VantulinkLoginComponent, { doctor: { id: '4', name: 'Dr Ben Salah', pays_doc: 'ma' }, link });
  expect(TestBed.inject(CountryService).Country()).toBe('ma');
  // `closed` is the number of closings expected after each tap: 0 after the failed follow, as the
  // panel must stay for another try, and 1 after the one that worked.
  for (const closed of [0, 1]) {
    await screen.tap('Google');
    expect(close).toHaveBeenCalledTimes(closed);
  }
  expect(GoogleLogin).toHaveBeenCalledOnce();
  expect(followLink.mock.calls).toEqual([[link], [link]]);
});
