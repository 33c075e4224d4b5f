import { TestBed } from '@angular/core/testing';
import { doctor, formOf, settled, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { EndCallComponent } from './end-call.component';

it('keeps the minutes until the server has them, and only then goes on to the documents', async () => {
  const close = vi.fn(() => Promise.resolve());
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  TestBed.inject(Session).medecin.set({ data: doctor });
  const fixture = TestBed.createComponent(EndCallComponent);
  for (const [name, value] of Object.entries({ id: '9', duree: '12', patient: { id_login: '31' } })) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const yes = (fixture.nativeElement as HTMLElement).querySelector('ion-button')!;
  const sent: unknown[] = [];
  for (const reply of [null, { error: 'x' }, [{ response: 'success' }]]) {
    expect([close.mock.calls.length, app.panels]).toEqual([0, []]);
    yes.click();
    yes.click();
    const requests = app.requests('teleconsult/');
    sent.push(...requests.map(formOf));
    if (reply) requests[0]!.flush(reply);
    else requests[0]!.flush('', { status: 500, statusText: 'Down' });
    await settled();
  }
  expect(sent).toEqual(Array(3).fill(expect.objectContaining({ action: 'close', id: '4', id_teleconsult: '9', duree: '12' })));
  expect([close.mock.calls.length, app.panels]).toEqual([1, [{ id: '9', patient: { id_login: '31' } }]]);
});
