/*
 * Runs the scale screen in a real browser against a simulated scale, from the first reading
 * through tare, calibration and clearing. Each screen test draws the route, plugs a scale into the
 * store of that screen, sends weights and checks the text that people see. Calibrations go through
 * the real key-value storage, so they outlast a closed screen, and the storage is emptied before
 * each test. The last table checks the pointer of the ruler without drawing anything.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { STORAGE_KEY } from "../../../core/storageKeys";
import { keyValue } from "../../../platform/keyValue";
import { dropStrayTaps } from "../../../platform/launch/strayTaps";
import { Routes, type RouteEntry } from "../../../router";
import { writeCalibration } from "../../../scale/calibration";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { separatePresses } from "../../../testing/presses";
import { plugInScale } from "../../../testing/scale";
import { drawScreen } from "../../../testing/screen";
import { WEIGHT_SCALE_PATH } from "../../paths";
import { findPointer } from "./calibration/CalibrationRuler";
import { WeightScale } from "./WeightScale";

// With spy, the functions of the module keep working but can be mocked, which the sealed exports
// of a browser module would not allow otherwise.
vi.mock("../../../scale/readScale", { spy: true });
driveClock();
separatePresses();
dropStrayTaps();

// Cleared before a test rather than after it, so that a test that fails halfway cannot shift the
// weights of the next one.
beforeEach(async () => {
  await page.viewport(1280, 800);
  await keyValue.remove(STORAGE_KEY.WEIGHT_SCALE_CALIBRATION);
});

const routes = [{ path: WEIGHT_SCALE_PATH, component: WeightScale }] as unknown as readonly RouteEntry[];
/**
 * The screen comes first, because the scale is plugged into its store. Two calls without a serial
 * mean the same scale.
 */
const open = (serial?: string) => {
  const screen = drawScreen(<Routes routes={routes} />, { path: WEIGHT_SCALE_PATH });
  return { ...screen, scale: plugInScale(screen.store, serial) };
};
/**
 * Without the exact match, "g" would also find "kg" and "mg".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * One at a time, since names may be digits in their order, or buttons that appear only after the
 * press before.
 */
const press = async (...names: readonly string[]) => {
  for (const name of names) await button(name).click();
};
const choose = async (name: string) => {
  await press("Open menu");
  await page.getByRole("menuitem", { name }).click();
};
/**
 * Retries until the text is visible, so no test has to wait for a render itself.
 */
const shows = (text: string) => expect.element(page.getByText(text, { exact: true })).toBeVisible();

// The gallery starts in pounds, where 250 g are 0.55. That reading becomes the tare, so 1 kg shows
// 0.75 kg, an empty scale shows -0.25, and the grid shows 750000.00 mg.
test("a weight is read in every unit, beside a tare", async () => {
  const { scale, place, signIn, signOut } = open();
  await shows("---");
  scale.weigh(250);
  await shows("0.55");
  await press("Tare", "kg");
  await shows("0.00");
  scale.weigh(1, { unit: "kg" });
  await shows("0.75");
  scale.weigh(0);
  await shows("-0.25");
  scale.weigh(1, { unit: "kg" });
  await choose("Grid view");
  await shows("750000.00");
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  scale.unplug();
  await shows("Scale not connected.");
  await shows("750000.00");
  // The next person knows nothing of the tare.
  signIn();
  signOut();
  await shows("1000000.00");
  await press("Find devices");
  await shows("Place item on scale");
  await expect.element(button("Find devices")).not.toBeInTheDocument();
});

