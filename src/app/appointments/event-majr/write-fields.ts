import { readDate, slashDate } from '../../core/dates';
import type { Fields } from '../../core/form';
import { EditorState, unsaved } from './editor-state';
import type { WriteAction } from './footer-buttons';
import { reminderFields } from './reminder';

/** "DD/MM/YYYY" and "HH:mm" of the chosen time. */
export function dateAndTime(editor: EditorState): [date: string, time: string] {
  const [date = '', time = ''] = editor.eventForm.Date().value().split(' ');
  return [date, time];
}

/** What a write to the practice's appointments carries. */
export function appointmentFields(editor: EditorState, appid: string, action: WriteAction, doctor: string | undefined): Fields {
  const { Code, naiss, nom, phones: [phone], instructions, info } = editor.eventForm().value();
  const [date, time] = dateAndTime(editor);
  const replan = editor.mode === 'replan';
  const { id } = editor.patient() ?? {};
  const reminder = reminderFields(editor.pikerValue(), date);
  const person = { appname: nom, apphone: phone?.phoneNum, naiss: (!replan && slashDate(readDate(naiss))) || undefined };
  const rappelsmslang = editor.langSMS() === 'ar' ? 1 : 0;
  const own: Partial<Record<WriteAction, Fields>> = {
    set: {
      // Somebody new is filed under the name and number given.
      patient: id === unsaved ? undefined : id, appduration: editor.SetDur(), ...person, appcountry: phone?.pays, date, time,
      appcode: replan ? undefined : Code, ...reminder, rappelsmslang,
    },
    edit: { ...person, appcode: Code, appduration: editor.SetDur(), ...reminder, rappelsmslang },
    change: { date, time, notifyPatient: editor.NotifPatient(), ...reminder },
    cancel: { send_sms: 1 },
  };
  return {
    action, ...own[action], infos: info, instructions: JSON.stringify(instructions.map(({ Instruction }) => ({ title: Instruction }))),
    id: doctor, appid: appid || undefined, motif: editor.selectedMotif(),
  };
}

/** What a new teleconsultation carries, or one that an appointment becomes. */
export function teleconsultFields(editor: EditorState): Fields {
  const { nom, phone, email } = editor.telemedForm().value();
  const [teledate, teletime] = dateAndTime(editor);
  const converting = editor.convetedTelemed();
  return {
    action: converting ? 'convertconsult' : 'newconsult', i_appointment: converting ? editor.event?.id_appointment : undefined,
    teleduration: editor.SetDur(), id: editor.doctor()?.id_doctor, telename: nom, telephone: phone, teleemail: email, telecountry: 'TN',
    teledate, teletime, ...editor.payment.fields(), telelang: editor.langSMS(), telemotif: editor.selectedMotif(),
  };
}
