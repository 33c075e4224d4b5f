/*
 * Checks the two ways through the page after a booking: a visitor who logs in is offered a message
 * to the doctor, and a signed-in patient sends one. The second test plays a server that receives
 * the message but whose answer is lost, and follows the requests one by one.
 */
import { show } from '../../../testing/screen';
import { broken, formOf, patient, TestApp } from '../../../testing/test-app';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { PopUp } from '../../core/pop-ups.service';
import { UserRdvSucessComponent } from './user-rdv-sucess.component';

it('offers a first message to the doctor after a log-in with another account', async () => {
  // The Google log-in succeeds at once, so the test sees only what the page does next.
  new TestApp(
    [],
    [
      { provide: PopUp, useValue: {} },
      { provide: ThirdPartyApiService, useValue: { GoogleLogin: () => Promise.resolve(true) } },
    ],
  );
  const screen = await show(UserRdvSucessComponent, { doctor: { id: '4', name: 'Salma' }, id: '900', activeTabIndex: 0 });
  expect(screen.element.textContent).toContain('Connectez-vous');
  await screen.tap('Continuez avec Google');
  expect(screen.element.textContent).toContain('Contactez votre médecin');
});

it('sends the first message once, though its answer got lost, and knows it from an older one in the same words', async () => {
  const close = vi.fn(() => Promise.resolve());
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  await app.signIn(patient);
  const doctor = { id: '4', name: 'Salma', loginid: '12' };
  const screen = await show(UserRdvSucessComponent, { doctor, id: '900', activeTabIndex: 2 });
  await screen.type('Écrivez votre message ici...', 'Merci');
  await screen.tap('Envoyer un message');
  // A message from the same patient with the same text already exists, so text and sender can't
  // prove that the new one has arrived; only the id tells them apart.
  const older = { id_inbox: '1', from_i_login: patient.id_login, message: 'Merci' };
  // Answers are used up in order. The first look finds message 1 alone, then the sending fails,
  // and the second look finds 2 beside 1. The new id shows that the message got through.
  const answers = {
    newget: [[{ message: [older] }], [{ message: [{ ...older, id_inbox: '2' }, older] }]],
    send: ['lost'],
  };
  const asked: string[] = [];
  // Takes one waiting request at a time and rests after each answer, as the next request is made
  // only in response; it ends when none is left.
  for (let [request] = app.requests('inbox/'); request; [request] = app.requests('inbox/')) {
    const action = formOf(request)['action'] as 'newget' | 'send';
    asked.push(action);
    const answer = answers[action].shift()!;
    if (answer === 'lost') request.flush('', broken);
    else request.flush(answer);
    await screen.rest();
  }
  // A second 'send' here would mean that the doctor gets the message twice.
  expect(asked).toEqual(['newget', 'send', 'newget']);
  expect(close).toHaveBeenCalledOnce();
});
