/*
 * Checks the line that describeAnswer writes for a completed item, one row for each way of
 * completing it. The second argument is the person the whole list is assigned to.
 */
import { expect, test } from "vitest";
import { describeAnswer } from "./describeAnswer";

const ana = { id: "a", firstName: "Ana", lastName: "Ruiz" };
const ben = { id: "b", firstName: "Ben", lastName: "Adler" };
/**
 * Without a time zone the string is read as local time. Dividing by 1000 turns milliseconds into
 * seconds.
 */
const completionTimestamp = new Date("2024-03-05T15:07:00").getTime() / 1000;
const done = { completionTimestamp, person: ana };
const time = "Mar 5, 2024 3:07pm";

// In the first row Ben has the list, but the item's own assignment to Ana counts.
test.each([
  [
    "by the person it was for",
    { ...done, itemAssignment: { assignedPerson: ana } },
    ben,
    `Ana Ruiz - ${time}`,
  ],
  [
    "for somebody else",
    { ...done, itemAssignment: { assignedPerson: ben } },
    null,
    "Completed For: Ben Adler",
  ],
  ["in somebody else's list", done, ben, "Completed For: Ben Adler"],
  ["by the system", { ...done, systemRecorded: true }, ben, `System Value - ${time}`],
  ["by nobody who is known", { completionTimestamp }, null, `Inactive Person - ${time}`],
])("an item that was completed %s", (_name, item, listAssignee, text) => {
  expect(describeAnswer(item, listAssignee)).toBe(text);
});
