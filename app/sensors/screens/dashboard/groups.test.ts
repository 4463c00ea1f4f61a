/*
 * Checks into which group a sensor or gateway falls, and how cards are ordered within a group. The
 * table gives one sensor at a time some alerts, ages or signs and names the single group it must
 * reach. The ages lie on both sides of the limits of 75 and 120 minutes.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../../testing/clock";
import { alertOn, gatewayCalled, minutesAgo, sensorCalled } from "../../../testing/sensors";
import { groupGateways, groupSensors } from "./groups";

driveClock();

const neverHeardFrom = { lastReadTime: null, readings: [] };
const critical = () => [alertOn("TEMPERATURE")];

// The fields are functions, so that ages are worked out when a case runs and not when the table is
// built.
test.each([
  { what: "reports", fields: () => ({}), group: "noIssues" },
  { what: "is too warm", fields: () => ({ scenarioEvents: critical() }), group: "critical" },
  {
    what: "is too warm, and has been silent for hours",
    // 300 minutes is far past the limit for silence, but an alert outranks it.
    fields: () => ({ scenarioEvents: critical(), lastReadTime: minutesAgo(300) }),
    group: "critical",
  },
  {
    what: "is damp",
    fields: () => ({ scenarioEvents: [alertOn("HUMIDITY", { alertType: "WARNING" })] }),
    group: "warning",
  },
  { what: "needs a battery", fields: () => ({ scenarioEvents: [alertOn("BATTERY")] }), group: "system" },
  {
    what: "has been silent for 75 minutes",
    // The limit itself is still fine: 75 minutes are 4500 seconds, and only more than that counts
    // as silent.
    fields: () => ({ lastReadTime: minutesAgo(75) }),
    group: "noIssues",
  },
  {
    what: "has been silent for longer",
    fields: () => ({ lastReadTime: minutesAgo(76) }),
    group: "needsAttention",
  },
  { what: "is shaken", fields: () => ({ batteryDrainVibration: true }), group: "needsAttention" },
  {
    what: "was set up half an hour ago",
    // Without a reading the time since setup counts, with a limit of 120 minutes: 30 pass here,
    // and 180 fail below.
    fields: () => ({ ...neverHeardFrom, lastConfigureTimestamp: minutesAgo(30) }),
    group: "noIssues",
  },
  {
    what: "was set up hours ago and never reported",
    fields: () => ({ ...neverHeardFrom, lastConfigureTimestamp: minutesAgo(180) }),
    group: "needsAttention",
  },
])("a sensor that $what stands under $group", ({ fields, group }) => {
  const filled = Object.entries(groupSensors([sensorCalled("Freezer", fields())])).filter(
    ([, cards]) => cards.length > 0,
  );
  // Comparing the whole list also proves that the sensor stands in no second group.
  expect(filled.map(([name]) => name)).toEqual([group]);
});

test("a gateway that never connected needs attention", () => {
  const groups = groupGateways([gatewayCalled("Old"), gatewayCalled("New", { authTimestamp: null })]);
  expect(groups.needsAttention.map(({ device }) => device.name)).toEqual(["New"]);
  expect(groups.noIssues.map(({ device }) => device.name)).toEqual(["Old"]);
});

test("cards of one group go by the numbers in their names", () => {
  // Compared letter by letter, "Cooler 10" would come before "Cooler 2".
  const names = ["Cooler 10", "Cooler 2", "Bar"];
  const { critical: cards } = groupSensors(
    names.map((name) => sensorCalled(name, { scenarioEvents: critical() })),
  );
  expect(cards.map(({ device }) => device.name)).toEqual(["Bar", "Cooler 2", "Cooler 10"]);
});
