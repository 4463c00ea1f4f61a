export interface Place {
  /** Degrees. */
  readonly latitude: number;
  readonly longitude: number;
  /** Of two letters. */
  readonly countryCode: string;
  /** Such as "America/Denver". Not every platform tells it. */
  readonly timeZone: string | null;
}

export interface Geocoder {
  /** Finds a place by its city, state and zip code. Null when that is not enough. */
  find(address: string): Promise<Place | null>;
}
