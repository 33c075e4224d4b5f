import { TestBed } from '@angular/core/testing';
import { Dialer } from '../../device/dialer';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { LanguageService } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { UserDoctorTelComponent } from './user-doctor-tel.component';

it.each([['Prendre rendez-vous', 1], [undefined, 0]])('shows the numbers of at least 8 characters; offers «%s» where one can book', (book, is_online_app) => {
  const dialer = { call: vi.fn() };
  const profiles = { detectclick: vi.fn() };
  const language = { section: () => () => ({ rdv: 'Prendre rendez-vous' }), local: (record: { name: string }) => record.name };
  TestBed.configureTestingModule({
    providers: [PopUp, { provide: Dialer, useValue: dialer }, { provide: DoctorProfiles, useValue: profiles }, { provide: LanguageService, useValue: language }],
  });
  const fixture = TestBed.createComponent(UserDoctorTelComponent);
  fixture.componentRef.setInput('doctor', { id: '7', name: 'Salma', speciality: 'Cardiologue', is_pro: 1, is_active: 1, hours: '{}', is_online_app });
  fixture.componentRef.setInput('tel', ['1234567', '123 45 67', '+216 71234567']);
  fixture.componentRef.setInput('isNotDoctor', true);
  fixture.detectChanges();
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('ion-content ion-button')];
  expect(buttons.map((button) => button.textContent?.trim())).toEqual(['123 45 67', '+216 71234567', ...(book ? [book] : [])]);
  buttons[1]?.click();
  expect(dialer.call.mock.calls).toEqual([['+216 71234567']]);
  expect(profiles.detectclick.mock.calls).toEqual([['7', 'call']]);
});
