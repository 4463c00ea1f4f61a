/*
 * Drives the probe tasks through a simulated adapter, simulated probes and a test clock, and
 * checks which probe becomes current, when a temperature may be recorded and when it is recorded
 * without a press. A test usually brings probes near, opens an item with measure, starts the
 * manager and advances the clock, because searches, set-up and settling happen only as that time
 * passes. Results are read from selectors or from the log of dispatched actions. Each test gets a
 * new store, but the simulated adapter is imported once for all of them, so a test that switches
 * it off must switch it on again.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { BLE_DEVICE_DISCOVER, bluetoothLowEnergy } from "../../platform/bluetoothLowEnergy";
import { testBluetoothLowEnergy } from "../../platform/bluetoothLowEnergy/index.node";
import { userLoginDone } from "../../state/auth/personAuth";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import { driveClock } from "../../testing/clock";
import { layNear } from "../../testing/nearby.node";
import { ana } from "../../testing/people";
import { bringProbe, openProbeStore } from "../../testing/probe.node";
import { PREFERENCES_KEY_PATH, PROBE_GROUP_ID } from "../probes/constants";
import { getDeviceConfigForName } from "../probes/models";
import type { ProbeItem } from "../probes/Probe";
import {
  connectToDevice,
  initializeBle,
  isBLEPoweredOn,
  isDeviceConnected,
  selectGroup,
  setMtuSize,
} from "../state/ble";
import {
  chooseProbe,
  pushInteractionValueToHistory,
  recordProbeTemperature,
  setLastRecordedTemperature,
  setStabilizationDisabled,
  setStabilizationNumberOfSeconds,
  setStabilizationSensitivity,
  startProbeManager,
  stopProbeManager,
  storeCharacteristicValue,
  updateCurrentItem,
  updatePeriodicFlag,
  updateProbeManualSelect,
  updateTemperatureType,
} from "../state/probeActions";
import {
  selectAwaitsOtherFood,
  selectIsAutoRecordOn,
  selectIsRecordingAllowed,
  selectProbeIsStable,
} from "../state/probeRules";
import {
  connectAttemptFlagSelector,
  currentTempSelector,
  getPreferenceSelectorForKeypath,
  isCurrentProbeConnected,
  periodicFlagSelector,
  selectCurrentProbe,
  selectJCurve,
  selectLastRecordedTemp,
  selectRecordingEndTimestamp,
  selectStabilizationComparisons,
} from "../state/probeSelectors";

/**
 * Nothing here waits in real time. An advance of 0 passes no time but lets work that is already
 * due run, which is why it stands between a dispatch and a check of its effect.
 */
const time = driveClock();
/** Milliseconds that a probe needs to be set up, and to settle in other food. */
const [SET_UP, SETTLED] = [2000, 15_000];
/**
 * The literal type keeps measures as "oil" instead of widening it to a string. The name matters as
 * much as the kind, since a found device is matched to its configuration by name.
 */
const oilTester = { deviceUuid: "tester", name: "Oil-Tester", measures: "oil" } as const;

let store: ReturnType<typeof openProbeStore>;
// The returned function runs after each test and fails it if a task has thrown unnoticed. A test
// that provokes failures has to take them out of store.errors itself.
beforeEach(() => {
  store = openProbeStore();
  return () => expect(store.errors).toEqual([]);
});

/**
 * The configuration comes from the name and not from the simulated device, so the default suits
 * only thermometers. For the oil tester its own name has to be passed.
 */
const choose = (deviceUuid: string, name = "CA-Probe") =>
  store.dispatch(chooseProbe({ deviceUuid, device: getDeviceConfigForName(name) }));
/**
 * Undefined stands for no current probe, which is what tests expect while one is lost or still
 * being looked for.
 */
const current = () => selectCurrentProbe(store.state).deviceUuid;
/** Acts when the probe is connected and has sent nothing yet. */
const duringSetUp = (deviceUuid: string, act: () => unknown) => {
  // The listener removes itself before it acts. The act dispatches, which would run the listener
  // again while the same probe is still current, and so without end.
  const stop = store.subscribe(() => {
    if (current() !== deviceUuid) return;
    stop();
    act();
  });
};
/**
 * Logs a person in and opens an item. The given fields come last and so override the unit. Without
 * an id the item stays "item", so a second call changes the template of the same item, while
 * another id means going on to the next one.
 */
const measure = (item: Partial<ProbeItem["itemTemplate"]> & object, id = "item") => {
  store.dispatch(userLoginDone(ana));
  store.dispatch(updateCurrentItem({ id, itemTemplate: { unit: "FAHRENHEIT", ...item } }));
};
/** Some thermometers mark a temperature that has settled. */
const saySettled = (temperature: string) => {
  // Writes the value straight into the store under the current probe's temperature characteristic,
  // without going through the simulated device. The Z after the unit is the mark: 3.0°C becomes
  // "3.0°CZ".
  const { characteristic = "" } = selectCurrentProbe(store.state).device?.interactions.TEMPERATURE ?? {};
  store.dispatch(storeCharacteristicValue(characteristic, `${temperature}Z`));
};
/**
 * Reads the whole log since the store was opened and removes nothing from it. A test that cares
 * about new records only must remember the earlier length. Values from a press end in S, those
 * recorded by themselves don't, and oil gives plain numbers.
 */
const takeRecords = () =>
  store.actions.filter(recordProbeTemperature.match).map(({ payload }) => payload.temperature);

