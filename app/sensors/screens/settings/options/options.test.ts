/*
 * Checks the option lists and texts of the sensor settings as people read them, in English unless
 * a test switches the language. Each test feeds small hand-made records to the functions and
 * compares labels, sentences or order. The cases centre on values that are easily lost, such as a
 * reading of zero, an unusual duration or an inactive namesake.
 */
import { expect, onTestFinished, test } from "vitest";
import { setAppLanguage } from "../../../../core/languages";
import { getFlattenedNotifications } from "../rules/channels";
import { getAlertTypeOptions, getDurationOptions, getSimulationOptions } from "./choices";
import { getItemCountText, getLinkedLists } from "./linkedLists";
import { getRoleOptions } from "./records";
import { combineNames, getConditionText, getNotificationText } from "./ruleTexts";
import { getLastReading, getSimulation, getTemplateDialogProps } from "./sensorDetails";

test("a duration that is no usual one can still be seen among the others", () => {
  // One hour is among the fourteen usual durations, so nothing is added.
  expect(getDurationOptions(3600)).toHaveLength(14);
  // Ten minutes is not, so it becomes the fifteenth entry, and the first one because it is shorter
  // than 15 minutes.
  expect(getDurationOptions(600)).toHaveLength(15);
  expect(getDurationOptions(600)[0]).toEqual({ label: "10 minutes", value: 600 });
});

// Covers both inputs that decide the alert types: the reading types of the sensor and its food
// simulation.
test("a sensor is watched for what it measures", () => {
  const labels = (types: readonly string[], simulation: string) =>
    getAlertTypeOptions(types, simulation).map(({ label }) => label);
  // Temperature is offered even when no reading types are known.
  expect(labels([], "NONE")).toEqual(["Temperature"]);
  // With a simulation on there are two temperatures, so the air temperature is named as such.
  expect(labels(["HUMIDITY"], "FRIDGE")).toEqual(["Humidity", "Air temperature", "Food simulation"]);
  expect(getSimulationOptions(true)[0]).toMatchObject({ label: "OFF", disabled: true });
});

/**
 * Readings are in Celsius and the duration in seconds: 0 and 5 become 32 and 41°F, and 5400
 * becomes 1 hour 30 minutes.
 */
const outside = { behavior: "OUTSIDE", reading: 0, secondReading: 5, duration: 5400 } as const;
// Only a temperature rule on a sensor with simulation names its reading type. Humidity stays
// without a name even then, and its numbers are not converted.
test.each([
  { readingType: "TEMPERATURE", simulation: "NONE", text: "Outside 32–41°F for 1 hour 30 minutes" },
  {
    readingType: "TEMPERATURE",
    simulation: "FRIDGE",
    text: "Air temperature outside 32–41°F for 1 hour 30 minutes",
  },
  { readingType: "HUMIDITY", simulation: "FRIDGE", text: "Outside 0–5% for 1 hour 30 minutes" },
] as const)("a rule reads '$text'", ({ readingType, simulation, text }) => {
  expect(getConditionText({ ...outside, readingType }, "FAHRENHEIT", simulation)).toBe(text);
});

test("several names are one phrase, in the way of each language", async () => {
  // The language is global to the app, so it is set back even if an expectation fails; otherwise
  // later tests would read German texts.
  onTestFinished(() => setAppLanguage("en"));
  const names = ["A", "B", "C"];
  // Zero to three names cover each branch: an empty text, a single name, a pair without a comma,
  // and a list with one before "and".
  expect([0, 1, 2, 3].map((count) => combineNames(names.slice(0, count)))).toEqual([
    "",
    "A",
    "A and B",
    "A, B, and C",
  ]);
  await setAppLanguage("de");
  expect(combineNames(names)).toBe("A, B und C");
});

