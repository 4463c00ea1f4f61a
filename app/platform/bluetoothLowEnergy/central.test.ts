/*
 * Checks the requests and events of the Bluetooth Low Energy central against devices that exist
 * only in memory, on a clock that the tests move by hand. A test listens on a channel, makes
 * requests, advances the time and compares the events told since it last looked. Advancing by 0 is
 * enough for answers that need no waiting. The central is shared by all tests here, so those that
 * bring devices remove them again, and `written` collects the packets that reach a probe.
 */
import { beforeEach, expect, it } from "vitest";
import { driveClock } from "../../testing/clock";
import {
  BLE_DEVICE_DISCOVER,
  BLE_GLOBAL,
  bleChannelOf,
  type BleEvent,
  bluetoothLowEnergy as ble,
  testBluetoothLowEnergy,
} from "./index.node";

const time = driveClock(0);

/** What was told on this channel since the last time. */
const listen = (channel: string) => {
  // Taking empties the list, so a second call gives only what came after the first. The payload is
  // laid out beside the type to keep expectations short.
  const told: BleEvent[] = [];
  ble.subscribe(channel, (event) => told.push(event));
  return () => told.splice(0).map(({ type, payload }) => ({ type, ...payload }));
};
const typesOf = (events: readonly { readonly type: string }[]) => events.map(({ type }) => type);

/**
 * The long form of a four-digit id: "fff0" becomes "0000fff0-" and the fixed rest.
 */
const LONG = (short: string) => `0000${short}-0000-1000-8000-00805f9b34fb`;
let written: Uint8Array[];
/**
 * `write` looks up `written` when it is called, so a fresh array assigned in the middle of a test
 * also serves probes that are already there.
 */
const bringProbe = (deviceUuid: string, name = "Oil-Tester") =>
  testBluetoothLowEnergy.add(deviceUuid, {
    name,
    advertises: ["FFF0"],
    services: { fe60: { fe62: { read: () => Buffer.from("12.5"), write: (bytes) => written.push(bytes) } } },
  });
/**
 * The service id is short and in upper case, while events name it in the long form with lower
 * case.
 */
const place = { deviceUuid: "probe", serviceUuid: "FE60", characteristicUuid: "fe62" };

beforeEach(() => {
  written = [];
  ble.init();
});

it("finds devices by name or by what they advertise, and a newer search takes the place of the last", async () => {
  const devices = [bringProbe("probe"), bringProbe("printer", "D8J193512345")];
  const take = listen(BLE_DEVICE_DISCOVER);
  ble.discoverDevices({ timeout: 1000, deviceNameRegex: "Other" });
  await time.advance(500);
  expect(typesOf(take())).toEqual(["BLE_DISCOVERY_STARTED"]);
  // This search begins at 500 and ends at 1500. The first would have ended at 1000, but at 1499 no
  // finish has been told: the newer search replaced it without one.
  ble.discoverDevices({ timeout: 1000, deviceNameRegex: "Oil-Tester|Other", groupId: "probes" });
  await time.advance(999);
  expect(take()).toEqual([
    { type: "BLE_DISCOVERY_STARTED" },
    {
      type: "BLE_FOUND",
      deviceUuid: "probe",
      name: "Oil-Tester",
      advertisement: { serviceUUIDs: [LONG("fff0")], serviceData: {} },
      connected: false,
      groupId: "probes",
    },
  ]);
  await time.advance(1);
  expect(typesOf(take())).toEqual(["BLE_DISCOVERY_FINISHED"]);
  // A connected device does not advertise, and is near all the same.
  ble.connectToDevice({ deviceUuid: "probe", timeout: 1000 });
  await time.advance(0);
  // Both devices advertise `fff0`, the connected probe included, hence two finds.
  ble.discoverDevices({ timeout: 1000, advertisementUuids: ["fff0"] });
  await time.advance(0);
  ble.cancelDiscovery();
  // Goes well past the timeout of 1000, to show that a cancelled search doesn't finish a second
  // time.
  await time.advance(5000);
  expect(typesOf(take())).toEqual([
    "BLE_DISCOVERY_STARTED",
    "BLE_FOUND",
    "BLE_FOUND",
    "BLE_DISCOVERY_FINISHED",
  ]);
  for (const device of devices) device.remove();
});

