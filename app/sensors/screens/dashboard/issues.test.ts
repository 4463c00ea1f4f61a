/*
 * Checks how alerts are sorted into critical, warning and system issues, when an alert counts as
 * outdated, and which alerts remain for telling people. The cases build events with small
 * overrides and compare only ids or the events themselves.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../../testing/clock";
import { alertOn, minutesAgo } from "../../../testing/sensors";
import { getIssues, getLastingAlerts } from "./issues";
import type { AlertEvent } from "./records";

driveClock();

const warning = { alertType: "WARNING" } as const;
/**
 * Two days, well past the one day after which an alert may be outdated.
 */
const old = () => ({ startTimestamp: minutesAgo(2 * 24 * 60) });

test.each([
  {
    what: "each open alert on a reading",
    // A simulated temperature counts as a temperature, and alerts on readings are not merged,
    // hence the id twice.
    events: () => [alertOn("TEMPERATURE"), alertOn("TEMPERATURE_SIMULATED"), alertOn("HUMIDITY", warning)],
    issues: { critical: ["TEMPERATURE", "TEMPERATURE"], warning: ["HUMIDITY"], system: [] },
  },
  {
    what: "an empty battery and a silence once",
    // Alerts on the device itself are merged by kind, so four events leave two issues.
    events: () => [alertOn("BATTERY"), alertOn("BATTERY"), alertOn("DISCONNECT"), alertOn("DISCONNECT")],
    issues: { critical: [], warning: [], system: ["BATTERY", "DISCONNECT"] },
  },
  {
    what: "nothing that is over, withdrawn or of no concern",
    // The first two are no longer open. The battery alert is not about a low level, and RSSI has
    // no issue of its own.
    events: () => [
      alertOn("TEMPERATURE", { endTimestamp: 1 }),
      alertOn("HUMIDITY", { isActive: false }),
      alertOn("BATTERY", { behavior: "ABOVE" }),
      alertOn("RSSI"),
    ],
    issues: { critical: [], warning: [], system: [] },
  },
])("alerts give $what", ({ events, issues }) => {
  const { critical, warning: warnings, system } = getIssues(events());
  const idsOf = (list: readonly { readonly id: string }[]) => list.map(({ id }) => id);
  expect({ critical: idsOf(critical), warning: idsOf(warnings), system: idsOf(system) }).toEqual(issues);
});

test("an old alert may be over only when its sensor has fallen silent", () => {
  const temperature = alertOn("TEMPERATURE", old());
  // Looks at the first critical issue only, which is the temperature in these cases.
  const isOutdated = (events: readonly AlertEvent[]) => getIssues(events).critical[0]?.isAlertOutdated;
  expect(isOutdated([temperature])).toBe(false);
  expect(isOutdated([temperature, alertOn("DISCONNECT")])).toBe(true);
  expect(isOutdated([alertOn("TEMPERATURE"), alertOn("DISCONNECT")])).toBe(false);
});

test("of several alerts on the temperature the worst is told", () => {
  const events = [alertOn("TEMPERATURE", warning), alertOn("TEMPERATURE"), alertOn("HUMIDITY", warning)];
  const told = getLastingAlerts(getIssues(events)).map((issue) => issue.event);
  // The first event is dropped although it comes first: critical issues are listed before
  // warnings, and the first of each kind is kept.
  expect(told).toEqual([events[1], events[2]]);
});
