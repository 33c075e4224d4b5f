/** A patient's own account record. */
export interface PatientProfileRecord {
  id_patient?: string;
  /** His family name and his given name. */
  name?: string;
  lname?: string | null;
  email?: string | null;
  phone?: string | null;
  /** "H" or "F". */
  gender?: string | null;
  /** "YYYY-MM-DD" once it was edited. */
  birthdate?: string | null;
  /** His address. */
  location?: string | null;
  /** Ids of his governorate and delegation. */
  pat_gouvernorat?: string | number | null;
  pat_delegation?: string | number | null;
}

/** What is saved together when the patient edits his account. */
export type PersonalData = Pick<
  PatientProfileRecord,
  'name' | 'lname' | 'phone' | 'birthdate' | 'location' | 'pat_gouvernorat' | 'pat_delegation'
>;
