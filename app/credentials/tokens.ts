import { pause } from "../core/async/pause";
import { setContextInfo } from "../core/context";
import { logGeneral, onError } from "../core/logging";
import { dispatchAction, getState } from "../core/store/bridge";
import { nowInSeconds, ONE_HOUR_IN_SECONDS } from "../core/time";
import { readClaims } from "../core/tokenClaims";
import { AUTH_KEY_ID_HEADER, AuthHttpClient, getResponseToken } from "../http/authHttpClient";
import {
  deviceAuthResponse,
  selectAuthDomain,
  selectDeviceAuthState,
  selectLocationId,
  updateItem,
} from "../state/auth/deviceAuth";
import {
  selectAuthedPersonId,
  selectPersonalToken,
  updatePersonalGraphQLToken,
} from "../state/auth/personAuth";
import { selectStoredLocations } from "../state/auth/storedLocations";
import { selectIsDeviceOnline } from "../state/syncInfo";
import { LocationDataService } from "./locationData";

type Token = string | null | undefined;

/** Unix seconds; nothing when the token never expires. Fails when it is no JWT. */
export const getGraphQLTokenExpiration = (token: string): number | undefined => readClaims(token).exp;

/** Less than an hour is left. A token that cannot be read is of no use either. */
const isDue = (token: string): boolean => {
  try {
    const { iat = 0, exp = Infinity } = readClaims(token);
    const now = nowInSeconds();
    // A clock that is behind the server's by so much cannot tell whether the token still holds.
    return now > exp - ONE_HOUR_IN_SECONDS || now < iat - ONE_HOUR_IN_SECONDS;
  } catch {
    return true;
  }
};

/** A token counts only together with the id of the key that signed it. */
export const shouldRefreshToken = (token: Token, authKeyId: Token): boolean =>
  !token || !authKeyId || isDue(token);

interface GraphQLCredentials {
  readonly authKeyId: string | null;
  readonly graphQLToken: string | null;
}

interface RefreshOptions {
  /** Keep a token that is good for another hour. */
  readonly useCached?: boolean;
  readonly deviceKey?: string | null;
}

const logInDevice = async (deviceKey: Token): Promise<GraphQLCredentials> => {
  const response = await AuthHttpClient.login(deviceKey ?? undefined);
  const graphQLToken = getResponseToken(response);
  if (!graphQLToken) throw new Error("The device login brought no token");
  return { graphQLToken, authKeyId: response.headers[AUTH_KEY_ID_HEADER] ?? null };
};

/** While a location is being connected it has no record yet: the connection is stored as a whole. */
const storeDeviceToken = async (locationId: Token, credentials: GraphQLCredentials): Promise<void> => {
  const stored = await getState(selectStoredLocations);
  if (!locationId || !stored.some((location) => location.locationId === locationId)) return;
  try {
    await LocationDataService.mergeLocationData(locationId, credentials);
  } catch (error) {
    // The token is good all the same; the next start asks for another.
    onError("StoreDeviceTokenError", error);
  }
};

/** The device's token, renewed where needed. A failed login leaves the device with the token that it has. */
const getGraphQLCredentials = async ({
  useCached = false,
  deviceKey,
}: RefreshOptions = {}): Promise<GraphQLCredentials> => {
  const connection = await getState(selectDeviceAuthState);
  const { authKeyId, graphQLToken, locationId } = connection;
  const current = { authKeyId, graphQLToken };
  if (!(await getState(selectIsDeviceOnline))) return current;
  if (useCached && !shouldRefreshToken(graphQLToken, authKeyId)) return current;
  if (!deviceKey && !connection.deviceKey) throw new Error("Missing device key");
  try {
    const renewed = await logInDevice(deviceKey);
    await storeDeviceToken(locationId, renewed);
    return renewed;
  } catch {
    return current;
  }
};

const refresh = async (options: RefreshOptions): Promise<void> => {
  const locationId = await getState(selectLocationId);
  const credentials = await getGraphQLCredentials(options);
  // Meanwhile the device can have left the location that the token is for.
  if ((await getState(selectLocationId)) !== locationId) return;
  await dispatchAction(deviceAuthResponse({ ...credentials }));
  setContextInfo(await getState(selectDeviceAuthState));
};

/** How long a device that knows its location waits for a new token before it goes on with the old one. */
const PATIENCE = 3000;

/**
 * Brings the device's token up to date, in the store and in the process-wide context. With `useCached` it returns
 * after 3 s at the latest: the work then goes on beside.
 */
export const refreshGraphQLCredentials = async ({
  caller,
  ...options
}: RefreshOptions & { readonly caller?: string } = {}): Promise<void> => {
  logGeneral("refreshGraphQLCredentials", { caller });
  const refreshed = refresh(options);
  await (options.useCached ? Promise.race([refreshed, pause(PATIENCE)]) : refreshed);
};

/** Stores a token of the current location: the device's, or that of the person whom the device belongs to. */
export const updateGraphQLToken = async (token: Token, isPersonal: boolean): Promise<void> => {
  const locationId = await getState(selectLocationId);
  if (!locationId) throw new Error("A token needs a location");
  const stored = token ?? undefined;
  if (isPersonal) {
    await LocationDataService.mergeLocationData(locationId, { personalQraphQLToken: stored });
    await dispatchAction(updatePersonalGraphQLToken(token ?? null));
  } else {
    await LocationDataService.mergeLocationData(locationId, { graphQLToken: stored });
    await dispatchAction(updateItem("graphQLToken", token ?? null));
  }
};

const refreshGraphQLToken = async (token: string): Promise<string | undefined> =>
  getResponseToken(await AuthHttpClient.refreshToken(await getState(selectAuthDomain), token));

/** Whether the signed-in person's token is of use, for the diagnostics. Changes nothing. */
export const checkIsTokenOk = async (): Promise<boolean> => {
  if (!(await getState(selectAuthedPersonId))) return false;
  const token = await getState(selectPersonalToken);
  if (!token) return !(await getState(selectIsDeviceOnline));
  const { authKeyId } = await getState(selectDeviceAuthState);
  if (!shouldRefreshToken(token, authKeyId)) return true;
  return refreshGraphQLToken(token).then(Boolean, () => false);
};