// The store keeps degrees Celsius whatever the probe displays. Here 75 °C is shown as 75 × 9 / 5 +
// 32 = 167 °F until the temperature type changes, and currentTempSelector gives "75.0°C".
test("a probe nearby is found, set up for the unit that is measured, and settles in food", async () => {
  const probe = bringProbe();
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  expect(isCurrentProbeConnected(store.state)).toBe(true);
  expect(selectCurrentProbe(store.state).device?.info.SERIAL).toBe("30343137");
  probe.set({ surroundings: 75 });
  await time.advance(SETTLED);
  expect([currentTempSelector(store.state), selectProbeIsStable(store.state)]).toEqual(["75.0°C", true]);
  expect(probe.display).toBe("167.0 °F");
  store.dispatch(updateTemperatureType("CELSIUS"));
  await time.advance(0);
  expect(probe.display).toBe("75.0 °C");

  // Being stable is not kept once it is reached: a drifting value takes it back within three
  // seconds. Taking the probe away must clear the temperature too, or an old value would seem to
  // be current.
  probe.set({ drifts: true });
  await time.advance(3000);
  expect(selectProbeIsStable(store.state)).toBe(false);
  probe.takeAway();
  await time.advance(0);
  expect([current(), currentTempSelector(store.state)]).toEqual([undefined, null]);
  bringProbe();
  await time.advance(SET_UP);
  expect(current()).toBe("probe");
});

test("a probe goes on measuring after the tasks around it have failed", async () => {
  const probe = bringProbe();
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  // Only the next call throws; the calls after it reach the real method again. So each failure
  // hits one task once, and what follows shows whether the work has recovered.
  const fail = (what: "setMtu" | "getDiscoveredDevices") =>
    vi.spyOn(bluetoothLowEnergy, what).mockImplementationOnce(() => {
      throw new Error("The radio is gone");
    });
  fail("setMtu");
  store.dispatch(setMtuSize({ deviceUuid: "probe", size: 100 }));
  await time.advance(1000);
  probe.set({ surroundings: 75 });
  await time.advance(SETTLED);
  expect(currentTempSelector(store.state)).toBe("75.0°C");
  // The state must still follow the adapter after its saga has failed, so power is switched off
  // and on once. It has to be on again before the rest of the test.
  testBluetoothLowEnergy.set("BLE_POWERED_OFF");
  expect(isBLEPoweredOn(store.state)).toBe(false);
  testBluetoothLowEnergy.set("BLE_POWERED_ON");

  // The discoverer calls getDiscoveredDevices once as it starts, so the failure is prepared first
  // and the manager is then stopped and started to run into it.
  fail("getDiscoveredDevices");
  store.dispatch(stopProbeManager());
  store.dispatch(startProbeManager());
  await time.advance(SETTLED);
  expect(currentTempSelector(store.state)).toBe("75.0°C");
  probe.takeAway();
  await time.advance(0);
  expect(current()).toBeUndefined();
  // Taking the errors out with splice leaves the list empty for the check after the test. Their
  // order is that of the two provoked failures.
  expect(store.errors.splice(0)).toMatchObject([
    { failingSaga: "bleRootSaga" },
    { failingSaga: "probeManager" },
  ]);
});

// With the chooser open, probes are listed but none is taken, so current stays undefined until
// somebody chooses. Three choices without any time between them must end with the last one, and
// the connections begun for the others must be gone.
test("the newest choice wins, and a probe that was chosen during its set-up is set up anew", async () => {
  const probes = ["one", "two", "three"].map((deviceUuid) => bringProbe({ deviceUuid }));
  store.dispatch(startProbeManager());
  store.dispatch(updateProbeManualSelect(true));
  await time.advance(SET_UP);
  expect([current(), selectGroup(store.state, PROBE_GROUP_ID)]).toEqual([undefined, ["one", "two", "three"]]);
  choose("one");
  choose("two");
  choose("three");
  await time.advance(SET_UP);
  expect(current()).toBe("three");
  // The probes that were not chosen are free for other devices.
  expect(["one", "two"].filter((id) => isDeviceConnected(store.state, id))).toEqual([]);
  store.dispatch(updateProbeManualSelect(false));

  // The second choice of the same probe falls into its set-up. If it were ignored or stopped the
  // work halfway, no temperature would arrive; 21.0°C is what an untouched probe reads.
  duringSetUp("one", () => choose("one"));
  choose("one");
  await time.advance(SET_UP);
  expect(currentTempSelector(store.state)).toBe("21.0°C");
  // Choosing a probe that is already set up must not connect it once more, so the number of
  // connect actions is kept and compared. The connect flag has to be down at the end, since
  // periodic searches wait while it is set.
  const connections = store.actions.filter(connectToDevice.match).length;
  choose("one");
  await time.advance(SET_UP);
  expect(store.actions.filter(connectToDevice.match)).toHaveLength(connections);
  expect(connectAttemptFlagSelector(store.state)).toBe(false);
  expect(probes).toHaveLength(3);
});

// The two halves enclose the waiting time. After 15 seconds the other probe, though near, is not
// taken yet; after 2 × 15 + 2 = 32 seconds it is connected and set up. In between, the lost probe
// gets its place back within the usual two seconds.
test("a lost probe has time to come back before another one measures in its place", async () => {
  const probe = bringProbe();
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  bringProbe({ deviceUuid: "other" });
  probe.takeAway();
  await time.advance(SETTLED);
  expect(current()).toBeUndefined();
  const again = bringProbe();
  await time.advance(SET_UP);
  expect(current()).toBe("probe");
  again.takeAway();
  await time.advance(2 * SETTLED + SET_UP);
  expect(current()).toBe("other");
});

