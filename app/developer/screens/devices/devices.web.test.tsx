/*
 * Runs the device manager screen in a browser against a test store and checks what is shown and
 * which actions are dispatched. The setup draws the screen and adds three devices before each
 * test. The tests then press what a user would press, and takeActions returns the actions that
 * came since it was last called. Its position is shared state, so a call also uses up what it
 * returns.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { darkTheme } from "../../../components";
import type { ManagedDevice } from "../../../peripherals/deviceManager/devices";
import { addDevice, changeInterfaceConfig } from "../../../peripherals/state/deviceManager";
import { addPrinter, setBlePrintConfig } from "../../../peripherals/state/printers";
import { usb } from "../../../platform/usb";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { connectDevice, initialize, startDiscovery } from "../../state/devices";
import DeviceManagerContainer from "./DeviceManagerContainer";

/**
 * The changes are spread last, so they replace the defaults. Without changes the device has no
 * type and no connection.
 */
const device = (id: string, changes: Partial<ManagedDevice>) =>
  addDevice({ id, name: id, typeIds: {}, interfaces: ["WiFi", "USB"], connected: [], ...changes });
const button = (name: string | RegExp) => page.getByRole("button", { name });
const choose = async (name: string) => {
  await button("Open menu").click();
  await page.getByRole("menuitem", { name }).click();
};

let screen: TestScreen;
/** The actions since the last call. */
const takeActions = () => screen.store.actions.slice(seen, (seen = screen.store.actions.length));
/**
 * The number of actions already handed out. Arguments are evaluated from left to right, so slice
 * starts at the old number before the assignment in its second argument moves it on.
 */
let seen: number;

beforeEach(async () => {
  await page.viewport(1280, 800);
  screen = drawScreen(<DeviceManagerContainer />);
  const { dispatch } = screen.store;
  // Added in neither the order of kinds nor that of names, so the first test can't pass without
  // sorting.
  dispatch(
    device("Line", { typeIds: { ZEBRA: "D8J1" }, connected: ["WiFi"], configuration: { port: 6101 } }),
  );
  dispatch(device("Bar", { typeIds: { ZEBRA: "D8J2" } }));
  dispatch(device("MF-Handle 7", { typeIds: { TESTO: "7" }, interfaces: ["BLE"] }));
  // Set after the devices were added, so their actions don't turn up in the first takeActions.
  seen = screen.store.actions.length;
});

test("devices come by kind and name, and the chosen interfaces in the order in which they were chosen", async () => {
  await expect.element(button(/^State of Line/)).toBeVisible();
  // "State of " has nine characters, so slice(9) leaves the name.
  const names = button(/^State of/)
    .elements()
    .map((element) => element.ariaLabel?.slice(9));
  // TESTO comes before ZEBRA, and within ZEBRA Bar comes before Line.
  expect(names).toEqual(["MF-Handle 7", "Bar", "Line"]);

  // The first press removes BT and the second appends it, which gives BLE, WiFi, USB, BT for
  // Initialize.
  await button(/^BT:/).click();
  await button(/^BT:/).click();
  await button("Initialize").click();
  // One press on each of the four chosen chips empties the list, so discovery starts with []. The
  // expected action names 10_000 although the screen passes no second argument: both have to give
  // the same action.
  for (const key of ["BT", "BLE", "WiFi", "USB"]) await button(new RegExp(`^${key}:`)).click();
  await button("Start Discovery").click();
  expect(takeActions()).toEqual([initialize(["BLE", "WiFi", "USB", "BT"]), startDiscovery([], 10_000)]);
  expect(await findFlaws(screen.place)).toEqual([]);
  // Repeats the check with the dark theme, and polls until no flaw is reported.
  screen.show(darkTheme);
  await expect.poll(() => findFlaws(screen.place)).toEqual([]);
});

