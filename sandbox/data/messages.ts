import { ago } from '../world/clock.ts';
import type { Message } from '../world/entities.ts';
import { pdf } from '../world/pdf.ts';
import type { Tables } from '../world/tables.ts';
import { tone } from '../world/wav.ts';
import type { Patients } from './appointments.ts';
import type { Cast } from './doctors.ts';
import { scene } from './portrait.ts';

/** Everything but plain text that a conversation can hold, and the documents that a prescription notice leads to. */
export function fillMessages(world: Tables, { salma, karim }: Cast, { amira, others }: Patients): void {
  const file = (folder: string, name: string, type: string, bytes: Uint8Array): number =>
    world.files.add({ folder, name, type, bytes, login: amira.login }).id;
  const drawing = (title: string, number: number): Uint8Array => Buffer.from(scene(title, number));
  const say = (from: number, to: number, text: string | null, minutes: number, more: Partial<Message> = {}): void => {
    world.messages.add({ from, to, text, sent: ago(2, minutes), read: true, question: null, appointment: null, files: [], ...more });
  };

  file('telemed_chat', 'ecg-amira.svg', 'image/svg+xml', drawing('Électrocardiogramme', 4));
  file(
    'telemed_chat',
    'bilan-amira.pdf',
    'application/pdf',
    pdf('Bilan sanguin', ['Cholestérol total : 1,9 g/l', 'Glycémie à jeun : 0,92 g/l']),
  );
  file('telemed_chat/wav', 'note-amira.wav', 'audio/wav', tone(1, 400, 400));
  const done = world.appointments.find((one) => one.video?.key === 'amira5done');
  const question = world.questions.find((one) => one.patient === amira.id);
  const visit = world.appointments.find((one) => one.patient === amira.id && one.doctor === salma.id && one.kind === 'visit');

  say(amira.login, salma.login, 'Bonjour docteur, une question en attendant notre rendez-vous.', 300, { appointment: visit?.id ?? null });
  say(amira.login, salma.login, 'Je vous avais aussi écrit ceci.', 295, { question: question?.id ?? null });
  say(amira.login, salma.login, '/uploads/telemed_chat/ecg-amira.svg', 290);
  say(amira.login, salma.login, '/uploads/telemed_chat/bilan-amira.pdf', 289);
  say(salma.login, amira.login, '/uploads/telemed_chat/wav/note-amira.wav', 240);
  say(salma.login, amira.login, 'appel manqué', 200);
  if (done) say(salma.login, amira.login, `ordonnance#${done.id}`, 190);
  say(amira.login, salma.login, null, 180, {
    files: [
      file('inbox', 'radio.svg', 'image/svg+xml', drawing('Radiographie', 5)),
      file('inbox', 'courrier.pdf', 'application/pdf', pdf('Courrier', ['Cher confrère,'])),
    ],
  });
  say(karim.login, amira.login, 'أهلا أميرة، شهادتك الطبية جاهزة.', 60);

  // The inbox names the kind of each conversation's last message.
  const last = ['/uploads/telemed_chat/ecg-amira.svg', '/uploads/telemed_chat/bilan-amira.pdf', '/uploads/telemed_chat/wav/note-amira.wav'];
  last.forEach((text, index) => {
    const patient = others[20 + index];
    if (patient) say(patient.login, salma.login, text, 400 + index, { read: index > 0 });
  });

  if (!done?.video || done.video.doctorFiles.length) return;
  done.video.patientFiles.push(file('telemed', 'analyse-amira.svg', 'image/svg+xml', drawing('Analyse', 6)));
  done.video.doctorFiles.push({
    label: 'Ordonnance',
    file: file(
      'telemed',
      'ordonnance-amira.pdf',
      'application/pdf',
      pdf('Ordonnance', ['Amira Trabelsi', 'Magnésium, un comprimé par jour pendant un mois.']),
    ),
  });
  done.video.privateNote = 'Revoir dans trois mois.';
}
