/*
 * Proves that a write which the server refuses is reported as a problem and leaves the user's
 * input on the screen. The table `writes` yields one test per row: sign in or start as a visitor,
 * go to the form, and let the row's `fill` bring it to the point of sending. The loop at the end
 * then plants a fault for the row's request and sends. That order matters, because whatever the
 * app asks for on the way to the form must still be answered normally.
 */
import type { Locator, Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { appointmentLink } from '../sandbox/world/links.ts';
import { expect, test } from './sandbox.ts';
import { open, openMenu, start, startAs } from './steps.ts';

/** A form that is ready to be sent: its button, and what must still be there when the server has refused. */
interface Ready {
  /**
   * Handed back and not yet run, because the loop plants the fault between filling and sending.
   */
  send: () => Promise<void>;
  stays: Locator;
  /**
   * The value that `stays` must still hold. Without it the loop checks just that `stays` is
   * visible, which suits buttons, toggles and plain text.
   */
  as?: string;
}

/**
 * Fills the last field of a form and makes that field the one to be checked. Fields that a row
 * fills earlier are not compared afterwards, so the text most worth keeping goes through here.
 */
const typed = async (field: Locator, text: string, button: Locator): Promise<Ready> => {
  await field.fill(text);
  return { send: () => button.click(), stays: field, as: text };
};

/** Who does it (a visitor without an address), what the server is asked for, and the way to the form. */
const writes: [
  what: string,
  who: string | null,
  path: string | null,
  request: string,
  fill: (page: Page, sandbox: Sandbox) => Promise<Ready>,
][] = [
  [
    'a report to the staff',
    null,
    '/staff-technique',
    'support/',
    (page) => typed(page.getByLabel('Description'), 'La carte est vide', page.getByRole('button', { name: 'Envoyer' })),
  ],
  [
    'a remark about the app',
    null,
    null,
    'appreview/ update',
    async (page) => {
      await openMenu(page);
      await page.getByRole('button', { name: 'Évaluer' }).click();
      // The locators for the first and the last section are resolved anew at each use, so `remark`
      // can be named before the rating is sent.
      const [rating, remark] = ['first', 'last'].map((which) => page.locator('app-app-review section')[which as 'first' | 'last']());
      await page.getByRole('button', { name: '2 / 5' }).click();
      // The rating goes out while no fault is planted, so it is the remark that meets the refusal.
      await rating!.getByRole('button', { name: 'Envoyer' }).click();
      return typed(remark!.getByRole('textbox'), 'Les textes sont petits', remark!.getByRole('button', { name: 'Envoyer' }));
    },
  ],
  [
    'the code for a booking',
    null,
    `/user-doctor-detais?data=${encodeURIComponent('{"id":"1001"}')}&index=1`,
    'patient/addRdv/ code',
    async (page) => {
      const [times, next] = [page.locator('app-user-calander .times button'), page.locator('app-user-calander ion-button')];
      // `isVisible` on the next line answers at once without waiting, so one of the two has to be
      // on the screen first. The outer `first()` keeps the wait from failing when both match.
      await times.first().or(next).first().waitFor();
      // When the button is on the screen it is pressed first; the click on a time then waits by
      // itself until one can be clicked.
      if (await next.isVisible()) await next.click();
      await times.first().click();
      const form = page.locator('app-user-rdv-infodv-patient');
      await form.getByLabel('Numéro de téléphone').fill('+216 20 556 677');
      return typed(form.getByLabel('Nom et prénom'), 'Leila Haddad', form.getByRole('button', { name: 'Soumettre' }));
    },
  ],
  [
    'a cancellation by the link of a text message',
    null,
    null,
    'patient/rdv/ cancel',
    async (page, { url, world }) => {
      // The link needs a confirmed visit at the practice that is still to come; the `!` relies on
      // the world having one. The `start` in this predicate is the appointment's and hides the
      // imported helper of that name.
      const appointment = world.appointments.find(
        ({ status, start, video }) => status === 'confirmed' && !video && start.getTime() > Date.now(),
      )!;
      // An app that is still starting would take the link for its own.
      await page.goto('/sandbox');
      await page.request.post(`${url}/sandbox/phone/link`, { data: { url: appointmentLink(world, appointment), launch: true } });
      await page.goto('/');
      const button = page.locator('app-rdv-preview').getByRole('button', { name: 'Annuler rendez-vous' });
      // This click just asks for confirmation; the request leaves with `Confirmer`, which is why
      // that click is kept for `send`. After the refusal the cancel button must still be there,
      // since the visit still stands.
      await button.click();
      return { send: () => page.getByRole('button', { name: 'Confirmer' }).click(), stays: button };
    },
  ],
  [
    'a complaint',
    'patient@vantu.tn',
    '/user-telemed-menu',
    'support/',
    async (page) => {
      await page.getByRole('button', { name: 'Réclamation' }).click();
      const form = page.locator('app-user-telemed-reclamation');
      await form.locator('ion-select').click();
      await page.locator('ion-action-sheet').getByText('Paiement en ligne').click();
      await form.getByText('Recevoir un appel').click();
      return typed(form.getByRole('textbox'), 'Payé deux fois', form.getByRole('button', { name: 'Réclamer' }));
    },
  ],
  [
    'a medical file',
    'patient@vantu.tn',
    '/user-telemed-menu',
    'teleconsult/ edit',
    async (page) => {
      await page.getByRole('button', { name: 'Consulter Mes rendez-vous' }).click();
      // Picks the row by its unpaid label, so the world must hold such a teleconsultation for this
      // patient.
      await page.locator('app-user-telemed-rdv app-rdv-row').filter({ hasText: 'Impayé' }).getByRole('button').click();
      return typed(page.getByLabel('Remarques'), 'Allergie à la pénicilline', page.getByRole('button', { name: 'Enregistrer' }));
    },
  ],
  [
    'an account',
    'patient@vantu.tn',
    '/user-profil',
    'patientInfo/ edit',
    async (page) => {
      await page.getByRole('button', { name: 'Données personnelles' }).click();
      // Without `exact`, a label is matched by any part of it and regardless of case, so `Nom`
      // would also find a label such as `Prénom`.
      return typed(
        page.getByLabel('Nom', { exact: true }),
        'Gharbi',
        page.locator('app-personal-data').getByRole('button', { name: 'Modifier' }),
      );
    },
  ],
  [
    'a message',
    'patient@vantu.tn',
    '/user-messages',
    'inbox/ send',
    async (page) => {
      await page.locator('app-user-messages [app-conversation-card]').first().click();
      const chat = page.locator('app-user-chat');
      return typed(chat.getByRole('textbox', { name: 'Message' }), 'Merci docteur', chat.getByRole('button', { name: 'Envoyer' }));
    },
  ],
  [
    'a question',
    'patient@vantu.tn',
    '/user-question',
    'PatientQuestions/ Add',
    async (page) => {
      await page.getByRole('button', { name: 'Poser une question' }).click();
      const form = page.locator('app-user-pose-question');
      // The choices open outside the form, so the next click looks for the topic on the whole
      // page.
      await form.getByRole('combobox', { name: 'Veuillez choisir' }).click();
      await page.getByRole('button', { name: 'Cœur' }).click();
      await form.getByLabel('Titre').fill('Palpitations');
      return typed(form.getByLabel('Question'), 'Est-ce grave ?', form.getByRole('button', { name: 'Soumettre' }));
    },
  ],
  ['an appointment', 'docteur@vantu.tn', null, 'appointments/ set', (page) => plan(page, 'Consultation')],
  ['a teleconsultation', 'docteur@vantu.tn', null, 'Teleconsult/ newconsult', (page) => plan(page, 'Téleconsultation')],
  [
    'a leave',
    'docteur@vantu.tn',
    null,
    'doctorInfos/ conges',
    async (page) => {
      await begin(page, 'Absent');
      return typed(page.getByLabel('Titre'), 'Congrès', page.getByRole('button', { name: 'Confirmer' }));
    },
  ],
  [
    'a reminder',
    'docteur@vantu.tn',
    null,
    'doctorsReminders/ add',
    async (page) => {
      await begin(page, 'Rappel');
      const form = page.locator('app-event-reminder form');
      await form.getByLabel('Numéro mobile').fill('20123456');
      return typed(form.getByLabel('Nom complet'), 'Ali', form.locator('ion-button[type=submit]'));
    },
  ],
  [
    'a password',
    'docteur@vantu.tn',
    '/parametre',
    'doctorInfos/ password',
    async (page) => {
      await page.getByRole('button', { name: 'Paramètres', exact: true }).click();
      await page.getByRole('button', { name: 'Changer mot de passe' }).click();
      const form = page.locator('app-setpwd');
      // Both fields get the same new password, so that the form has no mismatch to complain about
      // before it reaches the server. The current password is filled last and is the field checked
      // afterwards.
      for (const label of ['Nouveau', 'Confirmer']) await form.getByLabel(label).fill('nouveau1');
      return typed(form.getByLabel('Actuel'), 'vantu123', form.getByRole('button', { name: 'Enregistrer' }));
    },
  ],
  [
    'a profile',
    'docteur@vantu.tn',
    '/new-profil',
    'doctorInfos/ edit',
    (page) =>
      typed(
        page.getByLabel('Nom', { exact: true }),
        'Ben Salah',
        page.locator('app-new-profil').getByRole('button', { name: 'Enregistrer', exact: true }),
      ),
  ],
  [
    'a motive',
    'docteur@vantu.tn',
    '/new-profil',
    'motifConfig/',
    async (page) => {
      await page.getByRole('tab', { name: 'Actes', exact: true }).click();
      const motives = page.locator('app-acts-tab .switches').first();
      // The name is read now because the locator means whichever motive is the first one switched
      // on. Once the click turns it off, that locator would point to the next motive.
      const name = await motives.locator('ion-toggle.toggle-checked').first().innerText();
      return {
        // Clicking the label switches the motive off. After the refusal the same motive must be
        // found checked again, so the row passes if the app puts the switch back.
        send: () => motives.getByText(name, { exact: true }).click(),
        stays: motives.locator('ion-toggle.toggle-checked', { hasText: name }),
      };
    },
  ],
  [
    'a private note',
    'docteur@vantu.tn',
    '/doctor-telemedcine',
    'teleconsult/ report',
    async (page) => {
      await page.getByRole('button', { name: 'Mes rendez-vous' }).click();
      // The card is narrowed by the patient's name, and so is the button inside it, as a card may
      // hold several buttons.
      await page
        .locator('app-consultation-card')
        .filter({ hasText: 'Amira Trabelsi' })
        .first()
        .getByRole('button', { name: /Amira Trabelsi/ })
        .click();
      await page.getByRole('tab', { name: 'Notes' }).click();
      return typed(page.getByLabel('Notes privées'), 'Anxieuse', page.getByRole('button', { name: 'Enregistrer la note' }));
    },
  ],
  [
    'an answer',
    'docteur@vantu.tn',
    '/questions',
    'questions/ reply',
    async (page) => {
      // Sections marked `inert` are in the page but out of use; leaving them out keeps `first()`
      // from landing on a card nobody can reach.
      await page.locator('app-questions section:not([inert]) app-doctor-question-card').first().getByRole('button').click();
      const panel = page.locator('app-reponse-question .panel:not([inert])');
      return typed(
        panel.getByRole('textbox', { name: 'Réponse' }),
        'Consultez cette semaine.',
        panel.getByRole('button', { name: 'Envoyer' }),
      );
    },
  ],
  [
    'a payout',
    'docteur3@vantu.tn',
    null,
    'virement/ requesttransfer',
    async (page) => {
      await page.locator('app-bar').getByRole('button', { name: 'Portefeuille' }).click();
      await page.getByRole('button', { name: 'Demander un virement' }).click();
      await page.locator('app-list-transaction').getByRole('button', { name: 'Nouvelle demande' }).click();
      await page.getByRole('button', { name: 'OK', exact: true }).click();
      const payout = page.locator('app-transaction-request');
      // The amount is compared as text, so `'100'` must come back exactly, without added decimals
      // or a currency.
      return typed(payout.getByLabel('Veuillez indiquer le montant'), '100', payout.getByRole('button', { name: 'Envoyer' }));
    },
  ],
  [
    'a fee',
    'docteur@vantu.tn',
    '/doctor-telemed-setting',
    'doctorInfos/ edit',
    (page) => typed(page.getByLabel('Honoraires (TND)'), '45', page.getByRole('button', { name: 'Enregistrer' })),
  ],
];

/** Begins something new from the calendar. */
async function begin(page: Page, kind: string): Promise<void> {
  // Returns to today first, so that what is begun does not depend on the day the calendar shows.
  await page.getByRole('button', { name: 'Aujourd’hui' }).click();
  await page.getByRole('button', { name: 'Ajouter', exact: true }).click();
  // `exact` matters for `Consultation`: a loose match ignores case and would find
  // `Téleconsultation` as well.
  await page.locator('app-action-button').getByRole('button', { name: kind, exact: true }).click();
}

/**
 * Fills a new appointment or teleconsultation up to the save. Both kinds share the same editor, so
 * their two rows differ in the entry passed to `begin` and in the request that is refused.
 */
async function plan(page: Page, kind: string): Promise<Ready> {
  await begin(page, kind);
  const editor = page.locator('app-event-majr');
  await editor.locator('app-search-pane input').fill('amira');
  await editor.getByRole('button', { name: 'Amira Trabelsi' }).click();
  await editor.getByRole('button', { name: 'Date du rendez-vous' }).click();
  const pane = page.locator('ion-modal.sheet:not(.overlay-hidden)');
  await pane.locator('.drill-picker-day:not(.drill-picker-disabled)').nth(1).click();
  // The same label is clicked twice, once in the hour view and once in the minute view: 11:00 is
  // first the hour and then the exact time.
  for (const view of ['hour', 'minute']) await pane.locator(`.drill-picker-${view}`, { hasText: '11:00' }).click();
  // The sheet must be gone before `send`, or it could still lie over the footer's button.
  await expect(pane).toHaveCount(0);
  return {
    send: () => editor.locator('app-editor-footer').getByRole('button', { name: 'Enregistrer Rdv' }).click(),
    stays: editor.getByText('Amira Trabelsi').first(),
  };
}

for (const [what, who, path, request, fill] of writes) {
  // The title is built from the row's first entry, and Playwright refuses two tests with one title
  // in a file, so each row needs its own wording.
  test(`${what} that the server refuses is no success, and stays as typed`, async ({ page, sandbox }) => {
    if (who) await startAs(page, sandbox, who, { AgendaSelectedMode: 'Planning' });
    else await start(page);
    // Waits for the first screen of either role, so that opening the row's path does not race with
    // the app's own first navigation.
    await page.waitForURL(/user-dashbord|doctor-dash/);
    if (path) await open(page, path);
    const { send, stays, as } = await fill(page, sandbox);
    // `patient/addRdv/ code` gives the endpoint `patient/addRdv/` and the action `code`. A request
    // without a space, such as `support/`, leaves the action undefined, and JSON then drops it
    // from the fault.
    const [endpoint, action] = request.split(' ');
    await page.request.post('/sandbox/faults', { data: { endpoint, action, body: { error: 'no' } } });
    await send();
    // The message is awaited before `stays` is looked at, so the form is judged after the refusal
    // and not while the request is still under way.
    await expect(page.getByText('un problème a été détecté')).toBeVisible();
    if (as) await expect(stays).toHaveValue(as);
    else await expect(stays).toBeVisible();
  });
}
