/*
 * Pins down the editor's rules that work without a component: which buttons an appointment gets,
 * what the editor's mode and title are, when a reminder goes out, how lengths read and when a time
 * falls into a leave. Each rule is called directly with plain values, and the expected results are
 * the French texts and the dates themselves.
 */
import type { RdvStatus } from '../../records/agenda';
import { durationChoices } from './durations';
import { editorMode, editorTitle } from './editor-mode';
import { footerButtons, FooterSituation } from './footer-buttons';
import { inHoliday } from './in-holiday';
import { reminderFields } from './reminder';

describe('the buttons', () => {
  // An existing appointment still to come, with nothing changed. Each row overrides only what
  // makes its case differ.
  const calm = { mode: 'manage', begun: false, toCome: true, moved: false, changed: false, onLeave: false, converting: false } as const;
  // Puts the label of a disabled button in brackets, so that one list of texts checks presence,
  // order and state together.
  const shown = (situation: Partial<FooterSituation>) =>
    footerButtons({ ...calm, ...situation }).map(({ label, disabled }) => (disabled ? `(${label})` : label));

  // A leave disables making an appointment, moving a confirmed one and confirming a request. It
  // doesn't stop a mere change from being saved: on leave, `changed` leaves "Enregistrer Rdv"
  // enabled where `moved` disables it.
  it.each<[string, RdvStatus | undefined, Partial<FooterSituation>, string[]]>([
    ['a new one', undefined, { mode: 'new' }, ['Enregistrer Rdv']],
    ['a new one on leave', undefined, { mode: 'add', onLeave: true }, ['(Enregistrer Rdv)']],
    ['a follow-up on leave', 'Effectué', { mode: 'replan', onLeave: true }, ['Replanifier Rdv']],
    ['still to come', 'Confirmé', {}, ['Annuler Rdv', '(Enregistrer Rdv)']],
    ['moved', 'Confirmé', { moved: true }, ['Annuler Rdv', 'Enregistrer Rdv']],
    ['moved into a leave', 'Confirmé', { moved: true, onLeave: true }, ['Annuler Rdv', '(Enregistrer Rdv)']],
    ['with a new note, on leave', 'Confirmé', { changed: true, onLeave: true }, ['Annuler Rdv', 'Enregistrer Rdv']],
    ['becoming a teleconsultation', 'Confirmé', { converting: true }, ['Enregistrer téléconsultation']],
    ['becoming one on leave', 'Confirmé', { converting: true, onLeave: true }, ['(Enregistrer téléconsultation)']],
    ['over', 'Confirmé', { begun: true, toCome: false }, ['Effectuer Rdv', 'Replanifier Rdv', "Patient ne s'est pas présenté"]],
    [
      'today, where days have no times',
      'Confirmé',
      { begun: true },
      ['Effectuer Rdv', 'Annuler Rdv', '(Enregistrer Rdv)', "Patient ne s'est pas présenté"],
    ],
    ['expired', 'Expiré', {}, ['(Enregistrer Rdv)', 'Supprimer Rdv']],
    ['cancelled and changed', 'Annulé', { changed: true }, ['Enregistrer Rdv', 'Supprimer Rdv']],
    ['done', 'Effectué', {}, ['Replanifier Rdv']],
    ['missed', 'Noshow', {}, ['Replanifier Rdv']],
    ['a request', 'En cours', {}, ['Annuler Rdv', 'Confirmer Rdv']],
    ['a request on leave', 'En cours', { onLeave: true }, ['Annuler Rdv', '(Confirmer Rdv)']],
    ['a request moved into a leave', 'En cours', { moved: true, onLeave: true }, ['Annuler Rdv', 'Enregistrer']],
    ['deleted', 'Supprimé', {}, []],
  ])('%s', (_what, status, situation, labels) => expect(shown({ status, ...situation })).toEqual(labels));
});

it('a free time is a new appointment, even where the calendar has pressed its +', () => {
  // Even `false` marks a free time, since only the field's presence counts, and that is tested
  // before `btaction`.
  const data = { disabled: false };
  const mode = editorMode({ data, btaction: true });
  expect(mode).toBe('new');
  expect(editorTitle(mode, 'video', 0, false)).toBe('Nouvelle téleconsultation');
  expect(editorTitle('replan', 'personne', 2, true)).toBe('Planifier un rendez-vous');
  // Pane 1 is the patient's form: its title ignores the mode and the kind of consultation.
  expect(editorTitle('manage', 'video', 1, true)).toBe('Modifier Patient');
});

// Days are counted back over the ends of months and years: three days before 02/03/2024 is
// 28/02/2024, because that year has a 29 February.
it.each([
  ['Jour -3 à 17h', '02/03/2024', '28/02/2024', '17:00'],
  ['Jour -1 à 19h', '01/01/2024', '31/12/2023', '19:00'],
  ['Jour -10 à 09h', '11/01/2024', '01/01/2024', '09:00'],
])('the reminder %s for %s', (reminder, day, dateremind, timeremind) =>
  expect(reminderFields(reminder, day)).toEqual({ dateremind, timeremind }),
);

// A single consultation stays in minutes, unpadded, even beyond an hour: 90 reads "90 minutes".
// The multiples are split into hours and two-digit minutes, a zero part being left out: 2 × 90 =
// 180 gives "3 heures", 3 × 90 = 270 gives "4 heures 30 minutes".
it.each([
  [3, ['3 minutes', '06 minutes', '09 minutes', '12 minutes']],
  [20, ['20 minutes', '40 minutes', '1 heure', '1 heure 20 minutes']],
  [90, ['90 minutes', '3 heures', '4 heures 30 minutes', '6 heures']],
])('consultations of %i minutes', (minutes, texts) => expect(durationChoices(minutes).map(({ text }) => text)).toEqual(texts));

it('a leave holds neither its first nor its last moment', () => {
  // The times tried below all belong to the second leave, so a search that stopped at the first
  // would fail.
  const leave = [
    { start: '2026-05-01 08:00', end: '2026-05-02 08:00' },
    { start: '2026-05-10 08:00', end: '2026-05-12 08:00' },
  ];
  // Months count from 0, so 4 is May. The hour is that of the leaves' bounds: `at(10)` is exactly
  // the start, `at(10, 1)` a minute inside.
  const at = (day: number, minute = 0) => new Date(2026, 4, day, 8, minute);
  expect([at(10), at(10, 1), at(11), at(12)].filter((time) => inHoliday(time, leave))).toEqual([at(10, 1), at(11)]);
  // A doctor without a list of leaves is never on leave.
  expect(inHoliday(at(11), null)).toBe(false);
});
