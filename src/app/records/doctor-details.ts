/** A leave or an absence, both ends as local date and time. */
export interface HolidaySpan {
  start: string;
  end: string;
}

/** Who stands in for a doctor, from the first day to the last, "YYYY-MM-DD". */
export interface SubstituteRecord {
  name: string;
  name_ar?: string | null;
  start_date: string;
  end_date: string;
}

/**
 * A doctor's public record, as `doctorDetails/` gives it. It travels and is stored whole, and comes from outside: lists and
 * texts may be missing.
 */
export interface DoctorDetailsRecord {
  id: string;
  name: string;
  name_ar?: string | null;
  speciality: string;
  speciality_ar?: string | null;
  speciality_id?: string;
  img?: string | null;
  /** The larger picture. */
  imgx2?: string | null;
  gender?: string;
  phones?: string[] | null;
  /** His log-in: the address of messages and pushes. */
  loginid?: string;
  /** His page on the platform's site. */
  url?: string;
  location?: string | null;
  address_ar?: string | null;
  gouvernorat?: string;
  gouvernorat_ar?: string;
  i_gouvernorat?: string;
  delegation?: string;
  delegation_ar?: string;
  pays_doc?: string;
  lat?: number | null;
  lng?: number | null;
  bio?: string | null;
  bio_ar?: string | null;
  bioall?: string | null;
  languages?: string | null;
  /** Payment means: "ES" cash, "CQ" cheque. */
  method?: string | null;
  /** 1: takes the public health insurance. */
  cnam?: number | string | null;
  photos?: string[] | null;
  /** Weekly hours as JSON text; null when there are none. */
  hours?: string | null;
  /** Those of video consultations; without them the practice's hours apply. */
  hours_telemed?: string | null;
  /** Minutes of a consultation. */
  duration?: number | string | null;
  holiday?: HolidaySpan[] | null;
  /** 1: receives by queue, bookings name a day only. */
  no_app_time?: number | string | null;
  openclose?: string | null;
  substitutes?: SubstituteRecord[] | null;
  is_pro?: number;
  is_online_app?: number;
  is_active?: number;
  has_telemed?: number;
  has_call?: number;
  /** Anything but 0 withholds the profile. */
  is_hide_plus?: number;
}

/** A doctor whose visiting card was opened. */
export interface VisitCardEntry {
  id: DoctorDetailsRecord['id'];
  img: string;
  name: string;
  name_ar: string;
  speciality: string;
  speciality_ar: string;
}
