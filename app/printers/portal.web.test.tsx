/*
 * Drives the printer portal in a real browser: finding, setting up, changing and removing
 * printers. No hardware takes part; printers and the state of their connections are dispatched
 * into the store. A test sets the server's replies in answers and reads what was sent to it from
 * writes. open draws the portal at a path with two printers that are set up and one that was
 * merely found, and the tests then check the page, the path and the writes. The last group draws
 * the firmware check by itself.
 */
import { takeEvery } from "typed-redux-saga";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { toGlobalId } from "../core/globalId";
import { STORAGE_KEY } from "../core/storageKeys";
import type { StoreModule } from "../core/store/dynamicStore";
import type { PrinterDevice } from "../peripherals/deviceManager/devices";
import { addDevice, updateDevice } from "../peripherals/state/deviceManager";
import { hydrateData } from "../peripherals/state/printerLabelSizes";
import { addPrinter as addPrinterAction } from "../peripherals/state/printers";
import {
  configWifi,
  connectFailed,
  connectFinished,
  connectStarted,
  interfaceNotFoundToConfigure,
} from "../peripherals/state/printerSetup";
import { device } from "../platform/device";
import { keyValue } from "../platform/keyValue";
import { network } from "../platform/network";
import { position } from "../platform/position";
import { addPrinter } from "../printing/printers/changePrinters";
import { rememberChoice } from "../printing/printers/usualPrinter";
import { defaultPreferences } from "../state/settings/preferences";
import { updateSyncItem } from "../state/syncInfo";
import { failing } from "../testing/answers";
import { drawScreen } from "../testing/screen";
import { scrollFrom } from "../testing/scrollFrom";
import { PrinterFirmwareCheck } from "./components/PrinterFirmwareCheck";
import { ROUTES } from "./routes";
import PrinterPortal from "./screens/PrinterPortal";

const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * Without exact, a string matches any part of a text and ignores case, so "Connected" would also
 * find "Not connected".
 */
const text = (name: string | RegExp, options?: { readonly exact: boolean }) => page.getByText(name, options);

/**
 * A printer made this way is not set up: it has neither configuredPrinter nor a databaseId unless
 * fields brings them.
 */
const makePrinter = (id: string, fields: Partial<PrinterDevice>): PrinterDevice => ({
  id,
  name: id,
  serial: id,
  typeIds: { ZEBRA: id },
  interfaces: ["WiFi"],
  connected: [],
  ...fields,
});
const kitchen = makePrinter("50J1", {
  printerName: "Kitchen line",
  databaseId: "row-1",
  configuredPrinter: true,
  configuredInterfaces: ["WiFi"],
  printerStatus: "READY",
  labelSize: "2x1",
  firmware: "V84.20.21Z",
  ipAddress: "10.0.0.7",
  configuration: { labelOrientation: "Normal", labelVerticalOffset: 10 },
});
/**
 * Another printer that is set up, with wider labels. It keeps the serial of kitchen, so tests that
 * need a truly separate printer give it one of its own.
 */
const bar = { ...kitchen, id: "50J2", printerName: "Bar", labelSize: "10x2", databaseId: "row-2" };
/**
 * Known to the device but not set up, so it stands among the other printers and can be added.
 */
const found = makePrinter("50J3", { interfaces: ["USB"] });

/** Does what people change. */
const printersTask: StoreModule = {
  id: "printers",
  tasks: {
    // Carries out the action for adding a printer, so that saving leads to a request which writes
    // can show.
    *printers() {
      yield* takeEvery(addPrinterAction, addPrinter);
    },
  },
};

const open = (path: string) => {
  const screen = drawScreen(<PrinterPortal />, { path, modules: [printersTask] });
  // The printers arrive after the portal is drawn, as they do when a search finds them. Pages
  // opened by path have to cope with that.
  for (const printer of [kitchen, bar, found]) screen.store.dispatch(addDevice(printer));
  const size = { label: null, virtual: 1, width: 2, height: 1, labelCount: 3 } as const;
  screen.store.dispatch(hydrateData({ "2x1": size }));
  // getPath reads the location on each call, so it can be handed to expect.poll as it is.
  return { ...screen, getPath: () => screen.store.history.location.pathname };
};

afterEach(() => void vi.restoreAllMocks());

