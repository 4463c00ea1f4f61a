/*
 * Gathers facts about the database, the device mode, the location's file and the two tokens for
 * the log entry of a failed start. The values come from the store, the database manager and the
 * file system, and the tokens appear as minutes left, not as text.
 */
import { serialiseError } from "../../core/logging";
import { getState } from "../../core/store/bridge";
import { nowInSeconds } from "../../core/time";
import { getGraphQLTokenExpiration } from "../../credentials/tokens";
import { dbManager } from "../../database";
import { getLocationInfoFilePath } from "../../database/paths";
import { files } from "../../platform/files";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";

/**
 * Whole minutes, cut towards zero: 150 seconds left give 2, and a token that ended 90 seconds ago
 * gives -1. Null means no token or no readable expiration.
 */
const minutesUntilExpiry = (token: string | null | undefined): number | null => {
  const expiration = token ? getGraphQLTokenExpiration(token) : undefined;
  return expiration === undefined ? null : Math.trunc((expiration - nowInSeconds()) / 60);
};

/** Information for the log that helps to understand a failed start. Never fails. */
export const performDiagnosticReport = async (): Promise<Readonly<Record<string, unknown>>> => {
  try {
    const { locationId, personalQraphQLToken, graphQLToken, deviceMode } =
      await getState(selectDeviceAuthState);
    return {
      dbName: dbManager.currentDB,
      deviceMode,
      locationFileExits: locationId !== null && (await files.exists(getLocationInfoFilePath(locationId))),
      minUntilPersonalTokenExpiry: minutesUntilExpiry(personalQraphQLToken),
      minUntilSharedTokenExpiry: minutesUntilExpiry(graphQLToken),
    };
  } catch (error) {
    // The start calls this while it handles its own failure. An error thrown from here would keep
    // it from showing the failure screen.
    return { error: serialiseError(error) };
  }
};