test("whoever comes back gets the last thermometer, and another one only after a while without it", async () => {
  const probe = bringProbe();
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  for (const kind of [{ deviceUuid: "other" }, oilTester]) bringProbe(kind);
  measure({ unit: "TPM" });
  await time.advance(2 * SET_UP);
  expect(current()).toBe("tester");
  store.leavePage();
  // Turned off and on, it is the last that is found.
  probe.takeAway();
  // Lays the same probe near again and keeps the function that takes it away, which is needed for
  // the second absence below.
  const takeAway = layNear(probe);
  await time.advance(60_000);
  store.comeBack();
  await time.advance(SET_UP);
  expect(current()).toBe("probe");
  store.leavePage();
  takeAway();
  store.comeBack();
  // After 15 seconds nothing has replaced the missing thermometer; after 30 the other one has. The
  // oil tester is near as well but is not the one that steps in.
  await time.advance(SETTLED);
  expect(current()).toBeUndefined();
  await time.advance(SETTLED);
  expect(current()).toBe("other");
  // Whoever only looks at the list keeps it.
  store.leavePage();
  store.comeBack();
  await time.advance(SET_UP);
  expect(current()).toBe("other");
});

// Each row gives the words for the title, the change that takes the thermometer out of use, and
// the probe that should be current at the end.
test.each([
  ["another thermometer is chosen", () => choose("other"), "other"],
  ["oil was measured for a while", () => measure({ unit: "TPM" }, "oil"), "probe"],
])("food into which a thermometer came is not recorded by itself after %s", async (_, change, next) => {
  const probe = bringProbe();
  // Both thermometers are in food of 3 degrees, so changing between them brings no change of
  // temperature that could pass for new food. The tester's 12 belongs to oil.
  bringProbe(oilTester).set({ surroundings: 12 });
  bringProbe({ deviceUuid: "other" }).set({ surroundings: 3 });
  measure({});
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  probe.set({ surroundings: 3 });
  await time.advance(SETTLED);
  change();
  await time.advance(25_000);
  measure({ autoRecordAlways: true }, "next");
  await time.advance(SETTLED);
  // Even the thermometer's own mark must not start a record here. Recording stays allowed, so a
  // press would still work; only the automatic record is held back.
  saySettled("3.0°C");
  await time.advance(1000);
  expect([current(), selectIsRecordingAllowed(store.state), takeRecords()]).toEqual([next, true, []]);
});

/** The probes that other devices can't connect. */
async function findHeld(): Promise<readonly unknown[]> {
  // Asks the platform for the devices it knows and collects those reported as connected. Nothing
  // is dispatched, so asking doesn't disturb the manager. The clock advances by 0 before the
  // listener goes, so that the reports can arrive.
  const held: unknown[] = [];
  const stop = bluetoothLowEnergy.subscribe(
    BLE_DEVICE_DISCOVER,
    ({ payload: { connected, deviceUuid } }) => connected && held.push(deviceUuid),
  );
  bluetoothLowEnergy.getDiscoveredDevices();
  await time.advance(0);
  stop();
  return held;
}

// Nine seconds after leaving the connection is still held, and eleven seconds after the second
// leave it is gone. Coming back in between must also cancel the release, or the probe would be
// dropped while people are measuring.
test("a probe is free for other devices ten seconds after people have left, unless they come back", async () => {
  bringProbe();
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  store.leavePage();
  await time.advance(9000);
  expect(await findHeld()).toEqual(["probe"]);
  store.comeBack();
  await time.advance(SETTLED);
  expect([currentTempSelector(store.state), await findHeld()]).toEqual(["21.0°C", ["probe"]]);

  // A choice right after coming back must free the former probe at once instead of leaving two
  // connections open.
  bringProbe({ deviceUuid: "other" });
  store.leavePage();
  store.comeBack();
  choose("other");
  await time.advance(SET_UP);
  expect(await findHeld()).toEqual(["other"]);
  // Also one that was only being connected.
  choose("probe");
  store.leavePage();
  await time.advance(11_000);
  expect(await findHeld()).toEqual([]);
});

// The second column is what may be recorded without a press: nothing for a substitute the device
// took by itself, and 3.0°C for one that people chose. The third column is the act that makes this
// difference.
test.each([
  ["the device has taken", [], () => {}],
  ["people have chosen", ["3.0°C"], () => choose("other")],
])("a thermometer that %s in place of the last one records %j before a press", async (_, itself, act) => {
  const probe = bringProbe();
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  probe.takeAway();
  const other = bringProbe({ deviceUuid: "other" });
  act();
  // Thirty seconds are enough for the wait for the lost probe to run out, so that in the first row
  // the other one is taken without a choice.
  await time.advance(2 * SETTLED);
  measure({ autoRecordAlways: true });
  other.set({ surroundings: 3 });
  await time.advance(SETTLED);
  // Only the first record is compared, so how often the same value is recorded again doesn't
  // matter.
  expect([current(), selectIsRecordingAllowed(store.state), takeRecords().slice(0, 1)]).toEqual([
    "other",
    true,
    itself,
  ]);

  // The press confirms the substitute. From then on it records the next food by itself in both
  // rows, at 60 degrees or slightly below, as the reading may still be climbing.
  other.press();
  await time.advance(1000);
  expect(takeRecords()).toContain("3.0°CS");
  store.dispatch(setLastRecordedTemperature({ deviceUuid: "other", temperature: "3.0°CS" }));
  measure({ autoRecordAlways: true }, "next");
  other.set({ surroundings: 60 });
  await time.advance(SETTLED);
  expect(takeRecords().at(-1)).toMatch(/^(60.0|59.\d)°C$/);
});

