import { onError } from "../logging";

const zones = new Map<string, string | null>();

const findZone = (name: string): string | null => {
  try {
    Intl.DateTimeFormat("en-US", { timeZone: name });
    return name;
  } catch (error) {
    onError("TIMEZONE_UNKNOWN", error, { timezone: name });
    return null;
  }
};

/** The zone of that name, unless the device doesn't know it: some get a new name after a tablet's last update. */
export const knownZone = (name: string | null | undefined): string | null => {
  if (!name) return null;
  const known = zones.get(name);
  if (known !== undefined) return known;
  const zone = findZone(name);
  zones.set(name, zone);
  return zone;
};
