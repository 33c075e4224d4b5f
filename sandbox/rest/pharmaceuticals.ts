/*
 * Answers with the choices for the catalogue's filters when `view` is "sousclasse", and otherwise
 * with the medicines that pass the filters. The ids and names from the first answer are what the
 * second takes back as `class`, `sclass` and `keyword`.
 */
import type { Medicine } from '../world/entities.ts';
import { matches, pageOf } from '../world/search.ts';
import type { World } from '../world/world.ts';
import type { Endpoint } from './call.ts';

/**
 * Flattens a medicine with the names of its lab and class. Picture and notice are stored as paths
 * and get the web address in front, or become "" when there is none; the trim drops the blank left
 * by an empty dose.
 */
function pharmaceuticalRecord(world: World, medicine: Medicine) {
  return {
    id: String(medicine.id),
    name: `${medicine.name} ${medicine.dose}`.trim(),
    img: medicine.picture ? `${world.web}${medicine.picture}` : '',
    NomCommercial: medicine.name,
    Dosage: medicine.dose,
    Forme: medicine.form,
    Presentation: medicine.pack,
    dci: medicine.dci,
    labo: world.labs.at(medicine.lab).name,
    laboid: String(medicine.lab),
    class: world.medicineClasses.at(medicine.medicineClass).name,
    classid: String(medicine.medicineClass),
    Sous_Classe: medicine.subClass,
    Conditionnement_primaire: 'Blister',
    Specification: 'en PVC ALU',
    Tableau: 'A',
    Duree_de_conservation: '36 mois',
    Prix_public: medicine.price,
    Indication: medicine.indication,
    Notice: medicine.notice ? `${world.web}${medicine.notice}` : '',
  };
}

/** The medicines' catalogue and its classes. */
export const pharmaceuticals: Endpoint = ({ world, form }) => {
  if (form.text('view') === 'sousclasse') {
    // The set leaves each name once. The plain sort goes by character codes, so a name that starts
    // with "É" comes after one that starts with "Z".
    const names = (pick: (medicine: Medicine) => string): string[] => [...new Set(world.medicines.all().map(pick))].sort();
    return {
      classes: world.medicineClasses.all().map((one) => ({ id_class: String(one.id), title: one.name })),
      sousclasses: names((medicine) => medicine.subClass).map((name) => ({ Sous_Classe: name })),
      labos: world.labs.all().map((lab) => ({ id_labo: String(lab.id), labo: lab.name })),
      dci: names((medicine) => medicine.dci).map((dci) => ({ dci })),
    };
  }
  const [id, medicineClass] = [form.id('id'), form.id('class')];
  const keyword = form.text('keyword');
  // A sub-class's name, or the id of a lab.
  const subClass = form.text('sclass');
  // The catalogue itself settles how `sclass` is read: if some medicine has exactly this sub-class
  // it is a name, otherwise a lab's id. "12" thus means lab 12 unless a sub-class is called "12".
  const isName = world.medicines.find((one) => one.subClass === subClass) !== undefined;
  const found = world.medicines.where(
    (one) =>
      (!id || one.id === id)
      && (!medicineClass || one.medicineClass === medicineClass)
      && (!subClass || (isName ? one.subClass === subClass : one.lab === form.id('sclass')))
      && (!keyword || matches(keyword, one.name, one.dci)),
  );
  // Pages hold 20 medicines; without `page` all that were found go out.
  return { medica: (form.has('page') ? pageOf(found, form.page(), 20) : found).map((one) => pharmaceuticalRecord(world, one)) };
};
