/*
 * Tries what happens when a phone saves a record that has changed since it was read. Each story
 * opens a screen on one page, has the record written from elsewhere, saves on the page, and says
 * what the world must hold in the end. The loop at the bottom turns the stories into tests and
 * runs their steps in that order; `phoneOf` supplies the second phone, which talks to the server
 * without a page. The steps share nothing but the page and the world, so they look their records
 * up again each time.
 */
import type { Page } from '@playwright/test';
import { concerns } from '../sandbox/rest/questions.ts';
import type { Sandbox } from '../sandbox/server.ts';
import { slashDayTime } from '../sandbox/world/dates.ts';
import type { Appointment, Doctor } from '../sandbox/world/entities.ts';
import { expect, test } from './sandbox.ts';
import { open, pressBrowser, startAs, tokenOf } from './steps.ts';

type World = Sandbox['world'];
/** What a second phone sends, in the name of whoever holds it; `id` is his doctor's or his own. */
type Send = (endpoint: string, fields: Record<string, string>) => Promise<void>;

/**
 * The steps run one after the other. What the first three give back is awaited and dropped, and
 * `unknown` lets them return whatever their last call yields.
 */
interface Story {
  /** Who saves what over whose change. */
  name: string;
  /** Both are `docteur@vantu.tn` and his secretary, unless it says who else. */
  who?: string;
  /**
   * Signs in on the second phone even in a story whose `writes` changes the world directly and has
   * no use for `send`.
   */
  colleague?: string;
  /** The older phone reads the record, and has its screen open. */
  opens: (page: Page, world: World) => Promise<unknown>;
  /** Meanwhile somebody writes the same record on another phone. */
  writes: (send: Send, world: World) => Promise<unknown>;
  /** The older phone saves. */
  saves: (page: Page, errors: string[]) => Promise<unknown>;
  /** What both have written is there. */
  remains: (world: World) => unknown;
  /**
   * Written down before any sandbox exists, so it can only hold constants. Whatever has to be
   * looked up belongs in `remains`.
   */
  of: unknown;
}

const doctorOf = (world: World): Doctor => world.doctorBy('docteur@vantu.tn')!;
const amiras = (world: World) => world.appointmentByKey('amira2paid')!;
const answersOf = (world: World) => world.answers.where(({ doctor }) => doctor === doctorOf(world).id);
/** The newest question that waits for the doctor, and the doctor's newest public answer. */
const waiting = (world: World) =>
  world.questions
    .where((one) => !one.closed && concerns(world, doctorOf(world), one) && !answersOf(world).some(({ question }) => question === one.id))
    .reduce((newest, one) => (one.asked > newest.asked ? one : newest));
/**
 * Like the one above, this takes the newest by comparing, and throws if there is none, as `reduce`
 * has no start value here. The stories need it to be the same answer whose card `openQuestion`
 * presses.
 */
const published = (world: World) =>
  answersOf(world)
    .filter((one) => one.published)
    .reduce((newest, one) => (one.given > newest.given ? one : newest));
/**
 * Kept as text: a number of twenty digits is beyond what JavaScript holds exactly.
 */
const rib = '10006035183598478831';

async function editProfile(page: Page, tab: string): Promise<void> {
  await open(page, '/new-profil');
  await page.getByRole('tablist', { name: 'Profil' }).getByRole('tab', { name: tab, exact: true }).click();
}

/**
 * Waiting for the notice matters to the callers: they read the world right afterwards, when the
 * save has to be through.
 */
async function saveProfile(page: Page): Promise<void> {
  await page.locator('app-new-profil').getByRole('button', { name: 'Enregistrer', exact: true }).click();
  await expect(page.getByText('Profil modifié avec succès...')).toBeVisible();
}

async function openQuestion(page: Page, list: string): Promise<void> {
  await open(page, '/questions');
  await page.getByRole('button', { name: list }).click();
  // The lists that aren't shown are inert and left out. The first card has to be the newest
  // question, because `waiting` and `published` pick the newest one for the second phone.
  await page.locator('app-questions section:not([inert]) app-doctor-question-card').first().getByRole('button').click();
}

