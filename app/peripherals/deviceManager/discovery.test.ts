/*
 * Runs the device manager on made-up interfaces and checks searches, the recognition of devices,
 * initialisation and the rules for tasks that run side by side. A typical test starts a manager,
 * lets the initialisation get through by advancing the clock by 0, dispatches an action or runs a
 * saga, and then compares the store. The manager is shared with the helpers below and with
 * `afterEach`, which also fails a test whose manager collected errors.
 */
import { call } from "typed-redux-saga";
import { afterEach, expect, it } from "vitest";
import { testDevice } from "../../platform/device/index.node";
import { initialSyncDone } from "../../state/syncInfo";
import { driveClock } from "../../testing/clock";
import { getTypeIds } from "../deviceTypes/deviceTypes";
import type { InterfaceKey } from "../interfaceTypes";
import { initInterfaceFailed, startDiscovery } from "../state/deviceManager";
import { allDevices, allInterfacesStatus } from "../state/devices";
import { addDevice } from "./addDevice";
import { STATUS, TASK_PRIORITY } from "./constants";
import { identifyDevice } from "./identifyDevice";
import { waitForDeviceManagerInitComplete } from "./initialisation";
import { canRunDiscoveryTask, canRunSendTask } from "./taskQueue";
import type { DiscoveryTask, SendTask } from "./tasks";
import { madeUpInterface, runDeviceManager } from "./testDeviceManager.node";

const time = driveClock(0);
/**
 * Each test has to assign it, even one that only calls plain functions, because `afterEach` reads
 * its errors and stops it.
 */
let manager: ReturnType<typeof runDeviceManager>;
const state = () => manager.store.getState();
const devices = () => Object.values(allDevices(state()));
/** What the store was told since the last time. */
const told = () =>
  manager.actions
    .splice(0)
    .map(({ type, payload }) => (typeof payload === "string" ? `${type} ${payload}` : type));

// One test switches the shared `testDevice` to iOS, so it is set again after each test and the
// next one doesn't inherit that platform.
afterEach(() => {
  expect(manager.errors).toEqual([]);
  manager.stop();
  testDevice.set({});
});

const SERIAL = "D8J193512345";

it("a device found in several ways is one, and keeps what only one of them knows", async () => {
  // The same report comes twice and must not make a second device. Its undefined `model` must not
  // wipe out the model that USB reports.
  const overWifi = { name: SERIAL, serial: SERIAL, ipAddress: "10.0.0.7", model: undefined };
  manager = runDeviceManager({
    USB: madeUpInterface({}, [
      { serial: SERIAL, model: "ZD421", connected: ["USB"], usbDevice: { id: "4" } },
    ]),
    WiFi: madeUpInterface({}, [overWifi, overWifi, { name: "a television" }]),
  });
  await time.advance(0);
  // A record without interfaces, as for a printer that is set up but not found yet. The search has
  // to merge into it: the id and `dpi` stay, while the name "Kitchen line" gives way to the one
  // that was found.
  const stored = await manager.run(() => addDevice({ name: "Kitchen line", serial: SERIAL, dpi: 203 }, []));
  manager.store.dispatch(startDiscovery());
  await time.advance(0);
  // Exactly one device: the television has no type id and isn't kept. `connected` holds only USB,
  // since the WiFi report says nothing of a connection.
  expect(devices()).toEqual([
    {
      id: stored?.id,
      typeIds: { ZEBRA: SERIAL },
      interfaces: ["USB", "WiFi"],
      connected: ["USB"],
      name: SERIAL,
      serial: SERIAL,
      model: "ZD421",
      dpi: 203,
      usbDevice: { id: "4" },
      ipAddress: "10.0.0.7",
    },
  ]);
  expect(state().deviceManager.status).toBe(STATUS.WAITING);
});

