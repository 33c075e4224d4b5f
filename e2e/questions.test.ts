/*
 * Covers medical questions from both ends: visitors and patients who read, ask, rate and delete,
 * and doctors who answer and correct. The tests compare the screen with the forms that really
 * leave the browser, collected by a listener that has to be set up before the action. Much of it
 * is about bad moments: replies that fail, come late or get lost, keys pressed twice, and pushes
 * that would lead away from unsaved text. In each of these a question or an answer must be sent
 * once and nothing typed may vanish.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { drag } from './fingers.ts';
import { expect, test } from './sandbox.ts';
import { hold, logIn, open, start, tokenOf } from './steps.ts';

test.use({ anotherServer: true });

const fault = (page: Page, data: object) => page.request.post('/sandbox/faults', { data });

/**
 * Without a name nobody is signed in: spreading null adds no token. The address to wait for
 * depends on who it is, a patient's or visitor's home or a doctor's.
 */
async function enter(page: Page, sandbox: Sandbox, who: string | null, path: string): Promise<void> {
  await start(page, { lang: 'fr', pays: 'tn', ...(who && { access_token: await tokenOf(sandbox, who) }) });
  await page.waitForURL(/user-dashbord|doctor-dash/);
  await open(page, path);
}

/** The forms of one action, as they leave. */
function sent(page: Page, action: string): Record<string, string>[] {
  // The caller gets this array at once, still empty, and it fills as requests leave. It must
  // therefore be asked for before the action, and read after it.
  const forms: Record<string, string>[] = [];
  page.on('request', (request) => {
    // Takes each multipart field whose value follows its name directly: a part with the name «
    // titre », an empty line and « Palpitations » gives that pair. A file part has a file name
    // after its name and does not match. A value ends at its first line break, and of two fields
    // with the same name the last one counts.
    const form = Object.fromEntries(
      [...(request.postData() ?? '').matchAll(/name="(\w+)"\r\n\r\n([^\r]*)/g)].map(([, name, value]) => [name, value]),
    );
    if (form['action'] === action) forms.push(form);
  });
  return forms;
}

/** A push is tapped that would take away what was prepared: one stays. */
async function leadAway(page: Page, type: string): Promise<void> {
  // The click on « Continuer ici » is a check as well: if the app left without asking, there would
  // be no such button and the test would fail.
  await page.request.post('/sandbox/phone/push', { data: { type, tapped: true } });
  await page.getByRole('button', { name: 'Continuer ici' }).click();
}

/** The smallest picture. */
const dot = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

