/*
 * Lets several people use one phone in turn and searches for whatever one of them has left to the
 * next. Names are first made unique, so that finding one in a text proves whose it is. While
 * somebody is signed in, the things that give him away are listed; after the log-out, screens,
 * browser storage and outgoing requests are searched for them, and the names of the stored keys
 * are held against fixed lists. Further tests plant keys before a log-out, carry over a visitor's
 * booking, and cut the server off while somebody signs out.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { logIn, open, openMenu, start, startAs } from './steps.ts';
import { messages } from './ways.ts';

/** Addresses, each with the screen that it opens. */
const pages = {
  visitor: {
    '/user-dashbord': 'app-user-dashbord',
    '/user-agenda': 'app-user-agenda',
    '/user-messages': 'app-user-messages',
    '/user-question': 'app-user-question',
    '/user-telemed-menu': 'app-user-telemed-menu',
    '/staff-technique': 'app-staff-technique',
  },
  patient: {
    '/user-agenda': 'app-user-agenda',
    '/user-messages': 'app-user-messages',
    '/user-question': 'app-user-question',
    '/user-favoris': 'app-user-favoris',
    '/user-notification': 'app-user-notification',
    '/user-telemed-menu': 'app-user-telemed-menu',
    '/staff-technique': 'app-staff-technique',
    '/user-profil': 'app-user-profil',
    '/user-dashbord': 'app-user-dashbord',
  },
  practice: {
    '/doctor-dash?path=/inbox': 'app-inbox',
    '/doctor-dash?path=/questions': 'app-questions',
    '/doctor-dash?path=/statistique': 'app-statistique',
    '/doctor-dash?path=/parametre': 'app-parametre',
    '/doctor-telemed-histo': 'app-doctor-telemed-histo',
    '/doctor-telemed-wallet': 'app-doctor-telemed-wallet',
    '/staff-technique': 'app-staff-technique',
    '/new-profil': 'app-new-profil',
    '/doctor-dash?path=/doctor-dash': 'app-agenda',
  },
};
const isPatient = (email: string) => email.startsWith('patient');

/** Looks at all that is somebody's own; gives back every word that these screens hold, the hidden ones too. */
async function lookAround(page: Page, kind: keyof typeof pages): Promise<string> {
  // What is typed in a field isn't part of `textContent`, so the values of inputs and text areas
  // are read besides. `textContent` does include text that is hidden by styles, which `innerText`
  // would leave out.
  const seen: string[] = [];
  for (const [path, screen] of Object.entries(pages[kind])) {
    await open(page, path);
    await expect(page.locator(screen)).toBeVisible();
    // A name that is missing while placeholders still stand would prove nothing, so the text is
    // read once none is visible. The screen itself is awaited first, because a count of 0 also
    // holds before anything is drawn. Placeholders in inert parts don't count.
    await expect(page.locator('.skeleton:not([inert] *)').filter({ visible: true })).toHaveCount(0);
    seen.push(
      await page
        .locator('ion-app')
        .evaluate((app) =>
          [app.textContent, ...[...app.querySelectorAll('input, textarea')].map((field) => (field as HTMLInputElement).value)].join('\n'),
        ),
    );
  }
  // The line break keeps the end of one screen and the start of the next from forming a word
  // together.
  return seen.join('\n');
}

/** Leaves a booking unfinished, as the phone remembers it. */
async function beginBooking(page: Page, doctor: number): Promise<void> {
  await open(page, `/user-doctor-detais?data=${encodeURIComponent(JSON.stringify({ id: String(doctor) }))}&index=1`);
  const [times, next] = [page.locator('app-user-calander .times button'), page.locator('app-user-calander ion-button')];
  await times.or(next).first().waitFor();
  if (await next.isVisible()) await next.click();
  await times.first().click();
  // The form is reached and left without being sent, so a time has been chosen but no appointment
  // made.
  await page.locator('app-user-rdv-infodv-patient').getByRole('button', { name: 'Retour' }).click();
  await expect(page.locator('app-user-rdv-infodv-patient')).toHaveCount(0);
}

