/*
 * Drives the Bluetooth steps and the sagas behind them against a simulated adapter, on a clock
 * that the tests move. Each test opens its own store and gateway, but the adapter is shared, so
 * each removes its gateway before it ends. Results are checked through the steps' answers, the
 * state, and the list of actions that the store has seen.
 */
import { fork, put, type SagaGenerator } from "typed-redux-saga";
import { expect, test } from "vitest";
import { testBluetoothLowEnergy } from "../../platform/bluetoothLowEnergy/index.node";
import { longUuid } from "../../platform/bluetoothLowEnergy/uuids";
import { driveClock } from "../../testing/clock";
import { openProbeStore } from "../../testing/probe.node";
import {
  bleCharacteristicRead,
  bleFound,
  clearDevicesInGroup,
  connectToDevice,
  discoverDevices,
  isDeviceConnected,
  makeSelectDevicesInGroup,
  selectBleDevice,
  selectGroup,
} from "../state/ble";
import { initialize, prepBle, readBleCharacteristic, writeBleCharacteristic } from "../steps/ble";

const time = driveClock(0);
const device = { deviceUuid: "gateway" };
/**
 * In capitals, while the simulated device lists its ids in small letters. Both forms have to lead
 * to the same characteristic.
 */
const place = { ...device, serviceUuid: "FE60", characteristicUuid: "FE62" };

/** A gateway that keeps what is written to it, and a store to drive it. */
function openGateway() {
  const store = openProbeStore();
  // What the last write left, and so what the next read gives.
  let kept = Buffer.from("new");
  let isBroken = false;
  const near = testBluetoothLowEnergy.add(device.deviceUuid, {
    name: "Gateway",
    services: {
      fe60: {
        fe62: {
          read: () => kept,
          write(bytes) {
            if (isBroken) throw new Error("It refuses");
            kept = Buffer.from(bytes);
          },
        },
      },
    },
  });
  const run = <Result>(steps: () => SagaGenerator<Result>): Promise<Result> =>
    time.until(store.runTask(steps).toPromise());
  return { store, near, run, break: () => void (isBroken = true) };
}

test("a device that nobody knows is found, connected and asked for what it has, and then written to", async () => {
  const { store, near, run, ...gateway } = openGateway();
  // Before `initialize` the adapter is off, and `prepBle` throws ahead of any search.
  await expect(run(() => prepBle(device, undefined, "fe60"))).rejects.toThrow("is not powered on");
  expect(await run(initialize)).toMatchObject({ type: "BLE_POWERED_ON" });
  await run(() => prepBle(device, { timeout: 1000 }, "fe60"));
  const requests = store.actions.length;
  await run(() => prepBle(device, undefined, "FE60"));
  // Connection, services and characteristics are known by now, so the second call dispatches
  // nothing, even with the id in capitals.
  expect(store.actions).toHaveLength(requests);

  await run(() => writeBleCharacteristic({ ...place, value: "set" }));
  // The first write named the characteristic in other letters. It must not seem to go on for ever.
  await run(() => writeBleCharacteristic({ ...place, value: "again" }));
  // Not awaited yet, so that the next event arrives while the step still waits for its answer.
  const reading = run(() => readBleCharacteristic("gateway", "fe60", "fe62"));
  // Told by itself, this is no answer.
  store.dispatch(bleCharacteristicRead({ ...device, characteristicUuid: longUuid("fe63"), value: "00" }));
  // Values travel as hex digits and have to be decoded before the comparison.
  expect(Buffer.from((await reading)?.payload.value ?? "", "hex").toString()).toBe("again");
  gateway.break();
  // The refusal comes within the time that the step waits after a write. A later one would go
  // unnoticed.
  await expect(run(() => writeBleCharacteristic({ ...place, value: "no" }))).rejects.toThrow(
    "Error sending the device command",
  );
  // The gateway is connected but has no such service, so the lookup among its services fails.
  await expect(run(() => prepBle(device, undefined, "180f"))).rejects.toThrow("Could not discover");

  near.loseConnection();
  await time.advance(0);
  expect(isDeviceConnected(store.state, "gateway")).toBe(false);
  // The end of the connection was heard, so there can be a new one.
  await run(() => prepBle(device, undefined, "fe60"));
  near.remove();
  await time.advance(0);
  // The device stays in the store with its name after it has gone, only its status changes.
  expect(selectBleDevice(store.state, device)).toMatchObject({ status: "BLE_DISCONNECTED", name: "Gateway" });
});

test("whoever connects at the moment of a disconnection hears of the new connection", async () => {
  const { store, near, run } = openGateway();
  await run(initialize);
  await run(() => prepBle(device, undefined, "fe60"));
  store.runTask(function* () {
    yield* fork(function* () {
      yield* put(connectToDevice({ ...device, timeout: 1000 }));
    });
    // The connection ends before the new request has reached the platform.
    near.loseConnection();
  });
  // Passes only if the old listener has given up its place before the new request is handled.
  // Otherwise nobody would forward the new connection's events.
  await time.advance(1000);
  expect(isDeviceConnected(store.state, "gateway")).toBe(true);
  near.remove();
  await time.advance(0);
  expect(isDeviceConnected(store.state, "gateway")).toBe(false);
});

test("a device that has gone is tried five times", async () => {
  const { store, near, run } = openGateway();
  await run(initialize);
  // This search puts the gateway into the store. `prepBle` then skips its own search and goes
  // straight to connecting, which is what is counted here.
  store.dispatch(discoverDevices({ timeout: 10 }));
  await time.advance(10);
  near.remove();
  await expect(run(() => prepBle(device, undefined, "fe60"))).rejects.toThrow("BLE effect retry timeout");
  expect(store.actions.filter(connectToDevice.match)).toHaveLength(5);
});

test("a device stands in the group of the last search that found it", async () => {
  const { store, near } = openGateway();
  const selectDevicesInGroup = makeSelectDevicesInGroup();
  // The repeated search shows that a device isn't listed twice: a second entry could stay behind
  // in "gateways" after the move to "others".
  for (const groupId of ["gateways", "gateways", "others"]) {
    store.dispatch(discoverDevices({ timeout: 10, groupId }));
    await time.advance(10);
  }
  expect([selectGroup(store.state, "gateways"), selectGroup(store.state, "others")]).toEqual([
    [],
    ["gateway"],
  ]);
  // Its next advertisement lacks the name.
  store.dispatch(bleFound({ ...device, name: null }));
  expect(selectDevicesInGroup(store.state, "others")).toMatchObject([{ name: "Gateway" }]);
  store.dispatch(clearDevicesInGroup("others"));
  expect(selectDevicesInGroup(store.state, "others")).toEqual([]);
  // `toBe` compares references: unknown groups share one empty list.
  expect(selectGroup(store.state, "nobody")).toBe(selectGroup(store.state, "either"));
  near.remove();
});
