import { isDone } from './done';

/** Answers that count wherever nothing is needed, and those that never do. */
const any = [null, '', {}, [], 'ok', 1, true, { response: 'x' }, [{ response: 'whatever' }], { id: '7' }, { error: null }, [{ error: '' }], { error: false, id: 7 }];
const none = [{ error: 'x' }, [{ error: 'x' }], { Erreur: 'x' }, { error: true }, { response: 'error' }];

/** A task, answers that say that it was done or refuse it in the screen's own words, and answers that are failures. */
const rows: [string, unknown[], unknown[]][] = [
  ...[
    'appointments/ set', 'appointments/ edit', 'appointments/ change', 'appointments/ confirm', 'appointments/ cancel', 'appointments/ complete', 'appointments/ noshow',
    'appointments/ delete', 'appointments/ import', 'appreview/ update', 'doctorDetails/ click', 'doctorInfos/ edit', 'doctorInfos/ conges', 'doctorsReminders/ remove', 'fcmNotif/ delete',
    'fcmNotif/ refresh', 'getpatientnotif/ setView', 'inbox/ send', 'inbox/ setread', 'insertMotif/ i_appointment,i_motif,autre', 'jeuxquenna/ name,phone,email,id_product,address',
    'magazine/ view', 'motifConfig/ add', 'motifConfig/ remove', 'patient/addRdv/ code', 'patient/rdv/ cancel', 'patient/rdv/ linkApp', 'patientFollows/ remove', 'patientFollows/ update',
    'patientInfo/ edit', 'PatientQuestions/ Add', 'PatientQuestions/ Delete', 'PatientQuestions/ Like', 'PatientQuestions/ view', 'pharmacy/ view',
    'questions/ reply', 'questions/ editreply', 'questions/ editpublish', 'repondeur/ recalled', 'repondeur/ setState', 'sendnotif/ i_login,title,desc,type,id,option', 'support/ message',
    'Teleconsult/ cancel', 'Teleconsult/ code', 'Teleconsult/ confirm', 'teleconsult/ close', 'teleconsult/ docs', 'teleconsult/ edit', 'teleconsult/ linkbysms', 'teleconsult/ report',
    'updateUserInfo/ tokenid,ip,device', 'vantuphone/ end', 'virement/ sendByMail', 'virement/ uploadtransfer',
  ].map((task): [string, unknown[], unknown[]] => [task, any, none]),
  ['Teleconsult/ verif', [null, [{ response: 'confirm' }], [{ response: 'error' }]], [{ error: 'x' }]],
  ['patientInfo/ edit', [{ response: 'pwd incorrect' }], []],
  ['appreview/ add', [{ id: '7' }, { id: 7 }], [...none, null, {}, [], { response: 'x' }]],
  ['vantuphone/ insert', [{ id: '7' }], [...none, null, {}, []]],
  ['doctorInfos/ password', [[{ password: 'Wrong Old Password' }], [{ password: 'Password Successfully Changed' }]], [...none, null, '', [], {}, [{ password: 'third' }]]],
  ...['patient/addRdv/ rdv', 'Teleconsult/ new'].map((task): [string, unknown[], unknown[]] => [task, [{ id: 9 }, { response: 'slot_taken' }, 'Code incorrect', ...none], [null, '', []]]),
  ['Teleconsult/ newconsult', [[{ response: 'success', telekey: 'a' }]], [...none, null, [], [{ response: 'not_available' }], {}]],
  ['Teleconsult/ convertconsult', [[{ response: 'success', telekey: 'a' }]], [...none, null, [], [{ response: 'no_price' }]]],
  ['virement/ requesttransfer', [[{ id_virement: '4' }]], [...none, null, [], { response: 'refused' }]],
  ['uploadfile/ file,folder', [['a.png']], [...none, null, '', [], [''], { response: 'no_file' }]],
  ['doctorsReminders/ add', [{ response: 'x' }, {}, 'ok'], [...none, null, '', []]],
  ['inscription/ parent,gender', [{}, { Erreur: 'x' }, { Erreur: null }, { id: 1 }, null], []],
  ['resetpwd/ email', [{ token: 'a' }, {}, { error: '' }, { error: 'x' }, { error: null }], []],
  ['patientFollows/ BroadcastNotification', [{}, null, { response: 'x' }], [{ error: 'x' }, { error: '' }]],
  ['patientFollows/ add', [{}, null, { error: 'x' }, { exist: true }, { response: 'success' }], []],
];

it.each(rows)('%s', (task, done, refused) => {
  for (const one of done) expect(isDone(task, one), JSON.stringify(one)).toBe(true);
  for (const one of refused) expect(isDone(task, one), JSON.stringify(one)).toBe(false);
});
