/** A medication as the server lists it; its sheet knows more members. */
export interface PharmaceuticalRecord {
  [member: string]: unknown;
  id: string;
  name: string;
}
