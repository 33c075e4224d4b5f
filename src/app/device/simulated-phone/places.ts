/** The governorates, and the position of the chief town that has the same name. */
const towns: [name: string, arabic: string, latitude: number, longitude: number][] = [
  ['Tunis', 'تونس', 36.806, 10.181],
  ['Ariana', 'أريانة', 36.862, 10.196],
  ['Ben Arous', 'بن عروس', 36.753, 10.219],
  ['Manouba', 'منوبة', 36.808, 10.097],
  ['Nabeul', 'نابل', 36.456, 10.738],
  ['Zaghouan', 'زغوان', 36.403, 10.143],
  ['Bizerte', 'بنزرت', 37.274, 9.874],
  ['Béja', 'باجة', 36.726, 9.182],
  ['Jendouba', 'جندوبة', 36.501, 8.78],
  ['Le Kef', 'الكاف', 36.174, 8.705],
  ['Siliana', 'سليانة', 36.085, 9.371],
  ['Sousse', 'سوسة', 35.825, 10.636],
  ['Monastir', 'المنستير', 35.778, 10.826],
  ['Mahdia', 'المهدية', 35.505, 11.062],
  ['Sfax', 'صفاقس', 34.741, 10.76],
  ['Kairouan', 'القيروان', 35.678, 10.096],
  ['Kasserine', 'القصرين', 35.168, 8.837],
  ['Sidi Bouzid', 'سيدي بوزيد', 35.038, 9.485],
  ['Gabès', 'قابس', 33.881, 10.098],
  ['Médenine', 'مدنين', 33.355, 10.505],
  ['Tataouine', 'تطاوين', 32.929, 10.452],
  ['Gafsa', 'قفصة', 34.425, 8.784],
  ['Tozeur', 'توزر', 33.92, 8.134],
  ['Kébili', 'قبلي', 33.705, 8.969],
];

/** The governorate of the nearest chief town, in the screen's language; none far from Tunisia. */
export function placesNear(latitude: number, longitude: number): { area: string; locality: string }[] {
  // Distances are in degrees of latitude. A degree of longitude is shorter by the cosine of the
  // latitude, and 0.82 is about that of 35°, which lies amid these towns.
  const distance = ([, , north, east]: (typeof towns)[number]) => Math.hypot(latitude - north, (longitude - east) * 0.82);
  // Sorting works in place, so a copy is sorted and the table keeps its order.
  const [nearest] = [...towns].sort((one, other) => distance(one) - distance(other));
  // The limit of 1.5 degrees is roughly 165 km. For 36.8, 10.2 Tunis is about 0.017 away and
  // Ariana 0.062, so Tunis is given; for 48.9, 2.4 even the nearest is over 11 away and the list
  // is empty.
  if (!nearest || distance(nearest) >= 1.5) return [];
  const name = document.documentElement.lang === 'ar' ? nearest[1] : nearest[0];
  return [{ area: name, locality: name }];
}