test.describe('patients', () => {
  const cards = (page: Page) => page.locator('app-user-question app-question-card');

  test('a visitor reads every question once, whatever he searches in between, and is led to the doctor', async ({ page, sandbox }) => {
    const all = sandbox.world.answers.where((answer) => answer.published).length;
    await enter(page, sandbox, null, '/user-question');
    await expect(cards(page).first()).toBeVisible();
    const field = page.getByRole('searchbox');
    // The search comes before the rest of the list has been loaded, so it must not disturb what is
    // read on afterwards.
    await field.pressSequentially('toux');
    await expect(cards(page)).toHaveCount(1);
    await expect(cards(page).locator('mark').first()).toHaveText(/toux/i);
    await field.fill('');
    // More cards come as the end is reached, so scrolling is repeated until the number fits. The
    // number is exact: a question shown twice would go beyond it and never pass.
    await expect(async () => {
      await cards(page).last().scrollIntoViewIfNeeded();
      await expect(cards(page)).toHaveCount(all, { timeout: 500 });
    }).toPass();
    await expect(page.locator('mark')).toHaveCount(0);

    await cards(page).first().getByRole('button', { name: 'Voir la réponse' }).click();
    const detail = page.locator('app-user-detais-question');
    await expect(detail).toContainText('Réponse à la question');
    await detail.locator('app-answering-doctor').first().click();
    await expect(page.locator('app-user-doctor-detais app-identity-card')).toBeVisible();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  });

  test('a patient whose record does not come sees his questions all the same, rates an answer and deletes', async ({
    page,
    sandbox,
    errors,
  }) => {
    // The fault lasts for nine replies, so trying again does not bring the patient's record
    // either.
    await fault(page, { endpoint: 'patientInfo', status: 500, times: 9 });
    await enter(page, sandbox, 'patient@vantu.tn', '/user-question');
    const own = page.locator('app-own-question');
    // Counting does not wait by itself; without the first card on the screen it could give 0.
    const before = await own
      .first()
      .waitFor()
      .then(() => own.count());
    await expect(page.getByRole('button', { name: 'Poser une question' })).toBeVisible();
    // Only a question that a doctor has answered offers something to rate.
    await own
      .filter({ has: page.locator('app-answering-doctor') })
      .first()
      .click();
    const panel = page.locator('app-mesquestions');
    await panel.getByRole('button', { name: 'Utile', exact: true }).first().click();
    await expect(panel.getByRole('button', { name: 'Utile', exact: true }).first()).toHaveAttribute('aria-pressed', 'true');
    await panel.getByRole('button', { name: 'Supprimer' }).click();
    await page.getByRole('button', { name: 'Oui' }).click();
    await expect(panel).toHaveCount(0);
    await expect(own).toHaveCount(before - 1);
    expect(errors.splice(0).every((error) => error.includes('500'))).toBe(true);
  });

  test('whose own questions come late finds nothing that changes places', async ({ page, sandbox }) => {
    const letGo = await hold(page, { endpoint: 'PatientQuestions/', action: 'View' });
    // Runs before the app's own scripts and notes, frame by frame, which tabs and cards can be
    // seen. Equal states fall together in the set, so a page where nothing changes places leaves a
    // single entry with both tabs. Had « Questions médicales » stood there alone at first, there
    // would be two.
    await page.addInitScript(() => {
      const seen = new Set<string>();
      Object.assign(window, { seen });
      const look = () => {
        const shown = [...document.querySelectorAll<HTMLElement>('app-user-question :is([role=tab], app-question-card)')].filter((one) =>
          one.checkVisibility({ visibilityProperty: true }),
        );
        if (shown.length) seen.add(shown.map((one) => one.innerText.trim()).join(', '));
        requestAnimationFrame(look);
      };
      look();
    });
    await enter(page, sandbox, 'patient@vantu.tn', '/user-question');
    // The skeleton proves that the page is really waiting while the patient's own questions are
    // held back.
    await expect(page.locator('app-user-question app-skeleton-list')).toBeVisible();
    await letGo();
    await expect(page.locator('app-own-question').first()).toBeVisible();
    // What shows is written down with the next frame.
    await expect
      .poll(() => page.evaluate(() => [...(window as unknown as { seen: Set<string> }).seen]))
      .toEqual(['Mes questions, Questions médicales']);
  });

  test('a notice about the only question, deleted meanwhile, says that it is gone', async ({ page, sandbox }) => {
    const { world } = sandbox;
    const patient = world.patientBy('patient@vantu.tn')!;
    // With all of the patient's questions gone, the id in the address below leads nowhere, as
    // after a deletion.
    for (const question of world.questions.where((one) => one.patient === patient.id)) world.questions.remove(question);
    await enter(page, sandbox, 'patient@vantu.tn', '/user-question?id=1');
    await expect(page.locator('ion-toast')).toContainText('Ce contenu n’existe plus.');
  });

  test('a visitor logs in to ask; his question is sent once, without what was switched off', async ({ page, sandbox, errors }) => {
    // The categories fail twice, and one must still be there to choose when the form is filled in.
    await fault(page, { endpoint: 'PatientQuestions', action: 'category', status: 500, times: 2 });
    const asked = sent(page, 'Add');
    await enter(page, sandbox, null, '/user-question');
    await page.getByRole('button', { name: "S'identifier pour poser" }).click();
    await logIn(page, 'patient2@vantu.tn', 'vantu123');
    const form = page.locator('app-user-pose-question');
    await form.getByRole('button', { name: 'Soumettre' }).click();
    // Three required fields are marked, and the focus goes to the first of them, the category.
    await expect(form.getByText('Ce champ est obligatoire')).toHaveCount(3);
    const category = form.getByRole('combobox', { name: 'Veuillez choisir' });
    await expect(category).toBeFocused();
    const chooser = page.waitForEvent('filechooser');
    await form.getByRole('button', { name: 'Ajouter une photo' }).click();
    await (await chooser).setFiles({ name: 'main.png', mimeType: 'image/png', buffer: Buffer.from(dot, 'base64') });
    await form.getByRole('button', { name: 'Supprimer la photo' }).waitFor();
    // The photo is the only thing prepared so far, and it is already enough for the app to ask
    // before it leaves.
    await leadAway(page, '/user-agenda');
    await category.click();
    await page.getByRole('button', { name: 'Cœur' }).click();
    await form.getByLabel('Titre').fill('Palpitations');
    await form.getByLabel('Question').fill('Est-ce grave ?');
    // Size and weight are typed the way people write them: « 1m75 » must leave as 175, and the
    // Arabic digits with a comma and a unit as 62.5.
    await form.getByLabel('Taille').fill('1m75');
    await form.getByLabel('Poids').fill('٦٢,٥ kg');
    // The back key was meant for the keyboard.
    await page.request.post('/sandbox/phone/back', { data: {} });
    await page.getByRole('button', { name: 'Continuer ici' }).click();
    await form.getByText('Traitement en cours').click();
    // The treatment is typed and then its switch is turned off. The text must not be sent, so the
    // field is expected to leave empty.
    await form.getByPlaceholder('Renseignez ici les traitements').fill('Aspirine');
    await form.locator('ion-toggle', { hasText: 'Traitement en cours' }).click();
    // The question arrives, and only the server's answer is lost. What the patient has asked before can't be read any more.
    await fault(page, { endpoint: 'PatientQuestions', action: 'View', status: 500 });
    const letGo = await hold(page, { endpoint: 'PatientQuestions', action: 'Add', lost: true });
    // Enter is pressed twice while the reply is held back, and only one form may leave.
    await form.getByLabel('Titre').press('Enter');
    await page.keyboard.press('Enter');
    await letGo();
    // The form must close although its reply was lost and the list of the patient's questions
    // failed to load.
    await expect(form).toHaveCount(0);
    await open(page, '/user-question');
    await expect(page.locator('app-own-question')).toContainText('Palpitations');
    expect(asked).toHaveLength(1);
    expect(asked[0]).toMatchObject({ traitements: '', taille: '175', poids: '62.5', hidename: '1', gender: 'H' });
    // A missing age becomes NaN, which is not greater than 20, so the check fails then too.
    expect(Number(asked[0]?.['age'])).toBeGreaterThan(20);
    expect(errors.splice(0).every((error) => /50[02]/.test(error))).toBe(true);
  });
});

