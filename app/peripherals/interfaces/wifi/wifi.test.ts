/*
 * Drives the WiFi interface through a device manager against one test printer, from connecting and
 * sending to searching, all under a driven clock. The printer lives as long as the file, while
 * each test gets a new manager that is told of the printer before the test begins. Messages go
 * through `sendTo`, which moves the clock until the send has ended; what they log is collected in
 * `logged`. Because the printer is shared, a test has to put back whatever `afterEach` does not,
 * such as spies, ports and the platform.
 */
import { call } from "typed-redux-saga";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { clock } from "../../../platform/clock";
import { testDevice } from "../../../platform/device/index.node";
import { testKiosk } from "../../../platform/kiosk/index.node";
import { sockets, testSockets } from "../../../platform/sockets/index.node";
import { updateSyncItem } from "../../../state/syncInfo";
import { driveClock } from "../../../testing/clock";
import { startPrinter } from "../../../testing/printer.node";
import { addDevice } from "../../deviceManager/addDevice";
import { type DeviceMessage, JOB_TYPE } from "../../deviceManager/messages";
import { ping } from "../../deviceManager/ping";
import { send, type SendOptions } from "../../deviceManager/send";
import { runDeviceManager } from "../../deviceManager/testDeviceManager.node";
import { ipAddressChanged, startDiscovery } from "../../state/deviceManager";
import { allDevices, allInterfacesStatus, deviceById } from "../../state/devices";
import { HOST_STATUS_COMMAND } from "../../zebra/constants";
import { greeting } from "../../zebra/greeting";
import { isValidHostStatus } from "../../zebra/hostStatus";
import { getFullReport, getPrinterDetails } from "../../zebra/settings";
import { setVar } from "../../zebra/SGD";
import { testMessage } from "../../zebra/testMessage";
import { RECEIVE_MESSAGE_TIMEOUT } from "./constants";
import { getWifiDiscoveryAttempts } from "./discovery";
import { wifi } from "./wifi";

const printer = await startPrinter();
const { address, serial } = printer.model;
const label = (text: string) => ({ body: testMessage(text, {}) });
/**
 * `splice(0)` empties the printer's list, so each call gives only the labels since the last one. A
 * label left unread would turn up in the next test's count.
 */
const printed = () => printer.labels.splice(0).flatMap(({ texts }) => texts);

const time = driveClock();
let manager: ReturnType<typeof runDeviceManager>;
let id: string;
/** What the messages' own log was told. */
let logged: string[];
/**
 * An entry is the name alone, or the name with its error, such as "WiFi Send Failure:
 * NOT_CONFIRMED". The filter drops a missing error, which would otherwise leave ": " at the end.
 */
const log: DeviceMessage["log"] = (name, fields = {}) =>
  void logged.push([name, fields["%error"]].filter(Boolean).join(": "));

beforeEach(async () => {
  logged = [];
  manager = runDeviceManager({ WiFi: wifi });
  await time.advance(0);
  const device = await manager.run(() => addDevice({ serial, ipAddress: address }, ["WiFi"]));
  id = device?.id ?? expect.fail("Nobody knows the printer");
});
// The order matters. The printer has to answer again before the line is closed, and closing needs
// a manager that still runs. The ten seconds let timers that are still due run out, so that one
// pending afterwards is a leak.
afterEach(async () => {
  expect([manager.errors, printer.mistakes]).toEqual([[], []]);
  printer.set({ isSilent: false, isPaused: false, labelsLeft: Infinity });
  await time.until(manager.run(() => wifi.hooks.disconnect(device())));
  manager.stop();
  await time.advance(10_000);
  expect(time.pending).toBe(0);
});

/**
 * Looks the device up anew at each call, since a result that was kept would not show later changes
 * of `connected` or `ipAddress`.
 */
const device = () => deviceById(manager.store.getState(), id) ?? expect.fail("It has gone");
const sendTo = (body: DeviceMessage, options: SendOptions = {}) =>
  time.until(manager.run(() => send(id, [body], { log, ...options })));

it("prints over one line, and notices when the printer ends it", async () => {
  expect(await sendTo(label("one"))).toEqual({ iface: "WiFi" });
  await sendTo(label("two"));
  expect([printed(), device().connected]).toEqual([["one", "two"], ["WiFi"]]);
  // Two sends but a single connect: the second label went over the line that the first had opened.
  expect(logged).toEqual(["WiFi Connect Time", "send", "send"]);
  printer.restart();
  await time.advance(0);
  expect(device().connected).toEqual([]);
});

