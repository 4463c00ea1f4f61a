import { dbManager } from "../../database";
import { geocoder, type Place } from "../../platform/geocoder";

const locationQuery = "SELECT city, state, zip FROM Location";

/** Finds the coordinates of the location's address. Null if the address is incomplete. */
export async function getLocation(): Promise<Place | null> {
  const [row] = await dbManager.runReadQuery(locationQuery);
  if (!row) throw new Error("There is no location");
  const { city, state, zip } = row;
  if (!city && !state && !zip) return null;
  return geocoder.find([city && `${String(city)},`, state, zip].filter(Boolean).join(" "));
}
