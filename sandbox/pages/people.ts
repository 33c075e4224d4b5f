/*
 * Serves the page that shows what the platform sent out, together with the routes its script
 * calls. The page itself is mostly empty lists and forms: the browser script fills them from
 * `/sandbox/state` and posts each form to the address in its `data-post`. Handlers read from and
 * act on the one `world` passed in, so a change made by one request shows in the next state.
 * Replies follow what the script expects: an `error` text, or an object without one for success.
 */
import type { Hono } from 'hono';
import { html } from 'hono/html';
import { accounts } from '../data/accounts.ts';
import type { Phones } from '../phone/phones.ts';
import { dashDayTime } from '../world/dates.ts';
import type { OutboxItem, Payout } from '../world/entities.ts';
import { publicId, ring } from '../world/happenings.ts';
import { settlePayout } from '../world/payouts.ts';
import type { World } from '../world/world.ts';
import { page, registerPageFiles } from './page.ts';

/**
 * Keyed by the role of a login and shown behind the name in the list of demo accounts.
 */
const roles = { patient: 'patient', doctor: 'médecin', secretary: 'secrétaire' };

/** The push types that the app knows, each with a detail to start from. */
const pushTypes: Record<string, string> = {
  '/user-notification': '{}',
  '/user-agenda': '{}',
  '/user-messages': '{}',
  '/agenda': '',
  '/inbox': '{}',
  '/questions': '{}',
  '/notifications': '{}',
  '/statistique': '{}',
  '/parametre': '{}',
  '/doctorDetails': '{"id": "1001"}',
  '/publishing': '{"id": "302"}',
  '/pharmaceuticals': '{"id": "1"}',
  '/magazine': '{"id": "1", "categorie": "Santé"}',
  '/poser-ma-question': '{}',
  '/quenna': '{"game": "slot"}',
  '/vantu-phone': '{}',
  '/user-chat':
    '{"id": "501", "option": "{\\"name\\": \\"Dr Salma Ben Youssef\\", \\"speciality\\": \\"Cardiologue\\", \\"img\\": \\"\\"}"}',
  '/assist-tech':
    '{"title": "Nouveautés", "text": "Découvrez la nouvelle version.", "image": "", "link": "", "link_button": "", "video": ""}',
};

/** A push that leads straight into an appointment: the platform itself never sends `open`. */
function openingPush(world: World): string {
  // Takes the first requested appointment that still lies ahead. It is looked up each time the
  // page is rendered, so an open page keeps the one it was built with.
  const next = world.appointments.find((one) => one.status === 'requested' && one.start > new Date());
  // The detail goes into the form as JSON text; without a fitting appointment it is an empty
  // object, which leaves the form usable.
  return next ? JSON.stringify({ id: publicId(next), date: dashDayTime(next.start), open: true }) : '{}';
}

/** What the platform sent out, newest first. */
const outbox = (world: World): OutboxItem[] => world.outbox.all().reverse();

/**
 * Newest first, like the outbox. The stored payout points to a doctor, whose login gives the name
 * to show; the script gets just the four fields picked here.
 */
const payouts = (world: World) =>
  world.payouts
    .all()
    .reverse()
    .map(({ id, doctor, amount, status }) => ({ id, amount, status, doctor: world.nameOf(world.doctors.at(doctor).login) }));

/**
 * The status comes from a request body and may be anything, so it is compared with the four known
 * states before `settlePayout` gets it. PENDING passes too, although the page has no button for
 * it.
 */
const isStatus = (status: unknown): status is Payout['status'] => ['PENDING', 'PROGRESS', 'DONE', 'FAIL'].includes(String(status));

