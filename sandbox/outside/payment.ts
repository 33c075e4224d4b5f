/*
 * Plays the bank for a teleconsultation. The first route shows the fee with two buttons, the
 * second receives the choice, and both redirect to a page that reports the outcome. Nothing is
 * kept here: appointments and payments live in the world, which the two routes ask anew each time.
 * The form carries the appointment and the currency but no amount.
 */
import type { Hono } from 'hono';
import { html } from 'hono/html';
import { page } from '../pages/page.ts';
import { isPaid } from '../world/appointments.ts';
import { slashDayTime } from '../world/dates.ts';
import type { Appointment } from '../world/entities.ts';
import { pay } from '../world/happenings.ts';
import type { World } from '../world/world.ts';

/**
 * Keys are the numeric currency codes of ISO 4217, as the query and the form carry them.
 */
const currencies = { 788: 'TND', 978: 'EUR' } as const;

const isCalledOff = ({ status }: Appointment): boolean => ['cancelled', 'deleted'].includes(status);

/** The bank's page: it settles the fee of a teleconsultation, then leads back to the platform, paid or not. */
export function registerPayment(app: Hono, world: World): void {
  app.get('/web/payments/index.php', (context) => {
    // Either parameter name will do; the first wins when both are given.
    const id = context.req.query('id_teleconsult') ?? context.req.query('id_transaction');
    const appointment = world.appointments.get(id);
    // Whatever isn't 978, a missing currency included, means dinars.
    const currency = context.req.query('currency') === '978' ? 978 : 788;
    const amount = currency === 978 ? appointment?.video?.feeEur : appointment?.video?.feeTnd;
    // The loose comparison catches both null and undefined, while a fee of 0 still gets the
    // payment page.
    if (!appointment?.video || isCalledOff(appointment) || amount == null) {
      return context.html(
        page(
          'Paiement',
          html`<h1>Rien à payer</h1><p>Aucune téléconsultation payante ne porte ce numéro.</p>
            <a class="button plain" href="/web/payment_ko?id_teleconsult=${id ?? ''}">Retour</a>`,
        ),
        404,
      );
    }
    // Keeps a reload or a second visit from offering the form again. It stands after the test
    // above, so an appointment called off gets the 404 page even if it was paid.
    if (isPaid(world, appointment)) return context.redirect(`/web/payment_ok?id_teleconsult=${appointment.id}`);
    return context.html(
      page(
        'Paiement',
        html` <h1>Paiement sécurisé</h1>
          <p class="muted">Banque de démonstration : aucune carte n’est débitée.</p>
          <section class="card">
            <p>Téléconsultation avec ${world.nameOf(world.doctors.at(appointment.doctor).login)}, le ${slashDayTime(appointment.start)}</p>
            <p class="amount">${amount} ${currencies[currency]}</p>
            <form method="post" class="stack">
              <input type="hidden" name="id" value="${appointment.id}" />
              <input type="hidden" name="currency" value="${currency}" />
              <button name="answer" value="pay">Payer</button>
              <button name="answer" value="refuse" class="plain">Refuser le paiement</button>
            </form>
          </section>`,
      ),
    );
  });

  app.post('/web/payments/index.php', async (context) => {
    const form = await context.req.parseBody();
    const appointment = world.appointments.get(form['id']);
    // The payment is the last link of the chain: it is attempted only for the answer "pay" and an
    // existing appointment that isn't called off. What it returns then decides between the two
    // pages.
    const paid =
      form['answer'] === 'pay'
      && appointment
      && !isCalledOff(appointment)
      && pay(world, appointment, form['currency'] === '978' ? 'EUR' : 'TND');
    // Status 303 makes the browser load the next page with GET, so reloading that page doesn't
    // send the form again.
    return context.redirect(`/web/payment_${paid ? 'ok' : 'ko'}?id_teleconsult=${appointment?.id ?? ''}`, 303);
  });

  // Only reports: opening this address settles nothing, as the payment was made before the
  // redirect.
  app.get('/web/payment_ok', (context) =>
    context.html(page('Paiement accepté', html`<h1>Paiement accepté</h1><p>Vous pouvez revenir à l’application.</p>`)),
  );
  app.get('/web/payment_ko', (context) =>
    context.html(
      page('Paiement refusé', html`<h1>Paiement refusé</h1><p>Aucun montant n’a été débité. Vous pouvez revenir à l’application.</p>`),
    ),
  );
}
