/*
 * Signs in accounts, devices and people, and tells an account which locations and rights it has.
 * An account's password leads to a token with its e-mail address. A device's key leads to a device
 * token, and a person's sign-in needs both that token and the key. Accounts, devices and locations
 * come from the registry, but people from the database of each location, so somebody who has left
 * one place keeps the others.
 */
import { INVALID_AUTH_CODE } from "../../app/core/constants";
import type { Account, ConnectedDevice } from "../data/registry";
import { rightsOf } from "../graphql/rights";
import { type Answer, type Call, Refusal, requireText, requireTexts } from "../http/call";
import type { Services } from "../services";
import { KEY_ID_HEADER, requireDevice, requireToken, TOKEN_HEADER } from "./access";
import { checkPassword } from "./secrets";

async function signIn({ registry }: Services, email: string, password: string): Promise<Account | undefined> {
  const account = registry.account(email);
  // Runs without an account too: `checkPassword` then gets undefined, derives a hash all the same
  // and gives false.
  return (await checkPassword(password, account?.passwordHash)) ? account : undefined;
}

/** Who somebody with an account is at a location. Finds nobody who has left it. */
export function findPersonOf({ database }: Services, locationId: string, accountId: string | null) {
  // One value is compared with two columns, so the id of an account or of the person itself finds
  // the row. A null id matches nothing, as NULL is never IN a list.
  const [person] = database(locationId).query(
    "SELECT id FROM Person WHERE ? IN (userId, id) AND active = 1",
    accountId,
  );
  return person ? String(person.id) : null;
}

/** Where the account's person works. Somebody who has left can't connect a device any more. */
const placesOf = (services: Services, { id: accountId, email }: Account) =>
  services.registry.accountLocations(email).flatMap((place) => {
    const personId = findPersonOf(services, place.id, accountId);
    return personId === null ? [] : { ...place, personId };
  });

/** The codes of the locations that an account may connect devices to. */
export async function authCodes(services: Services, { body }: Call): Promise<Answer> {
  const account = await signIn(services, requireText(body, "email"), requireText(body, "password"));
  // Wrong credentials are told by a status code in the body here, whereas `userSignIn` throws a
  // 401.
  if (!account) return { body: { statusCode: INVALID_AUTH_CODE } };
  const locations = placesOf(services, account).map(({ authCode, name }) => ({
    authCode,
    locationName: name,
  }));
  // An account without places gets an empty `access`, not an entry with no locations, and still
  // status 200.
  return { body: { access: locations.length === 0 ? [] : [{ locations }], statusCode: 200 } };
}

export async function userSignIn(services: Services, { body }: Call): Promise<Answer> {
  const account = await signIn(services, requireText(body, "username"), requireText(body, "password"));
  if (!account) throw new Refusal(401, "Wrong e-mail address or password");
  const { id, email, firstName, lastName } = account;
  return {
    headers: { [TOKEN_HEADER]: services.tokens.give({ kind: "account", email }) },
    body: { id, email, firstName, lastName },
  };
}

/**
 * The token holds no more of the account than its e-mail address, so the account is read anew and
 * may be gone before the token expires.
 */
function requireAccount(services: Services, { headers }: Call): Account {
  const account = services.registry.account(requireToken(services, headers, "account").email);
  if (!account) throw new Refusal(401, "The account is gone");
  return account;
}

export function grantedCompanies(services: Services, call: Call): Answer {
  const places = placesOf(services, requireAccount(services, call));
  // Places can share a company: two in A and one in B give [A, B], in the order in which they were
  // first met.
  return { body: [...new Set(places.map(({ companyId }) => companyId))] };
}

const mark = (isGranted: boolean) => (isGranted ? 1 : 0);

export function companyGrants(services: Services, call: Call): Answer {
  const { parameter: companyId } = call;
  const account = requireAccount(services, call);
  const places = placesOf(services, account).filter((place) => place.companyId === companyId);
  if (places.length === 0) throw new Refusal(403, "The account has no access to this company");
  let isAdmin = false;
  const contentGroups: Record<string, { isContentGroupAdmin: number; locations: Record<string, unknown> }> =
    {};
  for (const { id, contentGroupId, personId } of places) {
    const rights = rightsOf(services.database(id), personId);
    // Being company admin at one of the places is enough, because the flag stands above all
    // content groups in the answer.
    isAdmin ||= rights.isCompanyAdmin;
    // A second location of the same group joins the entry that the first one made, so that its
    // rights are added and replace nothing.
    const group = (contentGroups[contentGroupId] ??= {
      isContentGroupAdmin: mark(rights.isContentGroupAdmin),
      locations: {},
    });
    group.locations[id] = {
      isLocationAdmin: mark(rights.isLocationAdmin),
      isDeviceAdmin: mark(rights.isDeviceAdmin),
      isLogbookAdmin: mark(rights.isLogbookAdmin),
      isSensorAdmin: mark(rights.isSensorAdmin),
      isSchedulingAdmin: mark(rights.isSchedulingAdminAndUp),
      isReportsAdmin: mark(rights.isLocationAdminAndUp),
    };
  }
  return {
    body: {
      isSuperGlobalAdmin: false,
      isGlobalAdmin: false,
      isAdmin,
      isBillingAdmin: isAdmin,
      isKevraSensorsAdmin: false,
      company: { [companyId]: { contentGroups } },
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
  // The id comes from the token and the key from the body, so a token can't be used with the key
  // of another device.
  const device = requireDevice(services, {
    deviceId: holder.deviceId,
    deviceKey: requireText(body, "password"),
  });
  const personId = requireText(body, "personId");
  const person = findColleague(services, device.locationId, personId);
  if (!person) throw new Refusal(403, "No such person at this location");
  const isKevraAdmin = person.orgName === MAKER;
  // `kind` has to follow the spread, or the holder's "device" would overwrite it. The ids of the
  // device, location and company carry over.
  const token = services.tokens.give({ ...holder, kind: "person", personId, isKevraAdmin });
  return { headers: { [TOKEN_HEADER]: token }, body: {} };
}

export function refresh(services: Services, { headers }: Call): Answer {
  const holder = requireToken(services, headers, "device", "person", "account");
  // `read` has dropped the old times and `give` sets new ones: a token renewed after 11 hours
  // lasts 12 more, not 1. Everything else in it, such as `isKevraAdmin`, is copied and not looked
  // up again.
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
  // Throws before the loop, so nothing is removed unless the caller has shown a valid key.
  const company = companyOf(requireDevice(services, body));
  // Ids of devices in another company are passed over silently, and the answer is the same.
  for (const id of requireTexts(body, "removeDeviceIds"))
    if (companyOf(registry.device(id)) === company) removeDevice(id);
  return { body: { statusCode: 200 } };
}
