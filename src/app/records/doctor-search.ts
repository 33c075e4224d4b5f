/** A governorate, or a delegation of one. The id "0" stands for "around me". */
export interface LocationRecord {
  id_location: string;
  id_speciality?: string;
  name: string;
  name_ar: string | null;
  parent?: string;
}

/** A speciality as the server lists it. */
export interface SpecialityRecord {
  id_speciality: string;
  title: string;
  title_ar: string;
}

/** A speciality as the app keeps it; those of the app's own table also have a picture. */
export interface SpecialityItem {
  id: string;
  name: string;
  name_ar: string;
  icon?: string;
  /** Width and top margin of the picture on a tile. */
  width?: string;
  margin?: string;
  root?: string;
}

/** One doctor of a search, as the server sends him. Around a position the app adds how far away he is. */
export interface DoctorListRecord {
  id: string | number;
  name: string;
  name_ar: string | null;
  speciality: string;
  speciality_ar: string;
  img: string;
  gouvernorat: string | null;
  gouvernorat_ar: string | null;
  delegation: string | null;
  delegation_ar: string | null;
  lat: string | number | null;
  lng: string | number | null;
  /** The weekly hours as JSON text. */
  hours: string | null;
  openclose: string | null;
  is_pro: number;
  is_online_app: number | string;
  has_telemed: number | string;
  bio?: string | null;
  bio_ar?: string | null;
  /** The fee of a teleconsultation in dinars, and its minutes. */
  price_telemed?: string | number | null;
  duration_telemed?: string | number | null;
  /** Bare numbers, in kilometres and minutes: the card adds the units. */
  distance: '' | { text: string; value: string };
  duration?: { text: string };
}

/** A medical act of a speciality. */
export interface ActRecord {
  id_acte: string;
  title: string;
  title_ar: string | null;
}

/** A place that was chosen before. */
export interface PlaceChoice {
  id: string;
  data: LocationRecord;
}
