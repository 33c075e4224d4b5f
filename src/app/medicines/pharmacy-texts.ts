import { contrast, moon, sunny } from 'ionicons/icons';
import type { Section } from '../core/language.service';
import type { PharmacyLocation, PharmacyRecord } from '../records/pharmacy';

type Texts = Section<'Pharmacie'>;

export interface PharmacyType {
  val: 'J' | 'N' | 'G';
  text: 'type_jour' | 'type_nuit' | 'type_garde';
  /** Its icon. */
  src: string;
}

const onDuty: PharmacyType = { val: 'G', text: 'type_garde', src: contrast };

export const pharmacyTypes: readonly PharmacyType[] = [
  { val: 'J', text: 'type_jour', src: sunny },
  { val: 'N', text: 'type_nuit', src: moon },
  onDuty,
];

/** A pharmacy on duty is nothing else. */
export function typeOf({ is_garde, type }: Pick<PharmacyRecord, 'is_garde' | 'type'>): PharmacyType | undefined {
  return is_garde === '1' ? onDuty : pharmacyTypes.find(({ val }) => val !== 'G' && val === type);
}

export interface PharmacyStatus {
  text: string;
  tone: 'open' | 'closed' | 'expire';
}

/** The server's French opening text as the card says it; null when it says nothing known. */
export function pharmacyStatus(openclose: string | null, texts: Pick<Texts, 'fermee' | 'ouvert'>): PharmacyStatus | null {
  if (!openclose) return null;
  if (openclose === 'Fermée') return { text: texts.fermee, tone: 'closed' };
  if (openclose === 'Ouverte') return { text: texts.ouvert, tone: 'open' };
  if (openclose.includes('Ferme')) return { text: openclose, tone: 'expire' };
  return openclose.includes('Ouvre') ? { text: openclose, tone: 'open' } : null;
}

/** From the street to the governorate; in Arabic the other way round, where the place has its Arabic names. */
export function pharmacyAddress(location: PharmacyLocation, arabic: boolean): string {
  return arabic && location.gouvernorat_ar
    ? [location.gouvernorat_ar, location.delegation_ar, location.address_ar].filter(Boolean).join('، ')
    : [location.address, location.delegation, location.gouvernorat].filter(Boolean).join(', ');
}