it("printers stand with their labels, and one that was found can be added", async () => {
  const { store, answers, writes, getPath } = open(ROUTES.ROOT);
  // Collects the labels of all groups anew on each call, because the groups appear as printers
  // arrive.
  const getTitles = () =>
    page
      .getByRole("group")
      .all()
      .map((group) => group.element().getAttribute("aria-label"));
  await expect.poll(getTitles).toEqual(["10x2 Labels", "2x1 Labels", "Other printers"]);
  await expect.element(button("Printer Queue")).not.toBeInTheDocument();
  await button(/^Ready to print: /)
    .first()
    .click();
  await page.getByRole("dialog").getByRole("button", { name: "Close" }).click();

  await button(/^50J3/).click();
  await expect.poll(getPath).toBe(ROUTES.CONFIGURE);
  // Nothing has connected yet. Continue works once one of the ways has, which connectFinished
  // brings about further down.
  await expect.element(button("Continue")).toBeDisabled();
  // All four ways have to fail before the page can be asked for help.
  for (const key of ["USB", "ETHERNET", "WiFi", "BT"] as const) store.dispatch(connectFailed(key));
  await button("It does not connect").click();
  await button("Try again").click();
  await expect.poll(getPath).toBe(ROUTES.CONFIGURE);
  store.dispatch(connectFinished("ETHERNET"));
  await button("Continue").click();
  await expect.element(button("Save")).toBeDisabled();
  // The spaces around the name are cut off: the request at the end carries "Pass".
  await page.getByRole("textbox", { name: "Name" }).fill(" Pass ");
  await page.getByRole("radio", { name: "2x1" }).click();
  // The first attempt fails. Name and size are not entered again before the second Save, so the
  // form has to keep them through the error.
  answers.createPrinter = failing("disk full");
  await button("Save").click();
  await expect.element(text("Error saving printer to device. Please try again.")).toBeVisible();
  await button("Try again").click();

  answers.createPrinter = { printer: { id: toGlobalId("Printer", "row-3"), name: "Pass", serial: "50J3" } };
  await button("Save").click();
  await expect.poll(getPath).toBe(`${ROUTES.PRINTERPAGE}/50J3`);
  // Looks at the last request, as the failed attempt came before it. The connection type is a list
  // written as JSON and names USB, the printer's own interface, although it was Ethernet that was
  // reported as connected.
  expect(writes.at(-1)).toMatchObject({
    name: "createPrinter",
    input: { serial: "50J3", name: "Pass", labelSize: "2x1", isShared: false, connectionType: '["USB"]' },
  });
});

it("one that is plugged in while it is set up is not saved twice", async () => {
  const { store, writes, getPath } = open(ROUTES.ROOT);
  await button(/^50J3/).click();
  await expect.poll(getPath).toBe(ROUTES.CONFIGURE);
  // While the set-up is open, the printer turns out to have a record already. Saving then has to
  // change that record instead of creating a second one.
  store.dispatch(updateDevice("50J3", { configuredPrinter: true, databaseId: "row-3", labelSize: "2x1" }));
  store.dispatch(connectFinished("ETHERNET"));
  await button("Continue").click();
  await page.getByRole("textbox", { name: "Name" }).fill("Pass");
  await button("Save").click();
  await expect.poll(getPath).toBe(`${ROUTES.PRINTERPAGE}/50J3`);
  // Exactly one request may go out, and it is an update. The size was not picked on the page but
  // comes from the printer.
  expect(writes).toMatchObject([{ name: "updatePrinter", input: { name: "Pass", labelSize: "2x1" } }]);
});

it("whoever reaches a printer over Bluetooth alone can add a better way", async () => {
  const { store, getPath } = open(ROUTES.ROOT);
  await button(/^50J3/).click();
  await expect.poll(getPath).toBe(ROUTES.CONFIGURE);
  // With every way failed, the page offers a retry for a single way and a reset of the printer.
  for (const key of ["USB", "ETHERNET", "WiFi", "BT"] as const) store.dispatch(connectFailed(key));
  await button("Retry Bluetooth").click();
  await button("Reset Printer").click();
  await expect.element(page.getByRole("heading", { name: "Reset Failed" })).toBeVisible();
  await button("OK").click();

  store.dispatch(updateSyncItem("connectivityStatus", "cellular"));
  // Bluetooth is now the one way to this printer, so Continue first asks whether that is enough.
  store.dispatch(updateDevice("50J3", { interfaces: ["BT"], connected: ["BT"] }));
  store.dispatch(connectFinished("BT"));
  await button("Continue").click();
  await button("ADD CONNECTION").click();
  // Adding a connection stays on the same page, so Continue can ask again and the second answer
  // can go on to the name.
  expect(getPath()).toBe(ROUTES.CONFIGURE);
  await button("Continue").click();
  await button("USE BLUETOOTH ONLY").click();
  await expect.poll(getPath).toBe(ROUTES.NAME);
});

