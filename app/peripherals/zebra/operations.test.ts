import { call } from "typed-redux-saga";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { testAlert } from "../../platform/alert/index.node";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import { driveClock } from "../../testing/clock";
import { addDevice } from "../deviceManager/addDevice";
import type { DeviceMessage } from "../deviceManager/messages";
import { madeUpInterface, runDeviceManager } from "../deviceManager/testDeviceManager.node";
import { ZebraErrors } from "../errors/groups";
import type { InterfaceKey } from "../interfaceTypes";
import { LINE_BREAK, PRINTER_DETAILS_TIMEOUT } from "./constants";
import {
  bleReset,
  getIpAddress,
  getMirrorLastError,
  getSignalStrength,
  getUptime,
  setWidthVar,
  unpause,
  updatePort,
} from "./operations";
import { getHostQuery, getPrinterDetails, getPrinterDPI } from "./settings";
import { calibrate, printAlignmentLabel, testPrint } from "./testPrints";
import { ZebraHostQueryTypes } from "./values";

const SERIAL = "D8J193512345";
const time = driveClock(0);
let manager: ReturnType<typeof runDeviceManager>;
let id: string;
/** What the printer was sent, and over what. */
let heard: string[];
/** Gives nothing where the printer has nothing to say. */
let answer: (body: string) => string | undefined | Promise<string>;

const speaking = (key: InterfaceKey) =>
  madeUpInterface({
    send: (_device, { body, waitForRead }: DeviceMessage) =>
      call(async () => {
        heard.push(`${key} ${body}`);
        const text = await answer(body);
        if (!waitForRead || text === undefined) return { iface: key };
        return { iface: key, data: [Buffer.from(text).toString("hex")] };
      }),
  });

beforeEach(async () => {
  heard = [];
  answer = () => undefined;
  manager = runDeviceManager({
    USB: speaking("USB"),
    WiFi: speaking("WiFi"),
    BLE: speaking("BLE"),
    BT: speaking("BT"),
  });
  await time.advance(0);
  const printer = { name: "Kitchen ^XZ line", serial: SERIAL, labelSize: "2x1", dpi: 203 };
  id = (await manager.run(() => addDevice(printer, ["WiFi", "BLE"])))?.id ?? "";
});
afterEach(() => {
  expect(manager.errors).toEqual([]);
  manager.stop();
});

/** Runs it while time passes. */
const run: typeof manager.run = async (step) => {
  let isOver = false;
  const result = manager.run(step).finally(() => (isOver = true));
  result.catch(() => {});
  for (let seconds = 0; !isOver && seconds < 120; seconds += 1) await time.advance(1000);
  return result;
};

test("settings are asked for a few at a time, and each answer has to be one", async () => {
  answer = (body) => {
    const names = Object.keys(JSON.parse(body.slice(2)) as object);
    return JSON.stringify(Object.fromEntries(names.map((name) => [name, name.length])));
  };
  const names = Array.from({ length: 12 }, (_, at) => "x".repeat(at + 1));
  expect(await run(() => getPrinterDetails(id, names))).toEqual(
    Object.fromEntries(names.map((name) => [name, name.length])),
  );
  expect(heard).toHaveLength(2);
  answer = () => "what?";
  await expect(run(() => getPrinterDetails(id, names))).rejects.toMatchObject({
    code: ZebraErrors.CODES.DETAILS_PARSE,
  });
  answer = () => new Promise(() => {});
  const start = time.now();
  await expect(run(() => getPrinterDetails(id, names))).rejects.toMatchObject({
    code: ZebraErrors.CODES.SEND_FAILED,
    vars: { timeout: true },
  });
  expect(time.now() - start).toBe(PRINTER_DETAILS_TIMEOUT);
});

