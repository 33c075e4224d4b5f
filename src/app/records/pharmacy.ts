/** A pharmacy as the server lists it. */
export interface PharmacyRecord {
  id_pharmacy: string;
  pharmaname: string;
  pharmaname_ar: string | null;
  phone: string | null;
  /** "J" by day, "N" by night. */
  type: string;
  /** "1" while it is on duty. */
  is_garde: string;
  openclose: string | null;
  location: PharmacyLocation;
  distance?: { text: string };
  duration?: { text: string };
}

export interface PharmacyLocation {
  address: string | null;
  address_ar: string | null;
  delegation: string | null;
  delegation_ar: string | null;
  gouvernorat: string | null;
  gouvernorat_ar: string | null;
  lat: string | number;
  lng: string | number;
}
