import type { Endpoint } from './call.ts';

/** An entry in the draw of the partner's games. */
export const jeuxQuenna: Endpoint = ({ world, form }) => {
  const [name, phone] = [form.text('name'), form.text('phone')];
  if (!name || !phone) return { error: 'incomplete' };
  const entry = world.prizeEntries.add({
    name,
    phone,
    email: form.maybe('email'),
    address: form.maybe('address'),
    product: form.maybe('id_product'),
  });
  return { id: String(entry.id) };
};
