/*
 * Runs the printing tasks and the device manager against a test printer and a test database, with
 * time that the tests advance themselves. Most tests fill the tables, start the tasks, dispatch an
 * action or emit an event, and then look at the device records, the rows and what the printer was
 * told. Filling a table replaces its rows, which also serves to play changes made by the office or
 * by other devices. The marks tell which tables were written since they were last forgotten.
 */
import { put } from "typed-redux-saga";
import { beforeEach, describe, expect, it, onTestFinished } from "vitest";
import { STORAGE_KEY } from "../../core/storageKeys";
import { addToast } from "../../core/toaster/toasts";
import type { ManagedDevice } from "../../peripherals/deviceManager/devices";
import type { DeviceInterfaces } from "../../peripherals/deviceManager/interfaces";
import { madeUpInterface } from "../../peripherals/deviceManager/testDeviceManager.node";
import { interfaces } from "../../peripherals/interfaces/interfaces";
import { usbEvents } from "../../peripherals/interfaces/usb/usbEvents";
import { startDiscovery, updateDevice } from "../../peripherals/state/deviceManager";
import { allDevices } from "../../peripherals/state/devices";
import { sendPrinterCommand } from "../../peripherals/state/printerCommands";
import { selectLabelSizesGroupedByVirtual } from "../../peripherals/state/printerLabelSizes";
import * as actions from "../../peripherals/state/printers";
import { selectPrintSettings } from "../../peripherals/zebra/printSettings";
import { keyValue } from "../../platform/keyValue";
import { setFeatureToggles } from "../../state/featureToggles";
import { forgetMarks, marks, query } from "../../testing/location.node";
import { plugIn } from "../../testing/nearby.node";
import { idOf } from "../../testing/people";
import { bringNear, startPrinter } from "../../testing/printer.node";
import { printingLocation, sharedPrinter } from "../../testing/printing.node";
import { openErrorModal } from "../state/printerQueue";
import { printingTasks } from "../tasks/rootTask";
import { discoverDevice } from "./discovery";

/**
 * One printer serves the whole file, so what a test sets on it is still there for the next one.
 * Silence and changed answers are therefore taken back, often through `onTestFinished`, which runs
 * even if the test fails.
 */
const printer = await startPrinter();
const { serial, address } = printer.model;
const location = printingLocation();
const { time } = location;

const devices = (): readonly ManagedDevice[] => Object.values(allDevices(location.store.state));
const find = (wanted: string) =>
  devices().find((device) => device.serial === wanted) ?? expect.fail(`${wanted} is not known`);

/**
 * The creation time lies between the 1000 and 3000 that other rows of the same printer get below:
 * the newest row of a printer is the one that counts.
 */
const kitchenLine = sharedPrinter({
  id: idOf("kitchen"),
  serial,
  name: "Kitchen line",
  ipAddress: address,
  darkness: 20,
  createTime: 2000,
});

/**
 * The parameter hides the imported `interfaces` in here. Tests that need USB or Bluetooth pass the
 * imported ones, and the others leave the choice to `startDeviceManager`. The five seconds let the
 * printers load and answer.
 */
const begin = async (interfaces?: DeviceInterfaces) => {
  location.startDeviceManager(interfaces);
  location.start(printingTasks);
  await time.advance(5000);
};

beforeEach(() => location.fill("Printer", [kitchenLine]));

// Four of the six rows remain. The older row with the same serial number gives way to the newer
// one, and Office is neither shared nor set up on this device. The last two have the same name but
// different serial numbers, so both stay.
it("the location's printers are known as they were set up, each once", async () => {
  await location.fill("LabelMedia", [{ id: "stock", name: "Removable", width: 2, height: 1 }]);
  await location.fill("Printer", [
    { ...kitchenLine, labelMediaId: "stock", isDefault: 1 },
    sharedPrinter({ serial, name: "Before it was moved", createTime: 1000 }),
    sharedPrinter({ serial: "50J123456", name: "Bar", labelSize: "2", connectionType: '["USB"]' }),
    sharedPrinter({ serial: "50J123457", name: "Office", isShared: 0 }),
    sharedPrinter({ serial: "50J123458", name: serial }),
    sharedPrinter({ serial: "50J123459", name: serial }),
  ]);
  await keyValue.set(STORAGE_KEY.SKIPPED_FIRMWARE_UPDATE_PRINTERS, '["Bar"]');
  await begin();
  expect(devices()).toHaveLength(4);
  expect(find(serial)).toMatchObject({
    printerName: "Kitchen line",
    configuredPrinter: true,
    interfaces: ["WiFi"],
    printerStatus: "UNKNOWN",
    isDefault: true,
    configuration: { mediaProfile: "stock", skipFirmwareUpdate: false, cutterInstalled: false },
  });
  // Bar was set up for USB alone, so it has no interface until it is found there. Its size "2" has
  // no height, which makes it continuous paper.
  expect(find("50J123456")).toMatchObject({
    interfaces: [],
    configuration: { skipFirmwareUpdate: true, cutterInstalled: true },
  });
});