test.describe('doctors', () => {
  // The sections that are not in use stay in the page but are inert. Without this filter their
  // cards would be counted as well.
  const cards = (page: Page) => page.locator('app-questions section:not([inert]) app-doctor-question-card');
  // The neighbouring questions can have panels of their own, ready to be swiped in. Only the one
  // that is not inert is being answered, and the editor and the button are looked up inside it.
  const panel = (page: Page) => page.locator('app-reponse-question .panel:not([inert])');
  const editor = (page: Page) => panel(page).getByRole('textbox', { name: 'Réponse' });
  const send = (page: Page) => panel(page).getByRole('button', { name: 'Envoyer' });
  // The finger starts near the side it moves away from, so that the whole way fits on the screen:
  // -280 leads from 340 to 60, 280 leads from 50 to 330.
  const swipe = (page: Page, x: number) => drag(page, { x: x < 0 ? 340 : 50, y: 300 }, { x, y: 0 });

  test('the list stands still at its end', async ({ page, sandbox }) => {
    await enter(page, sandbox, 'docteur@vantu.tn', '/doctor-dash?path=/questions');
    const list = page.locator('app-questions .panel').first();
    await expect(cards(page).first()).toBeVisible();
    // Each call scrolls further and tells how much is left below. Polling it loads the list to its
    // end; the limit is 1 and not 0, because scroll positions can be fractions of a pixel.
    const atEnd = () =>
      list.evaluate((panel) => {
        panel.scrollTop += 300;
        return panel.scrollHeight - panel.scrollTop - panel.clientHeight;
      });
    await expect.poll(atEnd).toBeLessThan(1);
    await expect(page.locator('app-questions app-bar')).toBeHidden();
    // As many frames as the bar once took to come and go.
    const places = await list.evaluate(async (panel) => {
      const seen = new Set<number>();
      for (let frame = 0; frame < 20; frame++) await new Promise((next) => requestAnimationFrame(() => next(seen.add(panel.scrollTop))));
      return seen.size;
    });
    expect(places).toBe(1);
    await expect(page.locator('app-questions app-bar')).toBeHidden();

    // A patient asks something meanwhile: it comes to the list, and the doctor stays where he reads.
    const { world } = sandbox;
    const title = await cards(page).first().locator('strong').nth(1).innerText();
    // The new question is a copy of one that this doctor already sees, without its id, so whatever
    // made that one appear in his list holds for it too.
    const { id: _, ...question } = world.questions.find((one) => one.title === title)!;
    world.questions.add({ ...question, title: 'Une toux qui dure', asked: new Date() });
    world.sendPush(world.loginOf('docteur@vantu.tn')!.id, 'Nouvelle question', '', '/questions', {});
    await expect(cards(page).filter({ hasText: 'Une toux qui dure' })).toHaveCount(1);
    // Had the list been built anew from its top, the position would be 0.
    expect(await list.evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(0);
  });

  test('an answer is sent once, for the patient alone, and stays his when it is corrected', async ({ page, sandbox, errors }) => {
    const answers = sent(page, 'reply');
    const changes = sent(page, 'editreply');
    await enter(page, sandbox, 'docteur@vantu.tn', '/questions');
    const title = await cards(page).first().locator('strong').nth(1).innerText();
    await cards(page).first().getByRole('button').click();
    await expect(panel(page)).toContainText(title);
    await expect(send(page)).toBeDisabled();
    await editor(page).fill('Consultez cette semaine.');
    // The next question has to come with an empty editor, and the draft must still be there when
    // the first one is swiped back.
    await swipe(page, -280);
    await expect(panel(page)).not.toContainText(title);
    await expect(editor(page)).toHaveValue('');
    // The question on the screen has no text now; the draft belongs to its neighbour. The app must
    // ask before leaving all the same.
    await leadAway(page, '/statistique');
    await swipe(page, 280);
    await expect(panel(page)).toContainText(title);
    await expect(editor(page)).toHaveValue('Consultez cette semaine.');
    // This click turns publishing off, as the form further down shows: for the patient alone, and
    // not published.
    await panel(page).getByText('Publier ma réponse').click();
    // The doctor's answer arrives, and only the server's reply is lost.
    const letGo = await hold(page, { endpoint: 'questions', action: 'reply', lost: true });
    await send(page).dblclick();
    await letGo();
    await expect(page.getByText('un problème a été détecté')).toBeVisible();
    // The answer has already arrived, so sending it again must end well without a second form:
    // there is still exactly one reply after three clicks.
    await send(page).click();
    await expect(page.locator('app-reponse-question')).toHaveCount(0);
    await expect(page.getByText('un problème a été détecté')).toHaveCount(0);
    expect(errors.splice(0)).toHaveLength(1);
    expect(answers).toHaveLength(1);
    expect(answers[0]).toMatchObject({ is_only_patient: '1', is_publish: '0' });
    await expect(cards(page).filter({ hasText: title })).toHaveCount(0);

    await page.getByRole('button', { name: 'Clôturées' }).click();
    const closed = cards(page).filter({ hasText: title });
    await closed.getByRole('button').click();
    await editor(page).fill('');
    // An answer that was given can be corrected but not emptied.
    await expect(send(page)).toBeDisabled();
    await page.locator('app-reponse-question').getByRole('button', { name: 'Retour' }).click();
    // Leaving throws the emptied text away, so the answer as it was sent stands there again.
    await page.getByRole('button', { name: 'Quitter', exact: true }).click();
    await closed.getByRole('button').click();
    await expect(editor(page)).toHaveValue('Consultez cette semaine.');
    await editor(page).press('End');
    await editor(page).pressSequentially('!');
    await send(page).click();
    await expect(page.locator('app-reponse-question')).toHaveCount(0);
    // Matching against an array also fixes its length, so exactly one correction left. It still
    // carries the choice made with the first answer, for the patient alone, though nobody touched
    // that switch this time.
    expect(changes).toMatchObject([{ reply: 'Consultez cette semaine.!', is_only_patient: '1', is_publish: '0' }]);
  });
});