it("what a set-up has come to is told of no other printer", async () => {
  const { store, close } = open(`${ROUTES.PRINTERCONNECTIONS}/50J1`);
  await expect.element(button("Retry Wi-Fi")).toBeVisible();
  // The failure belongs to the set-up and names no printer. It has to be cleared on leaving, or
  // the page of the next printer would show it as its own.
  store.dispatch(interfaceNotFoundToConfigure());
  await expect.element(text("Needs a USB cable or Bluetooth first")).toBeVisible();
  await button("Back button").click();
  await button("Back button").click();
  await button(/^Bar/).click();
  await button(/^Connections/).click();
  await expect.element(text("Not connected")).toBeVisible();
  store.dispatch(connectStarted("WiFi"));
  close();
  // Closing the portal in the middle of a connection clears the set-up too. The state is read
  // straight away, without waiting.
  expect(store.state.printerSetup.interfaces).toEqual({});
});

it("a printer that is back shows no failure of the time when it was gone", async () => {
  const { store } = open(`${ROUTES.PRINTERCONNECTIONS}/50J1`);
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  store.dispatch(interfaceNotFoundToConfigure());
  await expect.element(text("Needs a USB cable or Bluetooth first")).toBeVisible();
  store.dispatch(updateDevice("50J1", { connected: ["WiFi"] }));
  // Needs exact, since "Not connected" contains the same word and would pass as well.
  await expect.element(text("Connected", { exact: true })).toBeVisible();
});

it("people who keep the application out of their network hear why no printer is found", async () => {
  // The property holds a function, so its getter is replaced by one that gives a function, which
  // in turn answers no.
  vi.spyOn(network, "isLocalNetworkAllowed", "get").mockReturnValue(async () => false);
  open(ROUTES.ROOT);
  await expect.element(page.getByRole("heading", { name: "Turn on Local Network" })).toBeVisible();
});