async function logOut(page: Page, email: string): Promise<void> {
  // The secretary has a menu of her own; doctors and patients share the other one.
  if (email.startsWith('secretaire')) {
    await page.getByRole('button', { name: 'Espace secrétaire' }).click();
    await page.getByRole('button', { name: 'Déconnexion' }).click();
  } else {
    await openMenu(page);
    await page.locator('app-role-menu').getByRole('button', { name: 'Se déconnecter' }).click();
  }
  await page.waitForURL('**/new-login');
  // Ionic keeps earlier pages in the document beneath the current one. With a single page left,
  // those of the person who has gone are gone, too, and can't turn up in a later search.
  await expect(page.locator('ion-router-outlet > .ion-page')).toHaveCount(1);
}

/** What the phone itself knows, whoever uses it. */
const ofPhone = [
  'Auth',
  'lang',
  'pays',
  'firstOpen',
  'firstCoronaVirusContact',
  'former-push-owner',
  'enableNotification',
  'enableBubbuleNotif',
  'visite',
  'rate',
  'vantulink-activated',
  'follow-mutes',
  'coins',
  'quennaCoin',
];
/** His marks, last searches, choices and unfinished booking wait for his next log-in. */
const own = [
  'code',
  'banner_game',
  'speciality',
  'gouv',
  'villes',
  'deleg',
  'searchDoctor',
  'searchMed',
  'hisPharmacie',
  'docFavoris',
  'medFavoris',
  'magFavoris',
  'Premium-follower',
  'hideVantulink',
  'visit_card',
  'home-blocks',
  'RdvNonConfirm',
  'reset-request',
  'fiche-patient',
  'held-consultations',
  'sent-documents',
  'wheel-prize',
  'AgendaSelectedMode',
  'agenda-requests',
  'googleAutoSynch',
  'google-events',
  'last-vue-notification',
  'receive_call',
  'vantucl',
];
/** What may remain in the phone's store after a log-out. Whatever else does is found by somebody, some day. */
const remains = { patient: own, docteur: [...own, 'googleUser'], secretaire: [...own, 'googleUser'] };
const mayStay = (email: string) => remains[/^[a-z]+/.exec(email)![0] as keyof typeof remains];

/** The keys that hold something: the phone's own, and somebody's. */
const keysLeft = (page: Page) =>
  page.evaluate(() => {
    // Capacitor's preferences stand in the web's local storage under this prefix. An entry whose
    // text is `null` holds nothing and isn't counted.
    const keys = Object.entries(localStorage)
      .filter(([key, value]) => key.startsWith('CapacitorStorage.') && value !== 'null')
      .map(([key]) => key.replace('CapacitorStorage.', ''));
    // A key with an `@` is filed under a login: `docFavoris@57` goes to `people` as `docFavoris`.
    // The same name comes twice if two logins have it, and one test counts on that.
    return {
      phone: keys.filter((key) => !key.includes('@')),
      people: keys.filter((key) => key.includes('@')).map((key) => key.split('@')[0]!),
    };
  });

/**
 * The ending keeps one name from being found within another: `Nom-5-unique` is no part of
 * `Nom-57-unique`.
 */
const nameOf = (login: number) => `Nom-${login}-unique`;

/** Gives somebody a name that nobody else has. Doctors have been asked about calls. */
function rename({ world }: Sandbox, email: string): void {
  // All three tables are searched by login, whichever role the address has; where nobody matches,
  // the loop does nothing.
  const { id } = world.loginOf(email)!;
  for (const patient of world.patients.where(({ login }) => login === id)) patient.name = nameOf(id);
  // `Object.assign` gives back the doctor it was handed, so the name behind it is set on the
  // world's own record.
  for (const doctor of world.doctors.where(({ login }) => login === id)) Object.assign(doctor, { takesCalls: true }).last.fr = nameOf(id);
  for (const secretary of world.secretaries.where(({ login }) => login === id)) secretary.name = nameOf(id);
}

/** What would tell who somebody is: his name, his ways to be reached, and his sessions. */
function traces({ world }: Sandbox, email: string): string[] {
  const { id } = world.loginOf(email)!;
  // A patient without a phone number adds nothing, as `flatMap` drops the empty list.
  const phones = world.patients.where(({ login }) => login === id).flatMap(({ phone }) => phone ?? []);
  // The order counts. A caller takes the first entry as the name on the screens and the last one
  // as a token that must have been sent.
  return [
    nameOf(id),
    email,
    ...phones,
    ...world.sessions.where(({ login }) => login === id).flatMap(({ token, idToken }) => [token, idToken]),
  ];
}

