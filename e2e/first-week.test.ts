/*
 * Drives the profile editor from a doctor's side and checks what it leads to, in the sandbox's
 * world and, in the first test, on a second page where a patient is offered times. Each test first
 * shapes records in that world directly and only then starts the page. The first test is one
 * chain: hours set by one step are what the next steps and the calls of `offered` read, so its
 * steps can't be reordered. The later tests cover a doctor without hours or fees, and a booked
 * teleconsultation without a fee.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, motion, test } from './sandbox.ts';
import { joinAsAmira, open, startAs } from './steps.ts';

test.use({ anotherServer: true, permissions: ['camera', 'microphone'] });

/**
 * The record is the world's own object, not a copy to look at: the tests write to it, and read
 * back what a page has saved.
 */
const doctorOf = ({ world }: Sandbox, email: string) => world.doctorBy(email)!;

const editor = (page: Page) => page.locator('app-new-profil');
const tab = (page: Page, name: string) => editor(page).getByRole('tablist', { name: 'Profil' }).getByRole('tab', { name, exact: true });
/**
 * A day's name is looked for inside one panel, since both the hours and the teleconsultations have
 * a group called `Lundi`.
 */
const day = (page: Page, panel: string, name: string) =>
  editor(page).locator(`.panel[aria-label=${panel}]`).getByRole('group', { name, exact: true });

/**
 * Returns once the save button has gone, which the tests take as the sign that saving is over.
 * Without that wait the patient's page could ask for times before the new hours are there.
 */
async function save(page: Page): Promise<void> {
  const button = editor(page).getByRole('button', { name: 'Enregistrer', exact: true });
  await button.click();
  await expect(button).toHaveCount(0);
}

/** The first and the last time that a patient is offered that day: for a visit, or for a teleconsultation. */
async function offered(patient: Page, id: number, type: 0 | 1, date: string): Promise<(string | undefined)[]> {
  // The detour over the home takes the doctor's page of an earlier call out of the document.
  // Otherwise the times read below could still be those of the last visit or type.
  await open(patient, '/user-dashbord');
  await expect(patient.locator('app-user-doctor-detais')).toHaveCount(0);
  await open(patient, `/user-doctor-detais?data=${encodeURIComponent(JSON.stringify({ id: String(id) }))}&index=1&type=${type}`);
  await patient.locator('app-horizontal-calendar').getByRole('button', { name: date }).click();
  const times = patient.locator('app-user-calander .times button');
  await times.first().waitFor();
  // `allInnerTexts` doesn't wait for anything, so the first time has to be there before. A day
  // without times therefore fails in `waitFor` and never returns an empty pair.
  const all = await times.allInnerTexts();
  return [all[0], all.at(-1)];
}

