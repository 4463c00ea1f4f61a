/*
 * Drives the device manager with its real interfaces against one simulated printer, and checks the
 * resulting state, answers and printed labels. The printer and the clock are shared by all tests,
 * while each test gets a fresh manager. Time moves only when a test advances it, so searches and
 * time limits pass without real waiting. Because the printer outlives a test, a test has to
 * collect its labels, undo its changes to the printer and take away what it brought near.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { bluetooth, testBluetooth } from "../../platform/bluetooth/index.node";
import { testBluetoothLowEnergy } from "../../platform/bluetoothLowEnergy/index.node";
import { testUsb } from "../../platform/usb/index.node";
import { updateSyncItem } from "../../state/syncInfo";
import { driveClock } from "../../testing/clock";
import { plugIn } from "../../testing/nearby.node";
import { bringNear, bringNearClassic, startPrinter } from "../../testing/printer.node";
import { customHook } from "../deviceManager/customHook";
import { type DeviceMessage, JOB_TYPE } from "../deviceManager/messages";
import { ping } from "../deviceManager/ping";
import { send, type SendOptions } from "../deviceManager/send";
import { runDeviceManager } from "../deviceManager/testDeviceManager.node";
import { hexArrayToString } from "../hexText";
import type { InterfaceKey } from "../interfaceTypes";
import { startDiscovery } from "../state/deviceManager";
import { allDevices, allInterfacesStatus, selectUnauthorizedUsbDevice } from "../state/devices";
import { HOST_STATUS_COMMAND, ZEBRA_ACTIONS } from "../zebra/constants";
import { isValidHostInfo } from "../zebra/hostIdent";
import { isValidHostStatus } from "../zebra/hostStatus";
import { getFullReport, getPrinterDPI } from "../zebra/settings";
import { testMessage } from "../zebra/testMessage";
import { bondDevice } from "./ble/exchange";
import { interfaces } from "./interfaces";
import { usbEvents, UsbEventType } from "./usb/usbEvents";

const printer = await startPrinter();
const { serial } = printer.model;
/**
 * Empties the printer's list while reading it, so each call tells only the labels since the last
 * call. A second call right away gives an empty list.
 */
const printed = () => printer.labels.splice(0).flatMap(({ texts }) => texts);

const time = driveClock(0);
let manager: ReturnType<typeof runDeviceManager>;

// Advancing by 0 lets the manager's pending start-up work run before the test begins.
beforeEach(async () => {
  manager = runDeviceManager(interfaces);
  await time.advance(0);
});
// Errors that the manager only collected, and mistakes the printer noticed, fail a test here even
// when its own checks passed.
afterEach(() => {
  expect([manager.errors, printer.mistakes]).toEqual([[], []]);
  manager.stop();
});

const state = () => manager.store.getState();
const devices = () => Object.values(allDevices(state()));
/**
 * Takes the first device in the store, so the tests that use it work with one device at a time.
 */
const theDevice = () => devices()[0] ?? expect.fail("Nobody knows it");
/**
 * Lets the full 5000 ms of the search pass, so it is over when this returns.
 */
const search = async (key: InterfaceKey) => {
  manager.store.dispatch(startDiscovery(5000, [key]));
  await time.advance(5000);
};
/**
 * The options are spread last and can therefore replace the key. The clock is driven until the
 * work settles, since sending may wait on timers.
 */
const say = (key: InterfaceKey, body: string, options: SendOptions = {}) => {
  const message: DeviceMessage = { body, code: ZEBRA_ACTIONS.COMMAND };
  const work = () => send(theDevice().id, [message], { desiredInterfaceKeys: [key], ...options });
  return time.until(manager.run(work));
};
const label = (text: string) => testMessage(text, {});
/**
 * The "BT" given here has no effect: desiredInterfaceKeys in the options overrides it.
 */
const print = (text: string, keys: readonly InterfaceKey[]) =>
  say("BT", label(text), { desiredInterfaceKeys: keys, jobType: JOB_TYPE.PRINT_JOB });
/**
 * Options for a status request, whose answer counts only if it passes the check for a valid host
 * status.
 */
const status = { waitForRead: true, printerStatus: true, checkValidRead: isValidHostStatus };