/** All that the phone keeps for the app, but for what is filed under somebody's own login. */
const kept = (page: Page, { world }: Sandbox, email: string) =>
  page.evaluate(
    async (own) => {
      // The `@` belongs to the ending that is compared: for login 57, `docFavoris@57` is left out,
      // while `docFavoris@157` is still searched. Keys are searched along with their values. Of
      // databases and caches only the names are listed, not what is in them.
      const values = Object.entries(localStorage).filter(([key]) => !key.endsWith(own));
      return JSON.stringify([values, { ...sessionStorage }, await indexedDB.databases(), await caches.keys()]);
    },
    `@${world.loginOf(email)!.id}`,
  );

// Each is a stranger to the others.
for (const people of [
  ['patient@vantu.tn', 'patient2@vantu.tn', 'docteur3@vantu.tn', 'patient@vantu.tn'],
  ['patient2@vantu.tn', 'secretaire@vantu.tn', 'docteur2@vantu.tn', 'docteur3@vantu.tn', 'secretaire@vantu.tn', 'patient2@vantu.tn'],
]) {
  // The first person of each list comes back at its end, which tries both sides: what is his has
  // waited for him, and nothing of those in between has.
  test(`nobody finds anything of the others on one phone: ${people.join(', ')}`, async ({ page, sandbox }) => {
    test.slow();
    const { world } = sandbox;
    // Address, body and headers of each request, and what goes out over web sockets. The listeners
    // are set before the app starts, so its first requests are recorded as well.
    const sent: string[] = [];
    page.on('request', (request) => sent.push(`${request.url()} ${request.postData() ?? ''} ${JSON.stringify(request.headers())}`));
    page.on('websocket', (socket) => socket.on('framesent', ({ payload }) => sent.push(String(payload))));
    /** The doctors whom each patient was about to see. */
    const strangers = world.doctors.where((one) => one.sharesSlots && !one.noTimes && !one.hidden && one.country === 'tn' && !one.telemed);
    // By address, what would give away each person who has been here. An address gets its entry
    // just before its first log-out, so having one also means having been here before.
    const left = new Map<string, string[]>();

    /** Nothing of those who were here before stands on the screens, in the store or in what was sent. */
    const expectClean = async (shown: string, now: string) => {
      for (const [email, all] of left) {
        // Read anew for each person, since the keys under his own login may stay and are left out
        // for him alone.
        const store = await kept(page, sandbox, email);
        // Whoever is signed in now may well see his own name, so his own traces aren't looked for.
        for (const trace of email === now ? [] : all) {
          const places = {
            shown: shown.includes(trace),
            kept: store.includes(trace),
            sent: sent.filter((one) => one.includes(trace)).map((one) => one.slice(0, 300)),
          };
          // A soft check lets the search go on, so one run reports all finds. Requests are cut to
          // 300 characters to keep the report readable.
          expect.soft(places, `${trace} of ${email}, for ${now}`).toEqual({ shown: false, kept: false, sent: [] });
        }
      }
    };

    // Done before the app is opened, so that no earlier name can have been shown or stored.
    for (const email of people) rename(sandbox, email);
    // The app asks for no rating meanwhile.
    await start(page, { lang: 'fr', pays: 'tn', visite: -1 });
    await page.waitForURL('**/user-dashbord');
    await open(page, '/new-login');
    for (const [index, email] of people.entries()) {
      await logIn(page, email, 'vantu123');
      await page.waitForURL(isPatient(email) ? '**/user-dashbord' : '**/doctor-dash**');
      const shown = await lookAround(page, isPatient(email) ? 'patient' : 'practice');
      const own = traces(sandbox, email);
      // The screens showed this person's own things, and the requests were heard. A secretary works under her doctor's name.
      expect(shown).toContain(email.startsWith('secretaire') ? 'Ben Youssef' : own[0]);
      // Without this, a recorder that heard nothing would pass for a phone that sent nothing.
      expect(sent.join()).toContain(own.at(-1));
      await expectClean(shown, email);
      // Whoever comes back finds the booking that he had begun.
      if (isPatient(email)) await expect(page.locator('app-unfinished-booking button')).toHaveCount(left.has(email) ? 1 : 0);
      // What is sent to this person comes to this phone, and nothing for anybody else.
      const logins = world.pushDevices.where(({ login }) => login !== null).map(({ login }) => world.logins.get(login ?? 0)?.email);
      // Compared as a whole list: a second device entry with a login would fail it, and so would a
      // missing one.
      expect(logins).toEqual([email]);

      // Another doctor at each turn, so that a booking left behind can be told from the one begun
      // now. There have to be at least as many such doctors as there are turns with a patient at
      // the end of the list.
      const doctor = strangers[index]!;
      if (isPatient(email)) await beginBooking(page, doctor.id);
      // For a patient, the doctor he was about to see counts as a trace as well. Set only now,
      // because the check of the unfinished booking asks whether he had an entry before.
      left.set(email, [...own, ...(isPatient(email) ? [`${doctor.first.fr} ${doctor.last.fr}`] : [])]);
      await logOut(page, email);
      const { phone, people: theirs } = await keysLeft(page);
      // Keys of everybody who has been here may lie side by side, so the lists are joined: once a
      // doctor has used the phone, `googleUser` is allowed, too.
      const known = new Set([...left.keys()].flatMap(mayStay));
      // The unexpected keys are compared with empty lists, and a failure therefore names them.
      expect([phone.filter((key) => !ofPhone.includes(key)), theirs.filter((key) => !known.has(key))]).toEqual([[], []]);
      // Emptied after the log-out, whose own requests may still speak for the person who leaves.
      // From here on nothing may.
      sent.length = 0;
      // This label is nobody's address, so no one is skipped and the traces of all who were here
      // are searched for.
      await expectClean(await lookAround(page, 'visitor'), 'a visitor');
      await open(page, '/new-login');
    }
  });
}

