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

/** A governorate or a delegation with pharmacies. */
export interface PharmacyPlace {
  id_location: string;
  locname: string;
  locname_ar: string | null;
}

/** What the pharmacy finder does for the cards. Both keep the tap from the card around the button. */
export interface PharmacyHost {
  OpenMap(location: PharmacyLocation, event: Event): unknown;
  CallNumber(phone: string, id: string, event: Event): unknown;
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
