/*
 * Checks how a catalogue search reads its replies: the promise's rejection is turned into the word
 * 'failed', so a thrown error can be told apart from an empty list.
 */
import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../testing/test-app';
import { Medicines } from './medicines.service';

it('takes an answer without medications for none, unless it names an error', async () => {
  const app = new TestApp();
  const find = async (reply: object) => {
    const found = TestBed.inject(Medicines)
      .find({ id: '12' })
      .catch(() => 'failed');
    await settled();
    // The request has to be out before it can be answered.
    app.requests('pharmaceuticals/')[0]!.flush(reply);
    return found;
  };
  expect(await find({ medica: [{ id: '12', name: 'Paracétamol' }] })).toHaveLength(1);
  expect(await find({ response: 'none' })).toEqual([]);
  expect(await find({ error: 'x' })).toBe('failed');
});
