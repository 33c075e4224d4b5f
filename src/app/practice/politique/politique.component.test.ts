import { TestBed } from '@angular/core/testing';
import { environment } from '../../../environments/environment';
import { PopUp } from '../../core/pop-ups.service';
import { PolitiqueComponent } from './politique.component';

it('shows the whole policy without any request, and closes without a result', () => {
  const close = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: PopUp, useValue: { close } }] });
  const fixture = TestBed.createComponent(PolitiqueComponent);
  fixture.detectChanges();
  const panel = fixture.nativeElement as HTMLElement;
  // Counts the entries of each list in page order, so a lost or added entry fails the test.
  expect([...panel.querySelectorAll('ul, ol')].map((list) => list.children.length)).toEqual([4, 6, 2, 5, 6, 2]);
  expect([...panel.querySelectorAll('a')].map(({ textContent }) => textContent)).toEqual([environment.contactMail, environment.privacyMail]);
  panel.querySelector('button')!.click();
  // The empty argument list matters: passing anything to close would fail.
  expect(close).toHaveBeenCalledExactlyOnceWith();
});
