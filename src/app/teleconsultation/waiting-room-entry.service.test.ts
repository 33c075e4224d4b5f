/*
 * Checks that trying for a second waiting room leaves the first connection alone when the attempt
 * fails, be it through a broken request or a refusal by the server.
 */
import { TestBed } from '@angular/core/testing';
import { broken, patient, settled, TestApp } from '../../testing/test-app';
import { TelemedService } from '../live/telemed.service';
import type { TeleconsultRecord } from '../records/teleconsult';
import { WaitingRoomEntry } from './waiting-room-entry.service';

/**
 * Its key differs from 'second', so `open` doesn't take the shortcut for a room the patient is
 * already in.
 */
const waiting = { id: '1', id_doctor: '4', key: 'first', patient: { id_patient: '7', name: 'Amira' } } as TeleconsultRecord;

it('whom another waiting room doesn’t let in keeps his place in the first', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  TestBed.inject(TelemedService).connectSocket('join', waiting);
  const refusal = [{ response: 'No Record Find!' }];
  // Null stands for the broken request: `open` rejects and the `catch` turns that into false. The
  // refusal has a `response` other than 'confirm', so `open` shows a toast and returns false
  // itself.
  for (const reply of [null, refusal]) {
    const entered = TestBed.inject(WaitingRoomEntry)
      .open('second', 'Amira')
      .catch(() => false);
    const [request] = app.requests('Teleconsult/');
    if (reply) request!.flush(reply);
    else request!.flush('', broken);
    await settled();
    // The patient may have been refused for the name alone.
    app.requests('Teleconsult/')[0]?.flush(refusal);
    expect(await entered).toBe(false);
  }
  await settled();
  // Checked after both failures: the first socket is still connected, and the waiting room page
  // was never opened.
  expect({ live: app.sockets[0]!.connected, opened: app.opened.some(({ path }) => path === '/user-salle-attente') }).toEqual({
    live: true,
    opened: false,
  });
});
