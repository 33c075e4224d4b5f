import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { show } from '../../../testing/screen';
import { liveAt, TestApp } from '../../../testing/test-app';
import { BookingDrafts } from '../booking-draft.service';
import { UnfinishedBookingComponent } from './unfinished-booking.component';

liveAt('2024-03-04T08:00:00Z');

it.each([
  ['/user-dashbord', 1],
  ['/user-agenda', 0],
  ['/user-doctor-detais?data={"id":"4"}', 0],
  ['/user-doctor-detais?data={"id":"5"}', 1],
])('reminds %s, where the app has started, of a booking: %i', async (url, buttons) => {
  new TestApp([{ path: '**', children: [] }]);
  await TestBed.inject(Router).navigateByUrl(url);
  await TestBed.inject(BookingDrafts).write({
    doctor: { id: '4', name: 'Salma', speciality: 'Cardiologue' },
    date: '05-03-2024',
    time: '10:00',
  });
  expect((await show(UnfinishedBookingComponent)).all('.reminder')).toHaveLength(buttons);
});
