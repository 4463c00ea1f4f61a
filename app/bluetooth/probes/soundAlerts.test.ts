/*
 * Tests which alert fits a reading, and then when the running probe manager beeps, counts points
 * and records. The first two tests call `getSoundAlert` directly. The others use a store, a probe
 * and a driven clock: they set the surroundings, move the time on and look at the sounds and the
 * state that come of it.
 */
import { expect, test } from "vitest";
import { testSounds } from "../../platform/sound/index.node";
import { setFeatureToggle } from "../../state/featureToggles";
import { driveClock } from "../../testing/clock";
import { bringProbe, openProbeStore } from "../../testing/probe.node";
import {
  recordProbeTemperature,
  setLastRecordedTemperature,
  startProbeManager,
  updateCurrentItem,
} from "../state/probeActions";
import { selectIsBeforeOtherFood } from "../state/probeRules";
import { currentTempSelector, selectMultipointCheckCount } from "../state/probeSelectors";
import { getSoundAlert } from "./soundAlerts";

const time = driveClock();
const alerts = [
  { range: "Above", temperature: 40, soundEffect: "Single Beep" },
  { range: "Above", temperature: 70, soundEffect: "Triple Beep" },
  { range: "Below", temperature: 10, soundEffect: "Double Beep" },
];
const itemWith = (variables: unknown) => ({
  id: "item",
  itemTemplate: {
    unit: "CELSIUS",
    rules: [{ actions: [{ type: "PROBE_SOUND_ALERTS", variables: variables as string }] }],
  },
});

// At 75 degrees both upper limits are passed, and 70 is 5 away against 35 for 40. A reading equal
// to a limit doesn't pass it: 70 gets the alert for 40, and 40 gets none.
test.each([
  [75, 70],
  [50, 40],
  [70, 40],
  [40, undefined],
  [5, 10],
])("at %d degrees the nearest limit counts", (reading, temperature) => {
  for (const variables of [alerts, JSON.stringify(alerts)])
    expect(getSoundAlert(itemWith(variables), reading)?.temperature).toBe(temperature);
});

test("alerts that nobody can read make no sound", () => {
  // "{" isn't JSON, "null" is JSON but no list, and the last two are neither text nor list.
  for (const variables of ["{", "null", null, 7])
    expect(getSoundAlert(itemWith(variables), 75)).toBeUndefined();
});

test("a food beeps when it comes into a range, and the fourth point of one records it", async () => {
  const store = openProbeStore();
  const probe = bringProbe();
  store.dispatch(setFeatureToggle("MOBILE_FIVE_POINT_PROBE", true));
  store.dispatch(startProbeManager());
  for (const [id, points, completionTimestamp] of [
    ["left after two", 2, null],
    ["answered before", 4, 1],
    ["checked to the end", 4, null],
  ] as const) {
    store.dispatch(updateCurrentItem({ ...itemWith([alerts[0]]), id, completionTimestamp }));
    for (let point = 1; point <= points; point++) {
      // Checked before each point, so the one record can only come after the fourth point of the
      // last food.
      expect(store.actions.some(recordProbeTemperature.match)).toBe(false);
      probe.set({ surroundings: 60 });
      await time.advance(8000);
      expect(testSounds.take()).toEqual(["short_beep_1.mp3"]);
      // Out of the range again, so that the next rise is a new entry with a beep of its own.
      probe.set({ surroundings: 21 });
      await time.advance(8000);
    }
  }
  const records = store.actions.filter(recordProbeTemperature.match);
  expect(records.map(({ payload }) => payload.isFivePointProbe)).toEqual([true]);
});

// The numbers are the surroundings for the first food, those for the next one, and the
// milliseconds between the first count and the record.
test.each([
  ["food that is as warm", 75, 75, 15_000],
  ["colder food", 82, 65, 15_000],
  ["food after a record that came before the probe was as warm as the last one", 75, 75, 0],
])(
  "%s beeps once and is checked, though the reading has stayed in the range since the record",
  async (_, first, next, timeToRecord) => {
    const store = openProbeStore();
    const probe = bringProbe();
    store.dispatch(setFeatureToggle("MOBILE_FIVE_POINT_PROBE", true));
    store.dispatch(startProbeManager());
    const show = (id: string) => store.dispatch(updateCurrentItem({ ...itemWith([alerts[0]]), id }));
    const count = async (milliseconds: number) => {
      await time.advance(milliseconds);
      return [testSounds.take().length, selectMultipointCheckCount(store.state)];
    };
    show("first");
    await time.advance(2000);
    probe.set({ surroundings: first });
    expect(await count(5000)).toEqual([1, 1]);
    await time.advance(timeToRecord);
    const temperature = String(currentTempSelector(store.state));
    store.dispatch(setLastRecordedTemperature({ deviceUuid: "probe", temperature }));
    show("next");
    // The probe is still warm from the first food, and that alone neither beeps nor counts for the
    // next.
    expect(await count(8000)).toEqual([0, 0]);
    expect(selectIsBeforeOtherFood(store.state)).toBe(true);
    probe.set({ surroundings: next });
    expect(await count(15_000)).toEqual([1, 1]);
    // No record was made for the food before, so the same surroundings bring no beep here.
    show("after no record");
    probe.set({ surroundings: next });
    expect(await count(15_000)).toEqual([0, 0]);
  },
);