it("tells values under long ids, whether they were asked for or come by themselves", async () => {
  const probe = bringProbe("probe");
  const take = listen(bleChannelOf("probe"));
  ble.connectToDevice({ deviceUuid: "probe", timeout: 1000 });
  await time.advance(0);
  ble.discoverServices({ deviceUuid: "probe" });
  // Nothing is awaited between these requests: they queue on the connection and are answered in
  // the order in which they were made.
  ble.discoverCharacteristics({ deviceUuid: "probe", serviceUuid: "fe60" });
  ble.readCharacteristic(place);
  ble.setCharacteristicNotification({ ...place, enable: 1 });
  await time.advance(0);
  expect(take()).toMatchObject([
    { type: "BLE_CONNECTED" },
    { type: "BLE_SERVICE_DISCOVERY_STARTED" },
    { type: "BLE_SERVICE_DISCOVERY_FINISHED", services: [LONG("fe60")] },
    { type: "BLE_CHARACTERISTIC_DISCOVERY_STARTED", serviceUuid: LONG("fe60") },
    { type: "BLE_CHARACTERISTIC_DISCOVERY_FINISHED", characteristics: [LONG("fe62")] },
    { type: "BLE_READ_CHARACTERISTIC", characteristicUuid: LONG("fe62"), value: "31322e35" },
    { type: "BLE_SET_CHARACTERISTIC_NOTIFY" },
  ]);
  probe.notify("fe60", "fe62", Buffer.from("13.0"));
  // Both are refused from what the discovery above has found: `fe60` has no `2a19`, and there is
  // no service `180f`.
  ble.readCharacteristic({ ...place, characteristicUuid: "2a19" });
  ble.readCharacteristic({ ...place, serviceUuid: "180f" });
  await time.advance(0);
  expect(take()).toMatchObject([
    { type: "BLE_READ_CHARACTERISTIC", value: "31332e30" },
    { type: "BLE_CHARACTERISTIC_NOT_FOUND", characteristicUuid: LONG("2a19") },
    { type: "BLE_SERVICE_NOT_FOUND" },
  ]);
  probe.remove();
  // Without a connection the answer comes at once, so the clock needn't move before the events are
  // taken.
  ble.readCharacteristic(place);
  expect(typesOf(take())).toEqual(["BLE_DISCONNECTED", "BLE_DEVICE_NOT_CONNECTED"]);
});

it("writes long values in packets, and drops the rest when somebody disconnects", async () => {
  const probe = bringProbe("probe");
  const take = listen(bleChannelOf("probe"));
  ble.connectToDevice({ deviceUuid: "probe", timeout: 1000 });
  await time.advance(0);
  ble.writeCharacteristic({ ...place, value: "00ff10", format: "hex" });
  // Goes out as 20, 20 and 10 bytes, after the 3 bytes of the hex value.
  ble.writeCharacteristic({ ...place, value: "x".repeat(50) });
  await time.advance(0);
  expect(written.map(({ length }) => length)).toEqual([3, 20, 20, 10]);
  expect([...(written[0] ?? [])]).toEqual([0, 255, 16]);
  written = [];
  // The empty value still makes one write, 512 bytes go out in one piece, and 513 are refused
  // before anything is sent.
  for (const length of [0, 512, 513])
    ble.writeCharacteristic({ ...place, value: "x".repeat(length), isWhole: true });
  await time.advance(0);
  expect(written.map(({ length }) => length)).toEqual([0, 512]);
  // The write is only queued when the disconnection follows, so it finds the connection gone and
  // fails instead of sending thousands of packets.
  ble.writeCharacteristic({ ...place, value: "x".repeat(50_000) });
  ble.disconnectFromDevice({ deviceUuid: "probe" });
  await time.advance(0);
  expect(written.length).toBeLessThan(10);
  expect(typesOf(take())).toEqual([
    "BLE_CONNECTED",
    ...Array.from({ length: 4 }, () => "BLE_WRITE_CHARACTERISTIC"),
    "BLE_WRITE_CHARACTERISTIC_FAILED",
    "BLE_DISCONNECTED",
    "BLE_WRITE_CHARACTERISTIC_FAILED",
  ]);
  probe.remove();
});

it("ends a connection that was still being made when somebody gave it up", async () => {
  const probe = bringProbe("probe");
  const take = listen(bleChannelOf("probe"));
  ble.connectToDevice({ deviceUuid: "probe", timeout: 1000 });
  ble.disconnectFromDevice({ deviceUuid: "probe" });
  // Passes the timeout of 1000 as well, which must not tell a failure for an attempt that was
  // given up.
  await time.advance(2000);
  expect(typesOf(take())).toEqual(["BLE_DISCONNECTED"]);
  ble.connectToDevice({ deviceUuid: "probe", timeout: 1000 });
  await time.advance(0);
  expect(typesOf(take())).toEqual(["BLE_CONNECTED"]);
  probe.remove();
});

it("says why nothing comes of a request", async () => {
  const [adapter, nobody] = [listen(BLE_GLOBAL), listen(bleChannelOf("nobody"))];
  ble.connectToDevice({ deviceUuid: "nobody", timeout: 1000 });
  // A timeout of 0 counts as missing. This is told at once, and so comes before the answer to the
  // request above.
  ble.connectToDevice({ deviceUuid: "nobody", timeout: 0 });
  await time.advance(0);
  expect(nobody()).toMatchObject([
    { type: "BLE_MISSING_PARAMETER", parameter: "timeout" },
    { type: "BLE_DEVICE_NOT_FOUND" },
  ]);
  // The change itself tells the state, `init` tells it again, and switching back on gives the
  // third event.
  testBluetoothLowEnergy.set("BLE_POWERED_OFF");
  ble.init();
  await time.advance(0);
  testBluetoothLowEnergy.set("BLE_POWERED_ON");
  expect(typesOf(adapter())).toEqual(["BLE_POWERED_OFF", "BLE_POWERED_OFF", "BLE_POWERED_ON"]);
});
