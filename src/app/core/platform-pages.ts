import { environment } from '../../environments/environment';

const charter = (page: number) => `${environment.webHost}/contenu/charte-de-bonnes-pratiques-${page}.html`;
/** Terms of use and privacy. */
export const charterPage = charter(1);
export const dataPage = charter(2);
export const cookiesPage = charter(3);
export const communityPage = charter(4);
/** Where health professionals sign up. */
export const professionalsPage = `${environment.webHost}/inscription`;
/** The conditions that a patient accepts before a teleconsultation. */
export const termsPage = `${environment.webHost}/contenu/conditions-generales-dutilisation-2.html`;
