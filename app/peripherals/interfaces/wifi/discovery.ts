import { buffers, type Channel, channel } from "redux-saga";
import { all, call, fork, put, type SagaGenerator, select, spawn, take } from "typed-redux-saga";
import { effectResult } from "../../../core/async/effectResult";
import { pause } from "../../../core/async/pause";
import { within } from "../../../core/async/within";
import { logDeviceManager } from "../../../core/logging";
import { device } from "../../../platform/device";
import { hex } from "../../../platform/hex";
import { kiosk } from "../../../platform/kiosk";
import { sockets } from "../../../platform/sockets";
import {
  deviceDiscovered,
  discoveryEnded,
  type DiscoveryEvent,
  discoveryStarted,
} from "../../deviceManager/discoveryEvents";
import type { DiscoveryConfig } from "../../deviceManager/interfaces";
import type { DeviceType, DiscoveryPacket } from "../../deviceTypes/DeviceType";
import { deviceTypes, getTypeIds } from "../../deviceTypes/deviceTypes";
import { ipAddressChanged } from "../../state/deviceManager";
import { devicesWithIntersectingTypeIds } from "../../state/devices";

// Finds devices in the local network. Packets ask all of them to answer, several times, since packets can get lost.

type WifiType = NonNullable<DeviceType["wifi"]>;

const wifiTypes: readonly WifiType[] = Object.values(deviceTypes).flatMap(({ wifi }) => (wifi ? [wifi] : []));

/** The address that a device reports before the network has given it one. */
const NO_ADDRESS = "0.0.0.0";
/** Milliseconds. */
const ALLOWANCE = 1000;

/** How often a search asks. Some devices are slow to send packets to all, so there it asks more often. */
export const getWifiDiscoveryAttempts = async (): Promise<number> =>
  device.info.platform === "ios" || (await kiosk.isPresent()) ? 2 : 10;

function* handleAnswers(
  answers: Channel<Uint8Array>,
  { parseData }: WifiType,
  events: Channel<DiscoveryEvent>,
): SagaGenerator<void> {
  for (;;) {
    const answer = hex(yield* take(answers));
    const found = parseData(answer);
    const { ipAddress } = found;
    if (ipAddress === NO_ADDRESS) continue;
    const [device] = yield* select(devicesWithIntersectingTypeIds, getTypeIds(found));
    // Its row has the serial number as it was written there.
    if (device && ipAddress && device.ipAddress !== ipAddress)
      yield* put(ipAddressChanged({ ...found, serial: device.serial || found.serial }, ipAddress));
    events.put(deviceDiscovered({ ...parseData(answer, device), connected: [] }));
  }
}

/**
 * Sends the packets of all device types and waits for answers. If the system refuses one kind of packet, the others are
 * still sent.
 */
function* sendPackets(
  { UDP_BROADCAST_PACKET: broadcast, UDP_MULTICAST_PACKET: multicast }: WifiType,
  attempts: number,
  milliseconds: number,
  answers: Channel<Uint8Array>,
): SagaGenerator<void> {
  const share = milliseconds / attempts;
  const refusals: unknown[] = [];
  const ask = function* (packet: DiscoveryPacket) {
    const { err } = yield* effectResult(() =>
      call(() => sockets.ask(packet, share, (answer) => answers.put(answer))),
    );
    if (err) refusals.push(err);
  };
  for (let attempt = 0; attempt < attempts; attempt += 1) {
    const packet = attempt % 2 === 0 ? (broadcast ?? multicast) : (multicast ?? broadcast);
    if (packet) yield* fork(ask, packet);
    yield* call(pause, share);
  }
  if (refusals.length === attempts) throw refusals[0];
}

function* searchFor(
  type: WifiType,
  attempts: number,
  milliseconds: number,
  events: Channel<DiscoveryEvent>,
): SagaGenerator<void> {
  const answers = channel<Uint8Array>(buffers.expanding());
  yield* fork(handleAnswers, answers, type, events);
  try {
    yield* call(sendPackets, type, attempts, milliseconds, answers);
  } finally {
    answers.close();
  }
}

function* search(
  attempts: number,
  milliseconds: number,
  events: Channel<DiscoveryEvent>,
): SagaGenerator<void> {
  const searches = () => all(wifiTypes.map((type) => searchFor(type, attempts, milliseconds, events)));
  const outcome = yield* within(3 * milliseconds + ALLOWANCE, () => effectResult(searches));
  if (outcome?.err) logDeviceManager.error("WiFi discovery failed", outcome.err);
  events.put(discoveryEnded());
  events.close();
}

/** The search goes on by itself, whoever has asked for it. */
export function* startDiscovery(
  milliseconds: number,
  { wifiAttempts = 1 }: DiscoveryConfig,
): SagaGenerator<Channel<DiscoveryEvent>> {
  const events = channel<DiscoveryEvent>(buffers.expanding());
  events.put(discoveryStarted());
  const attempts = Number.isInteger(wifiAttempts) ? Math.max(1, wifiAttempts) : 1;
  yield* spawn(search, attempts, milliseconds, events);
  return events;
}
