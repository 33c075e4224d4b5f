/** The great-circle distance of two positions: miles, or kilometres ("K"), or nautical miles ("N"). */
export function distance(lat1: number, lng1: number, lat2: number, lng2: number, unit?: 'K' | 'N'): number {
  if (lat1 === lat2 && lng1 === lng2) return 0;
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const [a, b] = [radians(lat1), radians(lat2)];
  const cosine = Math.sin(a) * Math.sin(b) + Math.cos(a) * Math.cos(b) * Math.cos(radians(lng1 - lng2));
  const miles = (Math.acos(Math.min(1, cosine)) * 180 * 60 * 1.1515) / Math.PI;
  return unit === 'K' ? miles * 1.609344 : unit === 'N' ? miles * 0.8684 : miles;
}
