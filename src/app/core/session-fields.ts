import type { Fields } from './form';

interface SessionFields {
  id_token: string;
  jwt: string;
}

/** What reads or changes somebody's own records. */
const own =
  /^(appointementPatient|appointments|doctorInfos|doctorsReminders|notification|patient\/rdv|patientInfo|patients|questions|stats|virement)\/|^inbox\/(attachment|getmsg|send)$|^motifConfig\/(add|remove)$|^teleconsult\/getTransactionDoctor$/;
const ownById = /^inbox\/(get|newget|secretary|setread)$/;
const ownByToken = /^reviews\/|^PatientQuestions\/(View|Add|Delete|Like)$|^teleconsult\/listforpatient$/;

/** Which of the two fields that prove who asks a request carries. Most carry none, whoever is signed in: with them a server may answer in another way, or refuse. */
export function sessionFields(endpoint: string, fields: Fields, caller: SessionFields | null): Partial<SessionFields> {
  const request = `${endpoint}${String(fields['action'] ?? '')}`;
  // A text message's link names an appointment, and nobody who asks.
  if (!caller || (endpoint === 'patient/rdv/' && !('id' in fields))) return {};
  const { id_token, jwt } = caller;
  if (own.test(request)) return { id_token, jwt };
  if (ownById.test(request)) return { id_token };
  return ownByToken.test(request) ? { jwt } : {};
}
