/*
 * Connects over Wi-Fi to the address in the action's payload, asks the device there who it is,
 * adds it to the device manager and then writes the address into the printer's row. Each step
 * needs the one before it, and the first that fails decides the status that `search` returns. The
 * handler puts that status into the store between a STARTED and the action that ends the search.
 */
import { call, put, type SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { logLabels } from "../../core/logging";
import { dbManager } from "../../database";
import { addDevice } from "../../peripherals/deviceManager/addDevice";
import type { ManagedDevice } from "../../peripherals/deviceManager/devices";
import { getInterface } from "../../peripherals/deviceManager/interfaces";
import { DEVICE_TYPE_MANUFACTURERS } from "../../peripherals/deviceTypes/names";
import { INTERFACE_TYPES } from "../../peripherals/interfaceTypes";
import { DiscoveryByIpStatus, WIFI_CONNECT_TIMEOUT } from "../../peripherals/printers/constants";
import {
  setDiscoveryByIpStatus,
  type startDiscoveryByIp,
  stopDiscoveryByIp,
} from "../../peripherals/state/printers";
import { sendParser } from "../../peripherals/zebra/settingsReply";

const { WIFI } = INTERFACE_TYPES;

const NAMES = {
  serial: "device.unique_id",
  model: "device.product_name",
  firmware: "appl.name",
  dpi: "head.resolution.in_dpi",
} as const;
/**
 * A name with null asks for its value. The text begins with `{}{"device.unique_id":null,` and ends
 * in a line break.
 */
const QUESTION = `{}${JSON.stringify(Object.fromEntries(Object.values(NAMES).map((name) => [name, null])))}\n`;

function* search({
  ipAddress,
  port,
}: ReturnType<typeof startDiscoveryByIp>["payload"]): SagaGenerator<DiscoveryByIpStatus> {
  const wifi = getInterface(WIFI)?.hooks;
  if (!wifi) return DiscoveryByIpStatus.FAILED;
  // Without a port the `configuration` key is left out altogether, so neither record carries an
  // undefined port.
  const place = { ipAddress, ...(port && { configuration: { port } }) };
  /** A record for the unknown device, since the device manager only talks to devices with an identity. */
  const stranger: ManagedDevice = {
    ...place,
    id: "",
    typeIds: { ZEBRA: ipAddress },
    interfaces: [WIFI],
    connected: [],
  };
  const { err } = yield* effectResult(() => wifi.connect(stranger, [], WIFI_CONNECT_TIMEOUT));
  if (err) return DiscoveryByIpStatus.NOT_FOUND;

  // If sending or parsing throws, `details` stays undefined, which is told apart from a device
  // that could not be reached.
  const { res: details } = yield* effectResult(function* () {
    const answer = yield* wifi.send(stranger, { body: QUESTION, waitForRead: true });
    return sendParser(answer?.data ?? []);
  });
  if (!details) return DiscoveryByIpStatus.INFORMATION_FETCH_FAILED;
  const textOf = (name: string) => {
    const value = details[name];
    return typeof value === "string" ? value : undefined;
  };
  const serial = textOf(NAMES.serial) ?? "";
  // A resolution of "203" becomes the number 203. A missing one gives NaN, which `||` turns into
  // undefined.
  const found = {
    ...place,
    serial,
    name: serial,
    manufacturer: DEVICE_TYPE_MANUFACTURERS.ZEBRA,
    model: textOf(NAMES.model),
    firmware: textOf(NAMES.firmware),
    dpi: Number(details[NAMES.dpi]) || undefined,
  };
  const device = yield* addDevice(found, [WIFI]);
  if (!device) return DiscoveryByIpStatus.NOT_SAVED;

  const printers = dbManager.connections.write.getRepository("Printer");
  // The serial number of the added device goes first, since a known printer's record may hold
  // another spelling than the printer's own answer.
  const { err: failure } = yield* effectResult(() =>
    call(() => printers.updatePrinterIpAddress(ipAddress, device.serial ?? serial)),
  );
  if (!failure) return DiscoveryByIpStatus.DONE;
  logLabels.error("ip address update failed", failure);
  return DiscoveryByIpStatus.NOT_UPDATED;
}

/** Looks for a printer at a typed address, since searches don't reach into other networks. */
export function* handlePrinterDiscoveryByIp({
  payload,
}: ReturnType<typeof startDiscoveryByIp>): SagaGenerator<void> {
  yield* put(setDiscoveryByIpStatus(DiscoveryByIpStatus.STARTED));
  // A search that throws has no result and counts as FAILED, so the search is still ended below.
  const { res = DiscoveryByIpStatus.FAILED } = yield* effectResult(() => search(payload));
  yield* put(setDiscoveryByIpStatus(res));
  yield* put(stopDiscoveryByIp());
}