test("a device can be asked for all that its kind offers, with what each of it has to know", async () => {
  const ask = async (name: string) => {
    // Line alone matches, as it is the one ZEBRA device with a connection; Bar reads "found on
    // WiFi, USB".
    await button(/ZEBRA · connected over WiFi/).click();
    await page.getByRole("dialog", { name: "Line" }).getByRole("button", { name, exact: true }).click();
  };
  await ask("unpause");
  await ask("updatePort");
  await ask("getActiveNetwork");
  // The three routines need different arguments: the chosen interfaces as one list, the port 6101
  // from the device's configuration, and the interface of its connection.
  expect(takeActions()).toEqual([
    connectDevice("Line", "ZEBRA", "unpause", [["BT", "BLE", "WiFi", "USB"]]),
    connectDevice("Line", "ZEBRA", "updatePort", [6101]),
    connectDevice("Line", "ZEBRA", "getActiveNetwork", ["WiFi"]),
  ]);
  // No step closed the dialog, so this holds because running a routine closes it.
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a device's record follows the store, and forgets its connections", async () => {
  await button("State of Line").click();
  // Indented JSON puts the entries of a filled array on lines of their own, while an empty one is
  // written as [] on the same line.
  await expect.element(page.getByText(/"connected": \[\n +"WiFi"/)).toBeVisible();
  await page.getByRole("dialog").getByRole("button", { name: "Open menu" }).click();
  await page.getByRole("menuitem", { name: "Test Clear Connected State" }).click();
  await expect.element(page.getByText(/"connected": \[\]/)).toBeVisible();
  await expect.element(page.getByText("Cleared connection state for device")).toBeVisible();
});

test("what was entered for the interfaces holds once it is applied, and stays in the dialog", async () => {
  await choose("Interface Config");
  const field = page.getByLabelText("WiFi Connect Timeout");
  await expect.element(field).toHaveValue("2000");
  // Letters after the digits are dropped at once, so the field itself shows 750 before anything is
  // applied.
  await field.fill("750ms");
  await expect.element(field).toHaveValue("750");
  await page.getByLabelText("Bluetooth Connect Attempts").fill("");
  await page.getByRole("radio", { name: "Print only on BLE" }).click();
  await button("Apply").click();
  // The 2 retries and the 5000 were not touched and come from the defaults. The emptied field
  // arrives as 0.
  expect(takeActions()).toEqual([
    changeInterfaceConfig("WiFi", { connectTimeout: 750, connectRetries: 2 }),
    changeInterfaceConfig("BT", { connectTimeout: 5000, connectRetries: 0 }),
    setBlePrintConfig("ONLY"),
  ]);
  // The dialog was closed by Apply, so the value seen now comes from the container's state.
  await choose("Interface Config");
  await expect.element(field).toHaveValue("750");
});

test("the mock printer is a device and a printer of the location", async () => {
  // Has to be set before the menu entry is pressed, as that press sends the mutation.
  screen.answers.createPrinter = { printer: { id: "UHJpbnRlcjox", name: "Mock Printer", isDefault: true } };
  await choose("Add Mock Printer");
  await expect.element(button("State of Mock Printer")).toBeVisible();
  // Each retry takes just the actions that are new since the one before. That suffices, because
  // the poll ends with the first batch that holds the printer.
  await expect.poll(takeActions).toContainEqual(expect.objectContaining({ type: addPrinter.type }));
  // The list has to have exactly one write, while fields of the input that aren't named here may
  // differ.
  expect(screen.writes).toMatchObject([
    {
      name: "createPrinter",
      input: { serial: "mockSerial", connectionType: '["WiFi","BT"]', isDefault: true },
    },
  ]);
});

test("of a long text only the beginning is shown until somebody wants the rest", async () => {
  // Nine numbers make the first entry long enough to be shortened. The last one, 8, has no comma
  // after it, so a space, 8 and a line break match the end that is hidden at first.
  const interfaceClasses = Array.from({ length: 9 }, (_, at) => at);
  vi.spyOn(usb, "getPeripherals").mockResolvedValue([{ vendorId: 2655, interfaceClasses }, { vendorId: 7 }]);
  await choose("Native USB Peripherals");
  await expect.element(page.getByText(/"vendorId": 2655/)).toBeVisible();
  await expect.element(page.getByText(/"vendorId": 7/)).toBeVisible();
  const drawer = page.getByRole("dialog", { name: "Native USB Peripherals" });
  const end = drawer.getByText(/ 8\n/);
  await expect.element(end).not.toBeInTheDocument();
  await drawer.getByRole("button", { name: "Show 4 more lines..." }).click();
  await expect.element(end).toBeVisible();
  await drawer.getByRole("button", { name: "Hide" }).click();
  await expect.element(end).not.toBeInTheDocument();
});
