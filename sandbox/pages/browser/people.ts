/**
 * Keeps the page of sent messages, phones and payouts up to date and sends off its forms and
 * buttons. `refresh` polls the state and rebuilds the lists when the answer has changed; `row` and
 * `button` make elements whose clicks go through `send`. `send` posts the body, tells the outcome
 * through `say` and refreshes at once. The phone picker is shared: `refresh` refills it, and
 * `send` reads it to choose the receiver.
 */
interface Item {
  way: 'sms' | 'email' | 'push';
  to: string;
  title: string;
  text: string;
  push: { type: string; detail: unknown } | null;
  at: string;
}

interface State {
  outbox: Item[];
  phones: { id: string; open: boolean }[];
  payouts: { id: number; doctor: string; amount: number; status: string }[];
}

const ways = { sms: 'SMS', email: 'E-mail', push: 'Notification' };
/**
 * Each entry becomes a button on every payout, in this order. A payout can also be PENDING, which
 * has no button here.
 */
const payoutStates = { PROGRESS: 'En cours', DONE: 'Viré', FAIL: 'Refusé' };

const find = <T extends Element>(selector: string): T => {
  const element = document.querySelector<T>(selector);
  if (!element) throw new Error(`No ${selector} on this page`);
  return element;
};

function make<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  fields: Partial<HTMLElementTagNameMap[K]>,
  ...children: (Node | string)[]
): HTMLElementTagNameMap[K] {
  // The fields are set as properties, not attributes, hence `className` and a function for
  // `onclick`. Strings among the children become text nodes, so markup in a message is shown and
  // not parsed.
  const element = Object.assign(document.createElement(tag), fields);
  element.append(...children);
  return element;
}

const phone = find<HTMLSelectElement>('#phone');

let silence = 0;
function say(text: string): void {
  find('#status').textContent = text;
  // Without this, the timer of an earlier message would wipe a newer one before its five seconds
  // are over.
  clearTimeout(silence);
  silence = window.setTimeout(() => {
    find('#status').textContent = '';
  }, 5000);
}

async function send(address: string, body: object): Promise<void> {
  // Requests to a phone carry the chosen phone; the empty choice means all of them and adds no
  // field. The body is spread later, so a `phone` of its own would win.
  const target = address.startsWith('/sandbox/phone/') && phone.value ? { phone: phone.value } : {};
  const reply = await fetch(address, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ ...target, ...body }),
  });
  const { delivered, error } = (await reply.json()) as { delivered?: number; error?: string };
  // Pushes and links that reach no phone are kept for the next start of the app, so the text
  // promises that; a text message or the back key gets a plain full stop.
  const waits = /push|link/.test(address) ? ' : ce sera pour le prochain démarrage de l’application.' : '.';
  // An error is shown as it came. A reply without `delivered` counts as done, 2 gives "Reçu par 2
  // téléphones." and 0 says that no phone is open.
  say(
    error
      ?? (delivered === undefined
        ? 'C’est fait.'
        : delivered
          ? `Reçu par ${delivered} téléphone${delivered > 1 ? 's' : ''}.`
          : `Aucun téléphone n’est ouvert${waits}`),
  );
  await refresh();
}

const button = (label: string, address: string, body: object) =>
  make('button', { type: 'button', className: 'plain small', onclick: () => void send(address, body) }, label);

/** Links of a text become links; everything else stays text. */
function linked(text: string): (Node | string)[] {
  // Because the pattern is captured, split keeps the links, and they land at the odd indexes. A
  // text that starts with a link has an empty part at index 0, so the rule still holds.
  return text.split(/(https?:\/\/\S+)/).map((part, index) => (index % 2 ? make('a', { href: part, target: '_blank' }, part) : part));
}

function row({ way, to, title, text, push, at }: Item): HTMLLIElement {
  const link = /https?:\/\/\S+/.exec(text)?.[0];
  const time = new Date(at).toLocaleTimeString('fr', { hour: '2-digit', minute: '2-digit', second: '2-digit' });
  const actions = make('div', { className: 'row' });
  // Sends the same push again, this time as tapped, with its type and detail spread beside the
  // title and text.
  if (push) actions.append(button('Toucher la notification', '/sandbox/phone/push', { ...push, title, body: text, tapped: true }));
  if (link) actions.append(button('Ouvrir le lien sur le téléphone', '/sandbox/phone/link', { url: link }));
  return make(
    'li',
    {},
    make(
      'div',
      { className: 'row' },
      make('span', { className: `tag ${way}` }, ways[way]),
      make('span', { className: 'grow' }, to),
      make('small', {}, time),
    ),
    make('div', { className: 'text' }, ...(title ? [make('strong', {}, title), '\n'] : []), ...linked(text)),
    ...(push ? [make('p', {}, make('code', {}, `${push.type} ${JSON.stringify(push.detail)}`))] : []),
    actions,
  );
}

let shown = '';

async function refresh(): Promise<void> {
  const text = await fetch('/sandbox/state').then((reply) => reply.text());
  // Most polls bring nothing new. Rebuilding anyway would replace the buttons and the picker's
  // options under the user's hands every 1.5 seconds.
  if (text === shown) return;
  shown = text;
  const { outbox, phones, payouts } = JSON.parse(text) as State;
  find('#outbox').replaceChildren(
    ...(outbox.length ? outbox.map(row) : [make('li', { className: 'muted' }, 'Rien n’a encore été envoyé.')]),
  );

  // Read before the options are replaced, which loses the selection. If the chosen phone is no
  // longer listed, the choice falls back to all phones.
  const chosen = phone.value;
  phone.replaceChildren(
    new Option('Tous les téléphones', ''),
    ...phones.map(({ id, open }) => new Option(`${id}${open ? '' : ' (fermé)'}`, id)),
  );
  phone.value = phones.some(({ id }) => id === chosen) ? chosen : '';

  find<HTMLElement>('#payouts').hidden = !payouts.length;
  find('#payouts ul').replaceChildren(
    ...payouts.map(({ id, doctor, amount, status }) =>
      make(
        'li',
        {},
        `${doctor} : ${amount} TND `,
        make('span', { className: 'tag' }, status),
        make(
          'div',
          { className: 'row' },
          ...Object.entries(payoutStates).map(([state, label]) => button(label, `/sandbox/payouts/${id}`, { status: state })),
        ),
      ),
    ),
  );
}

for (const form of document.querySelectorAll<HTMLFormElement>('form[data-post]')) {
  form.addEventListener('submit', (event) => {
    event.preventDefault();
    // Empty fields are left out, so an empty delay reaches the server as missing and not as 0.
    const fields = [...new FormData(form)].filter(([, value]) => value !== '');
    // A ticked box arrives as text and becomes true; an unticked one is not in the form data at
    // all. Status and delay become numbers, the rest stays text.
    const typed = fields.map(([name, value]) => [
      name,
      name === 'tapped' ? true : ['status', 'delay'].includes(name) ? Number(value) : value,
    ]);
    void send(form.dataset['post'] ?? '', Object.fromEntries(typed) as object);
  });
}

const type = find<HTMLSelectElement>('select[name=type]');
type.addEventListener('change', () => {
  find<HTMLTextAreaElement>('textarea[name=detail]').value = type.selectedOptions[0]?.dataset['detail'] ?? '{}';
});

void refresh();
// A failed poll is dropped, and the next one tries again.
setInterval(() => void refresh().catch(() => undefined), 1500);