// A changed stock arrives as a new row with the same parent, while the old row becomes inactive.
// The printer's row goes on naming `old`, and yet the darkness of the new one has to apply.
it("a running device takes over stocks that the office changes, and printers that others set up", async () => {
  const freezer = { parentId: "freezer", name: "Freezer", width: 2, height: 1 };
  const old = { ...freezer, id: "old", printDarkness: 25 };
  const withStock = { ...kitchenLine, labelMediaId: "old" };
  const bar = sharedPrinter({ id: idOf("bar"), serial: "50J123456", name: "Bar" });
  await location.fill("LabelMedia", [old]);
  await location.fill("Printer", [withStock]);
  await begin();
  const darkness = () => selectPrintSettings(location.store.state, find(serial)).printDarkness;
  /** That of each label which is printed meanwhile. */
  const seen = new Set([darkness()]);
  // Reading in a microtask skips states between dispatches that are made in one go, since no label
  // can be printed there. A state that lasts longer is recorded.
  onTestFinished(location.store.subscribe(() => queueMicrotask(() => seen.add(darkness()))));

  await location.fill("LabelMedia", [
    { ...old, active: 0 },
    { ...freezer, id: "new", printDarkness: 29 },
  ]);
  await location.fill("Printer", [withStock, bar]);
  await forgetMarks();
  await time.advance(5000);
  // A third value would mean that for a while the printer had no stock and its own darkness
  // applied.
  expect([...seen]).toEqual([25, 29]);
  expect(find("50J123456")).toMatchObject({ printerName: "Bar", configuredPrinter: true });
  // Taking over only reads. If it wrote rows back, devices could keep setting off each other's
  // updates.
  expect(await marks()).toEqual([]);

  await location.fill("Printer", [kitchenLine, bar]);
  await time.advance(5000);
  // The missing stock has to arrive as null. If it were left out, merging the configuration would
  // keep the former one.
  expect(find(serial).configuration?.mediaProfile).toBe(null);
});

it("continuous paper is cut, whatever its printer says: else the labels would not tell their length", async () => {
  await location.fill("Printer", [{ ...kitchenLine, labelSize: "2" }]);
  await begin();
  expect(printer.settings.get("device.cutter_installed")).toBe("no");
  // The printer was asked and said "no", but the size "2" outweighs its answer.
  expect(find(serial)).toMatchObject({ labelSize: "2", configuration: { cutterInstalled: true } });
});