/** The last visit at the doctor's, of anybody or of one patient. */
const visitOf = (world: World, patient?: number): Appointment =>
  world.appointments
    .where(
      (one) => one.status === 'confirmed' && !one.video && one.doctor === doctorOf(world).id && one.patient === (patient ?? one.patient),
    )
    .sort((one, other) => other.start.getTime() - one.start.getTime())[0]!;
/**
 * With a patient given, `visitOf` takes only his visits. Without one it compares each visit's
 * patient with himself, which lets them all through.
 */
const ownVisit = (world: World): Appointment => visitOf(world, world.patientBy('patient@vantu.tn')!.id);

/** The first visit that waits for the doctor's answer. */
const requestOf = (world: World): Appointment =>
  world.appointments
    .where((one) => one.doctor === doctorOf(world).id && one.status === 'requested' && !one.video && one.start.getTime() > Date.now())
    .reduce((first, one) => (one.start < first.start ? one : first));

/** The next one of these requests gets lost on its way. */
const loses = (page: Page, endpoint: string, action: string) =>
  page.request.post('/sandbox/faults', { data: { endpoint, action, body: '<html>' } });
/**
 * The notice of before and the typed one have the same text, so counting by this text shows
 * whether the lost one has been stored after all.
 */
const late = 'Le docteur a 30 minutes de retard.';

/** Opens the visit from the planning. */
async function manageVisit(page: Page, world: World): Promise<void> {
  // The planning may hold several visits of one name, cancelled ones among them, so the row must
  // say that it is confirmed, and the first such row is taken.
  await page.getByRole('button', { name: 'Affichage' }).click();
  await page.locator('app-agenda-menu').getByText('Planning', { exact: true }).click();
  await page
    .locator('app-listrdv section.day article', { hasText: visitOf(world).given.name })
    .filter({ hasText: 'Confirmé' })
    .first()
    .getByRole('button', { name: 'Gérer' })
    .click();
  // The form has to be there before a story goes on, or the phone might read the record only after
  // the colleague has changed it.
  await page.locator('app-event-majr app-details-form').waitFor();
}

/** Opens the doctor's file of Amira's teleconsultation. */
async function openFile(page: Page, tab: 'Informations' | 'Notes'): Promise<void> {
  await page.locator('app-bar').getByRole('button', { name: 'Téléconsultations' }).click();
  const card = page.locator('app-consultation-card').filter({ hasText: 'Amira Trabelsi' }).first();
  await card.getByRole('button', { name: /Amira Trabelsi/ }).click();
  await page.locator('app-telemed-fiche-patient').getByRole('tab', { name: tab }).click();
}

/** Types a text of that file, and waits until the server has taken it. */
async function writeInFile(page: Page, label: string, text: string, button: string): Promise<void> {
  await page.getByLabel(label).fill(text);
  // Set up before the click, so that a quick answer isn't missed. The body is a multipart form,
  // where `"action"` is followed by line breaks and then the value. The blank asked for after it
  // keeps a longer action that merely begins with `edit` from matching.
  const answer = page.waitForResponse((response) => /"action"\s+(edit|report)\s/.test(response.request().postData() ?? ''));
  await page.getByRole('button', { name: button }).click();
  await answer;
}

