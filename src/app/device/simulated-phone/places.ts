/** The governorates and the position of their chief towns. */
const towns: [area: string, locality: string, latitude: number, longitude: number][] = [
  ['Tunis', 'Tunis', 36.806, 10.181], ['Ariana', 'Ariana', 36.862, 10.196], ['Ben Arous', 'Ben Arous', 36.753, 10.219],
  ['Manouba', 'Manouba', 36.808, 10.097], ['Nabeul', 'Nabeul', 36.456, 10.738], ['Zaghouan', 'Zaghouan', 36.403, 10.143],
  ['Bizerte', 'Bizerte', 37.274, 9.874], ['Béja', 'Béja', 36.726, 9.182], ['Jendouba', 'Jendouba', 36.501, 8.78],
  ['Le Kef', 'Le Kef', 36.174, 8.705], ['Siliana', 'Siliana', 36.085, 9.371], ['Sousse', 'Sousse', 35.825, 10.636],
  ['Monastir', 'Monastir', 35.778, 10.826], ['Mahdia', 'Mahdia', 35.505, 11.062], ['Sfax', 'Sfax', 34.741, 10.76],
  ['Kairouan', 'Kairouan', 35.678, 10.096], ['Kasserine', 'Kasserine', 35.168, 8.837], ['Sidi Bouzid', 'Sidi Bouzid', 35.038, 9.485],
  ['Gabès', 'Gabès', 33.881, 10.098], ['Médenine', 'Médenine', 33.355, 10.505], ['Tataouine', 'Tataouine', 32.929, 10.452],
  ['Gafsa', 'Gafsa', 34.425, 8.784], ['Tozeur', 'Tozeur', 33.92, 8.134], ['Kébili', 'Kébili', 33.705, 8.969],
];

/** The governorate of the nearest chief town; none far from Tunisia. */
export function placesNear(latitude: number, longitude: number): { area: string; locality: string }[] {
  const distance = ([, , north, east]: (typeof towns)[number]) => Math.hypot(latitude - north, (longitude - east) * 0.82);
  const [nearest] = towns.toSorted((one, other) => distance(one) - distance(other));
  return nearest && distance(nearest) < 1.5 ? [{ area: nearest[0], locality: nearest[1] }] : [];
}