describe("a change of a printer", () => {
  // Advancing by 0 runs the tasks that are ready, without letting any timeout pass.
  const change = async (changes: Partial<ManagedDevice>) => {
    location.store.dispatch(actions.updatePrinter(find(serial).id, changes));
    await time.advance(0);
  };
  const commands = () => location.heard(sendPrinterCommand).map(({ commandType }) => commandType);

  // The marks are forgotten after the start, so that those found later come from the change under
  // test.
  beforeEach(async () => {
    await begin();
    await forgetMarks();
  });

  it("reaches its record, its row and the printer, and is written once", async () => {
    // The size is 2 inches high and the printer has 203 dots per inch, so the label length sent is
    // 2 × 203 = 406. The resolution of 300 comes with the next change and sends no new length.
    await change({ labelSize: "3x2", configuration: { labelSize: "3x2", darkness: 25, speed: 0 } });
    await change({ dpi: 300, configuration: { separation: "MARK", mediaProfile: idOf("stock") } });
    // `isShared` was in neither change: configurations are merged, not replaced.
    expect(find(serial)).toMatchObject({
      labelSize: "3x2",
      configuration: { darkness: 25, separation: "MARK", isShared: true },
    });
    expect(commands()).toEqual([
      "SET_PRINT_WIDTH_VAR",
      '! U1 setvar "zpl.label_length_always" "y"\n',
      '! U1 setvar "zpl.label_length" "406"\n',
      "^XA^MNM^XZ",
    ]);
    const [row] = await query("SELECT * FROM Printer");
    // A speed of 0 is stored as null. The size stays 2x1 in the row, because saving it is left to
    // the mutation that people's changes go through.
    expect(row).toMatchObject({ darkness: 25, speed: null, dpi: 300, separation: "MARK", labelSize: "2x1" });
    expect([row?.labelMediaId, await marks()]).toEqual([idOf("stock"), ["Printer"]]);

    await forgetMarks();
    await change({ configuration: { mediaProfile: null } });
    expect((await query("SELECT labelMediaId FROM Printer"))[0]?.labelMediaId).toBe(null);
    // Another device has changed the row, which came down before this device's record hears of it.
    await forgetMarks();
    // The record now says 1 while the row still holds 25 from the first change. Setting 25 finds
    // the row as it should be, so nothing is written and no mark appears.
    location.store.dispatch(updateDevice(find(serial).id, { configuration: { darkness: 1 } }));
    await change({ configuration: { darkness: 25 } });
    expect(await marks()).toEqual([]);
  });

  // The record has no interface left and the printer gives no answer. The minute is there to
  // outlast the attempts to reach it, after which the change still stands and no error was shown.
  it("alarms nobody where the printer is out of reach", async () => {
    printer.set({ isSilent: true });
    onTestFinished(() => printer.set({ isSilent: false }));
    location.store.dispatch(updateDevice(find(serial).id, { interfaces: [] }));
    await change({ labelSize: "3x2", configuration: { separation: "MARK" } });
    await time.advance(60_000);
    expect([find(serial).labelSize, location.heard(openErrorModal)]).toEqual(["3x2", []]);
  });

  it("of its port counts only if the printer takes it", async () => {
    // Opens the connection before the printer falls silent, so that the command can be sent and
    // just the answer is missing.
    location.store.dispatch(actions.synchronizePrinterStatus(find(serial).id));
    await time.advance(1000);
    // The line stays open, and takes everything.
    printer.set({ isSilent: true });
    location.store.dispatch(actions.updatePrinterPort(find(serial).id, 7100));
    await time.advance(60_000);
    // The port is not kept on the strength of a sent command. Without an answer it is null again,
    // and a toast tells people.
    expect(find(serial).configuration?.port).toBe(null);
    expect(location.heard(addToast)).toMatchObject([{ toast: { toastId: "PORT_NOT_CHANGED" } }]);
    printer.set({ isSilent: false });
    // The same change with a printer that answers reaches the record, the printer's own setting
    // and the row. The printer restarts to use it, hence the status.
    location.store.dispatch(actions.updatePrinterPort(find(serial).id, 7100));
    await time.advance(10_000);
    expect(find(serial)).toMatchObject({ printerStatus: "REBOOTING", configuration: { port: 7100 } });
    expect(printer.settings.get("ip.port_alternate")).toBe("7100");
    expect((await query("SELECT port FROM Printer"))[0]?.port).toBe(7100);
  });

  // Removing keeps the record but clears what the set-up had given it, such as the size and the
  // interfaces.
  it("leaves a printer that was removed among those that were found, to be added with its port", async () => {
    const { id } = find(serial);
    location.store.dispatch(actions.removePrinter(id));
    await time.advance(0);
    expect(find(serial)).toMatchObject({ configuredPrinter: false, interfaces: [], labelSize: undefined });
    // The port is put into the record alone, and `addPrinter` below does not mention it. The row
    // can therefore only have it from the record.
    location.store.dispatch(updateDevice(id, { configuration: { port: 7100 } }));
    location.store.dispatch(actions.addPrinter(id, { labelSize: "2x1", dpi: 203 }));
    await time.advance(0);
    expect(find(serial)).toMatchObject({ configuredPrinter: true, printerStatus: "READY" });
    expect((await query("SELECT port FROM Printer"))[0]?.port).toBe(7100);
    expect(commands()).toEqual(["SET_PRINT_WIDTH_VAR"]);
  });
});

it("a printer cuts its labels from the first one on, not only after the next start", async () => {
  await begin();
  // The answer changes after the start, when "no" was already read. Adding the printer has to ask
  // again to learn of it.
  printer.settings.set("device.cutter_installed", "yes");
  onTestFinished(() => void printer.settings.set("device.cutter_installed", "no"));
  location.store.dispatch(actions.addPrinter(find(serial).id, { labelSize: "2x1", dpi: 203 }));
  await time.advance(5000);
  expect(find(serial).configuration?.cutterInstalled).toBe(true);
});

it("a printer that does not tell its resolution is added all the same", async () => {
  await begin();
  const { id, typeIds } = find(serial);
  location.store.dispatch(actions.removePrinter(id));
  printer.set({ isSilent: true });
  onTestFinished(() => printer.set({ isSilent: false }));
  // Without a resolution in the record or in the action, the printer would have to be asked, and
  // it is silent. Adding must not wait for that answer forever or fail over it.
  location.store.dispatch(updateDevice(id, { dpi: null }));
  location.store.dispatch(actions.addPrinter(id, { labelSize: "3x2", typeIds }));
  await time.advance(60_000);
  expect(find(serial)).toMatchObject({ configuredPrinter: true, labelSize: "3x2" });
});

