/*
 * Checks which printer `selectStatusForLabel` picks for a label, using a store with the real
 * reducers. The printers differ in status, so the status that comes back tells which one was
 * picked. The first test goes up the order of precedence step by step, and the second one keeps
 * the stocks of one size apart.
 */
import { expect, test } from "vitest";
import type { ManagedDevice } from "../../../peripherals/deviceManager/devices";
import { addDevice } from "../../../peripherals/state/deviceManager";
import { setCloudPrinters } from "../../../peripherals/state/printers";
import { rememberChoice } from "../../../printing/printers/usualPrinter";
import { rootReducers } from "../../../shell/store/rootReducers";
import { defaultPreferences } from "../../../state/settings/preferences";
import { selectDevicePreferences } from "../../../state/settings/selectors";
import { openStore } from "../../../testing/store";
import { selectStatusForLabel } from "./printerOfSize";

/**
 * A configured local printer for 2x1 labels without a status. What is in `more` comes last and so
 * replaces these values.
 */
const printer = (serial: string, more: Partial<ManagedDevice>): ManagedDevice => ({
  id: serial,
  serial,
  typeIds: { ZEBRA: serial },
  interfaces: ["WiFi"],
  connected: ["WiFi"],
  configuredPrinter: true,
  labelSize: "2x1",
  ...more,
});

test("a tile tells of the printer that a tap would print on", () => {
  const store = openStore(rootReducers);
  // Builds the selector anew and reads the current state, so each call sees the dispatches before
  // it.
  const status = (width: number, height: number) => selectStatusForLabel({ width, height })(store.state);
  store.dispatch(setCloudPrinters([{ id: "C", labelSize: "3x2", lastKnownStatus: "PRINTER_PAUSED" }]));
  // The cloud printer holds 3x2 labels only, so a 2x1 label has no status yet.
  expect([status(2, 1), status(3, 2)]).toEqual([undefined, "PRINTER_PAUSED"]);
  store.dispatch(addDevice(printer("first", { printerStatus: "PAPER_OUT" })));
  // The only printer of the size is picked without being the default or chosen.
  expect(status(2, 1)).toBe("PAPER_OUT");
  store.dispatch(addDevice(printer("default", { printerStatus: "READY", isDefault: true })));
  // With two printers of the size the default one wins, though it was added later.
  expect(status(2, 1)).toBe("READY");
  store.dispatch(rememberChoice("2x1", "first", defaultPreferences));
  // A remembered choice goes before the default, so the status is that of "first" again.
  expect(status(2, 1)).toBe("PAPER_OUT");
});

test("a printer that is chosen for one stock leaves the choice for another one alone", () => {
  const store = openStore(rootReducers);
  // Makes four printers of the same size, two for each stock, with serials such as "prep READY".
  for (const mediaProfile of ["prep", "freezer"])
    for (const printerStatus of ["READY", "PRINTER_PAUSED"] as const) {
      const serial = `${mediaProfile} ${printerStatus}`;
      store.dispatch(addDevice(printer(serial, { printerStatus, configuration: { mediaProfile } })));
    }
  // Starts from the preferences in the store, so a second choice builds on the first. With
  // `defaultPreferences` here the earlier choice would not be passed along.
  const choose = (serial: string) =>
    store.dispatch(rememberChoice("2x1", serial, selectDevicePreferences(store.state)));
  const statuses = () =>
    ["prep", "freezer"].map((id) =>
      selectStatusForLabel({ width: 2, height: 1, media: { id } })(store.state),
    );
  // Two printers fit each stock and none is the default or chosen, so no status is given.
  expect(statuses()).toEqual([undefined, undefined]);
  choose("prep READY");
  choose("freezer PRINTER_PAUSED");
  expect(statuses()).toEqual(["READY", "PRINTER_PAUSED"]);
  choose("prep PRINTER_PAUSED");
  // Only the choice for "prep" has changed. The second status is still that of "freezer
  // PRINTER_PAUSED".
  expect(statuses()).toEqual(["PRINTER_PAUSED", "PRINTER_PAUSED"]);
});