// A probe of the wrong kind is better than none, so the tester is taken as long as it is alone. It
// gives way once a fitting one is near, and a choice by people outweighs both rules.
test("a probe that can't measure the item makes room for one that can, unless people have chosen it", async () => {
  bringProbe(oilTester);
  measure({});
  store.dispatch(startProbeManager());
  await time.advance(SETTLED);
  expect(current()).toBe("tester");
  bringProbe();
  await time.advance(2 * SET_UP);
  expect([current(), currentTempSelector(store.state)]).toEqual(["probe", "21.0°C"]);
  // Both are near all the time, and only the one for the item is used.
  await time.advance(SETTLED);
  // The periodic flag must be down once the fitting probe is in use. Otherwise the search would go
  // on and the two probes could keep replacing each other.
  expect([current(), periodicFlagSelector(store.state)]).toEqual(["probe", false]);
  measure({ unit: "TPM" }, "oil");
  await time.advance(SETTLED);
  expect([current(), periodicFlagSelector(store.state)]).toEqual(["tester", false]);
  measure({}, "next");
  await time.advance(SETTLED);
  expect(current()).toBe("probe");
  choose("tester", "Oil-Tester");
  await time.advance(SETTLED);
  expect(current()).toBe("tester");
});

// The grace time for a lost probe must not apply when that probe couldn't measure the new item
// anyway. Four seconds suffice here, where a lost thermometer is otherwise waited for longer than
// 15.
test("oil doesn't wait for a thermometer that was turned off", async () => {
  const probe = bringProbe();
  measure({});
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  probe.takeAway();
  measure({ unit: "TPM" }, "oil");
  bringProbe(oilTester);
  await time.advance(2 * SET_UP);
  expect(current()).toBe("tester");
});

test("work that was stopped in the middle of a set-up goes on with the next start", async () => {
  bringProbe();
  // Stops the manager at the moment the probe becomes current, before any value has come. The next
  // start must not take this half-finished probe for one that is ready.
  duringSetUp("probe", () => store.dispatch(stopProbeManager()));
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  expect(currentTempSelector(store.state)).toBeNull();
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  expect(currentTempSelector(store.state)).toBe("21.0°C");
});

test("a chooser that opens during a search shows at once what is near", async () => {
  bringProbe({ deviceUuid: "one" });
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  bringProbe({ deviceUuid: "two" });
  // Turns a search on while a probe is connected. Opening the chooser then clears "two" from the
  // list but spares the current "one", and only a new search can report "two" again; it has 100
  // milliseconds for that.
  store.dispatch(updatePeriodicFlag(true));
  await time.advance(SET_UP);
  store.dispatch(updateProbeManualSelect(true));
  await time.advance(100);
  expect([current(), selectGroup(store.state, PROBE_GROUP_ID)]).toEqual(["one", ["one", "two"]]);
});

test("a chooser that closes without a choice leaves the search on", async () => {
  store.dispatch(startProbeManager());
  store.dispatch(updateProbeManualSelect(true));
  await time.advance(SET_UP);
  // While the chooser is open it keeps the search going alone, so the lowered flag shows no
  // effect. Once it closes, both reasons to search would be gone, and the probe is found only if
  // closing without a current probe raises the need again.
  store.dispatch(updatePeriodicFlag(false));
  store.dispatch(updateProbeManualSelect(false));
  await time.advance(SETTLED);
  bringProbe();
  await time.advance(SETTLED);
  expect(current()).toBe("probe");
});

test("a chooser asks again for what people have allowed in the system's settings", async () => {
  testBluetoothLowEnergy.set("BLE_UNAVAILABLE");
  // Registered before anything can fail, so that the shared adapter is on again for the next tests
  // in any case.
  onTestFinished(() => testBluetoothLowEnergy.set("BLE_POWERED_ON"));
  store.dispatch(startProbeManager());
  await time.advance(SETTLED);
  const asked = () => store.actions.filter(initializeBle.match).length;
  // Without power the discoverer asks once and then waits, even for 15 seconds. Opening the
  // chooser asks a second time and closing it does not, which makes two.
  expect(asked()).toBe(1);
  for (const isOpen of [true, false]) {
    store.dispatch(updateProbeManualSelect(isOpen));
    await time.advance(0);
  }
  expect(asked()).toBe(2);
});

// The name selects the thermometer's set-up, which this device can't fulfil. A minute is long
// enough for a fourth attempt to show, and afterwards neither a current probe nor a raised connect
// flag may remain.
test("a probe that does not do what it is asked is given up after three attempts", async () => {
  // An oil tester with the name of a thermometer.
  bringProbe({ measures: "oil" });
  store.dispatch(startProbeManager());
  store.dispatch(updateProbeManualSelect(true));
  choose("probe");
  await time.advance(60_000);
  expect(store.actions.filter(connectToDevice.match)).toHaveLength(3);
  expect([current(), connectAttemptFlagSelector(store.state)]).toEqual([undefined, false]);
});

