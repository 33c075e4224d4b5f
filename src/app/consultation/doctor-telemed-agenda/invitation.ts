import type { AccountRecord } from '../../records/session';
import type { TeleconsultRecord } from '../../records/teleconsult';

/** What the doctor sends a patient beside the link to join with. */
export function invitation({ datetime, key }: Pick<TeleconsultRecord, 'datetime' | 'key'>, doctor: AccountRecord | null): string {
  const name = [doctor?.firstname, doctor?.lastname].filter(Boolean).join(' ');
  return [
    `${name} vous invite à le rejoindre pour une consultation vidéo le ${datetime}`.trim(), `Code:${key}`, 'Pour participer, veuillez cliquer sur ce lien : ',
  ].join('\n');
}
