/*
 * Checks the printer selectors against a store built from the reducers for devices, settings,
 * printers, set-up and connectivity. The store tests dispatch actions through open and compare
 * what the selectors return, so reducers and selectors are tested together. Printers of this
 * device enter through addDevice, those of others through setCloudPrinters, and both can carry the
 * same serial number. The last test calls the label size helpers without a store.
 */
import type { Action } from "redux";
import { expect, test } from "vitest";
import { createDynamicStore } from "../../core/store/dynamicStore";
import { deviceSettingsReducer } from "../../state/settings/deviceSettings";
import { syncInfoReducer, updateSyncItem } from "../../state/syncInfo";
import type { ManagedDevice } from "../deviceManager/devices";
import { checkIsValidLabelSize, getLabelSize } from "../printers/labelSize";
import { allPrintersSelector } from "./commonPrinters";
import { selectConfiguredPrinters, selectPrintersByConfiguredInterfaces } from "./configuredPrinters";
import { addDevice, deviceManagerReducer, initInterfaceFailed, updateDevice } from "./deviceManager";
import { selectPrinterConnectionStatus } from "./printerConnections";
import { printersReducer, setCloudPrinters } from "./printers";
import { getOrderedPrintersByLabelSize, selectPrinterStatusMap } from "./printersBySize";
import { printerSetupReducer, updateInterfaceStatus } from "./printerSetup";

/**
 * The id doubles as the serial number, so expectations can name printers by id. Changes are spread
 * last and replace whole fields: a new configuration loses the 2x1 label size unless it repeats
 * it.
 */
const printer = (id: string, changes: Partial<ManagedDevice> = {}): ManagedDevice => ({
  id,
  serial: id,
  typeIds: { ZEBRA: id },
  interfaces: ["WiFi"],
  connected: [],
  configuredPrinter: true,
  configuration: { labelSize: "2x1" },
  ...changes,
});
const open = (...actions: readonly Action[]) => {
  const store = createDynamicStore({
    reducers: {
      deviceManager: deviceManagerReducer,
      deviceSettings: deviceSettingsReducer,
      printers: printersReducer,
      printerSetup: printerSetupReducer,
      syncInfo: syncInfoReducer,
    },
    middleware: [],
    onUncaughtError: () => {},
  });
  for (const action of actions) store.dispatch(action);
  return store;
};

/**
 * The second one shares its serial number with the local printer kitchen but has another id and
 * label size, so the tests can tell merging by serial from grouping by size.
 */
const cloudPrinters = setCloudPrinters([
  { id: "far", serial: "far", name: "Bar", labelSize: "2x1", lastKnownStatus: "PAPER_OUT" },
  { id: "same", serial: "kitchen", labelSize: "3x2" },
]);

test("printers of this device and of others are shown alike, each once", () => {
  const found = printer("found", { configuredPrinter: false });
  const store = open(
    addDevice(printer("kitchen", { printerName: "Kitchen" })),
    addDevice(found),
    cloudPrinters,
  );
  const all = allPrintersSelector(store.getState());
  // Two of four printers remain: found is not configured, and same repeats the serial number of
  // kitchen, so the local one stands for both. toMatchObject also compares the array's length.
  expect(all).toMatchObject([
    { isCloudPrinter: false, name: "Kitchen", status: "UNKNOWN", labelSize: "2x1", horizontalOffset: 0 },
    { isCloudPrinter: true, name: "Bar", status: "PAPER_OUT" },
  ]);
  const configured = selectConfiguredPrinters(store.getState());
  // Writes the name that is already there. toBe then demands the very same list, so an update
  // without a real change must not yield a new one.
  store.dispatch(updateDevice("kitchen", { printerName: "Kitchen" }));
  expect(selectConfiguredPrinters(store.getState())).toBe(configured);
});

test("for each label size the preferred printer comes first, and this device's before others", () => {
  const bar = printer("bar");
  const store = open(addDevice(printer("kitchen")), addDevice(bar), cloudPrinters);
  const serials = (sizes: ReturnType<typeof getOrderedPrintersByLabelSize>) =>
    Object.fromEntries(Object.entries(sizes).map(([size, list]) => [size, list.map(({ serial }) => serial)]));
  expect(serials(selectPrinterStatusMap(store.getState()))).toEqual({
    "2x1": ["kitchen", "bar", "far"],
    "3x2": ["kitchen"],
  });
  const unsized = { id: "unsized", serial: "unsized" };
  const printers = [printer("kitchen"), unsized, bar];
  // The serials in the third argument decide: bar has place 0, while kitchen isn't listed and gets
  // place 1. The printer without a label size drops out.
  expect(serials(getOrderedPrintersByLabelSize(printers, undefined, { "2x1": ["bar"] }))).toEqual({
    "2x1": ["bar", "kitchen"],
  });
  store.dispatch(updateDevice("bar", { isDefault: true }));
  expect(serials(selectPrinterStatusMap(store.getState()))["2x1"]).toEqual(["bar", "kitchen", "far"]);
});

test("a set-up says more of a connection than whether it stands", () => {
  const store = open(addDevice(printer("p", { interfaces: ["USB", "WiFi"], connected: ["WiFi"] })));
  const status = () => selectPrinterConnectionStatus(store.getState(), "p");
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  expect(status()).toEqual({
    USB: "NOT_CONNECTED",
    WiFi: "CONNECTED",
    BT: "NOT_DISCOVERED",
    BLE: "NOT_DISCOVERED",
  });
  // An attempt under way replaces CONNECTED for WiFi, and shows for BT although the printer
  // doesn't list that interface. FAILED for BLE leaves NOT_DISCOVERED.
  for (const key of ["WiFi", "BT"] as const) store.dispatch(updateInterfaceStatus(key, "CONNECTING"));
  store.dispatch(updateInterfaceStatus("BLE", "FAILED"));
  expect(status()).toMatchObject({ WiFi: "CONNECTING", BT: "CONNECTING", BLE: "NOT_DISCOVERED" });
  // BT reads CONNECTING by now, yet the printer doesn't count as configured for it, since its
  // interfaces are USB and WiFi.
  expect(selectPrintersByConfiguredInterfaces(store.getState(), ["BT"])).toEqual([]);
  expect(selectPrintersByConfiguredInterfaces(store.getState(), ["WiFi"])).toHaveLength(1);
  store.dispatch(updateSyncItem("connectivityStatus", "cellular"));
  store.dispatch(initInterfaceFailed("BLE", new Error("off")));
  expect(status()).toMatchObject({ WiFi: "NOT_AVAILABLE", BT: "NOT_AVAILABLE", BLE: "NOT_AVAILABLE" });
  expect(selectPrinterConnectionStatus(store.getState(), "nobody")).toBeUndefined();
});

test("label sizes are written as printers know them", () => {
  expect([getLabelSize(2.25, 1.25), getLabelSize(2)]).toEqual(["2.25x1.25", "2"]);
  expect(["2x1", "2", "2x", "0x1", "x", ""].map(checkIsValidLabelSize)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
});