for (const email of ['patient@vantu.tn', 'docteur@vantu.tn', 'secretaire@vantu.tn']) {
  test(`whatever the phone has kept for ${email}, nothing that tells of others or of an illness outlives the session`, async ({
    page,
    sandbox,
  }) => {
    // Reads the list of keys from the app's source, so that a key added there is tried here as
    // well. The split gives what stands before the table, the table, and the rest; the middle one
    // is taken.
    const table = readFileSync('src/app/device/stored-keys.ts', 'utf8').split(/^export const storedKeys = \{$|^\};$/m)[1]!;
    // Takes the names that are indented by two blanks, quoted or not, unless what follows the
    // colon begins with `phone`.
    const personal = [...table.matchAll(/^ {2}'?([\w-]+)'?: (?!phone)/gm)].map(([, key]) => key!);
    const { id } = sandbox.world.loginOf(email)!;
    await startAs(page, sandbox, email);
    await page.waitForURL(isPatient(email) ? '**/user-dashbord' : '**/doctor-dash**');
    // Somebody who never came back is among them.
    await page.evaluate(
      (keys) => keys.forEach((key) => localStorage.setItem(`CapacitorStorage.${key}`, '"x"')),
      [...personal, 'pt7', 'dr4'].flatMap((key) => [`${key}@${id}`, `${key}@99`]),
    );
    // By now each key lies there twice, for this login and for 99. The log-out has to deal with
    // both, and also with `pt7` and `dr4`, which aren't among those that may stay.
    await logOut(page, email);
    const { people } = await keysLeft(page);
    // Nobody knows whether the other one was a doctor.
    expect([...new Set(people)].sort()).toEqual([...new Set([...mayStay(email), 'googleUser'])].sort());
    // The set above hides how often a key is left. After a patient's log-out his own `googleUser`
    // is gone and that of 99 stays, which makes 1; after a doctor's or secretary's both stay,
    // which makes 2.
    expect(people.filter((key) => key === 'googleUser')).toHaveLength(isPatient(email) ? 1 : 2);
  });
}

// The order of the two people matters. The first signs in on the ordinary page and isn't given the
// booking, which must be back for the visitor once he has left. The second signs in from the
// agenda and takes it over, so that no visitor finds it afterwards.
test('a visitor’s unfinished booking is his who signs in beside it, and nobody else’s', async ({ page, sandbox }) => {
  await start(page, { lang: 'fr', pays: 'tn', visite: -1 });
  await page.waitForURL('**/user-dashbord');
  await beginBooking(
    page,
    sandbox.world.doctors.find((one) => one.sharesSlots && !one.noTimes && !one.hidden && one.country === 'tn' && !one.telemed)!.id,
  );
  const reminder = page.locator('app-unfinished-booking button');
  for (const [email, beside] of [
    ['patient2@vantu.tn', false],
    ['patient@vantu.tn', true],
  ] as const) {
    await open(page, '/user-dashbord');
    await expect(reminder).toHaveCount(1);
    await open(page, beside ? '/user-agenda?id=57' : '/new-login');
    if (beside) await page.locator('app-user-agenda').getByRole('button', { name: 'Se connecter' }).click();
    await logIn(page, email, 'vantu123');
    await page.waitForURL(beside ? '**/user-agenda?id=57' : '**/user-dashbord');
    // The agenda offers it by itself.
    if (beside) await expect(page.getByRole('button', { name: 'Confirmer ce RDV' })).toBeVisible();
    else await expect(reminder).toHaveCount(0);
    await logOut(page, email);
  }
  await open(page, '/user-dashbord');
  // The screen has to stand first: on an empty page there would be no reminder either.
  await expect(page.locator('app-user-dashbord')).toBeVisible();
  await expect(reminder).toHaveCount(0);
});

