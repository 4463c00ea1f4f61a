/*
 * Plays the set-up of a printer from the first search to a test print, with the real saga and
 * device manager against a simulated printer. A test brings the printer near, dispatches what
 * people would tap, moves the time on and reads the outcome from the store. Printer and location
 * are shared by all cases, so the printer is put back before each one and begin() empties the
 * location.
 */
import type { Action } from "redux";
import { beforeEach, describe, expect, it, onTestFinished } from "vitest";
import { type LogEntry, onEntry } from "../../core/logging/entries";
import { addToast } from "../../core/toaster/toasts";
import { PrinterLogQueue } from "../../peripherals/deviceManager/printerLogQueue";
import { interfaces } from "../../peripherals/interfaces/interfaces";
import { startDiscovery, updateDevice } from "../../peripherals/state/deviceManager";
import { selectPrinterDeviceBySerial } from "../../peripherals/state/printers";
import * as setup from "../../peripherals/state/printerSetup";
import { composeConfigCommand } from "../../peripherals/zebra/wifiConfiguration";
import { testNetwork } from "../../platform/network/index.node";
import { updateSyncItem } from "../../state/syncInfo";
import { plugIn } from "../../testing/nearby.node";
import { bringNear, bringNearClassic, startPrinter } from "../../testing/printer.node";
import { printingLocation } from "../../testing/printing.node";
import { printerSetupSaga } from "../tasks/printerSetup";

const printer = await startPrinter();
const { serial } = printer.model;
const location = printingLocation();
const { time } = location;
const dispatch = (action: Action) => location.store.dispatch(action);

/**
 * Reads the store anew at each call, since a device kept from before an action doesn't show what
 * the action changed.
 */
const find = () =>
  selectPrinterDeviceBySerial(serial)(location.store.state) ?? expect.fail("Nobody knows it");
const state = () => location.store.state.printerSetup;
const statuses = () =>
  Object.fromEntries(Object.entries(state().interfaces).map(([key, { status }]) => [key, status]));

const WIFI = { ssid: "Back office", password: "open sesame" };
/**
 * The 64 characters that follow ^WX09, in the command for this network. The test of the logs
 * searches for them.
 */
const KEY = /\^WX09,(\w{64})/.exec(composeConfigCommand(WIFI.ssid, WIFI.password))?.[1] ?? "";

/** The printer as it comes out of its box, and this device near it. */
const begin = async (...keys: readonly (keyof typeof interfaces)[]) => {
  // Starts without a known printer, so that only the search below can find it.
  await location.fill("Printer", []);
  location.startDeviceManager(interfaces);
  location.start(printerSetupSaga);
  await time.advance(1000);
  // One interface gives 5000 and two give 10,000, both well within the 20 seconds that follow.
  dispatch(startDiscovery(5000 * keys.length, keys));
  await time.advance(20_000);
};
const near = (bring: (device: typeof printer) => () => void) => {
  const takeAway = bring(printer);
  // Also runs after a test that has taken the printer away itself, so the function must bear a
  // second call.
  onTestFinished(takeAway);
  return takeAway;
};

// Set-ups write a network into the printer, which would otherwise still have it in the next case.
// This hook runs before those inside a describe, which can therefore set another network
// afterwards.
beforeEach(() => {
  printer.set({ isSilent: false });
  printer.settings.set("wlan.essid", "");
  printer.restart();
  testNetwork.setWifiName("Back office");
});