it("a printer is told of a network whose name the iPhone keeps to itself", async () => {
  // The spread reads the real info, as the spy passes calls on until its return value is set.
  // Everything but the platform stays as it was.
  vi.spyOn(device, "info", "get").mockReturnValue({ ...device.info, platform: "ios" });
  // Tells the refusal during the call itself, so the page has it from the start.
  vi.spyOn(position, "subscribePermission").mockImplementation((tell) => {
    tell("denied");
    return () => {};
  });
  const { store, signIn, signOut } = open(`${ROUTES.PRINTERCONNECTIONS}/50J1`);
  await expect.element(button("Retry Wi-Fi")).toBeVisible();
  await expect.element(button("Retry Ethernet")).not.toBeInTheDocument();
  signIn();
  await button("Retry Wi-Fi").click();
  await expect.element(text(/^Unable to retrieve the network name/)).toBeVisible();
  // A set-up takes minutes, in which its person may be signed out. Nobody else may have the password shown.
  const password = page.getByRole("textbox", { name: "Password" });
  await password.fill("secret");
  signOut();
  // Signing out empties the field, not just the view of it: the request at the end carries an
  // empty password.
  await expect.element(password).toHaveValue("");
  await expect.element(button("Connect")).toBeDisabled();
  // A comma in the name blocks Connect even though the rest could be sent.
  await page.getByRole("textbox", { name: "Network" }).fill("Kitchen, upstairs");
  await expect.element(text(/^Printers can't join a network with a comma/)).toBeVisible();
  await expect.element(button("Connect")).toBeDisabled();
  await page.getByRole("textbox", { name: "Network" }).fill("Kitchen");
  await button("Connect").click();
  // An empty password does not block Connect, which networks without one need.
  await expect
    .poll(() => store.actions.filter(configWifi.match))
    .toMatchObject([{ payload: { printerId: "50J1", config: { ssid: "Kitchen", password: "" } } }]);
});

describe("a printer", () => {
  it("that prints the other way round does so from the next label on", async () => {
    const { writes } = open(`${ROUTES.OPTIONS}/50J1`);
    await page.getByRole("radio", { name: "Inverted" }).click();
    await expect
      .poll(() => writes)
      .toMatchObject([{ input: { labelOrientation: "Inverted", labelVerticalOffset: 10 } }]);
  });

  it("shows the speed that it has, though a finger on the slider has scrolled the page", async () => {
    const { store, writes } = open(`${ROUTES.OPTIONS}/50J1`);
    const speed = page.getByRole("slider", { name: "Speed" });
    await expect.element(speed).toBeVisible();
    await scrollFrom(speed.element());
    // The printer has no speed of its own yet and the page shows 14. It still has to after the
    // scroll, which began on the slider.
    await expect.element(text("14", { exact: true })).toBeVisible();
    store.dispatch(updateDevice("50J1", { configuration: { speed: 6 } }));
    // A value picked by accident would hide the one that now arrives from the printer. Showing 6
    // proves that the scroll set nothing.
    await expect.element(text("6", { exact: true })).toBeVisible();
    expect(writes).toEqual([]);
  });

  it("does not lose a size that was chosen and not saved", async () => {
    const { writes, getPath } = open(`${ROUTES.EDITLABELSIZE}/50J2`);
    // Its own 10x2 is the wider one.
    await expect.element(page.getByRole("radio").first()).toHaveAccessibleName("2x1");
    await page.getByRole("radio", { name: "Custom size" }).click();
    await page.getByRole("textbox", { name: "Width" }).click();
    // Typed key by key, so each one passes the field's filter: the second dot and the letter fall
    // away and "2.5" is left.
    await userEvent.keyboard("2..5a");
    await expect.element(page.getByRole("textbox", { name: "Width" })).toHaveValue("2.5");
    await page.getByRole("textbox", { name: "Width" }).fill("4");
    await page.getByRole("radio", { name: "2x1" }).click();
    await page.getByRole("radio", { name: "Custom size" }).click();
    // The width typed for a custom size outlasts a change to another size and back.
    await expect.element(page.getByRole("textbox", { name: "Width" })).toHaveValue("4");
    await page.getByRole("radio", { name: "2x1" }).click();
    // Going back with an unsaved size opens a question. Cancel stays on the page, and the next
    // attempt asks again.
    await button("Back button").click();
    await button("Cancel").click();
    expect(getPath()).toBe(`${ROUTES.EDITLABELSIZE}/50J2`);
    await button("Back button").click();
    // Looked up within the dialog, so that a button of the page behind it can't be meant.
    await page.getByRole("dialog").getByRole("button", { name: "Save" }).click();
    await expect.poll(getPath).toBe(`${ROUTES.PRINTERPAGE}/50J2`);
    expect(writes).toMatchObject([{ name: "updatePrinter", input: { labelSize: "2x1" } }]);
    await expect.element(button("Run calibration")).toBeVisible();
  });

  it("that could not be removed is still there", async () => {
    const { answers, store, getPath } = open(`${ROUTES.PRINTERPAGE}/50J1`);
    answers.updatePrinter = failing("disk full");
    await expect.element(text("Remove from this device")).toBeVisible();
    // A shared printer disappears for everybody at the location, so the wording has to change as
    // soon as the printer becomes shared.
    store.dispatch(updateDevice("50J1", { configuration: { isShared: true } }));
    await expect.element(text("Remove from all devices")).toBeVisible();
    await button("REMOVE PRINTER").click();
    await expect.element(text(/removed from all devices of this location/)).toBeVisible();
    await button("Yes, Remove printer").click();
    await expect.element(text(/could not be removed/)).toBeVisible();
    // The printer leaves the store only after the server agrees. With a refusal it stays set up,
    // and the person stays on its page.
    expect(store.state.deviceManager.devices["50J1"]?.configuredPrinter).toBe(true);
    expect(getPath()).toBe(`${ROUTES.PRINTERPAGE}/50J1`);
  });

  it("that is the default can be made so again once the labels come out elsewhere", async () => {
    const { answers, store } = open(`${ROUTES.PRINTERPAGE}/50J1`);
    // Same id as before, so this replaces the printer in the store with one that is the default.
    store.dispatch(addDevice({ ...kitchen, isDefault: true }));
    store.dispatch(addDevice({ ...kitchen, id: "50J5", serial: "50J5", typeIds: { ZEBRA: "50J5" } }));
    await expect.element(button("Set as default for 2x1")).not.toBeInTheDocument();
    // Choosing 50J5 for 2x1 labels outweighs the default on this device. The button comes back
    // although 50J1 is still marked as the default.
    store.dispatch(rememberChoice("2x1", "50J5", defaultPreferences));
    answers.setDefaultPrinter = { printer: { id: toGlobalId("Printer", "row-1"), isDefault: true } };
    await button("Set as default for 2x1").click();
    await expect.element(text(/unless somebody chooses another printer\.$/)).toBeVisible();
    await button("Cancel").click();
    store.dispatch(updateDevice("50J1", { configuration: { isShared: true } }));
    await button("Set as default for 2x1").click();
    await expect.element(text(/Other devices will print there, too/)).toBeVisible();
    // The page behind has a button whose name begins with the same words, so the search is kept to
    // the dialog.
    await page.getByRole("dialog").getByRole("button", { name: "Set as default" }).click();
    await expect.element(button("Set as default for 2x1")).not.toBeInTheDocument();
  });

  it("that is removed leaves its labels to another one", async () => {
    const { answers, store, writes } = open(`${ROUTES.PRINTERPAGE}/50J1`);
    // Prints the same 2x1 labels, which makes it the one to take over. Bar prints 10x2 and is no
    // candidate.
    const other = { ...kitchen, id: "50J5", databaseId: "row-5" };
    store.dispatch(addDevice({ ...kitchen, isDefault: true }));
    store.dispatch(addDevice(other));
    answers.updatePrinter = { printer: { id: toGlobalId("Printer", "row-1") } };
    await button("REMOVE PRINTER").click();
    await button("Yes, Remove printer").click();
    // The order is part of the check: the labels get their new default first, and then the old
    // printer is made inactive.
    await expect
      .poll(() => writes)
      .toMatchObject([
        { name: "setDefaultPrinter", input: { printerId: toGlobalId("Printer", "row-5") } },
        { name: "updatePrinter", input: { id: toGlobalId("Printer", "row-1"), isActive: false } },
      ]);
  });

  // Ports run from 1 to 65535. The field cuts at a decimal point, so "91.5" becomes 91 and not
  // 915, and it drops a minus sign. Numbers outside the range, such as 0 and 65536, stay readable
  // but can't be saved.
  it.each([
    ["91.5", "91", true],
    ["-9100", "9100", true],
    ["", "", false],
    ["0", "0", false],
    ["65536", "65536", false],
  ])("is moved to port %j only if there is one", async (typed, shown, isPort) => {
    open(`${ROUTES.ADVANCED_CONFIGURATION}/50J1`);
    await button(/^Port/).click();
    const field = page.getByRole("textbox", { name: "Port" });
    await field.fill(typed);
    await expect.element(field).toHaveValue(shown);
    const save = button("Save and Reboot Printer");
    await (isPort ? expect.element(save).toBeEnabled() : expect.element(save).toBeDisabled());
  });

  it("that is not there has no pages", async () => {
    // The store knows 50J3, but it was not set up, so its page leads back to the list.
    const { getPath } = open(`${ROUTES.DETAILS}/50J3`);
    await expect.poll(getPath).toBe(ROUTES.ROOT);
  });
});

describe("new firmware", () => {
  // The skipped printers are kept in storage that outlives a test. A list left from before would
  // hide the offers.
  beforeEach(() => keyValue.remove(STORAGE_KEY.SKIPPED_FIRMWARE_UPDATE_PRINTERS));

  it("is offered for one printer after another, and not again to who does not want it", async () => {
    const { store } = drawScreen(<PrinterFirmwareCheck />);
    // Added first and yet not offered an update: it is set up for USB alone, and the first offer
    // is for Kitchen line.
    const atSocket = { ...bar, id: "50J4", configuredInterfaces: ["USB"] } as const;
    for (const printer of [atSocket, kitchen, bar]) store.dispatch(addDevice(printer));
    await expect.element(text(/update for Kitchen line/)).toBeVisible();
    await page.getByRole("checkbox").click();
    await button("Dismiss").click();
    await expect.element(text(/update for Bar/)).toBeVisible();
    // The tick stays for the next one.
    await expect.element(page.getByRole("checkbox")).toBeChecked();
    // Dismissing with the tick set stores the printer's id in a JSON list. Storing takes a moment,
    // hence the poll.
    await expect
      .poll(() => keyValue.get(STORAGE_KEY.SKIPPED_FIRMWARE_UPDATE_PRINTERS))
      .toBe(JSON.stringify(["50J1"]));
    await button("Update").click();
    // The update itself does not start here: the button leads to the printer's page, with a
    // parameter that asks for it.
    expect(store.history.location).toMatchObject({
      pathname: `${ROUTES.PRINTERPAGE}/50J2`,
      search: "?updateFirmware=true",
    });
  });
});
