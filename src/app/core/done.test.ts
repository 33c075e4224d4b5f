/*
 * Runs `isDone` over a table of request kinds, each with answers that must count as done and
 * answers that must not. A kind is written as `requestKind` builds it: the endpoint, then the
 * action, or the names of the fields where there is no action. An answer in a list must be judged
 * like its first entry, so both shapes occur.
 */
import { isDone } from './done';

/** Answers that count wherever nothing is needed, as for nearly all tasks, and those that never do. */
const any = [
  null,
  '',
  {},
  [],
  'ok',
  1,
  true,
  { response: 'x' },
  [{ response: 'whatever' }],
  { id: '7' },
  { error: null },
  [{ error: '' }],
  { error: false, id: 7 },
];
/**
 * The ways an answer names an error. An empty, null or false `error` isn't one, which is why such
 * answers stand in the list above. Kinds whose screens speak for themselves accept even these.
 */
const none = [{ error: 'x' }, [{ error: 'x' }], { Erreur: 'x' }, { error: true }, { response: 'error' }];

/** A task, answers that say that it was done or refuse it in the screen's own words, and answers that are failures. */
const rows: [string, unknown[], unknown[]][] = [
  ['appointments/ set', any, none],
  ['Teleconsult/ verif', [null, [{ response: 'confirm' }], [{ response: 'error' }]], [{ error: 'x' }]],
  ['patientInfo/ edit', [{ response: 'pwd incorrect' }], []],
  ['appreview/ add', [{ id: '7' }, { id: 7 }], [...none, null, {}, [], { response: 'x' }]],
  ['vantuphone/ insert', [{ id: '7' }], [...none, null, {}, []]],
  [
    'doctorInfos/ password',
    [[{ password: 'Wrong Old Password' }], [{ password: 'Password Successfully Changed' }]],
    [...none, null, '', [], {}, [{ password: 'third' }]],
  ],
  ...['patient/addRdv/ rdv', 'Teleconsult/ new'].map((task): [string, unknown[], unknown[]] => [
    task,
    [{ id: 9 }, { response: 'slot_taken' }, 'Code incorrect', ...none],
    [null, '', []],
  ]),
  ['Teleconsult/ newconsult', [[{ response: 'success', telekey: 'a' }]], [...none, null, [], [{ response: 'not_available' }], {}]],
  ['Teleconsult/ convertconsult', [[{ response: 'success', telekey: 'a' }]], [...none, null, [], [{ response: 'no_price' }]]],
  ['virement/ requesttransfer', [[{ id_virement: '4' }]], [...none, null, [], { response: 'refused' }]],
  ['uploadfile/ file,folder', [['a.png']], [...none, null, '', [], [''], { response: 'no_file' }]],
  ['doctorsReminders/ add', [{ response: 'x' }, {}, 'ok'], [...none, null, '', []]],
  ['inscription/ parent,gender', [{}, { Erreur: 'x' }, { Erreur: null }, { id: 1 }, null], []],
  ['resetpwd/ email', [{ token: 'a' }, {}, { error: '' }, { error: 'x' }, { error: null }], []],
  ['patientFollows/ BroadcastNotification', [{}, null, { response: 'x' }], [{ error: 'x' }, { error: '' }]],
  ['patient/rdv/ linkApp', [...any, ...none], []],
  ['patientFollows/ add', [{}, null, { error: 'x' }, { exist: true }, { response: 'success' }], []],
];

it.each(rows)('%s', (task, done, refused) => {
  for (const one of done) expect(isDone(task, one), JSON.stringify(one)).toBe(true);
  // For a broadcast the mere presence of `error` refuses, even when it is empty. A "newconsult"
  // answered with "not_available" names no error, but fails as "success" is neither a field nor a
  // value in it.
  for (const one of refused) expect(isDone(task, one), JSON.stringify(one)).toBe(false);
});