describe("a new printer", () => {
  it("gets its network over Bluetooth, and is reached over Wi-Fi then", async () => {
    near(bringNearClassic);
    await begin("BT");
    const { id } = find();
    dispatch(setup.start(id, serial));
    await time.advance(60_000);
    // The printer is asked for its address over Bluetooth and has none yet, hence NOT_FOUND
    // instead of FAILED. Each attempt over Wi-Fi first marks the cable as not available.
    expect(statuses()).toMatchObject({ WiFi: "NOT_FOUND", ETHERNET: "NOT_AVAILABLE" });

    dispatch(setup.configWifi(id, WIFI));
    await time.advance(5000);
    expect(statuses()).toMatchObject({ WiFi: "PRINTER_RESTARTING" });
    await time.advance(200_000);
    expect(statuses()).toMatchObject({ WiFi: "CONNECTED", BT: "CONNECTED" });
    expect(printer.settings.get("wlan.essid")).toBe("Back office");
    // The order matters: Wi-Fi is appended to the interfaces known before.
    expect(find().interfaces).toEqual(["BT", "WiFi"]);
    expect(printer.mistakes).toEqual([]);
  });

  it("needs no network with a cable", async () => {
    near(plugIn);
    await begin("USB");
    dispatch(setup.start(find().id, serial));
    await time.advance(20_000);
    // Compares the whole object, so a status for BLE would fail the test.
    expect(statuses()).toEqual({ USB: "CONNECTED", WiFi: "FAILED", ETHERNET: "FAILED", BT: "FAILED" });
    expect(find().dpi).toBe(printer.model.dpi);
  });
});

it.each([
  ["USB", plugIn],
  [
    "BLE",
    (near: typeof printer) => {
      // Wraps the device's remove method, since near() expects a function that takes the printer
      // away.
      const device = bringNear(near);
      return () => device.remove();
    },
  ],
] as const)(
  "no log has the key of the network, whether a printer takes it over %s or has gone",
  async (key, bring) => {
    // The queue keeps its logs between tests, so it is emptied before it records this one.
    PrinterLogQueue.clearAll();
    PrinterLogQueue.resume();
    onTestFinished(PrinterLogQueue.pause);
    const entries: LogEntry[] = [];
    onTestFinished(onEntry((entry) => void entries.push(entry)));
    const takeAway = near(bring);
    await begin(key);
    const { id } = find();
    dispatch(setup.start(id, serial));
    await time.advance(60_000);
    dispatch(setup.configWifi(id, WIFI));
    await time.advance(200_000);
    // Shows that the printer did take the network, so the command with the key was really sent
    // while the logs were recorded.
    expect(printer.settings.get("wlan.essid")).toBe(WIFI.ssid);

    // The second attempt has to fail, since errors are logged along another path and could carry
    // the command with them.
    takeAway();
    dispatch(setup.configWifi(id, WIFI));
    await time.advance(60_000);
    expect(statuses()["WiFi"]).toBe("WIFI_CONFIG_FAILED");
    const logs = JSON.stringify([entries, PrinterLogQueue.getLogs(id)]);
    // These two texts show that the failure was logged and something was masked. Without them,
    // empty logs would pass the search for secrets.
    expect(logs).toContain("printerWifiSetup error");
    expect(logs).toContain("(secret)");
    // Makes sure that the pattern has found a key, so the next line searches for a real one.
    expect(KEY).toHaveLength(64);
    for (const secret of [KEY, WIFI.password, "^WX09"]) expect(logs).not.toContain(secret);
  },
);