test("a scale that reads 498 for 500 says 500 once it is calibrated, until that is cleared", async () => {
  const { scale, close } = open();
  scale.weigh(498);
  await press("g");
  await shows("498.00");
  await choose("Calibrate scale");
  // The second tap must not take the weight on the scale for its zero.
  await button("Continue").dblClick();
  // The empty scale is off by 1 g. This becomes the zero, so 498 counts as 497 from here on and
  // the offset to 500 is 3.00.
  scale.weigh(1);
  await press("Zero Scale", "5", "0", "0");
  await expect.element(button("Save calibration")).toBeDisabled();
  // An unstable reading already moves the offset but must not be saved.
  scale.weigh(498, { isStable: false });
  await shows("Offset 3.00");
  await expect.element(button("Save calibration")).toBeDisabled();
  scale.weigh(498);
  // The unit changes and the entered 500 stays, so 497 g, or 1.10 lb, now stand against 500 lb.
  // Back in grams the error is 3 g, which is close enough to be saved without a question.
  await press("lb", "Save calibration");
  await shows("The scale says 1.10 lb, and you have entered 500 lb.");
  await press("Cancel", "g");
  vi.spyOn(keyValue, "set").mockRejectedValueOnce(new Error("The disk is full"));
  await press("Save calibration");
  await shows("The calibration could not be saved.");
  // "Try again" saves the reading of the first try, though the scale is empty by then.
  scale.weigh(0);
  await press("Try again", "g");
  for (const [actual, shown] of [
    [498, "500.00"],
    [1, "0.00"],
    [498, "500.00"],
    [0, "0.00"],
  ] as const) {
    // Both 0 and 1 give 0.00, as the calibration holds two readings for the empty scale: that
    // after a restart and that found here.
    scale.weigh(actual);
    await shows(shown);
  }
  close();

  // The calibration was saved with the serial of the first scale, so this one still shows its raw
  // 498.
  const other = open("another scale");
  await press("g");
  other.scale.weigh(498);
  await shows("498.00");
  other.close();

  const after = open();
  await press("g");
  after.scale.weigh(498);
  await shows("500.00");
  await choose("Clear calibration");
  await press("Yes, clear the calibration");
  await shows("498.00");
  await press("Open menu");
  await expect.element(page.getByRole("menuitem", { name: "Clear calibration" })).not.toBeInTheDocument();
});

test("a calibration from before scales were told apart holds for any", async () => {
  // Has no serial, and so applies to the scale plugged in below.
  await writeCalibration({ dataPoints: [{ target: 500, actual: 498, massUnit: "g" }], date: 1 });
  const { scale } = open();
  await press("g");
  scale.weigh(498);
  await shows("500.00");
});

test.each([
  ["that still lies on the scale", 120, "Is the scale empty?"],
  ["that was tared and taken off", -120, "Is the scale at zero?"],
])(
  "a tray %s is not taken for its zero, nor for a part of the standard weight",
  async (_, tray, question) => {
    const { scale } = open();
    // At 10 g or more, on either side of zero, the reading is questioned before it is taken as the
    // zero. The sign decides which question is asked.
    scale.weigh(tray);
    await choose("Calibrate scale");
    await press("Continue", "Zero Scale");
    await shows(question);
    await expect.element(page.getByText(new RegExp(`^Scale Reading: ${tray}.00 g`))).toBeVisible();
    await press("No");
    await expect.element(button("Zero Scale")).toBeVisible();
    await press("Zero Scale");
    // Emptied while the question is open, so "Yes" must take 0. With the tray as the zero, the
    // 2000 at the end would count as 1880 or 2120 and leave an offset.
    scale.weigh(0);
    await press("Yes", "2", "0", "0", "0");
    // 120 g too much is within a tenth of 2000 g, but not below the limit of 10 g, so it is the
    // fixed limit that raises the question.
    scale.weigh(2120);
    await press("Save calibration");
    await shows("The scale says 2120.00 g, and you have entered 2000 g.");
    await press("Cancel");
    scale.weigh(2000);
    await shows("Offset 0.00");
  },
);

// A width of 400 leaves 190 on each side of the middle for the pointer. Half a unit too little is
// 100 to the left, while two units are 400 and lie beyond the edge.
test.each([
  [11.5, 12, 400, -100],
  [12, 12, 400, 0],
  [10, 12, 400, "left"],
  [14, 12, 400, "right"],
] as const)("a scale that says %d for %d points there on %d", (scaleValue, weight, width, place) => {
  expect(findPointer(scaleValue, weight, width)).toBe(place);
});
