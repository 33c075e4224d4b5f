import dayjs from 'dayjs';

/** The day of a booking as people read it. */
export function dayLabel(date: Date, arabic: boolean): string {
  const parts = { weekday: 'short', day: 'numeric', month: 'short', year: 'numeric' } as const;
  if (arabic) return date.toLocaleDateString('ar-TN', parts);
  const label = date.toLocaleDateString('fr-FR', parts);
  return label.charAt(0).toUpperCase() + label.slice(1);
}

/** The day of a booking as the server reads it. */
export function bookingDay(date: Date): string {
  return dayjs(date).format('DD-MM-YYYY');
}