it("a search shares its time among the interfaces that can be used, and says where it cannot look", async () => {
  const spans: string[] = [];
  // Notes the time and the setting that the hook receives, then passes the call on to an ordinary
  // made-up hook, so that the search still gets a channel and ends.
  const searching = (key: InterfaceKey) => {
    const { hooks } = madeUpInterface();
    return madeUpInterface({
      startDiscovery(milliseconds, config) {
        spans.push(`${key} ${milliseconds} ${config.wifiAttempts}`);
        return hooks.startDiscovery(milliseconds, config);
      },
    });
  };
  manager = runDeviceManager({
    USB: searching("USB"),
    WiFi: searching("WiFi"),
    BLE: searching("BLE"),
    BT: searching("BT"),
  });
  await time.advance(0);
  manager.store.dispatch(initInterfaceFailed("BT", new Error("switched off")));
  // Drops the actions told so far, so that a later `told()` covers this search alone. Gives the
  // spans of this search and empties the list for the next.
  const search = async (...options: Parameters<typeof startDiscovery>) => {
    told();
    manager.store.dispatch(startDiscovery(...options));
    await time.advance(0);
    return spans.splice(0);
  };
  const config = { wifiAttempts: 3 };
  // BT is unavailable, so three interfaces share the time: 20 000 / 3 is rounded to 6667.
  expect(await search(20_000, undefined, true, config)).toEqual(["USB 6667 3", "WiFi 6667 3", "BLE 6667 3"]);
  // The share is reckoned after BT has dropped out, so WiFi gets all 5000 and not 2500. No notice
  // about BT follows, because one of the wanted interfaces can be used.
  expect(await search(5000, ["BT", "WiFi"], true, config)).toEqual(["WiFi 5000 3"]);
  expect(told()).not.toContain("INTERFACE_UNAVAILABLE BT");
  expect(await search(5000, ["BT"])).toEqual([]);
  expect(told()).toEqual([
    "START_DISCOVERY",
    "DISCOVERY_STARTED",
    "INTERFACE_UNAVAILABLE BT",
    "DISCOVERY_FINISHED",
  ]);
  // An empty list ends at once like a list of unavailable interfaces, but there is no key to give
  // a notice for.
  expect(await search(5000, [])).toEqual([]);
  expect(told()).toEqual(["START_DISCOVERY", "DISCOVERY_STARTED", "DISCOVERY_FINISHED"]);
});

it("a search that never ends is ended, and the next one can begin", async () => {
  let searches = 0;
  // Hangs before it gives a channel, so no event can ever report the end of this search.
  const startSearch = () =>
    call(() => {
      searches += 1;
      return new Promise<never>(() => {});
    });
  manager = runDeviceManager({ WiFi: madeUpInterface({ startDiscovery: startSearch }) });
  await time.advance(0);
  // The second request comes while the first is still hanging and must not call the hook again,
  // hence the single search below.
  for (const _ of [1, 2]) manager.store.dispatch(startDiscovery(60_000));
  // Only 20 of the 60 seconds asked for have passed, yet the stuck search must be over by then and
  // the interface free again.
  await time.advance(20_000);
  expect([searches, allInterfacesStatus(state()).WiFi, state().deviceManager.status]).toEqual([
    1,
    STATUS.WAITING,
    STATUS.WAITING,
  ]);
  manager.store.dispatch(startDiscovery());
  await time.advance(0);
  expect(searches).toBe(2);
});

it("a printer is known by its number, whatever people call it", async () => {
  manager = runDeviceManager({});
  // A number in `serial` goes before one in the name, but a serial such as "4" doesn't count and
  // the name is used. From "D2J193512345 Bar" only the number is taken. With too many digits, as
  // in "50J1234567890 Bar", the whole name becomes the id instead of a number cut short.
  const cases = [
    [{ name: "50J123456" }, { ZEBRA: "50J123456" }],
    [{ name: "D2J193512345 Bar" }, { ZEBRA: "D2J193512345" }],
    [{ name: "50J123456 Bar", serial: "50J123457" }, { ZEBRA: "50J123457" }],
    [{ name: "50J123456", serial: "4" }, { ZEBRA: "50J123456" }],
    [{ name: "50J1234567890 Bar" }, { ZEBRA: "50J1234567890 Bar" }],
    [{ name: "Kitchen line", serial: "50J123456" }, { ZEBRA: "50J123456" }],
    [{ name: "50J12345", serial: "" }, {}],
    [{ name: "50j123456", serial: "X50J1234567" }, {}],
    [{ name: "MF-Handle 8123" }, { TESTO: "8123" }],
    [{ serial: "77", manufacturer: "Prolific Technology Inc. " }, { WEIGHT_SCALE: "77" }],
    [{ serial: "77", manufacturer: "Prolific Technology Inc." }, { WEIGHT_SCALE: "77" }],
    [{ serial: "77", manufacturer: "Another maker" }, {}],
  ] as const;
  for (const [description, typeIds] of cases) expect(getTypeIds(description)).toEqual(typeIds);

  // On iPhones all that has a name counts as a printer, and a search finds no other name than the number.
  testDevice.set({ platform: "ios" });
  expect(getTypeIds({ name: "Kitchen line", serial: SERIAL })).toEqual({ ZEBRA: SERIAL });
  expect(getTypeIds({ name: "Kitchen line", serial: "" })).toEqual({ ZEBRA: "Kitchen line" });
  // A device can be of two kinds at once, with a different text for each.
  expect(getTypeIds({ name: "MF-Handle 8123" })).toEqual({ TESTO: "8123", ZEBRA: "MF-Handle 8123" });
});

