/** "1 heure 20 minutes"; nothing for 0. */
export function getTimeFromMins(total: number): string {
  const [hours, minutes] = [Math.floor(total / 60), total % 60];
  return [hours && (hours === 1 ? '1 heure' : `${hours} heures`), minutes && `${String(minutes).padStart(2, '0')} minutes`]
    .filter(Boolean)
    .join(' ');
}

/** What one to four consultations last. Without a length in the doctor's record they are counted. */
export function durationChoices(minutes: number): { value: number; text: string }[] {
  return [1, 2, 3, 4].map((value) => {
    if (!minutes) return { value, text: value === 1 ? '1 consultation' : `${value} consultations` };
    return { value, text: value === 1 ? `${minutes} minutes` : getTimeFromMins(value * minutes) };
  });
}
