/*
 * Leads the panel through two failed tries and a successful one, and checks what was sent, when it
 * closed and what opened next.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { broken, doctor, formOf, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { EndCallComponent } from './end-call.component';

it('keeps the minutes until the server has them, and only then goes on to the documents', async () => {
  const close = vi.fn(() => Promise.resolve());
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  TestBed.inject(Session).medecin.set({ data: doctor });
  const screen = await show(EndCallComponent, { id: '9', duree: '12', patient: { id_login: '31' } });
  const sent: unknown[] = [];
  // In turn: a broken connection, an answer that reports an error, and a success.
  for (const reply of [null, { error: 'x' }, [{ response: 'success' }]]) {
    // Stands at the start of each round, so the second and third rounds prove that the failure
    // before them neither closed the panel nor opened the documents.
    expect({ closed: close.mock.calls.length, panels: app.panels }).toEqual({ closed: 0, panels: [] });
    // Two taps at once must make one request: six taps in all, but three entries in sent.
    await Promise.all([screen.tap('Oui'), screen.tap('Oui')]);
    const requests = app.requests('teleconsult/');
    sent.push(...requests.map(formOf));
    if (reply) requests[0]!.flush(reply);
    else requests[0]!.flush('', broken);
    await screen.rest();
  }
  expect(sent).toEqual(Array(3).fill(expect.objectContaining({ action: 'close', id: '4', id_teleconsult: '9', duree: '12' })));
  expect({ closed: close.mock.calls.length, panels: app.panels }).toEqual({
    closed: 1,
    panels: [{ id: '9', patient: { id_login: '31' } }],
  });
});
