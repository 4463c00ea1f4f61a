/*
 * Checks what people read about their probe: the prompt, the header, the shown value, and the
 * obstacle when no probe can be found. The three tables call plain functions with `settling` and a
 * few changes spread over it, so a row names only what differs. The last test instead runs a store
 * with the probe manager, switches the simulated Bluetooth and location off and on, and reads the
 * obstacle from the state.
 */
import { expect, onTestFinished, test } from "vitest";
import { testBluetoothLowEnergy } from "../../platform/bluetoothLowEnergy/index.node";
import { driveClock } from "../../testing/clock";
import { openProbeStore } from "../../testing/probe.node";
import { PROBE_MEASUREMENT_TYPE } from "../probes/constants";
import { startProbeManager, updateProbeManualSelect } from "../state/probeActions";
import { getHeader, getPrompt, getShownValue, type ProbeStatus, selectObstacle } from "./probeStatus";

const time = driveClock();

const info = { name: "CA-Probe", manufacturer: "", model: "" };
/**
 * A connected thermometer that reads 3.0°C, has not settled and has recorded no points yet. The
 * rows build on it, so a change here alters the result of each row that does not override the
 * field.
 */
const settling: ProbeStatus = {
  hasProbe: true,
  info,
  serial: "0417",
  temperature: "3.0°C",
  tpm: undefined,
  flag: undefined,
  isBusy: false,
  measurementType: PROBE_MEASUREMENT_TYPE.TEMPERATURE,
  currentTemperatureType: "FAHRENHEIT",
  isStable: false,
  multipointCheckCount: 0,
  awaitsChange: false,
  awaitsJCurve: false,
  isRecordInProgress: false,
  obstacle: undefined,
  mustBeChosen: false,
};
const none = { hasProbe: false, info: undefined, temperature: null };
/**
 * The temperature is missing but `tpm` is there, which is enough for a reading to count as
 * available: `isProbeReadingNotAvailable` wants both to be missing.
 */
const oil = { measurementType: PROBE_MEASUREMENT_TYPE.OIL, temperature: null, tpm: 12.5 };
/** An oil tester that says by itself when it has measured. */
const handle = { ...oil, info: { ...info, withCustomStabilization: true }, flag: "IDLE" };

const F = "FAHRENHEIT";

// In `getPrompt` the first check that matches wins, and several rows hold that order in place.
// Acidity is refused before anyone is told to turn on a probe, and a recorded food asks for the
// probe to be removed although `isStable` is true. One recorded point gives "Recorded 1 of 4", but
// once the probe is stable the button comes first.
test.each<[what: string, unit: string | undefined, changes: Partial<ProbeStatus>, prompt: string]>([
  ["a record that is saved", "PH", { isRecordInProgress: true }, " "],
  ["acidity", "PH", none, "PH NOT SUPPORTED"],
  ["no probe", F, none, "TURN ON PROBE"],
  ["a probe without a word", F, { temperature: null }, "TURN ON PROBE"],
  ["oil with a thermometer", "TPM", {}, "Use oil probe"],
  ["oil", "TPM", oil, "Recording"],
  ["oil before the button", "TPM", handle, "Press play button on probe"],
  ["oil after the button", "TPM", { ...handle, isBusy: true }, "Recording"],
  ["food with an oil tester", F, oil, "Use temperature probe"],
  ["a probe asleep", F, { temperature: "sleeping" }, "WAKE PROBE"],
  ["a weak battery", F, { temperature: "NaN°C" }, "CHECK PROBE"],
  ["a recorded food", F, { awaitsChange: true, isStable: true }, "REMOVE PROBE"],
  ["the way to the next", F, { awaitsChange: true, awaitsJCurve: true }, "INSERT PROBE"],
  ["the first of some points", F, { multipointCheckCount: 1 }, "Recorded 1 of 4"],
  ["a probe that settles", F, {}, "STABILIZING"],
  ["a probe that has settled", F, { isStable: true, multipointCheckCount: 1 }, "PRESS BUTTON TO RECORD"],
])("%s: %s", (_what, unit, changes, prompt) =>
  expect(getPrompt({ ...settling, ...changes }, unit).text).toBe(prompt),
);

