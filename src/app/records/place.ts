/** A point on the map. */
export interface Place {
  latitude: number;
  longitude: number;
}
