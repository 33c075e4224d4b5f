import { TestBed } from '@angular/core/testing';
import { broken, doctor, formOf, patient, settled, TestApp } from '../../../../testing/test-app';
import { PopUp } from '../../../core/pop-ups.service';
import { Session } from '../../../core/session.service';
import { DeviceStore } from '../../../device/store';
import { SocketGlobalService } from '../../../live/socket-global.service';
import { TelemedService } from '../../../live/telemed.service';
import type { ReceivedLine, SocketPeerId } from '../../../records/socket';
import { UserTelemedChatComponent } from '../../../teleconsultation/unopened/user-telemed-chat/user-telemed-chat.component';
import { DoctorTelemedChatComponent } from './doctor-telemed-chat.component';

const person = { id_patient: 7, name: 'Amal', id_login: '31' };
const sides = [
  {
    component: UserTelemedChatComponent,
    identity: patient,
    me: 'pt7',
    partner: 'dr4',
    inputs: { current_user: { id_doctor: 4, doctor: 'Dr Salma', patient: person } },
    notices: ['Vous avez manqué un appel de Dr Salma9 h', 'Dr Salma a modifié votre fiche'],
    endpoint: 'doctorDetails/',
    reply: { id: '4', loginid: '12' },
    to: '12',
  },
  {
    component: DoctorTelemedChatComponent,
    identity: doctor,
    me: 'dr4',
    partner: 'pt7',
    inputs: { patient: person, rdv: { id: 9 } },
    notices: ['Amal a manqué votre appel.9 h'],
    endpoint: 'teleconsult/',
    reply: [{ id: 9, patient: person }],
    to: '31',
  },
] as const;

it.each(sides)(
  '$me sees the lines of these two alone, each once, and sends one once',
  async ({ component, identity, me, partner, inputs, notices, endpoint, reply, to }) => {
    let hear: (line: ReceivedLine) => void = () => undefined;
    const socket = {
      emit: vi.fn(),
      on: (_: string, handler: typeof hear) => {
        hear = handler;
        return () => undefined;
      },
    };
    const app = new TestApp(
      [],
      [
        { provide: PopUp, useValue: {} },
        { provide: TelemedService, useValue: socket },
        { provide: SocketGlobalService, useValue: socket },
      ],
    );
    TestBed.inject(Session).medecin.set({ data: identity });
    const line = (from: string, msg: string, other = from === 'dr4' ? 'pt7' : 'dr4') => ({ from, to: other, msg });
    await TestBed.inject(DeviceStore).set(partner as SocketPeerId, [
      line('pt1', 'secret'),
      line('dr4', 'réponse', 'pt1'),
      line('pt7', 'Bonjour'),
      line('dr4', 'CALL#9 h'),
      line('dr4', 'Modifie votre fiche'),
    ]);
    const fixture = TestBed.createComponent<unknown>(component);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, JSON.stringify(value));
    fixture.detectChanges();
    hear({ from: partner, msg: 'Un instant', created: '' });
    hear({ from: 'pt1', msg: 'secret', created: '' });
    await settled();
    const screen = fixture.nativeElement as HTMLElement;
    const shown = () => [...screen.querySelectorAll('.line')].map(({ textContent }) => textContent.trim());
    expect(shown()).toEqual(['Bonjour', ...notices, 'Un instant']);

    const box = screen.querySelector('input')!;
    box.value = 'Merci';
    box.dispatchEvent(new Event('input'));
    for (let tap = 0; tap < 2; tap++) screen.querySelector('form')!.dispatchEvent(new Event('submit'));
    expect(socket.emit).toHaveBeenCalledExactlyOnceWith('send_msg', { user: partner, from: me, msg: 'Merci' });
    app.requests(endpoint)[0]!.flush(reply);
    await settled();
    const [copy] = app.requests('inbox/');
    expect(formOf(copy!)['to']).toBe(to);
    copy!.flush(null, broken);
    await settled();
    expect({ typed: box.value, last: shown().at(-1) }).toEqual({ typed: 'Merci', last: 'Merci' });
  },
);
