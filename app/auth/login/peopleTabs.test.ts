import { expect, test } from "vitest";
import {
  changeTabCount,
  type Counter,
  type FlowMark,
  MARKS,
  selectedNameInAllTabCount,
  wasCancelled,
} from "./loginMetrics";
import { getSortParams, sortLoginPeople } from "./peopleTabs";

const people = [
  { firstName: "Ann", lastName: "Stone", latestClockPunch: { clockInTimestamp: 5, clockOutTimestamp: 0 } },
  { firstName: "Bob", lastName: "reed ", lastLoginTimestamp: 900 },
  { firstName: "Cid", lastName: "Reed", lastLoginTimestamp: 1000, latestClockPunch: { clockInTimestamp: 6 } },
  { firstName: "Dan", latestClockPunch: { clockInTimestamp: 1, clockOutTimestamp: 2 } },
];

test.each([
  ["lastIn", ["Cid", "Bob", "Ann", "Dan"]],
  ["clockedIn", ["Cid", "Ann"]],
  ["all", ["Dan", "Bob", "Cid", "Ann"]],
])("the tab %s shows %j", (tab, expected) => {
  const { filter, order } = getSortParams(tab);
  expect(sortLoginPeople(people, filter, order).map(({ firstName }) => firstName)).toEqual(expected);
});

const choose = (tab: string): FlowMark => ({ mark: MARKS.TAB_SELECTED, data: { mark: tab } });
const name: FlowMark = { mark: MARKS.NAME_SELECTED };

test.each<[string, Counter, readonly FlowMark[], number]>([
  [
    "tabs",
    changeTabCount("lastIn"),
    [choose("lastIn"), choose("all"), choose("all"), choose("clockedIn")],
    2,
  ],
  ["names", selectedNameInAllTabCount("all"), [name, choose("lastIn"), name, choose("all"), name], 2],
  ["endings", wasCancelled(), [name, { mark: "cancelled" }], 1],
])("%s are counted", (_what, counter, events, expected) => {
  expect(counter.next().value).toBe(0);
  expect(events.map((event) => counter.next(event).value).at(-1)).toBe(expected);
});
