/*
 * Runs the measurement controls in a browser against a checklist with made-up items, and checks
 * what is shown and which changes are saved. The tests cover recording from a sensor, a sensor
 * that falls silent or sends no value, and the replacement of a value typed by an administrator.
 * Sensor values are given in Celsius, so items in Fahrenheit also check the conversion. The
 * classic control appears only where its feature toggle is switched on.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { dispatchAction } from "../../../core/store/bridge";
import { nowInSeconds } from "../../../core/time";
import { setFeatureToggle } from "../../../state/featureToggles";
import type { Fields } from "../../../testing/answers";
import { type Checklist, openChecklist, savingItem, testItem } from "../../../testing/checklist";
import { stopClock } from "../../../testing/clock";
import { ana, asManager, ben } from "../../../testing/people";

/**
 * Assigned anew whenever a test needs to reach its list later, for its changes, its sign-out or
 * its closing.
 */
let checklist: Checklist;

/**
 * The exact name matters: "Record" would otherwise also match longer names such as "Record &
 * Next".
 */
const press = (name: string) => page.getByRole("button", { name, exact: true }).click();

test("where the source is chosen first, the sensor records, and plus and minus correct what was typed", async () => {
  const now = nowInSeconds();
  // The reading is a minute old and so still valid. The battery alert is active at the same time
  // and must not keep the sensor from recording.
  const device = {
    id: "device",
    name: "Freezer sensor",
    simulation: "NONE",
    simulationSensitivity: "NONE",
    readings: [{ id: "reading", type: "TEMPERATURE", value: 2.25, readingTimestamp: now - 60 }],
    scenarioEvents: [
      {
        id: "event",
        description: "Battery is low",
        startTimestamp: now - 7200,
        condition: { id: "condition", readingType: "BATTERY" },
        scenario: { id: "scenario", isActive: true },
      },
    ],
  };
  checklist = openChecklist([
    testItem("cooler", "MEASUREMENT", "Cooler", {
      itemTemplate: {
        unit: "CELSIUS",
        manualEntryEnabled: true,
        sensorEnabled: true,
        requireProbe: "NOT_ALLOWED",
        sensorZone: { id: "zone", device },
      },
    }),
  ]);
  // Raised before each answer, so the first save returns 2 and the next ones 3 and 4.
  let updateTimestamp = 1;
  checklist.saveItems = savingItem(({ resultDouble, peripheral }) => {
    updateTimestamp += 1;
    return {
      resultDouble,
      peripheral: peripheral ? { id: "sensor", type: "SENSOR" } : null,
      updateTimestamp,
      completionTimestamp: 1,
      person: ana,
    };
  });
  await dispatchAction(setFeatureToggle("MOBILE_CLASSIC_MEASUREMENT_CONTROL", true));
  // The sensor's 2.25 is shown, and below also saved, as 2.3.
  await expect.element(page.getByText(/^Last Reading: 2.3°C/)).toBeVisible();
  await press("Record");
  await expect.element(page.getByRole("button", { name: "Cooler 2.3 °C" })).toBeVisible();

  // Changes the source from the sensor to manual input, after which "Record" saves what was typed.
  // The plus button then adds 1 to the typed 5.
  await press("Cooler Measure with");
  await page.getByRole("radio", { name: "Manual Input" }).click();
  await press("5");
  await press("Record");
  await press("Plus Button 0");
  await expect.element(page.getByRole("button", { name: "Cooler 6 °C" })).toBeVisible();
  // The lists must be equally long, so this also proves that no press saved twice.
  await expect
    .poll(checklist.changes)
    .toMatchObject([
      { resultDouble: 2.3, peripheral: { type: "SENSOR", uuid: null } },
      { resultDouble: 5 },
      { resultDouble: 6 },
    ]);
});