const stories: Story[] = [
  {
    name: 'a corrected dose alone, though the server keeps no blanks, and the answer to an earlier correction was lost',
    opens: async (page) => {
      // The blank at the end is on purpose: it is what the stored text will lack.
      await openFile(page, 'Informations');
      await writeInFile(page, 'Remarques', 'Prendre 10 mg par jour ', 'Modifier');
    },
    // Puts the text as a server would hold it that cuts blanks off the end. The phone has sent one
    // more character than it would now read, and mustn't take that for a colleague's change.
    writes: (_, world) => Promise.resolve((amiras(world).video!.remarks = 'Prendre 10 mg par jour')),
    saves: async (page, errors) => {
      // The user is told of a problem although the 5 mg may have been stored. The next save
      // therefore meets a text that is neither the one first read nor the one now typed, but still
      // this phone's own.
      await page.request.post('/sandbox/faults', { data: { endpoint: 'teleconsult/', action: 'edit', lost: true } });
      await page.getByLabel('Remarques').fill('Prendre 5 mg par jour ');
      await page.getByRole('button', { name: 'Modifier' }).click();
      await expect(page.getByText('un problème a été détecté')).toBeVisible();
      await writeInFile(page, 'Remarques', 'Prendre 1 mg par jour ', 'Modifier');
      // `splice(0)` empties the list as it reads it: the one expected error is counted and taken
      // out.
      expect(errors.splice(0)).toHaveLength(1);
    },
    // One dose alone: had the phone taken its own earlier texts for somebody else's, 10 mg or 5 mg
    // would stand beside the 1 mg.
    remains: (world) => amiras(world).video?.remarks,
    of: 'Prendre 1 mg par jour ',
  },
  {
    name: 'four lines, which stay four',
    opens: (page) => openFile(page, 'Notes'),
    // Nobody else writes here. The phone only meets its own text again, in the form in which the
    // server keeps it.
    writes: () => Promise.resolve(),
    saves: async (page) => {
      // Saves three times, with `À revoir`, `À revoir.` and `À revoir!` as the last line, so that
      // the second and third save each meet what the one before has stored.
      for (const end of ['', '.', '!'])
        await writeInFile(page, 'Notes privées', `Diabète\nAsthme\nIRM\nÀ revoir${end}`, 'Enregistrer la note');
    },
    // Form data carries line breaks as `\r\n`, so that is what is stored where `\n` was typed. A
    // comparison that overlooked this would find all lines changed and could add them a second
    // time.
    remains: (world) => amiras(world).video?.privateNote,
    of: 'Diabète\r\nAsthme\r\nIRM\r\nÀ revoir!',
  },
  {
    name: 'another instruction, over one that was corrected',
    // Set in the world first; the reload then makes the app read it, so the phone knows the
    // instruction that is about to be corrected.
    opens: (page, world) => {
      visitOf(world).instructions = ['Venir à jeun'];
      return page.reload().then(() => manageVisit(page, world));
    },
    writes: (_, world) => Promise.resolve((visitOf(world).instructions = ['Ne pas venir à jeun'])),
    saves: async (page) => {
      await page.getByRole('button', { name: 'Ajouter une instruction' }).click();
      await page.getByLabel('Ecrivez votre instruction ici').last().fill('Apporter l’IRM');
      await page.locator('app-event-majr').getByRole('button', { name: 'Enregistrer Rdv' }).click();
      await expect(page.locator('app-event-majr')).toHaveCount(0);
    },
    // The added line is there and the corrected one stays corrected. Sending the whole list as the
    // phone knew it would bring back `Venir à jeun`, the opposite of what now holds.
    remains: (world) => visitOf(world).instructions,
    of: ['Ne pas venir à jeun', 'Apporter l’IRM'],
  },
  {
    name: 'a Wednesday closed, over a Saturday',
    opens: async (page, world) => {
      // The days count from Monday as 0, so 5 is Saturday. It is open from 08:00 to 12:00 when the
      // phone reads the week.
      doctorOf(world).weeks.winter![5] = [{ start: '08:00', end: '12:00' }, null];
      await editProfile(page, 'Horaires');
    },
    writes: (_, world) => Promise.resolve((doctorOf(world).weeks.winter![5] = [null, null])),
    saves: async (page) => {
      // Touches Wednesday only, day 2. The phone still shows the Saturday morning that has been
      // closed meanwhile.
      await page.getByRole('tabpanel', { name: 'hiver' }).getByRole('group', { name: 'Merc' }).locator('ion-toggle').click();
      await saveProfile(page);
    },
    // Both days have to be closed. A phone that sent its whole week would open Saturday from 08:00
    // to 12:00 again.
    remains: (world) => [2, 5].map((day) => doctorOf(world).weeks.winter?.[day]),
    of: [
      [null, null],
      [null, null],
    ],
  },
  {
    name: 'the length of a visit, over a note and a corrected phone number',
    opens: manageVisit,
    writes: (send, world) => {
      const { id, given } = visitOf(world);
      return send('appointments/', {
        action: 'edit',
        appid: String(id),
        appname: given.name,
        apphone: '20999888',
        infos: 'Allergie à la pénicilline',
      });
    },
    saves: async (page) => {
      await page.locator('app-event-majr ion-select').filter({ hasText: 'Durée' }).click();
      // `nth` counts from 0, so this is the third choice, and the visit is expected to be 3
      // lengths long.
      await page.locator('ion-action-sheet').getByRole('radio').nth(2).click();
      await page.locator('app-event-majr').getByRole('button', { name: 'Enregistrer Rdv' }).click();
      await expect(page.locator('app-event-majr')).toHaveCount(0);
    },
    // The length comes from this phone, the number and the note from the other. The form on this
    // phone still held the old number and no such note, and mustn't send either along.
    remains: (world) => [visitOf(world).lengths, visitOf(world).given.phone, visitOf(world).info],
    of: [3, '20999888', 'Allergie à la pénicilline'],
  },
  {
    name: 'nothing, when the visit that a doctor cancels was moved: he sees the new day',
    opens: manageVisit,
    writes: (send, world) =>
      send('appointments/', { action: 'change', appid: String(visitOf(world).id), date: '02/06/2027', time: '11:00' }),
    // The doctor means to cancel the visit at the time he sees. As it has been moved, the
    // cancelling is held back and the card turns to the new day.
    saves: async (page) => {
      await page.locator('app-event-majr').getByRole('button', { name: 'Annuler Rdv' }).click();
      await page.locator('app-dialog').getByRole('button', { name: 'Confirmer' }).click();
      await expect(page.getByText('Ce rendez-vous a été modifié entre-temps')).toBeVisible();
      await expect(page.locator('app-patient-card')).toContainText('02/06/2027');
    },
    // Found again as the doctor's latest confirmed visit, so the day it is moved to has to lie
    // after all his others. Were it cancelled, another visit would turn up here.
    remains: (world) => [visitOf(world).status, slashDayTime(visitOf(world).start)],
    of: ['confirmed', '02/06/2027 11:00'],
  },
  {
    name: 'nothing, when the visit that a patient cancels was moved: she sees the new day, and may think again',
    who: 'patient@vantu.tn',
    colleague: 'docteur@vantu.tn',
    opens: (page, world) =>
      open(page, `/user-agenda?id=${ownVisit(world).id}`).then(() => page.getByRole('button', { name: 'Annuler rendez-vous' }).waitFor()),
    writes: (send, world) =>
      send('appointments/', { action: 'change', appid: String(ownVisit(world).id), date: '02/06/2027', time: '11:00', notifyPatient: '0' }),
    // The first yes is answered with the new day instead of a cancelled visit. The button then
    // asks again, and this time she says no, which must leave the visit as it is.
    saves: async (page) => {
      await page.getByRole('button', { name: 'Annuler rendez-vous' }).click();
      await page.getByRole('button', { name: 'Oui' }).click();
      await expect(page.getByText('Ce rendez-vous a été modifié entre-temps.')).toBeVisible();
      await expect(page.locator('app-open-rdv')).toContainText('02 juin 2027');
      await page.getByRole('button', { name: 'Annuler rendez-vous' }).click();
      await page.getByRole('button', { name: 'Non' }).click();
    },
    // Still confirmed, at the time that the doctor gave it: her yes was meant for the old day and
    // doesn't count for the new one.
    remains: (world) => [ownVisit(world).status, slashDayTime(ownVisit(world).start)],
    of: ['confirmed', '02/06/2027 11:00'],
  },
  {
    name: 'a teleconsultation’s length, over a new bank account',
    opens: (page) => open(page, '/doctor-telemed-setting').then(() => page.getByLabel('Durée (Minutes)').waitFor()),
    writes: (send) => send('doctorInfos/', { action: 'edit', rib }),
    saves: async (page) => {
      await page.getByLabel('Durée (Minutes)').fill('25');
      await page.getByRole('button', { name: 'Enregistrer' }).click();
      await expect(page.getByText('Modification a été effectuée avec succès')).toBeVisible();
    },
    // The settings screen was opened before the account was changed. Its save must carry the 25
    // minutes without putting the former account back.
    remains: (world) => [doctorOf(world).telemedMinutes, doctorOf(world).bankAccount],
    of: [25, rib],
  },
  {
    name: 'a switch of the practice, over another one and a new mobile number',
    opens: (page) => editProfile(page, 'Horaires'),
    // Two ways of writing in one request: the switch is a field of its own, while the number lies
    // in a JSON text under `edit`. The slash parts two numbers, the second of which is left empty
    // here.
    writes: (send) => send('doctorInfos/', { action: 'edit', auto_confirm_app: '1', edit: JSON.stringify({ mobile: '20999888 / ' }) }),
    saves: async (page) => {
      await page.locator('ion-toggle').filter({ hasText: 'Visite à domicile' }).click();
      await saveProfile(page);
    },
    // The first value is what this phone switched off; the other two came from the secretary.
    // `20999888 / ` has become a list of two, with nothing in the second place.
    remains: (world) => [doctorOf(world).homeVisits, doctorOf(world).autoConfirm, doctorOf(world).mobiles],
    of: [false, true, ['20999888', '']],
  },
  {
    name: 'a substitute taken away, over one who was added',
    opens: (page, world) => {
      // Put into the world before the profile is opened, so the older phone knows of this one
      // substitute and no other.
      doctorOf(world).substitutes = [{ name: { fr: 'Ali Mansour', ar: 'علي' }, firstDay: '2026-12-28', lastDay: '2026-12-29' }];
      return editProfile(page, 'Cabinet');
    },
    // The second phone sends the full list, the known substitute unchanged and a new one after
    // him.
    writes: (send) =>
      send('doctorInfos/', {
        action: 'edit',
        substitutes: JSON.stringify([
          { name: 'Ali Mansour', name_ar: 'علي', start_date: '2026-12-28', end_date: '2026-12-29' },
          { name: 'Nadia Sassi', name_ar: 'نادية', start_date: '2027-01-04', end_date: '2027-01-05' },
        ]),
      }),
    saves: async (page) => {
      await page.locator('app-substitutes article').filter({ hasText: 'Ali Mansour' }).getByRole('button').click();
      await expect(page.getByText('Remplaçant supprimé avec succès')).toBeVisible();
    },
    // The older phone takes away the only one it knows. If it sent what is left of its own list,
    // that would be nothing, and the new substitute would be lost with it.
    remains: (world) => doctorOf(world).substitutes.map(({ name }) => name.fr),
    of: ['Nadia Sassi'],
  },
  {
    name: 'a patient’s first name, over his new number and address',
    who: 'patient@vantu.tn',
    colleague: 'patient@vantu.tn',
    opens: async (page) => {
      await open(page, '/user-profil');
      await page.getByRole('button', { name: 'Données personnelles' }).click();
    },
    // The same person on two phones: the account is the same on both sides, and the changes still
    // have to be kept apart field by field.
    writes: (send) => send('patientInfo/', { action: 'edit', phone: '55666777', location: 'Rue du Lac' }),
    saves: async (page) => {
      await page.getByLabel('Prénom').fill('Amira Lina');
      await page.locator('app-personal-data').getByRole('button', { name: 'Modifier' }).click();
      await expect(page.getByText('Coordonnées modifiées avec succès')).toBeVisible();
    },
    // Searched by the new first name, so an empty list would mean that the older phone's change is
    // missing. Number and address show that its form didn't send the former ones.
    remains: (world) =>
      world.patients.where(({ givenName }) => givenName === 'Amira Lina').map(({ name, phone, address }) => [name, phone, address]),
    of: [['Trabelsi', '55666777', 'Rue du Lac']],
  },
  {
    name: 'a private note, over a colleague’s: he reads both, and decides',
    opens: (page) => openFile(page, 'Notes'),
    writes: (_, world) => Promise.resolve((amiras(world).video!.privateNote = 'Diabète')),
    // Two free texts can't be settled by the app. The first save is held back, both texts are put
    // into the field, the colleague's first, and only what is then sent on purpose replaces them.
    saves: async (page) => {
      await page.getByLabel('Notes privées').fill('Anxieuse');
      await page.getByRole('button', { name: 'Enregistrer la note' }).click();
      await expect(page.getByText('des deux versions')).toBeVisible();
      await expect(page.getByLabel('Notes privées')).toHaveValue('Diabète\n\nAnxieuse');
      await writeInFile(page, 'Notes privées', 'Diabète, anxieuse', 'Enregistrer la note');
    },
    remains: (world) => amiras(world).video?.privateNote,
    of: 'Diabète, anxieuse',
  },
  {
    name: 'an answer, over the one that the doctor has given: a double tap sends neither',
    who: 'secretaire@vantu.tn',
    colleague: 'docteur@vantu.tn',
    opens: (page) => openQuestion(page, 'En cours'),
    // `waiting` is looked up before the reply is stored; afterwards this question is answered and
    // no longer matches.
    writes: (send, world) =>
      send('questions/', {
        action: 'reply',
        qkey: String(waiting(world).id),
        reply: 'Venez demain.',
        is_only_patient: '1',
        is_publish: '0',
      }),
    saves: async (page) => {
      const answer = page.locator('app-reponse-question .panel:not([inert])');
      await answer.getByRole('textbox', { name: 'Réponse' }).fill('Buvez de l’eau.');
      // Both taps happen inside the browser, because a click of Playwright's would first wait
      // until the button is ready and miss the moment. The loop watches the field frame by frame:
      // as soon as `Buvez de l’eau.` has become the joined text, the second tap follows, before
      // anybody could have read it.
      await answer.locator('app-answer-editor').evaluate(async (editor) => {
        const [text, send] = [editor.querySelector('textarea')!, editor.querySelector<HTMLElement>('ion-button')!];
        const typed = text.value;
        send.click();
        while (text.value === typed) await new Promise(requestAnimationFrame);
        send.click();
      });
      await expect(answer.getByRole('textbox', { name: 'Réponse' })).toHaveValue('Venez demain.\n\nBuvez de l’eau.');
      await expect(answer.getByRole('button', { name: 'Envoyer' })).toBeEnabled();
    },
    // The doctor's own answer is still the last one, word for word. Neither the secretary's text
    // nor the joined one has been sent.
    remains: (world) =>
      answersOf(world)
        .slice(-1)
        .map(({ text, published }) => [text, published]),
    of: [['Venez demain.', false]],
  },
  {
    name: 'a corrected word, over an answer that is public no more',
    opens: (page) => openQuestion(page, 'Publiées'),
    // The text is sent unchanged; only who may see it is different now. The older phone, which has
    // the answer open from the public list, doesn't know.
    writes: (send, world) =>
      send('questions/', {
        action: 'editpublish',
        idp: String(published(world).id),
        reply: published(world).text,
        is_only_patient: '1',
        is_publish: '0',
      }),
    saves: async (page) => {
      const answer = page.locator('app-reponse-question .panel:not([inert])');
      await answer.getByRole('textbox', { name: 'Réponse' }).fill('Consultez vite.');
      await answer.getByRole('button', { name: 'Envoyer' }).click();
      await expect(page.locator('app-reponse-question')).toHaveCount(0);
    },
    // Searched by the new words, so the correction has to have arrived. A list with a single
    // `false` means that it didn't make the answer public again.
    remains: (world) => world.answers.where(({ text }) => text === 'Consultez vite.').map(({ published }) => published),
    of: [false],
  },
  {
    name: 'who takes the calls, over calls that are off',
    opens: async (page, world) => {
      // Switched on in the world and read by the reload, so the older phone offers the choice of
      // who takes the calls.
      doctorOf(world).takesCalls = true;
      await page.reload();
      await page.locator('app-agenda').waitFor();
      await open(page, '/parametre');
      await page.getByRole('button', { name: 'VantuPhone' }).click();
    },
    writes: (send) => send('doctorInfos/', { action: 'edit', has_call: '0', receivers_call: 'null' }),
    saves: async (page) => {
      // The phone shows a choice that makes sense only while calls are on. Instead of saving it,
      // the app has to say that calls must be switched on first.
      await page.getByRole('switch', { name: 'Hela Mansouri' }).click();
      await expect(page.getByText('Pour configurer, activer la reception des appels')).toBeVisible();
    },
    // Saving who takes the calls mustn't switch them on again by the way.
    remains: (world) => doctorOf(world).takesCalls,
    of: false,
  },
  {
    name: 'a question deleted, over an answer that its patient has not seen',
    who: 'patient@vantu.tn',
    colleague: 'docteur@vantu.tn',
    opens: async (page) => {
      await open(page, '/user-question');
      await page.locator('app-own-question').filter({ hasText: 'Sport et tension' }).click();
    },
    writes: (send, world) =>
      send('questions/', {
        action: 'reply',
        qkey: String(world.questions.find(({ title }) => title === 'Sport et tension')!.id),
        reply: 'Consultez ce soir.',
        is_only_patient: '1',
        is_publish: '0',
      }),
    // She confirms that the question may go, but has not seen the answer yet. It stays, and the
    // answer is shown in its place, here and in the list behind.
    saves: async (page) => {
      await page.locator('app-mesquestions').getByRole('button', { name: 'Supprimer' }).click();
      await page.getByRole('button', { name: 'Oui' }).click();
      await expect(page.locator('app-mesquestions')).toContainText('Consultez ce soir.');
      // Not by the arrow: the notice of the answer may come to lie over it.
      await expect(page.locator('app-loading-overlay .backdrop')).toHaveCount(0);
      await pressBrowser(page);
      await expect(page.locator('app-own-question').filter({ hasText: 'Sport et tension' })).toContainText('Consultez ce soir.');
    },
    // Asks for both: the answer is there, and the question that it belongs to can still be found.
    remains: (world) => answersOf(world).some(({ text, question }) => text === 'Consultez ce soir.' && world.questions.get(question)),
    of: true,
  },
  {
    name: 'a note that doesn’t get through, over a colleague’s confirmation: it is told, and saved at the next try',
    opens: async (page, world) => {
      await page.getByRole('button', { name: 'RDV en attente' }).click();
      await page.getByRole('button', { name: 'afficher plus' }).first().click();
      await page
        .locator('app-listrdv article', { hasText: requestOf(world).given.name })
        .getByRole('button', { name: 'Gérer' })
        .first()
        .click();
      await page.locator('app-event-majr app-details-form').waitFor();
    },
    // The colleague confirms the very visit that the older phone has open as a request, so its own
    // confirmation comes too late.
    writes: (send, world) => send('appointments/', { action: 'confirm', appid: String(requestOf(world).id) }),
    saves: async (page) => {
      const editor = page.locator('app-event-majr');
      await editor.getByLabel('Informations supplémentaires').fill('Allergie à la pénicilline');
      // Placed right before the button is pressed, so that it is this save which gets lost and no
      // earlier request.
      await loses(page, 'appointments', 'edit');
      await editor.getByRole('button', { name: 'Confirmer Rdv' }).click();
      await expect(page.getByText('un problème a été détecté')).toBeVisible();
      // The button has another name now: the visit is confirmed already, and only the note is left
      // to save. It is still in the form, and nothing is typed again.
      await editor.getByRole('button', { name: 'Enregistrer Rdv' }).click();
      await expect(editor).toHaveCount(0);
    },
    // Searched by the note, since `requestOf` no longer finds a visit that has been confirmed. One
    // entry means that the note was saved to one visit, which has kept its confirmation.
    remains: (world) => world.appointments.where(({ info }) => info === 'Allergie à la pénicilline').map(({ status }) => status),
    of: ['confirmed'],
  },
  {
    name: 'a notice that doesn’t get through, over the same one of before: it is told, and stays as typed',
    opens: async (page) => {
      await open(page, '/parametre');
      await page.getByRole('button', { name: 'Vantu link' }).click();
      await page.getByRole('button', { name: 'Notifications personnalisées' }).click();
    },
    writes: (_, world) =>
      Promise.resolve(world.broadcasts.add({ doctor: doctorOf(world).id, title: 'Retard', text: late, sent: new Date() })),
    // Title and text are the same as in the earlier notice, so a phone that looked whether such a
    // notice exists would take the lost one for sent. It has to tell of the failure and leave the
    // text in its field.
    saves: async (page) => {
      const notices = page.locator('app-vantulink-broadcast');
      await notices.getByLabel('Titre de la notification').fill('Retard');
      await notices.getByLabel('Texte de notification').fill(late);
      await loses(page, 'patientFollows', 'BroadcastNotification');
      await notices.getByRole('button', { name: 'Envoyer' }).click();
      await expect(page.getByText('un problème a été détecté')).toBeVisible();
      await expect(notices.getByLabel('Texte de notification')).toHaveValue(late);
    },
    // The one of before, and no second: the notice that got lost wasn't stored.
    remains: (world) => world.broadcasts.where(({ text }) => text === late).length,
    of: 1,
  },
];

