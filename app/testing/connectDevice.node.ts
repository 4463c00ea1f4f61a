/*
 * Plays a device against a running server over plain HTTP. `connectDevice` sends three status
 * requests in a fixed order, with the code, the name and the key; the later two build on earlier
 * answers, and an unexpected status ends the process with an error. The identity gained that way
 * then goes along with each sync call of the returned object. `rowsOfTable` turns the tables in
 * sync answers back into objects.
 */
import {
  APP_TYPE,
  APP_VERSION,
  AUTH_CODE_ACCEPTED,
  DEVICE_APPROVED,
  DEVICE_CONFIRMED,
  deviceStatus,
} from "../core/constants";
import type { InitialSyncAnswer, SyncDownAnswer, SyncUpAnswer, TableRows } from "../http/syncHttpClient";

type Fields = Readonly<Record<string, unknown>>;

export async function post<T = Fields>(
  address: string,
  path: string,
  body: Fields,
  headers: Readonly<Record<string, string>> = {},
): Promise<{ readonly status: number; readonly headers: Headers; readonly body: T }> {
  const response = await fetch(address + path, {
    method: "POST",
    headers: { "Content-Type": "application/json", ...headers },
    body: JSON.stringify(body),
  });
  // An HTTP error status doesn't throw but is returned for the caller to judge, while a body that
  // isn't JSON rejects.
  return { status: response.status, headers: response.headers, body: (await response.json()) as T };
}

/** Connects a device to a location with a code, by the same requests as the application. */
export async function connectDevice(address: string, authCode = "HARBOR", name = "Test tablet") {
  const send = async (fields: Fields) =>
    (await post(address, deviceStatus, { type: APP_TYPE, version: APP_VERSION, ...fields })).body;
  const first = await send({ authCode, deviceMode: "SHARED" });
  if (first.statusCode !== AUTH_CODE_ACCEPTED) throw new Error(`The code gave ${String(first.statusCode)}`);
  const approved = await send({ ...first, deviceName: name });
  if (approved.statusCode !== DEVICE_APPROVED)
    throw new Error(`The device got ${String(approved.statusCode)}`);
  // `first` still carries its own `statusCode`, so the new one has to come after the spread to
  // replace it.
  const confirmed = await send({
    ...first,
    deviceName: name,
    deviceKey: approved.deviceKey,
    statusCode: DEVICE_APPROVED,
  });
  if (confirmed.statusCode !== DEVICE_CONFIRMED)
    throw new Error(`The device got ${String(confirmed.statusCode)}`);

  const { deviceId, deviceKey, locationId } = approved as Readonly<
    Record<"deviceId" | "deviceKey" | "locationId", string>
  >;
  const credentials = { version: APP_VERSION, appType: APP_TYPE, deviceId, deviceKey, uniqId: deviceId };
  const call = async <T>(path: string, fields: Fields) =>
    (await post<T>(address, `/api/${path}`, { ...credentials, ...fields })).body;

  return {
    credentials,
    locationId,
    approved,
    page: (fields: Fields) =>
      call<InitialSyncAnswer>("syncDownInitial", {
        timestamp: 0,
        tables: [],
        daysToSyncBack: null,
        ...fields,
      }),
    syncDown: (lastSync: number, tables: readonly string[] = []) =>
      call<SyncDownAnswer>("syncDown", { lastSync, tables }),
    /** Sends complete rows. Their `syncedTime` is the one with which the device has received them. */
    syncUp: (table: string, ...rows: readonly Fields[]) => {
      const keys = Object.keys(rows[0] ?? {});
      // The first row's keys set the columns for all rows: `{ id: 1, name: "a" }` and `{ id: 2 }`
      // become `[1, "a"]` and `[2, null]`. A key found only in a later row is not sent.
      const updatedRecords = rows.map((row) => keys.map((key) => row[key] ?? null));
      return call<SyncUpAnswer>("syncUp", {
        lastSync: 0,
        tables: [table],
        changedRecords: [{ table, keys, updatedRecords }],
      });
    },
  };
}

/**
 * Keys `["id", "name"]` with the row `[1, "a"]` give `{ id: 1, name: "a" }`. Several updates of
 * one table are joined in their order.
 */
export const rowsOfTable = (updates: readonly TableRows[] | undefined, table: string): readonly Fields[] =>
  (updates ?? [])
    .filter((update) => update.table === table)
    .flatMap(({ keys, rows }) =>
      rows.map((row) => Object.fromEntries(keys.map((key, at) => [key, row[at]]))),
    );
