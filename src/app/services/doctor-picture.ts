import { environment } from '../../environments/environment';

/** A doctor's picture; our own placeholder where the platform has none. */
export function doctorPicture(address: string | null | undefined): string {
  return !address || address === `${environment.webHost}/img/img.png` ? 'assets/telemed/noimg.svg' : address;
}
