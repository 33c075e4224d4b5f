/*
 * Drives the lock by clicks and key events, with the device store, the pop-ups and the fingerprint
 * reader replaced by fakes. The tests look at what was stored, closed and announced after four
 * digits.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Fingerprint } from '../../device/fingerprint';
import { DeviceStore } from '../../device/store';
import { protect } from './lock-code';
import { SecurityCodeComponent } from './security-code.component';

/**
 * `activate` chooses the screen: left out, the lock waits to be opened; true makes a code, false
 * removes it. A test that needs the storing to fail passes its own `set`.
 */
async function open(stored: unknown, activate?: boolean, set = vi.fn(async () => undefined)) {
  const [close, toast] = [vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: DeviceStore, useValue: { get: async () => stored, set } },
      { provide: PopUp, useValue: { close } },
      { provide: PopUps, useValue: { toast } },
      { provide: Fingerprint, useValue: { available: async () => true, verify: async () => 'biometric_success' } },
    ],
  });
  const fixture = TestBed.createComponent(SecurityCodeComponent);
  fixture.componentRef.setInput('activate', activate);
  await fixture.whenStable();
  return { fixture, close, toast, set };
}

const host = (fixture: ComponentFixture<unknown>) => fixture.nativeElement as HTMLElement;
function type(fixture: ComponentFixture<unknown>, digits: string) {
  const keys = [...host(fixture).querySelectorAll<HTMLElement>('.keys button')];
  for (const digit of digits) keys.find((key) => key.textContent?.trim() === digit)?.click();
}

it('opens for the right code only, from the screen or a keyboard', async () => {
  const { fixture, close } = await open(await protect([1, 2, 3, 4]));
  type(fixture, '4321');
  // Digits are ignored while a code is being checked, so the second attempt has to wait until the
  // first was refused.
  await vi.waitFor(() => expect(host(fixture).textContent).toContain('Code incorrect, réessayez'));
  expect(close).not.toHaveBeenCalled();
  for (const key of '1234') document.dispatchEvent(new KeyboardEvent('keydown', { key }));
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
});

it('keeps no readable digits, and says that the code is kept once it is', async () => {
  const { fixture, toast, set } = await open(null, true);
  type(fixture, '1234');
  await vi.waitFor(() => expect(toast).toHaveBeenCalledWith('Code a été enregistré'));
  // Covers two ways in which the digits could be read: joined as `1234`, or as the list `1,2,3,4`.
  expect(JSON.stringify(set.mock.calls)).not.toMatch(/1234|1,2,3,4/);
});

it.each([true, false])('announces nothing that was not stored (new code: %s)', async (activate) => {
  const errors = vi.spyOn(console, 'error').mockReturnValue();
  // The stored list matches `1234`, so removing gets past the check and fails at `set`, as making
  // a code does.
  const { fixture, close, toast } = await open([1, 2, 3, 4], activate, vi.fn().mockRejectedValue(new Error('full')));
  type(fixture, '1234');
  // The logged error marks the end of the attempt; without this wait the checks below would pass
  // before anything had happened.
  await vi.waitFor(() => expect(errors).toHaveBeenCalled());
  expect(toast).not.toHaveBeenCalled();
  expect(close).not.toHaveBeenCalled();
});
