import { API_APP_ID, graphQLAuthDomain } from "../core/constants";
import { apiClient } from "./apiClient";
import { type Endpoint, request } from "./endpoint";
import type { HttpOptions, HttpResponse } from "./httpClient";
import { getAuthUrl, getGrantsUrl, getPersonalAuthUrl, getRefreshTokenUrl } from "./urls";

export const AUTH_TOKEN_HEADER = "kevra_auth_token";
export const AUTH_KEY_ID_HEADER = "kevra_auth_keyid";

const withToken = (token: string, options?: HttpOptions): HttpOptions => ({
  ...options,
  headers: { ...options?.headers, [AUTH_TOKEN_HEADER]: token },
});

/** Servers send new tokens in a header. */
export const getResponseToken = ({ headers }: HttpResponse): string | undefined =>
  headers[AUTH_TOKEN_HEADER] || undefined;

const login: Endpoint = {
  method: "post",
  endpoint: "{authDomain}",
  baseBody: { appId: API_APP_ID },
  injectBody: ["deviceId", { password: "deviceKey" }],
  answer: "any",
};

const personalToken: Endpoint = {
  method: "post",
  endpoint: "{authDomain}/person",
  baseBody: { appId: API_APP_ID },
  injectBody: [{ password: "deviceKey" }],
  answer: "any",
};

/** `authDomain` is what `selectAuthDomain` gives; ids are database ids. */
export const AuthHttpClient = {
  /** Without a password, the device's own key is sent. */
  login: (password?: string, options?: HttpOptions) => request(login, password ? { password } : {}, options),

  getPersonalToken: (deviceToken: string, personId: string, options?: HttpOptions) =>
    request(personalToken, { personId }, withToken(deviceToken, options)),

  /** Gets a token for somebody who has signed in with a PIN on a shared device. */
  getSharedDevicePersonalToken: (
    authDomain: string,
    deviceToken: string,
    { personId, deviceKey }: { readonly personId: string; readonly deviceKey: string },
    options?: HttpOptions,
  ) =>
    apiClient.post(
      `${getAuthUrl(authDomain)}/person`,
      { personId, password: deviceKey, appId: API_APP_ID },
      withToken(deviceToken, options),
    ),

  refreshToken: (authDomain: string, token: string, options?: HttpOptions) =>
    apiClient.get(getRefreshTokenUrl(authDomain), withToken(token, options)),

  userLogin: (authDomain: string, username: string, password: string, options?: HttpOptions) =>
    apiClient.post(getPersonalAuthUrl(authDomain), { username, password, appId: API_APP_ID }, options),

  /** The ids of the companies that the account may enter, best first. */
  getGrants: (authDomain: string, token: string, options?: HttpOptions) =>
    apiClient.get(getGrantsUrl(authDomain), withToken(token, options)),

  getCompanyGrants: (authDomain: string, token: string, companyId: string, options?: HttpOptions) =>
    apiClient.get(`${getGrantsUrl(authDomain)}/${encodeURIComponent(companyId)}`, withToken(token, options)),

  /** Accounts live on the production servers, whatever server the device uses. */
  forgotPassword: (email: string, options?: HttpOptions) =>
    apiClient.post(`${graphQLAuthDomain}/v1/login/forgotPassword`, { email, appId: API_APP_ID }, options),
};