test("after a record the probe has to come into other food before it records by itself again", async () => {
  const probe = bringProbe();
  measure({ autoRecordAlways: true });
  store.dispatch(startProbeManager());
  probe.set({ surroundings: 75 });
  await time.advance(SETTLED + SET_UP);
  const [first = ""] = takeRecords();
  expect(first).toMatch(/^7[45]\.\d°C$/);
  // Saving the value ties it to this probe. As long as the probe stays in that food, recording is
  // not allowed for the next item, not even after another 15 seconds.
  store.dispatch(setLastRecordedTemperature({ deviceUuid: "probe", temperature: String(first) }));
  measure({ autoRecordAlways: true }, "next");
  const recorded = takeRecords().length;
  await time.advance(SETTLED);
  expect([takeRecords().length, selectIsRecordingAllowed(store.state)]).toEqual([recorded, false]);

  probe.set({ surroundings: 80 });
  await time.advance(2000);
  // Two seconds after the move to 80 degrees the curve has begun but nothing is recorded yet. When
  // it ends, the last record is forgotten along with it, and this is what allows the next one.
  expect([selectJCurve(store.state), takeRecords().length]).toEqual(["POSITIVE", recorded]);
  await time.advance(SETTLED);
  expect([selectJCurve(store.state), selectLastRecordedTemp(store.state)]).toEqual([null, null]);
  expect(takeRecords().length).toBeGreaterThan(recorded);

  // A record that could not be saved is taken back, though the probe has left the food meanwhile.
  store.dispatch(setLastRecordedTemperature({ deviceUuid: "probe", temperature: "80.0°C" }));
  // The curve is "POSITIVE" here too, although the temperature falls from 80 to 60, so the value
  // doesn't tell the direction. Taking the record back has to end the curve as well.
  probe.set({ surroundings: 60 });
  await time.advance(2000);
  expect(selectJCurve(store.state)).toBe("POSITIVE");
  store.dispatch(setLastRecordedTemperature(null));
  expect(selectJCurve(store.state)).toBeNull();
});

/** Records what a probe is in, as people do, and goes on to the next item. */
async function recordIn(surroundings: number) {
  const probe = bringProbe();
  // The first item has no automatic recording, and saving is dispatched directly. So takeRecords
  // is still empty when this returns, with the next item open and the probe still in the recorded
  // food.
  measure({});
  store.dispatch(startProbeManager());
  probe.set({ surroundings });
  await time.advance(SET_UP + SETTLED);
  const temperature = String(currentTempSelector(store.state));
  store.dispatch(setLastRecordedTemperature({ deviceUuid: "probe", temperature }));
  measure({ autoRecordAlways: true }, "next");
  return probe;
}

test.each([
  [3, 4],
  [3, 3],
  [1, 9],
  // The tip has hardly warmed on the way.
  [14, 14],
  [1, 20],
  [82, 65],
])("after a record at %d degrees a food of %d takes a press of the button", async (recorded, next) => {
  const probe = await recordIn(recorded);
  // This press comes while the probe is still in the recorded food and must leave no trace. The
  // exact list at the end would show it.
  probe.press();
  await time.advance(1000);
  probe.set({ surroundings: next });
  await time.advance(2500);
  measure({ autoRecordAlways: true }, "the one after it");
  await time.advance(SETTLED);
  expect([selectIsRecordingAllowed(store.state), takeRecords()]).toEqual([true, []]);
  // Nobody is told to insert the probe where it is stirring.
  const awaitsOther = new Set<boolean>();
  onTestFinished(store.subscribe(() => awaitsOther.add(selectAwaitsOtherFood(store.state))));
  probe.set({ air: next, surroundings: next + 1 });
  await time.advance(SETTLED);
  expect([...awaitsOther]).toEqual([false]);
  probe.press();
  await time.advance(1000);
  // For the pair 3 and 4 the probe ends in 4 + 1 = 5 degrees, so the only record is "5.0°CS", from
  // the second press.
  expect(takeRecords()).toEqual([`${next + 1}.0°CS`]);
});

// The recorded temperatures lie on both sides of the 21 degrees of the air, some close to it and
// some far away. In each case the reading becomes stable in the air, so stability alone must not
// allow a record, nor may the nine presses.
test.each([-18, 3, 15, 30, 82])(
  "after a record at %d degrees nothing is measured in the air, however long the probe lies there",
  async (recorded) => {
    const probe = await recordIn(recorded);
    const isAllowed = new Set<boolean>();
    onTestFinished(store.subscribe(() => isAllowed.add(selectIsRecordingAllowed(store.state))));
    probe.set({ surroundings: null });
    for (let minute = 0; minute < 9; minute++) {
      await time.advance(60_000);
      probe.press();
    }
    expect([selectProbeIsStable(store.state), currentTempSelector(store.state)]).toEqual([true, "21.0°C"]);
    expect([[...isAllowed], takeRecords()]).toEqual([[false], []]);
  },
);