test("a sensor that has been silent for an hour is no longer offered, also while the list is open", async () => {
  const time = stopClock();
  // The clock counts in milliseconds and readings in seconds. With the clock stopped, the reading
  // has an age of zero.
  const readings = [{ id: "last", type: "TEMPERATURE", value: 4, readingTimestamp: time.now() / 1000 }];
  const device = { id: "silent", simulation: "NONE", simulationSensitivity: "NONE", readings };
  const itemTemplate = { unit: "CELSIUS", sensorEnabled: true, sensorZone: { id: "bar", device } };
  openChecklist([testItem("bar", "MEASUREMENT", "Bar", { itemTemplate })]);
  await expect.element(page.getByText("Sensor: 4°C")).toBeVisible();
  // Exactly one hour, 3,600,000 ms, is enough to make the reading too old. Nothing is pressed in
  // between, so the open list has to notice by itself.
  await time.advance(60 * 60_000);
  await expect.element(page.getByText("Sensor Unavailable")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Bar Sensor" })).toBeDisabled();
});

test("a sensor whose newest reading has no value is unavailable, and holds up none of the others", async () => {
  const readingTimestamp = nowInSeconds();
  // The older reading of 3 is only 900 seconds, a quarter of an hour, old. It would be recent
  // enough to use, which shows that an empty newest reading is not replaced by the one before.
  const cooled = (id: string, text: string, value: number | null) => {
    const readings = [
      { id: `${id} now`, type: "TEMPERATURE", value, readingTimestamp },
      { id: `${id} before`, type: "TEMPERATURE", value: 3, readingTimestamp: readingTimestamp - 900 },
    ];
    const device = { id, simulation: "NONE", simulationSensitivity: "NONE", readings };
    const itemTemplate = {
      unit: "FAHRENHEIT",
      sensorEnabled: true,
      sensorZone: { id: `${id} zone`, device },
    };
    return testItem(`${id} item`, "MEASUREMENT", text, { itemTemplate });
  };
  checklist = openChecklist([cooled("empty", "Bar", null), cooled("fine", "Cellar", 5)]);
  await expect.element(page.getByRole("button", { name: "Bar Sensor" })).toBeDisabled();
  await page.getByRole("group", { name: "Cellar" }).getByRole("button", { name: /menu/i }).click();
  await page.getByRole("menuitem", { name: "Record all sensor readings" }).click();
  // 5 °C becomes 5 × 9 / 5 + 32 = 41 °F. Bar comes first in the list and saves nothing, yet Cellar
  // is still recorded.
  await expect.poll(checklist.changes).toMatchObject([{ itemResultId: "fine item", resultDouble: 41 }]);
  await expect.element(page.getByRole("dialog", { name: "Sensor Unavailable" })).toBeVisible();
});

/** Opens a list with a value that an administrator has typed where others only measure. */
const openTyped = async (itemTemplate: Fields, isClassic: boolean) => {
  const rice = { resultDouble: 140, completionTimestamp: 1, person: ben };
  checklist = openChecklist([
    testItem("rice", "MEASUREMENT", "Rice", {
      ...rice,
      itemTemplate: { unit: "FAHRENHEIT", requireProbe: "NOT_ALLOWED", ...itemTemplate },
    }),
  ]);
  await dispatchAction(setFeatureToggle("MOBILE_CLASSIC_MEASUREMENT_CONTROL", isClassic));
};

// Each row gives a name for the title, whether the classic control is on, and the button to press.
// All three buttons have to lead to the same outcomes.
test.each([
  ["value", false, "Rice 140 °F"],
  ["value in the classic control", true, "Rice 140 °F"],
  ["button of the classic control", true, "Record"],
])("the %s that an administrator typed leads others to what measures it", async (_, isClassic, button) => {
  // With a probe allowed, the press opens the probe's page instead of the number pad.
  await openTyped({ probeEnabled: true }, isClassic);
  await press(button);
  await expect.element(page.getByText("Probe Measurement")).toBeVisible();
  // Each part opens a list of its own, so the one before is closed first.
  checklist.close();

  // With only the sensor allowed, the press records its reading: 50 °C is saved as 122 °F, after a
  // reason for replacing the 140 has been given.
  const readings = [{ id: "last", type: "TEMPERATURE", value: 50, readingTimestamp: nowInSeconds() }];
  const device = { id: "device", simulation: "NONE", simulationSensitivity: "NONE", readings };
  await openTyped({ sensorEnabled: true, sensorZone: { id: "zone", device } }, isClassic);
  await press(button);
  await page.getByRole("textbox", { name: "Reason" }).fill("Had cooled down");
  await press("Save");
  await expect
    .poll(checklist.changes)
    .toMatchObject([{ resultDouble: 122, peripheral: { type: "SENSOR" }, auditComment: "Had cooled down" }]);
  checklist.close();

  // With neither probe nor sensor there is nothing to measure with, and a message takes the place
  // of the number pad.
  await openTyped({}, isClassic);
  await press(button);
  await expect.element(page.getByText("Manual entry is not allowed for this item.")).toBeVisible();
  // It is up to whoever signs in for it.
  checklist.signOut();
  // The same press now asks for a PIN first. A manager signs in and gets the override warning
  // where the person before was refused.
  await press(button);
  await checklist.enterPin(asManager(ben));
  await expect.element(page.getByText("Override Warning")).toBeVisible();
});
