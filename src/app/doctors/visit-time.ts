/** The time in an appointment's "YYYY-MM-DD HH:mm"; null for a doctor who receives by queue, whose appointments name a day only. */
export function visitTime(dateTime: string): string | null {
  const time = dateTime.split(' ')[1]?.slice(0, 5);
  return !time || time === '00:00' ? null : time;
}
