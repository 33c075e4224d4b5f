import type { MedicineFilter, PharmaceuticalRecord } from '../../records/pharmaceutical';

/** A line of the sheet; a tap on its value narrows the list of medications, where there is something to narrow it to. */
export interface Line {
  name: string;
  value: string;
  filter?: MedicineFilter;
}

/** The sheet speaks French in every language, as its texts do. */
export function linesOf(medicine: PharmaceuticalRecord, price: string): Line[] {
  const line = (name: string, value: string | null | undefined, filter?: MedicineFilter): Line => ({
    name,
    value: value ?? '',
    filter: value && filter && Object.values(filter).some(Boolean) ? filter : undefined,
  });
  return [
    line('Nom Commercial', medicine.NomCommercial),
    line('Dosage', medicine.Dosage),
    line('Forme', medicine.Forme),
    line('Présentation', medicine.Presentation),
    line('DCI', medicine.dci),
    line('Laboratoire', medicine.labo, { labo: medicine.laboid }),
    line('Classe thérapeutique', medicine.class, { class: medicine.classid }),
    line('Sous classe', medicine.Sous_Classe, { ssclass: medicine.Sous_Classe }),
    line('Conditionnement', medicine.Conditionnement_primaire),
    line('Spécification', medicine.Specification),
    line('Tableau', medicine.Tableau),
    line('Durée de conservation', medicine.Duree_de_conservation),
    line('Prix public', price),
  ];
}