describe("over USB", () => {
  let told: string[];
  // The listeners are made once, so the same functions can be taken off again after each test.
  // They look up "told" when called and so write to the current test's list.
  const notes = Object.values(UsbEventType).map((name) => [name, () => told.push(name)] as const);
  beforeEach(() => {
    told = [];
    // Clears the permission questions counted so far, so a test sees only its own.
    testUsb.takeQuestions();
    for (const [name, note] of notes) usbEvents.on(name, note);
  });
  afterEach(() => notes.forEach(([name, note]) => usbEvents.off(name, note)));

  it("a printer is there as soon as it is plugged in and allowed, and prints", async () => {
    const pull = plugIn(printer);
    await time.advance(0);
    expect(theDevice()).toMatchObject({
      serial,
      connected: ["USB"],
      interfaces: ["USB"],
      permission: true,
      model: "ZD421-203dpi",
      firmware: "V93.21.26Z",
    });
    expect(await say("USB", label("by cable"))).toEqual({ iface: "USB" });
    expect(printed()).toEqual(["by cable"]);
    const { data = [] } = (await say("USB", HOST_STATUS_COMMAND, status)) ?? {};
    expect(isValidHostStatus(data[0])).toBe(true);
    // The report is longer than one read, and none of it may be left for the next answer.
    expect(await time.until(manager.run(() => getFullReport(theDevice().id)))).toContain("odometer");
    expect(await time.until(manager.run(() => getPrinterDPI(theDevice().id)))).toMatchObject({ dpi: 203 });
    await search("USB");
    pull();
    await time.advance(0);
    // "discovered" stands here once, although a search ran while the printer was plugged in. After
    // the pull the device stays known but has no connection.
    expect([told, theDevice().connected]).toEqual([["attached", "discovered", "detached"], []]);
  });

  it("a search says nothing to a printer that is known: it may be in the middle of a label", async () => {
    // Collects each write to the device. This device gives the same answer to whatever it is told,
    // so any extra question would show up in the list.
    const heard: string[] = [];
    const answer = Buffer.from("\x02ZD421-203dpi,V93.21.26Z,8,8192KB\x03\r\n");
    const open = (tell: (bytes: Uint8Array) => void) => (bytes: Uint8Array) => {
      heard.push(Buffer.from(bytes).toString());
      tell(answer);
    };
    const pull = testUsb.plugIn({ id: "1", manufacturer: "Zebra", serial, open });
    await time.advance(0);
    await search("USB");
    // The single ~HI comes from plugging in. The search adds none.
    expect([heard, theDevice().model]).toEqual([["~HI\n"], "ZD421-203dpi"]);
    pull();
    await time.advance(0);
  });

  it("people are waited for, and asked once for a message", async () => {
    // The promise below runs its executor at once, so "refuse" is its resolver before the printer
    // is plugged in, and the question stays open until the test calls it.
    let refuse = (_answer: boolean) => {};
    testUsb.answer(new Promise((resolve) => (refuse = resolve)));
    const pull = plugIn(printer);
    // A whole minute passes with the question open, and that alone must not count as an answer.
    await time.advance(60_000);
    refuse(false);
    await time.advance(0);
    expect([devices(), told, selectUnauthorizedUsbDevice(state())]).toEqual([[], [], true]);
    await search("USB");
    // The search reports the printer but does not add it, as the answer is still no. Two questions
    // have been put by now, the one left open at the plug-in among them.
    expect([devices(), told, testUsb.takeQuestions()]).toEqual([[], ["discovered"], 2]);

    // A later yes is enough: the next search connects the printer without plugging it in again.
    testUsb.answer(true);
    await search("USB");
    expect(theDevice().connected).toEqual(["USB"]);
    pull();
    await time.advance(0);
    expect(selectUnauthorizedUsbDevice(state())).toBe(false);
  });
});

describe("over Bluetooth LE", () => {
  it("a printer is found by what it advertises, answers, and prints labels of any length", async () => {
    const device = bringNear(printer);
    await search("BLE");
    // Being found does not connect a printer over BLE. The connection shows up only after the
    // first message below.
    expect(theDevice()).toMatchObject({ serial, interfaces: ["BLE"], connected: [] });
    await manager.run(() => bondDevice(theDevice()));
    // 3000 characters are more than one BLE write can carry, as an attribute holds at most 512
    // bytes. The label has to go out in pieces and come out as a single text.
    expect(await say("BLE", label("x".repeat(3000)))).toEqual({ iface: "BLE", data: [] });
    expect([printed()[0]?.length, theDevice().connected]).toEqual([3000, ["BLE"]]);
    const { data = [] } = (await say("BLE", HOST_STATUS_COMMAND, { waitForRead: true })) ?? {};
    expect(isValidHostStatus(data[0])).toBe(true);
    const model = manager.run(() => send(theDevice().id, [{ body: "", code: ZEBRA_ACTIONS.MODEL }]));
    expect(hexArrayToString((await time.until(model))?.data)).toBe("ZD421");
    // Losing the connection leaves the printer known and reachable again. Only after its removal
    // does sending fail.
    device.loseConnection();
    await time.advance(0);
    expect(theDevice().connected).toEqual([]);
    device.remove();
    await expect(say("BLE", label("lost"))).rejects.toThrow("Could not send message");
    expect(printed()).toEqual([]);
  });

  it("a command that a printer does not answer has failed for whoever wants the answer", async () => {
    const device = bringNear(printer);
    await search("BLE");
    // The same unanswered command is sent twice. It fails for a caller who waits for the answer,
    // and gives an empty list to one who does not.
    await expect(say("BLE", "~JC", { waitForRead: true })).rejects.toThrow("Could not send message");
    expect(await say("BLE", "~JC")).toEqual({ iface: "BLE", data: [] });
    device.remove();
  });

  it("nothing is reached while the adapter is off, and people learn why", async () => {
    const device = bringNear(printer);
    await search("BLE");
    await say("BLE", label("on"));
    // Switching off the radio through BLE takes classic Bluetooth down as well, while USB goes on.
    testBluetoothLowEnergy.set("BLE_POWERED_OFF");
    await time.advance(0);
    expect(allInterfacesStatus(state())).toMatchObject({
      BLE: "UNAVAILABLE",
      BT: "UNAVAILABLE",
      USB: "WAITING",
    });
    // The label was printed before the switch-off, and the connection it had opened is gone from
    // the state.
    expect([printed(), theDevice().connected]).toEqual([["on"], []]);
    testBluetoothLowEnergy.set("BLE_POWERED_ON");
    await time.advance(0);
    expect(allInterfacesStatus(state())).toMatchObject({ BLE: "WAITING", BT: "WAITING" });
    device.remove();
  });
});