// Each row names the place, the temperature of its air, what the probe was in before, and how long
// it stayed there. An empty object leaves the probe as it was brought.
test.each([
  ["on the counter", 21, {}, 5000],
  ["in a walk-in cooler", 3, {}, 5000],
  ["in a walk-in cooler after hot water", 3, { surroundings: 50 }, 5000],
  ["in a walk-in cooler after food that is hardly warmer", 3, { surroundings: 14 }, SETTLED],
  ["in a freezer", -18, {}, 5000],
])("%s a probe measures only food by itself, also before the first record", async (_, air, before, wait) => {
  const probe = bringProbe();
  measure({ autoRecordAlways: true, autoRecordFoodSafety: true });
  store.dispatch(startProbeManager());
  probe.set(before);
  await time.advance(SET_UP + wait);
  // Without surroundings the probe takes on the temperature of the air. Five minutes there settle
  // any reading, and still nothing may be recorded, though a press would be allowed.
  probe.set({ air, surroundings: null });
  await time.advance(5 * 60_000);
  expect([selectIsRecordingAllowed(store.state), takeRecords()]).toEqual([true, []]);
  // In the cooler this food is only two degrees warmer than the air, and it must be recognised all
  // the same.
  probe.set({ surroundings: 5 });
  await time.advance(SETTLED);
  expect(takeRecords()[0]).toBe("5.0°C");
});

// The columns are the first food, the milliseconds in the air after it, where the probe goes next,
// and the records expected by themselves. After 61 seconds away the 75 degrees are recorded; after
// 5 seconds the next food is not.
test.each([
  ["not the next food", 7, 5000, { surroundings: 3 }, []],
  ["not the air of a walk-in cooler", 7, 0, { air: 3, surroundings: null }, []],
  ["the food again once it has been cooked on", 50, 61_000, { surroundings: 75 }, [/^7[45]\.\d°C$/]],
  ["the food if that was only a hand", 34, 0, { surroundings: 3 }, [/^3\.\d°C$/]],
])("after the first food a thermometer records by itself %s", async (_, first, away, next, itself) => {
  const probe = bringProbe();
  measure({ autoRecordFoodSafety: true });
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  probe.set({ surroundings: first });
  await time.advance(SETTLED);
  probe.set({ surroundings: null });
  await time.advance(away);
  probe.set(next);
  await time.advance(4 * SETTLED);
  // The whole log is compared, so the stay in the first temperature must have left no record
  // either.
  expect(takeRecords()).toEqual(itself.map((value) => expect.stringMatching(value)));
  // Automatic recording has ended for this item, but recording itself is still allowed, so a press
  // would work.
  expect([selectIsRecordingAllowed(store.state), selectIsAutoRecordOn(store.state)]).toEqual([true, false]);
  // Whoever comes back to the item begins anew, as with the next one.
  store.leavePage();
  store.comeBack();
  measure({ autoRecordFoodSafety: true });
  await time.advance(SET_UP);
  expect(selectIsAutoRecordOn(store.state)).toBe(true);
});

// Being lost for over a minute must not count as a new beginning: the automatic record stays used
// up when the same probe returns to the same item.
test("a thermometer that was lost in the first food goes on to no other by itself", async () => {
  const probe = bringProbe();
  measure({ autoRecordFoodSafety: true });
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  probe.set({ surroundings: 7 });
  await time.advance(SETTLED);
  probe.takeAway();
  await time.advance(70_000);
  // Lays the probe near now and registers the returned function, which takes it away when the test
  // has finished.
  onTestFinished(layNear(probe));
  await time.advance(SETTLED + SET_UP);
  probe.set({ surroundings: 3 });
  await time.advance(4 * SETTLED);
  expect([selectIsRecordingAllowed(store.state), takeRecords()]).toEqual([true, []]);
});

test("what is as warm as a kitchen is recorded by itself only in the item's own range", async () => {
  const probe = bringProbe();
  measure({ autoRecordAlways: true });
  store.dispatch(startProbeManager());
  await time.advance(SET_UP + SETTLED);
  probe.set({ surroundings: 30 });
  await time.advance(SETTLED);
  expect(takeRecords()).toEqual([]);
  // The range is in the item's unit, which is Fahrenheit by default. 30 °C are 30 × 9 / 5 + 32 =
  // 86 °F, inside 80 to 90, so here the same temperature is food and not the room.
  measure({ autoRecordRanges: true, minValue: 80, maxValue: 90 }, "dough");
  // The probe leaves for half a minute first, so that it comes into the food anew under this item
  // instead of resting in it from the one before.
  probe.set({ surroundings: null });
  await time.advance(30_000);
  probe.set({ surroundings: 30 });
  await time.advance(SETTLED);
  expect(takeRecords()[0]).toBe("30.0°C");
});

/**
 * The next item in most of the cases below. Its id differs from "soup", and that makes it a new
 * item and not a change of the old one.
 */
