import { environment } from '../../environments/environment';

export const appLogo = 'assets/img/Logo-Vantu-(font-Blanc).svg';

/** A doctor's picture; our own stand-in where the platform has but its general one, or none at all. */
export function doctorPicture(
  address: string | null | undefined,
  { standIn = 'assets/telemed/noimg.svg', none = standIn }: { standIn?: string; none?: string } = {},
): string {
  if (!address) return none;
  return address === `${environment.webHost}/img/img.png` ? standIn : address;
}
