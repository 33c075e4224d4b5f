import type { RdvStatus } from '../records/agenda';

/** What a state of an appointment means to its practice. */
interface RdvState {
  text: string;
  /** Class of a card: its stripe. */
  item: string;
  /** Class of a badge: its stripe and background. */
  badge: string;
  /** Which of the agenda's colours; none leaves an event plain. */
  tone: string;
  /** The planning list can be filtered by it. */
  filter: boolean;
  /** Its colour in the doctor's Google calendar; null leaves the calendar's own. */
  google: string | null;
  /** How the practice hears that an appointment won't take place. */
  ending: 'annulé' | 'supprimé' | null;
}

const missed = "Patient ne s'est pas présenté";

/** The buttons of each stand in `event-majr/footer-buttons.ts`, its colours in `event-look.css`. */
export const states: Readonly<Record<RdvStatus, RdvState>> = {
  'Confirmé': { text: 'Confirmé', item: 'ConfirmeEv', badge: 'Confirme', tone: 'confirme', filter: true, google: '10', ending: null },
  'Expiré': { text: 'Expiré', item: 'ExpireEv', badge: 'Expire', tone: 'expire', filter: true, google: '5', ending: null },
  'En cours': { text: 'En cours', item: 'EncoursEv', badge: 'Encours', tone: 'encours', filter: true, google: '8', ending: null },
  'Annulé': { text: 'Annulé', item: 'AnnuleEv', badge: 'Annule', tone: 'annule', filter: true, google: '3', ending: 'annulé' },
  'Effectué': { text: 'Effectué', item: 'EffectueEv', badge: 'Effectue', tone: 'effectue', filter: true, google: '9', ending: null },
  'Noshow': { text: missed, item: 'NoshowEv', badge: 'noShow', tone: 'noshow', filter: false, google: null, ending: null },
  'Supprimé': { text: 'Supprimé', item: '', badge: '', tone: '', filter: true, google: null, ending: 'supprimé' },
};

/** Whether an appointment in this state still keeps its time from others. */
export const keepsTime = (status: string): boolean => ['En cours', 'Confirmé'].includes(status);

/** A server may know another word. */
export const stateOf = (status: string): Partial<RdvState> => (states as Partial<Record<string, RdvState>>)[status] ?? {};
