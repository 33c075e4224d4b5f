import type { RdvStatus } from '../../records/agenda';
import type { EditorMode } from './editor-mode';

export type WriteAction = 'set' | 'edit' | 'change' | 'confirm' | 'cancel' | 'complete' | 'noshow' | 'delete';
/** What a button does: save the form, open a follow-up, or send one of the steps. */
export type ButtonTask = 'save' | 'replan' | 'confirm' | 'cancel' | 'complete' | 'noshow' | 'delete';

export interface FooterButton {
  task: ButtonTask;
  label: string;
  color: 'effectue' | 'annuler' | 'planifier' | 'expire' | 'success' | 'primary';
  /** Two such buttons share a row. */
  half: boolean;
  disabled: boolean;
  /** The writes during which the button spins. */
  spins: readonly (WriteAction | '')[];
}

export interface FooterSituation {
  mode: EditorMode;
  status?: RdvStatus;
  begun: boolean;
  /** The appointment can still take place. Where visits have no time, today's has both begun and is still to come. */
  toCome: boolean;
  /** Another date was picked. */
  moved: boolean;
  /** Something else was changed that can be saved. */
  changed: boolean;
  onLeave: boolean;
  converting: boolean;
}

type Look = Partial<Pick<FooterButton, 'half' | 'disabled' | 'spins'>>;

const button = (
  task: ButtonTask,
  label: string,
  color: FooterButton['color'],
  { half = false, disabled = false, spins = [] }: Look = {},
): FooterButton => ({ task, label, color, half, disabled, spins });

/** The buttons that an appointment offers now. */
export function footerButtons({ mode, status, begun, toCome, moved, changed, onLeave, converting }: FooterSituation): FooterButton[] {
  if (mode === 'replan') return [button('save', 'Replanifier Rdv', 'planifier', { spins: ['set', ''] })];
  if (mode !== 'manage') return [button('save', 'Enregistrer Rdv', 'planifier', { disabled: onLeave, spins: ['set'] })];

  const half = true;
  const save = (label = 'Enregistrer Rdv', look: Look = {}) =>
    button('save', label, 'planifier', {
      half,
      // A visit that falls into a later absence still takes notes.
      disabled: moved || converting ? onLeave : !changed,
      spins: ['edit', 'change'],
      ...look,
    });
  const cancel = button('cancel', 'Annuler Rdv', 'annuler', { half, spins: ['cancel'] });
  switch (status) {
    case 'Confirmé':
      if (converting) return [save('Enregistrer téléconsultation', { half: false })];
      return [
        ...(begun ? [button('complete', 'Effectuer Rdv', 'effectue', { half, spins: ['complete'] })] : []),
        ...(toCome ? [cancel, save()] : [button('replan', 'Replanifier Rdv', 'planifier', { half })]),
        ...(begun ? [button('noshow', "Patient ne s'est pas présenté", 'expire', { half: toCome, spins: ['noshow'] })] : []),
      ];
    case 'Expiré':
    case 'Annulé':
      return [save(), button('delete', 'Supprimer Rdv', 'annuler', { half, spins: ['delete'] })];
    case 'Effectué':
      return [button('replan', 'Replanifier Rdv', 'planifier')];
    case 'Noshow':
      return [button('replan', 'Replanifier Rdv', 'primary')];
    case 'En cours':
      return [
        cancel,
        moved
          ? save('Enregistrer', { disabled: false })
          : button('confirm', 'Confirmer Rdv', 'success', { half, disabled: onLeave, spins: ['confirm'] }),
      ];
    default:
      status satisfies 'Supprimé' | undefined;
      return [];
  }
}