const rice = () => measure({ autoRecordAlways: true }, "rice");
// Each case has its title, the milliseconds the probe spends in the 50 degrees of the soup, and
// what happens then up to the opening of the next item. All of them end with the thermometer in
// food that belongs to the item before.
test.each<[string, number, (probe: ReturnType<typeof bringProbe>) => unknown]>([
  ["rests in it", SETTLED, rice],
  ["is getting warm in it", 4500, rice],
  [
    "stirs it",
    SETTLED,
    (probe) => {
      rice();
      probe.set({ air: 50, surroundings: 49 });
    },
  ],
  [
    "has just come into it from hot food through cold water",
    SETTLED,
    async (probe) => {
      // From 50 degrees through 12 to 45, with 5.5 seconds for each, so the reading is still
      // moving when the next item opens.
      for (const surroundings of [12, 45]) {
        probe.set({ surroundings });
        await time.advance(5500);
      }
      rice();
    },
  ],
  [
    "says that it has settled in it",
    SETTLED,
    async () => {
      rice();
      await time.advance(SETTLED);
      saySettled("50.0°C");
    },
  ],
  [
    "has stayed in it while people typed",
    SETTLED,
    async () => {
      // Five seconds away from the page must not make the food new, although the probe stayed in
      // it all the time.
      store.leavePage();
      await time.advance(5000);
      store.comeBack();
      rice();
    },
  ],
  [
    "has come into it on another page",
    0,
    async () => {
      store.leavePage();
      store.comeBack();
      await time.advance(SETTLED);
      store.leavePage();
      store.comeBack();
      measure({ autoRecordAlways: true }, "soup");
    },
  ],
])(
  "food takes a press for the next item if the thermometer %s, and other food none",
  async (_, after, goOn) => {
    const probe = bringProbe();
    measure({}, "soup");
    store.dispatch(startProbeManager());
    await time.advance(SET_UP);
    probe.set({ surroundings: 50 });
    await time.advance(after);
    // Some cases return a promise and some don't; awaiting works for both.
    await goOn(probe);
    await time.advance(SETTLED);
    expect([selectIsRecordingAllowed(store.state), takeRecords()]).toEqual([true, []]);
    // The automatic record was only held back for the food of the earlier item. Food of 75 degrees
    // needs no press, which shows that the block doesn't outlast the move.
    probe.set({ surroundings: 75 });
    await time.advance(SETTLED);
    expect(takeRecords()[0]).toMatch(/^7[45]\.\d°C$/);
  },
);

test("the first food of the next list is recorded by itself, however soon the thermometer comes into it", async () => {
  const probe = bringProbe();
  measure({});
  store.dispatch(startProbeManager());
  await time.advance(SETTLED);
  // Here the thermometer goes into the food after people have left, 2.5 seconds before they
  // return. It is in no food of an earlier item, so no press is needed, unlike in the cases above.
  store.leavePage();
  await time.advance(2000);
  probe.set({ surroundings: 50 });
  await time.advance(2500);
  store.comeBack();
  measure({ autoRecordAlways: true }, "first");
  await time.advance(SETTLED);
  expect(takeRecords()[0]).toMatch(/^(49|50)\.\d°C$/);
});

test("food is recorded by itself also if its item changes meanwhile", async () => {
  const probe = bringProbe();
  measure({});
  store.dispatch(startProbeManager());
  await time.advance(SET_UP);
  probe.set({ surroundings: 50 });
  await time.advance(SETTLED);
  // The id stays the same, so the food still belongs to this item and is recorded within a second,
  // although the probe settled before automatic recording was on.
  measure({ autoRecordAlways: true });
  await time.advance(1000);
  expect(takeRecords()[0]).toBe("50.0°C");
});

// Five seconds in the food are followed by a loss. After 8 seconds the probe still counts as
// having just come into it; after 30 it doesn't, and a press is needed.
test.each([
  [8, true],
  [30, false],
])(
  "food into which the probe came before it was lost for %d seconds is recorded by itself: %s",
  async (seconds, isRecorded) => {
    const probe = bringProbe();
    measure({ autoRecordFoodSafety: true });
    store.dispatch(startProbeManager());
    await time.advance(SET_UP);
    probe.set({ surroundings: 3 });
    await time.advance(5000);
    probe.takeAway();
    await time.advance(seconds * 1000);
    onTestFinished(layNear(probe));
    await time.advance(SETTLED);
    expect([selectIsRecordingAllowed(store.state), takeRecords().length > 0]).toEqual([true, isRecorded]);
  },
);

/**
 * What happens to a probe between its record and its return. A field left out means that this step
 * doesn't take place.
 */
interface Absence {
  /** The temperature of the food into which the probe goes before it is lost. */
  readonly leftFor?: number;
  /**
   * The food in which it is found again. The probe is moved there while it is away, so nobody sees
   * the temperature change.
   */
  readonly comesBackIn?: number;
  /**
   * Added to the eight seconds that every absence lasts, so 10 makes 608 seconds.
   */
  readonly minutes?: number;
  /** Another probe in food of the same temperature, which comes in place of the lost one. */
  readonly replacedBy?: string;
}
// The second column is part of the title and also decides both expectations: "nothing" means that
// recording is not allowed, and only "by itself" asks for new records without a press.
test.each<[string, "nothing" | "with a press" | "by itself", Absence]>([
  ["comes back in the food that it has recorded", "nothing", {}],
  ["comes back in other food", "with a press", { comesBackIn: 70 }],
  ["had left the food and come into the next, however alike", "by itself", { leftFor: 60, comesBackIn: 75 }],
  ["comes back after ten minutes", "with a press", { minutes: 10 }],
  ["is replaced by another one in food that is alike", "with a press", { replacedBy: "other" }],
])(
  "a probe that was lost and %s records %s there",
  async (_, recordsThere, { leftFor, comesBackIn, minutes = 0, replacedBy }) => {
    const probe = bringProbe();
    // Without a temperature the probe stays where it is. Zero would count as none too, so food of
    // 0 degrees can't be used here.
    const moveInto = (surroundings?: number) => surroundings && probe.set({ surroundings });
    measure({ autoRecordAlways: true });
    store.dispatch(startProbeManager());
    moveInto(75);
    await time.advance(SETTLED + SET_UP);
    store.dispatch(setLastRecordedTemperature({ deviceUuid: "probe", temperature: "75.0°C" }));
    measure({ autoRecordAlways: true }, "next");
    moveInto(leftFor);
    // Two seconds are enough to notice that the probe has left the recorded food, and too few to
    // settle in the other.
    await time.advance(2000);
    probe.takeAway();
    // Counted only now, because the first item has already recorded its 75 degrees by itself.
    const recorded = takeRecords().length;
    moveInto(comesBackIn);
    await time.advance(8000 + minutes * 60_000);
    if (replacedBy) bringProbe({ deviceUuid: replacedBy }).set({ surroundings: 75 });
    else onTestFinished(layNear(probe));
    // Long enough for a replacement, which is taken only after the wait for the lost probe, and
    // for its set-up.
    await time.advance(2 * SETTLED + SET_UP);
    expect(selectIsRecordingAllowed(store.state)).toBe(recordsThere !== "nothing");
    expect(takeRecords().length > recorded).toBe(recordsThere === "by itself");
  },
);

