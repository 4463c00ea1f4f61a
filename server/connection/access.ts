/*
 * Settles who is calling before a route does its work: a device by the key in the body, or the
 * holder of a token by a header. Both checks throw instead of giving nothing, so routes use the
 * result without testing it. A wrong key or token ends in a `Refusal` with 401, whereas
 * `requireDevice` throws `DeviceRemoved` for a device that is gone.
 */
import type { IncomingHttpHeaders } from "node:http";
import type { JsonRecord } from "../../app/core/records/json";
import type { ConnectedDevice } from "../data/registry";
import { headerOf, Refusal, requireText } from "../http/call";
import type { Services } from "../services";
import type { TokenHolder } from "./tokens";

export const TOKEN_HEADER = "kevra_auth_token";
export const KEY_ID_HEADER = "kevra_auth_keyid";

/** Ends a call of a removed device. The device learns of its removal in the form that the call's route answers in. */
export class DeviceRemoved extends Error {
  override readonly name = "DeviceRemoved";
}

/** The device that the body's `deviceId` and key name. */
export function requireDevice(
  { registry }: Services,
  body: JsonRecord,
  keyField = "deviceKey",
): ConnectedDevice {
  const key = requireText(body, keyField);
  const id = typeof body.deviceId === "string" ? body.deviceId : undefined;
  const device = id === undefined ? registry.deviceByKey(key) : registry.device(id);
  if (!device) throw new DeviceRemoved(`No device ${id ?? "has this key"}`);
  // A device found by its id has not proved anything yet, so its key is compared here.
  if (!registry.hasKey(device, key)) throw new Refusal(401, "Wrong device key");
  if (device.state === "deleted") throw new DeviceRemoved(`Device ${device.id} was removed`);
  return device;
}

export function requireToken<K extends TokenHolder["kind"]>(
  { registry, tokens }: Services,
  headers: IncomingHttpHeaders,
  ...kinds: readonly K[]
): Extract<TokenHolder, { kind: K }> {
  const holder = tokens.read(headerOf(headers, TOKEN_HEADER));
  if (!holder || !isOneOf(holder, kinds)) throw new Refusal(401, "The token is missing, wrong or expired");
  // A token stays readable until it expires, so the removal of its device has to be looked up.
  // Account tokens have no `deviceId` and skip this.
  if ("deviceId" in holder && registry.device(holder.deviceId)?.state === "deleted")
    throw new Refusal(401, "The token's device was removed");
  return holder;
}

const isOneOf = <K extends TokenHolder["kind"]>(
  holder: TokenHolder,
  kinds: readonly K[],
): holder is Extract<TokenHolder, { kind: K }> => kinds.some((kind) => kind === holder.kind);
