import type { Fields } from '../../core/form';
import type { DoctorListRecord } from '../../records/doctor-search';
import type { Place } from '../../records/place';

/** What the list asks for; any change of it begins again at page 0. */
export interface DoctorQuery {
  country: string;
  /** One seed for all pages: the server then keeps its order from page to page. */
  seed: number;
  speciality: string;
  governorate: string;
  /** None: all of the governorate. */
  delegation?: string;
  /** Around this position, wherever the governorate lies. */
  position?: Place;
  homeVisit: boolean;
  cnam: boolean;
}

/** The fields of `doctors/` for one page. */
export function doctorFields({ position, ...query }: DoctorQuery, page: number): Fields {
  return {
    page,
    view: 'doc',
    country: query.country,
    seed: query.seed,
    ...(position
      ? { latlng: `${position.latitude},${position.longitude}`, spe: query.speciality }
      : { spe: query.speciality, gov: query.governorate, del: query.delegation }),
    homevisit: query.homeVisit ? '1' : undefined,
    cnam: query.cnam ? '1' : undefined,
  };
}

/** Whether one of the words stands in the doctor's name, in either script. */
export function hasNameWord({ name, name_ar }: Pick<DoctorListRecord, 'name' | 'name_ar'>, search: string): boolean {
  const names = `${name}\n${name_ar ?? ''}`.toLowerCase();
  return search
    .toLowerCase()
    .split(' ')
    .some((word) => word && names.includes(word));
}
