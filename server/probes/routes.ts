/*
 * Shows the virtual devices on a watched page and lets that page change them through two POST
 * routes. Every change of a device tells the watchers, whether it came from a route or over the
 * air. The air is returned too, so that the caller can attach it to a server.
 */
import { isRecord } from "../../app/core/records/json";
import { virtualProbes } from "../../app/platform/virtualDevices";
import { Refusal, type Routes, textOf } from "../http/call";
import { createWatchedPage } from "../virtual/watchedPage";
import { BluetoothAir, type NearbyDevice } from "./bridge";
import page from "./page.html?raw";
import { NETWORKS } from "./virtualGateway";
import { VirtualProbe } from "./virtualProbe";

const TIME_BETWEEN_LOOKS = 500;

const describe = ({ model, condition, isConnected, display }: NearbyDevice) => ({
  ...model,
  condition,
  isConnected,
  value: display,
});

/** The Bluetooth devices of a server, and the page on which people hold probes into food and give gateways trouble. */
export function createBluetoothDevices(devices: readonly NearbyDevice[]) {
  const air = new BluetoothAir(devices);
  const watched = createWatchedPage(
    virtualProbes,
    page,
    () => ({ devices: devices.map(describe), networks: NETWORKS }),
    TIME_BETWEEN_LOOKS,
  );
  for (const device of devices) device.onChange(watched.tellWatchers);
  const find = (deviceUuid: string | undefined): NearbyDevice => {
    const device = air.find(deviceUuid);
    if (!device) throw new Refusal(404, "No such device");
    return device;
  };
  const routes: Routes = {
    ...watched.routes,
    [`POST ${virtualProbes}/set`]: ({ body }) => {
      const changes = isRecord(body.changes) ? body.changes : {};
      const { air = 0, surroundings } = changes;
      // Number.isFinite converts nothing, so "21" as text is refused. Missing values count as 0
      // here and pass, but the changes go on to the device as they came.
      if (!Number.isFinite(air) || !Number.isFinite(surroundings ?? 0))
        throw new Refusal(400, "That is no temperature");
      find(textOf(body, "deviceUuid")).set(changes);
      return { body: {} };
    },
    [`POST ${virtualProbes}/act`]: ({ body }) => {
      const device = find(textOf(body, "deviceUuid"));
      // Only probes can be pressed or jump. A gateway or an unknown action changes nothing and
      // still gets the empty answer.
      if (device instanceof VirtualProbe) {
        if (body.action === "press") device.press();
        else if (body.action === "jump") device.jump();
      }
      return { body: {} };
    },
  };
  return { air, routes };
}