test("the probe's own button records what it says, and only where recording is allowed", async () => {
  const probe = bringProbe();
  store.dispatch(startProbeManager());
  await time.advance(SETTLED);
  // No item is open yet, so the press must be dropped and must not turn up later, when an item
  // allows recording. The exact list below holds the second press alone.
  probe.press();
  await time.advance(1000);
  expect(takeRecords()).toEqual([]);
  measure({});
  probe.press();
  await time.advance(1000);
  expect(takeRecords()).toEqual(["21.0°CS"]);
});

test("a probe that has settled in food records nothing for oil, nor without a value", async () => {
  const probe = bringProbe();
  store.dispatch(startProbeManager());
  await time.advance(SETTLED);
  // Changes the unit of the same item and asks at once. The probe stays as it is, so the answers
  // differ by the unit alone.
  const allowed = (unit: string) => {
    measure({ unit });
    return selectIsRecordingAllowed(store.state);
  };
  expect([allowed("TPM"), allowed("PH"), allowed("CELSIUS")]).toEqual([false, false, true]);
  // With stabilization off, an unsteady reading can't be the reason for the refusal; only the
  // missing value is left.
  store.dispatch(setStabilizationDisabled(true));
  probe.set({ isBatteryLow: true });
  await time.advance(1000);
  expect(allowed("CELSIUS")).toBe(false);
});

test("oil is measured for half a minute, and its value belongs to the item in which that began", async () => {
  const probe = bringProbe({ name: "Oil-Tester", measures: "oil" });
  measure({ unit: "TPM" });
  store.dispatch(startProbeManager());
  probe.set({ surroundings: 12.5 });
  await time.advance(20_000);
  expect(selectRecordingEndTimestamp(store.state)).not.toBeNull();
  // The item changes after 20 seconds of the first measurement. After 40 seconds there is still no
  // record, so the started half minute was not carried over. After 55 seconds the 35 since the
  // change cover a whole one, and 12.5 is recorded once.
  measure({ unit: "TPM" }, "next");
  await time.advance(20_000);
  expect(takeRecords()).toEqual([]);
  await time.advance(15_000);
  expect(takeRecords()).toEqual([12.5]);
  // It is measured again without a press, too, and people read so.
  const itemTemplate = { unit: "TPM", autoRecordAlways: true };
  store.dispatch(updateCurrentItem({ id: "answered", completionTimestamp: 1, itemTemplate }));
  expect(selectIsAutoRecordOn(store.state)).toBe(true);
  store.dispatch(stopProbeManager());
  await time.advance(0);
  // A timestamp that outlived the stop would announce the end of a measurement that no longer
  // runs.
  expect(selectRecordingEndTimestamp(store.state)).toBeNull();
});

// The expected difference is that of the last reading from the mean of all three. For 39, 39 and
// 40 the mean is 39.33, so the last one is 2/3 away; for 39, 41 and 40 it is 40, which leaves 0.
test.each([
  [[39, 41, 40], 0, true],
  [[39, 39, 40], 2 / 3, false],
  // The allowed difference itself is too much.
  [[38.5, 40, 40], 0.5, false],
])("readings of %j degrees are %d apart", async (readings, delta, isStable) => {
  // With one second the three readings make exactly one comparison. They are put into the history
  // directly, so no probe is needed.
  store.dispatch(setStabilizationNumberOfSeconds(1));
  store.dispatch(updateTemperatureType("CELSIUS"));
  store.dispatch(startProbeManager());
  for (const degrees of readings)
    store.dispatch(pushInteractionValueToHistory("TEMPERATURE", `${degrees}°C`));
  await time.advance(0);
  expect(selectStabilizationComparisons(store.state)).toEqual([{ delta: expect.closeTo(delta), isStable }]);
});

// 99 seconds are cut to the highest value, 10, and the sensitivity is rounded, which removes the
// remainder of floating-point arithmetic.
test("people's choices are kept within what the settings offer", async () => {
  store.dispatch(setStabilizationNumberOfSeconds(99));
  store.dispatch(setStabilizationSensitivity(0.30000000000000004));
  const preferences = getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.STABILIZATION);
  expect(preferences(store.state)).toMatchObject({ numberOfSeconds: 10, sensitivity: 0.3 });
  store.dispatch(updatePreferenceIn(PREFERENCES_KEY_PATH.STABILIZATION_DISABLED, true));
  // No probe is near and there are no readings. With stabilization off the answer is true all the
  // same, so it says nothing about whether there is a value.
  expect(selectProbeIsStable(store.state)).toBe(true);
});
