import { geocodeAsync, reverseGeocodeAsync } from "expo-location";
import type { Geocoder } from "./types";

export type * from "./types";

export const geocoder: Geocoder = {
  async find(address) {
    const [found] = await geocodeAsync(address);
    if (!found) return null;
    const { latitude, longitude } = found;
    const [place] = await reverseGeocodeAsync({ latitude, longitude });
    if (!place?.isoCountryCode) return null;
    return { latitude, longitude, countryCode: place.isoCountryCode, timeZone: place.timezone };
  },
};
