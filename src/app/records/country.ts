/** One of the countries in which the app can be used. */
export interface ServiceCountry {
  id: string;
  name: string;
  name_ar: string;
  flag: string;
}

/** The phone rules of a country whose numbers the app checks. */
export interface DispoCountry {
  name: string;
  name_ar: string;
  dial_code: string;
  code: string;
  length: number;
  exemple: string;
  url: string;
}

/** An entry of the full country list with dial codes. */
export interface CountryRecord {
  code: string;
  dial_code: string;
  name: string;
  name_ar: string;
  flag: string;
  url: string;
  length?: number;
  exemple?: string;
  preferred?: boolean;
}
