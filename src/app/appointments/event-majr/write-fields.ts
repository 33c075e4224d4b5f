/*
 * Turns the editor's state and the form's values into the fields that the server gets, for
 * ordinary appointments and for teleconsultations. Both builders take the chosen time from
 * dateAndTime, and neither sends anything or changes the editor.
 */
import { readDate, slashDate } from '../../core/dates';
import type { Fields } from '../../core/form';
import { unfiled } from '../decisions.service';
import type { AppointmentValues } from './appointment-values';
import type { EditorState } from './editor-state';
import type { WriteAction } from './footer-buttons';
import { reminderFields } from './reminder';

/** "DD/MM/YYYY" and "HH:mm" of the chosen time. */
export function dateAndTime(editor: EditorState): [date: string, time: string] {
  // The defaults keep both parts strings: an empty form value gives two empty texts, and a day
  // without a time gives an empty time.
  const [date = '', time = ''] = editor.eventForm.Date().value().split(' ');
  return [date, time];
}

/** What a write to the practice's appointments carries. */
export function appointmentFields(editor: EditorState, values: AppointmentValues, appid: string, action: WriteAction): Fields {
  const {
    Code,
    naiss,
    nom,
    phones: [phone],
    instructions,
    info,
    duration: appduration,
    motif,
  } = values;
  const [date, time] = dateAndTime(editor);
  const replan = editor.mode() === 'replan';
  // Without a patient the id is undefined, and 'set' then names no patient, just as for an unfiled
  // one.
  const { id } = editor.patient() ?? {};
  // A move comes after the rest.
  const reminder = reminderFields(values.reminder, action === 'edit' ? slashDate(editor.event()?.startTime) : date);
  // Undefined stands for a birth date that is empty or can't be read. Replanning leaves it out
  // altogether, as it does appcode.
  const person = { appname: nom, apphone: phone?.phoneNum, naiss: (!replan && slashDate(readDate(naiss))) || undefined };
  const rappelsmslang = values.language === 'ar' ? 1 : 0;
  // Actions without an entry, such as 'confirm' or 'delete', carry just the common fields below,
  // because spreading undefined adds nothing.
  const own: Partial<Record<WriteAction, Fields>> = {
    set: {
      // Somebody new is filed under the name and number given.
      patient: id === unfiled ? undefined : id,
      appduration,
      ...person,
      appcountry: phone?.pays,
      date,
      time,
      appcode: replan ? undefined : Code,
      ...reminder,
      rappelsmslang,
    },
    edit: { ...person, appcode: Code, appduration, ...reminder, rappelsmslang },
    change: { date, time, notifyPatient: editor.NotifPatient(), ...reminder },
    cancel: { send_sms: 1 },
  };
  // The instructions travel as JSON text: ['A', 'B'] becomes [{"title":"A"},{"title":"B"}].
  return {
    action,
    ...own[action],
    infos: info,
    instructions: JSON.stringify(instructions.map((title) => ({ title }))),
    appid: appid || undefined,
    motif,
  };
}

/** What a new teleconsultation carries, or one that an appointment becomes. */
export function teleconsultFields(
  editor: EditorState,
  { nom, phones: [phone], email, duration, language, motif }: AppointmentValues,
): Fields {
  const [teledate, teletime] = dateAndTime(editor);
  const converting = editor.convetedTelemed();
  // A conversion names the existing appointment, a new teleconsultation doesn't. The payment adds
  // only its type when free, otherwise also the price and the currency.
  return {
    action: converting ? 'convertconsult' : 'newconsult',
    i_appointment: converting ? editor.event()?.id_appointment : undefined,
    teleduration: duration,
    id: editor.doctor()?.id_doctor,
    telename: nom,
    telephone: phone?.phoneNum,
    teleemail: email,
    telecountry: 'TN',
    teledate,
    teletime,
    ...editor.payment.fields(),
    telelang: language,
    telemotif: motif,
  };
}
