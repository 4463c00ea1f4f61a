import { INVALID_AUTH_CODE } from "../../app/core/constants";
import type { Account, ConnectedDevice } from "../data/registry";
import { type Answer, type Call, Refusal, requireText, requireTexts } from "../http/call";
import type { Services } from "../services";
import { KEY_ID_HEADER, requireDevice, requireToken, TOKEN_HEADER } from "./access";
import { checkPassword } from "./secrets";

async function signIn({ registry }: Services, email: string, password: string): Promise<Account | undefined> {
  const account = registry.account(email);
  return (await checkPassword(password, account?.passwordHash)) ? account : undefined;
}

/** The codes of the locations that an account may connect devices to. */
export async function authCodes(services: Services, { body }: Call): Promise<Answer> {
  const account = await signIn(services, requireText(body, "email"), requireText(body, "password"));
  if (!account) return { body: { statusCode: INVALID_AUTH_CODE } };
  const locations = services.registry
    .accountLocations(account.email)
    .map(({ authCode, name }) => ({ authCode, locationName: name }));
  return { body: { access: locations.length === 0 ? [] : [{ locations }], statusCode: 200 } };
}

export async function userSignIn(services: Services, { body }: Call): Promise<Answer> {
  const account = await signIn(services, requireText(body, "username"), requireText(body, "password"));
  if (!account) throw new Refusal(401, "Wrong e-mail address or password");
  const { personId: id, email, firstName, lastName } = account;
  return {
    headers: { [TOKEN_HEADER]: services.tokens.give({ kind: "account", email }) },
    body: { id, email, firstName, lastName },
  };
}

export function grantedCompanies(services: Services, { headers }: Call): Answer {
  const { email } = requireToken(services, headers, "account");
  return { body: [...new Set(services.registry.accountLocations(email).map(({ companyId }) => companyId))] };
}

/** An account belongs to somebody who runs the company, so it has every right at its locations. */
export function companyGrants(services: Services, { headers, parameter }: Call): Answer {
  const { email } = requireToken(services, headers, "account");
  const locations = services.registry
    .accountLocations(email)
    .filter(({ companyId }) => companyId === parameter);
  if (locations.length === 0) throw new Refusal(403, "The account has no access to this company");
  const contentGroups: Record<string, { isContentGroupAdmin: number; locations: Record<string, unknown> }> =
    {};
  for (const { id, contentGroupId } of locations) {
    contentGroups[contentGroupId] ??= { isContentGroupAdmin: 1, locations: {} };
    contentGroups[contentGroupId].locations[id] = {
      isLocationAdmin: 1,
      isDeviceAdmin: 1,
      isLogbookAdmin: 1,
      isSensorAdmin: 1,
      isSchedulingAdmin: 1,
      isReportsAdmin: 1,
    };
  }
  return {
    body: {
      isSuperGlobalAdmin: false,
      isGlobalAdmin: false,
      isAdmin: true,
      isBillingAdmin: true,
      isKevraSensorsAdmin: false,
      company: { [parameter]: { contentGroups } },
    },
  };
}

/** Says the same whether the account exists or not. There is no mail to send here. */
export const forgotPassword = (): Answer => ({ body: {} });

export function deviceSignIn(services: Services, { body }: Call): Answer {
  const device = requireDevice(services, body, "password");
  const companyId = services.registry.location(device.locationId)?.companyId ?? "";
  const token = services.tokens.give({
    kind: "device",
    deviceId: device.id,
    locationId: device.locationId,
    companyId,
  });
  return { headers: { [TOKEN_HEADER]: token, [KEY_ID_HEADER]: services.tokens.keyId }, body: {} };
}

/** The organisation of people who see the developer tools. */
const MAKER = "Kevra";

/** Finds nobody who has left the location. */
export const findColleague = ({ database }: Services, locationId: string, personId: string) =>
  database(locationId).query("SELECT orgName FROM Person WHERE id = ? AND active = 1", personId)[0];

/** The device has checked the PIN already. The server only checks that the person works at the location. */
export function personSignIn(services: Services, { headers, body }: Call): Answer {
  const holder = requireToken(services, headers, "device");
  const device = requireDevice(services, {
    deviceId: holder.deviceId,
    deviceKey: requireText(body, "password"),
  });
  const personId = requireText(body, "personId");
  const person = findColleague(services, device.locationId, personId);
  if (!person) throw new Refusal(403, "No such person at this location");
  const isKevraAdmin = person.orgName === MAKER;
  const token = services.tokens.give({ ...holder, kind: "person", personId, isKevraAdmin });
  return { headers: { [TOKEN_HEADER]: token }, body: {} };
}

export function refresh(services: Services, { headers }: Call): Answer {
  const holder = requireToken(services, headers, "device", "person", "account");
  return { headers: { [TOKEN_HEADER]: services.tokens.give(holder) }, body: {} };
}

/**
 * Removes other connections of the same tablet. It is a new device at each location, so they have only the company in
 * common.
 */
export function deactivate(services: Services, { body }: Call): Answer {
  const { registry, removeDevice } = services;
  const companyOf = (device: ConnectedDevice | undefined) =>
    device && registry.location(device.locationId)?.companyId;
  const company = companyOf(requireDevice(services, body));
  for (const id of requireTexts(body, "removeDeviceIds"))
    if (companyOf(registry.device(id)) === company) removeDevice(id);
  return { body: { statusCode: 200 } };
}
