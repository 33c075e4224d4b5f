export interface ContactEntry {
  name: string;
  phone: string;
  /** Absent for a contact that was typed in. */
  checked?: boolean | null;
}

/** The contacts whose name or number contains the text; all of them without a text. */
export function searchContacts(contacts: readonly ContactEntry[], text: string): ContactEntry[] {
  if (!text.trim()) return [...contacts];
  const wanted = text.toLowerCase();
  return contacts.filter(({ name, phone }) => name && phone && [name, String(phone)].some((field) => field.toLowerCase().includes(wanted)));
}

export function tickedFirst(contacts: readonly ContactEntry[]): ContactEntry[] {
  return [...contacts.filter(({ checked }) => checked), ...contacts.filter(({ checked }) => !checked)];
}
