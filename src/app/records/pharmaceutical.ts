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

/** What narrows the list of medications: a class with or without one of its sub-classes, a sub-class, or a laboratory. */
export interface MedicineFilter {
  /** A class's id. */
  class?: string | null;
  /** A laboratory's id. */
  labo?: string | null;
  /** A sub-class's name. */
  ssclass?: string | null;
}

export interface PharmaceuticalClassRecord {
  id_class: string;
  /** Also its key in the table of sub-classes. */
  title: string;
}

export interface SubClassEntry {
  Sous_Classe: string | null;
}

/** The sub-classes of each class, by its title. */
export type SubClassTable = Readonly<Record<string, readonly SubClassEntry[]>>;

export interface MedicineClasses {
  classes: PharmaceuticalClassRecord[];
  sousclasses: (SubClassEntry | string | null)[];
}
