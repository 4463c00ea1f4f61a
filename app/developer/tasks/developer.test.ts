import { call } from "typed-redux-saga";
import { afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import { runDeviceManager, madeUpInterface } from "../../peripherals/deviceManager/testDeviceManager.node";
import type { InterfaceKey } from "../../peripherals/interfaceTypes";
import { allInterfacesStatus } from "../../peripherals/state/devices";
import { driveClock } from "../../testing/clock";
import { plugIn } from "../../testing/nearby.node";
import { startPrinter } from "../../testing/printer.node";
import { initialize, printTestLabel, startDiscovery } from "../state/devices";
import type { TestLabelName } from "../usbLabels/testLabels";
import { developer } from "./developer";

const time = driveClock();
const printer = await startPrinter({ paper: { width: 2.2, height: 6 } });
/** The milliseconds that each interface had for its search. */
let searches: [key: InterfaceKey, milliseconds: number][];
/** Bluetooth is off. */
let isOff: boolean;
let manager: ReturnType<typeof runDeviceManager>;

/** Loads the code before the clock stands still. */
beforeAll(() => import("../usbLabels/printOnUsb"));
beforeEach(async () => {
  searches = [];
  const searching = (key: InterfaceKey) => {
    const { hooks } = madeUpInterface();
    return madeUpInterface({
      startDiscovery: (milliseconds, config) => {
        searches.push([key, milliseconds]);
        return hooks.startDiscovery(milliseconds, config);
      },
    });
  };
  isOff = true;
  const init = () =>
    call(async () => {
      if (isOff) throw new Error("Switched off");
    });
  manager = runDeviceManager({
    WiFi: searching("WiFi"),
    BT: searching("BT"),
    BLE: madeUpInterface({ init }),
  });
  manager.store.runTask(developer);
  await time.advance(0);
});
afterEach(() => {
  expect([manager.errors, printer.mistakes.splice(0)]).toEqual([[], []]);
  manager.stop();
});

test("only the chosen interfaces search, and share the time", async () => {
  manager.store.dispatch(startDiscovery(["BT", "WiFi"]));
  await time.advance(1000);
  expect(searches).toEqual([
    ["WiFi", 5000],
    ["BT", 5000],
  ]);
  manager.store.dispatch(startDiscovery([]));
  await time.advance(1000);
  expect([searches.length, manager.store.getState().deviceManager.status]).toEqual([2, "WAITING"]);
});

test("of the interfaces that have failed, the chosen ones get another chance", async () => {
  isOff = false;
  manager.store.dispatch(initialize([]));
  await time.advance(0);
  expect(allInterfacesStatus(manager.store.getState())).toMatchObject({ BLE: "UNAVAILABLE" });
  manager.store.dispatch(initialize(["BLE"]));
  await time.advance(0);
  expect(allInterfacesStatus(manager.store.getState())).toMatchObject({ BLE: "WAITING" });
});

test("each press prints a test label on what is plugged in, a light one or one with much to print", async () => {
  const pull = plugIn(printer);
  const print = async (name: TestLabelName) => {
    manager.store.dispatch(printTestLabel(name));
    manager.store.dispatch(printTestLabel(name));
    await time.advance(10_000);
    const pictures = printer.labels.splice(0).flatMap((label) => label.pictures);
    expect(pictures).toHaveLength(2);
    return pictures[0] ?? expect.fail();
  };
  const [light, dense] = [await print("control"), await print("large")];
  pull();
  expect(printer.settings.get("zpl.label_length")).toBe("1218");
  for (const picture of [light, dense])
    expect([picture.readUInt32BE(16), picture.readUInt32BE(20), picture[24]]).toEqual([445, 1218, 1]);
  expect(dense.length).toBeGreaterThan(5 * light.length);
});

test("without anything plugged in, or with something that is pulled out, nothing happens", async () => {
  manager.store.dispatch(printTestLabel("large"));
  await time.advance(10_000);
  const pull = plugIn(printer);
  manager.store.dispatch(printTestLabel("large"));
  pull();
  await time.advance(10_000);
  expect(printer.labels).toEqual([]);
});