it("a label that may have come out is not sent again on another way", async () => {
  manager.store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  const device = bringNear(printer);
  let isMute = false;
  const converse = printer.converse.bind(printer);
  // Once mute, the printer still takes and prints what it hears, but its answers are swallowed.
  const overWifi = vi
    .spyOn(printer, "converse")
    .mockImplementation((line) => converse({ ...line, answer: (text) => isMute || line.answer(text) }));
  // Two searches make the same printer known on both ways, so a second way would be free for the
  // label.
  await search("WiFi");
  await search("BLE");
  expect(await print("one", ["WiFi", "BLE"])).toEqual({ iface: "WiFi" });
  isMute = true;
  await expect(print("two", ["WiFi", "BLE"])).rejects.toThrow("It may have arrived");
  // "two" appears once. A second try over BLE would have printed it again.
  expect(printed()).toEqual(["one", "two"]);
  overWifi.mockRestore();
  device.remove();
});

describe("over classic Bluetooth", () => {
  it("a printer is found by its name, paired and printed on, and leaves with the system's list", async () => {
    const remove = bringNearClassic(printer);
    await search("BT");
    const { id } = theDevice();
    expect(theDevice()).toMatchObject({ serial, interfaces: ["BT"], isPaired: false });
    await manager.run(() => customHook("pair", id, ["BT"]));
    await time.advance(0);
    // The state learns of the pairing only after the pending work has run.
    expect(theDevice().isPaired).toBe(true);
    expect(await say("BT", label("through the air"))).toEqual({ iface: "BT" });
    expect(printed()).toEqual(["through the air"]);
    const { data = [] } = (await say("BT", "~HI\n", { waitForRead: true })) ?? {};
    expect(isValidHostInfo(data[0])).toBe(true);
    expect((await time.until(manager.run(() => ping(id, ["BT"])))).BT).toMatchObject({ success: true });
    remove();
    await time.advance(0);
    // Leaving the list takes away the BT interface, but not the device itself, which theDevice
    // still finds.
    expect(theDevice().interfaces).toEqual([]);
  });

  it("a label that the printer has not confirmed counts as lost, and is sent once", async () => {
    // Keeps the real exchange, which the mock further down still has to call. Until then the spy
    // only counts and passes calls on.
    const reallyExchange = bluetooth.exchange.bind(bluetooth);
    const exchange = vi.spyOn(bluetooth, "exchange");
    const remove = bringNearClassic(printer);
    await search("BT");
    printer.set({ isSilent: true });
    await expect(print("lost", ["BT"])).rejects.toThrow("It may have arrived");
    printer.set({ isSilent: false });
    // Only "here" came out: while silent, the printer did not print "lost" either.
    expect([await print("here", ["BT"]), printed()]).toEqual([{ iface: "BT" }, ["here"]]);
    // Lets the label reach the printer and then fails, so it is printed although the sender sees
    // an error. This holds for the next call only.
    exchange.mockImplementationOnce(async (...given) => {
      await reallyExchange(...given);
      throw new Error("The line broke behind it");
    });
    await expect(print("out", ["BT"])).rejects.toThrow("It may have arrived");
    // Three calls for three labels, "lost", "here" and "out", so no label was tried twice.
    expect([printed(), exchange.mock.calls.length]).toEqual([["out"], 3]);
    exchange.mockRestore();
    remove();
  });

  it("is not there when it is switched off or missing", async () => {
    testBluetooth.set("OFF");
    // A second manager starts while the adapter is off, so its set-up meets the missing adapter at
    // once. BLE is set separately and stays available.
    const later = runDeviceManager(interfaces);
    await time.advance(0);
    expect(allInterfacesStatus(later.store.getState())).toMatchObject({ BT: "UNAVAILABLE", BLE: "WAITING" });
    later.stop();
    testBluetooth.set("ON");
  });
});
