/*
 * Turns the opening state and the location of a pharmacy into the texts of its card, as pure
 * functions without any state.
 */
import type { PharmacyLocation } from '../../records/pharmacy';
import type { Section } from '../../core/language.service';

export interface PharmacyStatus {
  text: string;
  tone: 'open' | 'closed' | 'expire';
}

/** The server's French opening text as the card says it; null when it says nothing known. */
export function pharmacyStatus(openclose: string | null, texts: Pick<Section<'searching'>, 'fermee' | 'ouvert'>): PharmacyStatus | null {
  if (!openclose) return null;
  if (openclose === 'Fermée') return { text: texts.fermee, tone: 'closed' };
  if (openclose === 'Ouverte') return { text: texts.ouvert, tone: 'open' };
  // These texts carry a time, as in "Ferme dans 1 heure", so they are matched by a part and shown
  // as they came, in French.
  if (openclose.includes('Ferme')) return { text: openclose, tone: 'expire' };
  return openclose.includes('Ouvre') ? { text: openclose, tone: 'open' } : null;
}

/**
 * Arabic runs from the governorate down to the street, the other order from the street up.
 */
export function pharmacyAddress(location: PharmacyLocation, arabic: boolean): string {
  return arabic
    ? [location.gouvernorat_ar, location.delegation_ar, location.address_ar].map((part) => part ?? '').join('، ')
    : [location.address, location.delegation, location.gouvernorat].map((part) => part ?? '').join(', ');
}