test('a queue doctor gives teleconsultations at set hours, then visits too, and closes a day for the whole year', async ({
  page,
  other: patient,
  sandbox,
}) => {
  const doctor = doctorOf(sandbox, 'docteur2@vantu.tn');
  // This has to come before the doctor's page starts, so that it loads a profile with
  // teleconsultations, fees and a length of 20 minutes.
  Object.assign(doctor, { telemed: true, feeTnd: 50, feeEur: 20, telemedMinutes: 20 });
  await startAs(page, sandbox, 'docteur2@vantu.tn');
  await startAs(patient, sandbox, 'patient@vantu.tn');
  await patient.locator('app-user-dashbord').waitFor();
  await page.locator('app-agenda').waitFor();
  await open(page, '/new-profil');

  await tab(page, 'Téléconsultation').click();
  // Only Monday is switched on, yet the next line looks at Wednesday: the first hours given fill
  // other days too.
  await day(page, 'Téléconsultation', 'Lundi').getByRole('switch').click();
  await expect(day(page, 'Téléconsultation', 'Merc').getByRole('button', { name: 'À 12:00' })).toBeVisible();
  await save(page);
  // With an end at 12:00 and 20 minutes each, the last teleconsultation begins at 11:40.
  expect(await offered(patient, doctor.id, 1, 'mercredi 13 mai')).toEqual(['08:00', '11:40']);

  await tab(page, 'Horaires').click();
  await editor(page).getByRole('switch', { name: 'Rendez-vous sans heurs' }).click();
  await editor(page).getByRole('button', { name: 'vérifiez vos horaires' }).click();
  // Being visible isn't enough here: the button pressed before has to bring the hours onto the
  // screen.
  await expect(day(page, 'Horaires', 'Lundi').getByRole('button', { name: 'À 12:00' })).toBeInViewport();
  await save(page);
  expect(await offered(patient, doctor.id, 0, 'mercredi 13 mai')).toEqual(['08:00', '11:40']);

  // Another visit to the profile: what was filled with the first hours still follows them.
  await open(page, '/doctor-dash');
  await open(page, '/new-profil');
  await tab(page, 'Horaires').click();
  // Thursday was filled along with Monday, so this click switches it off.
  await day(page, 'Horaires', 'Jeudi').getByRole('switch').click();
  await save(page);
  // The closed Thursday must have reached both seasons, though it was changed in one place. The
  // third set of hours is checked through the patient's page, after `ramadan` is turned on.
  expect(doctor.weeks.summer).toEqual(doctor.weeks.winter);
  doctor.ramadan = true;
  expect(await offered(patient, doctor.id, 0, 'vendredi 15 mai')).toEqual(['08:00', '11:40']);
  // `offered` leaves the patient's page on the calendar, so Thursday can be looked at there
  // without opening it again.
  await expect(patient.getByRole('button', { name: 'jeudi 14 mai' })).toHaveAttribute('aria-disabled', 'true');
});

test.describe('panels that slide', () => {
  test.use(motion);

  test('a new doctor is led to his hours, and to his fees once he has hours', async ({ page, sandbox }) => {
    const doctor = doctorOf(sandbox, 'docteur@vantu.tn');
    // Without hours and fees when the page starts, the doctor is met by the window that offers to
    // set them up.
    Object.assign(doctor, { weeks: {}, feeTnd: null, feeEur: null, telemedMinutes: null });
    await startAs(page, sandbox, 'docteur@vantu.tn');
    await page.locator('ion-modal').getByRole('button', { name: 'Configurer maintenant' }).click();
    await expect(tab(page, 'Horaires')).toHaveAttribute('aria-selected', 'true');
    await day(page, 'Horaires', 'Lundi').getByRole('switch').click();
    await save(page);
    // Hours are saved but fees are still missing, so going back leads on to the next tab. The same
    // button leaves the editor further down, once both are there.
    await editor(page).getByRole('button', { name: 'Retour' }).click();

    await expect(tab(page, 'Téléconsultation')).toHaveAttribute('aria-selected', 'true');
    await editor(page).getByRole('button', { name: 'Honoraires est obligatoire' }).click();
    await editor(page).getByLabel('Honoraires (TND)').fill('50');
    await editor(page).getByLabel('Honoraires (Euro)').fill('20');
    await save(page);
    await editor(page).getByRole('button', { name: 'Retour' }).click();
    await expect(editor(page)).toHaveCount(0);
    await expect(page.locator('ion-modal')).toHaveCount(0);
  });
});

test('a teleconsultation booked before its doctor had a fee leads into the waiting room without a payment', async ({ page, sandbox }) => {
  const rdv = sandbox.world.appointmentByKey('amira3owed')!;
  // The fee is taken from the appointment itself, before the patient's page loads it.
  Object.assign(rdv.video!, { feeTnd: null, feeEur: null });
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  // The link comes in only when the home is drawn, as it would to an app that is already open. Its
  // key is that of the appointment changed above.
  await page.request.post('/sandbox/phone/link', { data: { url: `${sandbox.url}/app?mode=teleconsult:amira3owed` } });
  const wizard = await joinAsAmira(page);
  await wizard.getByRole('button', { name: "Salle d'attente" }).click();
  await expect(page.locator('app-user-salle-attente').getByText('Votre consultation vidéo commence')).toBeVisible();
});
