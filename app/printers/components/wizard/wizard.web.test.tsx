/*
 * Runs the printer setup wizard in a browser from the search for a printer to the saved record,
 * along Wi-Fi, Bluetooth, a plugged in printer and an IP address. The task that would talk to a
 * printer is mocked away, so the tests play its part by dispatching device, interface and
 * calibration actions to the store, then check which page follows. The screen records the writes,
 * which several tests compare at the end. beforeEach opens a fresh wizard, and awaiting closed
 * shows that it really went away.
 */
import { takeEvery } from "typed-redux-saga";
import { beforeEach, describe, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { PromisePortal } from "../../../components";
import { toGlobalId } from "../../../core/globalId";
import { dbManager } from "../../../database";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { addDevice, updateDevice } from "../../../peripherals/state/deviceManager";
import {
  addPrinter,
  setCalibrationState,
  setDiscoveryByIpStatus,
  stopCalibration,
  stopDiscoveryByIp,
} from "../../../peripherals/state/printers";
import { configWifi, notAvailable, updateInterfaceStatus } from "../../../peripherals/state/printerSetup";
import { updatePreferenceIn } from "../../../state/settings/deviceSettings";
import { failing } from "../../../testing/answers";
import { stopClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { PrinterSettingsModal } from "../settings/PrinterSettingsModal";

// The test says how far the printer has come.
vi.mock("../../../printing/tasks/printerSetup", () => ({ printerSetupSaga: function* () {} }));

/**
 * Exact, because a name otherwise matches as part of a longer one; choice leaves this out, so that
 * part of a radio's name is enough.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const choice = (name: string | RegExp) => page.getByRole("radio", { name });
const heading = (name: string) => page.getByRole("heading", { name });
const field = (name: string) => page.getByRole("textbox", { name, exact: true });

const found: PrinterDevice = {
  id: "found",
  name: "50J3",
  serial: "50J3",
  model: "ZD421",
  typeIds: { ZEBRA: "50J3" },
  interfaces: ["BLE"],
  connected: [],
};

let screen: TestScreen;
/**
 * Settles when the wizard closes, so a test that awaits it times out if the wizard stays open.
 */
let closed: Promise<unknown>;
const sent = (type: string) => screen.store.actions.filter((action) => action.type === type);

/** Those of the location's labels. */
let sizes: readonly string[];

// The sizes hold 2x1 twice, as two labels of one size would. The wizard has to offer it once, for
// a click on a name that two radios share fails.
beforeEach(() => {
  screen = drawScreen(null);
  sizes = ["2x1", "2x1", "3x2"];
  const getSortedLabelSizes = async () => sizes.map((size) => ({ size }));
  const connection = { getRepository: () => ({ getSortedLabelSizes }) };
  vi.spyOn(dbManager, "connections", "get").mockReturnValue({
    read: connection,
    write: connection,
  } as unknown as typeof dbManager.connections);
  // The task of the printers, without a printer.
  screen.store.runTask(function* () {
    // Marks the saved printer as configured, since savePrinter looks at this flag: without it a
    // second save would create the printer again instead of changing it.
    yield* takeEvery(addPrinter, ({ payload: { id, printer } }) => {
      screen.store.dispatch(updateDevice(id, { ...printer, configuredPrinter: true }));
    });
  });
  const created = { id: toGlobalId("Printer", "row-3"), name: "50J3", labelSize: "3x2" };
  screen.answers.createPrinter = { printer: created };
  screen.store.dispatch(addDevice(found));
  screen.signIn();
  closed = PromisePortal.showPortalAsync(PrinterSettingsModal);
});

const choosePrinter = async () => {
  await choice(/^50J3/).click();
  await button("Continue").click();
};

/** The calibration begins once the printer is saved. */
const calibrate = async () => {
  await button("Run printer calibration").click();
  await expect.element(heading("Calibrating the printer")).toBeVisible();
};

test("a printer joins the Wi-Fi network, and is saved with its place there", async () => {
  await button("Continue").click();
  await expect.element(page.getByText("Select a printer first.")).toBeVisible();
  await choosePrinter();
  expect(await findFlaws(document.body)).toEqual([]);
  // No interface is picked here: Wi-Fi is what Continue leads to by itself.
  await button("Continue").click();

  await button("Continue").click();
  await expect.element(page.getByText("Enter the password.")).toBeVisible();
  // By itself the first word is what systems say in place of a name.
  await field("Network").click();
  await userEvent.keyboard("Wi-Fi");
  await expect.element(field("Network")).toHaveValue("Wi-F");
  await userEvent.keyboard(" Kitchen");
  // A browser would fill in the saved account in spite of "off", and the printer get its password.
  await expect.element(field("Wi-Fi password")).toHaveAttribute("autocomplete", "one-time-code");
  await field("Wi-Fi password").fill("secret");
  await button("Continue").click();
  await expect.element(heading("Sharing Wi-Fi credentials with printer")).toBeVisible();
  expect(sent(configWifi.type)).toMatchObject([
    { payload: { printerId: "found", config: { ssid: "Wi-Fi Kitchen", password: "secret" } } },
  ]);
  // Plays a refusal by the printer. The wizard goes back to the form with the error and keeps the
  // password for another try.
  screen.store.dispatch(updateInterfaceStatus("WiFi", "WIFI_CONFIG_FAILED"));
  await expect.element(page.getByText("Something went wrong; check the credentials.")).toBeVisible();
  await expect.element(field("Wi-Fi password")).toHaveValue("secret");
  // Whoever comes next could have it shown.
  screen.signOut();
  await expect.element(field("Wi-Fi password")).toHaveValue("");
  screen.signIn();
  await field("Wi-Fi password").fill("secret");

  await button("Continue").click();
  // The address has to be in the store before the printer is saved, since savePrinter reads the
  // device anew and would otherwise send an empty one.
  screen.store.dispatch(updateDevice("found", { interfaces: ["BLE", "WiFi"], ipAddress: "10.0.0.9" }));
  screen.store.dispatch(updateInterfaceStatus("WiFi", "CONNECTED"));
  await expect.element(heading("Label size and calibration")).toBeVisible();
  await choice("2x1 inch").click();

  screen.answers.createPrinter = failing("disk full");
  await button("Skip calibration").click();
  await expect.element(page.getByText("Error saving printer to device. Please try again.")).toBeVisible();
  screen.answers.createPrinter = { printer: { id: toGlobalId("Printer", "row-3"), name: "50J3" } };
  await button("Skip calibration").click();
  await closed;
  // The manufacturer is the default of savePrinter, as the device names none, and the address is
  // the one that came with the network.
  expect(screen.writes.at(-1)).toMatchObject({
    name: "createPrinter",
    input: {
      labelSize: "2x1",
      isShared: true,
      ipAddress: "10.0.0.9",
      connectionType: '["BLE","WiFi"]',
      manufacturer: "Zebra",
    },
  });
  // However many tries it takes, it is one printer.
  expect(new Set(screen.writes.map(({ input }) => input.clientMutationId)).size).toBe(1);
});

test("over Bluetooth it is this device's alone, and is saved once", async () => {
  const allowBluetooth = (isAllowed: boolean) =>
    screen.store.dispatch(updatePreferenceIn(["printers", "bluetoothLowEnergy"], isAllowed));
  allowBluetooth(false);
  await choosePrinter();
  await expect.element(choice(/^Wi-Fi/)).toBeVisible();
  await expect.element(choice(/^Bluetooth/)).not.toBeInTheDocument();
  // Switched on while the page is shown, so the choice has to appear without opening the page
  // again.
  allowBluetooth(true);
  await choice(/^Bluetooth/).click();
  await button("Continue").click();
  await expect.element(heading("Pairing Bluetooth")).toBeVisible();
  screen.store.dispatch(updateInterfaceStatus("BLE", "FAILED"));
  await expect.element(page.getByText(/did not answer over Bluetooth/)).toBeVisible();
  await choice(/^Bluetooth/).click();
  await button("Continue").click();
  // Unlike FAILED, which led back to the choice of interface, this keeps the pairing page open and
  // offers another try.
  screen.store.dispatch(notAvailable("BLE"));
  await button("Try again").click();
  screen.store.dispatch(updateInterfaceStatus("BLE", "CONNECTED"));
  await expect.element(heading("Label size and calibration")).toBeVisible();
  // No size is preselected from 2x1 and 3x2, and without one neither button may save.
  for (const name of ["Run printer calibration", "Skip calibration"])
    await expect.element(button(name)).toBeDisabled();
  await choice("3x2 inch").click();
  await calibrate();
  // Leaves the calibration after the printer was created, so the next start has to change the
  // saved printer rather than create another.
  await userEvent.keyboard("{Escape}");
  await calibrate();
  screen.store.dispatch(setCalibrationState("FAILED"));
  screen.store.dispatch(stopCalibration());
  await button("Try again").click();
  screen.store.dispatch(setCalibrationState("DONE"));
  screen.store.dispatch(stopCalibration());
  await button("Done").click();
  await closed;
  // Calibration starts three times, but Try again only repeats it: the first start creates the
  // printer and the second changes it.
  expect(screen.writes.map(({ name }) => name)).toEqual(["createPrinter", "updatePrinter"]);
  expect(screen.writes[0]?.input).toMatchObject({ labelSize: "3x2", isShared: false });
});

test("a connection leads on, also when its status changes again at once", async () => {
  await choosePrinter();
  await choice(/^Bluetooth/).click();
  await button("Continue").click();
  await expect.element(heading("Pairing Bluetooth")).toBeVisible();
  // The clock stops only now, so that the steps before run in normal time and the two seconds of
  // success pass by command.
  const time = stopClock();
  screen.store.dispatch(updateInterfaceStatus("BLE", "CONNECTED"));
  await expect.element(heading("Bluetooth pairing complete")).toBeVisible();
  // CONNECT alone would bring up Try again, so the page has to remember the success.
  screen.store.dispatch(updateInterfaceStatus("BLE", "CONNECT"));
  await expect.element(button("Try again")).not.toBeInTheDocument();
  await time.advance(2000);
  await expect.element(heading("Label size and calibration")).toBeVisible();
});

test("one that is plugged in adds itself, and is told how its labels are", async () => {
  const change = (changes: Partial<PrinterDevice>) => screen.store.dispatch(updateDevice("found", changes));
  await expect.element(choice(/^50J3/)).toBeVisible();
  // With configuredPrinter set, the wizard skips the choice of interface and takes labelSize as
  // the chosen size.
  change({ interfaces: ["USB"], configuredPrinter: true, databaseId: "row-3", labelSize: "3x2" });
  await expect.element(choice("3x2 inch")).toBeChecked();
  // The click puts the focus on the radio, from which ArrowUp moves to 2x1, the size before 3x2.
  await choice("3x2 inch").click();
  await userEvent.keyboard("{ArrowUp}{Enter}");
  await expect.element(choice("2x1 inch")).toBeChecked();
  await calibrate();
  // No calibration state is sent in this test, so the outcome follows from printerStatus:
  // PAPER_OUT asks for labels, READY ends well.
  change({ printerStatus: "PAPER_OUT" });
  screen.store.dispatch(stopCalibration());
  await expect.element(page.getByText(/^50J3 has no labels left/)).toBeVisible();
  await button("Try again").click();
  change({ printerStatus: "READY" });
  screen.store.dispatch(stopCalibration());
  await expect.element(heading("Your printer is ready")).toBeVisible();
  // One write in spite of two tries, and an update, since the printer had saved itself before.
  expect(screen.writes).toMatchObject([{ name: "updatePrinter", input: { labelSize: "2x1" } }]);
});

describe("a printer that no search finds", () => {
  // The first address has three numbers and is refused. The second is accepted and read as
  // numbers, so 010 becomes 10, while the field keeps what was typed.
  const search = async () => {
    await button("Find using IP address").click();
    await field("IP Address").fill("10.0.0");
    await button("Continue").click();
    await expect.element(page.getByText(/^An address has four numbers/)).toBeVisible();
    await field("IP Address").fill("10.0.0.010");
    await button("Continue").click();
    await expect.element(heading("Looking for the printer at 10.0.0.10")).toBeVisible();
  };

  test("is added by its address, for the usual size if some labels have it", async () => {
    sizes = ["1x1", "2x1"];
    await search();
    screen.store.dispatch(addDevice({ ...found, id: "far", interfaces: ["WiFi"], ipAddress: "10.0.0.10" }));
    screen.store.dispatch(setDiscoveryByIpStatus("DONE"));
    screen.store.dispatch(stopDiscoveryByIp());
    // 1x1 is preselected when it is among the sizes; in the Bluetooth test it is not, and nothing
    // is chosen.
    await expect.element(choice("1x1 inch")).toBeChecked();
    await expect.element(button("Skip calibration")).toBeEnabled();
  });

  test("is still looked for when whoever began is signed out, until somebody gives it up", async () => {
    await search();
    screen.signOut();
    // The search stops without a result here, unlike in the other two tests, and the page must
    // neither go on nor close by itself.
    screen.store.dispatch(stopDiscoveryByIp());
    await button("Close").click();
    await button("Keep editing").click();
    await button("Change the address").click();
    await expect.element(field("IP Address")).toHaveValue("10.0.0.010");
    await userEvent.keyboard("{Escape}{Escape}");
    await button("Discard").click();
    await closed;
  });

  test("may not be there either", async () => {
    await search();
    screen.store.dispatch(setDiscoveryByIpStatus("NOT_FOUND"));
    screen.store.dispatch(stopDiscoveryByIp());
    await expect.element(page.getByText(/^No printer answers/)).toBeVisible();
    await button("Change the address").click();
    await expect.element(field("IP Address")).toHaveValue("10.0.0.010");
  });
});