describe("looking for printers", () => {
  // The row holds an address where the printer is not, and USB as its one connection. The search
  // corrects the address and appends Wi-Fi, so that the next start can try the printer there at
  // once.
  it("finds where one has moved to, also for the next start", async () => {
    await location.fill("Printer", [{ ...kitchenLine, ipAddress: "10.0.0.9", connectionType: '["USB"]' }]);
    await begin();
    location.store.dispatch(actions.startPrinterDiscovery());
    await time.advance(20_000);
    expect(find(serial)).toMatchObject({ ipAddress: address, interfaces: ["WiFi"] });
    const [row] = await query("SELECT ipAddress, connectionType FROM Printer");
    expect(row).toEqual({ ipAddress: address, connectionType: '["USB","WiFi"]' });
    // The search repeats for as long as it is enabled, so it is ended here.
    location.store.dispatch(actions.stopPrinterDiscovery());
  });

  // Each case gives what the row has different, the name heard over Bluetooth and, in the last
  // one, a second row of the same printer. A word behind the serial number must not make two
  // devices of one.
  it.each([
    ["its name has a word behind its number", { name: `${serial} Pass` }, serial],
    ["its name over Bluetooth has one", {}, `${serial} Pass`],
    ["it was set up over Bluetooth by that name", { serial: `${serial} Pass` }, `${serial} Pass`],
    ["it was set up on both ways", { serial: `${serial} Pass` }, `${serial} Pass`, kitchenLine],
  ])("finds one printer, wherever it is reached, when %s", async (_, values, bluetoothName, ...others) => {
    const row = { ...kitchenLine, ipAddress: "10.0.0.9", id: idOf("pass"), createTime: 3000, ...values };
    await location.fill("Printer", [...others, row]);
    // The printer can now be found in three ways: at a USB socket, over Bluetooth and, at its real
    // address, in the network.
    onTestFinished(plugIn(printer));
    const near = bringNear(printer, bluetoothName);
    onTestFinished(() => near.remove());
    await begin(interfaces);
    location.store.dispatch(startDiscovery(15_000, ["USB", "WiFi", "BLE"]));
    await time.advance(30_000);
    expect(devices()).toHaveLength(1);
    expect(find(row.serial ?? "")).toMatchObject({
      databaseId: row.id,
      printerName: row.name,
      ipAddress: address,
      interfaces: expect.arrayContaining(["USB", "WiFi", "BLE"]),
    });
    // The row that is checked is the newer one, even where two rows belong to the printer. Its
    // outdated address has been replaced.
    expect(await query("SELECT ipAddress FROM Printer WHERE id = ?", row.id)).toEqual([
      { ipAddress: address },
    ]);
  });

  it("in the network ends once a printer without Wi-Fi has its cable again", async () => {
    const own = printer.settings.get("wlan.ip.addr") ?? "";
    onTestFinished(() => void printer.settings.set("wlan.ip.addr", own));
    // With this address the printer counts as having no Wi-Fi, although its row still lists that
    // connection.
    printer.settings.set("wlan.ip.addr", "0.0.0.0");
    await location.fill("Printer", [{ ...kitchenLine, connectionType: '["USB","WiFi"]' }]);
    location.store.dispatch(setFeatureToggles({}));
    await begin(interfaces);
    // Counts the searches of the next 200 seconds that include Wi-Fi. Those heard before are cut
    // off, as the list keeps growing.
    const countSearches = async () => {
      const before = location.heard(startDiscovery).length;
      await time.advance(200_000);
      const searches = location.heard(startDiscovery).slice(before);
      return searches.filter((search) => search.interfaces?.includes("WiFi")).length;
    };
    // While the printer is missing, searches go on. Once the cable is back and the printer is
    // ready, a Wi-Fi search could find nothing more, so the count falls to 0.
    expect(await countSearches()).toBe(3);
    onTestFinished(plugIn(printer));
    await time.advance(5000);
    expect(find(serial).printerStatus).toBe("READY");
    expect(await countSearches()).toBe(0);
  });

  it("asks a printer at an address that somebody typed who it is", async () => {
    await location.fill("Printer", []);
    await begin();
    const search = async (ipAddress: string, port?: number) => {
      location.store.dispatch(actions.startDiscoveryByIp({ ipAddress, port }));
      await time.advance(10_000);
      const { manualPrinterDiscoveryInProgress, discoveryByIpStatus } = location.store.state.printers;
      return [manualPrinterDiscoveryInProgress, discoveryByIpStatus];
    };
    // First nobody is at the address, then the address is right but the printer does not listen on
    // that port. Both end as NOT_FOUND, and the single device at the end shows that they left no
    // record behind.
    expect(await search("10.0.0.9")).toEqual([false, "NOT_FOUND"]);
    expect(await search(address, 7001)).toEqual([false, "NOT_FOUND"]);
    expect(await search(address)).toEqual([false, "DONE"]);
    expect(find(serial)).toMatchObject({ ipAddress: address, model: "ZD421", dpi: 203 });
    expect(devices()).toHaveLength(1);
  });

  it("takes as long as all interfaces together that were not searched yet", async () => {
    const made = madeUpInterface({ startDiscovery: () => put({ type: "SEARCH" }) as never });
    // Only USB and BT exist in this device manager. The printing tasks are not started, so no
    // search but those of `discoverDevice` takes place.
    location.startDeviceManager({ USB: made, BT: made });
    await time.advance(0);
    const measure = async (...keys: Parameters<typeof discoverDevice>[0]) => {
      const start = time.now();
      await location.run(() => discoverDevice(keys));
      return time.now() - start;
    };
    // The times of BT and USB are added up and waited for once. BLE and WiFi have no interface
    // here, so no search begins and there is no time to wait.
    expect(await measure("BT", "USB")).toBe(7000);
    expect(await measure("BLE", "WiFi")).toBe(0);
  });
});

