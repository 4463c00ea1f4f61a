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

/** Unix seconds, or undefined if the token never expires. Throws if it can't be read. */
export const getGraphQLTokenExpiration = (token: string): number | undefined => readClaims(token).exp;

/** Whether the token expires within an hour. True for one that can't be read. */
const isDue = (token: string): boolean => {
  try {
    const { iat = 0, exp = Infinity } = readClaims(token);
    const now = nowInSeconds();
    // Also renewed when it was issued more than an hour in the future: the device's clock is wrong, and can't tell when
    // it expires.
    return now > exp - ONE_HOUR_IN_SECONDS || now < iat - ONE_HOUR_IN_SECONDS;
  } catch {
    return true;
  }
};

/** Without the id of the key that has signed it, a token is useless. */
export const shouldRefreshToken = (token: Token, authKeyId: Token): boolean =>
  !token || !authKeyId || isDue(token);

interface GraphQLCredentials {
  readonly authKeyId: string | null;
  readonly graphQLToken: string | null;
}

interface RefreshOptions {
  /** Keeps a token that is valid for at least another hour. */
  readonly useCached?: boolean;
  readonly deviceKey?: string | null;
}

const logInDevice = async (deviceKey: Token): Promise<GraphQLCredentials> => {
  const response = await AuthHttpClient.login(deviceKey ?? undefined);
  const graphQLToken = getResponseToken(response);
  if (!graphQLToken) throw new Error("The device login brought no token");
  return { graphQLToken, authKeyId: response.headers[AUTH_KEY_ID_HEADER] ?? null };
};

/**
 * Stores the token with its location. A location that is just being connected has no record yet; all of it is stored
 * later.
 */
const storeDeviceToken = async (locationId: Token, credentials: GraphQLCredentials): Promise<void> => {
  const stored = await getState(selectStoredLocations);
  if (!locationId || !stored.some((location) => location.locationId === locationId)) return;
  try {
    await LocationDataService.mergeLocationData(locationId, credentials);
  } catch (error) {
    // The token can be used without being stored. The next start gets another one.
    onError("StoreDeviceTokenError", error);
  }
};

/** The device's token, renewed if necessary. If that fails, the old one. */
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
  // The device may have left the location meanwhile.
  if ((await getState(selectLocationId)) !== locationId) return;
  await dispatchAction(deviceAuthResponse({ ...credentials }));
  setContextInfo(await getState(selectDeviceAuthState));
};

/** Milliseconds that a start waits for a new token before it goes on with the old one. */
const PATIENCE = 3000;

/**
 * Renews the device's token in the store and in the context. With `useCached` it returns after 3 s at the latest, and
 * goes on in the background.
 */
export const refreshGraphQLCredentials = async ({
  caller,
  ...options
}: RefreshOptions & { readonly caller?: string } = {}): Promise<void> => {
  logGeneral("refreshGraphQLCredentials", { caller });
  const refreshed = refresh(options);
  await (options.useCached ? Promise.race([refreshed, pause(PATIENCE)]) : refreshed);
};

/** Stores a token for the present location: that of the device, or of its owner. */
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

/** Whether the signed-in person's token is valid, for diagnostics only. */
export const checkIsTokenOk = async (): Promise<boolean> => {
  if (!(await getState(selectAuthedPersonId))) return false;
  const token = await getState(selectPersonalToken);
  if (!token) return !(await getState(selectIsDeviceOnline));
  const { authKeyId } = await getState(selectDeviceAuthState);
  if (!shouldRefreshToken(token, authKeyId)) return true;
  return refreshGraphQLToken(token).then(Boolean, () => false);
};
