const colors: Readonly<Record<string, string>> = { Confirmé: '10', Expiré: '5', 'En cours': '8', Annulé: '3', Effectué: '9' };

/** The colour of an appointment in the doctor's Google calendar; undefined leaves the calendar's own. */
export function getCalColorId(status: string): string | undefined {
  return colors[status];
}
