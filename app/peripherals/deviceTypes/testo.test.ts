/*
 * Runs the probe's operations through a device manager whose BLE interface is made up and whose
 * clock the tests move. The interface answers from `values` and records written units in
 * `written`, and `ask` starts an operation by its name. These three are set anew before each test,
 * so a test fills `values` first and then asks.
 */
import { call } from "typed-redux-saga";
import { beforeEach, expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { addDevice } from "../deviceManager/addDevice";
import type { DeviceMessage } from "../deviceManager/messages";
import { madeUpInterface, runDeviceManager } from "../deviceManager/testDeviceManager.node";
import { str2Hex } from "../hexText";
import { testo, TESTO_ACTIONS } from "./testo";

const time = driveClock(0);
let values: Record<string, string>;
let written: readonly string[];
let ask: (operation: string) => Promise<unknown>;

const probe = madeUpInterface({
  send: (_device, { code = "", body }: DeviceMessage) =>
    call(async () => {
      // A write needs no prepared value. A read without one throws, which is how a test makes a
      // probe fall silent.
      if (code === TESTO_ACTIONS.WRITE_TEMP_UNITS) written = [...written, body];
      else if (!(code in values)) throw new Error("No answer");
      return { iface: "BLE" as const, data: [str2Hex(values[code] ?? "")] };
    }),
});

beforeEach(async () => {
  values = {};
  written = [];
  const other = madeUpInterface();
  const manager = runDeviceManager({ USB: other, WiFi: other, BLE: probe, BT: other });
  await time.advance(0);
  const device = await manager.run(() => addDevice({ name: "MF-Handle 0042" }, ["BLE"]));
  ask = async (operation) => {
    const step = testo.saga?.[operation];
    if (!device || !step) throw new Error(`No ${operation}`);
    // The catch is attached before the clock moves, so a failure during that minute is already
    // handled.
    const outcome = manager.run(() => step(device.id)).catch(() => "failed");
    await time.advance(60_000);
    return outcome;
  };
  // Vitest runs a function returned from `beforeEach` after the test, which stops the manager.
  return manager.stop;
});

test.each([
  ["MF-Handle 12345", "12345"],
  ["MF-Handle 0042", "0042"],
  ["MF-Handle 12 kitchen", "12"],
  ["MF-Handle ", undefined],
  ["MF-Handle X1", undefined],
  ["mf-handle 12", undefined],
  ["Old MF-Handle 12", undefined],
  [undefined, undefined],
])("a device named %j has the number %j", (name, id) => expect(testo.resolver({ name })).toBe(id));

test("a probe tells of itself", async () => {
  const { FIRMWARE, MANUFACTURER, SERIAL, TEMPERATURE } = TESTO_ACTIONS;
  values = { [FIRMWARE]: "1.4", [MANUFACTURER]: "", [SERIAL]: "0042", [TEMPERATURE]: "21.5" };
  expect(await ask("getDeviceInfo")).toEqual({
    firmwareVersion: "1.4",
    manufacturer: "",
    serialNumber: "0042",
  });
  expect(await ask("getTemperature")).toEqual({ temperature: "21.5" });
});

test("the unit changes to the other one, and stays where it could not be read", async () => {
  // The empty answer is not "C", so it leads to "C" like "F" does.
  for (const [now, next] of [
    ["C", "F"],
    ["F", "C"],
    ["", "C"],
  ] as const) {
    values = { [TESTO_ACTIONS.READ_TEMP_UNITS]: now };
    expect(await ask("toggleTempUnits")).toBe(`Success. Units are now in ${next}`);
    expect(written.at(-1)).toBe(next);
  }
  values = {};
  // The three writes come from the loop above, as the failed read ends the operation before it
  // writes.
  expect([await ask("toggleTempUnits"), written.length]).toEqual(["failed", 3]);
});