// The oil tester without a flag is still connecting although it has a `tpm`, since a probe with
// its own stabilization counts as silent until its flag arrives. With an empty serial the blank
// after the name stays, hence "CA-Probe ".
test.each<[Partial<ProbeStatus>, text: string, icon: string]>([
  [none, "Probe not connected", "bluetooth-off"],
  [{ temperature: null }, "Connecting...", "bluetooth"],
  [{ ...handle, flag: undefined }, "Connecting...", "bluetooth"],
  [{}, "CA-Probe 0417", "bluetooth"],
  [{ ...oil, serial: "" }, "CA-Probe ", "bluetooth"],
  [{ temperature: "sleeping" }, "Probe sleeping", "sleep"],
  [{ temperature: "NaN°C" }, "Probe: Low Battery", "battery-alert"],
])("with %j people read %s", (changes, text, icon) =>
  expect(getHeader({ ...settling, ...changes })).toMatchObject({ text, icon }),
);

// The 3.0°C of `settling` becomes 3 × 9 / 5 + 32 = 37.4 for an item in Fahrenheit. Without a unit
// the `currentTemperatureType` decides, which is Fahrenheit here too. The 12.5 of `handle` is held
// back until `isBusy` is true.
test.each<[unit: string | undefined, Partial<ProbeStatus>, shown: object]>([
  [F, {}, { value: 37.4, unit: F }],
  ["CELSIUS", {}, { value: 3, unit: "CELSIUS" }],
  [undefined, {}, { value: 37.4, unit: F }],
  [F, { temperature: "sleeping" }, { unit: F }],
  [F, none, { unit: F }],
  ["TPM", {}, { unit: "TPM" }],
  ["TPM", oil, { value: 12.5, unit: "TPM" }],
  ["TPM", { ...oil, tpm: Number.NaN }, { unit: "TPM" }],
  ["TPM", handle, { unit: "TPM" }],
  ["TPM", { ...handle, isBusy: true }, { value: 12.5, unit: "TPM" }],
])("an item in %s with %j shows %j", (unit, changes, shown) =>
  expect(getShownValue({ ...settling, ...changes }, unit)).toEqual(shown),
);

test("people are told when no probe can be found because Bluetooth or location is off", async () => {
  testBluetoothLowEnergy.set("BLE_POWERED_OFF");
  // Registered before the first check, so that Bluetooth is switched on again even if an assertion
  // fails.
  onTestFinished(() => testBluetoothLowEnergy.set("BLE_POWERED_ON"));
  const store = openProbeStore();
  store.dispatch(startProbeManager());
  // Advancing by 0 gives the tasks started by the dispatch a chance to run before the state is
  // read.
  await time.advance(0);
  // A function, because the obstacle has to be selected again from the current state after each
  // step.
  const obstacle = () => selectObstacle(store.state);
  expect(obstacle()).toBe("Bluetooth appears to be off on this device.");
  testBluetoothLowEnergy.set("BLE_POWERED_ON");
  await time.advance(0);
  expect(obstacle()).toBeUndefined();

  testBluetoothLowEnergy.switchLocation(false);
  onTestFinished(() => testBluetoothLowEnergy.switchLocation(true));
  // For Bluetooth the test only lets the clock run after a switch. For location it also opens the
  // chooser again each time before it reads the obstacle.
  const openChooser = async () => {
    store.dispatch(updateProbeManualSelect(true));
    await time.advance(0);
  };
  await openChooser();
  expect(obstacle()).toBe("Turn on location in the system's settings to find Bluetooth devices.");
  testBluetoothLowEnergy.switchLocation(true);
  await openChooser();
  expect(obstacle()).toBeUndefined();
});
