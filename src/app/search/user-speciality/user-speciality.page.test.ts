import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { VantuLinkService } from '../../follow/vantu-link.service';
import { DoctorSearchService } from '../doctor-search.service';
import { UserSpecialityPage } from './user-speciality.page';

it.each([[null], [[{ response: 'No Record Find!' }]]])(
  'shows a patient who follows nobody no doctors of the former one: %j',
  async (nobody) => {
    const read = vi
      .fn()
      .mockResolvedValueOnce([{ id_doctor: '7', firstname: 'Salma', lastname: 'Ben Youssef' }])
      .mockResolvedValueOnce(nobody);
    TestBed.configureTestingModule({
      providers: [
        { provide: Requests, useValue: { read } },
        { provide: Session, useValue: { isAuthenticated: () => true, medecin: signal(null) } },
        ...[DoctorSearchService, NavController, PopUps].map((provide) => ({ provide, useValue: {} })),
      ],
    });
    const follows = TestBed.inject(VantuLinkService);
    const page = TestBed.createComponent(UserSpecialityPage);
    const strip = () => page.nativeElement.querySelector('app-vantulink-thumbnail') as HTMLElement | null;
    await follows.getFollowers();
    await page.whenStable();
    expect(strip()?.textContent).toContain('Salma Ben Youssef');
    await follows.getFollowers();
    await page.whenStable();
    expect(TestBed.inject(VantuLinkService).favorisList()).toEqual([]);
    expect(strip()).toBeNull();
  },
);