describe("Wi-Fi of a printer that has a network", () => {
  const { address } = printer.model;
  beforeEach(async () => {
    printer.settings.set("wlan.essid", "Kitchen");
    printer.restart();
    near(bringNearClassic);
    await begin("BT", "WiFi");
    expect(find()).toMatchObject({ interfaces: ["BT", "WiFi"], ipAddress: address });
  });

  it("is given up when this device is in another one, and people are told its name", async () => {
    // Nothing answers at this address, so the ping fails. The printer then names its network over
    // Bluetooth, and as "Kitchen" differs from "Back office", Wi-Fi is removed from its
    // interfaces.
    dispatch(updateDevice(find().id, { ipAddress: "10.0.0.9" }));
    dispatch(setup.retryPrinter(find().id, ["WiFi"]));
    await time.advance(20_000);
    expect(statuses()).toMatchObject({ WiFi: "FAILED" });
    expect(state()).toMatchObject({ showWifiMessage: true, printerNetworkName: "Kitchen" });
    expect(find().interfaces).toEqual(["BT"]);

    // The printer tells its address over Bluetooth.
    dispatch(updateDevice(find().id, { printerStatus: "CONNECTION_ERROR" }));
    // A retry over the cable takes the same way as Wi-Fi. As Wi-Fi is no longer among the
    // interfaces, the address is asked for again, and the success turns CONNECTION_ERROR into
    // READY.
    dispatch(setup.retryPrinter(find().id, ["ETHERNET"]));
    await time.advance(30_000);
    expect(statuses()).toMatchObject({ WiFi: "CONNECTED", ETHERNET: "NOT_AVAILABLE" });
    expect(find()).toMatchObject({ ipAddress: address, printerStatus: "READY" });
  });

  it("is added to the ways that were found while the printer was asked for its address", async () => {
    const { id } = find();
    dispatch(updateDevice(id, { interfaces: ["BT"] }));
    dispatch(setup.connectByIfaces(id, ["WiFi"]));
    // Short enough that the question for the address is still open when USB is added. A list read
    // before the question would end as BT and WiFi, without USB.
    await time.advance(20);
    dispatch(updateDevice(id, { interfaces: ["BT", "USB"] }));
    await time.advance(10_000);
    expect(find().interfaces).toEqual(["BT", "USB", "WiFi"]);
  });

  it("comes back in another network, where the printer has another address", async () => {
    const { id } = find();
    dispatch(updateDevice(id, { ipAddress: "10.0.0.9" }));
    dispatch(setup.configWifi(id, WIFI));
    await time.advance(200_000);
    expect(statuses()).toMatchObject({ WiFi: "CONNECTED", BT: "CONNECTED" });
    expect(find().ipAddress).toBe(address);
  });

  it("waits until this device is on Wi-Fi itself", async () => {
    // The attempt over Wi-Fi ends before any ping if this device has another connection. Bluetooth
    // doesn't depend on that.
    dispatch(updateSyncItem("connectivityStatus", "cellular"));
    dispatch(setup.start(find().id, serial));
    await time.advance(30_000);
    expect(statuses()).toMatchObject({ WiFi: "NOT_AVAILABLE", BT: "CONNECTED", USB: "NOT_CONNECTED" });
  });
});

describe("a printer that is near", () => {
  it("restarts over Bluetooth and is connected anew, or people hear that it did not", async () => {
    const takeAway = near(bringNearClassic);
    await begin("BT");
    const { id } = find();
    dispatch(setup.start(id, serial));
    await time.advance(60_000);
    dispatch(setup.bleReset(id));
    // Looks while the printer is still restarting, as its next valid answer ends this status.
    await time.advance(1000);
    expect(find().printerStatus).toBe("REBOOTING");
    await time.advance(100_000);
    expect([statuses()["BT"], state().isResetInProgress]).toEqual(["CONNECTED", false]);
    takeAway();
    dispatch(setup.bleReset(id));
    await time.advance(100_000);
    expect(state()).toMatchObject({
      isResetInProgress: false,
      isFailedResetModalOpen: true,
      printerResetErrorMessage: `Resetting the printer ${serial} failed.`,
    });
    // Also clears the error message and the flags of the failed attempt.
    dispatch(setup.reset());
    expect(state()).toEqual({ interfaces: {} });
  });

  it("is forgotten by a new search once it has gone, and prints what people try it with", async () => {
    const takeAway = near(bringNearClassic);
    await begin("BT");
    dispatch(setup.testPrint(find().id));
    await time.advance(10_000);
    // Takes the labels out of the list while counting them.
    expect(printer.labels.splice(0)).toHaveLength(1);
    takeAway();
    dispatch(setup.testPrint(find().id));
    await time.advance(60_000);
    expect(location.heard(addToast)).toMatchObject([
      { toast: { content: "Printed: Test Print" } },
      { toast: { content: expect.stringContaining("Printer not found.") } },
    ]);
    dispatch(updateDevice(find().id, { connected: [] }));
    dispatch(setup.refreshPrinters(setup.REFRESH_MODES.MANUAL));
    await time.advance(60_000);
    // The printer itself stays in the store, or find() would fail. Only its interfaces are gone.
    expect(find().interfaces).toEqual([]);
  });
});