it("reads what a printer tells, however long it is, and judges short answers", async () => {
  const status = { waitForRead: true, printerStatus: true, checkValidRead: isValidHostStatus };
  const { data = [] } = (await sendTo({ body: HOST_STATUS_COMMAND }, status)) ?? {};
  expect(isValidHostStatus(data[0])).toBe(true);
  expect(await time.until(manager.run(() => getFullReport(id)))).toContain("wlan.essid : Kitchen");
  // The end of the settings can be seen in the answer: nobody waits for more.
  const before = time.now();
  expect(await time.until(manager.run(() => getPrinterDetails(id)))).toMatchObject({
    "wlan.essid": "Kitchen",
  });
  expect(time.now() - before).toBeLessThan(RECEIVE_MESSAGE_TIMEOUT);
  // This answer is no host status, so the check refuses it. The send still resolves, with empty
  // data, and only the log tells why.
  const rejected = sendTo({ body: `~HI\n` }, { ...status, jobType: "PRINTER_STATUS_CHECK" });
  expect(await rejected).toEqual({ data: [], iface: "WiFi" });
  expect(logged.slice(-1)).toEqual(["read check failed"]);
});

describe("a label", () => {
  const print = (text: string) => sendTo(label(text), { jobType: JOB_TYPE.PRINT_JOB });

  it("is not lost at a printer that was switched off, whose old line still takes it", async () => {
    await print("before");
    printer.set({ isSilent: true });
    // The old line still takes the bytes, so only the missing confirmation shows that something is
    // wrong, and the label's fate stays open. The next label needs a new line, which can't be
    // opened, so that one surely wasn't sent.
    await expect(print("lost")).rejects.toThrow("It may have arrived");
    expect(logged).toContain("WiFi Send Failure: NOT_CONFIRMED");
    await expect(print("lost again")).rejects.toThrow("Could not send message");
    expect(logged.at(-1)).toBe("WiFi Connect Failure: CONNECT_FAILED");
    printer.set({ isSilent: false });
    await print("after");
    expect(printed()).toEqual(["before", "after"]);
  });

  it("has not arrived because the printer answers the question before it at last", async () => {
    // Bound before the spy takes its place: the mock calls the real method through this, and would
    // call itself if it looked it up on the printer.
    const converse = printer.converse.bind(printer);
    const late = vi.spyOn(printer, "converse").mockImplementation((line) => {
      const answer = (text: string) =>
        clock.setTimeout(() => line.answer(text), RECEIVE_MESSAGE_TIMEOUT + 100);
      return converse({ ...line, answer });
    });
    const question = { waitForRead: true, printerStatus: true, checkValidRead: isValidHostStatus };
    expect(await sendTo({ body: HOST_STATUS_COMMAND }, question)).toEqual({ data: [], iface: "WiFi" });
    printer.set({ isSilent: true });
    await expect(print("lost")).rejects.toThrow("Could not send message");
    late.mockRestore();
    expect(printed()).toEqual([]);
  });

  it("arrives although somebody tries the connection while the printer is slow to answer", async () => {
    const converse = printer.converse.bind(printer);
    const slow = vi.spyOn(printer, "converse").mockImplementation((line) => {
      const answer = (text: string) =>
        clock.setTimeout(() => line.answer(text), RECEIVE_MESSAGE_TIMEOUT + 500);
      return converse({ ...line, answer });
    });
    // Not awaited yet, so that the ping starts while the label still waits for the slow answer.
    const printing = print("one");
    const trying = time.until(manager.run(() => ping(id, ["WiFi"], [], 1000)));
    expect(await printing).toEqual({ iface: "WiFi" });
    await trying;
    expect(printed()).toEqual(["one"]);
    slow.mockRestore();
  });

  it("is never lost without its sender knowing, wherever the line breaks", async () => {
    // The printer's question and the label travel over the same line, so their lengths together
    // tell where the last byte of the label lies.
    const { length } = greeting.question + label("label").body;
    // Cuts the line at 1, 8, 15 and so on, until shortly after the end. With a length of 100 the
    // last cut is at 106, when the printer has had everything.
    for (let bytes = 1; bytes < length + 10; bytes += 7) {
      printer.cutAfter(bytes);
      const hasFailed = await print("label").then(
        () => false,
        () => true,
      );
      // Where it breaks before the printer's answer, nobody can know whether the printer had all of it.
      const count = printed().length;
      // Reads as `(hasFailed && bytes < length) ? 0 : 1`. With a length of 100, a failure at 50
      // must have printed nothing, a failure at 106 must have printed one label, and a success
      // must have printed exactly one wherever the cut was. `bytes` stands on both sides only to
      // name the cut when the test fails.
      expect([bytes, count]).toEqual([bytes, hasFailed && bytes < length ? 0 : 1]);
    }
  });
});

