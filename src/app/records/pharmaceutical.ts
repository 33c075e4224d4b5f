/** A medication's sheet. Texts come from outside: each may be missing. */
export interface PharmaceuticalRecord {
  id: string;
  name: string;
  /** Address of its picture, "" when there is none. */
  img?: string | null;
  NomCommercial?: string | null;
  Dosage?: string | null;
  Forme?: string | null;
  Presentation?: string | null;
  /** The active ingredient. */
  dci?: string | null;
  labo?: string | null;
  laboid?: string | null;
  class?: string | null;
  classid?: string | null;
  Sous_Classe?: string | null;
  Conditionnement_primaire?: string | null;
  Specification?: string | null;
  Tableau?: string | null;
  Duree_de_conservation?: string | null;
  Prix_public?: string | number | null;
  /** Markup. */
  Indication?: string | null;
  /** Address of the package insert. */
  Notice?: string | null;
}