/** The page on which a person sees what the platform sent out, and reaches the simulated phones. */
export function registerPeople(app: Hono, world: World, phones: Phones): void {
  // The page below links its style and its script, and these routes serve them.
  registerPageFiles(app);
  // Lets the demo patient call the demo doctor. Both are looked up on each request, because either
  // may be gone by then; the page shows the error text of the 404 in its status line.
  app.post('/sandbox/ring', (context) => {
    const from = world.patientBy('patient@vantu.tn');
    const to = world.doctorBy('docteur@vantu.tn');
    return from && to ? context.json({ id: ring(world, from, to).id }) : context.json({ error: 'The demo people have gone' }, 404);
  });
  // Gives the whole outbox, while the state below stops at the newest 100 entries because the page
  // fetches it every 1.5 seconds.
  app.get('/sandbox/outbox', (context) => context.json(outbox(world)));
  app.get('/sandbox/state', (context) =>
    context.json({ outbox: outbox(world).slice(0, 100), phones: phones.list(), payouts: payouts(world) }),
  );

  app.post('/sandbox/payouts/:id', async (context) => {
    // The id is the text from the path. An unknown one gives no payout and ends in the same 400 as
    // an unknown status.
    const payout = world.payouts.get(context.req.param('id'));
    const { status, reason } = await context.req.json<{ status?: unknown; reason?: string }>();
    if (!payout || !isStatus(status)) return context.json({ error: 'Unknown payout or status' }, 400);
    // The reason is optional: the page's buttons send a status alone, so it is undefined for them.
    settlePayout(world, payout, status, reason);
    // An empty object has neither `error` nor `delivered`, which the page reports as "C’est fait."
    return context.json({});
  });

  // The page is served at the address with the slash, and this sends the shorter form there.
  app.get('/sandbox', (context) => context.redirect('/sandbox/'));
  app.get('/sandbox/', (context) => {
    // flatMap drops an account by returning an empty list, so one whose login no longer exists in
    // the world is not offered for signing in.
    const people = accounts.flatMap(({ email, password }) => {
      const login = world.loginOf(email);
      return login ? [{ email, password, who: `${world.nameOf(login.id)}, ${roles[login.role]}` }] : [];
    });
    // The browser script depends on this markup. It looks up `#phone`, `#outbox`, `#payouts`,
    // `#status` and the fields `type` and `detail`, and throws when one it needs is absent. Field
    // names become the keys of the JSON that is posted, so renaming an input changes the request.
    // In the list of push types, the entry for `/agenda` is replaced by the detail from
    // `openingPush`, and choosing a type copies its `data-detail` into the text area.
    return context.html(
      page(
        'Vantu : le monde extérieur',
        html` <h1>Le monde extérieur de Vantu</h1>
          <p class="muted"
            >SMS, e-mails et notifications envoyés par la plateforme, et de quoi agir sur le téléphone simulé.
            <a href="/" target="_blank">Ouvrir l’application</a></p
          >
          <div class="columns">
            <section class="card">
              <h2>Boîte d’envoi</h2>
              <ul class="plain" id="outbox" aria-live="polite"></ul>
            </section>
            <div>
              <section class="card">
                <h2>Comptes de démonstration</h2>
                <ul class="plain"
                  >${people.map(({ email, password, who }) => html`<li>${who}<br /><code>${email}</code> <code>${password}</code></li>`)}</ul
                >
              </section>
              <section class="card">
                <h2>Téléphone simulé</h2>
                <label
                  >Destinataire
                  <select id="phone"
                    ><option value="">Tous les téléphones</option></select
                  ></label
                >
                <form data-post="/sandbox/phone/push">
                  <label
                    >Notification
                    <select name="type"
                      >${Object.entries({ ...pushTypes, '/agenda': openingPush(world) }).map(([type, detail]) => html`<option data-detail="${detail}">${type}</option>`)}</select
                    ></label
                  >
                  <label>Détail (JSON) <textarea name="detail" rows="2" spellcheck="false">{}</textarea></label>
                  <label>Titre <input name="title" value="Vantu" /></label>
                  <label>Texte <input name="body" value="Vous avez une nouvelle notification" /></label>
                  <label class="inline"><input type="checkbox" name="tapped" /> L’utilisateur la touche</label>
                  <button>Envoyer la notification</button>
                </form>
              </section>
              <section class="card">
                <form data-post="/sandbox/phone/link">
                  <label>Lien à ouvrir <input name="url" type="url" required placeholder="https://" /></label>
                  <button>Ouvrir sur le téléphone</button>
                </form>
              </section>
              <section class="card">
                <form data-post="/sandbox/phone/sms">
                  <label>SMS <input name="text" required value="1234 est votre code Vantu. SimVantu+01" /></label>
                  <button>Envoyer le SMS</button>
                </form>
              </section>
              <section class="card">
                <form data-post="/sandbox/ring"><button class="plain">Une patiente appelle Dr Salma Ben Youssef</button></form>
              </section>
              <section class="card">
                <form data-post="/sandbox/phone/back"><button class="plain">Touche retour du téléphone</button></form>
              </section>
              <section class="card" id="payouts" hidden><h2>Virements demandés</h2><ul class="plain"></ul></section>
              <section class="card">
                <h2>Pannes</h2>
                <form data-post="/sandbox/faults">
                  <label>Prochaine réponse de <input name="endpoint" required placeholder="login" /></label>
                  <div class="row">
                    <label class="grow">Statut HTTP <input name="status" type="number" placeholder="500" /></label>
                    <label class="grow">Retard (ms) <input name="delay" type="number" placeholder="0" /></label>
                  </div>
                  <button class="plain">Provoquer la panne</button>
                </form>
              </section>
              <section class="card">
                <form data-post="/sandbox/reset"><button class="plain">Repartir des données de démonstration</button></form>
              </section>
              <p role="status" id="status"></p>
            </div>
          </div>`,
        { script: 'people', layout: 'wide' },
      ),
    );
  });
}