it("a search finds printers, and tells where one has moved to", async () => {
  manager.store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  // The serial is already known, so this gives the same device a wrong address instead of adding a
  // second one.
  const moved = await manager.run(() =>
    addDevice({ serial, name: "Kitchen line", ipAddress: "10.0.0.9" }, []),
  );
  expect(moved?.id).toBe(id);
  manager.store.dispatch(startDiscovery(20_000, ["WiFi"], true, { wifiAttempts: 10 }));
  await time.advance(20_000);
  expect(Object.values(allDevices(manager.store.getState()))).toEqual([
    expect.objectContaining({ id, ipAddress: address, model: "ZD421", dpi: 203, connectivity: "WiFi" }),
  ]);
  // The search may ask up to ten times, yet the move is told once: later answers with the same
  // address are no change.
  const changes = manager.actions.filter(ipAddressChanged.match);
  expect(changes.map(({ payload }) => payload.ipAddress)).toEqual([address]);
  expect(allInterfacesStatus(manager.store.getState()).WiFi).toBe("WAITING");
});

it("a search goes on when its first packet is refused, and fails only with the last", async () => {
  // Only the first packet is refused. Later calls reach the real `ask` until `mockRejectedValue`
  // below refuses them all.
  const ask = vi.spyOn(sockets, "ask").mockRejectedValueOnce(new Error("No way to all devices"));
  const search = async () => {
    // Sets the wrong address before each search, so that the address afterwards shows whether this
    // search found the printer.
    await manager.run(() => addDevice({ serial, ipAddress: "10.0.0.9" }, []));
    manager.store.dispatch(startDiscovery(5000, ["WiFi"], true, { wifiAttempts: 2 }));
    await time.advance(5000);
    return device().ipAddress;
  };
  const withOne = await search();
  ask.mockRejectedValue(new Error("No way to anybody"));
  const withNone = await search();
  ask.mockRestore();
  expect([withOne, withNone]).toEqual([address, "10.0.0.9"]);
  expect(allInterfacesStatus(manager.store.getState()).WiFi).toBe("WAITING");
});

it("a search forgets nothing of a printer that tells little of itself", async () => {
  const known = { serial, model: "QLn420", dpi: 300 };
  await manager.run(() => addDevice(known, ["WiFi"]));
  const name = `${printer.model.model}-${printer.model.dpi}dpi`;
  const answerSearch = printer.answerSearch.bind(printer);
  const terse = vi.spyOn(printer, "answerSearch").mockImplementation((packet) => {
    const answer = answerSearch(packet);
    const at = answer?.indexOf(name) ?? 0;
    // Overwrites the name with zeros instead of cutting it out, so the packet keeps its length and
    // whatever follows the name keeps its place.
    return answer?.fill(0, at, at + name.length);
  });
  manager.store.dispatch(startDiscovery(5000, ["WiFi"]));
  await time.advance(5000);
  terse.mockRestore();
  expect(device()).toMatchObject({ ...known, connectivity: "WiFi" });
});

it("a printer answers where it was told to listen", async () => {
  // Changes the port in this device's settings only, not in the printer. That is why 7100 fails
  // until the printer itself is told to listen there.
  const ports = async (port: number | string) => {
    manager.store.dispatch({ type: "UPDATE_DEVICE", payload: { id, device: { configuration: { port } } } });
    await time.advance(10_000);
    const answer = await time.until(manager.run(() => ping(id, ["WiFi"])));
    return answer.WiFi?.success;
  };
  expect(await ports(7100)).toBe(false);
  await manager.run(() => call(async () => printer.settings.set("ip.port_alternate", "7100")));
  // Both 0 and an empty text count as no port of one's own, and the printer is still reached.
  expect([await ports(7100), await ports(0), await ports("")]).toEqual([true, true, true]);
  // Later tests use the same printer, so its port is put back.
  await sendTo({ body: setVar("ip.port_alternate", 6101) });
});

it("without Wi-Fi nothing is tried, and without sockets it is not available", async () => {
  manager.store.dispatch(updateSyncItem("connectivityStatus", "cellular"));
  await expect(sendTo(label("far away"))).rejects.toThrow();
  // The empty log shows that not even a connection was tried.
  expect([printed(), logged]).toEqual([[], []]);
  testSockets.setAvailable(false);
  // Needs a manager of its own, because `init` asks for sockets when a manager starts, and the one
  // from `beforeEach` has already done so.
  const without = runDeviceManager({ WiFi: wifi });
  await time.advance(0);
  expect(allInterfacesStatus(without.store.getState()).WiFi).toBe("UNAVAILABLE");
  without.stop();
  testSockets.setAvailable(true);
});

it("kiosks and iPhones search less often", async () => {
  const attempts = [await getWifiDiscoveryAttempts()];
  testKiosk.set(true);
  attempts.push(await getWifiDiscoveryAttempts());
  // Taken back before the platform changes, so that the last 2 comes from the iPhone alone.
  testKiosk.set(false);
  testDevice.set({ platform: "ios" });
  attempts.push(await getWifiDiscoveryAttempts());
  testDevice.set({});
  expect(attempts).toEqual([10, 2, 2]);
});
