import type { LanguageService } from '../core/language.service';
import { titleCase } from '../core/title-case';

interface Placed {
  gouvernorat?: string | null;
  gouvernorat_ar?: string | null;
  delegation?: string | null;
  delegation_ar?: string | null;
}

/** A doctor's governorate and town, in the current language. A town that has no French name is left out among French ones. */
export function doctorPlace(doctor: Placed, { local, arabic }: LanguageService): string {
  if (!arabic()) return [titleCase(doctor.gouvernorat), doctor.delegation].filter(Boolean).join(', ');
  return [titleCase(local(doctor, 'gouvernorat')), local(doctor, 'delegation')].filter(Boolean).join(' ، ');
}