test('a sign-out that the server doesn’t hear of leaves nothing of the person either, whatever is sent to him', async ({
  page,
  sandbox,
  errors,
}) => {
  test.slow();
  const { world } = sandbox;
  const email = 'patient@vantu.tn';
  rename(sandbox, email);
  const { id } = world.loginOf(email)!;
  // A function, so that `poll` can ask again until the app has told the server about the device.
  const owner = () => world.pushDevices.all().filter(({ login }) => login === id).length;
  await start(page, { lang: 'fr', pays: 'tn', visite: -1 });
  await page.waitForURL('**/user-dashbord');
  await open(page, '/new-login');
  await logIn(page, email, 'vantu123');
  await page.waitForURL('**/user-dashbord');
  await expect.poll(owner).toBe(1);
  const own = traces(sandbox, email);

  // Neither the server nor the phone's own service can be told.
  await page.route(/fcmNotif|phone\/register/, (route) => route.abort());
  // The sign-in came before the requests were blocked, so the device is still registered to this
  // person when he leaves.
  await logOut(page, email);
  await open(page, '/user-dashbord');
  await page.locator('app-shortcut-tiles').waitFor();
  // Starts empty after the log-out; only what goes out from here on is held against him.
  const sent: string[] = [];
  page.on('request', (request) => sent.push(`${request.url()} ${request.postData() ?? ''}`));
  // A change of address within the app needs no request, so the addresses are recorded besides.
  page.on('framenavigated', (frame) => sent.push(frame.url()));
  const words = nameOf(id);
  // Splits at the first blank only, and the `s` flag lets the rest run over line breaks:
  // `/user-chat {"id": "1"}` gives `/user-chat` and `{"id": "1"}`. A message without a blank has
  // no second part, hence the default further down.
  const pushed = messages.map(([message]) => message.replace('Dr Salma Ben Youssef', words).split(/ (.*)/s));
  const forEverybody = /assist-tech|poser|quenna|doctorDetails|publishing|pharmaceuticals|magazine/;
  for (const [type = '', detail = '{}'] of pushed.filter(([type = '']) => !forEverybody.test(type)))
    world.sendPush(id, words, `Bonjour ${words}`, type, JSON.parse(detail));
  // Sent last and meant for everybody. When it is on the screen, the personal ones sent before it
  // have had time to show themselves.
  world.sendPush(id, 'Santé', 'Un article', '/magazine', { id: '1' });
  await expect(page.locator('app-user-article')).toBeVisible();
  const shown = [await page.locator('html').textContent()];
  // These are pushed as already tapped. A tap may lead to the log-in, but the page it leads to is
  // searched for his name like the others.
  for (const [type, detail] of pushed.filter(([type]) => type === '/user-chat')) {
    await page.request.post('/sandbox/phone/push', { data: { type, detail, title: words, body: words, tapped: true } });
    await page.waitForURL('**/new-login');
    shown.push(await page.locator('html').textContent());
  }
  const store = await kept(page, sandbox, email);
  for (const trace of own) {
    // The trace stands in the comparison itself, so that a failure says which one was found.
    expect
      .soft([trace, shown.join().includes(trace), store.includes(trace), sent.filter((one) => one.includes(trace))])
      .toEqual([trace, false, false, []]);
  }

  // The server hears of it at the next start.
  expect(owner()).toBe(1);
  await page.unroute(/fcmNotif|phone\/register/);
  errors.length = 0;
  // Loads the whole page anew, and the app has to catch up by itself on what it couldn't tell
  // before.
  await page.goto('/');
  await expect.poll(owner).toBe(0);
});
