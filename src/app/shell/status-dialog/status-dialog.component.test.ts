import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import { StatusMessages } from '../../core/status-messages';
import { StatusDialogComponent } from './status-dialog.component';

it('shows what failed while another app was on show as long as any other message, once the person is back', async () => {
  new TestApp();
  const { fixture } = await show(StatusDialogComponent);
  const messages = TestBed.inject(StatusMessages);
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  const look = () => {
    document.dispatchEvent(new Event('visibilitychange'));
    fixture.detectChanges();
  };
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  look();
  messages.showNotifs('Non envoyé', 'wifi', false, 'danger');
  fixture.detectChanges();
  vi.advanceTimersByTime(60_000);
  hidden.mockRestore();
  look();
  vi.advanceTimersByTime(7999);
  const shown = messages.PopUpShow.value;
  vi.advanceTimersByTime(1);
  vi.useRealTimers();
  expect([shown, messages.PopUpShow.value]).toEqual([true, false]);
});
