/*
 * Checks that a newly created inbox page draws the rows kept in LeftInbox without the test
 * answering its requests, and that nothing is left of them after endStay.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { doctor, TestApp } from '../../../testing/test-app';
import { Panels } from '../../core/panels';
import { endStay } from '../../core/personal';
import { InboxPage } from './inbox.page';
import { LeftInbox } from './left-inbox.service';

it('begins with what was here at the last visit, for the same person alone', async () => {
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const app = new TestApp([], [{ provide: Panels, useValue: {} }, provideRouter([])]);
  await app.signIn(doctor);
  const message = [{ id_inbox: '1', from_i_login: '7', message: 'Bonjour' }];
  // hasCard draws a row only with a non-empty name and a latest message that has a preview, so
  // this record carries both.
  TestBed.inject(LeftInbox).shown.set({ secretaries: [], theirs: [], others: [{ id: '7', user: { name: 'Amira' }, message }] });
  const visit = (): string[] => {
    const page = TestBed.createComponent(InboxPage);
    page.detectChanges();
    const names = [...(page.nativeElement as HTMLElement).querySelectorAll('[app-conversation-card] strong')].map(
      (name) => name.textContent,
    );
    // Destroying the page stores its rows in LeftInbox again, and the second visit begins with
    // those.
    page.destroy();
    return names;
  };
  expect([visit(), visit()]).toEqual([['Amira'], ['Amira']]);
  endStay();
  expect(visit()).toEqual([]);
});