// Push and email are both on for the same recipients, yet each name may appear in the sentence
// only once.
test("recipients are named once, whatever the ways", () => {
  const record = {
    id: "all",
    isActive: true,
    enablePushNotification: true,
    enableEmailNotification: true,
    enableSMSNotification: false,
    notifyCompanyAdmins: false,
    notifyContentGroupAdmins: false,
    notifyLocationAdmins: true,
    sendReminder: false,
    roles: [{ id: "1", name: "Cooks" }],
  };
  // Goes through the real flattening of records into channels, so the test covers both steps
  // together.
  const text = (records: readonly (typeof record)[]) =>
    getNotificationText(getFlattenedNotifications(records).notifications);
  expect(text([record])).toBe("Notifications sent to Cooks and Location Admins");
  expect(text([])).toBe("No notifications");
});

// Role 2 is inactive and must not be offered, but it still counts as a namesake.
test("roles of one name say whose they are", () => {
  const role = (id: string, name: string, isActive: boolean, place: string) => ({
    id,
    name,
    isActive,
    isSensorAdmin: false,
    location: { id: place, name: place },
    contentGroup: null,
    people: [],
  });
  const options = getRoleOptions([
    role("1", "Manager", true, "Harbor"),
    role("2", "Manager", false, "Mill"),
    role("3", "Cook", true, "Harbor"),
  ]);
  // "Manager" therefore keeps its place "Harbor" although only one such role is left, while "Cook"
  // needs no description. The result is sorted, so the cook comes first although given last.
  expect(options.map(({ name, description }) => [name, description])).toEqual([
    ["Cook", undefined],
    ["Manager", "Harbor"],
  ]);
});

test("a sensor tells its last readings, zero among them", () => {
  const readings = [
    { type: "TEMPERATURE", value: 0, readingTimestamp: 1 },
    { type: "HUMIDITY", value: 40, readingTimestamp: 1 },
  ] as const;
  // A reading of 0°C must appear as 32°F, not be taken for a missing one.
  expect(getLastReading(readings, "FAHRENHEIT")).toBe("32°F | 40%");
  // Without a temperature reading, no separator is left before the humidity.
  expect(getLastReading(readings.slice(1), "CELSIUS")).toBe("40%");
  expect(getLastReading([], "CELSIUS")).toBe("None");
});

// The first argument holds the simulation of the new template, the second the one in use now.
test("another template warns of what it does to the simulation too", () => {
  const fridge = { simulation: "FRIDGE", simulationSensitivity: "CORE" };
  expect(getSimulation(fridge)).toBe("Refrigerated core temperature");
  // The simulation stays the same, so the title speaks of the template alone.
  expect(getTemplateDialogProps(fridge, fridge)).toMatchObject({ title: "Template Change Warning" });
  // The new template has no simulation while the sensor has one, so its removal is announced
  // first, before the general warning.
  const { title, content } = getTemplateDialogProps({}, fridge);
  expect(title).toBe("Template & Food Simulation Changes");
  expect(content).toEqual([
    expect.stringContaining("Removing Food Simulation"),
    expect.stringContaining("Sensor Templates"),
  ]);
});

// Of the five items only 1 and 2 count: 3 belongs to another device, 4 is no measurement, and 5 is
// in an inactive list.
test("checklists in use say which items take a sensor's temperature", () => {
  const item = (id: string, deviceId: string, type: "MEASUREMENT" | "YES_NO" = "MEASUREMENT") => ({
    id,
    text: `Item ${id}`,
    type,
    sensorZone: { id: deviceId, device: { id: deviceId } },
  });
  const { itemCount, lists } = getLinkedLists(
    [
      {
        id: "open",
        title: "Opening",
        isActive: true,
        itemTemplates: [
          item("1", "cooler"),
          item("2", "cooler"),
          item("3", "freezer"),
          item("4", "cooler", "YES_NO"),
        ],
      },
      { id: "old", title: "Old", isActive: false, itemTemplates: [item("5", "cooler")] },
    ],
    "cooler",
  );
  expect(lists).toEqual([{ id: "open", name: "Opening", items: ["Item 1", "Item 2"] }]);
  expect([itemCount, 1, 0].map(getItemCountText)).toEqual(["Used by 2 items", "Used by 1 item", "None"]);
});
