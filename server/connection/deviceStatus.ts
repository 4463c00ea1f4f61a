import {
  AUTH_CODE_ACCEPTED,
  DEVICE_APPROVED,
  DEVICE_CONFIRMED,
  DEVICE_DELETED_STATUS_CODE,
  DEVICE_WAITING_FOR_APPROVAL,
  INVALID_AUTH_CODE,
} from "../../app/core/constants";
import type { JsonRecord } from "../../app/core/records/json";
import type { ConnectedDevice } from "../data/registry";
import { syncedTables } from "../data/tables";
import { type Answer, type Call, textOf } from "../http/call";
import type { Services } from "../services";
import { DeviceRemoved, requireDevice } from "./access";
import { findPersonOf } from "./accounts";
import { randomId } from "./secrets";

const answer = (statusCode: number, fields: JsonRecord = {}): Answer => ({ body: { ...fields, statusCode } });

/**
 * The route for all steps by which a device is connected. The request's fields tell which step it is: a code, then a
 * name for the device, then the key that it was given. A device stores all of an answer in its own record, so each
 * answer has the fields that the next step needs.
 */
export function deviceStatus(services: Services, { body, path }: Call): Answer {
  try {
    if (body.type === undefined) return checkIn(services, body);
    const status = Number(body.statusCode);
    if (textOf(body, "deviceName") === undefined) return begin(services, body, path);
    return status === DEVICE_APPROVED ? confirm(services, body) : register(services, body, path);
  } catch (error) {
    if (error instanceof DeviceRemoved) return answer(DEVICE_DELETED_STATUS_CODE);
    throw error;
  }
}

/** A connected device asks whether it can reach the server. */
function checkIn(services: Services, body: JsonRecord): Answer {
  requireDevice(services, body);
  return answer(DEVICE_CONFIRMED);
}

function begin(services: Services, body: JsonRecord, path: string): Answer {
  const physicalDeviceId = textOf(body, "physicalDeviceId") ?? randomId();
  const code = textOf(body, "authCode");
  if (code === undefined) return askAgain(services, body, path);
  if (!services.registry.locationByCode(code, physicalDeviceId, services.now()))
    return answer(INVALID_AUTH_CODE, { physicalDeviceId });
  return answer(AUTH_CODE_ACCEPTED, {
    authCode: code,
    deviceMode: textOf(body, "deviceMode") ?? "SHARED",
    physicalDeviceId,
  });
}

function register(services: Services, body: JsonRecord, path: string): Answer {
  const { registry } = services;
  const physicalDeviceId = textOf(body, "physicalDeviceId") ?? randomId();
  const code = textOf(body, "authCode") ?? "";
  const location = registry.locationByCode(code, physicalDeviceId, services.now());
  if (!location) return answer(INVALID_AUTH_CODE, { physicalDeviceId });
  registry.useToken(code, physicalDeviceId);
  const device = registry.registerDevice({
    locationId: location.id,
    physicalDeviceId,
    name: textOf(body, "deviceName") ?? "Device",
    mode: textOf(body, "deviceMode") ?? "SHARED",
    userId: textOf(body, "userId") ?? null,
    state: "waiting",
  });
  writeDeviceRows(services, device);
  return approve(services, device, path);
}

/**
 * A device that waits for approval asks again. It has no key yet, so its hardware id is enough. Once it is connected
 * other devices know that id too, so only the key counts.
 */
function askAgain(services: Services, body: JsonRecord, path: string): Answer {
  const { registry } = services;
  const physicalDeviceId = textOf(body, "physicalDeviceId") ?? null;
  const [device] = physicalDeviceId === null ? [] : registry.connectionsOf(physicalDeviceId);
  const isPending = device?.state === "waiting" || device?.state === "approved";
  const hasKey = device?.state === "confirmed" && registry.hasKey(device, textOf(body, "deviceKey") ?? "");
  return device && (isPending || hasKey)
    ? approve(services, device, path)
    : answer(INVALID_AUTH_CODE, { physicalDeviceId });
}

function approve({ registry, faults }: Services, device: ConnectedDevice, path: string): Answer {
  const { id: deviceId, physicalDeviceId, mode: deviceMode } = device;
  const location = registry.location(device.locationId);
  if (!location) throw new DeviceRemoved("The device's location is gone");
  const fields = {
    physicalDeviceId,
    deviceId,
    deviceMode,
    locationId: location.id,
    locationName: location.name,
    companyId: location.companyId,
    companyName: location.companyName,
  };
  if (faults.take("waitForApproval", path)) return answer(DEVICE_WAITING_FOR_APPROVAL, fields);
  registry.setDeviceState(deviceId, "approved");
  return answer(DEVICE_APPROVED, { ...fields, deviceKey: registry.giveNewKey(deviceId) });
}

/**
 * The device confirms that it has received its key. `deviceId` may be missing: the key is enough to find the device.
 */
function confirm(services: Services, body: JsonRecord): Answer {
  const device = requireDevice(services, { deviceKey: body.deviceKey });
  services.registry.setDeviceState(device.id, "confirmed");
  return answer(DEVICE_CONFIRMED, { deviceId: device.id, physicalDeviceId: device.physicalDeviceId });
}

/** Writes the device's own rows, so that it finds itself among the location's devices. */
function writeDeviceRows(services: Services, device: ConnectedDevice): void {
  const database = services.database(device.locationId);
  const location = services.registry.location(device.locationId);
  const now = Math.floor(services.now() / 1000);
  const rows = {
    PhysicalDevice: {
      id: device.physicalDeviceId,
      userId: device.userId,
      active: 1,
      createTime: now,
      updateTime: now,
    },
    Device: {
      id: device.id,
      name: device.name,
      locationId: device.locationId,
      companyId: location?.companyId ?? null,
      physicalDeviceId: device.physicalDeviceId,
      // Everybody uses a shared device, whoever has connected it with their account.
      personId: device.mode === "SHARED" ? null : findPersonOf(services, device.locationId, device.userId),
      active: 1,
      createTime: now,
      updateTime: now,
    },
  };
  database.transaction(() => {
    const time = database.clock.change();
    for (const [name, row] of Object.entries(rows)) {
      const table = syncedTables.get(name);
      if (!table) continue;
      const current = database.find(table, row);
      if (current) database.update(table, current, { ...row, createTime: current.createTime ?? now }, time);
      else database.insert(table, row, time);
    }
  });
}