it("a device that is not known yet is looked for, until it is as wanted", async () => {
  const found = { name: SERIAL, serial: SERIAL };
  manager = runDeviceManager({ WiFi: madeUpInterface({}, [found]) });
  await time.advance(0);
  const returnCondition = ({ interfaces }: { readonly interfaces: readonly string[] }) =>
    interfaces.length > 0;
  const identify = (serial: string) =>
    manager.run(() => identifyDevice({ serial }, { desiredInterfaceKeys: ["WiFi"], returnCondition }));
  // Known, but without an interface, so `returnCondition` turns the record down and a search has
  // to run before the device is given.
  await manager.run(() => addDevice(found, []));
  expect(await identify(SERIAL)).toMatchObject({ serial: SERIAL, interfaces: ["WiFi"] });
  // No device matches, so the end of the search wins the race and the result is undefined.
  expect(await identify("50J999999")).toBeUndefined();
  // Known by now, so nobody looks for it again.
  told();
  await identify(SERIAL);
  expect(told()).toEqual([]);
});

it("interfaces get ready side by side, and one that failed gets another chance", async () => {
  const tries: string[] = [];
  let isOn = false;
  let listeners = 0;
  const listen = () =>
    call(function* () {
      // Counts the listeners running now. The promise never settles, so only a cancellation leads
      // to `finally` and takes one off.
      listeners += 1;
      try {
        yield* call(() => new Promise<never>(() => {}));
      } finally {
        listeners -= 1;
      }
    });
  const init = (key: string) => () =>
    call(async () => {
      tries.push(key);
      if (key === "BLE" && !isOn) throw new Error("switched off");
    });
  manager = runDeviceManager({
    USB: { ...madeUpInterface({ init: init("USB") }), listen },
    BLE: { ...madeUpInterface({ init: init("BLE") }), listen },
  });
  await manager.run(waitForDeviceManagerInitComplete);
  expect(state().deviceManager.interfaces).toMatchObject({
    USB: { status: STATUS.WAITING, initialized: true },
    BLE: { status: STATUS.UNAVAILABLE, initialized: false, error: { message: "switched off" } },
  });
  isOn = true;
  // The first action cancels the waiting listeners and starts over. The second arrives during that
  // initialisation and is ignored, so BLE is tried once more and not twice.
  for (const _ of [1, 2]) manager.store.dispatch(initialSyncDone());
  await manager.run(waitForDeviceManagerInitComplete);
  // USB was ready and isn't tried again. Two listeners and not four show that the earlier ones
  // were ended.
  expect([tries, listeners]).toEqual([["USB", "BLE", "BLE"], 2]);
  expect(allInterfacesStatus(state()).BLE).toBe(STATUS.WAITING);
});

it("Bluetooth cannot search and send at once; all else goes on beside it", async () => {
  manager = runDeviceManager({});
  const shared = { id: "a", tags: {}, priority: TASK_PRIORITY.DEFAULT };
  const search = (interfaceKey: InterfaceKey): DiscoveryTask => ({
    ...shared,
    type: "DISCOVERY",
    data: { interfaceKey, timeout: 1 },
  });
  const sendTo = (deviceId: string, interfaceKey: InterfaceKey): SendTask => ({
    ...shared,
    type: "SEND",
    data: { deviceId, interfaceKey, messages: [] },
  });
  const bar = sendTo("bar", "BT");
  // Whether a send to "kitchen" may start while the one given task is running.
  const maySend = (key: InterfaceKey, running: DiscoveryTask | SendTask, isConcurrent = false) =>
    canRunSendTask([running], sendTo("kitchen", key), isConcurrent);
  expect([maySend("BLE", search("BT")), maySend("BT", search("BLE"))]).toEqual([false, false]);
  // The flag lifts the ban between the two kinds of Bluetooth. USB needs no flag.
  expect([maySend("BLE", search("BT"), true), maySend("USB", search("BT"))]).toEqual([true, true]);
  expect([maySend("WiFi", search("BT")), maySend("BT", search("WiFi")), maySend("BT", bar)]).toEqual([
    true,
    true,
    true,
  ]);
  // Two sends to the same device never overlap, even on different interfaces and with the flag
  // set.
  expect(maySend("USB", sendTo("kitchen", "WiFi"), true)).toBe(false);
  // A running search doesn't hold back a second task for the same interface here:
  // `processDiscoveryTask` drops the duplicate itself.
  expect(canRunDiscoveryTask([search("USB"), bar], search("USB"))).toBe(true);
  // A send over Bluetooth holds back searches on WiFi too, though a running WiFi search doesn't
  // hold back a send.
  expect((["WiFi", "BLE", "BT"] as const).map((key) => canRunDiscoveryTask([bar], search(key)))).toEqual([
    false,
    false,
    false,
  ]);
  expect(canRunDiscoveryTask([search("WiFi"), sendTo("bar", "USB")], search("WiFi"))).toBe(true);
});