/** A second phone, where somebody has signed in. */
async function phoneOf(sandbox: Sandbox, email: string): Promise<Send> {
  const jwt = await tokenOf(sandbox, email);
  // Takes the doctor's id where the session has one, and the patient's otherwise.
  const { id_doctor, id_patient } = sandbox.world.identity(sandbox.world.session(jwt)!);
  return async (endpoint, fields) => {
    const body = new FormData();
    // The story's own fields come last and would win over a common one of the same name.
    for (const [name, value] of Object.entries({ id: id_doctor || id_patient, jwt, api_key: 'sandbox', ...fields }))
      body.append(name, value);
    // Goes straight to the server from the test, past the page, so the older phone can't notice
    // the change by its own requests.
    const reply = await fetch(`${sandbox.url}/api/${endpoint}`, { method: 'POST', body });
    // Status and text are both checked, as an answer with 200 may still report an error. Without
    // this, a write that was refused would leave nothing to collide with, and the story would
    // prove little.
    expect([reply.status, await reply.text()]).toEqual([200, expect.not.stringContaining('error')]);
  };
}

for (const { name, who = 'docteur@vantu.tn', colleague = 'secretaire@vantu.tn', opens, writes, saves, remains, of } of stories) {
  test(`on an older phone: ${name}`, async ({ page, sandbox, errors }) => {
    const { world } = sandbox;
    await startAs(page, sandbox, who);
    // Doctors and secretaries land on one of these screens, patients on the other.
    await page.waitForURL(/doctor-dash|user-dashbord/);
    await opens(page, world);
    // Comes after `opens` has finished, for only then is the page older than the record. The
    // second phone signs in just now, too.
    await writes(await phoneOf(sandbox, colleague), world);
    await saves(page, errors);
    // Read directly from the world, not from a screen, so it shows what was stored and not what
    // the phone believes. `saves` therefore has to wait until its own request is through.
    expect(remains(world)).toEqual(of);
  });
}