test("a printer tells its resolution, and whether it cuts", async () => {
  answer = () =>
    '{"device.product_name":"ZD421","head.resolution.in_dpi":"300","ezpl.print_width":"1248","device.cutter_installed":"yes"}';
  const told = { model: "ZD421", dpi: 300, widthPx: 1248, cutterInstalled: true };
  expect(await run(() => getPrinterDPI(id))).toEqual(told);
  answer = () => "{}";
  expect(await run(() => getPrinterDPI(id))).toEqual({ cutterInstalled: false });
});

test("single values are read where they can be, and shown where somebody asked for them", async () => {
  answer = () => '"10.0.0.7"';
  expect(await run(() => getIpAddress(id))).toEqual({ res: "10.0.0.7" });
  expect(await run(() => getSignalStrength(id))).toEqual({ res: '"10.0.0.7"' });
  expect(heard.map((text) => text.slice(0, 4))).toEqual(["BLE ", "WiFi"]);
  await run(() => getMirrorLastError(id));
  expect(testAlert.take()).toEqual(['Firmware update error: "10.0.0.7"']);
  answer = () => '"2 days 03 hours 04 mins 05 secs"';
  expect(await run(() => getUptime(id))).toEqual({ res: 183_845 });
  answer = () => '"?"';
  expect(await run(() => getUptime(id))).toEqual({ err: "no data" });
  answer = () => undefined;
  expect(await run(() => getIpAddress(id))).toEqual({ err: "no data" });
  answer = () => `Serial number ${SERIAL}, page 1`;
  expect(await run(() => getHostQuery(id, ZebraHostQueryTypes.serialNumber))).toBe(SERIAL);
  answer = () => "none";
  await expect(run(() => getHostQuery(id, ZebraHostQueryTypes.serialNumber))).rejects.toThrow(
    "printer details",
  );
});

test("a test print comes over each way to the printer, and no name is taken for a command", async () => {
  const log = vi.fn();
  const printer = { name: "Kitchen ^XZ line", serial: SERIAL, labelSize: "2x1", dpi: 203 };
  manager.store.dispatch(updatePreferenceIn(["printers", "bluetoothLowEnergy"], false));
  await run(() => testPrint(id, printer, log));
  expect(heard).toHaveLength(1);
  manager.store.dispatch(updatePreferenceIn(["printers", "bluetoothLowEnergy"], true));
  await run(() => testPrint(id, { ...printer, name: SERIAL }, log));
  expect(heard.map((body) => /\^FD([^^]*)/.exec(body)?.[1])).toEqual([
    ["Kevra test print over WiFi", "Kitchen  XZ line", SERIAL, "2x1\n"].join(LINE_BREAK),
    ["Kevra test print over WiFi", SERIAL, "2x1\n"].join(LINE_BREAK),
    ["Kevra test print over BLE", SERIAL, "2x1\n"].join(LINE_BREAK),
  ]);
  expect(log).toHaveBeenLastCalledWith("TestPrint", { deviceId: id, interface: "BLE" });
});

test("a command that fails says so, and one on which nothing depends does not", async () => {
  const log = vi.fn();
  answer = () => Promise.reject(new Error("no line"));
  for (const [name, step] of [
    ["Calibrate error", () => calibrate(id, log)],
    ["Alignment label print error", () => printAlignmentLabel(id, log)],
  ] as const) {
    await expect(run(step)).rejects.toThrow("Could not send");
    expect(log).toHaveBeenLastCalledWith(name, expect.objectContaining({ deviceId: id }));
  }
  await expect(run(() => unpause(id))).rejects.toThrow("Could not send");
  expect(await run(() => updatePort(id, 6101))).toMatchObject({ err: { name: "ErrorCode" } });
  expect(await run(() => setWidthVar(id, { labelSize: "2x1" }, "WiFi"))).toBeUndefined();
  expect(heard.at(-1)).toContain('"ezpl.print_width" "406"');
  answer = () => new Promise(() => {});
  await expect(run(() => bleReset(id))).rejects.toThrow("timeout");
});
