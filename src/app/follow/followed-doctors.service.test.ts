/*
 * Checks what leaves the service when a patient calls a followed doctor or opens his profile: the
 * counted click, the dialled number and the opened panel. The dialer is a fake, so no call is
 * made.
 */
import { TestBed } from '@angular/core/testing';
import { formOf, settled, TestApp } from '../../testing/test-app';
import { Dialer } from '../device/dialer';
import type { FollowRecord } from '../records/follow';
import { FollowedDoctors } from './followed-doctors.service';

const doctor: FollowRecord = {
  id_doctor: '7',
  firstname: 'Salma',
  lastname: 'Ben Youssef',
  speciality: 'Cardiologue',
  phone: ' 71 234 567 / 98 765 432',
  is_featured: '1',
  photo: '',
};

describe('FollowedDoctors', () => {
  const call = vi.fn();
  let app: TestApp;
  let follows: FollowedDoctors;

  beforeEach(() => {
    call.mockClear();
    app = new TestApp([], [{ provide: Dialer, useValue: { call } }]);
    follows = TestBed.inject(FollowedDoctors);
  });

  it('counts a call and dials the first number', async () => {
    follows.callFav(doctor);
    await settled();
    const [click] = app.requests('doctorDetails/');
    expect(formOf(click!)).toMatchObject({ id: '7', action: 'click', todo: 'call' });
    // The phone field holds two numbers: it is cut at "/" and the first part trimmed.
    expect(call.mock.calls).toEqual([['71 234 567']]);
  });

  // Null blocks only the booking tab. "0" is not null, so it still opens the panel at tab 1.
  it.each([
    ['1', 0, { idDoctor: '7', name: 'Cardiologue', index: 0, type: 0 }],
    ['0', 1, { index: 1 }],
    [null, 1, undefined],
  ] as const)('with is_featured %j a tap for tab %s opens %j', async (is_featured, tab, opened) => {
    await follows.toDoctor({ ...doctor, is_featured }, tab);
    if (opened) expect(app.panels).toEqual([expect.objectContaining(opened)]);
    else expect(app.panels).toEqual([]);
  });
});
