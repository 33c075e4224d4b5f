/** A reason for a consultation. The number 0 marks one in the patient's own words. */
export interface MotifRecord {
  id_motif: number | string;
  motif: string;
  motif_ar: string | null;
  checked?: boolean;
}
