import { logError } from "../core/logging";
import { isRecord } from "../core/records/json";
import { getState } from "../core/store/bridge";
import { getErrorMessage } from "../core/text/errorMessage";
import { AuthHttpClient, getResponseToken } from "../http/authHttpClient";
import { HttpError } from "../http/httpClient";
import { selectAuthDomain } from "../state/auth/deviceAuth";
import type { CompanyGrants, PersonalAccess, PersonalAuthInfo } from "./state/locationAccess";

/** The `mode` in requests of a person who signs in with an account. */
const PERSONAL = "PERSONAL";

const getCompanyIds = async (authDomain: string, token: string): Promise<readonly string[]> => {
  const { data } = await AuthHttpClient.getGrants(authDomain, token);
  return Array.isArray(data) ? data.map(String) : [];
};

const getCompanyGrants = async (
  authDomain: string,
  token: string,
  companyId: string,
): Promise<CompanyGrants> => {
  const { data } = await AuthHttpClient.getCompanyGrants(authDomain, token, companyId);
  if (!isRecord(data)) throw new Error("The company's grants can't be read");
  return data;
};

const getFirstLocationId = (companyId: string, grants: CompanyGrants | undefined): string => {
  const [contentGroup] = Object.values(grants?.company?.[companyId]?.contentGroups ?? {});
  const [locationId] = Object.keys(contentGroup?.locations ?? {});
  if (!locationId) throw new Error("No Location Access");
  return locationId;
};

/** Signs a person in with an account. Never fails: after an error, `authInfo` holds what had come before it. */
export const personalAuth = async (username: string, password: string): Promise<PersonalAccess> => {
  let authInfo: PersonalAuthInfo = {};
  try {
    const authDomain = await getState(selectAuthDomain);
    const response = await AuthHttpClient.userLogin(authDomain, username, password);
    const token = getResponseToken(response);
    if (!token || !isRecord(response.data)) throw new Error("The sign-in brought no token");
    authInfo = { graphQLToken: token, grants: {}, mode: PERSONAL, user: response.data };

    const companyIds = await getCompanyIds(authDomain, token);
    const [companyId] = companyIds;
    if (!companyId) throw new Error("No Company Access");
    for (const id of companyIds) {
      const grants = await getCompanyGrants(authDomain, token, id);
      authInfo = { ...authInfo, grants: { ...authInfo.grants, [id]: grants } };
    }
    authInfo = { ...authInfo, companyId };
    authInfo = { ...authInfo, locationId: getFirstLocationId(companyId, authInfo.grants?.[companyId]) };
    return { authInfo };
  } catch (error) {
    logError(`PERSON AUTH SIGN IN ERROR: ${getErrorMessage(error)}`);
    return { authInfo, error };
  }
};

/**
 * Asks for an e-mail with a new password. Gives the error when the server wasn't reached, and null otherwise, even for
 * an unknown address: nobody is to learn who has an account.
 */
export const sendForgotPasswordEmail = async (email: string): Promise<unknown> => {
  try {
    await AuthHttpClient.forgotPassword(email);
    return null;
  } catch (error) {
    logError(`FORGOT PASSWORD ERROR: ${getErrorMessage(error)}`);
    const isRefusal = error instanceof HttpError && error.response && error.response.status < 500;
    return isRefusal ? null : error;
  }
};
