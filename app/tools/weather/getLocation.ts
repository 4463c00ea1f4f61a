import { dbManager } from "../../database";
import { geocoder, type Place } from "../../platform/geocoder";

const locationQuery = "SELECT city, state, zip FROM Location";

/** Where the location is. Null when its settings say too little of that. */
export async function getLocation(): Promise<Place | null> {
  const [row] = await dbManager.runReadQuery(locationQuery);
  if (!row) throw new Error("There is no location");
  const { city, state, zip } = row;
  if (!city && !state && !zip) return null;
  return geocoder.find([city && `${String(city)},`, state, zip].filter(Boolean).join(" "));
}
