import { environment } from '../../environments/environment';

/** Terms of use and privacy. */
export const charterPage = `${environment.webHost}/contenu/charte-de-bonnes-pratiques-1.html`;
/** Where health professionals sign up. */
export const professionalsPage = `${environment.webHost}/inscription`;
/** The conditions that a patient accepts before a teleconsultation. */
export const termsPage = `${environment.webHost}/contenu/conditions-generales-dutilisation-2.html`;
