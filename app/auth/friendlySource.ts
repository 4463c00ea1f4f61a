import { stageDomain } from "../core/constants";
import type { LocationCredentials } from "../state/auth/storedLocations";

/** Names the server of a location, for people who use several. Undefined for the usual one. */
export const getLocationFriendlySource = ({
  customDomain,
}: Pick<LocationCredentials, "customDomain">): string | undefined => {
  if (!customDomain) return undefined;
  if (customDomain.includes(stageDomain)) return "Staging";
  return customDomain.includes("localhost") ? "Local" : customDomain;
};