it("a printer that is plugged in while the others are being read is looked at afterwards", async () => {
  location.startDeviceManager();
  location.start(printingTasks);
  // The events come before any time has passed, while the printers are still being read. The known
  // printer is looked at once it is loaded, and the stranger is left alone.
  usbEvents.emitUsbEvent("attached", { serial });
  usbEvents.emitUsbEvent("attached", { serial: "a stranger" });
  await time.advance(10_000);
  const { id } = find(serial);
  expect(location.heard(actions.synchronizePrinterStatus)).toEqual([id]);
  // The remaining connections are set before the event, because they decide what unplugging means:
  // with Wi-Fi left the printer stays ready, with USB alone it is lost.
  const detach = (connected: ManagedDevice["connected"]) => {
    location.store.dispatch(updateDevice(id, { connected }));
    usbEvents.emitUsbEvent("detached", { id });
    return find(serial).printerStatus;
  };
  expect([detach(["USB", "WiFi"]), detach(["USB"])]).toEqual(["READY", "CONNECTION_ERROR"]);
});

it("the size of the labels that every location has outlives the run", async () => {
  const size = () => location.store.state.printers.utilityLabelSize;
  location.start(printingTasks);
  await time.advance(0);
  expect(size()).toBe(null);
  location.store.dispatch(actions.updateUtilityLabelSize("2x1"));
  await time.advance(0);
  // Empties the store as a new run would, without touching what was stored. Starting the tasks
  // again has to bring the size back.
  location.store.dispatch(actions.hydrateUtilityLabelSize(null));
  location.start(printingTasks);
  await time.advance(0);
  expect(size()).toBe("2x1");
});

// The stock without a height offers no size to choose, nor does the template with -1. Two
// templates of the same size give one entry.
it("labels are printed on stocks that somebody entered, and on the sizes that templates have", async () => {
  const template = { active: 1, height: 1, width: 2 };
  await location.fill("LabelMedia", [
    { id: "small", name: "Removable", width: 2, height: 1, printSpeed: 3 },
    { id: "endless", name: "Endless", width: 2 },
  ]);
  await location.fill("DateCodeTemplate", [
    { id: "wide", ...template, width: 10 },
    { id: "one", ...template },
    { id: "same", ...template },
    { id: "any", ...template, width: -1, height: -1 },
  ]);
  const sizes = () => {
    const { profiles, virtual } = selectLabelSizesGroupedByVirtual(location.store.state);
    return [profiles.map(({ label }) => label), virtual.map(({ label }) => label)];
  };
  location.start(printingTasks);
  await time.advance(0);
  // The sizes are ordered as numbers: as text, "10x1" would come before "2x1".
  expect(sizes()).toEqual([["Removable"], ["2x1", "10x1"]]);
  // This replaces the former templates, but their sizes stay in the store and the new one joins
  // them.
  await location.fill("DateCodeTemplate", [{ id: "new", ...template, height: 3 }]);
  await time.advance(2000);
  expect(sizes()).toEqual([["Removable"], ["2x1", "2x3", "10x1"]]);
});
